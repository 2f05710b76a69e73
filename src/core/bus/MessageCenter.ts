import { frame, guard } from '../../engine';
import { BaseClass } from '../modules/BaseClass';
import { ObjectPool } from '../pool/ObjectPool';
import { TimerManager } from '../timers/TimerManager';

// biome-ignore lint/suspicious/noExplicitAny: each event has its own arguments
export type BusListener = (...args: any[]) => void;

/** One event on its way. */
export class MessageVo {
  type: string | null = null;
  param: unknown[] | null = null;

  dispose(): void {
    this.type = this.param = null;
  }
}

interface Pair {
  callback: BusListener;
  owner: unknown;
}

/** So long may delivery take in a frame, in ms. */
const BUDGET = 5;
/** After a longer pause nothing is left for later frames. */
const PAUSE = 100;

/**
 * Tells the parts of the game what has changed. Events wait for the next frame and are delivered in order; one without
 * arguments is delivered once, however often it was announced.
 */
export class MessageCenter extends BaseClass {
  private dict = new Map<string, Pair[]>();
  private eVec: MessageVo[] = [];
  private head = 0;
  private m_TempDict = new Set<string>();
  private flag = 0;
  private lastRunTime = 0;

  constructor() {
    super();
    TimerManager.ins().doFrame(1, 0, this.run, this);
  }

  addListener(name: string, callback: BusListener, owner?: unknown): void {
    const list = this.dict.get(name) ?? [];
    if (list.some((p) => p.callback === callback && p.owner === owner)) return;
    this.change(name, list).push({ callback, owner });
  }

  removeListener(name: string, callback: BusListener, owner?: unknown): void {
    this.drop(name, (p) => p.callback === callback && p.owner === owner);
  }

  removeAll(owner: unknown): void {
    for (const name of [...this.dict.keys()]) this.drop(name, (p) => p.owner === owner);
  }

  /** Queues an event for the next frame. */
  dispatch(name: string, ...args: unknown[]): void {
    if (!args.length) {
      if (this.m_TempDict.has(name)) return;
      this.m_TempDict.add(name);
    }
    this.eVec.push(this.record(name, args));
  }

  /** Delivers an event before this returns. */
  dispatchImmediate(name: string, ...args: unknown[]): void {
    this.dealMsg(this.record(name, args));
  }

  clear(): void {
    this.dict.clear();
    this.eVec = [];
    this.head = 0;
    this.m_TempDict.clear();
  }

  private record(name: string, args: unknown[]): MessageVo {
    const vo = ObjectPool.pop('MessageVo') as MessageVo;
    vo.type = name;
    vo.param = args;
    return vo;
  }

  /** The list to change: while events are being delivered a copy, so that a delivery keeps the list it began with. */
  private change(name: string, list: Pair[]): Pair[] {
    const own = this.flag ? [...list] : list;
    this.dict.set(name, own);
    return own;
  }

  private drop(name: string, gone: (pair: Pair) => boolean): void {
    const list = this.dict.get(name);
    if (!list?.some(gone)) return;
    const rest = list.filter((p) => !gone(p));
    if (rest.length) this.dict.set(name, rest);
    else this.dict.delete(name);
  }

  private run(): void {
    const start = frame.now();
    const began = performance.now();
    const all = start - this.lastRunTime > PAUSE;
    this.lastRunTime = start;
    while (this.head < this.eVec.length) {
      const vo = this.eVec[this.head++];
      this.dealMsg(vo);
      if (!all && performance.now() - began > BUDGET) break;
    }
    if (this.head < this.eVec.length) return;
    this.eVec = [];
    this.head = 0;
  }

  private dealMsg(vo: MessageVo): void {
    const { type, param } = vo;
    this.m_TempDict.delete(type!);
    const list = this.dict.get(type!);
    if (list) {
      this.flag++;
      for (const { callback, owner } of list) guard(() => callback.apply(owner, param!));
      this.flag--;
    }
    vo.dispose();
    ObjectPool.push(vo);
  }
}
