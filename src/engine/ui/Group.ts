import { Container } from '../display/Container';
import type { DisplayObject } from '../display/DisplayObject';
import { Rectangle } from '../display/geometry';
import { Event } from '../events';
import { BasicLayout } from './layout/BasicLayout';
import type { Layout } from './layout/Layout';

/** Sent when the scroll position, content size or visible size of a group has changed. */
export class ScrollEvent extends Event {
  static readonly SCROLL = 'scroll';
  static readonly CONTENT_SIZE = 'contentSize';
}

/** A container with a layout and a scroll position. */
export class Group extends Container {
  /** If true, only the children take touches, not the empty area between them. */
  touchThrough = false;
  contentWidth = 0;
  contentHeight = 0;
  /** If false, `scrollEnabled` clips only content that is larger than the group, so that red dots and effects may extend beyond the cells. */
  clipsFitting = true;
  #arrangement: Layout | null | undefined;
  #clips = false;
  #h = 0;
  #v = 0;
  #lastWidth = Number.NaN;
  #lastHeight = Number.NaN;

  constructor() {
    super();
    this.sizesFollowChildren = true;
  }

  get layout(): Layout | null {
    if (this.#arrangement === undefined) {
      this.#arrangement = new BasicLayout();
      this.#arrangement.target = this;
    }
    return this.#arrangement;
  }

  /** Without a layout, the children keep their positions. */
  set layout(value: Layout | null) {
    if (this.#arrangement === value) return;
    if (this.#arrangement) this.#arrangement.target = null;
    this.#arrangement = value;
    if (value) value.target = this;
    this.invalidateSize();
    this.invalidateDisplayList();
  }

  /** Adds the elements that a skin contains inside this element. Can be overridden to handle them differently. */
  addSkinElements(elements: readonly DisplayObject[]): void {
    for (const element of elements) this.addChild(element);
  }

  /** Whether the content is clipped to the size of the group and moved by `scrollH` and `scrollV`. */
  get scrollEnabled(): boolean {
    return this.#clips;
  }

  set scrollEnabled(value: boolean) {
    if (this.#clips === value) return;
    this.#clips = value;
    this.#updateWindow();
  }

  get scrollH(): number {
    return this.#h;
  }

  set scrollH(value: number) {
    this.setScroll(value, this.#v);
  }

  get scrollV(): number {
    return this.#v;
  }

  set scrollV(value: number) {
    this.setScroll(this.#h, value);
  }

  /** Sets both scroll positions at once. */
  setScroll(h: number, v: number): void {
    if (this.#h === h && this.#v === v) return;
    this.#h = h;
    this.#v = v;
    this.#updateWindow();
    this.#arrangement?.scrollPositionChanged();
    this.dispatchEventWith(ScrollEvent.SCROLL);
  }

  #updateWindow(): void {
    const { width, height } = this;
    const isMoved = this.#h !== 0 || this.#v !== 0;
    const clips = this.clipsFitting || isMoved || this.contentWidth > width || this.contentHeight > height;
    this.scrollRect = this.#clips && clips ? new Rectangle(this.#h, this.#v, width, height) : null;
  }

  setContentSize(width: number, height: number): void {
    if (this.contentWidth === width && this.contentHeight === height) return;
    this.contentWidth = width;
    this.contentHeight = height;
    if (!this.clipsFitting) this.#updateWindow();
    this.dispatchEventWith(ScrollEvent.CONTENT_SIZE);
  }

  /** The number of elements in the layout: children in a group, records in a data group. */
  get numElements(): number {
    return this.children.length;
  }

  getElementAt(index: number): DisplayObject | undefined {
    return this.children[index];
  }

  getElementIndex(element: DisplayObject): number {
    return this.children.indexOf(element);
  }

  /** Called by virtual layouts. Data groups create the requested element. */
  getVirtualElementAt(index: number): DisplayObject | undefined {
    return this.getElementAt(index);
  }

  setVirtualElementIndicesInView(_start: number, _end: number): void {}

  override childResized(_child: DisplayObject): void {
    if (!this.layout) return;
    this.invalidateSize();
    this.invalidateDisplayList();
  }

  override measure(): void {
    if (this.layout) this.layout.measure();
    else this.measuredWidth = this.measuredHeight = 0;
  }

  override updateDisplayList(width: number, height: number): void {
    this.layout?.updateDisplayList(width, height);
    if (this.#lastWidth === width && this.#lastHeight === height) return;
    this.#lastWidth = width;
    this.#lastHeight = height;
    if (this.#clips) this.#updateWindow();
    this.dispatchEventWith(Event.RESIZE);
  }

  protected override get naturalWidth(): number {
    return this.measuredWidth;
  }

  protected override get naturalHeight(): number {
    return this.measuredHeight;
  }

  override contentBounds(out = new Rectangle()): Rectangle {
    return out.setTo(this.scrolledX, this.scrolledY, this.width, this.height);
  }

  protected override takesTouchAt(stageX: number, stageY: number): boolean {
    if (!this.touchEnabled || this.touchThrough) return false;
    const { x, y } = this.globalToLocal(stageX, stageY);
    return this.contentBounds().contains(x, y);
  }
}
