import type { Point } from '../../engine';
import { MathUtils, type XY } from '../random/MathUtils';

/** Size of a map cell in px. */
export const CELL_SIZE = 64;

/** Eight directions, clockwise from 0 (up) to 7. */
export class DirUtil {
  static dir2angle = (code: number): number => code * 45 - 90;

  /** Despite its name, returns only the four diagonal directions. Their sectors have unequal widths. */
  static Gngle2dir(degrees: number): number {
    const angle = (degrees < -90 ? degrees + 360 : degrees) + 90;
    if (angle <= 80) return 1;
    if (angle <= 190) return 3;
    return angle <= 280 ? 5 : 7;
  }

  static GetDir = (x1: number, y1: number, x2: number, y2: number): number =>
    DirUtil.Gngle2dir(MathUtils.getAngle(MathUtils.getRadian2(x1, y1, x2, y2)));

  static Get8DirBy2Point = (a: XY, b: XY): number => DirUtil.GetDir(a.x, a.y, b.x, b.y);

  static DirOpposit = (code: number): number => (code < 4 ? code + 4 : code - 4);

  /** Directions to the left use the pictures of those to the right, mirrored. */
  static Get5DirBy8Dir = (code: number): number => code - Math.max(0, 2 * (code - 4));

  /** Offset in px to the cell `steps` cells behind. */
  static GetGridByDir = (code: number, steps = 1, out?: Point): Point =>
    MathUtils.getDirMove(DirUtil.dir2angle(DirUtil.DirOpposit(code)), steps * CELL_SIZE, out);
}
