import type { XY } from '../../../../core/random/MathUtils';
import { TeamFightHexTileCell } from './TeamFightHexTileCell';

/** Feet stand a little below the middle of a tile. */
const FEET = 14;
/** Points of a fighter: his feet, his middle and his head. */
const HEIGHTS: Record<number, number> = { 1: FEET, 2: -26, 3: -66 };

type Cell = { col: number; row: number };

/** Where somebody stands on a tile. */
export function placeOf(cell: Cell): XY {
  const { x, y } = TeamFightHexTileCell.pointOf(cell);
  return { x, y: y + FEET };
}

/** A point of whoever stands on a tile; 0 is the tile itself. */
export function getRealPos(cell: Cell, code: number): XY {
  const { x, y } = TeamFightHexTileCell.pointOf(cell);
  return { x, y: y + (HEIGHTS[code] ?? 0) };
}
