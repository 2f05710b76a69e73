import { Event, EventDispatcher } from '../events';

export class CollectionEvent extends Event {
  static readonly COLLECTION_CHANGE = 'collectionChange';
}

export type CollectionChange =
  | { kind: 'add' | 'remove' | 'replace' | 'update'; index: number }
  /** Any record may have changed. The scroll position is kept. */
  | { kind: 'refresh' };

/** Records that a list can show, with events for their changes. */
export interface Collection extends EventDispatcher {
  readonly length: number;
  // biome-ignore lint/suspicious/noExplicitAny: records are whatever the cell shows
  getItemAt(index: number): any;
  getItemIndex(item: unknown): number;
}

/** An array of records for a list. */
// biome-ignore lint/suspicious/noExplicitAny: records are whatever the cell shows
export class ArrayCollection<T = any> extends EventDispatcher implements Collection {
  #items: T[];

  constructor(source: T[] = []) {
    super();
    this.#items = source;
  }

  /** The array. Call `refresh` after changing it directly. */
  get source(): T[] {
    return this.#items;
  }

  set source(value: T[]) {
    this.#items = value ?? [];
    this.refresh();
  }

  get length(): number {
    return this.#items.length;
  }

  getItemAt(index: number): T {
    return this.#items[index];
  }

  getItemIndex(item: unknown): number {
    return this.#items.indexOf(item as T);
  }

  addItem(item: T): void {
    this.addItemAt(item, this.#items.length);
  }

  addItemAt(item: T, index: number): void {
    const at = Math.max(0, Math.min(index, this.#items.length));
    this.#items.splice(at, 0, item);
    this.#tell({ kind: 'add', index: at });
  }

  removeItemAt(index: number): T | undefined {
    if (!(index >= 0 && index < this.#items.length)) return undefined;
    const [item] = this.#items.splice(index, 1);
    this.#tell({ kind: 'remove', index });
    return item;
  }

  replaceItemAt(item: T, index: number): void {
    if (!(index >= 0 && index < this.#items.length)) return;
    this.#items[index] = item;
    this.#tell({ kind: 'replace', index });
  }

  removeAll(): void {
    this.replaceAll([]);
  }

  /** Replaces the records. The list keeps its scroll position. */
  replaceAll(items: readonly T[]): void {
    this.source = [...items];
  }

  /** Must be called when the content of a record has changed. */
  itemUpdated(item: T): void {
    const index = this.#items.indexOf(item);
    if (index >= 0) this.#tell({ kind: 'update', index });
  }

  refresh(): void {
    this.#tell({ kind: 'refresh' });
  }

  #tell(change: CollectionChange): void {
    this.dispatchEvent(new CollectionEvent(CollectionEvent.COLLECTION_CHANGE, false, false, change));
  }
}
