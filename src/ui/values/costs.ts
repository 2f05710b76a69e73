import type { Stack } from '../rows';

export interface Cover {
  /** The items to pay, after substitution. Uncovered costs are included in full. */
  costs: Stack[];
  /** Items that the player still lacks. */
  missing: Stack[];
  enough: boolean;
  /** Number of substituted items. Most windows ask for confirmation if it is above 0. */
  replaced: number;
}

/**
 * Covers costs with the player's items and replaces missing ones by their substitutes at the given rates. Substitutes can have substitutes.
 */
export function cover(
  costs: readonly Stack[],
  held: (id: number) => number,
  substitutes: Readonly<Record<number, Stack | undefined>> = {},
): Cover {
  const needed = new Map<number, number>();
  const add = (id: number, count: number): unknown => needed.set(id, (needed.get(id) ?? 0) + count);
  for (const { id, count } of costs) add(id, count);
  let replaced = 0;
  // Repeat, since a substitute can itself run short. The limit prevents endless loops if items replace each other.
  for (let [wants, round] = [true, 0]; wants && round <= needed.size; round++) {
    wants = false;
    for (const [id, count] of needed) {
      const other = substitutes[id];
      const short = count - held(id);
      if (!other || short <= 0) continue;
      needed.set(id, held(id));
      add(other.id, other.count * short);
      replaced += short;
      wants = true;
    }
  }
  const paid = [...needed].flatMap(([id, count]) => (count > 0 ? [{ id, count }] : []));
  const missing = paid.flatMap(({ id, count }) => (count > held(id) ? [{ id, count: count - held(id) }] : []));
  return { costs: paid, missing, enough: !missing.length, replaced };
}
