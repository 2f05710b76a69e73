import { BaseClass } from '../../core/modules/BaseClass';

// biome-ignore lint/suspicious/noExplicitAny: each class has its own arguments
type Constructor<T extends object> = new (...args: any[]) => T;

/** Objects of the running battle that are used again and again. Emptied when the battle closes. */
export class SurviveObjectPool extends BaseClass {
  private readonly idle = new Map<unknown, object[]>();

  /** Returns an idle object of the class, or creates one with the arguments. */
  getObject<T extends object>(Type: Constructor<T>, ...args: unknown[]): T {
    return (this.idle.get(Type)?.pop() as T | undefined) ?? new Type(...args);
  }

  returnObject(object: object): void {
    const objects = this.idle.get(object.constructor);
    if (objects) objects.push(object);
    else this.idle.set(object.constructor, [object]);
  }

  clear(): void {
    this.idle.clear();
  }
}
