import { Container } from '../display/Container';
import type { DisplayObject } from '../display/DisplayObject';
import { Rectangle } from '../display/geometry';
import { Event } from '../events';
import { BasicLayout } from './layout/BasicLayout';
import type { Layout } from './layout/Layout';

/** What a viewport tells a scroller: its content or its window has another size or place. */
export class ScrollEvent extends Event {
  static readonly SCROLL = 'scroll';
  static readonly CONTENT_SIZE = 'contentSize';
}

/** A container that arranges its children and can show a window of them. */
export class Group extends Container {
  /** The empty area lets touches through; only the children take them. */
  touchThrough = false;
  contentWidth = 0;
  contentHeight = 0;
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

  /** Without a layout the children stay where they are. */
  set layout(value: Layout | null) {
    if (this.#arrangement === value) return;
    if (this.#arrangement) this.#arrangement.target = null;
    this.#arrangement = value;
    if (value) value.target = this;
    this.invalidateSize();
    this.invalidateDisplayList();
  }

  /** What a skin writes inside this element. Who does more with it than show it overrides this. */
  addSkinElements(elements: readonly DisplayObject[]): void {
    for (const element of elements) this.addChild(element);
  }

  /** Clips the content to the own size and moves it by `scrollH` and `scrollV`. */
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

  /** Moves the window of the content on both axes at once. */
  setScroll(h: number, v: number): void {
    if (this.#h === h && this.#v === v) return;
    this.#h = h;
    this.#v = v;
    this.#updateWindow();
    this.#arrangement?.scrollPositionChanged();
    this.dispatchEventWith(ScrollEvent.SCROLL);
  }

  #updateWindow(): void {
    this.scrollRect = this.#clips ? new Rectangle(this.#h, this.#v, this.width, this.height) : null;
  }

  setContentSize(width: number, height: number): void {
    if (this.contentWidth === width && this.contentHeight === height) return;
    this.contentWidth = width;
    this.contentHeight = height;
    this.dispatchEventWith(ScrollEvent.CONTENT_SIZE);
  }

  /** How many elements the layout arranges: children here, records in a data group. */
  get numElements(): number {
    return this.children.length;
  }

  getElementAt(index: number): DisplayObject | undefined {
    return this.children[index];
  }

  getElementIndex(element: DisplayObject): number {
    return this.children.indexOf(element);
  }

  /** A data group makes the elements that a virtual layout asks for. */
  getVirtualElementAt(index: number): DisplayObject | undefined {
    return this.getElementAt(index);
  }

  setVirtualElementIndicesInView(_start: number, _end: number): void {}

  override childResized(_child: DisplayObject): void {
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
