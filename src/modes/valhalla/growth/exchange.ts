import type { Stack } from '../../../ui/rows';

interface Entry {
  id: number;
  cost: readonly Stack[];
  /** Maximum number of exchanges; 0 for no limit. */
  limit: number;
  rewards: readonly Stack[];
}

/** The free places for heroes, and which goods need one. */
interface Hall {
  room: number;
  isHero(item: number): boolean;
}

/**
 * Number of exchanges per entry when everything is exchanged for which there is room. Entries with the same price share the materials.
 */
export function exchanges(
  entries: readonly Entry[],
  held: (item: number) => number,
  bought: (entry: number) => number,
  { room, isHero }: Hall,
): Record<number, number> {
  const left = new Map<number, number>();
  const has = (item: number): number => left.get(item) ?? held(item);
  const counts: Record<number, number> = {};
  let free = Math.max(0, room);
  for (const { id, cost, limit, rewards } of entries) {
    const paid = cost.map((price) => Math.floor(has(price.id) / price.count));
    const heroes = rewards.reduce((sum, one) => sum + (isHero(one.id) ? one.count : 0), 0);
    const fitting = heroes ? Math.floor(free / heroes) : MOST;
    const times = Math.max(0, Math.min(...paid, fitting, limit > 0 ? limit - bought(id) : MOST, MOST));
    if (!times || !cost.length) continue;
    counts[id] = times;
    free -= times * heroes;
    for (const price of cost) left.set(price.id, has(price.id) - times * price.count);
  }
  return counts;
}

/** Maximum number per request. */
const MOST = 99;
