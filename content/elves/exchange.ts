import { LimitType } from '../../src/shop/shop/rows';
import { Item, words } from '../kit';
import { soldFor } from '../shop/goods';
import { kinds, pieceOf } from './kinds';

const [EPIC_SEAL, MYTH_SEAL, BEST_SEAL] = [157_004, 157_006, 157_007];
/** Three of the best elves. */
const [OF_FLOWERS, OF_WATER, OF_MOON] = [156_101, 156_301, 156_401];
/** The number of the shop page for dust. */
const GOODS = 18;
const { Daily, Weekly, Monthly } = LimitType;

/** Goods for dust, which players get for spare fragments. */
export const forDust = soldFor(
  Item.ElfDust,
  18_000_001,
  [
    [Item.ElfBell, 1, 30, Daily, 5],
    [Item.ElfCore, 10, 20, Daily, 10],
    [Item.BoxKey, 20, 10, Daily, 5],
    [EPIC_SEAL, 5, 15, Daily, 5],
    [MYTH_SEAL, 1, 15, Weekly, 20],
    [BEST_SEAL, 1, 60, Weekly, 10],
    [OF_FLOWERS, 1, 1200, Monthly, 1],
    [OF_WATER, 1, 1200, Monthly, 1],
    [OF_MOON, 1, 1200, Monthly, 1],
  ],
  { tab: GOODS },
);

const [SHOP_WAY, DECOMPOSE_WAY, SUMMON_WAY] = [1421, 1422, 1423];
const [ELVES, WINDOW, SUMMON] = [222, 5145, 5144];

const isPiece = (item: number): boolean => kinds.some(({ id }) => pieceOf(id) === item);

/** The places among the elves where an item can be obtained. */
export const waysHere = (item: number): number[] => {
  if (item === Item.ElfDust) return [DECOMPOSE_WAY];
  if (isPiece(item)) return [SUMMON_WAY];
  return forDust.some(({ gives }) => item in gives) ? [SHOP_WAY] : [];
};

export const exchangeWays = {
  [SHOP_WAY]: { name: words('妖灵·兑换'), systemId: ELVES, sceneId: WINDOW, value: 0 },
  [DECOMPOSE_WAY]: { name: words('妖灵·碎片分解'), systemId: ELVES, sceneId: WINDOW, value: 1 },
  [SUMMON_WAY]: { name: words('妖灵·召唤'), systemId: ELVES, sceneId: SUMMON },
};

export const exchangeTexts: Record<number, string> = {
  30095030: '兑换',
  30095032: '分解',
};
