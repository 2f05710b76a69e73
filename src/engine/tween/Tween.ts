import { frame, guard, Phase } from '../frame';
import { Ease, type EaseFunction } from './Ease';

type Values = Record<string, unknown>;

interface Step {
  duration: number;
  ease: EaseFunction;
  /** The object whose values change, if it is not the target. */
  on?: object;
  to?: Values;
  call?: () => void;
}

export interface TweenOptions {
  loop?: boolean;
  /** If true, other tweens of the target are ended first. */
  override?: boolean;
  /** Called after every change of the values. */
  onChange?: (this: unknown) => void;
  owner?: unknown;
}

type Tweens = Set<Tween>;
type TweenMap = Map<object, Tweens> | WeakMap<object, Tweens>;
const running = new Map<object, Tweens>();
/** Loops of display objects outside the stage. They continue when the object returns, and are forgotten together with it. */
const resting = new WeakMap<object, Tweens>();

const add = (place: TweenMap, tween: Tween): void => {
  place.set(tween.target, (place.get(tween.target) ?? new Set()).add(tween));
};
const tweensOf = (target: object): Tween[] => [...(running.get(target) ?? []), ...(resting.get(target) ?? [])];
const isOffStage = (target: object): boolean => 'stage' in target && !target.stage;

/**
 * A sequence of value changes over time. Several tweens of one target run in parallel. Number fields and accessors of any object can be
 * changed.
 */
export class Tween {
  private readonly steps: Step[] = [];
  private at = 0;
  private passed = 0;
  private from: Values | undefined;
  /** The initial values of a loop, by object. */
  private readonly starts = new Map<object, Values>();
  private live = true;
  private paused = false;
  private last = frame.now();
  private readonly watchers: (() => void)[] = [];

  constructor(
    readonly target: object,
    private readonly options: TweenOptions,
  ) {}

  static get(target: object, options: TweenOptions = {}): Tween {
    return Tween.start(Tween, target, options);
  }

  /** Creates a tween of this class or a subclass and starts it. */
  protected static start(Type: typeof Tween, target: object, options: TweenOptions): Tween {
    if (options.override) Tween.removeTweens(target);
    const tween = new Type(target, options);
    add(options.loop && isOffStage(target) ? resting : running, tween);
    return tween;
  }

  /** Called when a display object has left the stage: interrupts its loops. */
  static rest(target: object): void {
    for (const tween of running.get(target) ?? [])
      if (tween.options.loop) {
        tween.leave(running);
        add(resting, tween);
      }
  }

  /** Called when a display object enters the stage: continues its loops. */
  static wake(target: object): void {
    const loops = resting.get(target);
    if (!loops) return;
    resting.delete(target);
    for (const tween of loops) {
      tween.last = frame.now();
      add(running, tween);
    }
  }

  /** Ends all tweens of a target. Callbacks that are due are not called any more. */
  static removeTweens(target: object): void {
    for (const tween of tweensOf(target)) tween.live = false;
    running.delete(target);
    resting.delete(target);
  }

  static hasTweens(target: object): boolean {
    return running.has(target) || resting.has(target);
  }

  /** The value of a property after all running tweens; undefined if none of them changes it. Ignores loops. */
  static endOf(target: object, property: string): unknown {
    const steps = tweensOf(target).flatMap((tween) => (tween.options.loop ? [] : tween.steps));
    return steps.findLast(({ to, on }) => to && !on && property in to)?.to?.[property];
  }

  static pauseTweens(target: object): void {
    for (const tween of tweensOf(target)) tween.paused = true;
  }

  static resumeTweens(target: object): void {
    for (const tween of tweensOf(target)) tween.paused = false;
  }

  static removeAllTweens(): void {
    for (const target of [...running.keys()]) Tween.removeTweens(target);
  }

  /** Changes values from their current state to `values`. */
  to(values: Values, duration = 0, ease: EaseFunction = Ease.linear): this {
    this.steps.push({ duration: Math.max(0, duration), ease, to: values });
    return this;
  }

  /** Changes the values of another object as a step of this tween. */
  protected along(object: object, values: Values, duration: number): this {
    this.steps.push({ duration: Math.max(0, duration), ease: Ease.linear, on: object, to: values });
    return this;
  }

  /** Adds a function that is called after every change, in addition to the one in the options. */
  protected onChange(fn: () => void): void {
    this.watchers.push(fn);
  }

  wait(duration: number): this {
    this.steps.push({ duration: Math.max(0, duration), ease: Ease.linear });
    return this;
  }

  /** Sets values without a movement. As the first step, it sets them at once, so that the old state is not drawn for another frame. */
  set(values: Values): this {
    if (!this.steps.length && !this.options.loop) Object.assign(this.target, values);
    return this.to(values);
  }

  // biome-ignore lint/suspicious/noExplicitAny: any function with its arguments
  call(fn: (...args: any[]) => void, owner?: unknown, args: readonly unknown[] = []): this {
    this.steps.push({ duration: 0, ease: Ease.linear, call: () => fn.apply(owner, [...args]) });
    return this;
  }

  /** Ends only this tween. */
  stop(): void {
    this.live = false;
    this.leave(running);
    this.leave(resting);
  }

  private leave(place: TweenMap): void {
    const all = place.get(this.target);
    all?.delete(this);
    if (all?.size === 0) place.delete(this.target);
  }

  get playing(): boolean {
    return this.live;
  }

  static advance(now: number): undefined {
    for (const all of [...running.values()]) for (const tween of [...all]) guard(() => tween.run(now));
  }

  private run(now: number): void {
    let time = now - this.last;
    this.last = now;
    if (this.paused) return;
    let idle = 0;
    while (this.live) {
      const step = this.steps[this.at];
      if (!step) {
        if (!this.options.loop || !this.steps.length) {
          this.stop();
          return;
        }
        time = this.rewind(time);
        continue;
      }
      this.from ??= this.begin(step);
      const left = step.duration - this.passed;
      if (time < left) {
        this.passed += time;
        this.move(step, this.from, step.ease(this.passed / step.duration));
        return;
      }
      // Update the state before calling any callback: the tween continues correctly, whatever the callbacks do.
      time -= left;
      this.passed = 0;
      this.from = undefined;
      this.at++;
      if (step.to) this.apply(step.to, step.on);
      if (!this.live) return;
      if (step.call) guard(step.call);
      idle = step.duration ? 0 : idle + 1;
      // A loop without any duration runs once per frame.
      if (idle > this.steps.length) return;
    }
  }

  /** Starts a step and returns the current values that it will change. */
  private begin({ to, on = this.target }: Step): Values {
    const from: Values = {};
    for (const key in to) from[key] = (on as Values)[key];
    if (this.options.loop && to) this.starts.set(on, { ...from, ...this.starts.get(on) });
    return from;
  }

  private move({ to, on = this.target }: Step, from: Values, way: number): void {
    if (!to) return;
    for (const key in from) {
      const end = to[key];
      if (typeof end !== 'number') continue;
      const start = Number(from[key]);
      (on as Values)[key] = Number.isNaN(start) ? end : start + (end - start) * way;
    }
    this.changed();
  }

  private apply(values: Values, on = this.target): void {
    Object.assign(on, values);
    this.changed();
  }

  /** Starts the next repetition with the initial values. Repetitions missed while the page was inactive are skipped. */
  private rewind(time: number): number {
    this.at = 0;
    for (const [on, values] of this.starts) this.apply(values, on);
    const round = this.steps.reduce((sum, step) => sum + step.duration, 0);
    return round ? time % round : time;
  }

  private changed(): void {
    this.options.onChange?.call(this.options.owner);
    for (const fn of this.watchers) fn();
  }
}

frame.start(Tween.advance, undefined, Phase.Tween);
