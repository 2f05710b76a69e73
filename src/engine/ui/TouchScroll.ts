import { frame } from '../frame';
import { Ease } from '../tween/Ease';
import { Tween } from '../tween/Tween';

/** Speeds of the last movements; the newest counts most. */
const WEIGHTS = [1, 1.33, 1.66, 2];
const CURRENT_WEIGHT = 2.33;
const FRICTION = 0.998;
const OUTSIDE_FRICTION = 0.95;
/** Slower than this, in pixels a ms, nothing moves any more. */
const MIN_SPEED = 0.02;

/** One axis of a finger's drag: where the content is, how fast it is thrown, and how it comes to rest. */
export class TouchScroll {
  /** Decides where a throw ends; it gets the position and the end that was worked out. */
  throwTo: ((position: number, target: number) => number) | undefined;
  scrollPosition = 0;
  #last = 0;
  #lastTime = 0;
  #velocity = 0;
  #velocities: number[] = [];
  #running = false;

  constructor(
    private readonly updateFunction: (scrollPosition: number) => void,
    private readonly endFunction: () => void,
    readonly target: unknown,
  ) {}

  get playing(): boolean {
    return this.#running;
  }

  start(touchPoint: number): void {
    this.stop();
    this.#last = touchPoint;
    this.#lastTime = frame.now();
    this.#velocity = 0;
    this.#velocities = [];
  }

  /** The finger has moved: the content follows, past its ends only half as far. */
  update(touchPoint: number, maxScrollValue: number, scrollValue: number, bounces: boolean): void {
    const now = frame.now();
    const time = now - this.#lastTime;
    const distance = touchPoint - this.#last;
    if (time > 10) {
      if (this.#velocities.length >= WEIGHTS.length) this.#velocities.shift();
      this.#velocities.push(this.#velocity);
      this.#velocity = distance / time;
      this.#lastTime = now;
    }
    this.#last = touchPoint;
    let next = scrollValue - distance;
    if (next < 0) next = bounces ? scrollValue - distance * (scrollValue < 0 ? 0.5 : 1) : 0;
    if (next > maxScrollValue)
      next = bounces ? scrollValue - distance * (scrollValue > maxScrollValue ? 0.5 : 1) : maxScrollValue;
    this.scrollPosition = next;
    this.updateFunction(next);
  }

  /** The finger is gone: throws the content on or brings it back. False when it rests. */
  finish(position: number, maxScrollPos: number, throwSpeed: number, bounces: boolean): boolean {
    let sum = this.#velocity * CURRENT_WEIGHT;
    let weight = CURRENT_WEIGHT;
    for (const [i, v] of this.#velocities.entries()) {
      sum += v * WEIGHTS[i];
      weight += WEIGHTS[i];
    }
    const rested = frame.now() - this.#lastTime > 100;
    const speed = rested ? 0 : (sum / weight) * throwSpeed;
    let target = position;
    let duration = 0;
    if (Math.abs(speed) > MIN_SPEED) {
      duration = Math.log(MIN_SPEED / Math.abs(speed)) / Math.log(FRICTION);
      target = position - (speed * (FRICTION ** duration - 1)) / Math.log(FRICTION);
      if (target < 0 || target > maxScrollPos) {
        const edge = target < 0 ? 0 : maxScrollPos;
        const over = Math.min(60, Math.abs(target - edge) * (1 - OUTSIDE_FRICTION));
        const outside = target < 0 ? -over : edge + over;
        duration = Math.min(duration, 500);
        target = bounces ? outside : edge;
      }
    }
    if (this.throwTo) target = this.throwTo(position, target);
    const home = Math.max(0, Math.min(maxScrollPos, target));
    if (position === target && position === home) return false;
    this.#run(position, target, home, Math.max(duration, 150));
    return true;
  }

  #run(position: number, target: number, home: number, duration: number): void {
    this.#running = true;
    this.scrollPosition = position;
    const tween = Tween.get(this, { onChange: () => this.updateFunction(this.scrollPosition) });
    if (target !== position) tween.to({ scrollPosition: target }, duration, Ease.quartOut);
    if (home !== target) tween.to({ scrollPosition: home }, 300, Ease.sineOut);
    tween.call(() => {
      this.#running = false;
      this.endFunction();
    });
  }

  stop(): void {
    this.#running = false;
    Tween.removeTweens(this);
  }
}
