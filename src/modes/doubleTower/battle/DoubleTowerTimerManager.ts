import { DoubleTowerBaseManager } from './DoubleTowerBaseManager';

type Callback = (elapsed: number) => void;
type Timing = [delay: number, count: number, method: Callback, owner: unknown, done?: () => void, doneOwner?: unknown];

/** A registered callback. */
export class DoubleTowerTimerHandler {
  /** The delay is in frames, not in ms. */
  userFrame = false;
  /** Repeats until it is removed. */
  repeat = false;
  repeatCount = 0;
  delay = 0;
  method: Callback | null = null;
  methodObj: unknown = null;
  complateMethod: (() => void) | null = null;
  complateMethodObj: unknown = null;
  /** Frame or time of the next run. */
  exeTime = 0;
  /** Time of the last run. */
  dealTime = 0;
  remove = false;

  clear(): void {
    this.method = this.methodObj = this.complateMethod = this.complateMethodObj = null;
    this.remove = false;
  }
}

/** Timers that use the battle's time, so they pause with the battle. A timer is identified by its function and owner. */
export class DoubleTowerTimerManager extends DoubleTowerBaseManager {
  private _handlers: DoubleTowerTimerHandler[] = [];
  /** Removed handlers, for reuse. */
  private idle: DoubleTowerTimerHandler[] = [];
  private _haveremove = false;
  private _currTime = 0;
  private _currFrame = 0;

  override init(): void {
    this._handlers = [];
    this._haveremove = false;
    this._currTime = this._currFrame = 0;
  }

  override clear(): void {
    this._handlers = [];
    this.idle = [];
  }

  Update(frames: number, ms: number): void {
    this._currFrame += frames;
    this._currTime += ms;
    // Handlers added by a callback also run in this update.
    for (let i = 0; i < this._handlers.length; i++) {
      const handler = this._handlers[i];
      if (handler.remove || (handler.userFrame ? this._currFrame : this._currTime) < handler.exeTime) continue;
      const elapsed = this._currTime - handler.dealTime;
      handler.dealTime = this._currTime;
      handler.exeTime += handler.delay;
      handler.method?.call(handler.methodObj, elapsed);
      if (handler.repeat || handler.remove) continue;
      if (handler.repeatCount > 1) handler.repeatCount--;
      else {
        this.mark(handler);
        handler.complateMethod?.call(handler.complateMethodObj);
      }
    }
    if (!this._haveremove) return;
    this._haveremove = false;
    this._handlers = this._handlers.filter((handler) => {
      if (!handler.remove) return true;
      handler.clear();
      this.idle.push(handler);
      return false;
    });
  }

  /** Calls the function at intervals in ms. With `count` 0 it repeats until it is removed. */
  doTimer(...timing: Timing): void {
    this.create(false, ...timing);
  }

  /** Calls the function at intervals in frames. */
  doFrame(...timing: Timing): void {
    this.create(true, ...timing);
  }

  doNext(method: Callback, owner: unknown): void {
    this.create(true, 1, 1, method, owner);
  }

  remove(method: Callback, owner: unknown): void {
    for (const handler of this._handlers)
      if (handler.method === method && handler.methodObj === owner) this.mark(handler);
  }

  removeAll(owner: unknown): void {
    for (const handler of this._handlers) if (handler.methodObj === owner) this.mark(handler);
  }

  isExists(method: Callback, owner: unknown): boolean {
    return this._handlers.some(
      (handler) => !handler.remove && handler.method === method && handler.methodObj === owner,
    );
  }

  private mark(handler: DoubleTowerTimerHandler): void {
    handler.remove = true;
    this._haveremove = true;
  }

  private create(userFrame: boolean, ...timing: Timing): void {
    const [delay, count, method, methodObj, done, doneOwner] = timing;
    if (delay < 0 || count < 0 || !method) return;
    this.remove(method, methodObj);
    const handler = this.idle.pop() ?? new DoubleTowerTimerHandler();
    this._handlers.push(
      Object.assign(handler, {
        userFrame,
        repeat: count === 0,
        repeatCount: count,
        delay,
        method,
        methodObj,
        complateMethod: done ?? null,
        complateMethodObj: doneOwner,
        exeTime: delay + (userFrame ? this._currFrame : this._currTime),
        dealTime: this._currTime,
      }),
    );
  }
}
