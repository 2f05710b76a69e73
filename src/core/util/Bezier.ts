/*
 * Computes points on Bézier curves, with t running from 0 at the start to 1 at the end. A `Bezier`
 * works out its coefficients once and can then be evaluated cheaply for each frame.
 */
import type { XY } from '../random/MathUtils';

/** Coefficients of t, t² and t³ on one axis. */
function cubic(p0: number, p1: number, p2: number, p3: number): [c: number, b: number, a: number] {
  const c = 3 * (p1 - p0);
  const b = 3 * (p2 - p1) - c;
  // Chosen so that t = 1 yields p3. For 0, 0, 10, 10 the result is [0, 30, -20], and t = 0.5 gives
  // 7.5 - 2.5 = 5.
  return [c, b, p3 - p0 - c - b];
}

const at = (p0: number, [c, b, a]: [number, number, number], t: number): number => a * t ** 3 + b * t ** 2 + c * t + p0;

/** Cubic Bézier curve for jumps and throws. */
export class Bezier {
  readonly pos: XY;
  private readonly x: [number, number, number];
  private readonly y: [number, number, number];

  constructor(p0: XY, p1: XY, p2: XY, p3: XY) {
    // Keeps the caller's object: moving it later shifts the whole curve.
    this.pos = p0;
    this.x = cubic(p0.x, p1.x, p2.x, p3.x);
    this.y = cubic(p0.y, p1.y, p2.y, p3.y);
  }

  Get<T extends XY>(t: number, out: T): T {
    out.x = at(this.pos.x, this.x, t);
    out.y = at(this.pos.y, this.y, t);
    return out;
  }

  static PointOnCubicBezier = <T extends XY>(points: readonly [XY, XY, XY, XY], t: number, out: T): T =>
    new Bezier(...points).Get(t, out);

  static PointOnQuadraticBezier<T extends XY>([p0, p1, p2]: readonly [XY, XY, XY], t: number, out: T): T {
    const on = (a: number, b: number, c: number) => (c - a - 2 * (b - a)) * t ** 2 + 2 * (b - a) * t + a;
    out.x = on(p0.x, p1.x, p2.x);
    out.y = on(p0.y, p1.y, p2.y);
    return out;
  }
}
