import type { XY } from '../../core/random/MathUtils';

/** In px: size of a cell, space between cells, and size of the cell's picture. */
export const CELL_SIZE = 60;
export const SPACE = 2;
export const CELL_IMG_SIZE = 64;
const STEP = CELL_SIZE + SPACE;

export const lengthOf = (cells: number): number => cells * CELL_SIZE + (cells - 1) * SPACE;
export const CellToPos = (row: number, col: number): XY => ({ x: col * STEP, y: row * STEP });
export const PosToCell = (x: number, y: number): { row: number; col: number } => ({
  row: Math.floor(y / STEP),
  col: Math.floor(x / STEP),
});
export const cellImage = (type: number): string => `hyaxc_cell_${type}_png`;
