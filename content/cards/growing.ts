import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import type { Offer } from '../shop/goods';

/** The stages of the card that grows with the number of opened boxes. */
export const growingCards: Offer[] = [
  { called: '游历特权', gives: { [Item.Jade]: 180, [Item.BoxKey]: 60 }, yuan: 18 },
  { called: '宝箱特权', gives: { [Item.Jade]: 300, [Item.Haste]: 20 }, yuan: 30 },
].map((row, i) => ({ id: 11_000_301 + i, tab: ShopTab.GrowingCards, limit: 1, limitType: LimitType.Once, ...row }));
