import type { Stack } from '../../../ui/rows';
import { levelOf, levelRow, linkRow, shapeOf } from '../boards/links';
import { type BoardTables, type LinkLevelRow, type LinkRow, NONE, valuesOf } from '../boards/rules';

// Merging links into higher levels, and changing their shape.

/** Costs of changing a link with this level and shape. */
export const changeRow = (tables: BoardTables, id: number): LinkLevelRow | undefined =>
  levelRow(tables, levelOf(tables, id), shapeOf(tables, id));

/** Result of merging a link; undefined at the highest level. */
export const nextOf = (tables: BoardTables, id: number): LinkRow | undefined =>
  linkRow(tables, linkRow(tables, id)?.nextlevelId ?? 0);

/** Number of merges possible with these free copies and this material. */
export function timesOf(
  { costs, extraCosts = 0 }: Pick<LinkLevelRow, 'costs' | 'extraCosts'>,
  free: number,
  extra: number,
): number {
  const byCopies = costs > 0 ? Math.floor(free / costs) : 0;
  return extraCosts > 0 ? Math.min(byCopies, Math.floor(extra / extraCosts)) : byCopies;
}

export interface Composing {
  /** Changes of the numbers of free links. */
  changes: Stack[];
  /** Material used, and the missing amount. */
  spent: number;
  missing: number;
}

/**
 * Plans all possible merges up to a level. Results of one level are used for the next. Client and server calculate the same plan, so the
 * request contains only the level.
 */
export function planComposing(
  tables: BoardTables,
  upTo: number,
  free: (id: number) => number,
  extra: number,
): Composing {
  const changes = new Map<number, number>();
  const change = (id: number, by: number): void => void changes.set(id, (changes.get(id) ?? 0) + by);
  let [spent, missing] = [0, 0];
  const links = valuesOf(tables.ValhallaFormationConnectItemConfig).sort((a, b) => a.level - b.level || a.id - b.id);
  for (const { id, level } of links) {
    const row = changeRow(tables, id);
    const next = nextOf(tables, id);
    if (level >= upTo || !row || !next) continue;
    const { costs, extraCosts = 0 } = row;
    const copies = free(id) + (changes.get(id) ?? 0);
    const wanted = timesOf(row, copies, Number.POSITIVE_INFINITY);
    const times = timesOf(row, copies, extra - spent);
    if (times < wanted) missing += extraCosts * wanted;
    if (times <= 0) continue;
    spent += extraCosts * times;
    change(next.id, times);
    change(id, -times * costs);
  }
  return { changes: [...changes].flatMap(([id, count]) => (count ? [{ id, count }] : [])), spent, missing };
}

/** Links gained in total. */
export const gainsOf = ({ changes }: Pick<Composing, 'changes'>): Stack[] => changes.filter(({ count }) => count > 0);

/** The links of the same level into which a link can change: all other shapes, or only the desired one. */
export function othersOf(tables: BoardTables, id: number, shape = NONE): LinkRow[] {
  const link = linkRow(tables, id);
  return valuesOf(tables.ValhallaFormationConnectItemConfig).filter(
    (other) => other.level === link?.level && other.shape !== link.shape && (shape === NONE || other.shape === shape),
  );
}
