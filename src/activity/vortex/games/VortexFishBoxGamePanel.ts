/*
 * Runs a game in which the player taps a box, sees it open and has the play reported to the
 * server. `startNewGame` closes the boxes and raises `turn`; `choose` keeps the turn it began with
 * and compares it after each wait. A finished play and a failed request both lead back to
 * `startNewGame`.
 */
import { say } from '../../../core/text/say';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../../engine';
import { GamePage } from './GamePage';

const TOTAL_BOX_NUM = 9;
const WAIT = 600;
const [CLOSED, OPENS, OPEN] = ['a_1', 'a_2', 'a_3'];

export interface VortexFishBoxGameItem extends VortexFishBoxGameItemSkin {}
export class VortexFishBoxGameItem extends ItemRenderer {
  close(): void {
    this.boxSp.setAnimation(0, CLOSED, true);
  }

  /**
   * Resolves when the lid animation has ended, so the caller can report the play after the player
   * has seen the box open.
   */
  async open(): Promise<void> {
    await this.boxSp.setAnimation(0, OPENS).waitPlayEnd();
    this.boxSp.setAnimation(0, OPEN, true);
  }
}

export interface VortexFishBoxGamePanel extends VortexFishBoxGamePanelSkin {}
/** Mini game: the player opens one of nine boxes. */
export class VortexFishBoxGamePanel extends GamePage {
  static override NAME = () => say('沉船宝箱');
  protected game = 1;
  mWindowHelpId = 70;
  private mIsChooseBox = false;
  /** Number of the current play. Callbacks of earlier plays are ignored. */
  private turn = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.boxList.updateData(Array.from({ length: TOTAL_BOX_NUM }, (_, i) => i));
    this._AddItemClick(this.boxList, ({ itemRenderer }: ItemTapEvent) => this.choose(itemRenderer as never));
  }

  protected override OnOpen(): void {
    super.OnOpen();
    this.startNewGame();
  }

  protected finished(): void {
    this.startNewGame();
  }

  startNewGame(): void {
    this.turn++;
    this.mIsChooseBox = false;
    // Lays out the list now, so that the box renderers exist for the loop below even on the first
    // opening.
    this.boxList.validateNow();
    for (const box of this.boxList.children) (box as VortexFishBoxGameItem).close();
    this.showLeft();
  }

  private choose(box: VortexFishBoxGameItem): void {
    // The flag blocks further taps until `startNewGame` clears it, so one play reports one box at
    // most.
    if (this.mIsChooseBox || !this.plays) return;
    this.mIsChooseBox = true;
    const { turn } = this;
    this.AddTimer(WAIT, 1, async () => {
      this.sound('activity_game_shell');
      await box.open();
      if (!this.m_IsOpen || turn !== this.turn) return;
      // The last argument handles a failed request; a successful one arrives through `finished`.
      // The turn check prevents a late failure from resetting a newer play.
      this.mActivityData?.playGame(this.game, 0, undefined, () => {
        if (this.m_IsOpen && turn === this.turn) this.startNewGame();
      });
    });
  }
}
