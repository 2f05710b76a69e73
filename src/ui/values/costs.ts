import type { Stack } from '../rows';

export interface Cover {
  /** What is paid, and with what. What cannot be covered stands in it whole. */
  costs: Stack[];
  /** What the player lacks after that. */
  missing: Stack[];
  enough: boolean;
  /** So many things are paid with others: most windows ask first. */
  replaced: number;
}

/**
 * Pays costs with what the player holds, and what is short with its substitute: so many of another thing for each one. A
 * substitute that is short itself is replaced in its turn.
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
  // What is short can become so again when another thing asks for it. Only things that replace one another never end.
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
