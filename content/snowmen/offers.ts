import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import type { Offer } from '../shop/goods';

/** The two sides of the snowmen's pass that are bought. All that they bring lies in its levels. */
export const snowmanOffers: Offer[] = [
  { called: '凌霜战令', yuan: 30 },
  { called: '隆冬战令', yuan: 68 },
].map((row, i) => ({
  id: 19_000_301 + i,
  tab: ShopTab.Activities,
  gives: {},
  limit: 1,
  limitType: LimitType.Once,
  ...row,
}));
