/*
 * Checks the path finders on small maps drawn as text, in which # is an obstacle. One test
 * generates maps from a fixed seed and compares both grid finders with a slower, independent cost
 * calculation, so it accepts any path of the right cost. Several others expect exact cells, with
 * the target first and the start left out. The hexagon search gets its board from a subclass
 * inside its test.
 */
import { expect, test } from 'vitest';
import { SeededRandom } from '../../../core/random/SeededRandom';
import { MapGrid } from '../MapGrid';
import { CoordinateUtil, OddqCoordinate } from '../tiles/CoordinateUtil';
import { IsoCoordinateUtil } from '../tiles/IsoCoordinateUtil';
import { AStarPathFinding } from './AStarPathFinding';
import { HexAStar, HexAStarNode } from './HexAStar';
import { JumpPointPathFinding } from './JumpPointPathFinding';
import type { GridPoint } from './MapCellBase';
import { PathFindingBase } from './PathFindingBase';

/**
 * The first row sets the width, so all rows must be equally long.
 */
const ground = (...rows: string[]): MapGrid => {
  const grid = new MapGrid();
  const codes = [...rows.join('')].map((cell) => (cell === '#' ? 1 : 0));
  grid.initGrid(rows.length, rows[0].length, codes, 64, 64);
  return grid;
};
/**
 * An empty path becomes '' and a missing one stays undefined, so expectations can tell them apart.
 */
const shown = (way: readonly GridPoint[] | undefined): string | undefined =>
  way?.map(({ X, Y }) => `${X},${Y}`).join(' ');

function finders(grid: MapGrid): [JumpPointPathFinding, AStarPathFinding] {
  const both: [JumpPointPathFinding, AStarPathFinding] = [new JumpPointPathFinding(), new AStarPathFinding()];
  for (const finder of both) finder.initFromMap(grid);
  return both;
}

/** Cost of the shortest path from a cell to every other one. */
function costs(grid: MapGrid, x: number, y: number): number[] {
  const found: number[] = Array(grid.numCols * grid.numRows).fill(Number.POSITIVE_INFINITY);
  found[y * grid.numCols + x] = 0;
  // Repeats passes until no cell gets cheaper. Unreached cells stay at infinity and pass nothing
  // on, because infinity plus a step undercuts no cost.
  for (let changed = true; changed; ) {
    changed = false;
    for (const [i, cost] of found.entries())
      for (let d = 0; d < 8; d++) {
        const X = (i % grid.numCols) + PathFindingBase.NEIGHBOR_POS_X_VALUES[d];
        const Y = Math.floor(i / grid.numCols) + PathFindingBase.NEIGHBOR_POS_Y_VALUES[d];
        const next = cost + PathFindingBase.MOVECOST[d & 1];
        // Only the entered cell is tested, so a diagonal step between two obstacles is allowed.
        // Column -1 must be rejected here, since its index would fall into the previous row.
        if (!grid.isWalkableTile(X, Y) || next >= found[Y * grid.numCols + X]) continue;
        found[Y * grid.numCols + X] = next;
        changed = true;
      }
  }
  return found;
}

/** Cost of a path; undefined if it crosses an obstacle. */
function costOf(grid: MapGrid, start: GridPoint, way: readonly GridPoint[]): number {
  let cost = 0;
  let { X, Y } = start;
  // The target comes first, so the way is walked from its end. From 0,0 the way 3,1 1,1 costs 14 +
  // 10 + 10 = 34.
  for (const turn of way.toReversed())
    while (X !== turn.X || Y !== turn.Y) {
      const [dx, dy] = [Math.sign(turn.X - X), Math.sign(turn.Y - Y)];
      X += dx;
      Y += dy;
      // NaN equals no cost in the table, so the expectation fails.
      if (!grid.isWalkableTile(X, Y)) return Number.NaN;
      cost += dx && dy ? 14 : 10;
    }
  return cost;
}

test('both path finders return a shortest path, or the path to the nearest reachable cell', () => {
  const random = new SeededRandom(11);
  for (let round = 0; round < 150; round++) {
    // The seed fixes the order of the random numbers, so an added or moved call changes the maps
    // that follow.
    const [width, height] = [random.nextVal(3, 18), random.nextVal(3, 18)];
    const share = random.nextVal(0, 45);
    const line = () => Array.from({ length: width }, () => (random.nextVal(0, 100) < share ? '#' : '.')).join('');
    const grid = ground(...Array.from({ length: height }, line));
    const [start, goal] = [0, 1].map(() => ({ X: random.nextVal(0, width), Y: random.nextVal(0, height) }));
    if (!grid.isWalkableTile(start.X, start.Y) || (start.X === goal.X && start.Y === goal.Y)) continue;
    const cost = costs(grid, start.X, start.Y);
    const far = (x: number, y: number) => Math.hypot(x - goal.X, y - goal.Y);
    // Zero if the goal can be reached; 1e9 keeps unreached cells from winning.
    const nearest = Math.min(...cost.map((c, i) => (c < 1e9 ? far(i % width, Math.floor(i / width)) : 1e9)));
    const [jump, star] = finders(grid).map(
      (finder) => finder.getPathByGridPos(start.X, start.Y, goal.X, goal.Y, false) ?? [],
    );
    for (const way of [jump, star]) {
      // An empty way means staying at the start. Several cells can be equally near, so the cost is
      // looked up for the end this finder chose.
      const end = way[0] ?? start;
      expect(far(end.X, end.Y)).toBeCloseTo(nearest);
      expect(costOf(grid, start, way)).toBe(cost[end.Y * width + end.X]);
    }
  }
});

test('paths in pixels start next to an obstacle and never outside the map', () => {
  const [jump] = finders(ground('..#....', '.......', '.......'));
  const way = (x1: number, y1: number, x2: number, y2: number) => shown(jump.getPath(x1, y1, x2, y2));
  expect(way(32, 32, 416, 32)).toBe('6,0 3,0 2,1 1,1');
  // Pixel 180 lies in column 2 (180 / 64 = 2.8), the obstacle. The same start given as a cell
  // yields an empty path below.
  expect(way(180, 10, 416, 32)).toBe('6,0');
  expect(way(32, 32, 40, 50)).toBe('0,0');
  expect(way(32, 32, 999, 32)).toBe('');
  expect(way(32, 32, Number.NaN, 32)).toBe('');
  expect(jump.getPathByGridPos(2, 0, 6, 0)).toEqual([]);
});

test('the cell finder uses straight lines, lists all cells on request, and respects new obstacles', () => {
  const [, star] = finders(ground('.....', '.....', '.....'));
  const way = (...flags: boolean[]) => shown(star.getPathByGridPos(0, 0, 4, 2, ...flags));
  expect(way()).toBe('4,2');
  // Two diagonal and two straight steps; the start is not listed.
  expect(way(true, true)?.split(' ')).toHaveLength(4);
  for (const y of [0, 1]) star.setCanMove(2, y, false);
  expect(way()).toBe('4,2 2,2');
  star.setCanMove(2, 2, false);
  // Column 2 is now closed, and 1,2 is the reachable cell nearest to 4,2.
  expect(way()).toBe('1,2 1,1');
  expect(star.getPathByGridPos(1, 1, 1, 1)).toBeUndefined();
  // Points come in walking order, 300 px apart, with none for the last 150 px. A target about 219
  // px away is itself the only point.
  expect(star.getLinePath(0, 0, 750, 0)).toEqual([300, 600].map((x) => ({ x, y: 0 })));
  expect(star.getLinePath(0, 0, 200, 90)).toEqual([{ x: 200, y: 90 }]);
});

test('a map of diamonds uses its own neighbours', () => {
  // Even directions, which count as straight, take neighbours 0 to 3; odd ones take 4 to 7.
  const order = [0, 4, 2, 7, 3, 5, 1, 6];
  const star = new AStarPathFinding();
  star.initFromMap(ground('....', '....', '....', '....', '....'), (col, row, direction) => {
    const near = IsoCoordinateUtil.getNeighbors({ col, row }, true)[order[direction]];
    return { x: near.col, y: near.row };
  });
  // A vertical step skips a row, so two steps lead from row 4 to row 0.
  expect(shown(star.getPathByGridPos(1, 4, 1, 0, false, true))).toBe('1,0 1,2');
  expect(shown(star.getPathByGridPos(0, 0, 1, 2, false, true))).toBe('1,2 0,1');
});

test('the hexagon search avoids blocked cells', () => {
  class Board extends HexAStar {
    protected getNeighbourCoords({ coord }: HexAStarNode): OddqCoordinate[] {
      const near = [0, 1, 2, 3, 4, 5].map((direction) => CoordinateUtil.getOddqNeighbor(coord, direction));
      // Column 2 is open only in row 3. The bounds also make the search for 9,9 run out of cells.
      return near.filter(({ col, row }) => col >= 0 && row >= 0 && col < 5 && row < 4 && !(col === 2 && row < 3));
    }
  }
  const node = (col: number, row: number) => new HexAStarNode(new OddqCoordinate(col, row));
  const way = new Board().getPath(node(0, 0), node(4, 0));
  // Four steps to 2,3 and four more to 4,0 make nine cells, including the start.
  expect(way?.map((coord) => coord.toText())).toHaveLength(9);
  expect(way?.some((coord) => coord.toText() === '2,3')).toBe(true);
  expect(new Board().getPath(node(0, 0), node(9, 9))).toBeNull();
});
