import type { Bitmap } from '../display/Bitmap';
import type { Label } from '../text/Label';
import { Tween } from '../tween/Tween';
import { Range } from './Range';
import { arriving } from './records';
import { UIEvent } from './UIEvent';

/** Shows progress. While the bar is visible, changes of the value are animated. */
export class ProgressBar extends Range {
  /** The picture of the full bar. It is cropped, not scaled, to show the value. */
  declare thumb: Bitmap | undefined;
  declare labelDisplay: Label | undefined;
  /** Duration in ms of the animation to a new value; 0 for none. */
  slideDuration = 500;
  readonly #shown = { value: 0 };
  #shownShare = -1;
  #labelFunction: ((value: number, maximum: number) => string) | undefined;

  constructor() {
    super();
    this.touchEnabled = false;
  }

  /** Writes the label. The default is "value/maximum". */
  get labelFunction(): ((value: number, maximum: number) => string) | undefined {
    return this.#labelFunction;
  }

  set labelFunction(write: ((value: number, maximum: number) => string) | undefined) {
    this.#labelFunction = write;
    this.invalidateDisplayList();
  }

  /** The value that the bar currently shows during the animation. */
  get animationValue(): number {
    return this.#shown.value;
  }

  set animationValue(value: number) {
    this.#shown.value = value;
    this.invalidateDisplayList();
  }

  protected override valueChanged(): void {
    super.valueChanged();
    Tween.removeTweens(this.#shown);
    if (!this.slideDuration || !this.visibleInHierarchy || arriving.isNew) this.animationValue = this.value;
    else
      Tween.get(this.#shown, { onChange: this.invalidateDisplayList, owner: this }).to(
        { value: this.value },
        this.slideDuration,
      );
  }

  /** Sets the value without animation. */
  setValueNow(value: number): void {
    this.value = value;
    Tween.removeTweens(this.#shown);
    this.animationValue = this.value;
  }

  /** Shows how far something is. A bar with another maximum or a lower value belongs to something else, so by default it does not slide there. */
  setProgress(value: number, maximum: number, slides = maximum === this.maximum && value >= this.value): void {
    this.maximum = maximum;
    if (slides) this.value = value;
    else this.setValueNow(value);
  }

  /** Moves evenly between two values within `duration` ms, also in a new row of a list. */
  slide(from: number, to: number, duration: number): void {
    this.setValueNow(to);
    this.animationValue = from;
    Tween.get(this.#shown, { onChange: this.invalidateDisplayList, owner: this }).to({ value: this.value }, duration);
  }

  override updateDisplayList(width: number, height: number): void {
    super.updateDisplayList(width, height);
    const { thumb, labelDisplay, maximum } = this;
    const value = Math.round(this.animationValue);
    if (labelDisplay) labelDisplay.text = this.labelFunction?.(value, maximum) ?? `${value}/${maximum}`;
    const share = this.shareOf(this.animationValue);
    if (!thumb || this.#shownShare === share) return;
    this.#shownShare = share;
    thumb.setVisibleShare(share);
    thumb.dispatchEventWith(UIEvent.THUMB_CHANGE, false, share);
  }

  protected override detached(): void {
    super.detached();
    Tween.removeTweens(this.#shown);
    this.animationValue = this.value;
  }
}
