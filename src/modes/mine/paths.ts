import { type Cell, COLUMNS, type Grid } from './rules';

/** A cell on a path. */
export class MineAStarNode implements Cell {
  gCost = 0;
  hCost = 0;
  parent: MineAStarNode | null = null;

  constructor(
    readonly col: number,
    readonly meter: number,
  ) {}

  equals({ col, meter }: Cell): boolean {
    return this.col === col && this.meter === meter;
  }
}

/** Ways to reach a target. */
export enum Way {
  None = 0,
  /** The player must walk there first. */
  Steps = 1,
  /** The player is already there. */
  Here = 2,
  /** The block can be dug from the player's position. */
  Beside = 3,
}

type Offset = readonly [col: number, meter: number];

const STEPS: readonly Offset[] = [
  [-1, 0],
  [1, 0],
  [0, 1],
  [0, -1],
];

/** Whether the player fits there. He needs the cell and the one above it. */
export const canStand = (grid: Grid, { col, meter }: Cell): boolean =>
  grid[col]?.[meter] === 0 && grid[col][meter + 1] === 0;

const inOrder = (grid: Grid, uid: number): Cell[] =>
  grid.flatMap((column, col) =>
    Object.entries(column)
      .flatMap(([meter, value]) => (value === uid ? [{ col, meter: Number(meter) }] : []))
      .sort((a, b) => a.meter - b.meter),
  );

/** Finds paths through the free cells of a shaft. */
export class MineAStar {
  /**
   * Positions from which a block can be dug, relative to each of its cells: beside it at the height of feet or head, below it, above it.
   */
  static readonly targetOffsetList: readonly Offset[] = [
    [-1, -1],
    [1, -1],
    [-1, 0],
    [1, 0],
    [0, -2],
    [0, 1],
  ];
  /** Positions for an empty target cell: the player's feet or his head are in it. */
  static readonly targetNoneOffsetList: readonly Offset[] = [
    [0, 0],
    [0, -1],
  ];

  /** Returns the path in reverse order, from the end to the start. Only the start if both are equal; empty if there is no path. */
  static getPath(start: Cell, end: Cell, grid: Grid): MineAStarNode[] {
    const first = new MineAStarNode(start.col, start.meter);
    if (first.equals(end)) return [first];
    if (!canStand(grid, end)) return [];
    const open = [first];
    const known = new Map([[start.meter * COLUMNS + start.col, first]]);
    while (open.length) {
      let next = 0;
      for (const [i, { gCost, hCost }] of open.entries())
        if (gCost + hCost < open[next].gCost + open[next].hCost) next = i;
      const [node] = open.splice(next, 1);
      for (const [right, up] of STEPS) {
        const cell = { col: node.col + right, meter: node.meter + up };
        const key = cell.meter * COLUMNS + cell.col;
        if (!canStand(grid, cell) || known.has(key)) continue;
        const reached = new MineAStarNode(cell.col, cell.meter);
        reached.gCost = node.gCost + 1;
        reached.hCost = Math.abs(end.col - cell.col) + Math.abs(end.meter - cell.meter);
        reached.parent = node;
        if (reached.equals(end)) return MineAStar.back(reached);
        known.set(key, reached);
        open.push(reached);
      }
    }
    return [];
  }

  private static back(end: MineAStarNode): MineAStarNode[] {
    const way: MineAStarNode[] = [];
    for (let node: MineAStarNode | null = end; node; node = node.parent) way.push(node);
    return way;
  }

  /** Cells from which the player can dig a block, in the order in which they are tried. */
  static placesFor(uid: number, grid: Grid): Cell[] {
    const places = new Map<number, Cell>();
    for (const { col, meter } of inOrder(grid, uid))
      for (const [right, up] of MineAStar.targetOffsetList) {
        const place = { col: col + right, meter: meter + up };
        if (canStand(grid, place)) places.set(place.meter * COLUMNS + place.col, place);
      }
    return [...places.values()];
  }

  /** Finds a path to an empty target, or to a cell from which the target block can be dug. */
  static tryOffsetPath(start: Cell, target: Cell, grid: Grid): { type: Way; path: MineAStarNode[] } {
    const here = new MineAStarNode(start.col, start.meter);
    if (here.equals(target)) return { type: Way.Here, path: [here] };
    const uid = grid[target.col]?.[target.meter] ?? 0;
    const isBlock = uid > 0;
    const places = isBlock
      ? MineAStar.placesFor(uid, grid)
      : MineAStar.targetNoneOffsetList.map(([right, up]) => ({ col: target.col + right, meter: target.meter + up }));
    // Do not walk if the block is already within reach.
    if (isBlock && places.some((place) => here.equals(place))) return { type: Way.Beside, path: [here] };
    for (const place of places) {
      const path = MineAStar.getPath(start, place, grid);
      if (path.length > 1) return { type: Way.Steps, path };
      if (path.length) return { type: isBlock ? Way.Beside : Way.Here, path };
    }
    return { type: Way.None, path: [] };
  }
}

/** Whether a path from a message is valid: it starts at the player, and each step leads to a free neighbouring cell. */
export function isWay(grid: Grid, start: Cell, path: readonly Cell[]): boolean {
  return path.every((cell, i) => {
    const from = path[i - 1];
    if (!from) return cell.col === start.col && cell.meter === start.meter;
    return Math.abs(cell.col - from.col) + Math.abs(cell.meter - from.meter) === 1 && canStand(grid, cell);
  });
}
