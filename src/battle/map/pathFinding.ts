import type { MapGrid } from './MapGrid';

/** A cell. */
export interface GridPoint {
  X: number;
  Y: number;
}

/** Up, and then clockwise. */
const DIRECTIONS = [
  [0, -1],
  [1, -1],
  [1, 0],
  [1, 1],
  [0, 1],
  [-1, 1],
  [-1, 0],
  [-1, -1],
] as const;

const STRAIGHT = 10;
const DIAGONAL = 14;
/** Of two ways of one length the one with fewer turns is taken. */
const TURN = 100;

interface Cell extends GridPoint {
  cost: number;
  total: number;
  direction: number;
  before: Cell | undefined;
  closed: boolean;
}

/**
 * The cells at which the way from one cell to another turns, the goal first and the start left out. A goal that cannot be reached
 * gives the way to the cell nearest to it.
 */
export function findPath(grid: MapGrid, from: GridPoint, to: GridPoint): GridPoint[] {
  if (!grid.contains(from.X, from.Y) || !grid.contains(to.X, to.Y)) return [];
  const distance = (x: number, y: number): number => STRAIGHT * Math.hypot(x - to.X, y - to.Y);
  const cells = new Map<number, Cell>();
  const start: Cell = {
    ...from,
    cost: 0,
    total: distance(from.X, from.Y),
    direction: -1,
    before: undefined,
    closed: false,
  };
  cells.set(from.Y * grid.numCols + from.X, start);
  const open = [start];
  let nearest = start;
  while (open.length) {
    let best = 0;
    for (let i = 1; i < open.length; i++) if (open[i].total < open[best].total) best = i;
    const [cell] = open.splice(best, 1);
    if (cell.closed) continue;
    cell.closed = true;
    if (distance(cell.X, cell.Y) < distance(nearest.X, nearest.Y)) nearest = cell;
    if (cell.X === to.X && cell.Y === to.Y) break;
    for (const [direction, [dx, dy]] of DIRECTIONS.entries()) {
      const [X, Y] = [cell.X + dx, cell.Y + dy];
      if (!grid.isWalkableTile(X, Y)) continue;
      const key = Y * grid.numCols + X;
      const known = cells.get(key);
      const turn = cell.direction < 0 || cell.direction === direction ? 0 : TURN;
      const cost = cell.cost + (direction & 1 ? DIAGONAL : STRAIGHT) + turn;
      if (known && (known.closed || known.cost <= cost)) continue;
      const next: Cell = { X, Y, cost, total: cost + distance(X, Y), direction, before: cell, closed: false };
      cells.set(key, next);
      open.push(next);
    }
  }
  return turns(nearest);
}

function turns(goal: Cell): GridPoint[] {
  const points: GridPoint[] = [];
  let direction = -1;
  for (let cell: Cell | undefined = goal; cell?.before; cell = cell.before) {
    if (cell.direction !== direction) points.push({ X: cell.X, Y: cell.Y });
    direction = cell.direction;
  }
  return points;
}
