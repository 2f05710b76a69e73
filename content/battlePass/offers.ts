import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import type { Offer } from '../shop/goods';

/** The two sides of the pass that are bought. All that they bring lies in its levels. */
export const passOffers: Offer[] = [
  { called: '灵霄战令', yuan: 30 },
  { called: '九天战令', yuan: 68 },
].map((row, i) => ({
  id: 19_000_101 + i,
  tab: ShopTab.Activities,
  gives: {},
  limit: 1,
  limitType: LimitType.Once,
  ...row,
}));
