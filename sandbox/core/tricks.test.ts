/*
 * Checks through one shared player that requests with bad fields, unpaid orders and repeated
 * claims bring no goods. The setup builds a server, advances the player and buys one month card;
 * the tests then send requests and mostly judge them by the inventory before and after. Server and
 * player live through the whole file, so a reward used up in one test stays used up in the next.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { Item } from '../../src/core/ids';
import type { RequestName } from '../../src/net/protocol/messages';
import { builtTables } from '../../tools/build/tables';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';
import { systemsOpenTo } from '../unlock';
import { Server } from './Server';

// Requests that try to get goods without paying.

const LEVEL = 30;
const [KEYS, DAILY_GIFT, WEEKLY_GIFT, JADE, MONTH_CARD] = [1_000_101, 4_000_101, 4_000_105, 2_000_001, 11_000_002];
const [LATER_STEP, PACK, TOKENS] = [13_000_105, 12_000_008, 2_000_101];
const CHAIN = 1;
const [PHONE_REWARD, DESKTOP_REWARD] = [-20, -3];

let server: Server;
let me: TestPlayer;
beforeAll(async () => {
  const tables = builtTables();
  // The clock advances by 20 ms per reading, so the many requests do not exceed the rate limit.
  let now = Date.now();
  server = new Server({ features, tables, now: () => (now += 20) });
  me = await TestPlayer.enter(server);
  // The unlocked list is set last, so `systemsOpenTo` gets a player who already has the level,
  // chapters and tower stage assigned before it.
  server.step(me.player.id, (context) => {
    const { player } = context;
    Object.assign(player, { level: LEVEL });
    Object.assign(player.items, { [Item.ActivityPoints]: 20 });
    Object.assign(player.chapters, { id: 30, won: 30 });
    Object.assign(player.tower, { stage: 1, won: 2 });
    player.unlock.unlocked = systemsOpenTo(context);
  });
  for (const name of ['openBox', 'boxReward'] as const) me.ask(name);
  // Some systems give their first items when the player opens them.
  me.ask('unlockSystem', { id: 104 });
  me.ask('gmLine', { cmd: `rechargeself ${MONTH_CARD} 1` });
});

/** Items that the player gained by a request, and the errors that it caused on the server. */
function gainOf(name: RequestName, fields: object): unknown[] {
  const faults = vi.spyOn(console, 'error').mockImplementation(() => {});
  // A copy, so that the old counts survive when the request changes the inventory in place.
  const before = { ...me.player.items };
  try {
    me.ask(name, fields);
  } catch {}
  // The negated comparison also reports counts that are not numbers: with 5 before and NaN after,
  // `NaN <= 5` is false and the entry is kept. An item not held before counts as 0, and losses are
  // left out.
  const more = Object.entries(me.player.items).filter(([id, count]) => !(count <= (before[Number(id)] ?? 0)));
  // Emptying the recorded calls keeps errors of this request out of the result of the next one.
  return [...more, ...faults.mock.calls.splice(0).map(([fault]) => String(fault))];
}

/**
 * Twenty values that a careless check might let through: numbers as strings, names that plain
 * objects inherit, an object that looks like an array, fractions, and a number beyond the safe
 * integers.
 */
const STRANGE: unknown[] = [
  ...[undefined, null, true, '', '1', String(PHONE_REWARD), 'constructor', '__proto__', [], [1], {}, { length: 1 }],
  ...[0, -1, 0.5, 1.5, 1e9, 2 ** 53, Number.NaN, Number.POSITIVE_INFINITY],
];

test.each<[RequestName, Record<string, unknown>]>([
  ['buy', { id: KEYS, count: 1 }],
  ['buy', { id: DAILY_GIFT, count: 2 }],
  ['buySeveral', { require: { [DAILY_GIFT]: 2 } }],
  ['chainPackReward', { id: CHAIN, index: 2 }],
  ['triggerPackage', { id: 12, param: 0 }],
  ['buyWithTokens', { id: JADE }],
  ['deliverTestOrder', { orderid: 'T1' }],
  ['monthCardRewards', { id: MONTH_CARD }],
  ['activityOperate', { id: 8, module: 0, index: 0, param: 0 }],
  ['taskReward', { ids: [10_002], type: 1 }],
  ['activityDailyReward', { aps: [100] }],
  ['unlockSystem', { id: 999_999 }],
  ['unlockReward', { ids: [999_999] }],
  ['saveSetting', { type: 1, setting: '' }],
  ['itemReward', { id: PHONE_REWARD }],
  ['socialReward', { type: 99 }],
  ['giftCode', { giftCode: 'NONE' }],
])('an invalid field brings no items: %s %o', (name, fields) => {
  // Replaces one field at a time and leaves the others as they are. Array fields are also tried
  // with the strange value inside: `taskReward` gets 20 + 20 tries for `ids` and 20 for `type`, 60
  // in all.
  const tries = Object.entries(fields).flatMap(([field, usual]) =>
    STRANGE.flatMap((strange) => [
      { ...fields, [field]: strange },
      ...(Array.isArray(usual) ? [{ ...fields, [field]: [strange] }] : []),
      ...(field === 'require' ? [{ require: { [DAILY_GIFT]: strange } }] : []),
    ]),
  );
  // Keeps just the tries that gained something, so a failure shows the fields that got through.
  expect(tries.map((one) => [one, ...gainOf(name, one)]).filter(([, ...gains]) => gains.length)).toEqual([]);
});

test.each([
  [KEYS, 1, 'is not sold for money'],
  [LATER_STEP, 1, 'waits for the steps before it'],
  [PACK, 1, 'was not offered'],
  [MONTH_CARD, -1, 'less than one'],
  [JADE, 0, 'none'],
  [JADE, 0.5, 'half a pack'],
  [JADE, 1e9, 'more than can be sold at once'],
])('shop entry %i cannot be ordered %d times: %s', async (id, count) => {
  expect(gainOf('gmLine', { cmd: `rechargeself ${id} ${count}` })).toEqual([]);
  // The order has no count of its own; it shows only in the price. Half a pack of `JADE` asks for
  // 3 instead of 6.
  const orderInfo = { userRoleId: me.player.id, rechargeId: id, priceR: 6 * count };
  expect((await me.post('chargeOrder', { orderInfo }))?.platformOrderNo).toBeUndefined();
});

test('a player can place orders only for himself and at the list price, and each order is delivered once', async () => {
  const other = await TestPlayer.enter(server, 'stranger');
  const place = (by: TestPlayer, priceR: number) =>
    by.post('chargeOrder', { orderInfo: { userRoleId: me.player.id, rechargeId: JADE, priceR } });
  expect((await place(other, 6))?.platformOrderNo).toBeUndefined();
  expect((await place(me, 1))?.platformOrderNo).toBeUndefined();
  const { platformOrderNo: orderid } = await place(me, 6);
  // The stranger's attempt must come before the owner's: the delivery that follows shows that a
  // refused attempt does not use up the order.
  expect(() => other.ask('deliverTestOrder', { orderid })).toThrow('没有这个订单');
  expect(gainOf('deliverTestOrder', { orderid })).not.toEqual([]);
  expect(gainOf('deliverTestOrder', { orderid })).toEqual([]);
});

test.each<[RequestName, object]>([
  ['buy', { id: DAILY_GIFT, count: 1 }],
  ['buySeveral', { require: { [WEEKLY_GIFT]: 1 } }],
  ['chainPackReward', { id: CHAIN, index: 1 }],
  ['monthCardRewards', { id: MONTH_CARD }],
  ['activityDailyReward', { aps: [20, 20] }],
  ['itemReward', { id: DESKTOP_REWARD }],
  ['giftCode', { giftCode: 'YUNYOU666' }],
  ['taskReward', { ids: [10_001, 10_001], type: 1 }],
  ['unlockReward', { ids: [201, 201] }],
  ['claimFightReward', { type: 1 }],
  ['claimFightReward', { type: 4 }],
  ['chapterReward', { chapter: 1 }],
  ['equipSale', { uids: [1, 1] }],
  ['advertReward', { id: 23 }],
])('a free reward is given only once: %s %o', (name, fields) => {
  // Without this first check, a request that never gives anything would pass as well.
  expect(gainOf(name, fields)).not.toEqual([]);
  expect(gainOf(name, fields)).toEqual([]);
});

test('tasks count completed actions, not requested ones', () => {
  const progress = () => Object.values(me.player.tasks).flatMap((list) => list.map(({ progress }) => progress));
  const before = progress();
  for (const [name, fields] of [
    ['equipSale', { uids: Array(500).fill(999_999) }],
    ['spiritUpgrade', { upgradeAll: true }],
  ] as const) {
    server.step(me.player.id, ({ player }) => Object.assign(player.items, { 60: 0 }));
    expect(gainOf(name, fields)).toEqual([]);
  }
  expect(progress()).toEqual(before);
});

test('tokens cannot be bought with tokens', () => {
  server.step(me.player.id, ({ player }) => Object.assign(player.items, { 1001: 100 }));
  expect(gainOf('buyWithTokens', { id: TOKENS })).toEqual([]);
  expect(gainOf('buyWithTokens', { id: JADE })).not.toEqual([]);
  // 100 - 6 = 94: one `JADE` purchase was paid, and the refused one before it cost nothing.
  expect(me.player.items[1001]).toBe(94);
});
