import { HexAStar, HexAStarNode } from '../../../battle/map/paths/HexAStar';
import { CoordinateUtil, OddqCoordinate, OddqDirection } from '../../../battle/map/tiles/CoordinateUtil';
import type { Cell } from './steps';

/** The player uses the left half of the board, the enemy the right one. */
export const [COLUMNS, ROWS, OWN_COLUMNS] = [8, 7, 4];
/** In ascending order. */
export const DIRECTIONS = [0, 1, 2, 3, 4, 5] as const satisfies readonly OddqDirection[];

export const checkHex = (col: number, row: number): boolean => col >= 0 && col < COLUMNS && row >= 0 && row < ROWS;
export const isSame = (a: Cell, b: Cell): boolean => a.col === b.col && a.row === b.row;
/** Line-ups are stored from their owner's point of view, so an enemy's line-up must be mirrored. */
export const mirrored = ({ col, row }: Cell): Cell => ({ col: COLUMNS - 1 - col, row });

/** All fields of the board, column by column. */
export const CELLS: readonly OddqCoordinate[] = Array.from(
  { length: COLUMNS * ROWS },
  (_, i) => new OddqCoordinate(Math.floor(i / ROWS), i % ROWS),
);

/** Fields of the board within `radius` steps. The results of fights depend on this order. */
export const oddqRange = (centre: Cell, radius: number): OddqCoordinate[] =>
  CoordinateUtil.oddqRange(centre, radius).filter(({ col, row }) => checkHex(col, row));

const { LeftUp, RightUp, Up, Down, LeftDown, RightDown } = OddqDirection;
/** Neighbouring directions of each direction. */
const BESIDE: Record<OddqDirection, readonly [OddqDirection, OddqDirection]> = {
  [LeftUp]: [RightUp, Down],
  [RightUp]: [Down, LeftUp],
  [Up]: [LeftDown, RightDown],
  [Down]: [RightUp, LeftUp],
  [LeftDown]: [Up, RightDown],
  [RightDown]: [Up, LeftDown],
};

/** Returns the fields of a wide line, some possibly twice. */
export function getLineArea(start: Cell, direction: OddqDirection, length: number, halfWidth: number): Cell[] {
  const area: OddqCoordinate[] = [];
  const first = CoordinateUtil.oddqToCube(start);
  for (let step = 1; step <= length; step++) {
    const middle = CoordinateUtil.cubeNeighborInDistance(first, direction, step);
    area.push(CoordinateUtil.cubeToOddq(middle));
    for (let beside = 1; beside <= halfWidth; beside++)
      for (const side of BESIDE[direction])
        area.push(CoordinateUtil.cubeToOddq(CoordinateUtil.cubeNeighborInDistance(middle, side, beside)));
  }
  return area.filter(({ col, row }) => checkHex(col, row));
}

/** Path finding between heroes on the board. */
export class TeamFightHexAStar extends HexAStar {
  /** `isFree` returns whether a field is unoccupied. */
  constructor(private readonly isFree: (cell: Cell) => boolean) {
    super();
  }

  protected override getNeighbourCoords(
    { coord }: HexAStarNode,
    _start: OddqCoordinate,
    goal: OddqCoordinate,
  ): OddqCoordinate[] {
    return DIRECTIONS.map((direction) => CoordinateUtil.getOddqNeighbor(coord, direction)).filter(
      (cell) => checkHex(cell.col, cell.row) && (isSame(cell, goal) || this.isFree(cell)),
    );
  }

  /** Path including start and target; empty if there is none. */
  getHexPath(from: OddqCoordinate, to: OddqCoordinate): OddqCoordinate[] {
    return this.getPath(new HexAStarNode(from, 0, this.heuristic(from, to)), new HexAStarNode(to)) ?? [];
  }
}
