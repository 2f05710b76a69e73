import { frame } from '../frame';
import { Ease } from '../tween/Ease';
import { Tween } from '../tween/Tween';

/** Weights for the last measured speeds, the oldest first, and for the current speed. */
const WEIGHTS = [1, 1.33, 1.66, 2];
const CURRENT_WEIGHT = 2.33;
/** The factor by which the speed changes per ms, inside and outside the range of the content. */
const FRICTION = 0.998;
const OUTSIDE_FRICTION = 0.95;
/** The speed in px/ms below which the movement stops. */
const MIN_SPEED = 0.02;
const SAMPLE_TIME = 10;

/** The owner of a `TouchScroll`. It can change the position at which the movement stops. */
export interface ThrowOwner {
  getThrowTarget?(position: number, target: number): number;
}

/** Touch scrolling on one axis: follows the finger, continues with momentum and springs back. */
export class TouchScroll {
  /** Factors for the movement during the touch and for the distance after the release; 1 is normal. */
  speed = 1;
  scrollFactor = 1;
  bounces = true;
  currentPosition = 0;
  currentScrollPos = 0;
  maxScrollPos = 0;
  protected started = false;
  protected velocity = 0;
  protected previousVelocity: number[] = [];
  protected previousTime = 0;
  protected previousPosition = 0;
  #running = false;
  /** The position to which the content moves by itself. */
  #goal = 0;

  constructor(
    protected readonly updateFunction: (scrollPosition: number) => void,
    protected readonly endFunction: () => void,
    protected readonly target: ThrowOwner,
  ) {}

  /** Whether the content is moving after a release. */
  get playing(): boolean {
    return this.#running;
  }

  /** Distance in px that the content will still move by itself. */
  get remaining(): number {
    return this.#running ? Math.abs(this.#goal - this.currentScrollPos) : 0;
  }

  /** The minimum and maximum scroll position, if `length` pixels of the content do not fit. */
  protected range(length: number): readonly [first: number, last: number] {
    return [0, length];
  }

  /** Limits a position to the range of the content. */
  within(position: number): number {
    const [first, last] = this.range(this.maxScrollPos);
    return Math.max(first, Math.min(last, position));
  }

  /** Called when a finger touches the content. */
  start(touchPoint: number): void {
    this.stop();
    this.started = true;
    this.velocity = 0;
    this.previousVelocity = [];
    this.previousTime = frame.now();
    this.previousPosition = this.currentPosition = touchPoint;
    frame.start(this.#sample, this);
  }

  #sample(now: number): undefined {
    const time = now - this.previousTime;
    if (time < SAMPLE_TIME) return;
    if (this.previousVelocity.length >= WEIGHTS.length) this.previousVelocity.shift();
    this.previousVelocity.push(this.velocity);
    this.velocity = (this.currentPosition - this.previousPosition) / time;
    this.previousTime = now;
    this.previousPosition = this.currentPosition;
  }

  /** Called when the finger moves. Beyond the ends, the content moves only half as far as the finger. */
  update(touchPoint: number, maxScrollValue: number, scrollValue: number): void {
    const distance = (this.currentPosition - touchPoint) * this.speed;
    this.currentPosition = touchPoint;
    this.maxScrollPos = maxScrollValue;
    let next = scrollValue + distance;
    if (next !== this.within(next)) next = this.bounces ? next - distance / 2 : this.within(next);
    this.currentScrollPos = next;
    this.updateFunction.call(this.target, next);
  }

  /** Called when the finger is lifted. Continues the movement, or returns the content to its range. */
  finish(currentScrollPos: number, maxScrollPos: number): void {
    this.#endDrag();
    this.currentScrollPos = currentScrollPos;
    this.maxScrollPos = maxScrollPos;
    let [target, duration] = this.#throw(this.#throwSpeed());
    target = this.target.getThrowTarget?.(currentScrollPos, target) ?? target;
    if (!this.bounces) target = this.within(target);
    if (duration > 0 || target !== currentScrollPos) this.throwTo(target, duration || undefined);
    else this.#settle();
  }

  #throwSpeed(): number {
    let sum = this.velocity * CURRENT_WEIGHT;
    let weight = CURRENT_WEIGHT;
    for (const [i, velocity] of this.previousVelocity.entries()) {
      sum += velocity * WEIGHTS[i];
      weight += WEIGHTS[i];
    }
    return sum / weight;
  }

  #throw(speed: number): [target: number, duration: number] {
    const from = this.currentScrollPos;
    if (Math.abs(speed) <= MIN_SPEED) return [from, 0];
    const way = ((Math.abs(speed) - MIN_SPEED) / -Math.log(FRICTION)) * 2 * this.scrollFactor * Math.sign(speed);
    if (from - way === this.within(from - way))
      return [from - way, Math.log(MIN_SPEED / Math.abs(speed)) / Math.log(FRICTION)];
    // The content would move beyond its end: it is slowed down much more there.
    let target = from;
    let duration = 0;
    for (let left = speed; Math.abs(left) > MIN_SPEED; duration++) {
      target -= left;
      left *= target === this.within(target) ? FRICTION : FRICTION * OUTSIDE_FRICTION;
    }
    return [target, duration];
  }

  /** Moves the content to a position, then back into its range if necessary. */
  throwTo(position: number, duration = 500): void {
    Tween.removeTweens(this);
    this.#running = true;
    this.#goal = position;
    Tween.get(this, { onChange: () => this.updateFunction.call(this.target, this.currentScrollPos) })
      .to({ currentScrollPos: position }, duration, Ease.cubicOut)
      .call(this.#settle, this);
  }

  #settle(): void {
    const home = this.within(this.currentScrollPos);
    if (home !== this.currentScrollPos) {
      this.throwTo(home, 300);
      return;
    }
    this.#running = false;
    this.endFunction.call(this.target);
  }

  #endDrag(): void {
    this.started = false;
    frame.stop(this.#sample, this);
  }

  /** Stops all movement. */
  stop(): void {
    this.#endDrag();
    this.#running = false;
    Tween.removeTweens(this);
  }
}
