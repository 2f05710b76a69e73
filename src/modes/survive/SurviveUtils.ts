import { angleBetween, type XY } from '../../core/random/MathUtils';

const Deg2Rad = 0.0174532924;

/** Vector functions. Angles are in degrees. */
export const SurviveUtils = {
  Deg2Rad,
  Rad2Deg: 57.29578,
  DirUp: { x: 0, y: -1 },
  DirDown: { x: 0, y: 1 },
  DirLeft: { x: -1, y: 0 },
  DirRight: { x: 1, y: 0 },

  /** The point at a distance from `a` towards `b`. */
  GetLinePoint(a: XY, b: XY, distance: number): XY {
    const { x, y } = SurviveUtils.XYNormalize(SurviveUtils.XYSub(b, a));
    return { x: a.x + x * distance, y: a.y + y * distance };
  },
  GetAngle: angleBetween,
  /** The angle by which `u` must turn to become `v`. */
  GetTrunAngle: (u: XY, v: XY): number => (u.x * v.y - u.y * v.x > 0 ? 1 : -1) * angleBetween(u, v),
  RotatePoint({ x, y }: XY, centre: XY, degrees: number): XY {
    const [sin, cos] = [Math.sin(degrees * Deg2Rad), Math.cos(degrees * Deg2Rad)];
    const [dx, dy] = [x - centre.x, y - centre.y];
    return { x: dx * cos - dy * sin + centre.x, y: dy * cos + dx * sin + centre.y };
  },
  XYSub: (a: XY, b: XY): XY => ({ x: a.x - b.x, y: a.y - b.y }),
  XYAdd: (a: XY, b: XY): XY => ({ x: a.x + b.x, y: a.y + b.y }),
  XYGetLen: ({ x, y }: XY): number => Math.sqrt(x * x + y * y),
  XYReverse: ({ x, y }: XY): XY => ({ x: -x, y: -y }),
  /** The unit vector; (1, 0) for a vector without length. */
  XYNormalize({ x, y }: XY): XY {
    const length = Math.sqrt(x * x + y * y);
    return length ? { x: x / length, y: y / length } : { x: 1, y: 0 };
  },
  calcXYBetween: (a: XY, b: XY, n: number): XY => ({ x: a.x + (b.x - a.x) / n, y: a.y + (b.y - a.y) / n }),
};
