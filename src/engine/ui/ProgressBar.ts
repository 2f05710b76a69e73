import type { Bitmap } from '../display/Bitmap';
import type { Label } from '../text/Label';
import { Tween } from '../tween/Tween';
import { Range } from './Range';
import { UIEvent } from './UIEvent';

/** Shows how far something is. The shown value runs towards a new one while the bar can be seen. */
export class ProgressBar extends Range {
  /** The picture of the full bar; what is not reached is cut off, not squeezed. */
  declare thumb: Bitmap | undefined;
  declare labelDisplay: Label | undefined;
  labelFunction: ((value: number, maximum: number) => string) | undefined;
  /** How long the shown value runs, in ms; 0 jumps. */
  slideDuration = 500;
  readonly #shown = { value: 0 };
  #shownShare = -1;

  constructor() {
    super();
    this.touchEnabled = false;
  }

  /** What the bar shows at this moment. */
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
    if (!this.slideDuration || !this.visibleInHierarchy) this.animationValue = this.value;
    else
      Tween.get(this.#shown, { onChange: this.invalidateDisplayList, owner: this }).to(
        { value: this.value },
        this.slideDuration,
      );
  }

  /** Shows a value at once. */
  setValueNow(value: number): void {
    this.value = value;
    Tween.removeTweens(this.#shown);
    this.animationValue = this.value;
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
