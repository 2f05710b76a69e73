import { DISTANCE_PER_SECOND } from '../race';

export interface Place {
  x: number;
  y: number;
}

/** Distance in px that a horse covers in one second at normal speed. */
export const BG_SPEED = 995;
export const DISTANCE_PIXEL_RATIO = BG_SPEED / DISTANCE_PER_SECOND;
/** Direction vector of the track. */
const [ACROSS, DOWN] = [48, 13];
const LENGTH = Math.hypot(ACROSS, DOWN);
const LANES = [0, 1 / 3, 2 / 3, 1];

export const along = (length: number): Place => ({ x: (ACROSS * length) / LENGTH, y: (DOWN * length) / LENGTH });
const between = (a: Place, b: Place, share: number): Place => ({
  x: a.x + (b.x - a.x) * share,
  y: a.y + (b.y - a.y) * share,
});

/** Start and end points of the four lanes, from the starts of the first and the last one. */
export function calPoint(first: Place, last: Place, length: number): { starts: Place[]; ends: Place[]; offset: Place } {
  const offset = along(length);
  const starts = LANES.map((share) => between(first, last, share));
  return { starts, ends: starts.map(({ x, y }) => ({ x: x + offset.x, y: y + offset.y })), offset };
}

/** Horizontal position in px of the followed horse, relative to its start. */
const LEAD = 99.4;
/** Shift in px of the followed horse on the screen at double speed. Limited by `MOST_SURGE` and `MOST_LAG`. */
const [SURGE, MOST_SURGE, MOST_LAG, SURGE_TIME] = [900, 240, 130, 700];

/** Follows a horse. All values are horizontal distances in px. */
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
   * `speed` is the followed horse's speed above the normal one as a share, `ahead` its distance to the others. The
   * leading horse is shown further to the front, so that most others are visible.
   */
  follow(distance: number, speed: number, ahead: number, ms: number, end: number): void {
    const shift = speed * SURGE + 0.45 * along(ahead * DISTANCE_PIXEL_RATIO).x;
    const wanted = Math.max(-MOST_LAG, Math.min(MOST_SURGE, shift));
    this.surge += (wanted - this.surge) * Math.min(1, ms / SURGE_TIME);
    const target = Math.min(this.targetOf(distance), along(end * DISTANCE_PIXEL_RATIO).x - LEAD);
    if (target <= 0) return;
    this.ease = Math.min(1, this.ease + 0.01 * (ms / 16.7));
    // The background never moves backwards.
    this.x = Math.max(this.x, this.x + (target - this.x) * this.ease);
  }

  snap(distance: number): void {
    this.surge = 0;
    this.ease = 1;
    this.x = this.targetOf(distance);
  }
}

/** Width of a background picture, and the difference in height between its sides, in px. */
export const [TILE, TILE_DROP] = [960, 260];
/** The first picture shows the start. Two others alternate after it. */
export const groundOf = (index: number): string => `sm_bs_bg_${index ? 2 + ((index + 1) % 2) : 1}_png`;
