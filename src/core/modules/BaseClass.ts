/** A class with one shared object, which `ins()` gives and makes on its first use. */
export class BaseClass {
  private static _instance: unknown;

  constructor() {
    (this.constructor as typeof BaseClass)._instance = this;
  }

  /** The last object that was made of exactly this class. */
  static ins<T>(this: new () => T): T {
    const type = this as unknown as { _instance?: T };
    return Object.hasOwn(type, '_instance') && type._instance ? type._instance : new this();
  }
}
