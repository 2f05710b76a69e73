import { Compare, Measure } from '../../src/core/ids';
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import type { Offer } from '../shop/goods';

const MERIT = 16;
const [COIN, KEY, HASTE, FEATHER, EGG] = [2, 4, 6, 7, 25];
const [IRON_CHEST, CALL, CURIO_TOKEN, INCENSE] = [5011, 173, 129, 262];
const [BLOOD_CRYSTAL, GEMS, HERBS] = [28_001, 5072, 5080];
const { Daily, Weekly } = LimitType;

const fromGuildLevel = (value: number) => [{ type: Measure.GuildLevel, value, cond: Compare.AtLeast }];

/** What a guild sells to its members, and from which level of the guild on. */
export const offers: Offer[] = (
  [
    [KEY, 10, 0, Daily, 1, 1],
    [KEY, 30, 40, Daily, 3, 1],
    [HASTE, 2, 30, Daily, 3, 1],
    [COIN, 5000, 40, Daily, 2, 1],
    [EGG, 2, 60, Daily, 2, 1],
    [FEATHER, 15, 50, Daily, 2, 2],
    [IRON_CHEST, 1, 80, Weekly, 5, 2],
    [CALL, 2, 90, Weekly, 5, 2],
    [BLOOD_CRYSTAL, 2, 150, Weekly, 3, 3],
    [HERBS, 2, 120, Weekly, 4, 3],
    [INCENSE, 3, 120, Weekly, 4, 4],
    [CURIO_TOKEN, 1, 200, Weekly, 2, 4],
    [GEMS, 1, 260, Weekly, 2, 5],
  ] as const
).map(([item, count, price, limitType, limit, level], i) => ({
  id: 5_000_101 + i,
  tab: ShopTab.Guild,
  gives: { [item]: count },
  ...(price && { costs: { [MERIT]: price } }),
  limit,
  limitType,
  // What can be had first stands first.
  priority: 100 - i,
  conditions: fromGuildLevel(level),
}));
