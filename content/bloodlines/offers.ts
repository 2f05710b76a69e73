import { LimitType, ShopTab, ShopType } from '../../src/shop/shop/rows';
import type { Offer } from '../shop/goods';
import { fromLevel } from '../systems';

const [JADE, ESSENCE, AMBER, CRYSTAL, TOKEN] = [1, 92, 213, 28_001, 28_002];
const { Daily, Weekly } = LimitType;
const OPENS = 22;
/** Packs that come when essence runs short. */
const REFINING = 11;

const forJade: Offer[] = (
  [
    [ESSENCE, 20, 40, Daily, 10],
    [CRYSTAL, 1, 60, Daily, 5],
    [TOKEN, 5, 100, Weekly, 4],
    [AMBER, 1, 300, Weekly, 2],
  ] as const
).map(([item, count, price, limitType, limit], i) => ({
  id: 1_000_921 + i,
  tab: ShopTab.Diamonds,
  gives: { [item]: count },
  costs: { [JADE]: price },
  limit,
  limitType,
  showConds: fromLevel(OPENS),
}));

export const bloodlineOffers: Offer[] = [
  ...forJade,
  {
    id: 4_000_921,
    tab: ShopTab.Limited,
    called: '每日血晶',
    tag: 1,
    gives: { [CRYSTAL]: 2, [ESSENCE]: 20 },
    limitType: Daily,
    limit: 1,
    showConds: fromLevel(OPENS),
  },
  {
    id: 12_000_000 + REFINING,
    tab: ShopTab.Packs,
    type: ShopType.LimitedPack,
    tag: REFINING,
    called: '血脉助力礼',
    gives: { [ESSENCE]: 240, [CRYSTAL]: 3, [JADE]: 120 },
    yuan: 12,
    showMultiple: 600,
  },
];
