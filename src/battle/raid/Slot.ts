import { guard } from '../../engine';
import type { Raid } from './Raid';

/** After a pause the first step is no longer than this. */
const LONGEST_STEP = 40;

/** One place for a scene: a new one takes over at the beginning of a step. */
export class Slot<T extends Raid> {
  /** The newest scene, which may still be waiting. */
  latest: T | undefined;
  private current: T | undefined;
  private next: T | undefined;
  private last = 0;

  enter(raid: T): void {
    this.next = this.latest = raid;
  }

  clear(): void {
    const raid = this.latest;
    this.latest = this.current = this.next = undefined;
    if (!raid) return;
    raid.mIsExit = true;
    raid.OnExit();
  }

  step(now: number): void {
    const elapsed = Math.min(now - this.last, LONGEST_STEP);
    this.last = now;
    const { next } = this;
    if (next) {
      this.next = undefined;
      this.leave();
      this.current = next;
      next.mIsExit = false;
      guard(() => next.OnEnter());
    }
    guard(() => this.current?.DoUpdate(elapsed));
  }

  private leave(): void {
    const { current } = this;
    if (!current) return;
    current.mIsExit = true;
    guard(() => current.OnExit());
  }
}
