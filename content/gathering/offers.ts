import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import type { Offer } from '../shop/goods';

/** One offer for each line. Its contents are received when the task is done. */
export const offers: Offer[] = [
  { called: '铜盆', costs: { [Item.Jade]: 100 } },
  { called: '玉盆', yuan: 6 },
  { called: '紫晶盆', yuan: 12 },
  { called: '赤金盆', yuan: 30 },
].map((line, i) => ({
  id: 11_020_001 + i,
  tab: ShopTab.Activities,
  gives: {},
  limit: 1,
  limitType: LimitType.Event,
  ...line,
}));
