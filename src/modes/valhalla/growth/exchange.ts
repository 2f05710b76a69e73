import type { Stack } from '../../../ui/rows';

interface Entry {
  id: number;
  cost: readonly Stack[];
  /** How often at most; 0 is without end. */
  limit: number;
}

/** How often each entry is exchanged when the player wants all that he can have. Entries that take the same thing share it. */
export function exchanges(
  entries: readonly Entry[],
  held: (item: number) => number,
  bought: (entry: number) => number,
): Record<number, number> {
  const left = new Map<number, number>();
  const has = (item: number): number => left.get(item) ?? held(item);
  const counts: Record<number, number> = {};
  for (const { id, cost, limit } of entries) {
    const paid = cost.map((price) => Math.floor(has(price.id) / price.count));
    const times = Math.max(0, Math.min(...paid, limit > 0 ? limit - bought(id) : MOST, MOST));
    if (!times || !cost.length) continue;
    counts[id] = times;
    for (const price of cost) left.set(price.id, has(price.id) - times * price.count);
  }
  return counts;
}

/** So many of one kind at a time. */
const MOST = 99;
