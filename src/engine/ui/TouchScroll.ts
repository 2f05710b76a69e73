import { frame } from '../frame';
import { Ease } from '../tween/Ease';
import { Tween } from '../tween/Tween';

/** Speeds of the last moments count by these weights, the oldest first; the newest speed counts most. */
const WEIGHTS = [1, 1.33, 1.66, 2];
const CURRENT_WEIGHT = 2.33;
/** What is left of the speed after each ms, and beyond the ends of the content. */
const FRICTION = 0.998;
const OUTSIDE_FRICTION = 0.95;
/** Slower than this, in pixels a ms, nothing moves any more. */
const MIN_SPEED = 0.02;
const SAMPLE_TIME = 10;

/** Whom a touch scroll belongs to. It may have a word in where a throw ends. */
export interface ThrowOwner {
  getThrowTarget?(position: number, target: number): number;
}

/** One axis of a finger's drag: where the content is, how fast it is thrown, and how it comes to rest. */
export class TouchScroll {
  /** How far the content follows the finger, and how far a throw goes; 1 is natural. */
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

  constructor(
    protected readonly updateFunction: (scrollPosition: number) => void,
    protected readonly endFunction: () => void,
    protected readonly target: ThrowOwner,
  ) {}

  /** Whether a throw, or the way back from it, is playing. */
  get playing(): boolean {
    return this.#running;
  }

  /** The first and the last position at which the content rests, when `length` pixels of it do not fit. */
  protected range(length: number): readonly [first: number, last: number] {
    return [0, length];
  }

  /** The nearest position at which the content rests. */
  within(position: number): number {
    const [first, last] = this.range(this.maxScrollPos);
    return Math.max(first, Math.min(last, position));
  }

  /** A finger takes hold. */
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

  /** The finger has moved: the content follows it, beyond its ends only half as far. */
  update(touchPoint: number, maxScrollValue: number, scrollValue: number): void {
    const distance = (this.currentPosition - touchPoint) * this.speed;
    this.currentPosition = touchPoint;
    this.maxScrollPos = maxScrollValue;
    let next = scrollValue + distance;
    if (next !== this.within(next)) next = this.bounces ? next - distance / 2 : this.within(next);
    this.currentScrollPos = next;
    this.updateFunction.call(this.target, next);
  }

  /** The finger is gone: throws the content on, or brings it back. */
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
    // It would leave the content: there it is slowed down much more.
    let target = from;
    let duration = 0;
    for (let left = speed; Math.abs(left) > MIN_SPEED; duration++) {
      target -= left;
      left *= target === this.within(target) ? FRICTION : FRICTION * OUTSIDE_FRICTION;
    }
    return [target, duration];
  }

  /** Moves the content to a position, and from there back to where it can rest. */
  throwTo(position: number, duration = 500): void {
    Tween.removeTweens(this);
    this.#running = true;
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

  /** Holds the content where it is. */
  stop(): void {
    this.#endDrag();
    this.#running = false;
    Tween.removeTweens(this);
  }
}
