import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import type { Offer } from '../shop/goods';

/** Their rewards are given day by day. */
export const offers: Offer[] = [
  { called: '登录特权', yuan: 18 },
  { called: '月度祝福', yuan: 30 },
].map((row, i) => ({
  id: 19_000_401 + i,
  tab: ShopTab.Activities,
  gives: {},
  limit: 1,
  limitType: LimitType.Event,
  ...row,
}));
