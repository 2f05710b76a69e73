import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import type { Offer } from '../shop/goods';

/** The two sides of the pass that are bought, in autumn and in winter. All that they bring lies in its levels. */
export const festivalOffers: Offer[] = [
  { called: '月桂礼签', yuan: 12 },
  { called: '嫦娥礼签', yuan: 30 },
  { called: '元宵礼签', yuan: 12 },
  { called: '鱼龙礼签', yuan: 30 },
].map((row, i) => ({
  id: 19_000_201 + i,
  tab: ShopTab.Activities,
  gives: {},
  limit: 1,
  limitType: LimitType.Once,
  ...row,
}));
