import type { XY } from '../../core/random/MathUtils';

const epsilon = 0.000001;

export const ExorciseUtils = {
  epsilon,
  dot: (a: XY, b: XY): number => a.x * b.x + a.y * b.y,

  /** Returns the point at which a ray meets a segment, or null. */
  GetRayIntersectSegmentPoint(from: XY, to: XY, origin: XY, direction: XY): XY | null {
    const [x, y] = [to.x - from.x, to.y - from.y];
    const determinant = x * direction.y - y * direction.x;
    if (Math.abs(determinant) < epsilon) return null;
    const share = ((origin.x - from.x) * direction.y - (origin.y - from.y) * direction.x) / determinant;
    if (share < -epsilon || share > 1 + epsilon) return null;
    const point = { x: from.x + share * x, y: from.y + share * y };
    const way = { x: point.x - origin.x, y: point.y - origin.y };
    return ExorciseUtils.dot(direction, way) < 0 ? null : point;
  },
};

/** Path of the monsters from the first point to the last one, where the player stands. It surrounds the board. */
export const track: readonly XY[] = [
  { x: 74, y: 150 },
  { x: 74, y: 1130 },
  { x: 646, y: 1130 },
  { x: 646, y: 216 },
  { x: 330, y: 216 },
];
/** Position of the board's upper left corner. */
export const boardAt: XY = { x: 160, y: 330 };
export const CELL = 50;

export const towards = (from: XY, to: XY): XY => {
  const way = Math.hypot(to.x - from.x, to.y - from.y) || 1;
  return { x: (to.x - from.x) / way, y: (to.y - from.y) / way };
};

/**
 * Point at which a released weapon meets the track, and the index of that section. Without such a point, returns the
 * end of the track.
 */
export function meetingPoint(origin: XY, direction: XY): { point: XY; leg: number } {
  let best = { point: track[track.length - 1], leg: track.length - 2 };
  let least = Number.POSITIVE_INFINITY;
  for (let leg = 0; leg < track.length - 1; leg++) {
    const point = ExorciseUtils.GetRayIntersectSegmentPoint(track[leg], track[leg + 1], origin, direction);
    const way = point ? Math.hypot(point.x - origin.x, point.y - origin.y) : Number.POSITIVE_INFINITY;
    if (way >= least) continue;
    least = way;
    best = { point: point!, leg };
  }
  return best;
}
