/*
 * Lists what the season sells: five packs numbered by their position, and then the card, which has
 * an id of its own. All share a tab and a weekly limit.
 */
import { LimitType, ShopTab } from '../../../src/shop/shop/rows';
import { Item, type Offer } from '../../kit';
import { FIRST_PACK, VIP_CARD } from '../things';

/**
 * These ids must match the items declared in the tables of the horse race.
 */
const [TICKET, COIN, DOUBLE, PROTECT] = [414, 415, 416, 417];
/** A season lasts for one weekend, so all offers are available again each week. */
const sold = { tab: ShopTab.Elsewhere, limitType: LimitType.Weekly };

/**
 * Position decides the id, and the base table of the race refers to the second and fourth pack as
 * FIRST_PACK + 1 and + 3 for their multipliers 3 and 10. Moving a row would hand its privilege to
 * another pack. Fields of a row win over the shared ones.
 */
export const offers: Offer[] = [
  { called: '赛场见面礼', gives: { [TICKET]: 2, [COIN]: 20 }, limit: 1 },
  { called: '三倍押注礼包', gives: { [TICKET]: 6, [DOUBLE]: 1, [Item.Jade]: 60 }, yuan: 6, limit: 1 },
  { called: '参赛券包', gives: { [TICKET]: 5 }, costs: { [Item.Jade]: 200 }, limit: 4 },
  { called: '十倍押注礼包', gives: { [TICKET]: 20, [DOUBLE]: 5, [PROTECT]: 5 }, yuan: 30, limit: 1 },
  { called: '护蹄锦囊', gives: { [PROTECT]: 2, [DOUBLE]: 1 }, costs: { [Item.Jade]: 300 }, limit: 3 },
].map((offer, i) => ({ id: FIRST_PACK + i, ...sold, ...offer }));

// Added after the numbering, so the card doesn't take one of the pack ids.
offers.push({
  id: VIP_CARD,
  ...sold,
  called: '骑士令',
  gives: { [TICKET]: 10 },
  daily: { [COIN]: 40 },
  yuan: 18,
  limit: 1,
});
