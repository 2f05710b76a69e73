/*
 * Builds one flat list of shop offers: two priced lists, each made by `forJade` from compact rows,
 * followed by two packs. Rows can carry a sixth entry with a later level, so the box of the second
 * type and the quenching materials can share the first list.
 */
import { LimitType } from '../../src/shop/shop/rows';
import { forJade, type Offer, shortPack } from '../shop/goods';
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
  SEEDS,
  SPLINTER,
} from './things';

const { Daily, Weekly } = LimitType;

/** Upgrade materials for artifacts, and boxes with new ones. */
export const offers: Offer[] = [
  ...forJade(1_000_201, FIRST_LEVEL, [
    [IRON, 100, 50, Daily, 5],
    [PLAIN, 1, 40, Daily, 5],
    [HAMMER, 2, 60, Daily, 5],
    [CHARM, 2, 60, Daily, 5],
    [FINE, 1, 160, Weekly, 5],
    [CLOUDY, 1, 160, Weekly, 5, SECOND_LEVEL],
    [SPLINTER, 10, 120, Daily, 3, QUENCH_LEVEL],
    [SAND, 2, 60, Daily, 5, QUENCH_LEVEL],
    [ESSENCE, 1, 110, Weekly, 5, QUENCH_LEVEL],
  ]),
  ...forJade(
    1_000_281,
    QUENCH_LEVEL,
    SEEDS.map((seed) => [seed, 1, 120, Weekly, 2] as const),
  ),
  shortPack(5, '法宝助力礼', { [IRON]: 300, [CHARM]: 6 }),
  shortPack(6, '锻造助力礼', { [HAMMER]: 12, [FINE]: 1 }),
];
