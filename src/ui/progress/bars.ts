/*
 * Progress bars that write their value into a text whose `{0}` is filled by the number label, so
 * that this number can run up while the rest stands still. A value of -1 marks "not set yet",
 * which makes the first value appear without animation. The second bar has two values and sizes a
 * separate fill for each in the layout pass.
 */
import { type DisplayObject, type Image, ProgressBar } from '../../engine';
import type { AutoIncrementNormalLabel } from './numberLabels';

const UNSET = -1;

/** Shows "30/100". The number can be animated. */
export class CommonProgressBar extends ProgressBar {
  declare proLab: AutoIncrementNormalLabel | undefined;
  isPlayNumAni = false;
  protected _iValue = UNSET;
  protected _source = '';

  /** Picture of the bar. */
  get source(): string {
    return this._source;
  }

  set source(name: string) {
    this._source = name;
    // Before the part exists the name is just stored; `partAdded` applies it later.
    if (this.hasParts && this.thumb) (this.thumb as Image).source = name;
  }

  protected override partAdded(name: string, part: DisplayObject): void {
    super.partAdded(name, part);
    if (name === 'thumb' && this._source) (part as Image).source = this._source;
  }

  get iValue(): number {
    return this._iValue;
  }

  set iValue(value: number) {
    if (!this.proLab) return;
    // The maximum becomes fixed text here, so a new maximum appears with the next assignment. The
    // previous value is passed on before it is overwritten below.
    this.write(`{0}/${this.maximum || '∞'}`, value, this._iValue);
    this.value = value;
    this._iValue = value;
  }

  protected write(format: string, value: number, before: number): void {
    const label = this.proLab!;
    // Redraws the label at once with its old number: going from 30 to 80 of 100, it reads "30/100"
    // until the animation moves.
    label.custom = format;
    if (before !== UNSET && this.isPlayNumAni) label.playNumAni(value);
    else {
      label.stopNumAni();
      label.num = value;
    }
  }
}

/** Shows the current value and an expected gain: "30(+50)/100". */
export class CommonProgressBar2 extends CommonProgressBar {
  declare thumb1: Image | undefined;
  declare thumb2: Image | undefined;
  private _iValue2 = UNSET;
  private _source2 = 'common_bm_progressBar_y';

  /**
   * An accessor in a subclass hides the inherited pair, so the getter must be repeated beside the
   * setter.
   */
  override get source(): string {
    return this._source;
  }

  override set source(name: string) {
    this._source = name;
    if (this.hasParts && this.thumb1) this.thumb1.source = name;
  }

  get source2(): string {
    return this._source2;
  }

  set source2(name: string) {
    this._source2 = name;
    if (this.hasParts && this.thumb2) this.thumb2.source = name;
  }

  protected override partAdded(name: string, part: DisplayObject): void {
    super.partAdded(name, part);
    if (name === 'thumb1' && this._source) (part as Image).source = this._source;
    if (name === 'thumb2' && this._source2) (part as Image).source = this._source2;
  }

  override get iValue(): number {
    return this._iValue;
  }

  override set iValue(value: number) {
    if (!this.proLab) return;
    this.write(`{0}(+${this.iValue2})/${this.maximum}`, value, this._iValue);
    this._iValue = value;
    this.invalidateDisplayList();
  }

  get iValue2(): number {
    return Math.max(0, this._iValue2);
  }

  set iValue2(value: number) {
    if (!this.proLab) return;
    this.write(`${Math.max(0, this._iValue)}(+{0})/${this.maximum}`, value, this._iValue2);
    this._iValue2 = value;
    this.invalidateDisplayList();
  }

  override updateDisplayList(width: number, height: number): void {
    const fill = (thumb: Image | undefined, value: number): void => {
      // A width of 506 and a `left` of 3 leave 500, so 30 of 100 gives 150. The check for a
      // positive value keeps -1 from giving a negative width and 0 of 0 from giving NaN; 50 of 0
      // is infinite and is capped to a full bar.
      if (thumb) thumb.width = (width - 2 * (thumb.left || 0)) * (value > 0 ? Math.min(value / this.maximum, 1) : 0);
    };
    fill(this.thumb1, this._iValue);
    fill(this.thumb2, this._iValue2);
    super.updateDisplayList(width, height);
  }
}
