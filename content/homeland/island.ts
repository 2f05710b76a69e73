import { HomelandConst } from '../../src/modes/homeland/HomelandConst';

const SIZE = HomelandConst.SHORT_DIAGONAL;
export const [WIDTH, HEIGHT] = [HomelandConst.MAP_WIDTH, HomelandConst.MAP_HEIGHT];
const [COLUMNS, ROWS] = [50, 174];
/** The central tile in coordinates along the tile edges: `a` to the lower right, `b` to the lower left. */
const [MIDDLE_A, MIDDLE_B] = [68, 18];
export const MIDDLE = [SIZE * (1 + MIDDLE_A - MIDDLE_B), (SIZE * (1 + MIDDLE_A + MIDDLE_B)) / 2] as const;

/** Side length of a garden and width of the paths between gardens, in tiles. */
const [GARDEN, PATH] = [11, 2];
const PITCH = GARDEN + PATH;
const HALF = (GARDEN - 1) / 2;

export type Garden = readonly [i: number, j: number];
/** The gardens, by the area level that unlocks them. */
export const areas: readonly (readonly Garden[])[] = [
  [
    [0, 0],
    [0, 1],
    [1, 1],
  ],
  [[1, 0]],
  [
    [1, 2],
    [2, 1],
  ],
  [
    [-1, 0],
    [0, -1],
  ],
  [
    [-1, 1],
    [0, 2],
  ],
  [
    [1, -1],
    [2, 0],
  ],
  [[2, 2]],
  [
    [-1, -1],
    [-2, -1],
    [-1, -2],
    [-2, -2],
  ],
  [
    [-2, 0],
    [-2, 1],
    [-1, 2],
  ],
  [
    [0, -2],
    [1, -2],
    [2, -1],
  ],
];

const levels = new Map(areas.flatMap((gardens, i) => gardens.map((garden) => [garden.join(), i + 1] as const)));
export const gardens: readonly Garden[] = areas.flat();

/** The ponds: their garden and the tiles with water. */
export const ponds: readonly (readonly [garden: Garden, a1: number, b1: number, a2: number, b2: number])[] = [
  [[0, 1], 5, 4, 10, 9],
  [[2, 1], 1, 1, 8, 6],
  [[-1, 0], 2, 3, 8, 9],
  [[2, 0], 3, 1, 9, 8],
  [[-2, 1], 1, 2, 8, 8],
];

/** Converts tile coordinates relative to the centre to px on the map. */
export const toPixels = (a: number, b: number): readonly [x: number, y: number] => [
  MIDDLE[0] + (a - b) * SIZE,
  MIDDLE[1] + ((a + b) * SIZE) / 2,
];

/** Corner of a garden, in tiles from the middle. */
export const cornerOf = ([i, j]: Garden): readonly [a: number, b: number] => [i * PITCH - HALF, j * PITCH - HALF];

/** The column and row of a tile. */
export const tileAt = (a: number, b: number): { x: number; y: number } => {
  const [row, difference] = [MIDDLE_A + a + MIDDLE_B + b, MIDDLE_A + a - MIDDLE_B - b];
  return { x: (difference - (row & 1)) / 2, y: row };
};

/** A tile of a garden, counted from its corner. */
export const tileIn = (garden: Garden, a: number, b: number): { x: number; y: number } => {
  const [fromA, fromB] = cornerOf(garden);
  return tileAt(fromA + a, fromB + b);
};

const NOTHING = [0, 0, 0, 0];
const [LAND, WATER, WAY] = [1, 2, 3];

function tile(column: number, row: number): number[] {
  const half = 2 * column + (row & 1);
  const [a, b] = [(row + half) / 2 - MIDDLE_A + HALF, (row - half) / 2 - MIDDLE_B + HALF];
  const [i, j] = [Math.floor(a / PITCH), Math.floor(b / PITCH)];
  const [inA, inB] = [a - i * PITCH, b - j * PITCH];
  const [onWayA, onWayB] = [inA >= GARDEN, inB >= GARDEN];
  if (!onWayA && !onWayB) {
    const level = levels.get(`${i},${j}`);
    if (!level) return NOTHING;
    const isWater = ponds.some(
      ([garden, a1, b1, a2, b2]) =>
        garden[0] === i && garden[1] === j && inA >= a1 && inA <= a2 && inB >= b1 && inB <= b2,
    );
    return [1, level, isWater ? WATER : LAND, 1];
  }
  // A path belongs to the neighbouring garden that is unlocked last, because the mist of locked gardens covers it.
  const beside = [i, onWayA ? i + 1 : i].flatMap((x) => [j, onWayB ? j + 1 : j].map((y) => levels.get(`${x},${y}`)));
  const level = Math.max(...beside.map((found) => found ?? 0));
  return level ? [0, level, WAY, 1] : NOTHING;
}

export const gridData: number[][][] = Array.from({ length: COLUMNS }, (_, column) =>
  Array.from({ length: ROWS }, (_each, row) => tile(column, row)),
);

/** The signs of the areas, starting with the second. They are on the paths that lead there. */
export const signs: readonly (readonly [a: number, b: number])[] = [
  [7, 6],
  [19, 19],
  [-7, -3],
  [-6, 19],
  [19, -6],
  [24, 20],
  [-7, -11],
  [-20, 7],
  [7, -20],
];

export const island = {
  gridData,
  col: COLUMNS,
  row: ROWS,
  tileTotalCount: gridData.flat().filter(([buildable]) => buildable).length,
  billboards: Object.fromEntries(signs.map(([a, b], i) => [i + 2, tileAt(a, b)])),
  /** The initial positions of the buildings that every home has. */
  spBuildings: {
    170011: tileIn([0, 0], 1, 1),
    170012: tileIn([0, 0], 7, 1),
    170013: tileIn([0, 0], 8, 8),
    170021: tileIn([1, 1], 1, 1),
    170022: tileIn([1, 1], 7, 1),
    170023: tileIn([0, 1], 1, 1),
    170024: tileIn([0, 1], 1, 7),
  },
};
