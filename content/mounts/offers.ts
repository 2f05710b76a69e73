import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import type { Offer } from '../shop/goods';
import { fromLevel } from '../systems';

const [JADE, STONE, TOKEN] = [1, 20, 21];
const { Daily } = LimitType;
const OPENS = 13;

export const mountOffers: Offer[] = [
  ...(
    [
      [STONE, 50, 40, 10],
      [TOKEN, 5, 50, 10],
    ] as const
  ).map(([item, count, price, limit], i) => ({
    id: 1_000_951 + i,
    tab: ShopTab.Diamonds,
    gives: { [item]: count },
    costs: { [JADE]: price },
    limit,
    limitType: Daily,
    showConds: fromLevel(OPENS),
  })),
  {
    id: 4_000_951,
    tab: ShopTab.Limited,
    called: '每日御风礼',
    tag: 1,
    gives: { [TOKEN]: 5, [STONE]: 60 },
    limitType: Daily,
    limit: 1,
    showConds: fromLevel(OPENS),
  },
];

/** Comes when something that mounts need runs short. */
export const mountPack: [tag: number, called: string, gives: Record<number, number>] = [
  2,
  '坐骑助力礼',
  { [STONE]: 300, [TOKEN]: 20 },
];
