import type { Stack } from '../../../ui/rows';
import { levelOf, levelRow, linkRow, shapeOf } from '../boards/links';
import { type BoardTables, type LinkLevelRow, type LinkRow, NONE, valuesOf } from '../boards/rules';

// Several copies of a link become one of the next level, and a link can take another shape.

/** What a link of this level and shape costs to change. */
export const changeRow = (tables: BoardTables, id: number): LinkLevelRow | undefined =>
  levelRow(tables, levelOf(tables, id), shapeOf(tables, id));

/** What it becomes when it is composed; nothing at the top. */
export const nextOf = (tables: BoardTables, id: number): LinkRow | undefined =>
  linkRow(tables, linkRow(tables, id)?.nextlevelId ?? 0);

/** How often it can be composed with so many free copies and so much of the extra material. */
export function timesOf(
  { costs, extraCosts = 0 }: Pick<LinkLevelRow, 'costs' | 'extraCosts'>,
  free: number,
  extra: number,
): number {
  const byCopies = costs > 0 ? Math.floor(free / costs) : 0;
  return extraCosts > 0 ? Math.min(byCopies, Math.floor(extra / extraCosts)) : byCopies;
}

export interface Composing {
  /** By how many the free copies of links change. */
  changes: Stack[];
  /** What it takes of the extra material, and how much would be needed where there is too little. */
  spent: number;
  missing: number;
}

/**
 * Composes whatever can be, level by level up to the given one; what comes of one level takes part in the next. The client
 * only names the level, so the server plans the same.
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

/** What comes of it in the end. */
export const gainsOf = ({ changes }: Pick<Composing, 'changes'>): Stack[] => changes.filter(({ count }) => count > 0);

/** The links of the same level that another one can turn into: all other shapes, or the one that is wished for. */
export function othersOf(tables: BoardTables, id: number, shape = NONE): LinkRow[] {
  const link = linkRow(tables, id);
  return valuesOf(tables.ValhallaFormationConnectItemConfig).filter(
    (other) => other.level === link?.level && other.shape !== link.shape && (shape === NONE || other.shape === shape),
  );
}
