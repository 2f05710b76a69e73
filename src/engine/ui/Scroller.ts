import type { DisplayObject } from '../display/DisplayObject';
import { Event } from '../events';
import { TouchEvent } from '../input/TouchEvent';
import { Ease } from '../tween/Ease';
import { Tween } from '../tween/Tween';
import { Component } from './Component';
import { type Group, ScrollEvent } from './Group';
import type { Rect } from './Rect';
import { TouchScroll } from './TouchScroll';
import { UIEvent } from './UIEvent';

export type ScrollPolicy = 'auto' | 'on' | 'off';

/** So far a finger moves before the content follows it. */
const THRESHOLD = 5;

/** Moves the content of a group with the finger, with a throw and a soft end. */
export class Scroller extends Component {
  declare horizontalScrollBar: Rect | undefined;
  declare verticalScrollBar: Rect | undefined;
  /** Content can be pulled past its ends and springs back. */
  bounces = true;
  scrollPolicyH: ScrollPolicy = 'auto';
  scrollPolicyV: ScrollPolicy = 'auto';
  /** Share of the finger's speed that a throw keeps. */
  throwSpeed = 1;
  touchScrollH: TouchScroll;
  touchScrollV: TouchScroll;
  #port: Group | null = null;
  #finger = -1;
  #startX = 0;
  #startY = 0;
  #moving = false;

  constructor() {
    super();
    this.touchScrollH = new TouchScroll(
      (at) => this.#port?.setScroll(at, this.#port.scrollV),
      () => this.#settled(),
      this,
    );
    this.touchScrollV = new TouchScroll(
      (at) => this.#port?.setScroll(this.#port.scrollH, at),
      () => this.#settled(),
      this,
    );
    this.addEventListener(TouchEvent.BEGIN, this.#press, this, true);
  }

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
    port.scrollEnabled = true;
    port.left = port.right = port.top = port.bottom = 0;
    this.addChildAt(port, 0);
    port.addEventListener(ScrollEvent.SCROLL, this.#onScroll, this);
    port.addEventListener(ScrollEvent.CONTENT_SIZE, this.#contentChanged, this);
  }

  protected uninstallViewport(): void {
    const port = this.#port;
    if (!port) return;
    port.scrollEnabled = false;
    port.removeEventListener(ScrollEvent.SCROLL, this.#onScroll, this);
    port.removeEventListener(ScrollEvent.CONTENT_SIZE, this.#contentChanged, this);
    if (this.contains(port)) port.removeFromParent();
  }

  /** In a skin the one child of a scroller is its viewport. */
  protected override childAdded(child: DisplayObject): void {
    super.childAdded(child);
    if (!this.#port && 'scrollEnabled' in child) this.viewport = child as Group;
  }

  get maxScrollH(): number {
    return this.#port ? Math.max(0, this.#port.contentWidth - this.#port.width) : 0;
  }

  get maxScrollV(): number {
    return this.#port ? Math.max(0, this.#port.contentHeight - this.#port.height) : 0;
  }

  #canScroll(policy: ScrollPolicy, room: number): boolean {
    return policy === 'on' || (policy === 'auto' && room > 0);
  }

  get canScrollH(): boolean {
    return this.#canScroll(this.scrollPolicyH, this.maxScrollH);
  }

  get canScrollV(): boolean {
    return this.#canScroll(this.scrollPolicyV, this.maxScrollV);
  }

  #press(event: TouchEvent): void {
    if (this.#finger >= 0 || !this.#port || !this.stage) return;
    this.#finger = event.touchPointID;
    this.#startX = event.stageX;
    this.#startY = event.stageY;
    this.#moving = false;
    if (this.touchScrollH.playing || this.touchScrollV.playing) {
      this.stopAnimation();
      this.#moving = true;
    }
    const p = this.globalToLocal(event.stageX, event.stageY);
    this.touchScrollH.start(p.x);
    this.touchScrollV.start(p.y);
    this.stage.addEventListener(TouchEvent.MOVE, this.#drag, this);
    this.stage.addEventListener(TouchEvent.END, this.#release, this, true);
    this.stage.addEventListener(TouchEvent.CANCEL, this.#release, this, true);
  }

  #drag(event: TouchEvent): void {
    if (event.touchPointID !== this.#finger || !this.#port) return;
    const dx = Math.abs(event.stageX - this.#startX);
    const dy = Math.abs(event.stageY - this.#startY);
    const { canScrollH, canScrollV } = this;
    if (!this.#moving) {
      // The direction of the first movement decides between scrollers that lie in each other.
      const across = canScrollH && dx > THRESHOLD && (dx >= dy || !canScrollV);
      const along = canScrollV && dy > THRESHOLD && (dy >= dx || !canScrollH);
      if ((!across && !along) || dragOwners.has(this.#finger)) return;
      dragOwners.set(this.#finger, this);
      this.#moving = true;
      // What was pressed is let go: a scroll is no tap.
      this.stage!.touches.release(this.#finger, this);
      const p = this.globalToLocal(event.stageX, event.stageY);
      this.touchScrollH.start(p.x);
      this.touchScrollV.start(p.y);
      return;
    }
    const p = this.globalToLocal(event.stageX, event.stageY);
    if (canScrollH) this.touchScrollH.update(p.x, this.maxScrollH, this.#port.scrollH, this.bounces);
    if (canScrollV) this.touchScrollV.update(p.y, this.maxScrollV, this.#port.scrollV, this.bounces);
  }

  #release(event: TouchEvent): void {
    if (event.touchPointID !== this.#finger) return;
    const port = this.#port;
    const moving = this.#moving;
    this.onRemoveListeners();
    if (!moving || !port) return;
    const h = this.canScrollH && this.touchScrollH.finish(port.scrollH, this.maxScrollH, this.throwSpeed, this.bounces);
    const v = this.canScrollV && this.touchScrollV.finish(port.scrollV, this.maxScrollV, this.throwSpeed, this.bounces);
    if (!h && !v) this.#settled();
  }

  /** Drops the running touch: the content no longer follows the finger. */
  onRemoveListeners(): void {
    if (dragOwners.get(this.#finger) === this) dragOwners.delete(this.#finger);
    this.#finger = -1;
    this.#moving = false;
    this.stage?.removeEventListener(TouchEvent.MOVE, this.#drag, this);
    this.stage?.removeEventListener(TouchEvent.END, this.#release, this, true);
    this.stage?.removeEventListener(TouchEvent.CANCEL, this.#release, this, true);
  }

  stopAnimation(): void {
    this.touchScrollH.stop();
    this.touchScrollV.stop();
    if (this.#port) Tween.removeTweens(this.#port);
  }

  #settled(): void {
    if (!this.touchScrollH.playing && !this.touchScrollV.playing) this.dispatchEventWith(UIEvent.CHANGE_END);
    this.#hideBars();
  }

  #onScroll(): void {
    this.dispatchEventWith(Event.CHANGE);
    this.#showBars();
  }

  /** Less content than before: the window comes back to what is there. */
  #contentChanged(): void {
    const port = this.#port;
    if (!port || this.#finger >= 0) return;
    if (port.scrollH > this.maxScrollH && port.scrollH > 0) port.scrollH = this.maxScrollH;
    if (port.scrollV > this.maxScrollV && port.scrollV > 0) port.scrollV = this.maxScrollV;
  }

  #showBars(): void {
    const { horizontalScrollBar: h, verticalScrollBar: v } = this;
    const port = this.#port;
    if (!port) return;
    if (h && this.maxScrollH) {
      h.visible = true;
      h.alpha = 1;
      h.width = Math.max(24, (port.width * port.width) / port.contentWidth);
      h.x = ((port.width - h.width) * Math.max(0, Math.min(1, port.scrollH / this.maxScrollH))) | 0;
    }
    if (v && this.maxScrollV) {
      v.visible = true;
      v.alpha = 1;
      v.height = Math.max(24, (port.height * port.height) / port.contentHeight);
      v.y = ((port.height - v.height) * Math.max(0, Math.min(1, port.scrollV / this.maxScrollV))) | 0;
    }
  }

  #hideBars(): void {
    for (const bar of [this.horizontalScrollBar, this.verticalScrollBar])
      if (bar?.visible) Tween.get(bar, { override: true }).wait(300).to({ alpha: 0 }, 300, Ease.sineOut);
  }

  protected override detached(): void {
    super.detached();
    this.onRemoveListeners();
    this.stopAnimation();
  }
}

/** Which scroller follows which finger. */
const dragOwners = new Map<number, Scroller>();
