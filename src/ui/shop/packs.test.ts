/*
 * Tests sorting, free packs and the choice between payment and shop on a small set of tables and
 * mocked models. The fixtures are assigned once and shared, and both mocks keep their calls for
 * the whole run, so another test that calls `buyPack` would change the calls expected in the last
 * one.
 */
import { expect, test, vi } from 'vitest';
import { GameModules } from '../../core/modules/GameModules';
import { buyPack, byPriority, hasFreePack, packRows } from './packs';

const row = (id: number, more: object = {}) => ({ id, name: 0, limit: 0, cost: [], rewards: [], ...more });
Object.assign(GameModules.Config, {
  ShopConfig: {
    5: row(5),
    7: row(7, { payId: 70 }),
    8: row(8),
    11000302: row(11000302, { priority: 1 }),
    11000301: row(11000301, { priority: 2 }),
  },
  PayConfig: { 6: {} },
});
const [sendRecharge, sendBuyItem] = [vi.fn(), vi.fn()];
const getShopItemCost = (id: number) => (id === 8 ? [{ id: 1, count: 5 }] : []);
Object.assign(GameModules, { RechargeModel: { sendRecharge }, ShopModel: { sendBuyItem, getShopItemCost } });
/**
 * Every offer has a limit of 1, so pack 5 is used up when it has a limit type. Pack 7 was bought 9
 * times but is offered with type 0, which keeps it available.
 */
const bought: Record<number, number> = { 5: 1, 7: 9 };
const offer = (shopId: number, limitType: number) => ({ shopId, limit: 1, limitType });
const rows = (...offers: ReturnType<typeof offer>[]) => packRows(offers, (id) => bought[id] ?? 0);

test('available packs are listed first, whatever their id', () => {
  // 99 has no shop row and is dropped. 5 has the lowest id but is sold out, so it comes last.
  const packs = rows(offer(5, 1), offer(11000302, 1), offer(7, 0), offer(99, 1));
  expect(packs.map(({ shopId }) => shopId)).toEqual([7, 11000302, 5]);
});

test('a shop can sort its packs by priority instead of the id', () => {
  const packs = rows(offer(5, 1), offer(11000301, 1), offer(11000302, 1)).sort(byPriority);
  expect(packs.map(({ shopId }) => shopId)).toEqual([11000302, 11000301, 5]);
});

test('only available packs without a price count as free', () => {
  // Each fails for another reason: 5 is sold out, 7 costs money and 8 has a price in items.
  expect([rows(offer(5, 1)), rows(offer(7, 0)), rows(offer(8, 1))].map(hasFreePack)).toEqual([false, false, false]);
  expect(hasFreePack(rows(offer(11000302, 1)))).toBe(true);
  // With type 0, pack 5 can still be bought, but its limit of 1 is used up, so it no longer
  // counts.
  expect(hasFreePack(rows(offer(5, 0)))).toBe(false);
});

test('packs for money use the payment, also if the shop does not list them', () => {
  // 7 pays with its `payId` 70, 8 goes to the shop, 99 is in neither table, and 6 is itself a
  // payment id.
  expect([7, 8, 99, 6].map(buyPack)).toEqual([true, true, false, true]);
  expect([sendRecharge.mock.calls, sendBuyItem.mock.calls]).toEqual([[[70], [6]], [[8]]]);
});
