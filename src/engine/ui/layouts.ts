/*
 * Measures and arranges the children of a group: by their own constraints, in a row or column, or
 * in a grid. measure() derives the group's measured size from what the children want;
 * updateDisplayList() then receives the actual size, sizes the children and puts them in place,
 * for which the target must be set. Observed properties report a change to changed(), which
 * invalidates both steps. The linear and grid layouts also have a virtual mode that fetches cells
 * from the group for the range in view.
 */
import type { DisplayObject } from '../display/DisplayObject';
import type { Group } from './Group';

/** The sizes a child takes in its parent: its box times its scale. */
export const outerWidth = (child: DisplayObject): number => child.width * Math.abs(child.scaleX);
export const outerHeight = (child: DisplayObject): number => child.height * Math.abs(child.scaleY);

/** The size a child wants, before its parent gives it one. */
function wanted(child: DisplayObject, axis: 'Width' | 'Height'): number {
  // The limits apply to explicit and measured sizes alike, before scaling, and the maximum wins
  // over a larger minimum. An explicit width of 200 with a maximum of 120 and scale 0.5 gives 60.
  const explicit = child[`explicit${axis}`];
  const size = Number.isNaN(explicit) ? child[`measured${axis}`] : explicit;
  const scale = Math.abs(axis === 'Width' ? child.scaleX : child.scaleY);
  return Math.min(Math.max(size, child[`min${axis}`]), child[`max${axis}`]) * scale;
}

const or = (value: number, otherwise: number): number => (Number.isNaN(value) ? otherwise : value);

/** Puts a child's box at a place, whatever its anchor is. */
function put(child: DisplayObject, left: number, top: number): void {
  // A mirrored box extends to the left of its x, so its width is added: left 0, width 100 and
  // scaleX -1 give x = 100. The child's current size is read here, so size() has to come before
  // put().
  child.x = left + child.anchorOffsetX * child.scaleX + (child.scaleX < 0 ? outerWidth(child) : 0);
  child.y = top + child.anchorOffsetY * child.scaleY + (child.scaleY < 0 ? outerHeight(child) : 0);
}

/** Gives a child its size; NaN leaves an axis as the child wants it. */
function size(child: DisplayObject, width: number, height: number): void {
  // Converts a size in the parent to the child's own units before limiting it: 400 at scale 0.5
  // becomes 800. A scale of 0 is treated as 1 to avoid a division by zero, and a negative size is
  // raised to 0.
  const clamp = (value: number, scale: number, least: number, most: number) =>
    Number.isNaN(value) ? Number.NaN : Math.min(Math.max(value / (Math.abs(scale) || 1), least, 0), most);
  child.setLayoutSize(
    clamp(width, child.scaleX, child.minWidth, child.maxWidth),
    clamp(height, child.scaleY, child.minHeight, child.maxHeight),
  );
}

/** Arranges the children of a group. A layout can serve one group at a time. */
export abstract class Layout {
  /**
   * Null until a group is set. changed() copes with that, so properties can be assigned during
   * construction, but arranging and the search for the visible range need a group.
   */
  target: Group | null = null;

  /** Something about the arrangement has changed. */
  protected changed(): void {
    this.target?.invalidateSize();
    this.target?.invalidateDisplayList();
  }

  /** Tells the group how large its content wants to be. */
  abstract measure(group: Group): void;
  /** Gives the children their sizes and places, and the group its content size. */
  abstract updateDisplayList(width: number, height: number): void;
  /** The window of the content has moved. Layouts that make only what is seen act on it. */
  scrollPositionChanged(): void {}
}

/** Each child where its own constraints put it. */
export class BasicLayout extends Layout {
  measure(group: Group): void {
    let width = 0;
    let height = 0;
    for (const child of group.children) {
      if (!child.includeInLayout) continue;
      const { left, right, top, bottom, horizontalCenter, verticalCenter } = child;
      const w = wanted(child, 'Width');
      const h = wanted(child, 'Height');
      // A child shifted by 30 from the centre needs 60 more than its own width, as the space grows
      // on both sides: a width of 100 asks for 160, and (160 - 100) / 2 + 30 + 100 = 160.
      // Otherwise the margins are added, and a child without either edge counts from its own x.
      const x = Number.isNaN(horizontalCenter)
        ? or(left, Number.isNaN(right) ? child.x - child.anchorOffsetX : 0) + or(right, 0)
        : Math.abs(horizontalCenter) * 2;
      const y = Number.isNaN(verticalCenter)
        ? or(top, Number.isNaN(bottom) ? child.y - child.anchorOffsetY : 0) + or(bottom, 0)
        : Math.abs(verticalCenter) * 2;
      width = Math.max(width, x + w);
      height = Math.max(height, y + h);
    }
    group.measuredWidth = Math.ceil(width);
    group.measuredHeight = Math.ceil(height);
  }

  updateDisplayList(width: number, height: number): void {
    const group = this.target!;
    let right = 0;
    let bottom = 0;
    for (const child of group.children) {
      if (!child.includeInLayout) continue;
      // A child without constraints is neither sized nor moved, but it still counts for the
      // content size.
      if (child.constraints) this.#place(child, width, height);
      right = Math.max(right, child.x - child.anchorOffsetX * child.scaleX + outerWidth(child));
      bottom = Math.max(bottom, child.y - child.anchorOffsetY * child.scaleY + outerHeight(child));
    }
    group.setContentSize(Math.ceil(right), Math.ceil(bottom));
  }

  #place(child: DisplayObject, width: number, height: number): void {
    const { left, right, top, bottom, horizontalCenter, verticalCenter, percentWidth, percentHeight } =
      child.constraints!;
    // The sum is NaN unless both edges are set, so two edges take precedence over a percentage:
    // 400 - 10 - 20 = 370. An unset percentage gives NaN, and the child then chooses.
    const w = !Number.isNaN(left + right) ? width - left - right : (percentWidth * width) / 100;
    const h = !Number.isNaN(top + bottom) ? height - top - bottom : (percentHeight * height) / 100;
    // Sizing comes first, because centring and the right edge need the final outer size, which the
    // child's limits may have changed.
    size(child, w, h);
    const ow = outerWidth(child);
    const oh = outerHeight(child);
    let x = child.x - child.anchorOffsetX * child.scaleX;
    let y = child.y - child.anchorOffsetY * child.scaleY;
    // The centre wins over left, and left over right. A box with both edges set therefore starts
    // at left, even if its maximum width keeps it from reaching the right edge.
    if (!Number.isNaN(horizontalCenter)) x = (width - ow) / 2 + horizontalCenter;
    else if (!Number.isNaN(left)) x = left;
    else if (!Number.isNaN(right)) x = width - ow - right;
    if (!Number.isNaN(verticalCenter)) y = (height - oh) / 2 + verticalCenter;
    else if (!Number.isNaN(top)) y = top;
    else if (!Number.isNaN(bottom)) y = height - oh - bottom;
    put(child, x, y);
  }
}

export type HorizontalAlign = 'left' | 'center' | 'right' | 'justify';
export type VerticalAlign = 'top' | 'middle' | 'bottom' | 'justify';

/**
 * The part of the free space that goes before the content: with 100 free, center puts 50 in front.
 * justify starts at the edge, like left and top.
 */
const SHARE = { left: 0, top: 0, center: 0.5, middle: 0.5, right: 1, bottom: 1, justify: 0 };

/** Turns a public field into one whose change lays the group out anew. */
function observed<T extends Layout>(type: abstract new () => T, names: string[]): void {
  for (const name of names) {
    // The value lives on the instance under its own symbol, while the accessor sits on the
    // prototype. Classes therefore use `declare` for these names: a real class field would hide
    // the accessor, and changes would go unnoticed.
    const key = Symbol(name);
    Object.defineProperty(type.prototype, name, {
      get(this: Record<symbol, unknown>) {
        return this[key];
      },
      set(this: Record<symbol, unknown> & { changed(): void }, value: unknown) {
        // An equal value causes no new layout. NaN is not equal to itself, so assigning NaN again
        // does count as a change.
        if (this[key] === value) return;
        this[key] = value;
        this.changed();
      },
    });
  }
}

abstract class PaddedLayout extends Layout {
  declare gap: number;
  declare paddingLeft: number;
  declare paddingRight: number;
  declare paddingTop: number;
  declare paddingBottom: number;
  declare horizontalAlign: HorizontalAlign;
  declare verticalAlign: VerticalAlign;

  constructor() {
    super();
    this.gap = 6;
    this.paddingLeft = this.paddingRight = this.paddingTop = this.paddingBottom = 0;
    this.horizontalAlign = 'left';
    this.verticalAlign = 'top';
  }

  set padding(value: number) {
    this.paddingLeft = this.paddingRight = this.paddingTop = this.paddingBottom = value;
  }
}
observed(PaddedLayout, [
  'gap',
  'paddingLeft',
  'paddingRight',
  'paddingTop',
  'paddingBottom',
  'horizontalAlign',
  'verticalAlign',
]);

/**
 * The values complete property names such as `explicitWidth` or `percentHeight`, so the same code
 * can serve both directions.
 */
interface Axis {
  along: 'Width' | 'Height';
  across: 'Width' | 'Height';
}

/** Children one after the other. What the two directions share. */
export abstract class LinearLayout extends PaddedLayout {
  /**
   * Set by a field initialiser of the subclass, which runs after this constructor. Neither the
   * constructor nor a changed() called from it can read the direction.
   */
  protected abstract readonly axis: Axis;
  /** Makes cells only for what is in view, where the group can (see `DataGroup`). */
  declare useVirtualLayout: boolean;
  /** The size taken for cells that nobody has measured yet. */
  typicalWidth = 71;
  typicalHeight = 71;
  /** What is in view, while the layout is virtual. */
  startIndex = -1;
  endIndex = -1;
  /** Measured sizes along the direction, by index. */
  elementSizeTable: number[] = [];
  /**
   * The largest measured size across the direction. It does not shrink until
   * clearVirtualLayoutCache() resets it, so scrolling past a large cell does not make the content
   * narrower again.
   */
  maxElementSize = 0;

  constructor() {
    super();
    this.useVirtualLayout = false;
  }

  get #vertical(): boolean {
    return this.axis.along === 'Height';
  }

  get #before(): number {
    return this.#vertical ? this.paddingTop : this.paddingLeft;
  }

  get #after(): number {
    return this.#vertical ? this.paddingBottom : this.paddingRight;
  }

  /** The size of one element along the direction, as far as it is known. */
  elementSize(index: number): number {
    return this.elementSizeTable[index] ?? (this.#vertical ? this.typicalHeight : this.typicalWidth);
  }

  /** Where an element begins along the direction. */
  elementStart(index: number): number {
    // Adds up the sizes before the element, so the cost grows with the index. For the number of
    // elements it returns the end of the content plus one gap, which callers take off. With
    // padding 5, gap 6, a known size of 50 and an estimate of 71, elementStart(2) is 5 + 56 + 77 =
    // 138.
    let at = this.#before;
    for (let i = 0; i < index; i++) at += this.elementSize(i) + this.gap;
    return at;
  }

  measure(group: Group): void {
    if (this.useVirtualLayout) this.measureVirtual(group);
    else this.#measureReal(group);
  }

  protected measureVirtual(group: Group): void {
    const count = group.numElements;
    const along = this.elementStart(count) - (count ? this.gap : 0) + this.#after;
    const across = Math.max(this.maxElementSize, this.#vertical ? this.typicalWidth : this.typicalHeight);
    this.#setMeasured(group, along, across);
  }

  /**
   * Adds up wanted sizes rather than current ones, because a current size may be a share from an
   * earlier pass and would feed back into the group's measured size.
   */
  #measureReal(group: Group): void {
    let along = 0;
    let across = 0;
    let count = 0;
    for (const child of group.children) {
      if (!child.includeInLayout) continue;
      count++;
      along += wanted(child, this.axis.along);
      across = Math.max(across, wanted(child, this.axis.across));
    }
    this.#setMeasured(group, this.#before + along + this.gap * Math.max(0, count - 1) + this.#after, across);
  }

  #setMeasured(group: Group, along: number, across: number): void {
    if (this.#vertical) {
      group.measuredWidth = Math.ceil(across + this.paddingLeft + this.paddingRight);
      group.measuredHeight = Math.ceil(along);
    } else {
      group.measuredWidth = Math.ceil(along);
      group.measuredHeight = Math.ceil(across + this.paddingTop + this.paddingBottom);
    }
  }

  updateDisplayList(width: number, height: number): void {
    if (this.useVirtualLayout) this.updateDisplayListVirtual(width, height);
    else this.#updateDisplayListReal(width, height);
  }

  #updateDisplayListReal(width: number, height: number): void {
    const group = this.target!;
    const children = group.children.filter((child) => child.includeInLayout);
    const room =
      (this.#vertical ? height : width) - this.#before - this.#after - this.gap * Math.max(0, children.length - 1);
    const percent = `percent${this.axis.along}` as const;
    const greedy = children.filter((child) => child[percent] > 0);
    const total = greedy.reduce((sum, child) => sum + child[percent], 0);
    const taken = children.reduce((sum, c) => sum + (c[percent] > 0 ? 0 : wanted(c, this.axis.along)), 0);
    // What one percent is worth after the other children have taken their wanted sizes. With 200
    // left, a lone 50 % gets 100 and the rest stays free; 60 % and 90 % add up to 150, so they get
    // 80 and 120 and fill the space.
    const share = Math.max(0, room - taken) / Math.max(100, total);
    for (const child of children) {
      const along = child[percent] > 0 ? child[percent] * share : Number.NaN;
      this.#sizeAcross(child, along, width, height);
    }
    // Added up anew after sizing: limits can make a child smaller or larger than its share, and
    // the alignment has to work with the space that is really free.
    const used = children.reduce((sum, c) => sum + (this.#vertical ? outerHeight(c) : outerWidth(c)), 0);
    const align = SHARE[this.#vertical ? this.verticalAlign : this.horizontalAlign];
    let at = this.#before + Math.max(0, room - used) * align;
    for (const child of children) at = this.#placeAt(child, at, width, height) + this.gap;
    this.#setContent(at - (children.length ? this.gap : 0) + this.#after, children);
  }

  /** Sizes a child along (NaN: as it wants) and across the direction. */
  #sizeAcross(child: DisplayObject, along: number, width: number, height: number): void {
    if (this.#vertical) {
      const inner = width - this.paddingLeft - this.paddingRight;
      // justify wins over a percentage. An unset percentage stays NaN, which lets the child
      // choose.
      const across = this.horizontalAlign === 'justify' ? inner : (child.percentWidth * inner) / 100;
      size(child, across, along);
    } else {
      const inner = height - this.paddingTop - this.paddingBottom;
      const across = this.verticalAlign === 'justify' ? inner : (child.percentHeight * inner) / 100;
      size(child, along, across);
    }
  }

  /** Puts a child at a distance along the direction and answers where it ends. */
  #placeAt(child: DisplayObject, at: number, width: number, height: number): number {
    if (this.#vertical) {
      // Can be negative for a child wider than the space. It is then taken as 0, so the child
      // starts at the padding and not before it.
      const free = width - this.paddingLeft - this.paddingRight - outerWidth(child);
      put(child, this.paddingLeft + Math.max(0, free) * SHARE[this.horizontalAlign], at);
      return at + outerHeight(child);
    }
    const free = height - this.paddingTop - this.paddingBottom - outerHeight(child);
    put(child, at, this.paddingTop + Math.max(0, free) * SHARE[this.verticalAlign]);
    return at + outerWidth(child);
  }

  #setContent(along: number, children: readonly DisplayObject[]): void {
    const across = children.reduce((most, c) => Math.max(most, this.#vertical ? outerWidth(c) : outerHeight(c)), 0);
    if (this.#vertical) this.target!.setContentSize(across + this.paddingLeft + this.paddingRight, along);
    else this.target!.setContentSize(along, across + this.paddingTop + this.paddingBottom);
  }

  /** Finds out which elements the window shows. True when they are others than before. */
  getIndexInView(): boolean {
    // Walks through the elements from the first one. The comparisons are strict, so an element
    // that merely touches the window is left out. With sizes of 50, gap 10, no padding and a
    // window from 55 to 120, element 0 ends at 50, element 1 covers 60 to 110 and element 2 starts
    // at 120, which gives 1 to 1. If nothing is in view, both indices are -1.
    const group = this.target!;
    const count = group.numElements;
    const from = this.#vertical ? group.scrollV : group.scrollH;
    const to = from + (this.#vertical ? group.height : group.width);
    let start = -1;
    let end = -1;
    let at = this.#before;
    for (let i = 0; i < count; i++) {
      const next = at + this.elementSize(i);
      if (next > from && at < to) {
        if (start < 0) start = i;
        end = i;
      } else if (start >= 0) break;
      at = next + this.gap;
    }
    const changed = start !== this.startIndex || end !== this.endIndex;
    this.startIndex = start;
    this.endIndex = end;
    return changed;
  }

  protected updateDisplayListVirtual(width: number, height: number): void {
    const group = this.target!;
    // The result is ignored, because scrollPositionChanged() may already have stored the new
    // range. The cells must be laid out in either case.
    this.getIndexInView();
    // Repeats until measuring brings no other cells into view; the limit of eight rounds
    // guarantees an end. Take a column 300 high with gap 6, no padding, the estimate 71 and cells
    // that turn out 24 high: the range grows from 0–3 to 0–6, 0–8 and 0–9, and then stays, because
    // element 10 would start at 300.
    for (let round = 0; round < 8; round++) {
      const { startIndex, endIndex } = this;
      group.setVirtualElementIndicesInView(startIndex, endIndex);
      for (let i = startIndex; i >= 0 && i <= endIndex; i++) {
        const cell = group.getVirtualElementAt(i);
        if (!cell) continue;
        this.#sizeAcross(cell, Number.NaN, width, height);
        // The cell's own layout has to be up to date before its size is recorded.
        cell.validateNow();
        this.elementSizeTable[i] = this.#vertical ? outerHeight(cell) : outerWidth(cell);
        this.maxElementSize = Math.max(this.maxElementSize, this.#vertical ? outerWidth(cell) : outerHeight(cell));
      }
      // Cells of another size than expected can bring others into view.
      if (!this.getIndexInView()) break;
    }
    // Cells are placed after the measuring rounds, as each newly learned size moves the ones
    // behind it.
    let at = this.startIndex < 0 ? this.#before : this.elementStart(this.startIndex);
    for (let i = this.startIndex; i >= 0 && i <= this.endIndex; i++) {
      const cell = group.getVirtualElementAt(i);
      if (cell) this.#placeAt(cell, at, width, height);
      // Also moves on when there is no cell, so that the following ones keep their places.
      at += this.elementSize(i) + this.gap;
    }
    const count = group.numElements;
    const along = this.elementStart(count) - (count ? this.gap : 0) + this.#after;
    if (this.#vertical) group.setContentSize(this.maxElementSize + this.paddingLeft + this.paddingRight, along);
    else group.setContentSize(along, this.maxElementSize + this.paddingTop + this.paddingBottom);
  }

  override scrollPositionChanged(): void {
    // Scrolling within the same range needs no new layout, because the places do not depend on the
    // scroll position.
    if (this.useVirtualLayout && this.getIndexInView()) this.target!.invalidateDisplayList();
  }

  /** Other data: nothing is known of its sizes any more. */
  clearVirtualLayoutCache(): void {
    // With the range at -1, the next search reports a change as soon as something is in view. This
    // method requests no new layout itself.
    this.startIndex = this.endIndex = -1;
    this.elementSizeTable = [];
    this.maxElementSize = 0;
  }
}
observed(LinearLayout, ['useVirtualLayout']);

export class HorizontalLayout extends LinearLayout {
  protected override readonly axis: Axis = { along: 'Width', across: 'Height' };
}

export class VerticalLayout extends LinearLayout {
  protected override readonly axis: Axis = { along: 'Height', across: 'Width' };
}

/** Children in rows and columns of equal cells. */
export class TileLayout extends PaddedLayout {
  declare horizontalGap: number;
  declare verticalGap: number;
  declare requestedColumnCount: number;
  declare requestedRowCount: number;
  /** "rows" fills row after row, "columns" column after column. */
  declare orientation: 'rows' | 'columns';
  declare useVirtualLayout: boolean;
  /** A fixed cell size; NaN takes the largest child's. */
  declare columnWidth: number;
  declare rowHeight: number;
  /** As laid out. */
  columnCount = 0;
  rowCount = 0;
  startIndex = -1;
  endIndex = -1;
  /**
   * The cell size in use, set by #measureCells(). columnWidth and rowHeight hold the request,
   * which may be NaN.
   */
  #cellWidth = 0;
  #cellHeight = 0;

  constructor() {
    super();
    this.horizontalGap = this.verticalGap = 6;
    this.requestedColumnCount = this.requestedRowCount = 0;
    this.orientation = 'rows';
    this.useVirtualLayout = false;
    this.columnWidth = this.rowHeight = Number.NaN;
  }

  /** The size of one cell, as laid out. */
  get actualColumnWidth(): number {
    return this.#cellWidth;
  }

  get actualRowHeight(): number {
    return this.#cellHeight;
  }

  #elements(group: Group): DisplayObject[] {
    return group.children.filter((child) => child.includeInLayout);
  }

  #count(group: Group): number {
    return this.useVirtualLayout ? group.numElements : this.#elements(group).length;
  }

  #measureCells(group: Group): void {
    let width = 0;
    let height = 0;
    // In virtual mode the first element stands for all the others and is validated before it is
    // measured. Without a cell to measure, the size is 0 unless one is requested.
    const cells = this.useVirtualLayout ? [group.getVirtualElementAt(0)] : this.#elements(group);
    for (const cell of cells) {
      if (!cell) continue;
      if (this.useVirtualLayout) cell.validateNow();
      width = Math.max(width, wanted(cell, 'Width'));
      height = Math.max(height, wanted(cell, 'Height'));
    }
    this.#cellWidth = or(this.columnWidth, width);
    this.#cellHeight = or(this.rowHeight, height);
  }

  /** How many columns and rows there are for a space; without limits everything stands in one line. */
  #divide(count: number, width: number, height: number): void {
    // One gap is added because n cells need n - 1 gaps: 170 with cells of 50 and gap 10 gives 180
    // / 60 = 3. The 0.01 absorbs rounding errors when the cells fit exactly. If the space is NaN,
    // the branches below take the rounded-up square root of the count instead, which is 3 for five
    // elements.
    const fitting = (space: number, cell: number, gap: number) =>
      Math.max(1, Math.floor((space + gap + 0.01) / Math.max(1, cell + gap)));
    // A requested column count wins in both orientations, followed by a requested row count. The
    // space decides when neither is set.
    if (this.requestedColumnCount > 0) this.columnCount = this.requestedColumnCount;
    else if (this.requestedRowCount > 0) this.columnCount = Math.max(1, Math.ceil(count / this.requestedRowCount));
    else if (this.orientation === 'rows')
      this.columnCount = Number.isNaN(width)
        ? Math.max(1, Math.ceil(Math.sqrt(count)))
        : fitting(width - this.paddingLeft - this.paddingRight, this.#cellWidth, this.horizontalGap);
    else {
      // Filling by columns finds the rows first and derives the columns from them: five elements
      // with room for two rows need ceil(5 / 2) = 3 columns. The row count is then final, hence
      // the early return.
      const rows = Number.isNaN(height)
        ? Math.max(1, Math.ceil(Math.sqrt(count)))
        : fitting(height - this.paddingTop - this.paddingBottom, this.#cellHeight, this.verticalGap);
      this.columnCount = Math.max(1, Math.ceil(count / rows));
      this.rowCount = rows;
      return;
    }
    this.rowCount = this.requestedRowCount || Math.max(count ? 1 : 0, Math.ceil(count / this.columnCount));
  }

  #contentSize(count: number): [width: number, height: number] {
    // Requested columns count even if they stay empty, whereas a number that merely fits shrinks
    // to the elements: two cells where five would fit are measured as two.
    const columns = this.requestedColumnCount > 0 || count >= this.columnCount ? this.columnCount : count;
    return [
      this.paddingLeft + this.paddingRight + columns * this.#cellWidth + Math.max(0, columns - 1) * this.horizontalGap,
      this.paddingTop +
        this.paddingBottom +
        this.rowCount * this.#cellHeight +
        Math.max(0, this.rowCount - 1) * this.verticalGap,
    ];
  }

  measure(group: Group): void {
    const count = this.#count(group);
    this.#measureCells(group);
    this.#divide(count, group.explicitWidth, group.explicitHeight);
    const [width, height] = this.#contentSize(count);
    group.measuredWidth = Math.ceil(width);
    group.measuredHeight = Math.ceil(height);
  }

  updateDisplayList(width: number, height: number): void {
    const group = this.target!;
    const count = this.#count(group);
    // Cells and counts are worked out again, since the actual width may allow another number of
    // columns than measure() assumed.
    this.#measureCells(group);
    this.#divide(count, width, height);
    const [contentWidth, contentHeight] = this.#contentSize(count);
    const left = this.paddingLeft + Math.max(0, width - contentWidth) * SHARE[this.horizontalAlign];
    const top = this.paddingTop + Math.max(0, height - contentHeight) * SHARE[this.verticalAlign];
    // A child with a positive percentage gets the whole cell on that axis; otherwise it chooses
    // its size. It is then centred: a width of 20 in a cell of 50 starts 15 further in.
    const place = (cell: DisplayObject, index: number) => {
      const [column, row] = this.#cellOf(index);
      size(
        cell,
        cell.percentWidth > 0 ? this.#cellWidth : Number.NaN,
        cell.percentHeight > 0 ? this.#cellHeight : Number.NaN,
      );
      const x = left + column * (this.#cellWidth + this.horizontalGap) + (this.#cellWidth - outerWidth(cell)) / 2;
      put(cell, x, top + row * (this.#cellHeight + this.verticalGap) + (this.#cellHeight - outerHeight(cell)) / 2);
    };
    if (this.useVirtualLayout) {
      // Depends on the cell size and the counts set above, so it cannot move ahead of #divide().
      this.getIndexInView();
      group.setVirtualElementIndicesInView(this.startIndex, this.endIndex);
      for (let i = this.startIndex; i >= 0 && i <= this.endIndex; i++) {
        const cell = group.getVirtualElementAt(i);
        if (cell) place(cell, i);
      }
    } else for (const [index, cell] of this.#elements(group).entries()) place(cell, index);
    group.setContentSize(Math.ceil(contentWidth), Math.ceil(contentHeight));
  }

  #cellOf(index: number): [column: number, row: number] {
    // Filled by rows with three columns, index 4 is column 1, row 1. Filled by columns with two
    // rows, index 2 is column 1, row 0.
    return this.orientation === 'rows'
      ? [index % this.columnCount, Math.floor(index / this.columnCount)]
      : [Math.floor(index / this.rowCount), index % this.rowCount];
  }

  getIndexInView(): boolean {
    const group = this.target!;
    const count = group.numElements;
    const rows = this.orientation === 'rows';
    const pitch = rows ? this.#cellHeight + this.verticalGap : this.#cellWidth + this.horizontalGap;
    const from = rows ? group.scrollV - this.paddingTop : group.scrollH - this.paddingLeft;
    const to = from + (rows ? group.height : group.width);
    const perLine = rows ? this.columnCount : this.rowCount;
    const start = Math.max(0, Math.floor(from / Math.max(1, pitch))) * perLine;
    const end = Math.min(count, Math.ceil(to / Math.max(1, pitch)) * perLine) - 1;
    // The end lies before the start when the window is outside the content.
    const [first, last] = count && end >= start ? [start, end] : [-1, -1];
    const changed = first !== this.startIndex || last !== this.endIndex;
    this.startIndex = first;
    this.endIndex = last;
    return changed;
  }

  override scrollPositionChanged(): void {
    if (this.useVirtualLayout && this.getIndexInView()) this.target!.invalidateDisplayList();
  }

  clearVirtualLayoutCache(): void {
    this.startIndex = this.endIndex = -1;
  }
}
observed(TileLayout, [
  'horizontalGap',
  'verticalGap',
  'requestedColumnCount',
  'requestedRowCount',
  'orientation',
  'useVirtualLayout',
  'columnWidth',
  'rowHeight',
]);
