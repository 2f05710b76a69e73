import { LimitType } from '../../src/shop/shop/rows';
import { Item, words } from '../kit';
import { soldFor } from '../shop/goods';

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

const [SHOP_WAY, DECOMPOSE_WAY] = [1421, 1422];
const [ELVES, WINDOW] = [222, 5145];

/** The places in this window where an item can be obtained. */
export const waysHere = (item: number): number[] => {
  if (item === Item.ElfDust) return [DECOMPOSE_WAY];
  return forDust.some(({ gives }) => item in gives) ? [SHOP_WAY] : [];
};

export const exchangeWays = Object.fromEntries(
  [SHOP_WAY, DECOMPOSE_WAY].map((way, value) => [
    way,
    { name: words(['妖灵·兑换', '妖灵·碎片分解'][value]), systemId: ELVES, sceneId: WINDOW, value },
  ]),
);

export const exchangeTexts: Record<number, string> = {
  30095030: '兑换',
  30095032: '分解',
};
