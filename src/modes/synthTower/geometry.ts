// The map consists of 10 × 14 cells. The board covers 6 × 6 of them, and its cells are counted from there: row -1 is the city with its two
// towers, and monsters appear from row 9 downwards. All positions are pixels on the map.

export interface Point {
  x: number;
  y: number;
}

export const TILE = { width: 96, height: 94.27 };
export const MAP = { columns: 10, rows: 14 };
export const BOARD = { columns: 6, rows: 6, startX: 2, startY: 4 };
const CITY_ROW = 3;
/** The row of the board's cells in which monsters appear. */
export const DOOR_ROW = 9;

/** Center of a cell of the board. */
export const centerOf = ({ x, y }: Point): Point => ({
  x: (x + BOARD.startX + 0.5) * TILE.width,
  y: (y + BOARD.startY + 0.5) * TILE.height,
});

export const cornerOf = ({ x, y }: Point): Point => ({
  x: (x + BOARD.startX) * TILE.width,
  y: (y + BOARD.startY) * TILE.height,
});

/** The cell of the map at a point. A point on the left or upper edge of a cell belongs to the cell before it. */
export const mapCellAt = ({ x, y }: Point): Point => ({
  x: Math.ceil(x / TILE.width) - 1,
  y: Math.ceil(y / TILE.height) - 1,
});

/** The cell of the board at a point; also outside of the board. */
export function cellAt(point: Point): Point {
  const { x, y } = mapCellAt(point);
  return { x: x - BOARD.startX, y: y - BOARD.startY };
}

export const CITY = {
  middle: (CITY_ROW + 0.5) * TILE.height,
  bottom: (CITY_ROW + 1) * TILE.height,
};
