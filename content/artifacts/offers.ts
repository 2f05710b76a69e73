import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import type { Offer } from '../shop/goods';
import { fromLevel } from '../systems';
import {
  CHARM,
  CLOUDY,
  ESSENCE,
  FINE,
  FIRST_LEVEL,
  HAMMER,
  IRON,
  PLAIN,
  QUENCH_LEVEL,
  SAND,
  SECOND_LEVEL,
  SPLINTER,
} from './things';

const JADE = 1;
const { Daily, Weekly } = LimitType;

/** What makes artifacts grow, and boxes with new ones. */
export const artifactOffers: Offer[] = (
  [
    [IRON, 100, 50, Daily, 5, FIRST_LEVEL],
    [PLAIN, 1, 40, Daily, 5, FIRST_LEVEL],
    [HAMMER, 2, 60, Daily, 5, FIRST_LEVEL],
    [CHARM, 2, 60, Daily, 5, FIRST_LEVEL],
    [FINE, 1, 160, Weekly, 5, FIRST_LEVEL],
    [CLOUDY, 1, 160, Weekly, 5, SECOND_LEVEL],
    [SPLINTER, 10, 120, Daily, 3, QUENCH_LEVEL],
    [SAND, 2, 60, Daily, 5, QUENCH_LEVEL],
    [ESSENCE, 1, 110, Weekly, 5, QUENCH_LEVEL],
  ] as const
).map(([item, count, price, limitType, limit, level], i) => ({
  id: 1_000_201 + i,
  tab: ShopTab.Diamonds,
  gives: { [item]: count },
  costs: { [JADE]: price },
  limit,
  limitType,
  showConds: fromLevel(level),
}));

/** Packs that come when something runs short, by their theme. */
export const artifactPacks: [tag: number, called: string, gives: Record<number, number>][] = [
  [5, '法宝助力礼', { [IRON]: 300, [CHARM]: 6 }],
  [6, '锻造助力礼', { [HAMMER]: 12, [FINE]: 1 }],
];
