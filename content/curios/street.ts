const [WIDTH, HEIGHT, CELL] = [680, 1400, 40];
/** Where people walk: a row of cells before each shop, from the upper end of the street to its lower one. */
const LANES = [12, 20, 26, 33];

/** The street in cells. Between the lanes stand shops and barrows. */
export const street = {
  realWidth: WIDTH,
  realHeight: HEIGHT,
  blockw: CELL,
  blockh: CELL,
  datas: Array.from({ length: HEIGHT / CELL }, (_, row) =>
    Array<number>(WIDTH / CELL).fill(LANES.includes(row) ? 0 : 1),
  ).flat(),
};
