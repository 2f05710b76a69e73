/*
 * Lists the shop's offers for the boards: items for jade with daily, weekly or single limits, a
 * weekly gift and a short pack. Jade offers and the weekly gift share the opening level of the
 * boards; the links on sale have level 1 and three sides.
 */
import { LimitType } from '../../src/shop/shop/rows';
import { forJade, type Offer, shortPack, weeklyGift } from '../shop/goods';
import { linkId } from './links';
import { OPENS } from './tables';
import { CASKET, DEW, GATHER, INK, PULSE, SAND, SEAL, SERVANT } from './things';

const { Daily, Weekly, Once } = LimitType;

export const offers: Offer[] = [
  ...forJade(1_002_281, OPENS, [
    [CASKET, 5, 60, Daily, 5],
    [SAND, 20, 50, Daily, 5],
    [DEW, 5, 60, Daily, 3],
    [INK, 3, 60, Daily, 3],
    [linkId(13, 1), 1, 40, Weekly, 3],
    [linkId(14, 1), 1, 40, Weekly, 3],
    [SEAL, 1, 50, Weekly, 5],
    [PULSE, 1, 90, Weekly, 3],
    [GATHER, 1, 150, Weekly, 2],
    [SERVANT, 1, 300, Once, 1],
  ]),
  weeklyGift(4_002_281, OPENS, '每周阵纹匣', { [CASKET]: 14, [SAND]: 70 }),
  shortPack(18, '灵阵助力礼', { [CASKET]: 30, [SAND]: 60, [DEW]: 10 }),
];
