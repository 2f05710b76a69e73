import { DISTANCE_PER_SECOND } from '../race';

export interface Place {
  x: number;
  y: number;
}

/** Pixels in which a horse covers the usual distance of a second. */
export const BG_SPEED = 995;
export const DISTANCE_PIXEL_RATIO = BG_SPEED / DISTANCE_PER_SECOND;
/** Direction of the track, and its size. */
const [ACROSS, DOWN] = [48, 13];
const LENGTH = Math.hypot(ACROSS, DOWN);
const LANES = [0, 1 / 3, 2 / 3, 1];

export const along = (length: number): Place => ({ x: (ACROSS * length) / LENGTH, y: (DOWN * length) / LENGTH });
const between = (a: Place, b: Place, share: number): Place => ({
  x: a.x + (b.x - a.x) * share,
  y: a.y + (b.y - a.y) * share,
});

/** Starts and ends of the four lanes, from the starts of the first and the last one. */
export function calPoint(first: Place, last: Place, length: number): { starts: Place[]; ends: Place[]; offset: Place } {
  const offset = along(length);
  const starts = LANES.map((share) => between(first, last, share));
  return { starts, ends: starts.map(({ x, y }) => ({ x: x + offset.x, y: y + offset.y })), offset };
}

/** Where the followed horse is shown, from its start. */
const LEAD = 99.4;
/** Pixels by which the followed horse moves ahead on the screen at double speed. Limited by `MOST_SURGE` and `MOST_LAG`. */
const [SURGE, MOST_SURGE, MOST_LAG, SURGE_TIME] = [900, 240, 130, 700];

/** Follows a horse. All its numbers are pixels across the screen. */
export class Camera {
  x = 0;
  private ease = 0.05;
  private surge = 0;

  reset(): void {
    Object.assign(this, { x: 0, ease: 0.05, surge: 0 });
  }

  private targetOf(distance: number): number {
    return Math.max(0, along(distance * DISTANCE_PIXEL_RATIO).x - LEAD - this.surge);
  }

  /**
   * `speed` is the share of the usual speed by which the horse is faster, `ahead` its distance to the others. Whoever leads is shown
   * further ahead, so that most horses are in view.
   */
  follow(distance: number, speed: number, ahead: number, ms: number, end: number): void {
    const shift = speed * SURGE + 0.45 * along(ahead * DISTANCE_PIXEL_RATIO).x;
    const wanted = Math.max(-MOST_LAG, Math.min(MOST_SURGE, shift));
    this.surge += (wanted - this.surge) * Math.min(1, ms / SURGE_TIME);
    const target = Math.min(this.targetOf(distance), along(end * DISTANCE_PIXEL_RATIO).x - LEAD);
    if (target <= 0) return;
    this.ease = Math.min(1, this.ease + 0.01 * (ms / 16.7));
    // The ground never runs back.
    this.x = Math.max(this.x, this.x + (target - this.x) * this.ease);
  }

  snap(distance: number): void {
    this.surge = 0;
    this.ease = 1;
    this.x = this.targetOf(distance);
  }
}

/** Width of a piece of the ground, and by how much it is lower on its right side. */
export const [TILE, TILE_DROP] = [960, 260];
/** The first piece shows the start; the others take turns. */
export const groundOf = (index: number): string => `sm_bs_bg_${index ? 2 + ((index + 1) % 2) : 1}_png`;
