import { EffectType } from '../consts';
import type { HorseEffect, HorseStatus } from '../messages';
import { advance, DISTANCE_PER_SECOND, type Track } from '../race';

/** Delay in ms between server and display, so that most messages arrive in time. */
export const DELAY_MILLI_TIME = 100;
/** Time in ms in which a horse glides to its server position. */
const CATCH_UP = 260;
/**
 * Limits of the speed during this correction, as a share of the normal speed. The horse never stops, jumps or runs
 * backwards.
 */
const [SLOWEST, FASTEST] = [0.4, 1.75];

const standing = (): HorseStatus => ({ distance: 0, speed: 0, shield: 0, effects: [] });

/** Moves one horse between two server messages. */
export class Runner {
  status = standing();
  /** Displayed distance. */
  distance = 0;
  /** True after the finish, while the horse runs out. */
  isFinished = false;
  /** Server time in ms until which the tongue is out. */
  tongueUntil = 0;
  /** Server time in ms to which `status` belongs. */
  private at = 0;
  private next: { time: number; status: HorseStatus } | null = null;

  start(at: number, speed: number): void {
    Object.assign(this, { at, next: null, distance: 0, isFinished: false, tongueUntil: 0 });
    this.status = { ...standing(), speed };
  }

  /** State from the server with its time. It is applied when the display reaches that time. */
  sync(time: number, status: HorseStatus): void {
    this.next = { time, status: { ...standing(), ...status } };
  }

  get isOut(): boolean {
    return this.isFinished && this.distance >= this.finish + DISTANCE_PER_SECOND;
  }
  private finish = Number.POSITIVE_INFINITY;

  get isTongueOut(): boolean {
    return this.tongueUntil > 0 && this.at <= this.tongueUntil;
  }

  reach(track: Track): number {
    return this.isTongueOut ? track.tongue : 0;
  }

  /** The distance on the server, including the tongue. It decides the rank. */
  lead(track: Track): number {
    return this.status.distance + this.reach(track);
  }

  /**
   * Moves the horse to the present. `now` is the server's time, `ms` the duration of the frame. Returns the ended
   * effects.
   */
  run(ms: number, now: number, track: Track): HorseEffect[] {
    this.finish = track.totalDistance;
    const to = now - DELAY_MILLI_TIME;
    const replaced = this.next && !this.isFinished && to >= this.next.time ? this.take(this.next, track) : [];
    const { ended } = advance(this.status, this.at, to, track);
    this.at = Math.max(this.at, to);
    this.follow(ms);
    if (this.lead(track) >= track.totalDistance) this.isFinished = true;
    return [...replaced, ...ended];
  }

  /** Uses a state of the server. Returns the effects that ended shortly before it, which it no longer contains. */
  private take({ time, status }: { time: number; status: HorseStatus }, track: Track): HorseEffect[] {
    const isKept = (effect: HorseEffect) =>
      status.effects.some((other) => other.type === effect.type && other.time === effect.time);
    const ended = this.status.effects.filter((effect) => effect.time <= time && !isKept(effect));
    const tongue = status.effects.find(({ type }) => type === EffectType.TONGUE);
    Object.assign(this, { status, at: time, next: null });
    this.tongueUntil = Math.max(this.tongueUntil, tongue?.time ?? 0);
    // The server's distance includes the tongue.
    status.distance -= this.reach(track);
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
