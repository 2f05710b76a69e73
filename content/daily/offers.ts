/*
 * Turns a compact list of goods into offers of the guild shop, paid in guild merit. Ids and
 * priorities follow the position in the list: the third row gets id 5_000_103 and priority 98.
 * Inserting a row therefore renumbers those after it, so new goods fit best at the end. A price of
 * 0 leaves out the costs altogether, which makes the first row free.
 */
import { Compare, Measure } from '../../src/core/ids';
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import type { Offer } from '../shop/goods';

const IRON_CHEST = 5011;
const [BLOOD_CRYSTAL, GEMS, HERBS] = [28_001, 5072, 5080];
const { Daily, Weekly } = LimitType;

/**
 * A list with a single condition, met from this guild level upwards.
 */
const fromGuildLevel = (value: number) => [{ type: Measure.GuildLevel, value, cond: Compare.AtLeast }];

/** Goods of the guild shop, and the guild level from which each is available. */
export const offers: Offer[] = (
  [
    [Item.BoxKey, 10, 0, Daily, 1, 1],
    [Item.BoxKey, 30, 40, Daily, 3, 1],
    [Item.Haste, 2, 30, Daily, 3, 1],
    [Item.Gold, 5000, 40, Daily, 2, 1],
    [Item.PetEgg, 2, 60, Daily, 2, 1],
    [Item.Feather, 15, 50, Daily, 2, 2],
    [IRON_CHEST, 1, 80, Weekly, 5, 2],
    [Item.ElfBell, 2, 90, Weekly, 5, 2],
    [BLOOD_CRYSTAL, 2, 150, Weekly, 3, 3],
    [HERBS, 2, 120, Weekly, 4, 3],
    [Item.CalmIncense, 3, 120, Weekly, 4, 4],
    [Item.CurioTicket, 1, 200, Weekly, 2, 4],
    [GEMS, 1, 260, Weekly, 2, 5],
  ] as const
).map(([item, count, price, limitType, limit, level], i) => ({
  id: 5_000_101 + i,
  tab: ShopTab.Guild,
  gives: { [item]: count },
  ...(price && { costs: { [Item.GuildMerit]: price } }),
  limit,
  limitType,
  // Goods that are available earlier are listed first.
  priority: 100 - i,
  conditions: fromGuildLevel(level),
}));
