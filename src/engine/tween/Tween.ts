import { frame, guard, Phase } from '../frame';
import { Ease, type EaseFunction } from './Ease';

type Values = Record<string, unknown>;

interface Step {
  duration: number;
  ease: EaseFunction;
  /** What moves, where it is not the target itself. */
  on?: object;
  to?: Values;
  call?: () => void;
}

export interface TweenOptions {
  loop?: boolean;
  /** Ends the target's other tweens first. */
  override?: boolean;
  /** Runs after every change of the target. */
  onChange?: (this: unknown) => void;
  owner?: unknown;
}

const running = new Map<object, Set<Tween>>();

/**
 * A chain of changes over time. Chains on one target run side by side. Any object can be a target, and any of its number
 * fields or accessors can be moved.
 */
export class Tween {
  private readonly steps: Step[] = [];
  private at = 0;
  private passed = 0;
  private from: Values | undefined;
  /** What a loop moves, as it was before. */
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

  /** Begins a chain of this class, or of one derived from it. */
  protected static start(Type: typeof Tween, target: object, options: TweenOptions): Tween {
    if (options.override) Tween.removeTweens(target);
    const tween = new Type(target, options);
    const all = running.get(target) ?? new Set();
    running.set(target, all.add(tween));
    return tween;
  }

  /** Ends all tweens of a target: nothing of them runs any more, not even a call that was due. */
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

  /** Moves the values from what they are when this step begins. */
  to(values: Values, duration = 0, ease: EaseFunction = Ease.linear): this {
    this.steps.push({ duration: Math.max(0, duration), ease, to: values });
    return this;
  }

  /** Moves the values of another object, as a part of this chain. */
  protected along(object: object, values: Values, duration: number): this {
    this.steps.push({ duration: Math.max(0, duration), ease: Ease.linear, on: object, to: values });
    return this;
  }

  /** Runs after every change, beside what the options say. */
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

  /** Ends this chain alone. */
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
      // The chain is a step further before anybody hears of it: whatever they do or break, it goes on from there.
      time -= left;
      this.passed = 0;
      this.from = undefined;
      this.at++;
      if (step.to) this.apply(step.to, step.on);
      if (!this.live) return;
      if (step.call) guard(step.call);
      idle = step.duration ? 0 : idle + 1;
      // A loop without any duration goes round once a frame.
      if (idle > this.steps.length) return;
    }
  }

  /** What a step moves, as it is now. */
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

  /** Begins the next round as the first one began. Rounds that were missed, in a sleeping page, are left out. */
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
