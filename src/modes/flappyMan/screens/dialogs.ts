/*
 * Shows the three windows that can interrupt a flight and hands control back to
 * `FlappyManGameController` when they close. The pause menu and the level result keep the next
 * step in `closed`: a button swaps that callback and closes the window, and `OnClose` then runs
 * it. The countdown has no choice to offer; it runs as a chain of tweens on one label and calls
 * `go` at its end.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type SoundChannel, Tween } from '../../../engine';
import { playIn } from '../../../ui/spine';
import { ignoreGameTaps } from '../../base/miniGames/ignoreGameTaps';
import { FlappyManGameController } from '../FlappyManGameController';

const SECOND = 1000;
/** Duration in ms of the closing animation of the window that was open before. */
const CLOSING = 280;

/**
 * Merges with the class of the same name, so that the parts of the skin are typed as its members.
 */
export interface FlappyManCountDownView extends FlappyManCountDownViewSkin {}
/** Countdown before the flight continues. */
export class FlappyManCountDownView extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private count = 0;
  /** The sound of the whole countdown. */
  private ticks: SoundChannel | null | undefined;

  protected override OnOpen(): void {
    this.touchEnabled = this.touchChildren = false;
    this.count = GameModules.Config.FlappyManBaseConfig!.countDown;
    // Waits for the previous window to disappear, so that neither the first number nor the sound
    // starts behind it.
    Tween.get(this.num, { override: true })
      .wait(CLOSING)
      .call(() => {
        this.ticks = GameModules.SoundManager?.PlayEffect('effect_temple_yjcf_321_mp3');
        this.next();
      });
  }

  /**
   * Shows the number, shrinks it for a second and calls itself again. With `countDown` 3 it shows
   * 3, 2 and 1, and the fourth call starts the flight.
   */
  private next(): void {
    if (this.count <= 0) {
      this.CloseSelf();
      FlappyManGameController.ins().go();
      return;
    }
    this.num.text = String(this.count--);
    Tween.get(this.num, { override: true })
      .set({ scaleX: 1, scaleY: 1 })
      .to({ scaleX: 0, scaleY: 0 }, SECOND)
      .call(() => this.next());
  }

  protected override OnClose(): void {
    // Otherwise a window closed early would go on counting and still call `go`.
    Tween.removeTweens(this.num);
    this.ticks?.stop();
  }
}

export interface FlappyManPausePanelView extends FlappyManPausePanelViewSkin {}
/** Pause menu: continue, leave and continue later, or end the game. */
export class FlappyManPausePanelView extends BaseEuiView {
  private closed = (): void => {};

  protected override initUI(): void {
    const game = FlappyManGameController.ins();
    // Applies when the window closes without a choice: the game then resumes through the
    // countdown.
    this.closed = () => game.countDown();
    this._AddClick(this.restBtn, () => this.choose(() => game.rest()));
    this._AddClick(this.settleBtn, () => this.choose(() => game.SettleGame()));
  }

  private choose(then: () => void): void {
    this.closed = then;
    this.CloseSelf();
  }

  protected override OnClose(): void {
    this.closed();
  }
}

export interface FlappyManLevelFinishView extends FlappyManLevelFinishViewSkin {}
/** Shown after a level: continue, or leave and continue later. */
export class FlappyManLevelFinishView extends BaseEuiView {
  private closed: (() => void) | undefined;

  protected override OnOpen(score = 0, rest?: () => void, next?: () => void): void {
    this.labScore.text = String(score);
    playIn(this.spViewEffBG);
    playIn(this.spViewEff);
    this.closed = next;
    ignoreGameTaps(this, this.restBtn);
    this._AddClick(this.toNextLevelBtn, this.CloseSelf);
    this._AddClick(this.restBtn, () => {
      this.closed = rest;
      this.CloseSelf();
    });
  }

  protected override OnClose(): void {
    // A run that has ended in the meantime must not be continued.
    if (FlappyManGameController.ins().isPlaying) this.closed?.();
  }
}
