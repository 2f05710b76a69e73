import { BaseClass } from '../modules/BaseClass';
import { type Instance, registry } from '../modules/registry';
import { TimerManager } from '../timers/TimerManager';

/** Bookkeeping that the pool adds to its objects. */
interface Pooled {
  ObjectPoolKey?: string;
  extraKey?: string;
  /** Number of clean-ups that an idle object survives; 0 while it is in use. */
  disposeCount?: number;
  scaleX?: number;
  scaleY?: number;
  alpha?: number;
  visible?: boolean;
  // biome-ignore lint/suspicious/noExplicitAny: methods are called by name
  [method: string]: any;
}

/** Reuses short-lived objects. Idle objects are stored by class name. */
export class ObjectPool extends BaseClass {
  static readonly DESTROY_COUNT = 2;
  static readonly DESTROY_TIMER = 10000;

  private pools = new Map<string, Pooled[]>();

  constructor() {
    super();
    // The timer manager takes objects from this pool, so the shared instance must already be set.
    TimerManager.ins().doTimer(ObjectPool.DESTROY_TIMER, 0, this.checkDispose, this);
  }

  static pop<Name extends string>(className: Name, ...args: unknown[]): Instance<Name> {
    return ObjectPool.ins().pop(className, ...args);
  }

  static popWithExtraKey<Name extends string>(className: Name, extraKey: string, ...args: unknown[]): Instance<Name> {
    return ObjectPool.ins().popWithExtraKey(className, extraKey, ...args);
  }

  static push(object: object | null | undefined): boolean {
    return ObjectPool.ins().push(object);
  }

  static clear(): void {
    ObjectPool.ins().clear();
  }

  static clearClass(className: string, method?: string): void {
    ObjectPool.ins().clearClass(className, method);
  }

  static dealFunc(className: string, method: string): void {
    ObjectPool.ins().dealFunc(className, method);
  }

  /** Returns an idle object of the class in the state in which it was returned, or creates one with the arguments. */
  pop<Name extends string>(className: Name, ...args: unknown[]): Instance<Name> {
    const object = this.poolOf(className).pop() ?? this.make(className, args);
    if (object.disposeCount) this.NormalSize(object);
    return this.handOut(object);
  }

  /** Like `pop`, for objects of one class that are pooled separately by a key. */
  popWithExtraKey<Name extends string>(className: Name, extraKey: string, ...args: unknown[]): Instance<Name> {
    const pool = this.poolOf(className);
    const at = pool.findIndex((object) => object.extraKey === extraKey);
    const object = at < 0 ? this.make(className, args) : pool.splice(at, 1)[0];
    object.extraKey = extraKey;
    return this.handOut(object);
  }

  /** Returns an object to the pool. False if it is already idle or does not come from a pool. */
  push(object: Pooled | null | undefined): boolean {
    if (!object) return false;
    if (!object.ObjectPoolKey) {
      console.error(`缺少PoolKey:${registry.nameOf(object)}`);
      return false;
    }
    const pool = this.pools.get(object.ObjectPoolKey);
    if (!pool || object.disposeCount) return false;
    object.disposeCount = ObjectPool.DESTROY_COUNT;
    pool.push(object);
    return true;
  }

  clear(): void {
    for (const className of [...this.pools.keys()]) this.clearClass(className);
  }

  /** Removes the idle objects of a class. Calls `method` on each first, if given. */
  clearClass(className: string, method?: string): void {
    if (method) this.dealFunc(className, method);
    for (const object of this.pools.get(className) ?? []) object.disposeCount = 0;
    this.pools.delete(className);
  }

  dealFunc(className: string, method: string): void {
    for (const object of this.pools.get(className) ?? []) object[method]();
  }

  NormalSize(object: Pooled): void {
    if ('scaleX' in object) object.scaleX = 1;
    if ('scaleY' in object) object.scaleY = 1;
    if ('alpha' in object) object.alpha = 1;
    if ('visible' in object) object.visible = true;
  }

  private poolOf(className: string): Pooled[] {
    let pool = this.pools.get(className);
    if (!pool) {
      pool = [];
      this.pools.set(className, pool);
    }
    return pool;
  }

  private make(className: string, args: unknown[]): Pooled {
    const Type = registry.get(className);
    if (!Type) throw new Error(`There is no class "${className}"`);
    const object = new Type(...args) as Pooled;
    object.ObjectPoolKey = className;
    return object;
  }

  private handOut<T>(object: Pooled): T {
    object.disposeCount = 0;
    return object as T;
  }

  private checkDispose(): void {
    for (const pool of this.pools.values()) {
      for (let i = 0; i < pool.length; ) {
        pool[i].disposeCount!--;
        if (pool[i].disposeCount! > 0) {
          i++;
          continue;
        }
        const last = pool.pop()!;
        if (i < pool.length) pool[i] = last;
      }
    }
  }
}
