export interface Poolable {
  /** Prepares the object for its next use. */
  init?(...args: never[]): void;
  $onPoolRecycle(): void;
}

/** Keeps unused objects, so that they can be used again. */
export class Pool<T extends Poolable> {
  private readonly _list: T[] = [];

  constructor(private readonly _cls: new () => T) {}

  static newPool<T extends Poolable>(cls: new () => T): Pool<T> {
    return new Pool(cls);
  }

  create(...args: Parameters<NonNullable<T['init']>>): T {
    const object = this._list.pop() ?? new this._cls();
    object.init?.(...(args as never[]));
    return object;
  }

  recycle(object: T): void {
    object.$onPoolRecycle();
    this._list.push(object);
  }
}
