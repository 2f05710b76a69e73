const [WIDTH, HEIGHT, CELL] = [720, 1800, 40];
/** Where people walk: rows of cells, from the upper end of the street to its lower one. */
const LANES = [15, 16, 25, 26, 35, 36, 42, 43];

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
