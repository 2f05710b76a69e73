import type { DisplayObject } from '../display/DisplayObject';
import { Event } from '../events';
import { MouseWheelEvent } from '../input/MouseWheelEvent';
import { TouchEvent } from '../input/TouchEvent';
import { Ease } from '../tween/Ease';
import { Tween } from '../tween/Tween';
import { Component } from './Component';
import { Group, ScrollEvent } from './Group';
import { HorizontalLayout } from './layout/LinearLayout';
import type { Rect } from './Rect';
import { type ThrowOwner, TouchScroll } from './TouchScroll';
import { UIEvent } from './UIEvent';

/** "auto" scrolls if the content does not fit, "on" always and "off" never. */
export type ScrollPolicy = 'auto' | 'on' | 'off';

/**
 * Distances in px after which scrolling starts: the first if the finger moves mainly in the scroll direction, the second if it moves mainly
 * across it.
 */
const THRESHOLD = 5;
const LATE_THRESHOLD = 16;
/** Distance in px. Content that would move further by itself is only stopped by a touch: the player cannot aim at anything in it. */
const STILL_FAST = 40;
/** Time in ms after which the scroll bar is hidden. */
const BAR_TIME = 500;

/**
 * Lets the player scroll a group by touch, with momentum and elastic ends. Change events are sent for every movement, also for those made
 * by code. `CHANGE_END` is sent when scrolling by the player has stopped.
 */
export class Scroller extends Component implements ThrowOwner {
  declare horizontalScrollBar: Rect | undefined;
  declare verticalScrollBar: Rect | undefined;
  /** Changes of both policies take effect immediately, even during a touch. */
  scrollPolicyH: ScrollPolicy = 'auto';
  scrollPolicyV: ScrollPolicy = 'auto';
  touchScrollH = this.createTouchScroll(this.horizontalUpdateHandler);
  touchScrollV = this.createTouchScroll(this.verticalUpdateHandler);
  declare getThrowTarget?: ThrowOwner['getThrowTarget'];
  #port: Group | null = null;
  #finger = -1;
  #startX = 0;
  #startY = 0;
  #moving = false;
  /** True after the player has released the content, until it stops or he has touched it again. */
  #thrown = false;
  /** Whether the current touch has stopped fast content. */
  #caught = false;

  constructor() {
    super();
    this.addEventListener(TouchEvent.BEGIN, this.#press, this, true);
    // After all other listeners, which must know the touch before it is cancelled.
    this.addEventListener(TouchEvent.BEGIN, this.#hold, this, false, -1);
    this.addEventListener(MouseWheelEvent.WHEEL, this.#turn, this);
  }

  /** Creates the handler for touch scrolling on one axis. Called once for each axis. */
  protected createTouchScroll(update: (position: number) => void): TouchScroll {
    return new TouchScroll(update, this.endHandler, this);
  }

  protected horizontalUpdateHandler(position: number): void {
    this.#port?.setScroll(position, this.#port.scrollV);
  }

  protected verticalUpdateHandler(position: number): void {
    this.#port?.setScroll(this.#port.scrollH, position);
  }

  /** Called when the movement on one axis has stopped. */
  protected endHandler(): void {
    if (!this.#thrown || this.touchScrollH.playing || this.touchScrollV.playing) return;
    this.#thrown = false;
    this.dispatchEventWith(UIEvent.CHANGE_END);
  }

  /** If true, the content can be dragged beyond its ends and springs back. */
  get bounces(): boolean {
    return this.touchScrollV.bounces;
  }

  set bounces(value: boolean) {
    this.touchScrollH.bounces = this.touchScrollV.bounces = value;
  }

  /** Factor for the distance that the content moves after its release; 1 is normal. */
  get throwSpeed(): number {
    return this.touchScrollV.scrollFactor;
  }

  set throwSpeed(value: number) {
    this.touchScrollH.scrollFactor = this.touchScrollV.scrollFactor = value;
  }

  // ---- scrolled group

  get viewport(): Group | null {
    return this.#port;
  }

  set viewport(value: Group | null) {
    if (this.#port === value) return;
    this.uninstallViewport();
    this.#port = value;
    this.installViewport();
  }

  protected installViewport(): void {
    const port = this.#port;
    if (!port) return;
    if (port.layout instanceof HorizontalLayout) port.clipsFitting = false;
    port.scrollEnabled = true;
    port.left = port.right = port.top = port.bottom = 0;
    this.addChildAt(port, 0);
    port.addEventListener(ScrollEvent.SCROLL, this.#onScroll, this);
    port.addEventListener(ScrollEvent.CONTENT_SIZE, this.contentChanged, this);
    port.addEventListener(Event.RESIZE, this.contentChanged, this);
  }

  protected uninstallViewport(): void {
    const port = this.#port;
    if (!port) return;
    port.scrollEnabled = false;
    port.removeEventListener(ScrollEvent.SCROLL, this.#onScroll, this);
    port.removeEventListener(ScrollEvent.CONTENT_SIZE, this.contentChanged, this);
    port.removeEventListener(Event.RESIZE, this.contentChanged, this);
    if (port.parent === this) this.removeChild(port);
  }

  /** A single group inside a scroller in a skin is scrolled directly. Other elements are put into a new group. */
  override addSkinElements(elements: readonly DisplayObject[]): void {
    const [first] = elements;
    if (elements.length === 1 && first instanceof Group) {
      this.viewport = first;
      return;
    }
    const port = new Group();
    port.addSkinElements(elements);
    this.viewport = port;
  }

  get maxScrollH(): number {
    return this.#port ? Math.max(0, this.#port.contentWidth - this.#port.width) : 0;
  }

  get maxScrollV(): number {
    return this.#port ? Math.max(0, this.#port.contentHeight - this.#port.height) : 0;
  }

  get canScrollH(): boolean {
    return this.scrollPolicyH === 'on' || (this.scrollPolicyH === 'auto' && this.maxScrollH > 0);
  }

  get canScrollV(): boolean {
    return this.scrollPolicyV === 'on' || (this.scrollPolicyV === 'auto' && this.maxScrollV > 0);
  }

  /**
   * Called when the size of the content or of its visible part has changed. If less can be scrolled, adjusts the scroll position. Do not call
   * it before the content has its new size, because it may have been given a position further down.
   */
  protected contentChanged(): void {
    const port = this.#port;
    if (!port) return;
    const { maxScrollH, maxScrollV } = this;
    this.touchScrollH.maxScrollPos = maxScrollH;
    this.touchScrollV.maxScrollPos = maxScrollV;
    if (this.#finger >= 0 || this.touchScrollH.playing || this.touchScrollV.playing) return;
    port.setScroll(this.touchScrollH.within(port.scrollH), this.touchScrollV.within(port.scrollV));
  }

  // ---- touch

  #press(event: TouchEvent): void {
    if (this.#finger >= 0 || !this.#port || !this.stage) return;
    this.#caught = this.#thrown && Math.max(this.touchScrollH.remaining, this.touchScrollV.remaining) > STILL_FAST;
    this.stopAnimation();
    this.#finger = event.touchPointID;
    this.#startX = event.stageX;
    this.#startY = event.stageY;
    this.#moving = false;
    // If scrollers are nested, the innermost one reacts first.
    let depth = 0;
    for (let p = this.parent; p; p = p.parent) depth++;
    this.stage.addEventListener(TouchEvent.MOVE, this.#drag, this, false, depth);
    this.stage.addEventListener(TouchEvent.END, this.#release, this, true);
    this.stage.addEventListener(TouchEvent.CANCEL, this.#release, this, true);
  }

  /** A touch that stops fast content drags it from the start, so that no tap follows. */
  #hold(event: TouchEvent): void {
    if (this.#caught && event.touchPointID === this.#finger && !this.#moving) this.#begin(event);
  }

  #drag(event: TouchEvent): void {
    if (event.touchPointID !== this.#finger || !this.#port) return;
    if (!this.#moving) {
      if (this.#wantsToScroll(event)) this.#begin(event);
      return;
    }
    const { x, y } = this.globalToLocal(event.stageX, event.stageY);
    if (this.canScrollH) this.touchScrollH.update(x, this.maxScrollH, this.#port.scrollH);
    else this.touchScrollH.currentPosition = x;
    if (this.canScrollV) this.touchScrollV.update(y, this.maxScrollV, this.#port.scrollV);
    else this.touchScrollV.currentPosition = y;
  }

  /** Decides by the direction in which the finger starts to move. */
  #wantsToScroll(event: TouchEvent): boolean {
    const dx = Math.abs(event.stageX - this.#startX);
    const dy = Math.abs(event.stageY - this.#startY);
    const { canScrollH, canScrollV } = this;
    if (canScrollH && dx > (dx > dy ? THRESHOLD : LATE_THRESHOLD)) return true;
    return canScrollV && dy > (dy >= dx ? THRESHOLD : LATE_THRESHOLD);
  }

  #begin(event: TouchEvent): void {
    this.#moving = true;
    this.#thrown = false;
    // The touched object receives a cancel event instead of a tap.
    if (!this.stage!.touches.take(this.#finger, this)) {
      this.onRemoveListeners();
      return;
    }
    const p = this.globalToLocal(event.stageX, event.stageY);
    this.touchScrollH.start(p.x);
    this.touchScrollV.start(p.y);
  }

  #release(event: TouchEvent): void {
    // Ignores the cancel events that this scroller has caused for objects inside it.
    if (event.touchPointID !== this.#finger || (this.#moving && event.target !== this)) return;
    const port = this.#port;
    const moving = this.#moving;
    const { canScrollH, canScrollV } = this;
    this.onRemoveListeners();
    if (this.#thrown) {
      // The touch may have stopped content that was springing back.
      this.#thrown = false;
      this.contentChanged();
    }
    if (!moving || !port) return;
    if (canScrollH) this.touchScrollH.finish(port.scrollH, this.maxScrollH);
    if (canScrollV) this.touchScrollV.finish(port.scrollV, this.maxScrollV);
    this.#thrown = true;
    this.endHandler();
  }

  /** The mouse wheel moves the innermost scroller that can still move in this direction. */
  #turn(event: MouseWheelEvent): void {
    const port = this.#port;
    if (!port || this.#moving || event.isZoom) return;
    this.touchScrollH.maxScrollPos = this.maxScrollH;
    this.touchScrollV.maxScrollPos = this.maxScrollV;
    const h = this.canScrollH ? this.touchScrollH.within(port.scrollH + event.deltaX) : port.scrollH;
    const v = this.canScrollV ? this.touchScrollV.within(port.scrollV + event.deltaY) : port.scrollV;
    if (h === port.scrollH && v === port.scrollV) return;
    event.stopPropagation();
    event.preventDefault();
    this.stopAnimation();
    port.setScroll(h, v);
  }

  /** Ends the current touch. The content no longer follows the finger. */
  onRemoveListeners(): void {
    this.#finger = -1;
    this.#moving = false;
    this.touchScrollH.stop();
    this.touchScrollV.stop();
    this.stage?.removeEventListener(TouchEvent.MOVE, this.#drag, this);
    this.stage?.removeEventListener(TouchEvent.END, this.#release, this, true);
    this.stage?.removeEventListener(TouchEvent.CANCEL, this.#release, this, true);
  }

  /** Stops the movement after a release immediately. */
  stopAnimation(): void {
    this.touchScrollH.stop();
    this.touchScrollV.stop();
  }

  protected override detached(): void {
    super.detached();
    this.onRemoveListeners();
  }

  // ---- scroll bars

  protected override partAdded(name: string, part: DisplayObject): void {
    super.partAdded(name, part);
    if (part !== this.horizontalScrollBar && part !== this.verticalScrollBar) return;
    part.includeInLayout = false;
    part.alpha = 0;
  }

  #onScroll(): void {
    this.dispatchEventWith(Event.CHANGE);
    const { horizontalScrollBar: across, verticalScrollBar: along, maxScrollH, maxScrollV } = this;
    const port = this.#port!;
    if (across && maxScrollH > 0) {
      const [length, place] = barOf(port.width, port.contentWidth, port.scrollH / maxScrollH);
      showBar(across, { width: length, x: place });
    }
    if (along && maxScrollV > 0) {
      const [length, place] = barOf(port.height, port.contentHeight, port.scrollV / maxScrollV);
      showBar(along, { height: length, y: place });
    }
  }
}

function barOf(view: number, content: number, share: number): [length: number, place: number] {
  const length = Math.max(24, (view * view) / content);
  return [length, (view - length) * Math.max(0, Math.min(1, share))];
}

function showBar(bar: DisplayObject, place: Partial<DisplayObject>): void {
  Object.assign(bar, place, { alpha: 1 });
  Tween.get(bar, { override: true }).wait(BAR_TIME).to({ alpha: 0 }, 300, Ease.sineOut);
}
