import { CommonUtils } from '../../../core/util/CommonUtils';
import { ItemRenderer } from '../../../core/view/ItemRenderer';

/** Larger numbers are abbreviated and not animated. */
const SHORT_FROM = 1e6;

export interface RoleExpProgressBar extends RoleExpProgressBarSkin {}
/** Progress to the next level, or a note in place of the numbers. The end of the bar flashes when it grows. */
export class RoleExpProgressBar extends ItemRenderer<{ value: number; maxValue: number; note?: string }> {
  private isPlaySpine = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.effect.mask = this.aniMask;
  }

  protected override dataChanged(): void {
    const { value, maxValue, note } = this.data;
    const { expProgressBar: bar, effect } = this;
    const isShort = Math.max(value, maxValue) >= SHORT_FROM;
    const isNextLevel = maxValue !== bar.maximum;
    const grows = value > bar.iValue || isNextLevel;
    bar.maximum = maxValue;
    bar.isPlayNumAni = !isShort && !note && !isNextLevel;
    bar.iValue = value;
    if (isNextLevel) bar.setValueNow(value);
    if (note) bar.proLab!.text = note;
    else if (isShort) bar.proLab!.text = `${CommonUtils.overLength(value)}/${CommonUtils.overLength(maxValue)}`;
    effect.x = maxValue ? this.width * Math.min(1, value / maxValue) : 0;
    if (this.isPlaySpine && grows) effect.setAnimation(0, 'a_1', false);
    this.isPlaySpine = true;
  }
}
