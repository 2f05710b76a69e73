/*
 * Calls functions after a delay and then at an interval, driven by the frame loop. `start` puts a
 * timer into the active list, or parks it until its display object is on the stage. Each `tick`
 * runs the due timers, then rebuilds the list from the survivors and those started meanwhile. The
 * frame callback is removed when the list is empty, so whatever adds a timer must start it again.
 */
import { type DisplayObject, Event, frame, guard } from '../../engine';

type Callback = (elapsed: number) => void;

interface Timer {
  callback: Callback;
  thisArg: unknown;
  bindObj: DisplayObject | undefined;
  nextTime: number;
  lastTime: number;
  currentTime: number;
  /** In ms. NaN fires once, 0 fires in every frame. */
  interval: number;
  killed: boolean;
}

/** Timers that pause while their display object is off the stage. */
export class PageTimerManager {
  static readonly instance = new PageTimerManager();
  timeScale = 1;
  private _list: Timer[] = [];
  /**
   * Timers that are started while `tick` goes through `_list`. They run from the next frame on.
   */
  private _listTmp: Timer[] = [];
  private readonly parked = new Set<Timer>();
  private _updating = false;

  /** `bindObj` is the display object that the timer belongs to, and `this` in the callback. */
  start(callback: Callback, bindObj?: DisplayObject, delay?: number, interval?: number): Callback;
  start(
    callback: Callback,
    bindObj: DisplayObject | undefined,
    thisArg: unknown,
    delay?: number,
    interval?: number,
  ): Callback;
  start(callback: Callback, bindObj?: DisplayObject, ...rest: unknown[]): Callback {
    // A number in third place means that `thisArg` was left out, and the bound object takes its
    // role.
    const [thisArg, delay = 0, interval = 0] = typeof rest[0] === 'number' ? [bindObj, ...rest] : rest;
    const now = frame.now();
    // `insert` replaces an equal timer in the active list but does not look at parked ones, so an
    // equal parked timer is ended here.
    this.stop(callback, thisArg ?? bindObj, this.parked);
    this.insert({
      callback,
      thisArg: thisArg ?? bindObj,
      bindObj,
      nextTime: now + (delay as number),
      lastTime: now,
      currentTime: now,
      interval: interval as number,
      killed: false,
    });
    frame.start(this.tick, this);
    return callback;
  }

  stop(callback: Callback | null, thisArg: unknown, ...lists: Iterable<Timer>[]): void {
    for (const list of lists.length ? lists : [this._listTmp, this._list, this.parked])
      for (const timer of list) {
        if (timer.killed || timer.thisArg !== thisArg || (callback && timer.callback !== callback)) continue;
        // The timer is marked, not removed, because `tick` may be going through the list. At most
        // one timer per list is marked, also when `callback` is null.
        timer.killed = true;
        break;
      }
  }

  private insert(timer: Timer): void {
    if (timer.bindObj && !timer.bindObj.stage) {
      this.parked.add(timer);
      timer.bindObj.once(Event.ADDED_TO_STAGE, () => {
        this.parked.delete(timer);
        if (timer.killed) return;
        this.insert(timer);
        // The frame loop may have been stopped while the timer was parked.
        frame.start(this.tick, this);
      });
      return;
    }
    const list = this._updating ? this._listTmp : this._list;
    const same = list.findIndex((known) => known.callback === timer.callback && known.thisArg === timer.thisArg);
    // Callback and `thisArg` identify a timer, so starting it again replaces the old one.
    if (same < 0) list.push(timer);
    else list[same] = timer;
  }

  private tick(now: number): undefined {
    this._updating = true;
    for (const timer of this._list) if (!timer.killed && (!timer.bindObj || timer.bindObj.stage)) this.run(timer, now);
    this._updating = false;
    const before = this._list;
    const added = this._listTmp;
    this._list = [];
    this._listTmp = [];
    // Added timers come last so that they replace older equal ones, for example when a callback
    // restarts itself. Timers whose object has left the stage are parked by `insert`.
    for (const timer of [...before, ...added]) if (!timer.killed) this.insert(timer);
    if (!this._list.length) frame.stop(this.tick, this);
  }

  private run(timer: Timer, now: number): void {
    // With a timeScale of 1 this is simply `now`.
    timer.currentTime += (now - timer.currentTime) * this.timeScale;
    if (timer.currentTime < timer.nextTime) return;
    const elapsed = timer.currentTime - timer.lastTime;
    if (Number.isNaN(timer.interval)) timer.killed = true;
    // Counted from this frame, not from the planned time. Started at 1000 with a delay of 50 and
    // an interval of 100, a timer that fires in the frame at 1064 gets 64 as elapsed time and is
    // next due at 1164, not 1150.
    timer.nextTime = now + timer.interval;
    timer.lastTime = now;
    guard(() => timer.callback.call(timer.thisArg, elapsed));
  }
}
