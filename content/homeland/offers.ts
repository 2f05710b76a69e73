/*
 * Lists what the homeland sells: its own shop tab, paid in `COIN`, and one short pack. The rows
 * name the goods, amount, price, kind of limit and limit, and `soldFor` turns them into offers.
 */
import { BuildingType } from '../../src/modes/homeland/HomelandConst';
import { LimitType } from '../../src/shop/shop/rows';
import { type Offer, soldFor } from '../kit';
import { shortPack } from '../shop/goods';
import { designs } from './buildings';
import { anyPiece, CLUES, COIN, DRAW, MATERIALS, PACKS, packId, pieceOf, WORKER } from './growth';

export const SHOP_TAB = 23;
const FIRST = 3_002_301;
const { Daily, Weekly, Once } = LimitType;
/** Price of a piece by quality. */
const PRICES: Readonly<Record<number, number>> = { 2: 12, 3: 24, 4: 60 };
/**
 * A quality without an entry in `PRICES` is dropped here, so the price in the row below is always
 * a number. Pieces are sold in twos: quality 3 costs 2 * 24 = 48.
 */
const pieces = designs.filter(({ type, quality }) => type === BuildingType.NORMAL && PRICES[quality]);

const ownShop = soldFor(
  COIN,
  FIRST,
  [
    [DRAW, 1, 40, Daily, 5],
    [anyPiece(3), 1, 40, Weekly, 5],
    [anyPiece(4), 1, 90, Weekly, 3],
    [CLUES[3], 1, 30, Daily, 4],
    [CLUES[4], 1, 70, Daily, 2],
    ...pieces.map(({ id, quality }) => [pieceOf(id), 2, 2 * PRICES[quality], Weekly, 10] as const),
    ...MATERIALS.flatMap((_, kind) =>
      PACKS.map(([, price], size) => [packId(kind, size), 1, price, Daily, 2] as const),
    ),
    [WORKER, 1, 1200, Once, 2],
    [anyPiece(2), 1, 20, Weekly, 5],
    [anyPiece(6), 1, 240, Weekly, 2],
    [anyPiece(7), 1, 480, Weekly, 1],
  ],
  { tab: SHOP_TAB },
);

const PACK = 17;
export const offers: Offer[] = [...ownShop, shortPack(PACK, '画境助力礼', { [DRAW]: 15, [COIN]: 600 })];
