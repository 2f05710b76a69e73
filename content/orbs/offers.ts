/*
 * Builds the shop rows for orbs: goods paid with dust and goods sold through the shared helpers.
 * The fixed exchange rows come first, then one weekly row for each orb whose quality has a price.
 * Ids follow from the position in the joined list, and the orb tables list these same ids for the
 * exchange page.
 */
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { forJade, type Offer, shortPack } from '../shop/goods';
import { fromLevel } from '../systems';
import { kinds } from './kinds';
import { CORE, DEW, DUST, LAMP, ORBS_COME } from './things';

const { Daily, Weekly } = LimitType;

/**
 * Also serves as the filter below: a quality without an entry yields undefined and its orbs are
 * left out.
 */
const prices: Record<number, number> = { 6: 120, 7: 300 };

/** Goods for dust, and a daily free lamp. */
export const exchanges: Offer[] = [
  { gives: { [LAMP]: 1 }, costs: {}, limitType: Daily, limit: 1 },
  { gives: { [LAMP]: 1 }, costs: { [DUST]: 10 }, limitType: Daily, limit: 3 },
  { gives: { [DEW]: 50 }, costs: { [DUST]: 10 }, limitType: Daily, limit: 5 },
  { gives: { [CORE]: 1 }, costs: { [DUST]: 15 }, limitType: Daily, limit: 3 },
  ...kinds
    .filter(({ quality }) => prices[quality])
    .map(({ id, quality }) => ({
      gives: { [id]: 1 },
      costs: { [DUST]: prices[quality] },
      limitType: Weekly,
      limit: 2,
    })),
].map((offer, i) => ({ ...offer, id: 1_990_001 + i, tab: ShopTab.Elsewhere, conditions: fromLevel(ORBS_COME) }));

/**
 * Inserting an exchange before others shifts their ids.
 */
export const offers: Offer[] = [
  ...exchanges,
  ...forJade(1_000_241, ORBS_COME, [
    [LAMP, 1, 60, Daily, 5],
    [DEW, 100, 50, Daily, 5],
    [CORE, 2, 80, Daily, 3],
  ]),
  shortPack(16, '引星助力礼', { [LAMP]: 12, [DEW]: 300 }),
];
