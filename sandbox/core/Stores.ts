import { Disk } from './Disk';
import { Store } from './Store';

/** All records of a server. Changes between two calls of `keep` are stored completely or not at all. */
export class Stores {
  readonly disk: Disk | undefined;
  private readonly stores = new Map<string, Store<object>>();

  /** Without a folder all records live in memory only. */
  constructor(folder?: string) {
    this.disk = folder ? new Disk(folder) : undefined;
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
  }

  undo(): void {
    for (const store of this.stores.values()) store.undo();
  }
}
