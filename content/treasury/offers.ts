import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { type Offer, weeklyGift } from '../shop/goods';

/** Opens a stone door. */
export const KING_KEY = 160_001;

const tab = ShopTab.Limited;

/** Available all year round, so that players can collect them. */
export const offers: Offer[] = [
  weeklyGift(11_016_001, 12, '每周秘钥', { [KING_KEY]: 7 }),
  {
    id: 11_016_002,
    tab,
    tag: 1,
    called: '秘钥小礼',
    gives: { [KING_KEY]: 4, [Item.Jade]: 60 },
    yuan: 6,
    limit: 1,
    limitType: LimitType.Daily,
  },
  {
    id: 11_016_003,
    tab,
    tag: 2,
    called: '秘钥周礼',
    gives: { [KING_KEY]: 24, [Item.Jade]: 300 },
    yuan: 30,
    limit: 2,
    limitType: LimitType.Weekly,
  },
];
