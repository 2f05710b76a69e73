import { BLOCKS_END, COLUMNS, type MineBlockRows } from '../rules';
import type { EventCount, MineTables } from '../tables';

/** A cell of the editor's grid. Rows count from the bottom. */
export interface EditorCell {
  pos: [row: number, col: number];
  blockId: number;
  /** The type of the event in the block; 0 for none. */
  eventType: number;
}

export const ROWS = 10;

export const emptyGrid = (): EditorCell[][] =>
  Array.from({ length: ROWS }, (_, row) =>
    Array.from({ length: COLUMNS }, (_, col): EditorCell => ({ pos: [row, col], blockId: 0, eventType: 0 })),
  );

/** Returns the cells covered by blocks, and the cells where blocks overlap. */
export function filled(cells: readonly (readonly EditorCell[])[], rows: MineBlockRows) {
  const grid = cells.map((row) => row.map(({ blockId }) => blockId));
  const overlaps: [row: number, col: number][] = [];
  for (const [row, line] of cells.entries())
    for (const [col, { blockId }] of line.entries()) {
      const block = blockId > 0 && blockId <= BLOCKS_END ? rows[blockId] : undefined;
      for (const [up, values] of (block?.shape ?? []).entries())
        for (const [right, value] of values.entries()) {
          if (grid[row + up]?.[col + right] === undefined) continue;
          if ((up || right) && grid[row + up][col + right] > 0) overlaps.push([row + up, col + right]);
          grid[row + up][col + right] = value;
        }
    }
  return { grid, overlaps };
}

/** The number of events of each type, in the format of the tables. */
export function eventText(cells: readonly (readonly EditorCell[])[]): string {
  const counts = new Map<number, number>();
  for (const { eventType } of cells.flat()) if (eventType) counts.set(eventType, (counts.get(eventType) ?? 0) + 1);
  const parts = [...counts].sort(([a], [b]) => a - b).map(([event, count]) => `{event=${event},count=${count}}`);
  return `{${parts.join(',')}}`;
}

const whole = (value: unknown): number => (Number.isInteger(value) && (value as number) > 0 ? (value as number) : 0);

/** Reads exported cells. Returns undefined if the text has another format. */
export function parsed(text: string, rows: MineBlockRows): EditorCell[][] | undefined {
  let data: unknown;
  try {
    data = JSON.parse(text);
  } catch {
    return undefined;
  }
  if (!Array.isArray(data)) return undefined;
  const cells = emptyGrid();
  for (const cell of cells.flat()) {
    const { blockId, eventType } = (data[cell.pos[0]]?.[cell.pos[1]] ?? {}) as Partial<EditorCell>;
    cell.blockId = rows[whole(blockId)] ? whole(blockId) : 0;
    cell.eventType = whole(eventType);
  }
  return cells;
}

/** Levels whose number of events does not match the total of all their pieces. */
export function wrongLevels({
  MineLevelConfig,
  MinePieceConfig,
}: Pick<MineTables, 'MineLevelConfig' | 'MinePieceConfig'>) {
  const pieces = Object.values(MinePieceConfig).flatMap((piece) => piece ?? []);
  const sum = (lists: readonly EventCount[], times = 1): string => {
    const counts: Record<number, number> = {};
    for (const { event, count } of lists) counts[event] = (counts[event] ?? 0) + count * times;
    return JSON.stringify(counts);
  };
  const wrong: Record<number, number[][]> = {};
  for (const level of Object.values(MineLevelConfig))
    if (
      level &&
      sum(level.levelInfo) !==
        sum(
          pieces.flatMap(({ eventInfo }) => eventInfo),
          level.deep,
        )
    )
      wrong[level.id] = [pieces.map(({ id }) => id)];
  return wrong;
}
