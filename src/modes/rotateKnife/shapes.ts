/*
 * Tests whether circles and rotated rectangles meet, with pure functions that keep no state. The
 * rectangle tests rest on one rotation helper, which turns a circle's centre into the rectangle's
 * own frame or yields the corners and the axes onto which two rectangles are projected.
 */
import type { XY } from '../../core/random/MathUtils';

export interface Circle extends XY {
  radius: number;
}
/** `x` and `y` are its centre, `rotate` is in degrees. */
export interface Rect extends XY {
  width: number;
  height: number;
  rotate: number;
}

const turned = ({ x, y }: XY, degrees: number): XY => {
  const angle = (degrees * Math.PI) / 180;
  return { x: x * Math.cos(angle) - y * Math.sin(angle), y: x * Math.sin(angle) + y * Math.cos(angle) };
};

function cornersOf({ x, y, width, height, rotate }: Rect): XY[] {
  return [
    [-1, -1],
    [1, -1],
    [1, 1],
    [-1, 1],
  ].map(([right, down]) => {
    const corner = turned({ x: (right * width) / 2, y: (down * height) / 2 }, rotate);
    return { x: x + corner.x, y: y + corner.y };
  });
}

/** Collision tests. Shapes that only touch count as meeting. */
export const RotateKnifeUtils = {
  checkCircleCircleCollision: (a: Circle, b: Circle): boolean =>
    Math.hypot(a.x - b.x, a.y - b.y) <= a.radius + b.radius,

  checkRectCircleCollision(rect: Rect, circle: Circle): boolean {
    // Turning the centre back makes the sides parallel to the axes. With width 40, height 10 and a
    // centre at (23, 9) in this frame, the gaps are 3 and 4, so a circle of radius 5 just touches.
    const { x, y } = turned({ x: circle.x - rect.x, y: circle.y - rect.y }, -rect.rotate);
    const [beside, above] = [Math.max(0, Math.abs(x) - rect.width / 2), Math.max(0, Math.abs(y) - rect.height / 2)];
    return Math.hypot(beside, above) <= circle.radius;
  },

  checkRectRectCollision(a: Rect, b: Rect): boolean {
    const [one, other] = [cornersOf(a), cornersOf(b)];
    // Convex shapes are apart exactly if their projections onto the normal of some side are
    // disjoint, so one gap ends the test.
    return [a.rotate, a.rotate + 90, b.rotate, b.rotate + 90].every((degrees) => {
      const axis = turned({ x: 1, y: 0 }, degrees);
      const [p, q] = [one, other].map((corners) => corners.map(({ x, y }) => x * axis.x + y * axis.y));
      return Math.min(...p) <= Math.max(...q) && Math.min(...q) <= Math.max(...p);
    });
  },
};
