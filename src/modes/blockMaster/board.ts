import { records, type Tables } from '../../core/config/rows';

export const ROW_COUNT = 10;
export const COL_COUNT = 10;
export const SHAPE_SIZE = 5;
/** Number of blocks in the row. The hold box is an additional place. */
export const CHOOS_ECOUNT = 3;
export const BLOCK_IDX_LIMIT = 19;

/** Cells of the board; 0 is empty. */
export type Board = number[][];
export interface Lines {
  rows: number[];
  cols: number[];
}

export const emptyBoard = (): Board => Array.from({ length: ROW_COUNT }, () => Array(COL_COUNT).fill(0));

const cellsCache = new WeakMap<readonly number[], [row: number, col: number][]>();

/** Filled cells of a shape, from its upper left corner. */
export function cellsOf(tables: Tables, id: number): [row: number, col: number][] {
  const { shape } = tables.BlockMasterBlockConfig![id]!;
  let cells = cellsCache.get(shape);
  if (!cells) {
    cells = shape.flatMap((filled, i): [number, number][] =>
      filled === 1 ? [[Math.floor(i / SHAPE_SIZE), i % SHAPE_SIZE]] : [],
    );
    cellsCache.set(shape, cells);
  }
  return cells;
}

export const fitsAt = (tables: Tables, board: Board, id: number, row: number, col: number): boolean =>
  cellsOf(tables, id).every(([r, c]) => (board[row + r]?.[col + c] ?? 1) <= 0);

export function placesOf(tables: Tables, board: Board, id: number): { x: number; y: number }[] {
  const places: { x: number; y: number }[] = [];
  for (let x = 0; x < ROW_COUNT; x++)
    for (let y = 0; y < COL_COUNT; y++) if (fitsAt(tables, board, id, x, y)) places.push({ x, y });
  return places;
}

export function fitsAnywhere(tables: Tables, board: Board, id: number): boolean {
  for (let row = 0; row < ROW_COUNT; row++)
    for (let col = 0; col < COL_COUNT; col++) if (fitsAt(tables, board, id, row, col)) return true;
  return false;
}

/** Returns the rows and columns without an empty cell. */
export function fullLines(board: Board): Lines {
  const rows = board.flatMap((row, i) => (row.every(Boolean) ? [i] : []));
  const cols = board[0].flatMap((_, i) => (board.every((row) => row[i]) ? [i] : []));
  return { rows, cols };
}

export function clearLines(board: Board, { rows, cols }: Lines): void {
  for (const row of rows) board[row].fill(0);
  for (const col of cols) for (const row of board) row[col] = 0;
}

/** Calculates the points for placed blocks and cleared lines. */
export function pointsOf(
  tables: Tables,
  blocks: Readonly<Record<number, number>>,
  lines: Readonly<Record<number, number>>,
): number {
  let points = 0;
  for (const [id, count] of Object.entries(blocks)) points += count * tables.BlockMasterBlockConfig![Number(id)]!.score;
  for (const [id, count] of Object.entries(lines))
    points += count * (tables.BlockMasterScoreConfig?.[Number(id)]?.score ?? 0);
  return points;
}

// ---- deals

const MOST_LEVEL = 7;
export const levelAt = (score: number): number => Math.min(MOST_LEVEL, 1 + Math.floor(score / 1000));

/**
 * By level: number of shapes without a place from which the second method is used, and the share of such shapes in
 * percent.
 */
const DEALS: readonly (readonly [least: number, misfits: number])[] = [
  [0, 0],
  [0, 0],
  [1, 20],
  [1, 25],
  [1, 30],
  [1, 35],
  [1, 40],
  [1, 45],
];
/** Shapes by size. The fuller the board, the less often small shapes are dealt. */
const [SMALL, LARGE, SQUARE] = [[0, 1, 5, 9, 10, 11, 12, 17], [2, 3, 4, 6, 7, 8, 13, 14, 15, 16], [18]];
const SLOPES = [0, 0, -0.225, -0.2625, -0.3, -0.3375, -0.375, -0.45];
const [EVEN, RARE] = [45, 10];

export type Random = () => number;

const oneOf = (pool: readonly number[], random: Random): number => pool[Math.floor(random() * pool.length)];

/** Weights of the three pools of the first method. */
export function poolWeights(board: Board, level: number): number[] {
  const filled = board.flat().filter(Boolean).length;
  const shift = SLOPES[Math.min(level, MOST_LEVEL)] * filled;
  return [Math.max(0, EVEN + shift), Math.max(0, EVEN - shift), RARE];
}

/** Deals a new row of shapes. With the second method, at most one of them does not fit on the board. */
export function dealRow(tables: Tables, board: Board, level: number, random: Random): number[] {
  const all = records(tables.BlockMasterBlockConfig)
    .map((_, id) => id)
    .slice(0, BLOCK_IDX_LIMIT);
  const misfits = all.filter((id) => !fitsAnywhere(tables, board, id));
  const [least, share] = DEALS[Math.min(level, MOST_LEVEL)];
  if (misfits.length < least) {
    const weights = poolWeights(board, level);
    const total = weights.reduce((sum, weight) => sum + weight, 0);
    return Array.from({ length: CHOOS_ECOUNT }, () => {
      const at = random() * total;
      const pool = at < weights[0] ? SMALL : at < weights[0] + weights[1] ? LARGE : SQUARE;
      return oneOf(pool, random);
    });
  }
  const fitting = all.filter((id) => !misfits.includes(id));
  let hasMisfit = false;
  return Array.from({ length: CHOOS_ECOUNT }, () => {
    const isMisfit = !hasMisfit && misfits.length > 0 && random() * 100 < share;
    hasMisfit ||= isMisfit;
    return oneOf(isMisfit || !fitting.length ? misfits : fitting, random);
  });
}

/**
 * Returns whether the run is over because no shape of the row and the hold box can be placed. This is not the case if
 * the last shape of the row can go into the hold box, if only a held shape is left, or if the player has a refresh
 * prop.
 */
export function isStuck(
  tables: Tables,
  board: Board,
  slots: readonly number[],
  props: { hold: number; refresh: number },
): boolean {
  const left = slots.filter((id) => id >= 0);
  if (!left.length || props.refresh > 0 || left.some((id) => fitsAnywhere(tables, board, id))) return false;
  if (left.length > 1) return true;
  return slots[CHOOS_ECOUNT] < 0 && props.hold <= 0;
}
