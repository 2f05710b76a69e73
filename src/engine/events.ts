import { guard } from './frame';

// biome-ignore lint/suspicious/noExplicitAny: a listener names the event class that it expects
export type Listener = (event: any) => void;

/** An event of a dispatcher. `target` is the object that sent it, `currentTarget` the object whose listener is being called. */
export class Event {
  static readonly ADDED = 'added';
  static readonly REMOVED = 'removed';
  static readonly ADDED_TO_STAGE = 'addedToStage';
  static readonly REMOVED_FROM_STAGE = 'removedFromStage';
  static readonly RESIZE = 'resize';
  static readonly MOVED = 'moved';
  static readonly CHANGE = 'change';
  static readonly COMPLETE = 'complete';
  static readonly FOCUS_IN = 'focusIn';
  static readonly FOCUS_OUT = 'focusOut';

  target!: EventDispatcher;
  currentTarget!: EventDispatcher;
  /** 1: on the way from the stage to the target, 2: at the target, 3: on the way back to the stage. */
  phase = 2;
  prevented = false;
  stopped = false;
  stoppedNow = false;

  constructor(
    readonly type: string,
    readonly bubbles = false,
    readonly cancelable = false,
    // biome-ignore lint/suspicious/noExplicitAny: whatever the sender wants to tell
    public data?: any,
  ) {}

  /** Stops the event after the listeners of the current object. */
  stopPropagation(): void {
    this.stopped = true;
  }

  /** Stops the event at once, without calling the remaining listeners of the current object. */
  stopImmediatePropagation(): void {
    this.stopped = true;
    this.stoppedNow = true;
  }

  preventDefault(): void {
    if (this.cancelable) this.prevented = true;
  }
}

interface Record {
  fn: Listener;
  owner: unknown;
  capture: boolean;
  priority: number;
  once: boolean;
  live: boolean;
}

let nextHash = 1;

/** Manages event listeners. A listener is identified by its type, function, owner and phase. */
export class EventDispatcher {
  /** A unique id. Objects created later have higher ids. */
  readonly hashCode = nextHash++;
  #records?: Map<string, Record[]>;

  addEventListener(type: string, fn: Listener, owner?: unknown, capture = false, priority = 0): void {
    this.#listen(type, fn, owner, capture, priority, false);
  }

  once(type: string, fn: Listener, owner?: unknown, capture = false, priority = 0): void {
    this.#listen(type, fn, owner, capture, priority, true);
  }

  removeEventListener(type: string, fn: Listener, owner?: unknown, capture = false): void {
    const list = this.#records?.get(type);
    const record = list?.find((r) => r.fn === fn && r.owner === owner && r.capture === capture);
    if (!list || !record) return;
    record.live = false;
    const rest = list.filter((r) => r !== record);
    if (rest.length) this.#records!.set(type, rest);
    else this.#records!.delete(type);
  }

  hasEventListener(type: string): boolean {
    return !!this.#records?.has(type);
  }

  /** Number of listeners that react to an event. Those with a negative priority only observe and are not counted. */
  countListeners(type: string): number {
    return this.#records?.get(type)?.filter(({ priority }) => priority >= 0).length ?? 0;
  }

  /** Sends an event to this object and, if it bubbles, to its ancestors. Returns false if a listener called `preventDefault`. */
  dispatchEvent(event: Event): boolean {
    event.target = this;
    event.phase = 2;
    this.notify(event);
    return !event.prevented;
  }

  dispatchEventWith(type: string, bubbles = false, data?: unknown, cancelable = false): boolean {
    return this.dispatchEvent(new Event(type, bubbles, cancelable, data));
  }

  /** Calls only the listeners of this object. */
  notify(event: Event): void {
    const list = this.#records?.get(event.type);
    if (!list) return;
    event.currentTarget = this;
    for (const record of list) {
      if (!record.live || (record.capture ? event.phase === 3 : event.phase === 1)) continue;
      if (record.once) this.removeEventListener(event.type, record.fn, record.owner, record.capture);
      guard(() => record.fn.call(record.owner, event));
      if (event.stoppedNow) return;
    }
  }

  #listen(type: string, fn: Listener, owner: unknown, capture: boolean, priority: number, once: boolean): void {
    this.#records ??= new Map();
    const list = this.#records.get(type) ?? [];
    if (list.some((r) => r.fn === fn && r.owner === owner && r.capture === capture)) return;
    const after = list.findIndex((r) => r.priority < priority);
    const at = after < 0 ? list.length : after;
    this.#records.set(type, [
      ...list.slice(0, at),
      { fn, owner, capture, priority, once, live: true },
      ...list.slice(at),
    ]);
  }
}
