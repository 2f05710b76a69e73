import type { XY } from '../../../core/random/MathUtils';

export enum OddqDirection {
  LeftUp = 0,
  RightUp = 1,
  Up = 2,
  Down = 3,
  LeftDown = 4,
  RightDown = 5,
}

/** Field of a board of flat-topped hexagons, by column and row. Odd columns are shifted down by half a row. */
export class OddqCoordinate {
  constructor(
    public col = 0,
    public row = 0,
  ) {}

  toText(): string {
    return `${this.col},${this.row}`;
  }
}

/** The same field in cube coordinates, whose sum is 0. Used for calculations. */
export class CubeCoordinate {
  constructor(
    public x = 0,
    public y = 0,
    public z = 0,
  ) {}
}

type Cell = Readonly<Pick<OddqCoordinate, 'col' | 'row'>>;

/** Offsets by direction number. */
const CUBE_DIRECTIONS = [
  [-1, 1, 0],
  [1, 0, -1],
  [0, 1, -1],
  [0, -1, 1],
  [-1, 0, 1],
  [1, -1, 0],
] as const;

const cells = (...steps: [col: number, row: number][]): readonly Cell[] => steps.map(([col, row]) => ({ col, row }));
const isOdd = (column: number): number => column & 1;

/** Converts fractional coordinates to the hexagon that contains them. */
function rounded(x: number, z: number): CubeCoordinate {
  const y = -x - z;
  const near = new CubeCoordinate(Math.round(x), Math.round(y), Math.round(z));
  const [dx, dy, dz] = [Math.abs(near.x - x), Math.abs(near.y - y), Math.abs(near.z - z)];
  if (dx > dy && dx > dz) near.x = -near.y - near.z;
  else if (dy > dz) near.y = -near.x - near.z;
  else near.z = -near.x - near.y;
  return near;
}

/** Calculations for hexagonal boards. Outer radius: from the centre to a corner; inner radius: to a side. */
export class CoordinateUtil {
  /** Offsets of the neighbours, for odd and for even columns. */
  static readonly oddqDirections = cells([-1, 0], [1, 0], [0, -1], [0, 1], [-1, 1], [1, 1]);
  static readonly evenrDirections = cells([-1, -1], [1, -1], [0, -1], [0, 1], [-1, 0], [1, 0]);

  static getOddqNeighbor({ col, row }: Cell, direction: OddqDirection): OddqCoordinate {
    const step = (isOdd(col) ? CoordinateUtil.oddqDirections : CoordinateUtil.evenrDirections)[direction];
    return new OddqCoordinate(col + step.col, row + step.row);
  }

  static oddqToCube({ col, row }: Cell): CubeCoordinate {
    const z = row - (col - isOdd(col)) / 2;
    return new CubeCoordinate(col, -col - z, z);
  }

  static cubeToOddq({ x, z }: CubeCoordinate): OddqCoordinate {
    return new OddqCoordinate(x, z + (x - isOdd(x)) / 2);
  }

  static cubeNeighbor(cube: CubeCoordinate, direction: OddqDirection): CubeCoordinate {
    return CoordinateUtil.cubeNeighborInDistance(cube, direction, 1);
  }

  static cubeNeighborInDistance({ x, y, z }: CubeCoordinate, direction: OddqDirection, steps: number): CubeCoordinate {
    const [dx, dy, dz] = CUBE_DIRECTIONS[direction];
    return new CubeCoordinate(x + dx * steps, y + dy * steps, z + dz * steps);
  }

  static oddqDistance(from: Cell, to: Cell): number {
    const [a, b] = [CoordinateUtil.oddqToCube(from), CoordinateUtil.oddqToCube(to)];
    return Math.max(Math.abs(a.x - b.x), Math.abs(a.y - b.y), Math.abs(a.z - b.z));
  }

  /** All fields within `radius` steps, column by column. */
  static oddqRange(centre: Cell, radius: number): OddqCoordinate[] {
    const { x, z } = CoordinateUtil.oddqToCube(centre);
    const found: OddqCoordinate[] = [];
    for (let dx = -radius; dx <= radius; dx++)
      for (let dz = Math.max(-radius, -dx - radius); dz <= Math.min(radius, radius - dx); dz++)
        found.push(CoordinateUtil.cubeToOddq(new CubeCoordinate(x + dx, -x - dx - z - dz, z + dz)));
    return found;
  }

  /** Centre of a field in px. The first field touches the left and top edges. */
  static oddqToPoint({ col, row }: Cell, outerRadius: number, innerRadius: number): XY {
    return { x: outerRadius * (1 + 1.5 * col), y: innerRadius * (1 + 2 * row + isOdd(col)) };
  }

  static pointToOddq(x: number, y: number, outerRadius: number, innerRadius: number): OddqCoordinate {
    const column = (x - outerRadius) / (1.5 * outerRadius);
    return CoordinateUtil.cubeToOddq(rounded(column, (y - innerRadius) / (2 * innerRadius) - column / 2));
  }
}
