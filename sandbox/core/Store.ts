import type { Change } from './Disk';

/** JSON has no NaN or infinity; they would silently become `null`. */
function finite(key: string, value: unknown): unknown {
  if (typeof value === 'number' && !Number.isFinite(value)) throw new Error(`"${key}" became ${value}`);
  return value;
}

/**
 * Records of one kind, as plain objects in memory. Reading them is free. Before a record is changed it must be lent: `changes` then
 * finds what has become different, and `undo` restores it.
 */
export class Store<T extends object> {
  private readonly records = new Map<string, T>();
  /** The stored text of each record. */
  private readonly texts = new Map<string, string>();
  private readonly lent = new Set<string>();

  constructor(
    private readonly kind: string,
    stored: Iterable<[id: string, text: string]> = [],
  ) {
    for (const [id, text] of stored) {
      this.texts.set(id, text);
      this.records.set(id, this.parse(id, text));
    }
  }

  private parse(id: string, text: string): T {
    try {
      return JSON.parse(text);
    } catch (error) {
      throw new Error(`The record "${id}" of "${this.kind}" is not valid JSON: ${(error as Error).message}`);
    }
  }

  get(id: string | number): T | undefined {
    return this.records.get(String(id));
  }

  values(): T[] {
    return [...this.records.values()];
  }

  /** Ignores records that are not in the store, such as those of bots. */
  lend(id: string | number): void {
    if (this.records.has(String(id))) this.lent.add(String(id));
  }

  add(id: string | number, record: T): T {
    this.records.set(String(id), record);
    this.lent.add(String(id));
    return record;
  }

  remove(id: string | number): void {
    this.lend(id);
    this.records.delete(String(id));
  }

  /** All lent records that differ from their stored text. */
  changes(): Change[] {
    return [...this.lent].flatMap((id) => {
      const text = this.textOf(id);
      return text === this.texts.get(id) ? [] : [{ kind: this.kind, id, text }];
    });
  }

  private textOf(id: string): string | undefined {
    const record = this.records.get(id);
    const text = record && JSON.stringify(record);
    return text?.includes('null') && text !== this.texts.get(id) ? JSON.stringify(record, finite) : text;
  }

  /** The changes are stored now. */
  kept(changes: readonly Change[]): void {
    for (const { id, text } of changes)
      if (text === undefined) this.texts.delete(id);
      else this.texts.set(id, text);
    this.lent.clear();
  }

  /** Restores all lent records. */
  undo(): void {
    for (const id of this.lent) {
      const text = this.texts.get(id);
      const record = this.records.get(id) as Record<string, unknown> | undefined;
      if (text === undefined) this.records.delete(id);
      else if (!record) this.records.set(id, JSON.parse(text));
      else {
        for (const key of Object.keys(record)) delete record[key];
        Object.assign(record, JSON.parse(text));
      }
    }
    this.lent.clear();
  }
}
