/*
 * Shows the whole seconds left, at most 5, as a number that zooms in and fades within its second.
 * Repeated calls of countdown start nothing new within the same second, because the last number
 * shown is remembered until stop clears it.
 */
import { Component, Ease, Tween } from '../../../../engine';

const HIGHEST = 5;

export interface TeamFightBattleCountdownPanel extends TeamFightBattleCountdownPanelSkin {}
/** Shows the last seconds before a fight in large numbers above the board. */
export class TeamFightBattleCountdownPanel extends Component {
  private _showTime = -1;

  constructor() {
    super();
    this.touchEnabled = this.touchChildren = false;
  }

  countdown(left: number): void {
    const seconds = Math.min(HIGHEST, Math.floor(left / 1000));
    const { numLabel } = this;
    numLabel.visible = seconds > 0;
    if (seconds === this._showTime || seconds <= 0) return;
    this._showTime = seconds;
    numLabel.text = String(seconds);
    Tween.removeTweens(numLabel);
    // 100 + 800 + 100 ms fill one second. The zoom is a second chain running alongside, so old
    // tweens are removed once, before both.
    Tween.get(numLabel).set({ alpha: 0 }).to({ alpha: 1 }, 100).wait(800).to({ alpha: 0 }, 100);
    Tween.get(numLabel)
      .set({ scaleX: 0.5, scaleY: 0.5 })
      .to({ scaleX: 1, scaleY: 1 }, 5000 / 30, Ease.sineInOut);
  }

  stop(): void {
    this._showTime = -1;
    Tween.removeTweens(this.numLabel);
    this.numLabel.visible = false;
  }
}
