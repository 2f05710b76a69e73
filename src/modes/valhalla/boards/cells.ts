// Size of the node grid: columns of hexagons, every second one shifted by half a hexagon.

export const VALHALLA_FORMATION_RECT_WIDTH = 81;
export const VALHALLA_FORMATION_HEX_SIZE = 94;
export const VALHALLA_FORMATION_RECT_HEIGHT = VALHALLA_FORMATION_HEX_SIZE / 2;
export const [VALHALLA_FORMATION_INIT_OFFSET_X, VALHALLA_FORMATION_INIT_OFFSET_Y] = [-70, -60];
export const [VALHALLA_FORMATION_INIT_NODE_WIDTH, VALHALLA_FORMATION_INIT_NODE_HEIGHT] = [58, 58];

export interface Cell {
  x: number;
  y: number;
}

export const DIRECTIONS = [0, 1, 2, 3, 4, 5];
export const opposite = (direction: number): number => (direction + 3) % 6;
/** The offset from a cell to each neighbour: up, then clockwise. */
export const STEPS: readonly Cell[] = [
  { x: 0, y: -2 },
  { x: 1, y: -1 },
  { x: 1, y: 1 },
  { x: 0, y: 2 },
  { x: -1, y: 1 },
  { x: -1, y: -1 },
];

export const idOfCell = (x: number, y: number): number => (x << 16) | y;
export const cellOfId = (id: number): Cell => ({ x: (id >> 16) & 65_535, y: id & 65_535 });

/** Top left corner of a node. */
export const placeOfCell = ({ x, y }: Cell): Cell => ({
  x: x * VALHALLA_FORMATION_RECT_WIDTH + VALHALLA_FORMATION_INIT_OFFSET_X,
  y: y * VALHALLA_FORMATION_RECT_HEIGHT + VALHALLA_FORMATION_INIT_OFFSET_Y,
});

/** The hexagon around a point of the board; null beyond its edges. */
export function cellAt(x: number, y: number): Cell | null {
  const half = VALHALLA_FORMATION_INIT_NODE_WIDTH / 2;
  const column = (x - half - VALHALLA_FORMATION_INIT_OFFSET_X) / VALHALLA_FORMATION_RECT_WIDTH;
  const row = (y - half - VALHALLA_FORMATION_INIT_OFFSET_Y) / VALHALLA_FORMATION_RECT_HEIGHT;
  const far = (cell: Cell): number =>
    Math.hypot((cell.x - column) * VALHALLA_FORMATION_RECT_WIDTH, (cell.y - row) * VALHALLA_FORMATION_RECT_HEIGHT);
  const around = [Math.floor(column), Math.ceil(column)].flatMap((cx) =>
    [-1, 0, 1, 2].map((dy) => ({ x: cx, y: Math.floor(row) + dy })).filter((cell) => (cell.x + cell.y) % 2 === 0),
  );
  const [nearest] = around.sort((a, b) => far(a) - far(b));
  return nearest.x >= 0 && nearest.y >= 0 ? nearest : null;
}
