import type { Change, Row } from './Disk';

/** Rejects NaN and infinity, which JSON would silently store as `null`. */
function finite(key: string, value: unknown): unknown {
  if (typeof value === 'number' && !Number.isFinite(value)) throw new Error(`"${key}" became ${value}`);
  return value;
}

type Members = Record<string, unknown>;

const isWatched = (record: object, member: string): boolean =>
  Object.getOwnPropertyDescriptor(record, member)?.get !== undefined;

/** Turns a member into an accessor that notes in `used` when it is read or set. */
function watch(record: Members, member: string, used: Set<string>): void {
  let value = record[member];
  Object.defineProperty(record, member, {
    enumerable: true,
    configurable: true,
    get() {
      used.add(member);
      return value;
    },
    set(next) {
      used.add(member);
      value = next;
    },
  });
}

/**
 * Records of one kind, in memory. Reading them is free. Before a record is changed it must be lent: `changes` then finds the members that
 * have become different, and `undo` restores them.
 *
 * Comparing a whole record would take longer than most steps. So its members note when they are used, and only these are compared.
 * Keep no part of a record from one step to the next: a change of `items` is missed unless the step also reads `player.items`.
 */
export class Store<T extends object> {
  private readonly records = new Map<string, T>();
  /** The stored JSON of each record, by member. */
  private readonly stored = new Map<string, Map<string, string>>();
  private readonly lent = new Set<string>();
  /** Members of each record that were used since it was last stored. */
  private readonly used = new Map<string, Set<string>>();

  constructor(
    private readonly kind: string,
    rows: readonly Row[] = [],
  ) {
    for (const [id, member, text] of rows) {
      const record = this.records.get(id) ?? ({} as T);
      this.records.set(id, Object.assign(record, { [member]: this.parse(id, member, text) }));
      this.note(id, member, text);
    }
  }

  private parse(id: string, member: string, text: string): unknown {
    try {
      return JSON.parse(text);
    } catch (error) {
      const fault = `"${member}" of record "${id}" of "${this.kind}" is not valid JSON: ${(error as Error).message}`;
      throw Object.assign(new Error(fault), { code: 'ERR_RECORD_UNREADABLE' });
    }
  }

  private note(id: string, member: string, text: string | undefined): void {
    const members = this.stored.get(id) ?? new Map<string, string>();
    if (text === undefined) members.delete(member);
    else members.set(member, text);
    if (members.size) this.stored.set(id, members);
    else this.stored.delete(id);
  }

  get(id: string | number): T | undefined {
    return this.records.get(String(id));
  }

  ids(): string[] {
    return [...this.records.keys()];
  }

  values(): T[] {
    return [...this.records.values()];
  }

  /** Marks a record as possibly changed. Ignores records outside the store, such as those of bots. */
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

  /** All members of lent records that differ from the stored version. */
  changes(): Change[] {
    return [...this.lent].flatMap((id) => this.changesOf(id));
  }

  private changesOf(id: string): Change[] {
    const record = (this.records.get(id) ?? {}) as Members;
    const stored = this.stored.get(id);
    const used = this.usedOf(id);
    const changes: Change[] = [];
    for (const member of Object.keys(record)) {
      const isAdded = !isWatched(record, member);
      if (isAdded) watch(record, member, used);
      else if (!used.has(member)) continue;
      const text = JSON.stringify(record[member]);
      if (text === stored?.get(member)) continue;
      if (text?.includes('null')) JSON.stringify({ [member]: record[member] }, finite);
      // Members that were removed and added again are the last ones, also after a restart. Rankings depend on it.
      if (isAdded && stored?.has(member)) changes.push({ kind: this.kind, id, member, text: undefined });
      changes.push({ kind: this.kind, id, member, text });
    }
    for (const member of stored?.keys() ?? [])
      if (!Object.hasOwn(record, member)) changes.push({ kind: this.kind, id, member, text: undefined });
    return changes;
  }

  private usedOf(id: string): Set<string> {
    const used = this.used.get(id) ?? new Set<string>();
    this.used.set(id, used);
    return used;
  }

  /** Must be called when the changes were stored. */
  kept(changes: readonly Change[]): void {
    for (const { id, member, text } of changes) this.note(id, member, text);
    this.giveBack();
  }

  private giveBack(): void {
    for (const id of this.lent)
      if (this.records.has(id)) this.used.get(id)?.clear();
      else this.used.delete(id);
    this.lent.clear();
  }

  /** Restores all lent records. */
  undo(): void {
    for (const id of this.lent) {
      const stored = this.stored.get(id);
      if (!stored) {
        this.records.delete(id);
        continue;
      }
      const record = (this.records.get(id) ?? {}) as Members;
      const used = this.usedOf(id);
      this.records.set(id, record as T);
      for (const member of Object.keys(record)) if (!stored.has(member)) delete record[member];
      for (const [member, text] of stored)
        if ((used.has(member) || !isWatched(record, member)) && JSON.stringify(record[member]) !== text)
          record[member] = JSON.parse(text);
    }
    this.giveBack();
  }
}
