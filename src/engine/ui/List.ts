import { Container } from '../display/Container';
import { Event } from '../events';
import { frame } from '../frame';
import { TouchEvent } from '../input/TouchEvent';
import { ArrayCollection, type CollectionChange } from './ArrayCollection';
import { DataGroup } from './DataGroup';
import type { ItemRenderer } from './ItemRenderer';
import { VerticalLayout } from './layout/LinearLayout';
import { type EnteringCell, enterOneByOne, interruptThrow, scrollToRecord } from './listMoves';
import { arriving, overlap } from './records';
import { UIEvent } from './UIEvent';

/**
 * Sent when the player taps a cell, but not if a button or another part inside the cell answers the tap. It comes before the selection
 * changes; `selectedIndex` already returns the tapped index. A listener can prevent the change by setting `selectedIndex` or by calling
 * `preventDefault`.
 */
export class ItemTapEvent extends Event {
  static readonly ITEM_TAP = 'itemTap';

  constructor(
    // biome-ignore lint/suspicious/noExplicitAny: records are whatever the cell shows
    readonly item: any,
    readonly itemIndex: number,
    readonly itemRenderer: ItemRenderer,
  ) {
    super(ItemTapEvent.ITEM_TAP, false, true);
  }
}

/** A list in which one or several cells can be selected. */
export class List extends DataGroup {
  /** If true, several cells can be selected, and a tap on a selected cell deselects it. */
  allowMultipleSelection = false;
  /** If true, one cell is always selected, unless the list is empty. */
  requireSelection = false;
  /** The edge to scroll to when the records change while the list is still moving: 0 top, 1 bottom, 2 left, 3 right. */
  displayDirection = 0;
  /** Delay in ms between the entrance animations of two cells, and the number of animated cells. */
  startAniDelay = 50;
  maxAniItemCount = 0;
  aniEndCb: (() => void) | null = null;
  #chosen: number[] = [];
  /** Ids of the rows that `replaceRows` has shown. */
  #ids = '';
  /** The index that a tap is about to select. */
  #proposed: number | undefined;

  constructor() {
    super();
    const layout = new VerticalLayout();
    layout.horizontalAlign = 'justify';
    this.layout = layout;
  }

  /** The selected index; −1 if nothing is selected. Setting it sends no change event. */
  get selectedIndex(): number {
    return this.#proposed ?? this.#chosen[this.#chosen.length - 1] ?? -1;
  }

  set selectedIndex(value: number) {
    this.#proposed = undefined;
    if (this.selectedIndex === value && this.#chosen.length < 2) return;
    this.selectedIndices = value >= 0 ? [value] : [];
  }

  /** The selected indices, in the order of selection. */
  get selectedIndices(): readonly number[] {
    return this.#chosen;
  }

  set selectedIndices(value: readonly number[]) {
    this.#proposed = undefined;
    this.#chosen = [...value];
    this.#showSelection();
    this.dispatchEventWith(UIEvent.PROPERTY_CHANGE, false, 'selectedIndex');
  }

  // biome-ignore lint/suspicious/noExplicitAny: records are whatever the cell shows
  get selectedItem(): any {
    return this.dataProvider?.getItemAt(this.selectedIndex);
  }

  set selectedItem(value: unknown) {
    this.selectedIndex = this.dataProvider?.getItemIndex(value) ?? -1;
  }

  #showSelection(): void {
    for (let i = 0; i < this.numElements; i++) {
      const cell = this.getElementAt(i);
      if (cell) cell.selected = this.#chosen.includes(i);
    }
  }

  override commitProperties(): void {
    super.commitProperties();
    const count = this.numElements;
    if (this.dataProvider && this.#chosen.some((index) => index >= count))
      this.selectedIndices = this.#chosen.filter((index) => index < count);
    if (this.requireSelection && count && !this.#chosen.length) this.selectedIndex = 0;
  }

  /** Adjusts the selected indices when records before them are added or removed. */
  protected override collectionChanged(change: CollectionChange): void {
    super.collectionChanged(change);
    if (change.kind === 'add') this.#chosen = this.#chosen.map((i) => (i >= change.index ? i + 1 : i));
    if (change.kind !== 'remove') return;
    const rest = this.#chosen.filter((i) => i !== change.index);
    this.#chosen = rest.map((i) => (i > change.index ? i - 1 : i));
  }

  protected override rendererAdded(cell: ItemRenderer): void {
    super.rendererAdded(cell);
    cell.tappedBy = this;
    cell.addEventListener(TouchEvent.TAP, this.#onCellTap, this);
  }

  /** Whether taps on cells have an effect. Many lists only show something. */
  get usesTaps(): boolean {
    return [ItemTapEvent.ITEM_TAP, UIEvent.CHANGING, Event.CHANGE, UIEvent.PROPERTY_CHANGE].some((type) =>
      this.hasEventListener(type),
    );
  }

  protected override updateRenderer(cell: ItemRenderer, index: number): void {
    cell.selected = this.#chosen.includes(index);
    super.updateRenderer(cell, index);
  }

  #onCellTap(event: TouchEvent): void {
    const cell = event.currentTarget as ItemRenderer;
    const { answeredBy } = event;
    if (answeredBy && !(answeredBy instanceof Container && answeredBy.contains(cell))) return;
    const index = cell.itemIndex;
    this.#proposed = index;
    const wanted = this.dispatchEvent(new ItemTapEvent(cell.data, index, cell)) && this.#proposed === index;
    const changes = wanted && (this.allowMultipleSelection || !this.#chosen.includes(index));
    const allowed = changes && this.dispatchEventWith(UIEvent.CHANGING, false, index, true);
    if (!allowed || this.#proposed !== index) {
      this.#proposed = undefined;
      return;
    }
    if (this.allowMultipleSelection && this.#chosen.includes(index))
      this.selectedIndices = this.#chosen.filter((i) => i !== index);
    else this.selectedIndices = this.allowMultipleSelection ? [...this.#chosen, index] : [index];
    this.dispatchEventWith(Event.CHANGE, false, index);
  }

  // ---- new records and their entrance animation

  /**
   * Replaces the records. The list keeps its scroll position, unless `renew` is true. Use `renew` when an open window shows something else,
   * such as another tab, but not when its records have changed. Lists inside a cell start again by themselves when the cell is reused.
   */
  updateData(items: readonly unknown[], renew = arriving.isNew): void {
    const collection = this.dataProvider;
    const keeps = !renew && items.length > 0 && collection instanceof ArrayCollection;
    // A running scroll movement continues if some of the records stay.
    const goesOn = keeps && !this.displayDirection && overlap(collection.source, items);
    const arrive = goesOn ? undefined : interruptThrow(this);
    if (keeps) collection.replaceAll(items);
    else this.dataProvider = [...items];
    arrive?.(this.displayDirection);
  }

  /**
   * Like `updateData`, for rows whose tap pays, gives away or removes something. After a change, the second half of a double tap does nothing. If
   * the list has changed by itself, rows that have taken the place of others take no taps until the player can have read them. With `afterTaps`,
   * the same holds after a tap in the list: for purchases that no reward window follows.
   */
  replaceRows<Row>(
    rows: readonly Row[],
    idOf: (row: Row) => unknown,
    { renew = arriving.isNew, afterTaps = false } = {},
  ): void {
    const ids = String(rows.map(idOf));
    const { touches } = this.stage ?? {};
    if (touches && ids !== this.#ids) {
      touches.rowRemoved(this, (part) => {
        const cell = (this.children as ItemRenderer<Row>[]).find((row) => (row as Container).contains(part));
        return cell && idOf(cell.data);
      });
      if (!touches.expectsChange(afterTaps ? this : undefined)) this.#protectMovedRows(idOf);
    }
    this.#ids = ids;
    this.updateData(rows, renew);
  }

  #protectMovedRows<Row>(idOf: (row: Row) => unknown): void {
    const shown = () => (this.children as ItemRenderer<Row>[]).filter(({ visible }) => visible);
    const placeOf = (cell: ItemRenderer): string => {
      const { x, y } = cell.localToGlobal();
      return `${Math.round(x)} ${Math.round(y)}`;
    };
    const before = new Map(shown().map((cell) => [placeOf(cell), idOf(cell.data)]));
    if (!before.size) return;
    frame.afterRender(() => {
      for (const cell of shown())
        if (before.get(placeOf(cell)) !== idOf(cell.data)) this.stage?.touches.changedByItself(cell);
    });
  }

  /** Prepares the entrance animation of the first `most` cells, or of all cells. */
  initStartAni(delay = 0, most = 0): void {
    if (!this.numElements) return;
    this.startAniDelay = delay || 50;
    this.maxAniItemCount = most;
    for (let i = 0; i < (most || this.numElements); i++)
      (this.getElementAt(i) as EnteringCell | undefined)?.initAni?.();
  }

  playStartAni(): void {
    enterOneByOne(this, this.startAniDelay, this.maxAniItemCount || this.numElements, this.aniEndCb);
  }

  setAniEndCb(done: (() => void) | null): void {
    this.aniEndCb = done;
  }

  /** Scrolls to a record. */
  moveToIndex(index: number, { offset = 0 } = {}): void {
    if (!this.dataProvider) return;
    scrollToRecord(this, index, offset);
    // While a window opens, the list does not have its final size yet.
    frame.afterRender(() => scrollToRecord(this, index, offset));
  }
}
