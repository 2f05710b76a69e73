import type { DisplayObject } from '../display/DisplayObject';
import { Event } from '../events';
import { TouchEvent } from '../input/TouchEvent';
import { ArrayCollection, type Collection, type CollectionChange, CollectionEvent } from './ArrayCollection';
import { Group } from './Group';
import { ItemRenderer } from './ItemRenderer';
import { type LinearLayout, type TileLayout, VerticalLayout } from './layouts';
import { theme } from './theme';
import { UIEvent } from './UIEvent';

export type CellClass = new () => ItemRenderer;

/** A person has tapped a cell. */
export class ItemTapEvent extends Event {
  static readonly ITEM_TAP = 'itemTap';

  constructor(
    readonly item: unknown,
    readonly itemIndex: number,
    readonly itemRenderer: ItemRenderer,
  ) {
    super(ItemTapEvent.ITEM_TAP, false, true);
  }
}

type ScrollingLayout = (LinearLayout | TileLayout) & { useVirtualLayout: boolean };

/**
 * Shows a record in each cell. With a virtual layout there are cells only for what is in view, and they are used again
 * when the content moves.
 */
export class DataGroup extends Group {
  #collection: Collection | null = null;
  #cellType: CellClass | string = ItemRenderer;
  #skin = '';
  readonly #cells = new Map<number, ItemRenderer>();
  #spare: ItemRenderer[] = [];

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
    this.#collection?.removeEventListener(CollectionEvent.COLLECTION_CHANGE, this.#onCollection, this);
    this.#collection = next;
    next?.addEventListener(CollectionEvent.COLLECTION_CHANGE, this.#onCollection, this);
    this.scrollH = this.scrollV = 0;
    this.#renew();
  }

  /** The class of the cells, or the name under which the game knows it. */
  get itemRenderer(): CellClass | string {
    return this.#cellType;
  }

  set itemRenderer(value: CellClass | string) {
    if (this.#cellType === value) return;
    this.#cellType = value;
    this.#dropCells();
    this.#renew();
  }

  /** A skin for all cells, where it is not that of their class. */
  get itemRendererSkinName(): string {
    return this.#skin;
  }

  set itemRendererSkinName(value: string) {
    this.#skin = value;
    this.#dropCells();
    this.#renew();
  }

  get #virtual(): boolean {
    return !!(this.layout as ScrollingLayout | null)?.useVirtualLayout;
  }

  #onCollection(event: CollectionEvent): void {
    this.collectionChanged(event.data as CollectionChange);
  }

  protected collectionChanged(change: CollectionChange): void {
    if (change.kind === 'replace' || change.kind === 'update') {
      const cell = this.#cells.get(change.index);
      if (cell) this.fill(cell, change.index);
      this.invalidateSize();
      this.invalidateDisplayList();
    } else this.#renew();
  }

  /** Other records, or as many more or fewer: the cells take them at the next layout. */
  #renew(): void {
    (this.layout as ScrollingLayout | null)?.clearVirtualLayoutCache?.();
    this.#stale = true;
    this.invalidateProperties();
    this.invalidateSize();
    this.invalidateDisplayList();
  }

  #stale = false;

  override commitProperties(): void {
    super.commitProperties();
    if (!this.#stale) return;
    this.#stale = false;
    const count = this.numElements;
    for (const [index, cell] of [...this.#cells]) {
      if (index >= count) this.#release(index, cell);
      else this.fill(cell, index);
    }
    if (!this.#virtual) for (let i = 0; i < count; i++) this.getVirtualElementAt(i);
  }

  override get numElements(): number {
    return this.#collection?.length ?? 0;
  }

  /** The cell of a record, or nothing while it has none. */
  override getElementAt(index: number): ItemRenderer | undefined {
    return this.#cells.get(index);
  }

  /** The first record that has a cell now; −1 while none has. */
  getFirstCellIndex(): number {
    return this.#cells.size ? Math.min(...this.#cells.keys()) : -1;
  }

  override getElementIndex(element: DisplayObject): number {
    return (element as ItemRenderer).itemIndex;
  }

  /** The cell of a record, made when there is none yet. */
  override getVirtualElementAt(index: number): ItemRenderer | undefined {
    if (index < 0 || index >= this.numElements) return undefined;
    const present = this.#cells.get(index);
    if (present) return present;
    const cell = this.#spare.pop() ?? this.#createCell();
    this.#cells.set(index, cell);
    cell.visible = true;
    cell.includeInLayout = true;
    if (cell.parent !== this) this.addChild(cell);
    if (!this.#virtual) this.setChildIndex(cell, index);
    this.fill(cell, index);
    return cell;
  }

  override setVirtualElementIndicesInView(start: number, end: number): void {
    for (const [index, cell] of [...this.#cells]) if (index < start || index > end) this.#release(index, cell);
  }

  #createCell(): ItemRenderer {
    const Type =
      typeof this.#cellType === 'string' ? (theme.classes(this.#cellType) as CellClass | undefined) : this.#cellType;
    const cell = new (Type ?? ItemRenderer)();
    if (this.#skin) cell.skinName = this.#skin;
    this.rendererAdded(cell);
    return cell;
  }

  /** A new cell, before it gets its first record. */
  protected rendererAdded(_cell: ItemRenderer): void {}

  /** Gives a cell its record. */
  protected fill(cell: ItemRenderer, index: number): void {
    cell.itemIndex = index;
    cell.data = this.#collection!.getItemAt(index);
  }

  #release(index: number, cell: ItemRenderer): void {
    this.#cells.delete(index);
    cell.visible = false;
    cell.includeInLayout = false;
    this.#spare.push(cell);
  }

  #dropCells(): void {
    for (const cell of [...this.#cells.values(), ...this.#spare]) cell.destroy();
    this.#cells.clear();
    this.#spare = [];
  }

  override childResized(child: DisplayObject): void {
    if (!this.#virtual) super.childResized(child);
    else if (child.includeInLayout) this.invalidateDisplayList();
  }
}

/** Cells of which one can be chosen. */
export class List extends DataGroup {
  /** A tap on the chosen cell takes the choice back, and several can be chosen. */
  allowMultipleSelection = false;
  /** One cell is always chosen while there are any. */
  requireSelection = false;
  #choice = -1;
  #choices = new Set<number>();

  constructor() {
    super();
    const layout = new VerticalLayout();
    layout.useVirtualLayout = true;
    layout.horizontalAlign = 'justify';
    this.layout = layout;
  }

  get selectedIndex(): number {
    return this.#choice;
  }

  set selectedIndex(value: number) {
    const before = this.#choice;
    if (before === value) return;
    this.#choice = value;
    this.#choices = new Set(value < 0 ? [] : [value]);
    this.#showSelection();
    this.dispatchEventWith(UIEvent.PROPERTY_CHANGE, false, 'selectedIndex');
  }

  get selectedIndices(): number[] {
    return [...this.#choices];
  }

  set selectedIndices(value: readonly number[]) {
    this.#choices = new Set(value);
    this.#choice = value.length ? value[value.length - 1] : -1;
    this.#showSelection();
  }

  // biome-ignore lint/suspicious/noExplicitAny: records are whatever the cell shows
  get selectedItem(): any {
    return this.dataProvider?.getItemAt(this.#choice);
  }

  set selectedItem(value: unknown) {
    this.selectedIndex = this.dataProvider?.getItemIndex(value) ?? -1;
  }

  #showSelection(): void {
    for (const child of this.children)
      if (child instanceof ItemRenderer) child.selected = this.#choices.has(child.itemIndex);
  }

  override commitProperties(): void {
    super.commitProperties();
    if (this.requireSelection && this.#choice < 0 && this.numElements) this.selectedIndex = 0;
    if (this.#choice >= this.numElements) this.selectedIndex = this.requireSelection && this.numElements ? 0 : -1;
  }

  protected override rendererAdded(cell: ItemRenderer): void {
    cell.addEventListener(TouchEvent.TAP, this.#onCellTap, this);
  }

  protected override fill(cell: ItemRenderer, index: number): void {
    cell.selected = this.#choices.has(index);
    super.fill(cell, index);
  }

  #onCellTap(event: TouchEvent): void {
    const cell = event.currentTarget as ItemRenderer;
    const { itemIndex } = cell;
    const tap = new ItemTapEvent(cell.data, itemIndex, cell);
    if (!this.dispatchEvent(tap)) return;
    if (this.allowMultipleSelection) {
      const next = new Set(this.#choices);
      if (!next.delete(itemIndex)) next.add(itemIndex);
      this.selectedIndices = [...next];
    } else {
      if (this.#choice === itemIndex) return;
      if (!this.dispatchEventWith(UIEvent.CHANGING, false, itemIndex, true)) return;
      this.selectedIndex = itemIndex;
    }
    this.dispatchEventWith(Event.CHANGE, false, itemIndex);
  }
}
