import { frame, guard } from '../../engine';
import { BaseClass } from '../modules/BaseClass';
import { registry } from '../modules/registry';
import { ObjectPool } from '../pool/ObjectPool';

/** A task receives the ms since its last run. */
export type Task = (elapsed: number) => void;

type Registration = [
  delay: number,
  count: number,
  method: Task,
  owner?: unknown,
  onComplete?: () => void,
  completeOwner?: unknown,
];

/** Record of one scheduled task. */
export class XYTimerHandler {
  useFrame = false;
  delay = 0;
  repeat = false;
  repeatCount = 0;
  exeTime = 0;
  dealTime = 0;
  remove = false;
  method: Task | null = null;
  methodObj: unknown = null;
  completeCallback: (() => void) | null = null;
  completeCallbackObj: unknown = null;

  clear(): void {
    this.method = this.methodObj = null;
    this.completeCallback = this.completeCallbackObj = null;
    this.remove = false;
    this.repeatCount = 0;
  }
}
registry.add({ XYTimerHandler });

/**
 * Runs all periodic and delayed tasks in the frame tick. A task is identified by its function and owner: adding the same pair again
 * replaces it. After a delay, each due task runs once.
 */
export class TimerManager extends BaseClass {
  /** Tasks in the order in which they run. Removed tasks stay in the list until the end of the tick. */
  private _handlers: XYTimerHandler[] = [];
  /** Tasks that are not removed, by owner and function. */
  private live = new Map<unknown, Map<Task, XYTimerHandler>>();
  private _haveremove = false;
  private _currTime = frame.now();
  private _currFrame = 0;
  private _timeScale = 1;
  private _frameTime = 0.16;

  constructor() {
    super();
    frame.start(this.onEnterFrame, this);
  }

  /** Runs the task every `delay` ms. `count` 0 repeats forever; otherwise `onComplete` runs after the last repetition. */
  doTimer(...task: Registration): void {
    this.create(false, ...task);
  }

  /** Like `doTimer`, with the delay in frames. */
  doFrame(...task: Registration): void {
    this.create(true, ...task);
  }

  /** Runs the task once in the next frame. */
  doNext(method: Task, owner?: unknown): void {
    this.create(true, 1, 1, method, owner);
  }

  remove(method: Task, owner?: unknown): void {
    const handler = this.live.get(owner)?.get(method);
    if (handler) this.end(handler);
  }

  removeAll(owner: unknown): void {
    for (const handler of this.live.get(owner)?.values() ?? []) this.end(handler);
  }

  isExists(method: Task, owner?: unknown): boolean {
    return !!this.live.get(owner)?.has(method);
  }

  getFrameId(): number {
    return this._currFrame;
  }

  /** Seconds between the last two frames. */
  getFrameTime(): number {
    return this._frameTime;
  }

  /** Scales the elapsed time passed to tasks, not the time when they run. */
  setTimeScale(scale: number): void {
    this._timeScale = scale;
  }

  private create(useFrame: boolean, ...[delay, count, method, owner, onComplete, completeOwner]: Registration): void {
    if (delay < 0 || count < 0 || !method) return;
    this.remove(method, owner);
    const handler = ObjectPool.pop('XYTimerHandler');
    handler.useFrame = useFrame;
    handler.delay = delay;
    handler.repeat = count === 0;
    handler.repeatCount = count;
    handler.method = method;
    handler.methodObj = owner;
    handler.completeCallback = onComplete ?? null;
    handler.completeCallbackObj = completeOwner;
    handler.exeTime = delay + (useFrame ? this._currFrame : this._currTime);
    handler.dealTime = this._currTime;
    this._handlers.push(handler);
    const own = this.live.get(owner);
    if (own) own.set(method, handler);
    else this.live.set(owner, new Map([[method, handler]]));
  }

  private end(handler: XYTimerHandler): void {
    if (handler.remove) return;
    handler.remove = this._haveremove = true;
    const own = this.live.get(handler.methodObj)!;
    own.delete(handler.method!);
    if (!own.size) this.live.delete(handler.methodObj);
  }

  private onEnterFrame(now: number): boolean {
    this._currFrame++;
    this._frameTime = (now - this._currTime) / 1000;
    this._currTime = now;
    // Check the length each time: tasks can add others during the loop, and those due immediately run in this tick.
    for (let i = 0; i < this._handlers.length; i++) {
      const handler = this._handlers[i];
      const at = handler.useFrame ? this._currFrame : now;
      if (!handler.remove && at >= handler.exeTime) this.execute(handler, at, now);
    }
    if (this._haveremove) this.sweep();
    return false;
  }

  private execute(handler: XYTimerHandler, at: number, now: number): void {
    const elapsed = (now - handler.dealTime) * this._timeScale;
    guard(() => handler.method!.call(handler.methodObj, elapsed));
    handler.dealTime = now;
    handler.exeTime = at + handler.delay;
    if (handler.repeat) return;
    if (handler.repeatCount > 1) {
      handler.repeatCount--;
      return;
    }
    if (handler.completeCallback) guard(() => handler.completeCallback!.call(handler.completeCallbackObj));
    this.end(handler);
  }

  private sweep(): void {
    let kept = 0;
    for (const handler of this._handlers) {
      if (!handler.remove) {
        this._handlers[kept++] = handler;
        continue;
      }
      handler.clear();
      ObjectPool.push(handler);
    }
    this._handlers.length = kept;
    this._haveremove = false;
  }
}

/** A delayed call that is independent of frames. */
export class Timer {
  private m_Timer: ReturnType<typeof setTimeout> | -1 = -1;

  static TimeOut(callback: () => void, delay: number): Timer {
    const timer = new Timer();
    timer.m_Timer = setTimeout(() => {
      timer.m_Timer = -1;
      callback();
    }, delay);
    return timer;
  }

  Stop(): void {
    if (this.m_Timer === -1) return;
    clearTimeout(this.m_Timer);
    this.m_Timer = -1;
  }
}
