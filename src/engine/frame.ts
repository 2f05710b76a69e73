/** Called once per frame with the engine time in ms. The return value is ignored. */
export type Tick = (this: unknown, now: number) => unknown;

/** The phases of a frame. Listeners run in this order, independent of the order of registration. */
export enum Phase {
  /** For timers, messages and running fights. */
  Tick = 0,
  Tween = 1,
  Layout = 2,
  Draw = 3,
}

/** The longest step in ms of a frame that is not drawn. */
const UNSEEN_STEP = 1000 / 30;
/** The longest time in ms that is simulated after the page was inactive. */
const MOST_CAUGHT_UP = 2000;
/** The longest `step` in ms. */
const LONGEST_STEP = 100;

interface Listener {
  fn: Tick;
  owner: unknown;
  /** True if the listener was added during the current frame. It starts with the next one. */
  waits: boolean;
}

/** The listeners of one phase, in order of registration. They may start and stop each other while they run. */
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
 * The clock and frame loop of the engine. `now()` returns the ms since the engine started and never decreases. A page runs the frames with
 * its animation frames, a test with `advance`.
 */
export class Frame {
  frameRate = 60;
  /** Time in ms by which the frames are ahead of the page's timer. */
  skipped = 0;
  /** Time in ms since the previous frame, at most 100. Everything that moves advances by it, so that nothing jumps after a pause. */
  step = 0;
  /** False in a frame that is not drawn. The player cannot steer in it, so running games stand still. */
  isSeen = true;
  private time = 0;
  private isUpdating = false;
  private readonly phases = [new Listeners(), new Listeners(), new Listeners(), new Listeners()];
  private once: { fn: () => void; owner: unknown }[] = [];

  now(): number {
    return this.time;
  }

  /** Adds a listener. Adding the same function and owner twice has no effect. */
  start(fn: Tick, owner: unknown = undefined, phase = Phase.Tick): void {
    this.phases[phase].add(fn, owner);
  }

  stop(fn: Tick, owner: unknown = undefined, phase = Phase.Tick): void {
    this.phases[phase].remove(fn, owner);
  }

  /** The number of listeners in all phases. */
  get listenerCount(): number {
    return this.phases.reduce((sum, phase) => sum + phase.count, 0);
  }

  /** Runs `fn` once in the next frame, after the layout and before drawing. Also works if nothing on the screen changes. */
  afterRender(fn: () => void, owner: unknown = undefined): void {
    this.once.push({ fn, owner });
  }

  cancelAfterRender(owner: unknown): void {
    this.once = this.once.filter((e) => e.owner !== owner);
  }

  /** Runs one frame at the given time. Nothing is drawn if `seen` is false. */
  run(now: number, seen = true): void {
    this.step = Math.min(LONGEST_STEP, Math.max(0, now - this.time));
    this.isSeen = seen;
    this.time = Math.max(this.time, now);
    this.update();
    if (seen) this.phases[Phase.Draw].run(this.time);
  }

  /** Brings the screen up to date before an input, without moving or drawing anything. Has no effect within a frame. */
  refresh(): void {
    if (this.isUpdating) return;
    this.step = 0;
    this.update();
  }

  private update(): void {
    this.isUpdating = true;
    this.phases[Phase.Tick].run(this.time);
    this.phases[Phase.Tween].run(this.time);
    this.phases[Phase.Layout].run(this.time);
    if (this.runOnce()) this.phases[Phase.Layout].run(this.time);
    this.isUpdating = false;
  }

  /** Runs frames for `ms` milliseconds, one for every `step` ms. */
  advance(ms: number, step = 1000 / this.frameRate): void {
    const end = this.time + ms;
    while (this.time + step < end - 1e-6) this.run(this.time + step);
    this.run(end);
  }

  /** Simulates the time until `now` in short frames without drawing, because many listeners cannot handle one long step. */
  catchUp(now: number): void {
    this.time = Math.max(this.time, now - MOST_CAUGHT_UP);
    while (this.time + UNSEEN_STEP < now - 1e-6) this.run(this.time + UNSEEN_STEP, false);
    this.run(now, false);
  }

  /** Moves the clock forward, after a time in which the page's timer stood still. */
  skip(ms: number): void {
    this.skipped += ms;
    this.catchUp(this.time + ms);
  }

  private runOnce(): boolean {
    const due = this.once;
    this.once = [];
    for (const { fn, owner } of due) guard(() => fn.call(owner));
    return due.length > 0;
  }
}

/** Runs a function and logs its error, so that one failing listener does not stop the others. */
export function guard(run: () => void): void {
  try {
    run();
  } catch (error) {
    console.error(error);
  }
}

export const frame = new Frame();
