import type { DisplayObject } from '../display/DisplayObject';
import { ArrayCollection, type Collection, type CollectionChange, CollectionEvent } from './ArrayCollection';
import { Group } from './Group';
import { ItemRenderer } from './ItemRenderer';
import { type Layout, VirtualLayout } from './layout/Layout';
import { arriving, isSameSubject } from './records';
import { theme } from './theme';

export type CellClass = new () => ItemRenderer;

/** Shows each record in a cell. If the layout supports it, only visible records have cells, which are reused while scrolling. */
export class DataGroup extends Group {
  #collection: Collection | null = null;
  #cellType: CellClass | string = ItemRenderer;
  #cellSkin = '';
  #sparing: boolean | undefined;
  #cells = new Map<number, ItemRenderer>();
  #spare: ItemRenderer[] = [];
  /** True if the cells must be updated because the records have changed. */
  #stale = false;
  /** True while the group is off the stage and misses changes of the records. */
  #away = false;
  /** True while the group creates or arranges cells. Size changes of cells are then ignored. */
  #busy = false;

  constructor() {
    super();
    this.touchEnabled = true;
  }

  get dataProvider(): Collection | null {
    return this.#collection;
  }

  set dataProvider(value: Collection | readonly unknown[] | null) {
    const next = Array.isArray(value) ? new ArrayCollection(value) : (value as Collection | null);
    if (this.#collection === next) return;
    this.#follow(false);
    this.#collection = next;
    this.#follow(!this.#away);
    this.setScroll(0, 0);
    this.#forgetSizes();
    this.#renew();
  }

  #follow(on: boolean): void {
    const { COLLECTION_CHANGE } = CollectionEvent;
    if (on) this.#collection?.addEventListener(COLLECTION_CHANGE, this.#onCollection, this);
    else this.#collection?.removeEventListener(COLLECTION_CHANGE, this.#onCollection, this);
  }

  protected override attached(): void {
    super.attached();
    if (!this.#away) return;
    this.#away = false;
    this.#follow(true);
    this.#renew();
  }

  /** Records can exist longer than the window: stop listening to them, so that the closed list can be freed. */
  protected override detached(): void {
    super.detached();
    this.#away = true;
    this.#follow(false);
  }

  /** The class of the cells, or its registered name. */
  get itemRenderer(): CellClass | string {
    return this.#cellType;
  }

  set itemRenderer(value: CellClass | string) {
    if (this.#cellType === value) return;
    this.#cellType = value;
    this.#dropCells();
  }

  /** The skin of the cells, if it is not the default skin of their class. */
  get itemRendererSkinName(): string {
    return this.#cellSkin;
  }

  set itemRendererSkinName(value: string) {
    if (this.#cellSkin === value) return;
    this.#cellSkin = value;
    this.#dropCells();
  }

  /** Whether only visible records have cells. By default, this is the case inside a Scroller. */
  get useVirtualLayout(): boolean {
    return this.#sparing ?? this.scrollEnabled;
  }

  set useVirtualLayout(value: boolean) {
    this.#sparing = value;
    this.layout = super.layout;
  }

  override get scrollEnabled(): boolean {
    return super.scrollEnabled;
  }

  override set scrollEnabled(value: boolean) {
    const before = this.useVirtualLayout;
    super.scrollEnabled = value;
    if (this.useVirtualLayout !== before) this.layout = super.layout;
  }

  override get layout(): Layout | null {
    return super.layout;
  }

  override set layout(value: Layout | null) {
    super.layout = value;
    if (value instanceof VirtualLayout) value.useVirtualLayout = this.useVirtualLayout;
    this.#renew();
  }

  get #virtual(): boolean {
    const { layout } = this;
    return layout instanceof VirtualLayout && layout.useVirtualLayout;
  }

  #forgetSizes(): void {
    if (this.layout instanceof VirtualLayout) this.layout.clearVirtualLayoutCache();
  }

  #onCollection(event: CollectionEvent): void {
    this.collectionChanged(event.data as CollectionChange);
  }

  protected collectionChanged(change: CollectionChange): void {
    if (change.kind === 'refresh') {
      this.#renew();
      return;
    }
    const { kind, index } = change;
    const cell = this.#cells.get(index);
    const layout = this.layout instanceof VirtualLayout ? this.layout : undefined;
    if (kind === 'add') {
      layout?.elementAdded(index);
      this.#shiftCells(index, 1);
    } else if (kind === 'remove') {
      layout?.elementRemoved(index);
      if (cell) this.#release(index, cell);
      this.#shiftCells(index, -1);
    } else if (cell) this.#assign(cell, index);
    this.invalidateProperties();
    this.invalidateSize();
    this.invalidateDisplayList();
  }

  #shiftCells(from: number, by: number): void {
    const shifted = new Map<number, ItemRenderer>();
    for (const [index, cell] of this.#cells) {
      if (index >= from) cell.itemIndex = index + by;
      shifted.set(cell.itemIndex, cell);
    }
    this.#cells = shifted;
  }

  /** Updates all cells in the next layout pass. */
  #renew(): void {
    this.#stale = true;
    this.invalidateProperties();
    this.invalidateSize();
    this.invalidateDisplayList();
  }

  override commitProperties(): void {
    super.commitProperties();
    const count = this.numElements;
    if (this.#stale) {
      this.#stale = false;
      for (const [index, cell] of [...this.#cells]) {
        if (index >= count) this.#release(index, cell);
        else this.#assign(cell, index);
      }
    }
    if (!this.#virtual) for (let i = 0; i < count; i++) this.getVirtualElementAt(i);
  }

  override get numElements(): number {
    return this.#collection?.length ?? 0;
  }

  /** The cell of a record; undefined if it has none. */
  override getElementAt(index: number): ItemRenderer | undefined {
    return this.#cells.get(index);
  }

  /** The index of the first record with a cell; −1 if there is none. */
  getFirstCellIndex(): number {
    return this.#cells.size ? Math.min(...this.#cells.keys()) : -1;
  }

  override getElementIndex(element: DisplayObject): number {
    const index = (element as ItemRenderer).itemIndex;
    return this.#cells.get(index) === element ? index : -1;
  }

  /** The cell of a record. Creates one if necessary. */
  override getVirtualElementAt(index: number): ItemRenderer | undefined {
    if (!(index >= 0 && index < this.numElements)) return undefined;
    const present = this.#cells.get(index);
    if (present) return present;
    const cell = this.#spare.pop() ?? this.#createCell();
    this.#cells.set(index, cell);
    cell.visible = true;
    if (!this.#virtual) this.setChildIndex(cell, index);
    this.#assign(cell, index, true);
    return cell;
  }

  /** Cells outside the visible range are kept for other records. */
  override setVirtualElementIndicesInView(start: number, end: number): void {
    for (const [index, cell] of [...this.#cells]) if (index < start || index > end) this.#release(index, cell);
  }

  #createCell(): ItemRenderer {
    const named = typeof this.#cellType === 'string' ? theme.classes(this.#cellType) : this.#cellType;
    const cell = new ((named as CellClass | undefined) ?? ItemRenderer)();
    if (this.#cellSkin) cell.skinName = this.#cellSkin;
    this.addChild(cell);
    this.rendererAdded(cell);
    return cell;
  }

  /** Called when a new cell was added. It has no record yet. */
  protected rendererAdded(_cell: ItemRenderer): void {}

  #assign(
    cell: ItemRenderer,
    index: number,
    isNew = !isSameSubject(cell.data, this.#collection!.getItemAt(index)),
  ): void {
    const before = arriving.isNew;
    arriving.isNew = isNew;
    try {
      this.updateRenderer(cell, index);
    } finally {
      arriving.isNew = before;
    }
  }

  /** Assigns a record to a cell. */
  protected updateRenderer(cell: ItemRenderer, index: number): void {
    cell.itemIndex = index;
    cell.data = this.#collection!.getItemAt(index);
  }

  #release(index: number, cell: ItemRenderer): void {
    this.#cells.delete(index);
    cell.visible = false;
    this.#spare.push(cell);
  }

  #dropCells(): void {
    for (const cell of [...this.#cells.values(), ...this.#spare]) cell.destroy();
    this.#cells.clear();
    this.#spare = [];
    this.#forgetSizes();
    this.#renew();
  }

  override measure(): void {
    this.#busy = true;
    super.measure();
    this.#busy = false;
  }

  override updateDisplayList(width: number, height: number): void {
    this.#busy = true;
    super.updateDisplayList(width, height);
    this.#busy = false;
  }

  override childResized(child: DisplayObject): void {
    if (!this.#busy) super.childResized(child);
  }
}
