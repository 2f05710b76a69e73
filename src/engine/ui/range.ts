/*
 * Keeps a number between two ends and shows it either as a slider that a finger can drag or as a
 * bar that runs towards new values. The base class holds the ends and the value, and each change
 * passes through `valueChanged`, which asks for a redraw. `updateDisplayList` later turns the
 * value into a share from 0 to 1 and places the parts by it. The slider also works the other way,
 * from a touch position to a value, and the bar puts a tween between the value and what is drawn.
 */
import type { Bitmap } from '../display/Bitmap';
import type { DisplayObject } from '../display/DisplayObject';
import { Event } from '../events';
import { frame } from '../frame';
import { TouchEvent } from '../input/TouchEvent';
import type { Label } from '../text/Label';
import { Tween } from '../tween/Tween';
import { Component } from './Component';
import { UIEvent } from './UIEvent';

/** A value between two ends. */
abstract class Range extends Component {
  #low = 0;
  #high = 100;
  #now = 0;
  /** The value is a multiple of this; 0 allows all. */
  snapInterval = 1;

  get minimum(): number {
    return this.#low;
  }

  set minimum(value: number) {
    this.#low = value;
    this.valueChanged();
  }

  get maximum(): number {
    return this.#high;
  }

  set maximum(value: number) {
    this.#high = value;
    this.valueChanged();
  }

  get value(): number {
    // Limits on reading, while `#now` keeps what was assigned. With a maximum of 100, an assigned
    // 150 reads as 100, and as 150 once the maximum is raised to 200.
    return Math.max(this.#low, Math.min(this.#high, this.#now));
  }

  set value(value: number) {
    if (this.#now === value) return;
    this.#now = value;
    this.valueChanged();
  }

  protected valueChanged(): void {
    this.invalidateDisplayList();
  }

  protected share(value: number): number {
    // An empty or reversed range gives 0 instead of a division by zero. From 50 to 150, the value
    // 75 gives 0.25.
    return this.#high > this.#low ? Math.max(0, Math.min(1, (value - this.#low) / (this.#high - this.#low))) : 0;
  }
}

/** Chooses a value by dragging. A change event comes with every step of a person's drag, `CHANGE_END` when it ends. */
export class Slider extends Range {
  /**
   * `declare` creates no field at run time, so a part assigned during `super()` is not reset to
   * undefined.
   */
  declare track: DisplayObject | undefined;
  declare trackHighlight: DisplayObject | undefined;
  declare thumb: DisplayObject | undefined;
  vertical = false;
  /**
   * The touch that owns the drag, or -1 when there is none. Other fingers are ignored until it is
   * released.
   */
  #finger = -1;

  constructor() {
    super();
    this.touchChildren = false;
    this.addEventListener(TouchEvent.BEGIN, this.#grab, this);
  }

  #grab(event: TouchEvent): void {
    if (this.#finger >= 0 || !this.stage) return;
    this.#finger = event.touchPointID;
    // Kept for `release`, so the listeners come off the same stage they were added to, even if
    // `this.stage` has changed by then.
    const { stage } = this;
    const release = (e: TouchEvent) => {
      if (e.touchPointID !== this.#finger) return;
      this.#finger = -1;
      stage.removeEventListener(TouchEvent.MOVE, this.#drag, this);
      for (const type of [TouchEvent.END, TouchEvent.CANCEL]) stage.removeEventListener(type, release);
      this.dispatchEventWith(UIEvent.CHANGE_END);
    };
    // Listens on the stage, so the drag goes on when the finger leaves the slider.
    stage.addEventListener(TouchEvent.MOVE, this.#drag, this);
    for (const type of [TouchEvent.END, TouchEvent.CANCEL]) stage.addEventListener(type, release);
    this.dispatchEventWith(UIEvent.CHANGE_START);
    // The value jumps to the touched place at once, after `CHANGE_START`, so listeners get the
    // start before the first change.
    this.#drag(event);
  }

  #drag(event: TouchEvent): void {
    if (event.touchPointID !== this.#finger) return;
    const p = this.globalToLocal(event.stageX, event.stageY);
    const half = (this.vertical ? this.thumb?.height : this.thumb?.width) ?? 0;
    // The middle of the thumb follows the finger, so half a thumb is unreachable at each end. With
    // width 220 and thumb 20, a touch at 60 gives (60 - 10) / 200 = 0.25.
    const room = (this.vertical ? this.height : this.width) - half;
    const share = room > 0 ? ((this.vertical ? p.y : p.x) - half / 2) / room : 0;
    const raw = this.minimum + Math.max(0, Math.min(1, share)) * (this.maximum - this.minimum);
    // Steps count from the minimum, and the cap keeps the last one inside the range: from 0 to 100
    // in steps of 40, the far end rounds to 120 and becomes 100. Values assigned in code are not
    // rounded.
    const step = this.snapInterval;
    const value =
      step > 0 ? Math.min(this.maximum, this.minimum + Math.round((raw - this.minimum) / step) * step) : raw;
    // Movement within the same step sends no event.
    if (value === this.value) return;
    this.value = value;
    this.dispatchEventWith(Event.CHANGE);
  }

  override updateDisplayList(width: number, height: number): void {
    super.updateDisplayList(width, height);
    const { thumb, trackHighlight } = this;
    const share = this.share(this.value);
    if (this.vertical) {
      if (thumb) thumb.y = (height - thumb.height) * share;
      if (trackHighlight) trackHighlight.height = Math.max(1, height * share);
    } else {
      if (thumb) thumb.x = (width - thumb.width) * share;
      if (trackHighlight) trackHighlight.width = Math.max(1, width * share);
    }
  }
}

/** Shows how far something is. The shown value runs towards a new one. */
export class ProgressBar extends Range {
  declare thumb: Bitmap | undefined;
  declare labelDisplay: Label | undefined;
  labelFunction: ((value: number, maximum: number) => string) | undefined;
  /** How long the shown value runs, in ms; 0 jumps. */
  slideDuration = 500;
  direction: 'ltr' | 'rtl' | 'ttb' | 'btt' = 'ltr';
  /** What the bar shows at this moment. */
  animationValue = 0;
  #shownShare = -1;

  constructor() {
    super();
    this.snapInterval = 0;
    this.touchEnabled = false;
  }

  protected override valueChanged(): void {
    super.valueChanged();
    // A tween still running would go on writing `animationValue` against the new one.
    Tween.removeTweens(this);
    // Off the stage, hidden or before the first frame time, the bar takes the value without a
    // slide. Otherwise it runs on from what it shows now, even in the middle of an earlier slide.
    const slides = this.slideDuration > 0 && this.stage && this.visibleInHierarchy && frame.now() > 0;
    if (!slides) this.animationValue = this.value;
    else
      Tween.get(this, { onChange: this.invalidateDisplayList, owner: this }).to(
        { animationValue: this.value },
        this.slideDuration,
      );
  }

  /** Shows a value at once. */
  setValueNow(value: number): void {
    const { slideDuration } = this;
    this.slideDuration = 0;
    this.value = value;
    // The setter returns early for an equal value, so this call is what ends a slide already
    // running towards that same value.
    this.valueChanged();
    this.slideDuration = slideDuration;
  }

  override updateDisplayList(width: number, height: number): void {
    super.updateDisplayList(width, height);
    const share = this.share(this.animationValue);
    if (this.labelDisplay) {
      // The label counts along with the slide, for example from "0/100" to "80/100", because it
      // uses the shown value and not the target.
      const value = Math.round(this.animationValue);
      this.labelDisplay.text = this.labelFunction?.(value, this.maximum) ?? `${value}/${this.maximum}`;
    }
    // The initial -1 matches no share, so the first pass with a thumb always draws. Later passes
    // with the same share stop here, after the label has been updated.
    if (!this.thumb || this.#shownShare === share) return;
    this.#shownShare = share;
    const across = this.direction === 'ltr' || this.direction === 'rtl';
    this.thumb.setVisibleShare(across ? share : 1, across ? 1 : share);
    this.thumb.dispatchEventWith(UIEvent.THUMB_CHANGE, false, share);
  }

  protected override detached(): void {
    super.detached();
    Tween.removeTweens(this);
    // Finishes a cut-off slide, so the bar does not come back to the stage with a half-way value.
    this.animationValue = this.value;
  }
}
