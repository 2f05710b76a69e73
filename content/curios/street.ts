const [WIDTH, HEIGHT, CELL] = [680, 1400, 40];
/** The rows of cells on which people walk, one in front of each shop, from top to bottom. */
const LANES = [12, 20, 26, 33];

/** The street as a map of cells. The areas between the rows are blocked by shops and barrows. */
export const street = {
  realWidth: WIDTH / CELL,
  realHeight: HEIGHT / CELL,
  blockw: CELL,
  blockh: CELL,
  datas: Array.from({ length: HEIGHT / CELL }, (_, row) =>
    Array<number>(WIDTH / CELL).fill(LANES.includes(row) ? 0 : 1),
  ).flat(),
};
