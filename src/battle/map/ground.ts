import { MapGrid } from './MapGrid';
import { JumpPointPathFinding } from './paths/JumpPointPathFinding';

/** The terrain of the current map, and its path search. */
export const grid = new MapGrid();
export const pf = new JumpPointPathFinding();

/** Converts between pixels and cells of this terrain. The pixel of a cell is its centre. */
export const Const1 = {
  PixelToPosx: (x: number): number => Math.floor(x / grid.mapColPix),
  PixelToPosy: (y: number): number => Math.floor(y / grid.mapRowPix),
  PosToPixelx: (cellX: number): number => (cellX + 0.5) * grid.mapColPix,
  PosToPixely: (cellY: number): number => (cellY + 0.5) * grid.mapRowPix,
};
