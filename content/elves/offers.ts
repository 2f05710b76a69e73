import { LimitType } from '../../src/shop/shop/rows';
import { dailyGift, forJade, type Offer, shortPack } from '../shop/goods';
import { forDust } from './exchange';

const [CALL, ESSENCE] = [173, 175];
const [EPIC_SEAL, MYTH_SEAL, BEST_SEAL] = [157_004, 157_006, 157_007];
const { Daily, Weekly } = LimitType;
const OPENS = 18;

export const offers: Offer[] = [
  ...forJade(1_000_961, OPENS, [
    [CALL, 1, 40, Daily, 10],
    [ESSENCE, 20, 50, Daily, 5],
    [EPIC_SEAL, 10, 60, Weekly, 5],
    [MYTH_SEAL, 5, 120, Weekly, 4],
    [BEST_SEAL, 2, 200, Weekly, 3],
  ]),
  ...forDust,
  dailyGift(4_000_961, OPENS, '每日灵铃', { [CALL]: 2, [ESSENCE]: 10 }),
  shortPack(15, '妖灵助力礼', { [CALL]: 20, [ESSENCE]: 60 }),
];
