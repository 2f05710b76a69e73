/*
 * Opens the exchange shop on a simulated stage and checks the order of the goods, their prices,
 * the sold-out marks and what a tap on a buy button leads to. The game modules are replaced by
 * small stubs, and purchase counts come from the shared variable `bought`, which tests reassign
 * before they open the shop. Each test goes through `openShop`, which closes earlier windows
 * first, and reads the offers with `cells`.
 */
import { expect, test, vi } from 'vitest';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { frame } from '../../engine';
import * as features from '../../features';
import { startUi, tap } from '../testStage';
import { CommonBuyItemPanel } from '../trade';
import { type CommonExchangeShopItem, ExchangeShop, type ShopEntry } from './CommonExchangeShopPanel';

/**
 * The overrides are spread last, so they replace the defaults: 10 pieces of item 1 as the cost,
 * and no limit type.
 */
const entry = (id: number, more: Partial<ShopEntry> = {}): ShopEntry => ({
  id,
  limit: 0,
  limitType: 0,
  cost: [{ id: 1, count: 10 }],
  rewards: [{ id: 1, count: id }],
  ...more,
});
/**
 * Prices of the later purchases: the first costs 10 from `cost`, the second 20, and from the third
 * on it stays at 30.
 */
const costAgain = [[{ id: 1, count: 20 }], [{ id: 1, count: 30 }]];
const entries = [
  entry(1, { limit: 5, limitType: 1 }),
  entry(2, { limitType: 1 }),
  entry(3, { priority: 9 }),
  entry(4, { costAgain }),
  entry(5, { limit: 9, limitType: 1, isSoldOut: true }),
  entry(6, { payId: 7 }),
  entry(7),
  entry(8, { cost: [] }),
];
startUi(features, {
  LanguageConfig: {},
  AssetsConfig: { 1: { id: 1, icon: 'item_coin', quality: 1, name: 1, type: 1 } },
  ShopConfig: Object.fromEntries(entries.map((row) => [row.id, row])),
});
vi.spyOn(console, 'warn').mockImplementation(() => {});

const sendRecharge = vi.fn();
let bought: Record<number, number> = { 1: 5, 4: 4 };
// `getBuyCount` reads `bought` at each call, so assigning a new object takes effect without
// stubbing again. The stub counts always suffice, so no price blocks a purchase.
Object.assign(GameModules, {
  RechargeModel: { getBuyCount: (id: number) => bought[id] ?? 0, sendRecharge },
  ItemModel: { GetItemCount: () => 100, checkItemEnough: () => true },
  ShopModel: { getShopItemCost: () => [], checkPackageItemOverflow: () => 0, checkPackageDuplicate: () => true },
});

function openShop(): ExchangeShop {
  GameModules.ViewManager.closeAll();
  frame.advance(600);
  const shop = GameModules.ViewManager.open(ExchangeShop, entries, [1])!;
  frame.advance(600);
  return shop;
}

/**
 * The outer list holds rows, and each row has a `list` of its own. The cast to `ExchangeShop` only
 * serves to reach that property.
 */
const cells = (shop: ExchangeShop): CommonExchangeShopItem[] =>
  Array.from({ length: shop.list.numElements }, (_, row) => shop.list.getElementAt(row) as never as ExchangeShop)
    .flatMap(({ list }) => Array.from({ length: list.numElements }, (_, i) => list.getElementAt(i)))
    .map((cell) => cell as CommonExchangeShopItem);

test('available goods are listed first, three per row', () => {
  const shop = openShop();
  const rows = Array.from({ length: shop.list.numElements }, (_, i) => shop.list.dataProvider!.getItemAt(i));
  expect(rows.map((row) => row.map(({ cfg }: { cfg: ShopEntry }) => cfg.id))).toEqual([
    [2, 4, 5],
    [6, 7, 8],
    [3, 1],
  ]);
  const soldOut = cells(shop).filter(({ shellOutGr }) => shellOutGr.visible);
  expect(soldOut.map(({ data }) => data.cfg.id)).toEqual([2, 5, 1]);
});

test.each([
  [0, '10'],
  [1, '20'],
  [4, '30'],
])('after %i purchases the price is %s', (times, price) => {
  bought = { 4: times };
  const cell = cells(openShop()).find(({ data }) => data.cfg.id === 4)!;
  expect(cell.buyBtn.payPriceItem.countLabel.text).toBe(price);
});

test('free goods have another button colour', () => {
  const green = cells(openShop()).filter(({ buyBtn }) => buyBtn.buttonImg.source === 'common_btn_navyblue');
  expect(green.map(({ data }) => data.cfg.id)).toEqual([8]);
});

test('the button of sold-out goods does nothing', () => {
  const { buyBtn } = cells(openShop()).find(({ data }) => data.cfg.id === 5)!;
  tap(buyBtn);
  expect(GameModules.ViewManager.isShow(CommonBuyItemPanel)).toBe(false);
});

test('goods for money use the payment, and others the purchase dialog', () => {
  const shown = cells(openShop());
  const buttonOf = (id: number) => shown.find(({ data }) => data.cfg.id === id)!.buyBtn;
  tap(buttonOf(6));
  expect(sendRecharge).toHaveBeenCalledWith(7);
  tap(buttonOf(7));
  expect(GameModules.ViewManager.isShow(CommonBuyItemPanel)).toBe(true);
});

test('after a reset of the limits, a tap on the old place of an offer pays for no other one', () => {
  // The payment test above has already called this mock, and `press` returns the total number of
  // calls.
  sendRecharge.mockClear();
  bought = { 1: 5 };
  const { buyBtn } = cells(openShop()).find(({ data }) => data.cfg.id === 7)!;
  const { x, y } = buyBtn.localToGlobal(buyBtn.width / 2, buyBtn.height / 2);
  // Touches the saved stage coordinates instead of the button, because after the reset a different
  // offer may lie at that place.
  const press = () => {
    buyBtn.stage!.touches.begin(1, x, y);
    buyBtn.stage!.touches.end(1, x, y);
    return sendRecharge.mock.calls.length;
  };
  frame.advance(5000);
  bought = {};
  // With entry 1 sold out, the order is 2, 4, 5, 6, 7, 8, 3, 1, and entry 7 is fifth. Once entry 1
  // is available again, entry 6 moves to the fifth place, and it is the one that calls
  // `sendRecharge`.
  MessageCenter.ins().dispatchImmediate(MessageDef.Shop_Buy_Item);
  expect(press()).toBe(0);
  frame.advance(600);
  expect(press(), 'another offer is here now').toBe(1);
});
