import type { Stack } from '../../ui/rows';
import { cover } from '../../ui/values/costs';

/** Universal material that replaces missing ones. */
export const GENERAL = 800;

/**
 * Costs of an outfit's next level: own materials first, missing ones replaced by the universal one. If that is not enough either, returns
 * the original costs.
 */
export function levelCost(
  consumes: readonly Stack[],
  prices: Readonly<Record<number, number>>,
  countOf: (id: number) => number,
): Stack[] {
  const priced = Object.entries(prices).filter(([, count]) => count > 0);
  const general = Object.fromEntries(priced.map(([id, count]) => [id, { id: GENERAL, count }]));
  const { costs, enough } = cover(consumes, countOf, general);
  return enough ? costs : [...consumes];
}
