import { BaseClass } from '../modules/BaseClass';
import { type Instance, registry } from '../modules/registry';
import { TimerManager } from '../timers/TimerManager';

/** What the pool notes on the objects that it hands out. */
interface Pooled {
  ObjectPoolKey?: string;
  extraKey?: string;
  /** So many sweeps an idle object still survives; 0 while somebody uses it. */
  disposeCount?: number;
  scaleX?: number;
  scaleY?: number;
  alpha?: number;
  visible?: boolean;
  // biome-ignore lint/suspicious/noExplicitAny: methods are called by name
  [method: string]: any;
}

/** Keeps idle objects by the name of their class, so that short-lived ones are used again. */
export class ObjectPool extends BaseClass {
  static readonly DESTROY_COUNT = 2;
  static readonly DESTROY_TIMER = 10000;

  private pools = new Map<string, Pooled[]>();

  constructor() {
    super();
    // The timer manager takes its own records from here, so this pool must be the shared one already.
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

  /** An idle object of the class, as it was given back, or a new one made with the arguments. */
  pop<Name extends string>(className: Name, ...args: unknown[]): Instance<Name> {
    const object = this.poolOf(className).pop() ?? this.make(className, args);
    if (object.disposeCount) this.NormalSize(object);
    return this.handOut(object);
  }

  /** Like `pop`, for objects of one class that differ by a key. */
  popWithExtraKey<Name extends string>(className: Name, extraKey: string, ...args: unknown[]): Instance<Name> {
    const pool = this.poolOf(className);
    const at = pool.findIndex((object) => object.extraKey === extraKey);
    const object = at < 0 ? this.make(className, args) : pool.splice(at, 1)[0];
    object.extraKey = extraKey;
    return this.handOut(object);
  }

  /** Takes an object back. False for one that is idle already or that no pool has made. */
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

  /** Forgets the idle objects of a class; `method` is called on each before. */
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
