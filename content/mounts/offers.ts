/*
 * Puts together the shop offers for the two mount items: daily ones for jade, a weekly gift and a
 * short pack.
 */
import { LimitType } from '../../src/shop/shop/rows';
import { forJade, type Offer, shortPack, weeklyGift } from '../shop/goods';

/**
 * The same ids are written out again in tables.ts, so change both places together.
 */
const [STONE, TOKEN] = [20, 21];
const OPENS = 13;

export const offers: Offer[] = [
  ...forJade(1_000_951, OPENS, [
    [STONE, 50, 40, LimitType.Daily, 10],
    [TOKEN, 5, 50, LimitType.Daily, 10],
  ]),
  weeklyGift(4_000_951, OPENS, '每周御风礼', { [TOKEN]: 35, [STONE]: 420 }),
  shortPack(2, '坐骑助力礼', { [STONE]: 300, [TOKEN]: 20 }),
];
