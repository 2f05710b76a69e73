import { Rectangle } from './geometry';
import { Dirty, validate } from './layoutPass';
import { Placed } from './Placed';

/** Where the parent's layout puts an object. An unset distance is NaN. */
export interface Constraints {
  left: number;
  right: number;
  top: number;
  bottom: number;
  horizontalCenter: number;
  verticalCenter: number;
  percentWidth: number;
  percentHeight: number;
}

const UNSET = Number.NaN;

/** What has a size, by its content, by itself or from a layout, and is laid out when something has changed. */
export abstract class Sized extends Placed {
  /** What the next layout has to do here. */
  dirty = Dirty.Properties | Dirty.Size | Dirty.Arrange;
  measuredWidth = 0;
  measuredHeight = 0;
  minWidth = 0;
  minHeight = 0;
  maxWidth = Number.POSITIVE_INFINITY;
  maxHeight = Number.POSITIVE_INFINITY;
  constraints: Constraints | undefined;
  explicitWidth = UNSET;
  explicitHeight = UNSET;
  /** The size that a layout has given; NaN while none has. */
  layoutWidth = UNSET;
  layoutHeight = UNSET;
  #participates = true;

  get width(): number {
    if (!Number.isNaN(this.layoutWidth)) return this.layoutWidth;
    return Number.isNaN(this.explicitWidth) ? this.naturalWidth : this.explicitWidth;
  }

  set width(value: number) {
    if (this.explicitWidth === value) return;
    this.explicitWidth = value;
    this.layoutWidth = UNSET;
    this.resized();
  }

  get height(): number {
    if (!Number.isNaN(this.layoutHeight)) return this.layoutHeight;
    return Number.isNaN(this.explicitHeight) ? this.naturalHeight : this.explicitHeight;
  }

  set height(value: number) {
    if (this.explicitHeight === value) return;
    this.explicitHeight = value;
    this.layoutHeight = UNSET;
    this.resized();
  }

  override contentBounds(out = new Rectangle()): Rectangle {
    return out.setTo(0, 0, this.width, this.height);
  }

  /** The size that the content has by itself. */
  protected get naturalWidth(): number {
    return this.measuredWidth;
  }

  protected get naturalHeight(): number {
    return this.measuredHeight;
  }

  /** Brings the node to the size that the object has now. */
  protected fit(): void {}

  /** After a size was set. */
  protected resized(): void {
    this.invalidateSize();
    this.invalidateDisplayList();
    this.parent?.childResized(this);
    this.fit();
    this.overseer?.childMoved(this);
  }

  /** A layout gives an object its size; NaN leaves an axis to the object itself. */
  setLayoutSize(width: number, height: number): void {
    if (Object.is(this.layoutWidth, width) && Object.is(this.layoutHeight, height)) return;
    this.layoutWidth = width;
    this.layoutHeight = height;
    this.invalidateDisplayList();
    this.fit();
    this.overseer?.childMoved(this);
  }

  get includeInLayout(): boolean {
    return this.#participates;
  }

  set includeInLayout(value: boolean) {
    if (this.#participates === value) return;
    this.#participates = value;
    this.parent?.childResized(this);
  }

  get left(): number {
    return this.constraints?.left ?? UNSET;
  }
  set left(value: number) {
    this.#constrain('left', value);
  }
  get right(): number {
    return this.constraints?.right ?? UNSET;
  }
  set right(value: number) {
    this.#constrain('right', value);
  }
  get top(): number {
    return this.constraints?.top ?? UNSET;
  }
  set top(value: number) {
    this.#constrain('top', value);
  }
  get bottom(): number {
    return this.constraints?.bottom ?? UNSET;
  }
  set bottom(value: number) {
    this.#constrain('bottom', value);
  }
  get horizontalCenter(): number {
    return this.constraints?.horizontalCenter ?? UNSET;
  }
  set horizontalCenter(value: number) {
    this.#constrain('horizontalCenter', value);
  }
  get verticalCenter(): number {
    return this.constraints?.verticalCenter ?? UNSET;
  }
  set verticalCenter(value: number) {
    this.#constrain('verticalCenter', value);
  }
  get percentWidth(): number {
    return this.constraints?.percentWidth ?? UNSET;
  }
  set percentWidth(value: number) {
    this.#constrain('percentWidth', value);
  }
  get percentHeight(): number {
    return this.constraints?.percentHeight ?? UNSET;
  }
  set percentHeight(value: number) {
    this.#constrain('percentHeight', value);
  }

  #constrain(side: keyof Constraints, value: number): void {
    this.constraints ??= {
      left: UNSET,
      right: UNSET,
      top: UNSET,
      bottom: UNSET,
      horizontalCenter: UNSET,
      verticalCenter: UNSET,
      percentWidth: UNSET,
      percentHeight: UNSET,
    };
    if (Object.is(this.constraints[side], value)) return;
    this.constraints[side] = value;
    this.parent?.childResized(this);
  }

  /** The next layout calls `commitProperties` here. */
  invalidateProperties(): void {
    this.#invalidate(Dirty.Properties);
  }

  /** The next layout calls `measure` here. */
  invalidateSize(): void {
    this.#invalidate(Dirty.Size);
  }

  /** The next layout calls `updateDisplayList` here. */
  invalidateDisplayList(): void {
    this.#invalidate(Dirty.Arrange);
  }

  #invalidate(what: Dirty): void {
    if ((this.dirty & what) === what) return;
    this.dirty |= what;
    this.markAncestors();
  }

  /** Lets the layout find what is to be done here. */
  protected markAncestors(): void {
    for (let p = this.parent; p && !(p.dirty & Dirty.Below); p = p.parent) p.dirty |= Dirty.Below;
  }

  /** A new parent means another place on the stage, and layout work that the new ancestors must hear of. */
  placed(): void {
    this.moved();
    if (this.dirty) this.markAncestors();
  }

  /** Takes over what setters have remembered. Runs from the top down. */
  commitProperties(): void {}

  /** Works out `measuredWidth` and `measuredHeight`. Runs from the bottom up. */
  measure(): void {}

  /** Arranges the content for the size that is now final. Runs from the top down. */
  updateDisplayList(_width: number, _height: number): void {}

  /** Lays out this subtree at once: its sizes are final when this returns. */
  validateNow(): void {
    validate(this);
  }
}
