import { CommonUtils } from '../../../core/util/CommonUtils';
import { Component, Ease, Label, type Stage, Tween } from '../../../engine';
import { keepReadable } from '../../readable';

export interface PowerCell extends PowerCellSkin {}

/** Combat power whose digits can roll to a new value. */
export class PowerCell extends Component {
  private value = 0;
  private roll: Tween | undefined;

  override enterStage(stage: Stage): void {
    super.enterStage(stage);
    keepReadable(this, ...this.children.filter((child) => child instanceof Label));
  }

  /** Other animations of this object go on, such as its entrance on the main screen. */
  setValue(value: number): void {
    this.roll?.stop();
    this.rolling = value;
  }

  playAnim(value: number, callback?: () => void): void {
    this.roll?.stop();
    this.roll = Tween.get(this)
      .to({ rolling: value }, 600, Ease.sineOut)
      .call(() => callback?.());
  }

  get rolling(): number {
    return this.value;
  }

  set rolling(value: number) {
    this.value = value;
    this.powerLabel.text = CommonUtils.overLength(Math.round(value));
  }
}
