import type { Stack } from '../../ui/neighbours';

/** Pays for what is missing of the materials of a level. */
export const GENERAL = 800;

/**
 * What the next level of a suit takes: own materials first, and the general one at its price for those that are missing.
 * Who cannot pay that either is shown the plain materials.
 */
export function levelCost(
  consumes: readonly Stack[],
  prices: Readonly<Record<number, number>>,
  countOf: (id: number) => number,
): Stack[] {
  let general = 0;
  const own = consumes.flatMap(({ id, count }): Stack[] => {
    if (id === GENERAL) {
      general += count;
      return [];
    }
    const price = prices[id] ?? 0;
    if (price <= 0) return [{ id, count }];
    const used = Math.min(count, countOf(id));
    general += (count - used) * price;
    return [{ id, count: used }];
  });
  const cost = [...own, { id: GENERAL, count: general }].filter(({ count }) => count > 0);
  return cost.every(({ id, count }) => countOf(id) >= count) ? cost : [...consumes];
}
