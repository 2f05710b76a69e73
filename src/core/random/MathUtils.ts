/*
 * Provides geometry helpers, coordinate conversion and random picks that other code calls as plain
 * functions. Many functions write their result into an `out` object and return it, so a caller can
 * reuse one object instead of creating a new one per call. Angles are in radians in some functions
 * and in degrees in others, so check the parameter name before passing one on.
 */
import { type DisplayObject, Point } from '../../engine';

export interface XY {
  x: number;
  y: number;
}

/** Math functions and random numbers. `random(a, b)` returns a whole number from a up to b − 1. */
export const MathEx = {
  floor: Math.floor,
  ceil: Math.ceil,
  round: Math.round,
  min: Math.min,
  max: Math.max,
  abs: Math.abs,
  pow: Math.pow,
  sqrt: Math.sqrt,
  sin: Math.sin,
  cos: Math.cos,
  atan2: Math.atan2,

  // Without arguments it returns a fraction below 1. `random(3)` gives 0 to 2, and `random(2, 5)`
  // gives 2 to 4.
  random(a?: number, b?: number): number {
    if (a === undefined) return Math.random();
    return b === undefined ? Math.floor(Math.random() * a) : a + Math.floor(Math.random() * (b - a));
  },
};

/** Values of a record as a list, optionally sorted by a numeric field. */
export function valuesOf<T>(record: Record<string, T> | null | undefined, field?: string, ascending = true): T[] {
  const list = Object.values(record ?? {});
  if (!field) return list;
  const value = (item: T) => Number((item as Record<string, unknown> | null)?.[field]);
  // A null item or a field that is not a number gives NaN, which `|| 0` turns into a tie.
  return list.sort((a, b) => (ascending ? value(a) - value(b) : value(b) - value(a)) || 0);
}

/** Converts a point between the coordinate spaces of two objects. The stage stands for global coordinates. */
export function convertPoint(
  x: number,
  y: number,
  from: DisplayObject,
  to: DisplayObject | null,
  out = new Point(),
): Point {
  // The stage's own coordinates already are the global ones, so no conversion is needed. The same
  // holds for the target below, where null also means global.
  if (from.stage === (from as unknown)) out.setTo(x, y);
  else from.localToGlobal(x, y, out);
  if (!to || to.stage === (to as unknown)) return out;
  return to.globalToLocal(out.x, out.y, out);
}

const clamp01 = (t: number): number => Math.max(0, Math.min(1, t));

/** Angle between two vectors in degrees. Uses a rounded conversion factor, as the server does. */
export function angleBetween(u: XY, v: XY): number {
  const unit = ({ x, y }: XY): XY => {
    const length = Math.sqrt(x * x + y * y);
    // A vector of almost no length becomes (0, 0) instead of being divided by zero. Its product
    // with any other vector is 0, so the angle comes out as 90 degrees.
    return length > 0.00001 ? { x: x / length, y: y / length } : { x: 0, y: 0 };
  };
  const a = unit(u);
  const b = unit(v);
  // Rounding can push the product slightly past 1, for which `acos` would return NaN.
  return Math.acos(Math.max(-1, Math.min(1, a.x * b.x + a.y * b.y))) * 57.29578;
}

/** Geometry, and random picks without a seed. */
export class MathUtils {
  static readonly RAN_SIGN = [-1, 1];
  static readonly TEMP_POS = new Point();

  static getAngle = (radians: number): number => (radians * 180) / Math.PI;
  static getRadian = (degrees: number): number => (degrees / 180) * Math.PI;
  static getRadian2 = (x1: number, y1: number, x2: number, y2: number): number => Math.atan2(y2 - y1, x2 - x1);

  static pToAngleSelf({ x, y }: XY): number {
    const angle = Math.atan(y / x);
    // `atan` covers only the right half plane, so points on the left are moved by half a turn. For
    // (-1, 1) it gives -π/4, and adding π makes 3π/4. A point on the negative x axis gives -π,
    // whereas `atan2` gives π for y = 0.
    return x < 0 ? angle + (y > 0 ? Math.PI : -Math.PI) : angle;
  }

  /**
   * Both differences are computed before `out` is written, so `out` may be `a` or `b` itself.
   */
  static pSub = (a: XY, b: XY, out = new Point()): Point => out.setTo(a.x - b.x, a.y - b.y);
  static pAdd = (a: XY, b: XY, out = new Point()): Point => out.setTo(a.x + b.x, a.y + b.y);

  static getDistance = (x1: number, y1: number, x2: number, y2: number): number =>
    Math.sqrt(MathUtils.GetDisSqr(x1, y1, x2, y2));
  /**
   * Enough for comparing distances without a square root. From (0, 0) to (3, 4) it is 25, so
   * limits must be squared too.
   */
  static GetDisSqr = (x1: number, y1: number, x2: number, y2: number): number => (x2 - x1) ** 2 + (y2 - y1) ** 2;
  /** Also returns the squared distance, despite its name. */
  static GetDisSqrt = MathUtils.GetDisSqr;
  static GetDisSqr2 = (a: XY, b: XY): number => MathUtils.GetDisSqr(a.x, a.y, b.x, b.y);

  static getDirMove(degrees: number, length: number, out = new Point()): Point {
    const radians = (degrees * Math.PI) / 180;
    return out.setTo(Math.cos(radians) * length, Math.sin(radians) * length);
  }

  static pForAngle = (radians: number, out = new Point()): Point => out.setTo(Math.cos(radians), Math.sin(radians));

  static Clamp = (value: number, min: number, max: number): number => (value < min ? min : value > max ? max : value);
  /**
   * The two limits may come in either order, and both belong to the range.
   */
  static ClampLimit = (value: number, a: number, b: number): boolean =>
    value >= Math.min(a, b) && value <= Math.max(a, b);

  static Normalize<T extends XY>(x: number, y: number, out: T): T {
    const length = Math.sqrt(x * x + y * y);
    out.x = length > 0.0000099 ? x / length : 0;
    out.y = length > 0.0000099 ? y / length : 0;
    return out;
  }

  /**
   * Limits `t` to 0 to 1, so the result stays between the two points.
   */
  static Lerp = <T extends XY>(x1: number, y1: number, x2: number, y2: number, t: number, out: T): T =>
    MathUtils.Lerp2(x1, y1, x2, y2, clamp01(t), out);

  /**
   * Does not limit `t`: from 0 to 10, a `t` of 1.5 gives 15.
   */
  static Lerp2<T extends XY>(x1: number, y1: number, x2: number, y2: number, t: number, out: T): T {
    out.x = x1 + (x2 - x1) * t;
    out.y = y1 + (y2 - y1) * t;
    return out;
  }

  static VectorMagnitude<T extends XY>(x: number, y: number, length: number, out: T): T {
    // The shared point is overwritten by each call, so only the rounded values leave this method.
    // For (3, 4) and length 10 the result is (6, 8).
    const unit = MathUtils.Normalize(x, y, MathUtils.TEMP_POS);
    out.x = Math.round(unit.x * length);
    out.y = Math.round(unit.y * length);
    return out;
  }

  /**
   * Continues the line past its second point by `length`. From (0, 0) through (3, 4) with length
   * 10 this adds (6, 8) and ends at (9, 12).
   */
  static VectorExtension<T extends XY>(x1: number, y1: number, x2: number, y2: number, length: number, out: T): T {
    MathUtils.VectorMagnitude(x2 - x1, y2 - y1, length, out);
    out.x += x2;
    out.y += y2;
    return out;
  }

  static GetPosByTwoPoint(x1: number, y1: number, x2: number, y2: number, total: number, part: number): XY {
    // Part 1 of 4 between 0 and 10 is 2.5, which is rounded down to 2.
    const share = part / total;
    return { x: Math.floor((x2 - x1) * share + x1), y: Math.floor((y2 - y1) * share + y1) };
  }

  static convertPoint = convertPoint;
  static GetArray = valuesOf;

  /**
   * Maps `v` from the range a to b onto c to d without limiting it: 15 from 0–10 onto 0–100 gives
   * 150. `a` and `b` must differ.
   */
  static Remap = (v: number, a: number, b: number, c: number, d: number): number => c + ((v - a) / (b - a)) * (d - c);

  static IsInPolygon(p: XY, polygon: readonly XY[]): boolean {
    let inside = false;
    // `j` trails `i` by one and starts at the last corner, so the closing edge is checked too.
    for (let i = 0, j = polygon.length - 1; i < polygon.length; j = i++) {
      const a = polygon[i];
      const b = polygon[j];
      const cross = (p.y - a.y) * (b.x - a.x) - (p.x - a.x) * (b.y - a.y);
      // Counts the edges that cross the horizontal line to the right of the point; an odd number
      // means inside. The lower end of an edge belongs to it and the upper end does not, so a
      // corner shared by two rising edges counts once, and horizontal edges never count.
      if (p.y < b.y ? a.y <= p.y && cross > 0 : p.y < a.y && cross < 0) inside = !inside;
    }
    return inside;
  }

  static IsPointInSector(p: XY, center: XY, direction: number, halfAngle: number): boolean {
    const radians = (direction * Math.PI) / 180;
    const way = { x: Math.cos(radians), y: Math.sin(radians) };
    // Checks only the direction, not the distance. `halfAngle` applies to each side, so 45 covers
    // 90 degrees in total, with the border itself outside.
    return angleBetween(way, { x: p.x - center.x, y: p.y - center.y }) < halfAngle;
  }

  static GetRandomSign = (): number => MathUtils.RAN_SIGN[MathUtils.limitInteger(0, 1)];

  /**
   * Picks in one pass: each entry replaces the choice with the chance of its weight in the total
   * so far. With weights 1 and 3, the first is always taken, then replaced with chance 3/4, so it
   * keeps 1/4. Without a positive weight the result is 0.
   */
  static GetRandomValueByIdAndWeight(list: readonly { id: number; weight: number }[]): number {
    let total = 0;
    let chosen = 0;
    for (const { id, weight } of list) {
      // Written as a negation so that NaN is skipped too; it would spoil the total for all later
      // entries.
      if (!(weight > 0)) continue;
      total += weight;
      if (Math.random() * total < weight) chosen = id;
    }
    return chosen;
  }

  /** Picks `count` different whole numbers from a range; an empty list if the range is too small. */
  static RandomArr(min: number, max: number, count: number): number[] {
    if (max < min || max - min + 1 < count) return [];
    const all = Array.from({ length: max - min + 1 }, (_, i) => min + i);
    // Each pick is removed from the list, so no number can come twice.
    return Array.from({ length: count }, () => all.splice(MathEx.random(0, all.length), 1)[0]);
  }

  /**
   * Includes `b`, unlike `MathEx.random`.
   */
  static limitInteger = (a: number, b: number): number => MathEx.random(a, b + 1);
  static limit = (a: number, b: number): number => a + Math.random() * (b - a);
  /**
   * An empty list gives index 0 and so undefined.
   */
  static randomArray = <T>(list: readonly T[]): T | undefined => list[MathEx.random(0, list.length)];
  static randomBool = (): boolean => Math.random() < 0.5;
}
