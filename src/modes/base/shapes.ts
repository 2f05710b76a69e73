/*
 * Tests whether circles and turned rectangles touch, with pure functions on plain coordinates.
 * `turned` is the base of the box tests: it places the corners of a box, and turns a circle back
 * into the box's own directions. Shapes that just meet at an edge count as touching.
 */
import type { XY } from '../../core/random/MathUtils';

/** A circle. */
export interface Round extends XY {
  radius: number;
}
/** A rectangle around its centre, turned by degrees. */
export interface Box extends XY {
  width: number;
  height: number;
  rotate: number;
}

const radians = (degrees: number): number => (degrees * Math.PI) / 180;

/**
 * Example: (1, 0) turned by 90 degrees around (0, 0) becomes (0, 1).
 */
export function turned({ x, y }: XY, centre: XY, degrees: number): XY {
  const [sin, cos] = [Math.sin(radians(degrees)), Math.cos(radians(degrees))];
  const [dx, dy] = [x - centre.x, y - centre.y];
  return { x: centre.x + dx * cos - dy * sin, y: centre.y + dx * sin + dy * cos };
}

export function cornersOf(box: Box): XY[] {
  const [w, h] = [box.width / 2, box.height / 2];
  const corners = [
    [-w, -h],
    [w, -h],
    [w, h],
    [-w, h],
  ];
  return corners.map(([x, y]) => turned({ x: box.x + x, y: box.y + y }, box, box.rotate));
}

export const circlesTouch = (a: Round, b: Round): boolean =>
  (a.x - b.x) ** 2 + (a.y - b.y) ** 2 <= (a.radius + b.radius) ** 2;

export function boxTouchesCircle(box: Box, { x, y, radius }: Round): boolean {
  // Turning the circle back by the box's angle lets the box be treated as upright.
  const centre = turned({ x, y }, box, -box.rotate);
  // Distance beyond the side, 0 within it: for a box 10 wide, a centre 8 away gives 3.
  const dx = Math.max(0, Math.abs(centre.x - box.x) - box.width / 2);
  const dy = Math.max(0, Math.abs(centre.y - box.y) - box.height / 2);
  return dx * dx + dy * dy <= radius * radius;
}

/** Two boxes are apart if their shadows on an axis of one of them do not overlap. */
export function boxesTouch(a: Box, b: Box): boolean {
  const [cornersA, cornersB] = [cornersOf(a), cornersOf(b)];
  // Opposite sides are parallel, so two axes per box are enough.
  for (const angle of [a.rotate, a.rotate + 90, b.rotate, b.rotate + 90]) {
    const [x, y] = [Math.cos(radians(angle)), Math.sin(radians(angle))];
    const shadow = (corners: XY[]): number[] => corners.map((corner) => corner.x * x + corner.y * y);
    const [onA, onB] = [shadow(cornersA), shadow(cornersB)];
    if (Math.max(...onA) < Math.min(...onB) || Math.max(...onB) < Math.min(...onA)) return false;
  }
  return true;
}
