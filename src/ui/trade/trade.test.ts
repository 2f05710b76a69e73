/*
 * Tests the trade dialogs, the number and price calculations and the ticket multipliers on a stage
 * with fake models. The fakes read shared variables, so a test sets the state of the game by
 * changing `owned`, `bought` or `price`. After opening, tapping or dispatching, tests call
 * `settle` to let the stage catch up before they check the result. Open views, recorded calls and
 * `bought` are reset before each test, but `owned` and `price` carry over.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { Event, frame, TextInput } from '../../engine';
import * as features from '../../features';
import { CostType } from '../currency';
import { WarnWin } from '../popups/warn/WarnWin';
import type { ShopRow, Stack } from '../rows';
import { startUi, tap } from '../testStage';
import { affordable } from './buying';
import { CommonBuyItemPanel } from './CommonBuyItemPanel';
import { CommonSellItemPanel } from './CommonSellItemPanel';
import { ItemTipsView } from './ItemTipsView';
import { NumInput } from './NumInput';
import {
  MultipleTicketChallengeData,
  MultipleTicketData,
  MultipleTicketTeamFightChallengeData,
  TicketCostType,
} from './tickets/MultipleTicketData';

const owned: Record<number, number> = {};
const item = (id: number, more = {}) => [id, { id, icon: 'item_coin', quality: 1, name: 1, type: 1, ...more }];
/**
 * The defaults describe free goods without a limit; a test row overrides only what matters to it.
 */
const shop = (id: number, more: Partial<ShopRow>): [number, ShopRow] => [
  id,
  { id, limit: 0, cost: [], rewards: [], ...more },
];
const x = (count: number): Stack[] => [{ id: 1, count }];

/**
 * Items 7 and 8 differ only in id and `type`, so the sale test can tie the confirmation to the
 * type. Item 33 has the type that `checkMaxBuyCnt` looks for. The shop rows cover a plain price,
 * no price, a payment id, a limit of 3 and pieces sold in pairs.
 */
const stage = startUi(features, {
  LanguageConfig: {},
  AssetsConfig: Object.fromEntries([
    item(1),
    item(2),
    item(7, { quality: 7, price: { id: 1, count: 5 } }),
    item(8, { quality: 7, type: 43, price: { id: 1, count: 5 } }),
    item(33, { type: 33, param: 5 }),
  ]),
  ShopConfig: Object.fromEntries([
    shop(1, { cost: x(10), rewards: [{ id: 2, count: 3 }] }),
    shop(2, { rewards: [{ id: 2, count: 1 }] }),
    shop(3, { payId: 5 }),
    shop(4, { limit: 3, cost: x(10), rewards: [{ id: 2, count: 1 }] }),
    shop(5, { cost: x(1), rewards: [{ id: 33, count: 2 }] }),
  ]),
});
vi.spyOn(console, 'warn').mockImplementation(() => {});

const sendBuyItem = vi.fn();
const sendSaleItem = vi.fn();
let bought = 0;
let price = 10;
Object.assign(GameModules, {
  ItemModel: {
    GetItemCount: (id: number) => owned[id] ?? 0,
    // The exact count is enough: 60 coins pay a total of 60.
    checkItemEnough: (id: number, count: number) => (owned[id] ?? 0) >= count,
    sendSaleItem,
  },
  ShopModel: {
    sendBuyItem,
    // Records into the same mock as `sendBuyItem`, so the tests hold whichever of the two ways a
    // dialog takes.
    buyInTurn: (id: number, count: number) => sendBuyItem(id, count),
    checkPackageItemOverflow: () => 0,
    // Reads `price` on each call, so a test can raise it while a dialog is open.
    getShopItemCost: (_id: number, n: number) => x(price * n),
  },
  RechargeModel: { getBuyCount: () => bought },
  FashionModel: { getFashionPieceCount: () => 10 },
});

/**
 * Long enough for the dialog to accept a tap after a price change, which an advance of 50 is not.
 */
const settle = () => frame.advance(700);
/**
 * Replaces the whole inventory: ids that are left out count as 0 afterwards, even if an earlier
 * call set them.
 */
const own = (counts: Record<number, number>) => {
  for (const id of Object.keys(owned)) delete owned[Number(id)];
  Object.assign(owned, counts);
};

beforeEach(() => {
  // Views close and settle before the mocks are cleared, so that a late call from the previous
  // test does not count in the next one.
  GameModules.ViewManager.closeAll();
  settle();
  sendBuyItem.mockClear();
  sendSaleItem.mockClear();
  bought = 0;
});

/**
 * The first purchase costs 10, the second 20 and each later one 30.
 */
const rising = { cost: x(10), costAgain: [x(20), x(30)] };

// Columns: title, shop row, inventory, limits, expected number. With rising prices, 60 coins pay
// 10 + 20 + 30, so 3. After one purchase they pay 20 + 30 = 50, and another 30 would make 80, so
// 2. After seven, only the last price applies: 30 + 30, so 2 again.
test.each([
  ['as many as his money allows', { cost: x(10) }, { 1: 25 }, {}, 2],
  ['at least one, so that the price is shown', { cost: x(10) }, { 1: 5 }, {}, 1],
  [
    'as many as the scarcer of two currencies allows',
    { cost: [...x(10), { id: 2, count: 1 }] },
    { 1: 10, 2: 99 },
    {},
    1,
  ],
  ['as many as the limit allows', { cost: x(10) }, { 1: 900 }, { limit: 3, bought: 2 }, 1],
  ['at most the maximum number per purchase', { cost: x(1) }, { 1: 900 }, {}, 99],
  ['with rising prices', rising, { 1: 60 }, {}, 3],
  ['with rising prices after an earlier purchase', rising, { 1: 60 }, { bought: 1 }, 2],
  ['at the last price after many purchases', rising, { 1: 60 }, { bought: 7 }, 2],
])('a player can select %s', (_what, row, counts, limits, expected) => {
  own(counts);
  expect(affordable({ id: 1, limit: 0, rewards: [], ...row }, { limit: 0, bought: 0, cap: 99, ...limits })).toBe(
    expected,
  );
});

describe('buying', () => {
  const open = () => GameModules.ViewManager.getView(CommonBuyItemPanel)!;

  test('sends the selected number once and closes', () => {
    own({ 1: 45 });
    expect(CommonBuyItemPanel.show(1, 3)).toBe(true);
    settle();
    // The dialog starts with the requested 3, and 45 coins at 10 each allow 4.
    expect([open().numInput.nowNum, open().numInput.maxNum]).toEqual([3, 4]);
    // The first tap reaches 4; the second must not go beyond it.
    tap(open().numInput.plusBtn);
    tap(open().numInput.plusBtn);
    tap(open().buyBtn);
    // A second tap before the dialog has closed must not send another purchase.
    tap(open().buyBtn);
    settle();
    expect(sendBuyItem.mock.calls).toEqual([[1, 4]]);
    expect(GameModules.ViewManager.isShow(CommonBuyItemPanel)).toBe(false);
  });

  test('at a price that rises in the open dialog needs a tap after the player can have read it', () => {
    // Also covers the raised price of 20, so the first tap does not fail for lack of money.
    own({ 1: 90 });
    CommonBuyItemPanel.show(1);
    settle();
    const { buyBtn } = open();
    price = 20;
    dispatch(MessageDef.Shop_Buy_Item);
    frame.advance(50);
    tap(buyBtn);
    expect(sendBuyItem).not.toHaveBeenCalled();
    settle();
    tap(buyBtn);
    expect(sendBuyItem).toHaveBeenCalledOnce();
    // `beforeEach` leaves `price` alone, so later tests rely on this line.
    price = 10;
  });

  test('takes free goods without a dialog, and refuses sold-out goods and those for money', () => {
    expect(CommonBuyItemPanel.show(2)).toBe(true);
    expect(sendBuyItem.mock.calls).toEqual([[2, 1]]);
    expect(CommonBuyItemPanel.show(3)).toBe(false);
    // Reaches the limit of 3 in row 4, so those goods are sold out.
    bought = 3;
    expect(CommonBuyItemPanel.show(4)).toBe(false);
    expect(GameModules.ViewManager.isShow(CommonBuyItemPanel)).toBe(false);
  });

  test('offers pieces of a costume while some are missing', () => {
    own({ 33: 3 });
    // 10 pieces are needed and 3 owned, so 7 are missing; at 2 per purchase, 7 / 2 is rounded up
    // to 4.
    expect(CommonBuyItemPanel.checkMaxBuyCnt(5, 99)).toBe(4);
    own({ 33: 10 });
    // With nothing missing the result is 1, not 0.
    expect(CommonBuyItemPanel.checkMaxBuyCnt(5, 99)).toBe(1);
  });
});

test('a price has the same colour on a button that was free before', () => {
  const price = { costType: CostType.Prop, costId: 1, costCount: 1 };
  owned[1] = 1;
  // The second button is never free and serves as the reference for the colour.
  const [free, other] = [0, 1].map(() => stage.addChild(new features.PackCell()).buyBtn);
  free.setFree();
  for (const button of [free, other]) button.setCostData(price);
  expect(free.payPriceItem.labelColor).toBe(other.payPriceItem.labelColor);
});

test('a price in money does not turn red when the player lacks the item of the previous price', () => {
  owned[1] = 1;
  const { buyBtn } = stage.addChild(new features.PackCell());
  buyBtn.setCostData({ costType: CostType.Prop, costId: 1, costCount: 1 });
  const color = buyBtn.payPriceItem.labelColor;
  buyBtn.setPriceById(5);
  // The item of the previous price runs out and its update is announced, which must no longer
  // affect a button that now shows a price in money.
  owned[1] = 0;
  dispatch(`${MessageDef.ITEM_UPDATE}1`);
  settle();
  expect(buyBtn.payPriceItem.labelColor).toBe(color);
});

test('the tips of an item count those that are left after a use', () => {
  own({ 2: 3 });
  const { itemIcon } = GameModules.ViewManager.open(ItemTipsView, { id: 2, count: 3, isOwner: true })!;
  own({ 2: 2 });
  dispatch(`${MessageDef.ITEM_UPDATE}2`);
  settle();
  // The view was opened with a count of 3, so 2 can only come from the inventory.
  expect(itemIcon.countLab.text).toBe('2');
});

test('valuable items ask for confirmation before a sale, and companions do not', () => {
  own({ 7: 2, 8: 2 });
  const sell = (id: number) => {
    const panel = GameModules.ViewManager.open(CommonSellItemPanel, id)!;
    settle();
    tap(panel.sellBtn);
    settle();
  };
  // Item 8 goes first because its sale is sent at once; the count of 1 after the tap for item 7
  // then shows that this sale is waiting for the confirmation.
  sell(8);
  expect(sendSaleItem.mock.calls).toEqual([[8, 1]]);
  sell(7);
  expect(sendSaleItem).toHaveBeenCalledTimes(1);
  tap(GameModules.ViewManager.getView(WarnWin)!.sureBtn);
  settle();
  expect(sendSaleItem.mock.lastCall).toEqual([7, 1]);
});

test('a number field keeps to its limits and steps for any input', () => {
  const input = new NumInput();
  stage.addChild(input);
  // Steps count from the minimum, so the valid numbers are 1, 4, 7 and 10; 13 would exceed the
  // maximum of 12.
  input.data = { initNum: 1, minNum: 1, maxNum: 12, step: 3 };
  settle();
  const type = (text: string) => {
    input.input.text = text;
    input.input.dispatchEventWith(Event.CHANGE);
    return input.nowNum;
  };
  // 9 is cut to 7, 50 to the highest step 10, an empty text gives the minimum 1, and 4 is valid as
  // it is.
  expect(['9', '50', '', '4'].map(type)).toEqual([7, 10, 1, 4]);
  tap(input.maxBtn);
  expect(input.nowNum).toBe(10);
  tap(input.plusBtn);
  expect(input.nowNum).toBe(10);
  tap(input.minusBtn);
  expect(input.nowNum).toBe(7);

  // While typing "500" the text is "5" first, which is below the minimum.
  const field: ReturnType<typeof TextInput.openField> = {
    ...{ text: '', from: 0, to: 0, close() {} },
    // Changes the returned object itself, so that whoever holds it sees the new text and caret.
    write: (text, at) => void Object.assign(field, { text, from: at, to: at }),
  };
  vi.spyOn(TextInput, 'openField').mockReturnValue(field);
  input.data = { initNum: 100, minNum: 100, maxNum: 5000, step: 100 };
  input.input.setFocus();
  input.input.text = '';
  const typed = ['5', '5', '0'].map((key) => {
    input.input.insertText(key);
    // The window is redrawn because an item has arrived.
    input.data = { ...input.data, initNum: input.nowNum };
    return [input.input.text, input.nowNum];
  });
  // The text stays as typed while the number is already corrected: 5 and 55 give the minimum 100,
  // and 550 is cut to 500. The text follows only when the field loses the focus.
  expect(typed).toEqual([
    ['5', 100],
    ['55', 100],
    ['550', 500],
  ]);
  input.input.removeFocus();
  expect(input.input.text).toBe('500');
  input.removeFromParent();
});

describe('a fight with a reward multiplier', () => {
  const definition = { type: 0, costTickets: [{ id: 83, count: 1 }], multipeMax: 3, costType: TicketCostType.All };

  test('costs one more ticket per step, and restarts after the maximum', () => {
    const tickets = new MultipleTicketChallengeData(definition);
    const seen = Array.from({ length: 4 }, () => {
      tickets.switch();
      return tickets.multiple;
    });
    // From 1 the taps lead to 2 and 3; 4 exceeds the maximum, so the choice restarts with 1.
    expect(seen).toEqual([2, 3, 1, 2]);
    tickets.setMultipleTo(3);
    // Three fights cost 3 × 1 of ticket 83, plus 3 − 1 = 2 of the additional ticket.
    expect(tickets.getMultipleCostTickets()).toEqual([
      { id: 83, count: 3 },
      { id: 163, count: 2 },
    ]);
    // A new object reads the stored 3. With a maximum of 2 that choice is out of range, so the
    // next one starts with 1.
    expect(new MultipleTicketChallengeData(definition).multiple).toBe(3);
    expect(new MultipleTicketChallengeData({ ...definition, multipeMax: 2 }).multiple).toBe(1);
  });

  test('uses the stored multiplier of the team fight as soon as the rank is known', () => {
    // Needed only for its effect on the storage: it leaves a 2 under the key of type 1.
    new MultipleTicketChallengeData({ ...definition, type: 1 }).setMultipleTo(2);
    const tickets = new MultipleTicketTeamFightChallengeData({ ...definition, type: 1, multipeMax: 1 });
    // The stored 2 is above the maximum of 1. Falling back does not overwrite it, so it can return
    // below.
    expect(tickets.multiple).toBe(1);
    // Has to precede `updateMultipe`, because a locked system would force the multiplier to 1.
    vi.spyOn(tickets, 'isSystemOpen').mockReturnValue(true);
    Object.assign(GameModules.Config, { TeamFightScoreConfig: { 0: { multipleNum: 3 } } });
    tickets.updateMultipe();
    expect(tickets.multiple).toBe(2);
  });

  test('uses one kind of ticket after the other, and requests missing ones of the first kind', () => {
    const costTickets = [
      { id: 1, count: 1 },
      { id: 2, count: 1 },
    ];
    const tickets = new MultipleTicketData({ type: 9, costTickets, multipeMax: 9, costType: TicketCostType.Spread });
    tickets.setMultiple(5);
    own({ 1: 2, 2: 4 });
    // The 2 tickets of the first kind cover two of the five fights, and the second kind covers the
    // other three.
    expect(tickets.getMultipleCostTickets()).toEqual([
      { id: 1, count: 2 },
      { id: 2, count: 3 },
    ]);
    own({ 1: 2 });
    // Two fights are covered and three are not; the missing 3 are added to the first kind, 2 + 3 =
    // 5.
    expect(tickets.getMultipleCostTickets()).toEqual([{ id: 1, count: 5 }]);
  });
});
