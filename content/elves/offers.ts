/*
 * Gathers what the elves sell into one list: goods for jade, the dust goods taken whole from
 * exchange.ts, a weekly gift and a short pack.
 */
import { LimitType } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { forJade, type Offer, shortPack, weeklyGift } from '../shop/goods';
import { forDust } from './exchange';

/**
 * The same ids stand in exchange.ts and in GENERAL in tables.ts, so change them together.
 */
const [EPIC_SEAL, MYTH_SEAL, BEST_SEAL] = [157_004, 157_006, 157_007];
const { Daily, Weekly } = LimitType;
const OPENS = 19;

export const offers: Offer[] = [
  ...forJade(1_000_961, OPENS, [
    [Item.ElfBell, 1, 40, Daily, 10],
    [Item.ElfCore, 20, 50, Daily, 5],
    [EPIC_SEAL, 10, 60, Weekly, 5],
    [MYTH_SEAL, 5, 120, Weekly, 4],
    [BEST_SEAL, 2, 200, Weekly, 3],
  ]),
  ...forDust,
  weeklyGift(4_000_961, OPENS, '每周灵铃', { [Item.ElfBell]: 14, [Item.ElfCore]: 70 }),
  shortPack(15, '妖灵助力礼', { [Item.ElfBell]: 20, [Item.ElfCore]: 60 }),
];
