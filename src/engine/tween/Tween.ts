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

const running = new Map<object, Set<Tween>>();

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
    protected readonly target: object,
    private readonly options: TweenOptions,
  ) {}

  static get(target: object, options: TweenOptions = {}): Tween {
    return Tween.start(Tween, target, options);
  }

  /** Creates a tween of this class or a subclass and starts it. */
  protected static start(Type: typeof Tween, target: object, options: TweenOptions): Tween {
    if (options.override) Tween.removeTweens(target);
    const tween = new Type(target, options);
    const all = running.get(target) ?? new Set();
    running.set(target, all.add(tween));
    return tween;
  }

  /** Ends all tweens of a target. Callbacks that are due are not called any more. */
  static removeTweens(target: object): void {
    for (const tween of running.get(target) ?? []) tween.live = false;
    running.delete(target);
  }

  static hasTweens(target: object): boolean {
    return running.has(target);
  }

  static pauseTweens(target: object): void {
    for (const tween of running.get(target) ?? []) tween.paused = true;
  }

  static resumeTweens(target: object): void {
    for (const tween of running.get(target) ?? []) tween.paused = false;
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

  set(values: Values): this {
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
    const all = running.get(this.target);
    all?.delete(this);
    if (all?.size === 0) running.delete(this.target);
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
