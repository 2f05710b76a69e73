import { MapGrid } from './MapGrid';
import { JumpPointPathFinding } from './paths/JumpPointPathFinding';

/** The ground of the map that is shown, and the ways over it. */
export const grid = new MapGrid();
export const pf = new JumpPointPathFinding();

/** Between pixels and cells of that ground. A cell's pixel is its middle. */
export const Const1 = {
  PixelToPosx: (x: number): number => Math.floor(x / grid.mapColPix),
  PixelToPosy: (y: number): number => Math.floor(y / grid.mapRowPix),
  PosToPixelx: (cellX: number): number => (cellX + 0.5) * grid.mapColPix,
  PosToPixely: (cellY: number): number => (cellY + 0.5) * grid.mapRowPix,
};
