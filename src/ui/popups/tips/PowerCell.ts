import { CommonUtils } from '../../../core/util/CommonUtils';
import { Component, Ease, Label, type Stage, Tween } from '../../../engine';
import { keepReadable } from '../../readable';

export interface PowerCell extends PowerCellSkin {}

/** Combat power whose digits can roll to a new value. */
export class PowerCell extends Component {
  private value = 0;
  /** The value at the end of the animation. */
  private end = 0;
  private roll: Tween | undefined;

  override enterStage(stage: Stage): void {
    super.enterStage(stage);
    keepReadable(this, ...this.children.filter((child) => child instanceof Label));
  }

  /** Other animations of this object go on, such as its entrance on the main screen. */
  setValue(value: number): void {
    this.roll?.stop();
    this.keepWidth(0);
    this.rolling = value;
  }

  /** Rolls to a value, after `delay` ms unless it is rolling already. */
  playAnim(value: number, callback?: () => void, delay = 0): void {
    const pause = this.roll?.playing ? 0 : delay;
    this.end = value;
    this.roll?.stop();
    this.keepWidth(this.powerLabel.width);
    this.roll = Tween.get(this)
      .wait(pause)
      .to({ rolling: value }, 600, Ease.sineOut)
      .call(() => {
        this.keepWidth(0);
        callback?.();
      });
  }

  /** Sets the least width of the number. Otherwise, "29万" between "28.9万" and "29.1万" would shrink its ground for a moment. */
  private keepWidth(width: number): void {
    this.powerLabel.minWidth = width;
    this.powerLabel.invalidateSize();
  }

  /** The value that the player sees now or, during an animation, at its end. */
  get goal(): number {
    return this.roll?.playing ? this.end : this.value;
  }

  get rolling(): number {
    return this.value;
  }

  set rolling(value: number) {
    this.value = value;
    this.powerLabel.text = CommonUtils.overLength(Math.round(value));
  }
}
