import { Rectangle } from './geometry';
import { Dirty, validate } from './layoutPass';
import { Placed } from './Placed';

/** Position and size of an object in the layout of its parent. NaN: not set. */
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

/**
 * Base class for everything with a size. The size comes from the content, from explicit values or from a layout, and is updated in the next
 * layout pass.
 */
export abstract class Sized extends Placed {
  /** The work for the next layout pass at this object. */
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
  /** The size set by the layout of the parent; NaN if there is none. */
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

  /** The size of the content, if no other size is set. */
  protected get naturalWidth(): number {
    return this.measuredWidth;
  }

  protected get naturalHeight(): number {
    return this.measuredHeight;
  }

  /** Adjusts the node to the current size of this object. */
  protected fit(): void {}

  /** Called after the size was set. */
  protected resized(): void {
    this.invalidateSize();
    this.invalidateDisplayList();
    this.parent?.childResized(this);
    this.fit();
    this.overseer?.childMoved(this);
  }

  /** Called by the layout of the parent to set the size. For NaN, the object chooses the size itself. */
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

  /** Requests a call of `commitProperties` in the next layout pass. */
  invalidateProperties(): void {
    this.#invalidate(Dirty.Properties);
  }

  /** Requests a call of `measure` in the next layout pass. */
  invalidateSize(): void {
    this.#invalidate(Dirty.Size);
  }

  /** Requests a call of `updateDisplayList` in the next layout pass. */
  invalidateDisplayList(): void {
    this.#invalidate(Dirty.Arrange);
  }

  #invalidate(what: Dirty): void {
    if ((this.dirty & what) === what) return;
    this.dirty |= what;
    this.markAncestors();
  }

  /** Marks all ancestors, so that the next layout pass finds this object. */
  protected markAncestors(): void {
    for (let p = this.parent; p && !(p.dirty & Dirty.Below); p = p.parent) p.dirty |= Dirty.Below;
  }

  /** Called after the parent has changed: updates the position on the stage and marks the new ancestors for the layout. */
  placed(): void {
    this.moved();
    if (this.dirty) this.markAncestors();
  }

  /** Applies values that setters have stored. Parents are called first. */
  commitProperties(): void {}

  /** Calculates `measuredWidth` and `measuredHeight`. Children are called first. */
  measure(): void {}

  /** Arranges the content for the final size. Parents are called first. */
  updateDisplayList(_width: number, _height: number): void {}

  /** Lays out this object and everything inside it immediately. */
  validateNow(): void {
    validate(this);
  }
}
