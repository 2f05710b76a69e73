import type { Stack } from '../../ui/rows';
import { cover } from '../../ui/values/costs';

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
  const priced = Object.entries(prices).filter(([, count]) => count > 0);
  const general = Object.fromEntries(priced.map(([id, count]) => [id, { id: GENERAL, count }]));
  const { costs, enough } = cover(consumes, countOf, general);
  return enough ? costs : [...consumes];
}
