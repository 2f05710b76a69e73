import type { XY } from '../../core/random/MathUtils';

export enum EColorValue {
  Walkable = 0,
  Obstacle = 1,
  Fall = 2,
}
/** Side of a cell in px. */
export const GRID_SIZE = 20;
export type Grid = EColorValue[][];

/** The middle of a cell on the map. */
export const gridToPixel = (x: number, y: number): XY => ({ x: (x + 0.5) * GRID_SIZE, y: (y + 0.5) * GRID_SIZE });
export const pixelToGrid = ({ x, y }: XY): XY => ({ x: Math.floor(x / GRID_SIZE), y: Math.floor(y / GRID_SIZE) });

/** Writes a row as runs: "3x2 5x0" are three cells of class 2 and five of class 0. */
export function compressGridRow(row: readonly EColorValue[]): string {
  const runs: [count: number, value: EColorValue][] = [];
  for (const value of row) {
    const last = runs.at(-1);
    if (last?.[1] === value) last[0]++;
    else runs.push([1, value]);
  }
  return runs.map(([count, value]) => `${count}x${value}`).join(' ');
}

export const readGridRow = (text: string): EColorValue[] =>
  text.split(' ').flatMap((run) => {
    const [count, value] = run.split('x').map(Number);
    return Array<EColorValue>(count).fill(value);
  });

interface Node {
  coord: XY;
  gCost: number;
  hCost: number;
  parent?: Node;
}
const far = (a: XY, b: XY): number => Math.hypot(a.x - b.x, a.y - b.y);
const keyOf = ({ x, y }: XY): string => `${x},${y}`;
const sides = [
  [-1, 0],
  [1, 0],
  [0, -1],
  [0, 1],
];

/** Finds ways over walkable cells, without diagonal steps. */
export class AStar {
  constructor(private readonly grids: Grid) {}

  isWalkable = ({ x, y }: XY): boolean => this.grids[y]?.[x] === EColorValue.Walkable;

  /** The walkable cell that is nearest to a point of the map, up to a distance in px. */
  nearest(at: XY, most: number): XY | null {
    const from = pixelToGrid(at);
    const reach = Math.ceil(most / GRID_SIZE);
    let [best, least]: [XY | null, number] = [null, most];
    for (let y = from.y - reach; y <= from.y + reach; y++)
      for (let x = from.x - reach; x <= from.x + reach; x++) {
        const distance = far(gridToPixel(x, y), at);
        if (distance <= least && this.isWalkable({ x, y })) [best, least] = [{ x, y }, distance];
      }
    return best;
  }

  /** The cells after the start up to the end; null without a way. */
  getPathByNode(start: XY, end: XY): XY[] | null {
    const open: Node[] = [{ coord: start, gCost: 0, hCost: far(start, end) }];
    const closed = new Set<string>();
    while (open.length) {
      open.sort((a, b) => a.gCost + a.hCost - b.gCost - b.hCost);
      const node = open.shift()!;
      if (node.coord.x === end.x && node.coord.y === end.y) return wayTo(node);
      closed.add(keyOf(node.coord));
      for (const [right, down] of sides) {
        const coord = { x: node.coord.x + right, y: node.coord.y + down };
        if (!this.isWalkable(coord) || closed.has(keyOf(coord))) continue;
        const gCost = node.gCost + 1;
        const known = open.find((one) => one.coord.x === coord.x && one.coord.y === coord.y);
        if (!known) open.push({ coord, gCost, hCost: far(coord, end), parent: node });
        else if (gCost < known.gCost) Object.assign(known, { gCost, parent: node });
      }
    }
    return null;
  }
}

function wayTo(end: Node): XY[] {
  const way: XY[] = [];
  for (let node: Node | undefined = end; node; node = node.parent) way.unshift(node.coord);
  return way.slice(1);
}
