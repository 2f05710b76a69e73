import { frame, guard } from '../../engine';
import { BaseClass } from '../modules/BaseClass';
import { registry } from '../modules/registry';
import { ObjectPool } from '../pool/ObjectPool';
import { TimerManager } from '../timers/TimerManager';
import type { ArgsOf, HeardOf } from './MessageDef';

// biome-ignore lint/suspicious/noExplicitAny: each event has its own arguments
export type BusListener = (...args: any[]) => void;

/** A queued event with its arguments. */
export class MessageVo {
  type: string | null = null;
  param: unknown[] | null = null;
  /** False if a check of the screen sent the event; see `quietly`. */
  isNews = true;

  dispose(): void {
    this.type = this.param = null;
  }
}
registry.add({ MessageVo });

interface Pair {
  callback: BusListener;
  owner: unknown;
}

/** Maximum time per frame for deliveries, in ms. Does not apply to `frame.refresh()`. */
const BUDGET = 5;
/** If the last frame is longer ago than this, in ms, the whole queue is delivered at once. */
const PAUSE = 100;

/**
 * Event bus of the game. Events are queued for the next frame and delivered in order. An event without arguments is delivered once per
 * frame, however often it was dispatched.
 */
export class MessageCenter extends BaseClass {
  /** Event name → its listeners. */
  private dict = new Map<string, Pair[]>();
  private namesOf = new Map<unknown, Set<string>>();
  private eVec: MessageVo[] = [];
  /** Number of events at the front of the queue that are already delivered. */
  private head = 0;
  /** Events without arguments that are already in the queue. */
  private m_TempDict = new Map<string, MessageVo>();
  /** Number of events delivered so far, without those from `quietly`. */
  delivered = 0;
  private isQuiet = false;
  /** Whether the last frame had no time for all events. */
  isLate = false;
  /** Number of deliveries in progress (they can be nested). */
  private flag = 0;
  private lastRunTime = 0;

  constructor() {
    super();
    TimerManager.ins().doFrame(1, 0, this.run, this);
  }

  addListener<Text extends string>(name: Text, callback: (...args: HeardOf<Text>) => void, owner?: unknown): void {
    const list = this.dict.get(name) ?? [];
    if (list.some((pair) => pair.callback === callback && pair.owner === owner)) return;
    // Copy the list during a delivery, so that the running loop is not affected.
    const own = this.flag ? [...list] : list;
    own.push({ callback: callback as BusListener, owner });
    this.dict.set(name, own);
    const names = this.namesOf.get(owner);
    if (names) names.add(name);
    else this.namesOf.set(owner, new Set([name]));
  }

  removeListener(name: string, callback: BusListener, owner?: unknown): void {
    const rest = this.keep(name, (pair) => pair.callback !== callback || pair.owner !== owner);
    if (rest.some((pair) => pair.owner === owner)) return;
    const names = this.namesOf.get(owner);
    names?.delete(name);
    if (!names?.size) this.namesOf.delete(owner);
  }

  removeAll(owner: unknown): void {
    for (const name of this.namesOf.get(owner) ?? []) this.keep(name, (pair) => pair.owner !== owner);
    this.namesOf.delete(owner);
  }

  /** Queues an event for the next frame. */
  dispatch<Text extends string>(name: Text, ...args: ArgsOf<Text>): void {
    const queued = args.length ? undefined : this.m_TempDict.get(name);
    if (queued) {
      queued.isNews ||= !this.isQuiet;
      return;
    }
    const vo = this.record(name, args);
    if (!args.length) this.m_TempDict.set(name, vo);
    this.eVec.push(vo);
  }

  /** Delivers an event immediately, before this method returns. */
  dispatchImmediate<Text extends string>(name: Text, ...args: ArgsOf<Text>): void {
    this.dealMsg(this.record(name, args));
  }

  /** Runs a function whose events do not count as delivered. Otherwise a check that sends an event would cause the next check. */
  quietly(run: () => void): void {
    const before = this.isQuiet;
    this.isQuiet = true;
    try {
      run();
    } finally {
      this.isQuiet = before;
    }
  }

  clear(): void {
    this.dict.clear();
    this.namesOf.clear();
    this.eVec = [];
    this.head = 0;
    this.m_TempDict.clear();
  }

  private record(name: string, args: unknown[]): MessageVo {
    const vo = ObjectPool.pop('MessageVo');
    vo.type = name;
    vo.param = args;
    vo.isNews = !this.isQuiet;
    return vo;
  }

  /** Removes the listeners of an event that fail the test, and returns the rest. */
  private keep(name: string, passes: (pair: Pair) => boolean): Pair[] {
    const rest = this.dict.get(name)?.filter(passes) ?? [];
    if (rest.length) this.dict.set(name, rest);
    else this.dict.delete(name);
    return rest;
  }

  private run(): void {
    const now = frame.now();
    // No time has passed if a touch needs the state after all events.
    const all = !frame.step || now - this.lastRunTime > PAUSE;
    this.lastRunTime = now;
    const start = performance.now();
    while (this.head < this.eVec.length) {
      this.dealMsg(this.eVec[this.head++]);
      if (!all && performance.now() - start > BUDGET) break;
    }
    this.isLate = this.head < this.eVec.length;
    this.eVec.splice(0, this.head);
    this.head = 0;
  }

  private dealMsg(vo: MessageVo): void {
    const name = vo.type!;
    const args = vo.param!;
    this.m_TempDict.delete(name);
    if (vo.isNews) this.delivered++;
    const list = this.dict.get(name);
    if (list) {
      this.flag++;
      for (const { callback, owner } of list) guard(() => callback.apply(owner, args));
      this.flag--;
    }
    vo.dispose();
    ObjectPool.push(vo);
  }
}

/** Queues an event for the next frame. */
export const dispatch = <Text extends string>(name: Text, ...args: ArgsOf<Text>): void =>
  MessageCenter.ins().dispatch(name, ...args);
