/** Called once a frame with the engine clock in ms; true asks for drawing at once. */
export type Tick = (this: unknown, now: number) => boolean | undefined;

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

interface Entry {
  fn: Tick;
  owner: unknown;
  live: boolean;
}

/**
 * The one time source and the one frame order. `now()` counts milliseconds since the engine started and never runs
 * back. A page drives it from its animation frames, a test by hand with `advance`.
 */
export class Frame {
  frameRate = 60;
  private time = 0;
  private entries: Entry[][] = [[], [], [], []];
  private once: { fn: () => void; owner: unknown }[] = [];

  now(): number {
    return this.time;
  }

  /** Adds a listener; the same pair again changes nothing. */
  start(fn: Tick, owner: unknown = undefined, phase = Phase.Tick): void {
    const list = this.entries[phase];
    if (list.some((e) => e.fn === fn && e.owner === owner)) return;
    this.entries[phase] = [...list, { fn, owner, live: true }];
  }

  stop(fn: Tick, owner: unknown = undefined, phase = Phase.Tick): void {
    const entry = this.entries[phase].find((e) => e.fn === fn && e.owner === owner);
    if (!entry) return;
    entry.live = false;
    this.entries[phase] = this.entries[phase].filter((e) => e !== entry);
  }

  /** Runs `fn` once in the next frame, when layout has given final sizes and nothing is drawn yet; on a still screen too. */
  afterRender(fn: () => void, owner: unknown = undefined): void {
    this.once.push({ fn, owner });
  }

  cancelAfterRender(owner: unknown): void {
    this.once = this.once.filter((e) => e.owner !== owner);
  }

  /**
   * One frame at the given time; nothing is drawn in one that nobody sees. Listeners may start and stop each other while it
   * runs.
   */
  run(now: number, seen = true): void {
    this.time = Math.max(this.time, now);
    this.runPhase(Phase.Tick);
    this.runPhase(Phase.Tween);
    this.runPhase(Phase.Layout);
    if (this.runOnce()) this.runPhase(Phase.Layout);
    if (seen) this.runPhase(Phase.Draw);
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

  private runPhase(phase: Phase): void {
    for (const entry of this.entries[phase]) if (entry.live) guard(() => entry.fn.call(entry.owner, this.time));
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
