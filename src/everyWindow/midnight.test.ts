import { beforeAll, expect, test } from 'vitest';
import { startPaying, tapAtMidnight } from '../../sandbox/testing/midnight';

// At midnight, a tap on a price buys what the player has read, or nothing. A new window with daily offers gets a line here, if a tap buys them
// without a question.

const windows: [window: string, tab?: number][] = [
  ['BackOldMainWin', 2],
  ['BoxDrawPackage'],
  ['FashionDrawShop'],
  ['FuluGiftPanel'],
  ['GrassTasteMainView'],
  ['KiteGiftMain', 2],
  ['MonopolyShopView'],
  ['NewYearPackagePanel'],
  ['OrdinaryLoopMain', 1],
  ['PagodaShopView'],
  ['SeasonalPackagePanel'],
  ['SelectionPackageView'],
  ['ShopMainWindow', 2],
  ['SmashEggsShopView'],
  ['SpecialOfferPackagePanel'],
  ['TopArenaPackView'],
  ['TreasureHuntShopView'],
  ['WelfarePackagePanel'],
];

beforeAll(startPaying);

test.each(windows)('%s sells no other offer than before midnight', async (window, tab = 0) => {
  const { moved, bought } = await tapAtMidnight(window, tab);
  expect(bought).toEqual([]);
  expect(moved, 'all offers have kept their places').toBeGreaterThan(0);
});
