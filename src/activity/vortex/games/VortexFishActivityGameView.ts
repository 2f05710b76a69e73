/*
 * Hosts the mini game pages in a tab popup whose tab bar is hidden, so arrows and dots take over
 * the navigation. `updateData` rebuilds the list of games that have plays left, and the arrows and
 * `gameEnds` choose the next page from that list. A page that runs out of plays dispatches an
 * event, which leads here to a switch of page or to closing the popup.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type SystemPage, TabPopup } from '../../../ui/window';
import { eventView } from '../../base/eventWindow';
import type { ActivityVortexFishData } from '../ActivityVortexFishData';
import { VORTEX } from '../rows';
import { VortexFishBoxGamePanel } from './VortexFishBoxGamePanel';
import { VortexFishHitGamePanel } from './VortexFishHitGamePanel';
import { VortexFishSeekGamePanel } from './VortexFishSeekGamePanel';

/** Mini games in tab order. */
const GAMES = [1, 2, 3];

export interface VortexGameDot extends VortexGameDotSkin {}
/** Page dot of a mini game; bright for the current page. */
export class VortexGameDot extends ItemRenderer<boolean> {
  protected override dataChanged(): void {
    this.currentState = this.data ? 'light' : 'dark';
  }
}

export interface VortexFishActivityGameView extends Omit<VortexFishActivityGameViewSkin, 'commonWin'> {}
/** The three mini games of the fishing event. Arrows switch between games with plays left. */
export class VortexFishActivityGameView extends eventView<ActivityVortexFishData>()(TabPopup, { type: VORTEX }) {
  /** Games with plays left. */
  private mDotListData: number[] = [];

  protected override initUI(): void {
    super.initUI();
    this._AddClick(this.leftBtn, () => this.turn(-1));
    this._AddClick(this.rightBtn, () => this.turn(1));
  }

  /**
   * The order must match `GAMES`, because a tab index is used as a position in both: index 1 is
   * game 2, the shells.
   */
  protected pages(): SystemPage[] {
    return [VortexFishBoxGamePanel, VortexFishSeekGamePanel, VortexFishHitGamePanel].map((page) => ({ page }));
  }

  protected override OnOpen(): void {
    super.OnOpen();
    if (this.commonWin.childrenTabBar) this.commonWin.childrenTabBar.visible = false;
    this.observe(MessageDef.FISH_ACTIVITY_EVENT_END_UPDATE, this.gameEnds);
    // The first page may have reported its end before this listener was added.
    this.gameEnds();
  }

  protected override OnResume(): void {}

  protected draw(): void {
    this.updateData();
  }

  private get selected(): number {
    return GAMES[this.commonWin.GetSelectedIndex()];
  }

  updateData(): void {
    this.mDotListData = GAMES.filter((game) => (this.activity?.getRecordsCount(game) ?? 0) > 0);
    // One dot stands for each playable game, so no dot is bright while the selected game has no
    // plays left.
    this.dotList.updateData(this.mDotListData.map((game) => game === this.selected));
    this.leftBtn.visible = this.rightBtn.visible = this.mDotListData.length > 1;
  }

  private show(game: number): void {
    this.commonWin.SetTabIndex(GAMES.indexOf(game));
    this.updateData();
  }

  private turn(step: -1 | 1): void {
    const games = this.mDotListData;
    const at = games.indexOf(this.selected);
    if (!games.length) return;
    // Wraps round at both ends: with games [1, 3] and game 3 selected, a step of 1 gives (1 + 1 +
    // 2) % 2 = 0, which is game 1. If the selected game is not in the list, the left arrow takes
    // the last game and the right arrow the first.
    this.show(at < 0 ? games.at(step < 0 ? -1 : 0)! : games[(at + step + games.length) % games.length]);
  }

  private gameEnds(): void {
    this.updateData();
    const [first] = this.mDotListData;
    // Game numbers start at 1, so a falsy `first` can only mean an empty list.
    if (!first) this.CloseSelf();
    else if (!this.mDotListData.includes(this.selected)) this.show(first);
  }
}
