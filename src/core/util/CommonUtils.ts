/*
 * Bundles static helpers without state of their own: shortened numbers, copies, bit flags, random
 * choices and plane geometry. The number formats depend on `AppInfo.lang` and take their Chinese
 * units from the language table. The geometry functions compare with the tolerance `EPS`, mostly
 * through `dcmp`, because exact comparisons would fail on rounding errors.
 */
import type { Label } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { angleBetween, valuesOf, type XY } from '../random/MathUtils';
import { Util } from './Util';

const EPS = 1e-6;

/**
 * `steps` is 10 for one decimal and 100 for two: cut(12.3456, 10) is floor(123.456) / 10 = 12.3.
 */
const cut = (value: number, steps: number): number => Math.floor(steps * value) / steps;

/** Number formatting, copies and plane geometry. */
export class CommonUtils {
  static readonly Deg2Rad = 0.0174532924;
  static readonly Rad2Deg = 57.29578;
  static readonly EPS = EPS;
  static readonly MAX_BIT_LEN = 32;

  /** 123456 → "12.3万". Truncates instead of rounding. */
  static overLength(value: number | null | undefined, floorUnits = false): string {
    if (value === null || value === undefined) return '';
    if (AppInfo.lang === 'en') return CommonUtils.overLengthEn(value);
    // Five digits are still shown in full: 99999 stays as it is, while 100000 becomes 10 with the
    // unit 万.
    if (value < 1e5) return String(value);
    if (value >= 1e12) return cut(value / 1e12, 100) + Util.ConvertLanguageToText(30020322); // 万亿
    if (value >= 1e8) return cut(value / 1e8, 100) + Util.ConvertLanguageToText(30020171); // 亿
    const tens = cut(value / 1e4, 10);
    // `floorUnits` affects this range only: 123456 gives 12 instead of 12.3.
    return (floorUnits ? Math.floor(tens) : tens) + Util.ConvertLanguageToText(30020170); // 万
  }

  /**
   * 123456 becomes "123.4K" and 1234567 becomes "1.23M".
   */
  static overLengthEn(value: number, floorThousands = false): string {
    if (value < 1e5) return String(value);
    if (value >= 1e6) return `${cut(value / 1e6, 100)}M`;
    const thousands = cut(value / 1000, 10);
    return `${floorThousands ? Math.floor(thousands) : thousands}K`;
  }

  /** Formats combat power, rounded to two decimals. */
  static overLengthPower(value: number | null | undefined): string {
    if (value === null || value === undefined) return '';
    if (value < 1e6) return String(value);
    // This branch truncates. The Chinese one below rounds and keeps trailing zeros, so 1500000
    // shows as 150.00万.
    if (AppInfo.lang === 'en') return CommonUtils.overLengthEn(value);
    return value < 1e8
      ? (value / 1e4).toFixed(2) + Util.ConvertLanguageToText(30020170)
      : (value / 1e8).toFixed(2) + Util.ConvertLanguageToText(30020171); // 亿
  }

  static labelIsOverLenght(label: Label, value: number): void {
    label.text = CommonUtils.overLength(value);
  }

  static addLableStrokeColor(label: Label, color: number, width: number): void {
    label.strokeColor = color;
    label.stroke = width;
  }

  static getObjectLength = (record: object): number => Object.keys(record).length;
  static getFirstObject = <T>(record: Record<string, T>): T | undefined => Object.values(record)[0];
  static copyDataHandler = Util.deepCopy;

  static CopyTo(source: object, target: object): void {
    for (const [name, member] of Object.entries(source)) Util.setMember(target, name, Util.deepCopy(member));
  }

  static simpleClone = <T extends object>(value: T): T =>
    Array.isArray(value) ? ([...value] as unknown as T) : { ...value };
  static arrayLightCopyData = <T>(list: readonly T[] | null | undefined): T[] | null => (list ? [...list] : null);
  static GetArray = valuesOf;

  /**
   * The lowest bit comes first: 5 with length 4 gives [true, false, true, false]. The length is
   * capped because shift counts wrap at 32, so bit 32 would repeat bit 0.
   */
  static uintToVecBool = (value: number, length: number): boolean[] =>
    Array.from({ length: Math.min(length, 32) }, (_, i) => ((value >>> i) & 1) === 1);

  /**
   * Reverse of `uintToVecBool`. Only `true` and 1 set a bit. The final `>>> 0` is needed because
   * setting bit 31 makes the number negative.
   */
  static vecBoolToUint = (flags: readonly (boolean | number)[] | null | undefined): number =>
    (flags ?? [])
      .slice(0, 32)
      .reduce<number>((value, flag, i) => (flag === true || flag === 1 ? value | (1 << i) : value), 0) >>> 0;

  /**
   * Two nulls do not count as equal.
   */
  static ArrayEqual = (a: readonly unknown[] | null, b: readonly unknown[] | null): boolean =>
    !!a && !!b && a.length === b.length && a.every((item, i) => item === b[i]);

  static IndexOf = (list: readonly unknown[] | null, value: unknown): number => list?.indexOf(value) ?? -1;

  static ShuffleList<T>(list: T[]): void {
    for (let i = list.length - 1; i > 0; i--) {
      // j may equal i, so an item can stay in place. Excluding that would make some orders
      // impossible.
      const j = Math.floor(Math.random() * (i + 1));
      [list[i], list[j]] = [list[j], list[i]];
    }
  }

  /** Picks an index with a probability proportional to its weight. */
  static RandomIdxByWeight(weights: readonly number[]): number {
    // Weights 1 and 3 give a draw from 0 up to 4. A draw of 2.5 is not below 1 but is below 4, so
    // index 1 wins.
    const draw = Math.random() * weights.reduce((sum, weight) => sum + weight, 0);
    let sum = 0;
    for (const [i, weight] of weights.entries()) {
      sum += weight;
      if (draw < sum) return i;
    }
    // Reached for an empty list or when the weights are all zero.
    return 0;
  }

  static GetLinePoint(p1: XY, p2: XY, distance: number): XY {
    // For two equal points `|| 1` avoids a division by zero, and the result is p1. A distance
    // beyond p2 extends the line.
    const share = distance / (Math.hypot(p2.x - p1.x, p2.y - p1.y) || 1);
    return { x: p1.x + (p2.x - p1.x) * share, y: p1.y + (p2.y - p1.y) * share };
  }

  static GetMHDist = (x1: number, y1: number, x2: number, y2: number): number =>
    Math.floor(Math.abs(x1 - x2) + Math.abs(y1 - y2));

  /**
   * Positive angles turn from the x axis towards the y axis, which is clockwise where y points
   * down: (1, 0) turned by 90 around the origin becomes about (0, 1).
   */
  static RotatePoint(p: XY, center: XY, degrees: number): XY {
    const angle = degrees * CommonUtils.Deg2Rad;
    const x = p.x - center.x;
    const y = p.y - center.y;
    return {
      x: x * Math.cos(angle) - y * Math.sin(angle) + center.x,
      y: y * Math.cos(angle) + x * Math.sin(angle) + center.y,
    };
  }

  static GetAngle = angleBetween;

  /**
   * The sign is that of the cross product. Parallel vectors, with a product of 0, take the minus
   * sign.
   */
  static GetTrunAngle = (u: XY, v: XY): number => (u.x * v.y - u.y * v.x > 0 ? 1 : -1) * angleBetween(u, v);

  /** Intersections of the line from p1 to p2 with a circle, in this order. */
  static LineInterCircle(p1: XY, p2: XY, center: XY, squaredRadius: number): XY[] {
    const length = Math.hypot(p2.x - p1.x, p2.y - p1.y);
    const way = { x: (p2.x - p1.x) / length, y: (p2.y - p1.y) / length };
    const to = { x: center.x - p1.x, y: center.y - p1.y };
    // Distance from p1 to the point of the line nearest to the centre. `height` is then the
    // squared half of the chord. With p1 (0, 0), p2 (10, 0), centre (5, 0) and squared radius 25
    // both steps give 5 and 25, so the hits lie at 0 and 10.
    const along = to.x * way.x + to.y * way.y;
    const height = squaredRadius - to.x ** 2 - to.y ** 2 + along ** 2;
    if (height < 0) return [];
    // Keeps only hits between p1 and p2, ends included. A line that just touches the circle yields
    // the same point twice.
    return [along - Math.sqrt(height), along + Math.sqrt(height)]
      .filter((at) => at > -EPS && at - length < EPS)
      .map((at) => ({ x: p1.x + way.x * at, y: p1.y + way.y * at }));
  }

  static dcmp = (value: number): number => (Math.abs(value) < EPS ? 0 : value < 0 ? -1 : 1);

  static pointOnSegment(a: XY, b: XY, p: XY): boolean {
    const ax = a.x - p.x;
    const ay = a.y - p.y;
    const bx = b.x - p.x;
    const by = b.y - p.y;
    // A cross product of 0 puts p on the line through a and b. A dot product of at most 0 means
    // that they lie on opposite sides of p, or that p is one of them.
    return CommonUtils.dcmp(ax * by - ay * bx) === 0 && CommonUtils.dcmp(ax * bx + ay * by) <= 0;
  }

  /** Points on the edge count as inside. */
  static PointInPolygon(p: XY, polygon: readonly XY[]): boolean {
    const { dcmp } = CommonUtils;
    let inside = false;
    // j trails i and starts at the last corner, so the closing edge is included.
    for (let i = 0, j = polygon.length - 1; i < polygon.length; j = i++) {
      const a = polygon[i];
      const b = polygon[j];
      if (CommonUtils.pointOnSegment(a, b, p)) return true;
      // Skips edges that do not cross the horizontal through p. This also excludes level edges,
      // for which the division below would fail.
      if (dcmp(a.y - p.y) > 0 === dcmp(b.y - p.y) > 0) continue;
      // Flips for each edge that crosses to the right of p; an odd number of crossings means
      // inside.
      if (dcmp(p.x - ((p.y - a.y) * (a.x - b.x)) / (a.y - b.y) - a.x) < 0) inside = !inside;
    }
    return inside;
  }
}
