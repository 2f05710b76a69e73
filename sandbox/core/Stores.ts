import { Disk } from './Disk';
import { Store } from './Store';

/** All records of a server. Changes between two calls of `keep` are stored completely or not at all. */
export class Stores {
  readonly disk: Disk | undefined;
  private readonly stores = new Map<string, Store<object>>();
  /** What an undone step does for state outside of records, by its owner. */
  private readonly reversals = new Map<object, () => void>();

  /** Without a folder all records live in memory only. */
  constructor(folder?: string) {
    this.disk = folder ? new Disk(folder) : undefined;
    // Read all records at the start, so that damage is reported before the first player logs in.
    try {
      for (const kind of this.disk?.kinds ?? []) this.of(kind);
    } catch (error) {
      throw this.disk!.refuse(error);
    }
  }

  /** The store of a kind. Its name becomes the name of a table. */
  of<T extends object>(kind: string): Store<T> {
    const store = this.stores.get(kind) ?? new Store<object>(kind, this.disk?.read(kind));
    this.stores.set(kind, store);
    return store as Store<T>;
  }

  /** Runs a change and stores it. If either fails, all records are as before. */
  change<Result>(run: () => Result): Result {
    try {
      const result = run();
      this.keep();
      return result;
    } catch (error) {
      this.undo();
      throw error;
    }
  }

  keep(): void {
    const changes = [...this.stores.values()].map((store) => [store, store.changes()] as const);
    this.disk?.write(changes.flatMap(([, changed]) => changed));
    for (const [store, changed] of changes) store.kept(changed);
    this.reversals.clear();
  }

  undo(): void {
    for (const store of this.stores.values()) store.undo();
    for (const reverse of this.reversals.values()) reverse();
    this.reversals.clear();
  }

  /** Calls `reverse` if the current step is undone. Only the first call for each owner counts. */
  ifUndone(owner: object, reverse: () => void): void {
    if (!this.reversals.has(owner)) this.reversals.set(owner, reverse);
  }

  /** Restores all members of an object if the current step is undone. */
  protect(owner: object): void {
    if (this.reversals.has(owner)) return;
    const before = structuredClone(owner);
    this.ifUndone(owner, () => Object.assign(owner, before));
  }
}
