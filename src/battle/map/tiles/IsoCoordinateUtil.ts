import type { XY } from '../../../core/random/MathUtils';

/** Tile of an isometric map, by column and row. Odd rows are shifted right by half a tile. */
export class StaggeredCoordinate {
  constructor(
    public col = 0,
    public row = 0,
  ) {}
}

type Tile = Readonly<StaggeredCoordinate>;
type Step = readonly [col: number, row: number];

/** Converts to axes along the tile edges: `a` down to the right, `b` down to the left. */
const toAxes = ({ col, row }: Tile): [a: number, b: number] => {
  const half = 2 * col + (row & 1);
  return [(row + half) / 2, (row - half) / 2];
};
const fromAxes = (a: number, b: number): StaggeredCoordinate =>
  new StaggeredCoordinate((a - b - ((a + b) & 1)) / 2, a + b);

/** Calculations for isometric maps, whose tiles are twice as wide as high. The tile size is the height. */
export class IsoCoordinateUtil {
  /** Offsets of the neighbours: upper left, lower left, upper right, lower right. */
  static readonly isoOddDirections: readonly Step[] = [
    [0, -1],
    [0, 1],
    [1, -1],
    [1, 1],
  ];
  static readonly isoEvenDirections: readonly Step[] = [
    [-1, -1],
    [-1, 1],
    [0, -1],
    [0, 1],
  ];
  /** The tiles behind the corners: up, down, left, right. */
  private static readonly corners: readonly Step[] = [
    [0, -2],
    [0, 2],
    [-1, 0],
    [1, 0],
  ];

  static getNeighbors({ col, row }: Tile, withCorners = false): StaggeredCoordinate[] {
    const edges = row & 1 ? IsoCoordinateUtil.isoOddDirections : IsoCoordinateUtil.isoEvenDirections;
    const steps = withCorners ? [...edges, ...IsoCoordinateUtil.corners] : edges;
    return steps.map(([dx, dy]) => new StaggeredCoordinate(col + dx, row + dy));
  }

  /** The centre of a tile in px. The first tile touches the left and the upper edge. */
  static staToPoint({ col, row }: Tile, size: number): XY {
    return { x: size * (1 + 2 * col + (row & 1)), y: (size * (1 + row)) / 2 };
  }

  static pointToSta({ x, y }: XY, size: number): StaggeredCoordinate {
    const [half, row] = [x / size - 1, (2 * y) / size - 1];
    return fromAxes(Math.round((row + half) / 2), Math.round((row - half) / 2));
  }

  /** Tiles covered by a building, given its top tile: `width` tiles down to the right, or to the left if mirrored (`direction` −1). */
  static getRectWithDir(tile: Tile, width: number, height: number, direction = 1): StaggeredCoordinate[] {
    const [a, b] = toAxes(tile);
    const [right, left] = direction === -1 ? [height, width] : [width, height];
    return Array.from({ length: right * left }, (_, i) => fromAxes(a + Math.floor(i / left), b + (i % left)));
  }

  static getRectCenterPoint(tiles: readonly Tile[], size: number): XY {
    const points = tiles.map((tile) => IsoCoordinateUtil.staToPoint(tile, size));
    const middle = (values: number[]) => (Math.min(...values) + Math.max(...values)) / 2;
    return { x: middle(points.map(({ x }) => x)), y: middle(points.map(({ y }) => y)) };
  }

  /** Distance in steps across edges. */
  static getManhattanDistance(from: Tile, to: Tile): number {
    const [[a1, b1], [a2, b2]] = [toAxes(from), toAxes(to)];
    return Math.abs(a1 - a2) + Math.abs(b1 - b2);
  }
}
