import { type Animation, reportOnce, type SkeletonEvent, type TrackEntry } from '../../engine';
import type { SkeletonAnimation } from './SkeletonAnimation';

/** Event types of a track. The values are part of the game's data, so do not change them. */
export enum TrackEvent {
  PlayStart = 0,
  PlayEnd = 1,
  LoopStart = 2,
  LoopEnd = 3,
  Interrupt = 4,
  Custom = 5,
  TrackEnd = 6,
}

export interface TrackListener {
  playStart?(): void;
  playEnd?(): void;
  loopStart?(): void;
  loopEnd?(): void;
  interrupt?(): void;
  custom?(event: SkeletonEvent): void;
}

const HANDLERS = ['playStart', 'playEnd', 'loopStart', 'loopEnd', 'interrupt', 'custom'] as const;

interface Entry {
  name: string;
  /** Number of repetitions; 0 repeats forever. */
  loops: number;
  listener: TrackListener;
}

interface Handler {
  type: TrackEvent;
  call(event?: SkeletonEvent): void;
  entry?: Entry;
  once?: boolean;
  /** For waiting callers: name of the expected event, and whether a full repetition has started since. */
  event?: string;
  wholeRun?: boolean;
}

/** A queue of animations started by one call, with repetitions and listeners. */
export class Track {
  readonly #queue: Entry[] = [];
  #handlers: Handler[] = [];
  #runs = 0;
  #disposed = false;
  #unannounced = false;
  #current: TrackEntry | undefined;

  constructor(
    readonly figure: SkeletonAnimation,
    readonly trackIndex: number,
  ) {}

  /** Queues an animation. The first one starts immediately. */
  add(name: string, loops = 1, listener: TrackListener = {}): this {
    this.#queue.push({ name, loops, listener });
    if (this.#queue.length === 1) this.#playNext();
    return this;
  }

  /** Whether it only repeats this animation, forever. */
  repeats(name: string): boolean {
    const [entry] = this.#queue;
    return this.#queue.length === 1 && entry.name === name && !entry.loops;
  }

  waitPlayEnd(): Promise<void> {
    return this.#next(TrackEvent.PlayEnd);
  }

  waitLoopStart(): Promise<void> {
    return this.#next(TrackEvent.LoopStart);
  }

  waitLoopEnd(): Promise<void> {
    return this.#next(TrackEvent.LoopEnd);
  }

  /** Resolves when the animation fires the named event, or after a full repetition without it. */
  waitNamedEvent(name: string): Promise<void> {
    return this.#next(TrackEvent.Custom, name);
  }

  waitAnimEvent(name: string): Promise<void> {
    return this.waitNamedEvent(name);
  }

  /** Resolves when the track ends: everything was played, or another track has replaced it (false). */
  async waitTrackDispose(): Promise<boolean> {
    if (!this.#disposed) await this.#next(TrackEvent.TrackEnd);
    return this.figure.isLast(this);
  }

  /** Stops without reporting an end. */
  dispose(): void {
    if (this.#disposed) return;
    this.#disposed = true;
    this.#queue.length = 0;
    if (this.#current) this.#current.listener = null;
    this.#emit(TrackEvent.TrackEnd);
  }

  #next(type: TrackEvent, event?: string): Promise<void> {
    return new Promise((resolve) => {
      this.#handlers.push({ type, event, once: true, call: () => resolve() });
    });
  }

  #emit(type: TrackEvent, event?: SkeletonEvent): void {
    this.#call((handler) => handler.type === type && (!handler.event || handler.event === event?.data.name), event);
  }

  #call(isDue: (handler: Handler) => boolean | undefined, event?: SkeletonEvent): void {
    const due = this.#handlers.filter(isDue);
    this.#handlers = this.#handlers.filter((handler) => !handler.once || !due.includes(handler));
    for (const handler of due) handler.call(event);
  }

  /** Resolves waits for events that did not occur during a full repetition. */
  #passEvents(): void {
    this.#call((handler) => handler.wholeRun);
    for (const handler of this.#handlers) if (handler.event) handler.wholeRun = true;
  }

  async #playNext(): Promise<void> {
    const entry = this.#queue[0];
    if (this.#disposed || !entry) return;
    for (const [type, name] of HANDLERS.entries())
      if (entry.listener[name]) this.#handlers.push({ type, entry, call: (event) => entry.listener[name]!(event!) });
    this.#runs = 0;
    if (!this.figure.loaded) {
      try {
        await this.figure.loadEnsure();
      } catch {}
    }
    if (this.#disposed) return;
    const animation = this.figure.skeletonData?.findAnimation(entry.name);
    if (animation) this.#run(animation);
    // Delay the start event, so that the caller can add listeners after this call returns.
    this.#unannounced = true;
    await undefined;
    this.#announce();
    if (animation || !entry.loops || this.#disposed) return;
    // End immediately if the animation does not exist. Otherwise callers would wait forever.
    if (this.figure.loaded) reportOnce(`animation ${entry.name} not exists in ${this.figure.spineFileName}`);
    this.#finish(entry);
  }

  #announce(): void {
    if (!this.#unannounced || this.#disposed) return;
    this.#unannounced = false;
    this.#emit(TrackEvent.PlayStart);
    this.#emit(TrackEvent.LoopStart);
  }

  #run(animation: Animation): void {
    const entry = this.figure.state.setAnimation(this.trackIndex, animation, false);
    entry.listener = {
      complete: () => this.#completed(entry),
      interrupt: () => {
        this.#emit(TrackEvent.Interrupt);
        this.dispose();
      },
      end: () => this.dispose(),
      event: (_entry, event) => {
        this.#announce();
        this.#emit(TrackEvent.Custom, event);
      },
    };
    this.#current = entry;
  }

  #completed(played: TrackEntry): void {
    const entry = this.#queue[0];
    if (this.#disposed || !entry) return;
    this.#announce();
    this.#emit(TrackEvent.LoopEnd);
    if (this.#disposed) return;
    if (++this.#runs === entry.loops) {
      played.listener = null;
      this.#finish(entry);
      return;
    }
    this.#passEvents();
    restart(played);
    this.#emit(TrackEvent.LoopStart);
  }

  #finish(entry: Entry): void {
    this.#emit(TrackEvent.PlayEnd);
    if (this.#disposed) return;
    this.#queue.shift();
    this.#handlers = this.#handlers.filter((handler) => handler.entry !== entry);
    if (this.#queue.length) void this.#playNext();
    else {
      this.#call((handler) => !!handler.event);
      this.dispose();
    }
  }
}

/** Plays an entry again. Adds the time by which it ended late, so that loops stay smooth. */
function restart(entry: TrackEntry): void {
  const { duration } = entry.animation!;
  entry.trackTime = duration ? (entry.trackTime - entry.animationEnd) % duration : 0;
  entry.animationLast = entry.nextAnimationLast = -1;
  entry.trackLast = entry.nextTrackLast = -1;
}
