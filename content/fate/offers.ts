import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { forJade, type Offer } from '../shop/goods';

const [DEW, PLAN] = [63, 1201];
const TALENTS_COME = 18;

/** The second talent preset, and the item that resets one. */
export const offers: Offer[] = [
  {
    id: PLAN,
    tab: ShopTab.Elsewhere,
    gives: { [PLAN]: 1 },
    costs: { [Item.Jade]: 300 },
    limit: 1,
    limitType: LimitType.Once,
  },
  ...forJade(1_000_261, TALENTS_COME, [[DEW, 1, 100, LimitType.Weekly, 5]]),
];
