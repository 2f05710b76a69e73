import type { XY } from '../../core/random/MathUtils';

/** Rows and columns of the board. Row 0 is next to the lane. */
export const SIDE = 5;
export const CELL = 100;
export const heroTypes = [1, 2, 3, 4] as const;

/** Types of the stones by row and column; 0 is an empty cell. */
export type Grid = number[][];
export interface Cell {
  row: number;
  col: number;
}
/** Movement of a stone to another cell. A new stone starts behind the board. */
export interface Fall {
  from: Cell;
  to: Cell;
  type: number;
  isNew: boolean;
  /** Position among the moving stones of the column. The stone next to the lane has 1. */
  place: number;
}

type Random = () => number;

/** Position of a cell in px. Columns and rows become larger with their distance from the lane. */
export const placeOf = ({ row, col }: Cell): XY => ({
  x: 360 + (col - 2) * CELL * (1 + 0.064 * row),
  y: 740 + 100.8 * row + 0.8 * row * (row - 1),
});

const range = (count: number): number[] => Array.from({ length: count }, (_, i) => i);
export const cells: readonly Cell[] = range(SIDE * SIDE).map((i) => ({ row: Math.floor(i / SIDE), col: i % SIDE }));

export const isSame = (a: Cell, b: Cell): boolean => a.row === b.row && a.col === b.col;

export function cellAt({ x, y }: XY): Cell | undefined {
  return cells.find((cell) => {
    const at = placeOf(cell);
    return Math.hypot(at.x - x, at.y - y) < CELL / 2;
  });
}

/** The neighbouring cell in the direction of the finger's movement. */
export function neighbour({ row, col }: Cell, x: number, y: number): Cell {
  const angle = (Math.atan2(x, y) * 180) / Math.PI;
  if (angle > -45 && angle <= 45) return { row: row + 1, col };
  if (angle > 45 && angle <= 135) return { row, col: col + 1 };
  if (angle > 135 || angle < -135) return { row: row - 1, col };
  return angle < -45 ? { row, col: col - 1 } : { row, col };
}

/** The type in a cell; 0 outside the board. */
export const typeAt = (grid: Grid, { row, col }: Cell): number => grid[row]?.[col] ?? 0;

function swapItems<T>(list: T[], i: number, j: number): void {
  [list[i], list[j]] = [list[j], list[i]];
}

/** Shuffles a list so that no item keeps its place. */
export function shuffle<T>(list: T[], random: Random): T[] {
  for (let i = 1; i < list.length; i++) swapItems(list, i, Math.floor(random() * i));
  return list;
}

export function swap(grid: Grid, a: Cell, b: Cell): void {
  [grid[a.row][a.col], grid[b.row][b.col]] = [grid[b.row][b.col], grid[a.row][a.col]];
}

const ways = [
  [-1, 0],
  [1, 0],
  [0, -1],
  [0, 1],
] as const;

/** Whether a stone of this type would complete a line of three in one of the directions. */
const completes = (grid: Grid, { row, col }: Cell, type: number, directions: readonly (readonly number[])[] = ways) =>
  directions.some(([down, right]) =>
    [1, 2].every((step) => typeAt(grid, { row: row + down * step, col: col + right * step }) === type),
  );

/** A full board without lines. */
export function freshGrid(random: Random): Grid {
  const grid: Grid = range(SIDE).map(() => range(SIDE).map(() => 0));
  const types = [...heroTypes];
  const before = [ways[0], ways[2]];
  for (const cell of cells) {
    shuffle(types, random);
    grid[cell.row][cell.col] = types.findLast((type) => !completes(grid, cell, type, before))!;
  }
  return grid;
}

/** All stones in rows or columns of three or more equal ones, in the order in which they leave the board. */
export function lines(grid: Grid): Cell[] {
  const found = new Set<number>();
  for (const { row, col } of cells) {
    const type = grid[row][col];
    if (!type) continue;
    for (const [down, right] of [
      [0, 1],
      [1, 0],
    ]) {
      const three = [0, 1, 2].map((step) => ({ row: row + down * step, col: col + right * step }));
      if (three.every((cell) => typeAt(grid, cell) === type))
        for (const cell of three) found.add(cell.row * SIDE + cell.col);
    }
  }
  return cells.filter(({ row, col }) => found.has(row * SIDE + col)).sort((a, b) => a.row - b.row || b.col - a.col);
}

export const hasLine = (grid: Grid): boolean => lines(grid).length > 0;

export interface Swap {
  from: Cell;
  to: Cell;
}

/** The first swap that makes a line. */
export function findMove(grid: Grid): Swap | undefined {
  const copy = grid.map((row) => [...row]);
  for (const from of cells) {
    if (from.row === SIDE - 1 || from.col === SIDE - 1) continue;
    for (const to of [
      { row: from.row + 1, col: from.col },
      { row: from.row, col: from.col + 1 },
    ]) {
      swap(copy, from, to);
      const fits = [from, to].some((cell) => completes(copy, cell, typeAt(copy, cell)));
      swap(copy, from, to);
      if (fits) return { from, to };
    }
  }
  return undefined;
}

/** Whether the game can continue without a shuffle. */
export const isAlive = (grid: Grid): boolean => hasLine(grid) || !!findMove(grid);

/** Moves the stones towards the lane and adds new ones behind them. Changes the grid and returns the movements. */
export function refill(grid: Grid, random: Random): Fall[] {
  const falls: Fall[] = [];
  const moved = range(SIDE).map(() => 0);
  const add = (from: Cell, to: Cell, type: number, isNew: boolean): void => {
    grid[to.row][to.col] = type;
    falls.push({ from, to, type, isNew, place: ++moved[to.col] });
  };
  for (const col of range(SIDE))
    for (const row of range(SIDE)) {
      if (grid[row][col]) continue;
      const next = range(SIDE).find((other) => other > row && grid[other][col]);
      if (next === undefined) break;
      const type = grid[next][col];
      grid[next][col] = 0;
      add({ row: next, col }, { row, col }, type, false);
    }
  const types = [...heroTypes];
  for (const col of range(SIDE)) {
    let arrived = 0;
    for (const row of range(SIDE)) {
      if (grid[row][col]) continue;
      shuffle(types, random);
      const type =
        types.find((one) => !completes(grid, { row, col }, one)) ?? types[Math.floor(random() * types.length)];
      add({ row: SIDE + arrived++, col }, { row, col }, type, true);
    }
  }
  return falls;
}

/** New places for all stones: the stone of the k-th cell moves to the k-th result. */
export const shuffledCells = (random: Random): Cell[] => shuffle([...cells], random);
