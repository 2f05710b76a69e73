import { CommonUtils } from '../../../core/util/CommonUtils';
import { Component, Ease, Label, type Stage, Tween } from '../../../engine';
import { keepReadable } from '../../readable';

export interface PowerCell extends PowerCellSkin {}

/** Combat power whose digits can roll to a new value. */
export class PowerCell extends Component {
  private value = 0;

  override enterStage(stage: Stage): void {
    super.enterStage(stage);
    keepReadable(this, ...this.children.filter((child) => child instanceof Label));
  }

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
