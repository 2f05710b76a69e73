/*
 * Lists the shop's gem offers: pouches and level 3 gems for star sand, pouches for jade, and one
 * short pack.
 */
import { LimitType } from '../../src/shop/shop/rows';
import { Item } from '../kit';
import { forJade, type Offer, shortPack, soldFor } from '../shop/goods';
import { gemId } from './kinds';

/**
 * The same two ids stand in tables.ts, so change them together.
 */
const [POUCH, RICH_POUCH] = [5071, 5072];
/** The page of the shop of gems. */
const GEMS = 10;
const { Daily, Weekly } = LimitType;
/**
 * Equal to the level that system 212 requires in tables.ts.
 */
const GEMS_COME = 28;

export const offers: Offer[] = [
  ...soldFor(
    Item.StarSand,
    10_000_001,
    [
      [POUCH, 1, 10, Daily, 10],
      [RICH_POUCH, 1, 45, Daily, 3],
      [gemId(1, 3), 1, 80, Weekly, 2],
      [gemId(2, 3), 1, 80, Weekly, 2],
      [gemId(3, 3), 1, 80, Weekly, 2],
      [gemId(4, 3), 1, 80, Weekly, 2],
    ],
    { tab: GEMS },
  ),
  ...forJade(1_000_212, GEMS_COME, [
    [POUCH, 5, 60, Daily, 3],
    [RICH_POUCH, 1, 100, Weekly, 5],
  ]),
  shortPack(7, '宝石助力礼', { [Item.StarSand]: 200, [RICH_POUCH]: 3 }),
];
