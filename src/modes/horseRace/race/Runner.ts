import type { HorseEffect, HorseStatus } from '../messages';
import { advance, DISTANCE_PER_SECOND, reachOf, type Track } from '../race';

/** Delay in ms between server and display, so that most messages arrive in time. */
export const DELAY_MILLI_TIME = 100;
/** Time in ms in which a horse glides to its server position. */
const CATCH_UP = 260;
/**
 * Limits of the speed during this correction, as a share of the normal speed. The horse never stops, jumps or runs
 * backwards.
 */
const [SLOWEST, FASTEST] = [0.4, 1.75];

const copyOf = (status: HorseStatus): HorseStatus => ({ ...status, effects: [...(status.effects ?? [])] });

/** Moves one horse between two server messages. */
export class Runner {
  status: HorseStatus = { distance: 0, speed: 0, shield: 0, effects: [] };
  /** Displayed distance. */
  distance = 0;
  /** True after the finish, while the horse runs out. */
  isFinished = false;
  /** Server time in ms to which `status` belongs. */
  private at = 0;
  private next: { time: number; status: HorseStatus } | null = null;

  start(at: number, speed: number): void {
    Object.assign(this, { at, next: null, distance: 0, isFinished: false });
    this.status = { distance: 0, speed, shield: 0, effects: [] };
  }

  /** State from the server with its time. It is applied when the display reaches that time. */
  sync(time: number, status: HorseStatus): void {
    this.next = { time, status: copyOf(status) };
  }

  get isOut(): boolean {
    return this.isFinished && this.distance >= this.finish + DISTANCE_PER_SECOND;
  }
  private finish = Number.POSITIVE_INFINITY;

  reach(track: Track): number {
    return reachOf(this.status.effects, this.at, track);
  }

  /**
   * Moves the horse to the present. `now` is the server's time, `ms` the duration of the frame. Returns the ended
   * effects.
   */
  run(ms: number, now: number, track: Track): HorseEffect[] {
    this.finish = track.totalDistance;
    const to = now - DELAY_MILLI_TIME;
    if (this.next && !this.isFinished && to >= this.next.time) {
      this.status = this.next.status;
      this.at = this.next.time;
      this.next = null;
    }
    const { ended } = advance(this.status, this.at, to, track);
    this.at = Math.max(this.at, to);
    this.follow(ms);
    if (this.distance + this.reach(track) >= track.totalDistance) this.isFinished = true;
    return ended;
  }

  private follow(ms: number): void {
    const { distance: truth, speed } = this.status;
    const gap = truth - this.distance;
    // Do not smooth the jump after a late start or a lost connection.
    if (gap > DISTANCE_PER_SECOND) {
      this.distance = truth;
      return;
    }
    const usual = speed * ms;
    const step = usual + (gap - usual) * Math.min(1, ms / CATCH_UP);
    this.distance += Math.max(SLOWEST * usual, Math.min(FASTEST * usual, step));
  }
}
