import { DIRECTIONS, STEPS } from '../../src/modes/valhalla/boards/cells';
import { Node, type NodeRow } from '../../src/modes/valhalla/boards/rules';

/**
 * The layouts of the boards. Each line is a zigzag of nine places. In odd lines (counted from 1), the first, third … places are the upper
 * ones. Lower places are adjacent to the upper places of the next line.
 * S start, K skill, o normal, x penalty, + path between other nodes.
 */
const LAYOUTS: string[][] = [
  ['', '  KoooK  ', '  ooSoo  ', '   +K+   ', ''],
  ['   oSo   ', '  KoxoK  ', '  ooooo  ', '   oKo   ', ''],
  ['  K+o+K  ', '  oo oo  ', ' xoo oox ', '   oSo   ', '  oKoKo  '],
  ['  ooxoo  ', ' KoooooK ', ' o+oSo+o ', ' xoo oox ', '  KoooK  '],
  ['ooooKoooo', 'oxoooooxo', 'K+ooSoo+K', 'oooxoxooo', ' KoooooK '],
];
const TYPES: Record<string, Node> = { S: Node.Start, K: Node.Skill, o: Node.Normal, x: Node.Punish, '+': Node.Path };
/** The amount by which a penalty node changes the level of all links, by board. */
const PUNISH = [0, -1, -1, -2, -2];

type Cell = Pick<NodeRow, 'id' | 'mapId' | 'type' | 'x' | 'y'>;

/** The nodes of a layout, the start node first. */
function cellsOf(lines: readonly string[], mapId: number): Cell[] {
  const cells = lines.flatMap((line, i) =>
    [...line].flatMap((sign, at) => {
      const [x, top] = [at + 2, 3 * i + 2];
      return TYPES[sign] ? [{ type: TYPES[sign], x, y: (x + top) % 2 ? top + 1 : top }] : [];
    }),
  );
  const start = cells.findIndex(({ type }) => type === Node.Start);
  return [cells[start], ...cells.filter((_, i) => i !== start)].map((cell, i) => ({ ...cell, id: i + 1, mapId }));
}

export function layoutOf(mapId: number): NodeRow[] {
  const cells = cellsOf(LAYOUTS[mapId - 1], mapId);
  const beside = ({ x, y }: Cell, side: number): Cell | undefined =>
    cells.find((cell) => cell.x === x + STEPS[side].x && cell.y === y + STEPS[side].y);
  /** The nodes that can be reached through a path and its branches. */
  const reached = (cell: Cell, seen: Set<number>): number[] => {
    if (cell.type !== Node.Path) return [cell.id];
    seen.add(cell.id);
    const next = DIRECTIONS.flatMap((side) => beside(cell, side) ?? []).filter(({ id }) => !seen.has(id));
    return next.flatMap((one) => reached(one, seen));
  };
  const bySide = (make: (side: number) => number[]) =>
    Object.fromEntries(DIRECTIONS.map((side) => [side, make(side)] as const).filter(([, nodes]) => nodes.length));
  const rows = cells.map(
    (cell): NodeRow => ({
      ...cell,
      shapeC: bySide((side) => [beside(cell, side)?.id ?? []].flat()),
      shapeS: bySide((side) => {
        const next = beside(cell, side);
        return next ? reached(next, new Set([cell.id])) : [];
      }),
      ...(cell.type === Node.Punish && { punishLevel: PUNISH[mapId - 1] }),
    }),
  );
  for (const [i, row] of fillingOrder(rows).entries()) row.insertOrder = i + 1;
  return rows;
}

/** The order for filling the board automatically, from the start outwards, so that each link is connected to the earlier ones. */
function fillingOrder(rows: readonly NodeRow[]): NodeRow[] {
  const found = new Set([1]);
  for (const id of found) {
    const row = rows[id - 1];
    if (row.type === Node.Punish) continue;
    for (const side of DIRECTIONS) for (const next of row.shapeS[side] ?? []) found.add(next);
  }
  return [...found].map((id) => rows[id - 1]).filter(({ type }) => type === Node.Normal);
}

export const BOARD_COUNT = LAYOUTS.length;
