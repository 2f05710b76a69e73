import { LimitType, ShopTab, ShopType } from '../../src/shop/shop/rows';
import type { Offer } from '../shop/goods';
import { fromLevel } from '../systems';
import { forDust } from './exchange';

const [JADE, CALL, ESSENCE] = [1, 173, 175];
const [EPIC_SEAL, MYTH_SEAL, BEST_SEAL] = [157_004, 157_006, 157_007];
const { Daily, Weekly } = LimitType;
const OPENS = 18;
/** Packs that come when a call cannot be paid. */
const CALLING = 15;

const forJade: Offer[] = (
  [
    [CALL, 1, 40, Daily, 10],
    [ESSENCE, 20, 50, Daily, 5],
    [EPIC_SEAL, 10, 60, Weekly, 5],
    [MYTH_SEAL, 5, 120, Weekly, 4],
    [BEST_SEAL, 2, 200, Weekly, 3],
  ] as const
).map(([item, count, price, limitType, limit], i) => ({
  id: 1_000_951 + i,
  tab: ShopTab.Diamonds,
  gives: { [item]: count },
  costs: { [JADE]: price },
  limit,
  limitType,
  showConds: fromLevel(OPENS),
}));

export const elfOffers: Offer[] = [
  ...forJade,
  ...forDust,
  {
    id: 4_000_951,
    tab: ShopTab.Limited,
    called: '每日灵铃',
    tag: 1,
    gives: { [CALL]: 2, [ESSENCE]: 10 },
    limitType: Daily,
    limit: 1,
    showConds: fromLevel(OPENS),
  },
  {
    id: 12_000_000 + CALLING,
    tab: ShopTab.Packs,
    type: ShopType.LimitedPack,
    tag: CALLING,
    called: '妖灵助力礼',
    gives: { [CALL]: 20, [ESSENCE]: 60, [JADE]: 120 },
    yuan: 12,
    showMultiple: 600,
  },
];
