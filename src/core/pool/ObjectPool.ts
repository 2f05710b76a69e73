import { BaseClass } from '../modules/BaseClass';
import { registry } from '../modules/registry';
import { TimerManager } from '../timers/TimerManager';

/** What the pool notes on the objects that it hands out. */
interface Pooled {
  ObjectPoolKey?: string;
  extraKey?: string;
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
  /** An idle object leaves after so many sweeps. */
  static readonly DESTROY_COUNT = 2;
  static readonly DESTROY_TIMER = 10000;

  private pools = new Map<string, Pooled[]>();

  constructor() {
    super();
    // The timer manager takes its own records from here, so this pool must be the shared one already.
    TimerManager.ins().doTimer(ObjectPool.DESTROY_TIMER, 0, this.checkDispose, this);
  }

  // biome-ignore lint/suspicious/noExplicitAny: the class is chosen by its name
  static pop(className: string, ...args: unknown[]): any {
    return ObjectPool.ins().pop(className, ...args);
  }

  // biome-ignore lint/suspicious/noExplicitAny: the class is chosen by its name
  static popWithExtraKey(className: string, extraKey: string, ...args: unknown[]): any {
    return ObjectPool.ins().popWithExtraKey(className, extraKey, ...args);
  }

  static push(object: object | null | undefined): boolean {
    return ObjectPool.ins().push(object as Pooled);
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
  pop(className: string, ...args: unknown[]): object {
    const pool = this.poolOf(className);
    const idle = pool.pop();
    if (!idle) return this.make(className, args);
    this.NormalSize(idle);
    return idle;
  }

  /** Like `pop`, for objects of one class that differ by a key. */
  popWithExtraKey(className: string, extraKey: string, ...args: unknown[]): object {
    const pool = this.poolOf(className);
    const at = pool.findIndex((object) => object.extraKey === extraKey);
    if (at >= 0) return pool.splice(at, 1)[0];
    const made = this.make(className, args);
    made.extraKey = extraKey;
    return made;
  }

  push(object: Pooled | null | undefined): boolean {
    if (!object) return false;
    if (!object.ObjectPoolKey) {
      console.log('缺少PoolKey:', registry.nameOf(object));
      return false;
    }
    const pool = this.pools.get(object.ObjectPoolKey);
    if (!pool || pool.includes(object)) return false;
    object.disposeCount = ObjectPool.DESTROY_COUNT;
    pool.push(object);
    return true;
  }

  clear(): void {
    this.pools.clear();
  }

  clearClass(className: string, method?: string): void {
    if (method) this.dealFunc(className, method);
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
    const Type = registry.find(className);
    if (!Type) throw new Error(`There is no class "${className}"`);
    const object = new Type(...args) as Pooled;
    object.ObjectPoolKey = className;
    return object;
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
