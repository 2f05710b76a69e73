import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import type { Offer } from '../shop/goods';
import { fromLevel } from '../systems';
import { gemId } from './kinds';

const [JADE, SAND, POUCH, RICH_POUCH] = [1, 62, 5071, 5072];
/** The page of the shop of gems. */
const GEMS = 10;
const { Daily, Weekly } = LimitType;
const GEMS_COME = 28;

/** What star sand buys. */
const forSand: Offer[] = (
  [
    [POUCH, 10, Daily, 10],
    [RICH_POUCH, 45, Daily, 3],
    [gemId(1, 3), 80, Weekly, 2],
    [gemId(2, 3), 80, Weekly, 2],
    [gemId(3, 3), 80, Weekly, 2],
    [gemId(4, 3), 80, Weekly, 2],
  ] as const
).map(([item, price, limitType, limit], i) => ({
  id: 10_000_001 + i,
  tab: GEMS,
  gives: { [item]: 1 },
  costs: { [SAND]: price },
  limit,
  limitType,
}));

const forJade: Offer[] = (
  [
    [POUCH, 5, 60, Daily, 3],
    [RICH_POUCH, 1, 100, Weekly, 5],
  ] as const
).map(([item, count, price, limitType, limit], i) => ({
  id: 1_000_212 + i,
  tab: ShopTab.Diamonds,
  gives: { [item]: count },
  costs: { [JADE]: price },
  limit,
  limitType,
  showConds: fromLevel(GEMS_COME),
}));

export const gemOffers: Offer[] = [...forSand, ...forJade];

/** Comes when somebody has spent his last star sand. */
export const gemPack: [tag: number, called: string, gives: Record<number, number>] = [
  7,
  '宝石助力礼',
  { [SAND]: 200, [RICH_POUCH]: 3 },
];
