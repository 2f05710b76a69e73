/*
 * Lays out elements one after another along one axis, with the `vertical` flag deciding whether
 * that axis is width or height. The real path measures and places the elements themselves. The
 * virtual path works from a table of learned sizes, with an estimate for the rest, and fetches
 * just the elements in view. Both paths share the helpers that size, place and report. Start
 * positions are cached as running sums, so a change of a size, the gap or the padding has to drop
 * that cache before positions are read again.
 */
import type { DisplayObject } from '../../display/DisplayObject';
import { observed, SHARE, VirtualLayout } from './Layout';
import { allot, outerHeight, outerWidth, putX, putY, wantedHeight, wantedWidth } from './placing';

/** Places elements in a row or a column. `along` means in its direction. */
export abstract class LinearLayout extends VirtualLayout {
  /**
   * A subclass sets this in a field initialiser, which runs after the constructor of this class.
   * Code called from that constructor cannot depend on the direction yet.
   */
  protected abstract readonly vertical: boolean;
  declare gap: number;
  /** The known element sizes in the layout direction, by index. */
  elementSizeTable: number[] = [];
  /** The largest known size across the layout direction. */
  maxElementSize = 0;
  /** The start position of each element, and the end position of the last one. Calculated on demand. */
  declare private starts: number[] | undefined;

  constructor() {
    super();
    this.gap = 6;
  }

  /**
   * The cached starts contain the gap and the padding, so they are dropped before the base class
   * reacts. The next elementStart() builds them again.
   */
  protected override changed(): void {
    this.starts = undefined;
    super.changed();
  }

  get #before(): number {
    return this.vertical ? this.paddingTop : this.paddingLeft;
  }

  get #after(): number {
    return this.vertical ? this.paddingBottom : this.paddingRight;
  }

  get #typical(): number {
    return this.vertical ? this.typicalHeight : this.typicalWidth;
  }

  #wanted(child: DisplayObject): number {
    return this.vertical ? wantedHeight(child) : wantedWidth(child);
  }

  #outer(child: DisplayObject): number {
    return this.vertical ? outerHeight(child) : outerWidth(child);
  }

  #outerAcross(child: DisplayObject): number {
    return this.vertical ? outerWidth(child) : outerHeight(child);
  }

  /** The size of an element in the layout direction; an estimate if it is not known yet. */
  elementSize(index: number): number {
    return this.elementSizeTable[index] ?? this.#typical;
  }

  /** The start position of an element. */
  elementStart(index: number): number {
    const count = this.target!.numElements;
    if (this.starts?.length !== count + 1) {
      // Running sums let indexAt() look up starts without adding sizes each time. With padding 5,
      // gap 10 and three elements of 50, the table is 5, 65, 125, 185. The last entry includes one
      // gap too many, which totalSize() takes off. A changed element count shows in the length and
      // also forces a new table.
      this.starts = new Array(count + 1);
      let at = this.#before;
      for (let i = 0; i < count; i++) {
        this.starts[i] = at;
        at += this.elementSize(i) + this.gap;
      }
      this.starts[count] = at;
    }
    return this.starts[Math.min(index, count)];
  }

  /** The total size of all elements, with gaps and padding. */
  totalSize(): number {
    const count = this.target!.numElements;
    return this.elementStart(count) - (count ? this.gap : 0) + this.#after;
  }

  /** The last element that starts at or before a position; the first one if there is none. */
  protected indexAt(place: number): number {
    let low = 0;
    let high = this.target!.numElements - 1;
    while (low < high) {
      // Rounds up so that `low = middle` makes progress; rounding down could loop forever with low
      // 0 and high 1. For starts 0, 60, 120 and place 70 it tries 1, then 2, and returns 1.
      const middle = (low + high + 1) >> 1;
      if (this.elementStart(middle) <= place) low = middle;
      else high = middle - 1;
    }
    return low;
  }

  protected measureVirtual(): void {
    const across = Math.max(this.maxElementSize, this.vertical ? this.typicalWidth : this.typicalHeight);
    this.#setMeasured(this.totalSize(), across);
  }

  protected measureReal(): void {
    const elements = this.elements();
    let along = this.#before + this.#after + this.gap * Math.max(0, elements.length - 1);
    let across = 0;
    for (const element of elements) {
      along += this.#wanted(element);
      across = Math.max(across, this.vertical ? wantedWidth(element) : wantedHeight(element));
    }
    this.#setMeasured(along, across);
  }

  #setMeasured(along: number, across: number): void {
    const group = this.target!;
    group.measuredWidth = Math.ceil(this.vertical ? across + this.paddingLeft + this.paddingRight : along);
    group.measuredHeight = Math.ceil(this.vertical ? along : across + this.paddingTop + this.paddingBottom);
  }

  protected updateDisplayListReal(width: number, height: number): void {
    const elements = this.elements();
    const gaps = this.gap * Math.max(0, elements.length - 1);
    const room = (this.vertical ? height : width) - this.#before - this.#after - gaps;
    const percent = (element: DisplayObject): number =>
      (this.vertical ? element.percentHeight : element.percentWidth) || 0;
    // Elements without a percentage take their wanted size first, and the others divide what is
    // left. Dividing by at least 100 keeps a small sum from filling the space: with 200 left, a
    // lone 50 % gets 100, while 60 % and 90 % get 80 and 120.
    let percents = 0;
    let left = room;
    for (const element of elements) {
      if (percent(element)) percents += percent(element);
      else left -= this.#wanted(element);
    }
    let used = 0;
    for (const element of elements) {
      const share = (Math.max(0, left) * percent(element)) / Math.max(100, percents);
      // A share of 0 turns into NaN, so an element without a percentage chooses its own size. The
      // outer size is read after this call, since the element's limits may change what it was
      // given.
      this.#size(element, share || Number.NaN, width, height);
      used += this.#outer(element);
    }
    const free = Math.max(0, room - used);
    let at = this.#before + free * SHARE[this.vertical ? this.verticalAlign : this.horizontalAlign];
    let across = 0;
    for (const element of elements) {
      this.#place(element, at, width, height);
      at += this.#outer(element) + this.gap;
      across = Math.max(across, this.#outerAcross(element));
    }
    this.#setContentSize(at - (elements.length ? this.gap : 0) + this.#after, across);
  }

  /**
   * Sets the size of an element: `along` in the layout direction (NaN: the element chooses), and its own size or the full width across it.
   */
  #size(element: DisplayObject, along: number, width: number, height: number): void {
    if (this.vertical) {
      const inner = width - this.paddingLeft - this.paddingRight;
      allot(element, this.horizontalAlign === 'justify' ? inner : (element.percentWidth * inner) / 100, along);
    } else {
      const inner = height - this.paddingTop - this.paddingBottom;
      allot(element, along, this.verticalAlign === 'justify' ? inner : (element.percentHeight * inner) / 100);
    }
  }

  #place(element: DisplayObject, at: number, width: number, height: number): void {
    if (this.vertical) {
      const free = width - this.paddingLeft - this.paddingRight - outerWidth(element);
      putX(element, this.paddingLeft + Math.max(0, free) * SHARE[this.horizontalAlign]);
      putY(element, at);
    } else {
      const free = height - this.paddingTop - this.paddingBottom - outerHeight(element);
      putX(element, at);
      putY(element, this.paddingTop + Math.max(0, free) * SHARE[this.verticalAlign]);
    }
  }

  #setContentSize(along: number, across: number): void {
    if (this.vertical) this.target!.setContentSize(across + this.paddingLeft + this.paddingRight, along);
    else this.target!.setContentSize(along, across + this.paddingTop + this.paddingBottom);
  }

  getIndexInView(): boolean {
    const group = this.target!;
    const from = this.vertical ? group.scrollV : group.scrollH;
    const to = from + (this.vertical ? group.height : group.width);
    if (!group.numElements || to <= from || to <= this.#before || from >= this.totalSize() - this.#after)
      return this.setIndexInView(-1, -1);
    // The start moves on by one if the window begins in the gap behind an element, and the end
    // moves back if an element begins exactly where the window stops. With sizes of 50, gap 10, no
    // padding and a window from 55 to 120, the search finds 0 and 2, and the result is 1 to 1.
    const start = this.indexAt(from);
    const past = this.elementStart(start) + this.elementSize(start) <= from;
    const end = this.indexAt(to);
    const short = end > start && this.elementStart(end) === to;
    return this.setIndexInView(past ? Math.min(start + 1, end) : start, short ? end - 1 : end);
  }

  protected updateDisplayListVirtual(width: number, height: number): void {
    const group = this.target!;
    // The old totals are kept to find out below whether the learned sizes alter what
    // measureVirtual() reported. Once the sizes in view are known and stay the same, no new
    // measuring is requested.
    const total = this.totalSize();
    const most = this.maxElementSize;
    this.getIndexInView();
    group.setVirtualElementIndicesInView(this.startIndex, this.endIndex);
    this.#forView((element, i) => {
      this.#size(element, Number.NaN, width, height);
      element.validateNow();
      this.#learn(i, element);
    });
    // Placing needs a second pass, because the sizes learned in the first one move the starts of
    // the elements behind them.
    this.#forView((element, i) => this.#place(element, this.elementStart(i), width, height));
    this.#setContentSize(this.totalSize(), this.maxElementSize);
    if (this.totalSize() !== total || this.maxElementSize > most) group.invalidateSize();
    // If the cells have other sizes than expected, other records may be visible.
    if (this.getIndexInView()) group.invalidateDisplayList();
  }

  #forView(visit: (element: DisplayObject, index: number) => void): void {
    for (let i = this.startIndex; i >= 0 && i <= this.endIndex; i++) {
      const element = this.target!.getVirtualElementAt(i);
      if (element) visit(element, i);
    }
  }

  /** Stores the size of a cell; 0 if it is not included in the layout. */
  #learn(index: number, element: DisplayObject): void {
    // An excluded cell is stored as minus the gap, which cancels the gap added after it: with gap
    // 6, the next start moves by -6 + 6 = 0.
    const size = element.includeInLayout ? this.#outer(element) : -this.gap;
    if (element.includeInLayout) this.maxElementSize = Math.max(this.maxElementSize, this.#outerAcross(element));
    // The comparison includes the estimate, because the cached starts were built from it. It must
    // come before the table entry is overwritten.
    if (this.elementSize(index) !== size) this.starts = undefined;
    this.elementSizeTable[index] = size;
  }

  override clearVirtualLayoutCache(): void {
    super.clearVirtualLayoutCache();
    this.elementSizeTable = [];
    this.maxElementSize = 0;
    this.starts = undefined;
  }

  override elementAdded(index: number): void {
    // Known sizes behind the new element move up one place. Beyond the end of the table nothing
    // has to move, as elementSize() falls back to the estimate there.
    if (index < this.elementSizeTable.length) this.elementSizeTable.splice(index, 0, this.#typical);
    this.starts = undefined;
  }

  override elementRemoved(index: number): void {
    this.elementSizeTable.splice(index, 1);
    this.starts = undefined;
  }
}
observed(LinearLayout, ['gap']);

export class HorizontalLayout extends LinearLayout {
  protected override readonly vertical = false;
}

export class VerticalLayout extends LinearLayout {
  protected override readonly vertical = true;
}
