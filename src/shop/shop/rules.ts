import type { ShopRow } from './rows';

type Stack = ShopRow['cost'][number];

/** Total price of several purchases, depending on earlier ones. */
export function costOf({ cost, costAgain = [] }: Pick<ShopRow, 'cost' | 'costAgain'>, bought: number, count: number) {
  if (!costAgain.length) return cost.map((one): Stack => ({ id: one.id, count: one.count * count }));
  const sums: Record<number, number> = {};
  for (let n = bought; n < bought + count; n++)
    for (const one of n ? costAgain[Math.min(n, costAgain.length) - 1] : cost)
      sums[one.id] = (sums[one.id] ?? 0) + one.count;
  return Object.entries(sums).map(([id, sum]): Stack => ({ id: Number(id), count: sum }));
}

const FISHING = 9;
/** Theme of a limited pack → what triggers it. */
const TRIGGERS: Record<number, number> = {
  1: 12,
  2: 22,
  5: 62,
  6: 64,
  8: 82,
  10: 102,
  11: 112,
  12: 120,
  13: 131,
  14: 142,
  15: 152,
  16: 162,
  17: 172,
  18: 182,
  19: 191,
  99: 51,
};

/** Request id for a pack of a theme; undefined if it cannot be requested. */
export function triggerOf(tag: number, param = 0): number | undefined {
  if (tag === FISHING) return param ? 95 : 92;
  return TRIGGERS[tag];
}

/** Other triggers of the same packs. */
const MORE_TRIGGERS: Record<number, number> = { 92: FISHING, 95: FISHING, 184: 18 };

/** Theme of a requested pack. */
export function themeOf(trigger: number): number | undefined {
  if (MORE_TRIGGERS[trigger]) return MORE_TRIGGERS[trigger];
  const found = Object.entries(TRIGGERS).find(([, id]) => id === trigger);
  return found && Number(found[0]);
}
