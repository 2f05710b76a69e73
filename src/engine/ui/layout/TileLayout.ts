/*
 * Arranges elements in a grid whose tiles share one size, taken from the request, from the largest
 * element or, in virtual mode, from the typical size. Measuring and arranging follow the same
 * steps: size the tiles, divide the count into columns and rows, then compute the extent. Real and
 * virtual elements are placed by the same callback and differ in who supplies them. The column and
 * row counts of the last division stay in fields, and the search for the visible range depends on
 * them.
 */
import type { DisplayObject } from '../../display/DisplayObject';
import { observed, SHARE, VirtualLayout } from './Layout';
import { allot, or, outerHeight, outerWidth, putX, putY, wantedHeight, wantedWidth } from './placing';

/** Places elements in a grid of equal tiles. They are centred in their tiles, or fill them with "justify". */
export class TileLayout extends VirtualLayout {
  declare horizontalGap: number;
  declare verticalGap: number;
  /** The number of columns and rows; 0 for as many as fit. */
  declare requestedColumnCount: number;
  declare requestedRowCount: number;
  /** "rows" fills one row after another, "columns" one column after another. */
  declare orientation: 'rows' | 'columns';
  /** The size of the tiles; NaN uses the size of the largest element. */
  declare requestedColumnWidth: number;
  declare requestedRowHeight: number;
  /** The actual number of columns and rows. */
  columnCount = 0;
  rowCount = 0;
  columnWidth = 0;
  rowHeight = 0;
  #measuredRows = 0;

  constructor() {
    super();
    this.gap = 6;
    this.requestedColumnCount = this.requestedRowCount = 0;
    this.requestedColumnWidth = this.requestedRowHeight = Number.NaN;
    this.orientation = 'rows';
  }

  get gap(): number {
    // Reports the horizontal gap, even if the vertical one has been set to something else.
    return this.horizontalGap;
  }

  set gap(value: number) {
    this.horizontalGap = this.verticalGap = value;
  }

  protected measureReal(): void {
    const elements = this.elements();
    this.#sizeTiles(elements);
    this.#measure(elements.length);
  }

  protected measureVirtual(): void {
    this.#sizeTiles();
    this.#measure(this.target!.numElements);
  }

  #sizeTiles(elements?: readonly DisplayObject[]): void {
    const most = (wanted: (element: DisplayObject) => number) =>
      elements!.reduce((size, element) => Math.max(size, wanted(element)), 0);
    this.columnWidth = or(this.requestedColumnWidth, elements ? most(wantedWidth) : this.typicalWidth);
    this.rowHeight = or(this.requestedRowHeight, elements ? most(wantedHeight) : this.typicalHeight);
  }

  #measure(count: number): void {
    const group = this.target!;
    // A width or height that is NaN in both places makes #divide() fall back to a square grid. The
    // resulting row count is remembered so that #arrange() can notice when the actual space gives
    // another one.
    this.#divide(count, or(group.layoutWidth, group.explicitWidth), or(group.layoutHeight, group.explicitHeight));
    this.#measuredRows = this.rowCount;
    // Without a requested number, columns that would stay empty are not measured: two elements
    // where five would fit make the group two columns wide.
    const columns = this.requestedColumnCount || Math.min(count, this.columnCount);
    group.measuredWidth = Math.ceil(this.#widthOf(columns));
    group.measuredHeight = Math.ceil(this.#heightOf(this.requestedRowCount || this.rowCount));
  }

  #widthOf(columns: number): number {
    const gaps = Math.max(0, columns - 1) * this.horizontalGap;
    return this.paddingLeft + columns * this.columnWidth + gaps + this.paddingRight;
  }

  #heightOf(rows: number): number {
    const gaps = Math.max(0, rows - 1) * this.verticalGap;
    return this.paddingTop + rows * this.rowHeight + gaps + this.paddingBottom;
  }

  /** Determines the number of columns and rows for the available space. Without a limit, the grid is about square. */
  #divide(count: number, width: number, height: number): void {
    const square = Math.ceil(Math.sqrt(count));
    // n tiles need n - 1 gaps, so one gap is added to the space: 170 with tiles of 50 and gap 10
    // gives 180 / 60 = 3. The small addend keeps a rounding error from losing a tile that fits
    // exactly, and the inner minimum of 1 prevents a division by zero.
    const room = (space: number, tile: number, gap: number) =>
      Math.max(1, or(Math.floor((space + gap) / Math.max(1, tile + gap) + 1e-6), square));
    if (this.orientation === 'rows') {
      const wide = room(width - this.paddingLeft - this.paddingRight, this.columnWidth, this.horizontalGap);
      // A request of 0 falls through to the next choice. Seven elements in three requested rows
      // give ceil(7 / 3) = 3 columns. The minimum of 1 below lets an empty grid be divided as
      // well.
      const asked = this.requestedRowCount && Math.ceil(count / this.requestedRowCount);
      this.columnCount = Math.max(1, this.requestedColumnCount || asked || wide);
      this.rowCount = Math.ceil(count / this.columnCount);
    } else {
      const high = room(height - this.paddingTop - this.paddingBottom, this.rowHeight, this.verticalGap);
      const asked = this.requestedColumnCount && Math.ceil(count / this.requestedColumnCount);
      this.rowCount = Math.max(1, this.requestedRowCount || asked || high);
      this.columnCount = Math.ceil(count / this.rowCount);
    }
  }

  protected updateDisplayListReal(width: number, height: number): void {
    const elements = this.elements();
    this.#sizeTiles(elements);
    this.#arrange(elements.length, width, height, (place) => elements.forEach(place));
  }

  protected updateDisplayListVirtual(width: number, height: number): void {
    const group = this.target!;
    this.#sizeTiles();
    // The visible range has to be found inside this callback, because by then #arrange() has set
    // the column and row counts from which it is computed.
    this.#arrange(group.numElements, width, height, (place) => {
      this.getIndexInView();
      group.setVirtualElementIndicesInView(this.startIndex, this.endIndex);
      for (let i = this.startIndex; i >= 0 && i <= this.endIndex; i++) {
        const element = group.getVirtualElementAt(i);
        if (!element) continue;
        element.validateNow();
        place(element, i);
      }
    });
  }

  #arrange(
    count: number,
    width: number,
    height: number,
    each: (place: (element: DisplayObject, index: number) => void) => void,
  ): void {
    this.#divide(count, width, height);
    // The actual width allows another number of columns than assumed, so the height must be measured again.
    if (this.rowCount !== this.#measuredRows) this.target!.invalidateSize();
    // The extent covers the columns in use, so a few elements are aligned as one block: two tiles
    // of 50 in a width of 300 leave 200, and centring starts them at 100.
    const contentWidth = this.#widthOf(Math.min(count, this.columnCount));
    const contentHeight = this.#heightOf(Math.min(count, this.rowCount));
    const left = this.paddingLeft + Math.max(0, width - contentWidth) * SHARE[this.horizontalAlign];
    const top = this.paddingTop + Math.max(0, height - contentHeight) * SHARE[this.verticalAlign];
    each((element, index) => {
      const [column, row] =
        this.orientation === 'rows'
          ? [index % this.columnCount, Math.floor(index / this.columnCount)]
          : [Math.floor(index / this.rowCount), index % this.rowCount];
      // A NaN percentage stays NaN and lets the element choose its size. It is then centred in its
      // tile: a width of 20 in a tile of 50 starts 15 further in.
      const share = this.horizontalAlign === 'justify' ? 100 : element.percentWidth;
      allot(element, (share * this.columnWidth) / 100, (element.percentHeight * this.rowHeight) / 100);
      const x = left + column * (this.columnWidth + this.horizontalGap);
      const y = top + row * (this.rowHeight + this.verticalGap);
      putX(element, x + (this.columnWidth - outerWidth(element)) / 2);
      putY(element, y + (this.rowHeight - outerHeight(element)) / 2);
    });
    this.target!.setContentSize(Math.ceil(contentWidth), Math.ceil(contentHeight));
  }

  getIndexInView(): boolean {
    const group = this.target!;
    const count = group.numElements;
    const rows = this.orientation === 'rows';
    const pitch = Math.max(1, rows ? this.rowHeight + this.verticalGap : this.columnWidth + this.horizontalGap);
    const from = rows ? group.scrollV - this.paddingTop : group.scrollH - this.paddingLeft;
    const to = from + (rows ? group.height : group.width);
    const perLine = rows ? this.columnCount : this.rowCount;
    const start = Math.max(0, Math.floor(from / pitch)) * perLine;
    const end = Math.min(count, Math.ceil(to / pitch) * perLine) - 1;
    return end >= start && to > from ? this.setIndexInView(start, end) : this.setIndexInView(-1, -1);
  }
}
observed(TileLayout, [
  'horizontalGap',
  'verticalGap',
  'requestedColumnCount',
  'requestedRowCount',
  'requestedColumnWidth',
  'requestedRowHeight',
  'orientation',
]);
