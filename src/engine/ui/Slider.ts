/*
 * Turns the position of one finger into a value and places the skin parts to match. A press claims
 * the touch and counts as the first drag step, so the value jumps to the finger at once. Setting
 * the value invalidates the display list through the base class, and updateDisplayList then
 * derives the thumb and highlight from it. End, cancel and removal from the stage finish the drag
 * in the same way.
 */
import type { DisplayObject } from '../display/DisplayObject';
import { Event } from '../events';
import { TouchEvent } from '../input/TouchEvent';
import { Range } from './Range';
import { UIEvent } from './UIEvent';

/** A control to choose a value by dragging. Sends a change event for every step that the player drags, and `CHANGE_END` at the end. */
export class Slider extends Range {
  declare track: DisplayObject | undefined;
  declare trackHighlight: DisplayObject | undefined;
  declare thumb: DisplayObject | undefined;
  /** Values are multiples of this above the minimum; 0 allows any value. */
  snapInterval = 1;
  vertical = false;
  /**
   * Id of the dragging touch, or -1 if there is none.
   */
  #finger = -1;

  constructor() {
    super();
    this.touchChildren = false;
    this.addEventListener(TouchEvent.BEGIN, this.#grab, this);
  }

  protected override partAdded(name: string, part: DisplayObject): void {
    super.partAdded(name, part);
    // updateDisplayList positions these two itself, so the layout must leave them alone.
    if (part === this.thumb || part === this.trackHighlight) part.includeInLayout = false;
  }

  #grab(event: TouchEvent): void {
    if (this.#finger >= 0 || !this.stage?.touches.take(event.touchPointID, this)) return;
    this.#finger = event.touchPointID;
    this.addEventListener(TouchEvent.MOVE, this.#drag, this);
    this.addEventListener(TouchEvent.END, this.#release, this);
    this.addEventListener(TouchEvent.CANCEL, this.#release, this);
    this.dispatchEventWith(UIEvent.CHANGE_START);
    this.#drag(event);
  }

  /**
   * Called without an event on detaching. Does nothing if no drag is running, so CHANGE_END is
   * sent once per drag.
   */
  #release(event?: TouchEvent): void {
    if (this.#finger < 0 || (event && event.touchPointID !== this.#finger)) return;
    this.#finger = -1;
    this.removeEventListener(TouchEvent.MOVE, this.#drag, this);
    this.removeEventListener(TouchEvent.END, this.#release, this);
    this.removeEventListener(TouchEvent.CANCEL, this.#release, this);
    this.dispatchEventWith(UIEvent.CHANGE_END);
  }

  protected override detached(): void {
    super.detached();
    this.#release();
  }

  #drag(event: TouchEvent): void {
    if (event.touchPointID !== this.#finger) return;
    const { x, y } = this.globalToLocal(event.stageX, event.stageY);
    const thumb = (this.vertical ? this.thumb?.height : this.thumb?.width) ?? 0;
    const room = (this.vertical ? this.height : this.width) - thumb;
    // The thumb's centre follows the finger: with width 220 and thumb 20, x = 60 gives (60 - 10) /
    // 200 = 0.25.
    const share = room > 0 ? Math.max(0, Math.min(1, ((this.vertical ? y : x) - thumb / 2) / room)) : 0;
    const { minimum, maximum, snapInterval: step } = this;
    const exact = share * (maximum - minimum);
    // Rounding can overshoot: from 0 to 100 with step 40, the far end gives 120, which is cut to
    // 100.
    const value = Math.min(maximum, minimum + (step > 0 ? Math.round(exact / step) * step : exact));
    if (value === this.value) return;
    this.value = value;
    this.dispatchEventWith(Event.CHANGE);
  }

  /** Centres the thumb across the track, and extends the highlight up to the thumb. */
  override updateDisplayList(width: number, height: number): void {
    super.updateDisplayList(width, height);
    const { thumb, trackHighlight: fill } = this;
    const track = this.track ?? { x: 0, y: 0, width, height };
    const share = this.shareOf(this.value);
    const [thumbWidth, thumbHeight] = [thumb?.width ?? 0, thumb?.height ?? 0];
    // Reverses the calculation in the drag: 0.25 * 200 puts the thumb at 50 and its centre at 60.
    const x = this.vertical ? track.x + (track.width - thumbWidth) / 2 : share * (width - thumbWidth);
    const y = this.vertical ? share * (height - thumbHeight) : track.y + (track.height - thumbHeight) / 2;
    if (thumb) Object.assign(thumb, { x, y });
    if (!fill) return;
    Object.assign(fill, { x: track.x, y: track.y });
    if (this.vertical) fill.height = Math.max(0, y + thumbHeight / 2 - track.y);
    else fill.width = Math.max(0, x + thumbWidth / 2 - track.x);
  }
}
