import type { XY } from '../../../../core/random/MathUtils';
import { TeamFightHexTileCell } from './TeamFightHexTileCell';

/** Vertical offset in px of the feet from the centre of a field. */
const FEET = 14;
/** Height of the feet, centre and head. */
const HEIGHTS: Record<number, number> = { 1: FEET, 2: -26, 3: -66 };

type Cell = { col: number; row: number };

/** Position of a hero on a field. */
export function placeOf(cell: Cell): XY {
  const { x, y } = TeamFightHexTileCell.pointOf(cell);
  return { x, y: y + FEET };
}

/** Position of a hero's body point; 0 is the field itself. */
export function getRealPos(cell: Cell, code: number): XY {
  const { x, y } = TeamFightHexTileCell.pointOf(cell);
  return { x, y: y + (HEIGHTS[code] ?? 0) };
}
