import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import type { Offer } from '../shop/goods';
import { fromLevel } from '../systems';

const [JADE, EGG, RARE_EGG, FRUIT, DEW, FEATHER, SWAP_TOKEN] = [1, 25, 26, 36, 37, 48, 162];
/** A purchase that a window offers by itself, and the market of the pets. */
const [ELSEWHERE, MARKET] = [-9, 7];
const { Daily, Weekly } = LimitType;
const PETS_COME = 7;

/** What feathers buy, which come from merging. */
const market: Offer[] = (
  [
    [EGG, 1, 10, Daily, 5],
    [FRUIT, 100, 15, Daily, 5],
    [DEW, 5, 15, Daily, 5],
    [25_040, 1, 40, Daily, 2],
    [RARE_EGG, 1, 60, Daily, 2],
    [SWAP_TOKEN, 2, 80, Weekly, 10],
    [25_060, 1, 200, Weekly, 1],
  ] as const
).map(([item, count, price, limitType, limit], i) => ({
  id: 7_000_001 + i,
  tab: MARKET,
  gives: { [item]: count },
  costs: { [FEATHER]: price },
  limit,
  limitType,
}));

/** The same things for jade, where the shop sells all that makes something grow. */
const forJade: Offer[] = (
  [
    [FRUIT, 100, 40, Daily, 5],
    [DEW, 5, 40, Daily, 5],
    [RARE_EGG, 1, 160, Weekly, 3],
  ] as const
).map(([item, count, price, limitType, limit], i) => ({
  id: 1_000_181 + i,
  tab: ShopTab.Diamonds,
  gives: { [item]: count },
  costs: { [JADE]: price },
  limit,
  limitType,
  showConds: fromLevel(PETS_COME),
}));

export const petOffers: Offer[] = [
  { id: EGG, tab: ELSEWHERE, gives: { [EGG]: 1 }, costs: { [JADE]: 30 }, limit: 20, limitType: Daily },
  ...market,
  ...forJade,
];
