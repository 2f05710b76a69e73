import type { Stack } from '../../../ui/rows';

interface Entry {
  id: number;
  cost: readonly Stack[];
  /** Maximum number of exchanges; 0 for no limit. */
  limit: number;
}

/** Number of exchanges per entry when everything is exchanged. Entries with the same price share the materials. */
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

/** Maximum number per request. */
const MOST = 99;
