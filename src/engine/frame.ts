/** Called once a frame with the engine clock in ms. What it answers does not matter: what has changed is drawn. */
export type Tick = (this: unknown, now: number) => unknown;

/** Where a listener stands in a frame. The phases run in this order, whatever the order of registration. */
export enum Phase {
  /** Timers, the bus, running fights. */
  Tick = 0,
  Tween = 1,
  Layout = 2,
  Draw = 3,
}

/** A frame that nobody sees takes so many ms at most. */
const UNSEEN_STEP = 1000 / 30;
/** Who has been away longer than this, in ms, does not play all of it again. */
const MOST_CAUGHT_UP = 2000;

interface Listener {
  fn: Tick;
  owner: unknown;
  /** It came while the others were running, and starts with the next frame. */
  waits: boolean;
}

/** The listeners of one phase, in the order in which they came. They may start and stop each other while they run. */
class Listeners {
  private readonly order = new Set<Listener>();
  private readonly byOwner = new Map<unknown, Map<Tick, Listener>>();
  private running = false;

  get count(): number {
    return this.order.size;
  }

  add(fn: Tick, owner: unknown): void {
    const own = this.byOwner.get(owner) ?? new Map<Tick, Listener>();
    if (own.has(fn)) return;
    const listener = { fn, owner, waits: this.running };
    this.byOwner.set(owner, own.set(fn, listener));
    this.order.add(listener);
  }

  remove(fn: Tick, owner: unknown): void {
    const own = this.byOwner.get(owner);
    const listener = own?.get(fn);
    if (!own || !listener) return;
    this.order.delete(listener);
    own.delete(fn);
    if (!own.size) this.byOwner.delete(owner);
  }

  run(now: number): void {
    this.running = true;
    for (const listener of this.order) {
      if (listener.waits) listener.waits = false;
      else
        try {
          listener.fn.call(listener.owner, now);
        } catch (error) {
          console.error(error);
        }
    }
    this.running = false;
  }
}

/**
 * The one time source and the one frame order. `now()` counts milliseconds since the engine started and never runs
 * back. A page drives it from its animation frames, a test by hand with `advance`.
 */
export class Frame {
  frameRate = 60;
  private time = 0;
  private readonly phases = [new Listeners(), new Listeners(), new Listeners(), new Listeners()];
  private once: { fn: () => void; owner: unknown }[] = [];

  now(): number {
    return this.time;
  }

  /** Adds a listener; the same pair again changes nothing. */
  start(fn: Tick, owner: unknown = undefined, phase = Phase.Tick): void {
    this.phases[phase].add(fn, owner);
  }

  stop(fn: Tick, owner: unknown = undefined, phase = Phase.Tick): void {
    this.phases[phase].remove(fn, owner);
  }

  /** How many listen in all. */
  get listenerCount(): number {
    return this.phases.reduce((sum, phase) => sum + phase.count, 0);
  }

  /** Runs `fn` once in the next frame, when layout has given final sizes and nothing is drawn yet; on a still screen too. */
  afterRender(fn: () => void, owner: unknown = undefined): void {
    this.once.push({ fn, owner });
  }

  cancelAfterRender(owner: unknown): void {
    this.once = this.once.filter((e) => e.owner !== owner);
  }

  /** One frame at the given time; nothing is drawn in one that nobody sees. */
  run(now: number, seen = true): void {
    this.time = Math.max(this.time, now);
    this.phases[Phase.Tick].run(this.time);
    this.phases[Phase.Tween].run(this.time);
    this.phases[Phase.Layout].run(this.time);
    if (this.runOnce()) this.phases[Phase.Layout].run(this.time);
    if (seen) this.phases[Phase.Draw].run(this.time);
  }

  /** Plays `ms` milliseconds in frames of `step` ms. */
  advance(ms: number, step = 1000 / this.frameRate): void {
    const end = this.time + ms;
    while (this.time + step < end - 1e-6) this.run(this.time + step);
    this.run(end);
  }

  /** Plays the time until now in short frames that nobody sees, since many things take no longer step at once. */
  catchUp(now: number): void {
    this.time = Math.max(this.time, now - MOST_CAUGHT_UP);
    while (this.time + UNSEEN_STEP < now) this.run(this.time + UNSEEN_STEP, false);
    this.run(now, false);
  }

  private runOnce(): boolean {
    const due = this.once;
    this.once = [];
    for (const { fn, owner } of due) guard(() => fn.call(owner));
    return due.length > 0;
  }
}

/** One failing listener does not stop the others. */
export function guard(run: () => void): void {
  try {
    run();
  } catch (error) {
    console.error(error);
  }
}

export const frame = new Frame();
