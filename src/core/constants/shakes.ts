/** Offsets in px of the six steps of a screen shake, for straight and for diagonal directions. */
const STRAIGHT = [10, -7, 4, -2, 1, 0];
const SLANTED = [7, -5, 2.8, -1.4, 0.7, 0];

/** Unit vectors, counterclockwise from "down". */
const DIRECTIONS = [
  [0, 1],
  [1, 1],
  [1, 0],
  [1, -1],
  [0, -1],
  [-1, -1],
  [-1, 0],
  [-1, 1],
];

/** Direction → the offsets of its steps. */
export const ShakeViewPosProConfig = DIRECTIONS.map(([x, y]) =>
  (x && y ? SLANTED : STRAIGHT).map((distance) => [x && x * distance, y && y * distance] as const),
);

/** Duration of each step in seconds. */
export const ShakeViewTimeProConfig = [0.09, 0.08, 0.06, 0.05, 0.03, 0.01];
