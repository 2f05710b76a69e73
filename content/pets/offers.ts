import { LimitType } from '../../src/shop/shop/rows';
import type { Offer } from '../shop/goods';

const [JADE, EGG, RARE_EGG, FRUIT, DEW, FEATHER, SWAP_TOKEN] = [1, 25, 26, 36, 37, 48, 162];
/** A purchase that windows offer by themselves, and the market of the pets. */
const [ELSEWHERE, MARKET] = [-9, 7];
const { Daily, Weekly } = LimitType;

export const petOffers: Offer[] = [
  { id: EGG, tab: ELSEWHERE, gives: { [EGG]: 1 }, costs: { [JADE]: 30 }, limit: 20, limitType: Daily },
  ...(
    [
      [EGG, 1, FEATHER, 10, Daily, 3],
      [RARE_EGG, 1, FEATHER, 60, Daily, 1],
      [25_040, 1, FEATHER, 40, Daily, 2],
      [FRUIT, 100, JADE, 40, Daily, 5],
      [DEW, 5, JADE, 40, Daily, 5],
      [RARE_EGG, 1, JADE, 160, Weekly, 3],
      [SWAP_TOKEN, 2, JADE, 120, Weekly, 5],
      [25_060, 1, JADE, 260, Weekly, 1],
    ] as const
  ).map(([item, count, price, cost, limitType, limit], i) => ({
    id: 7_000_001 + i,
    tab: MARKET,
    gives: { [item]: count },
    costs: { [price]: cost },
    limit,
    limitType,
  })),
];
