import { keepsLimits } from '../run/rules';
import type { RunTables } from '../run/tables';

/** Number of fighters of each price in a line-up, with its maximum. */
export function pricesOf(
  tables: RunTables,
  deck: readonly number[],
): { cost: number; nowNum: number; maxNum: number }[] {
  const { TeamFightHeroConfig, TeamFightBaseConfig } = tables;
  const costs = deck.map((id) => TeamFightHeroConfig?.[id]?.[1]?.cost);
  return Object.entries(TeamFightBaseConfig?.deckCardLimit ?? {}).map(([cost, maxNum]) => ({
    cost: Number(cost),
    nowNum: costs.filter((one) => one === Number(cost)).length,
    maxNum,
  }));
}

/**
 * Places a fighter in a line-up. Returns undefined if the number of fighters with this price would be too high. A fighter that is already
 * in the line-up changes its place.
 */
export function withFighter(
  tables: RunTables,
  deck: readonly number[],
  place: number,
  id: number,
): number[] | undefined {
  const changed = [...deck];
  const from = deck.indexOf(id);
  if (from >= 0) changed[from] = deck[place];
  changed[place] = id;
  return from >= 0 || keepsLimits(tables, changed, deck) ? changed : undefined;
}
