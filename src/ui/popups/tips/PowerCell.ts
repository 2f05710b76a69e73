import { CommonUtils } from '../../../core/util/CommonUtils';
import { Component, Ease, Tween } from '../../../engine';

export interface PowerCell extends PowerCellSkin {}

/** Combat power whose digits can roll to a new value. */
export class PowerCell extends Component {
  private value = 0;

  setValue(value: number): void {
    Tween.removeTweens(this);
    this.rolling = value;
  }

  playAnim(value: number, callback?: () => void): void {
    Tween.get(this, { override: true })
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
