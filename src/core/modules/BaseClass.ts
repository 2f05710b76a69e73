/** A class with one shared instance. `ins()` creates it on first use and returns it. */
export class BaseClass {
  private static _instance: unknown;

  constructor() {
    (this.constructor as typeof BaseClass)._instance = this;
  }

  /** Returns the most recently created instance of exactly this class. */
  static ins<T>(this: new () => T): T {
    const type = this as unknown as { _instance?: T };
    return Object.hasOwn(type, '_instance') && type._instance ? type._instance : new this();
  }
}
