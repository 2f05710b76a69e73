/*
 * Tests orders and their delivery against a server whose clock the tests move by hand. `order`
 * opens an order as the client does and `pay` confirms it, so the tests can change time, tables or
 * the sequence between the two steps. A test then looks at purchases, tokens, letters or pushes to
 * tell whether goods were delivered or the price came back as tokens.
 */
import { beforeEach, expect, test } from 'vitest';
import type { Tables } from '../../src/core/config/rows';
import { Item } from '../../src/core/ids';
import { builtTables } from '../../tools/build/tables';
import { Server } from '../core/Server';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';

// Payments arrive late, twice, and in any order.

const [ONCE, JADE] = [3_000_101, 2_000_001];
const HOUR = 3_600_000;

let now: number;
let tables: Tables;
let me: TestPlayer;
beforeEach(async () => {
  // Months count from 0, so this is 6 May, 02:00 UTC, which is 10:00 in the UTC+8 time used for
  // events.
  now = Date.UTC(2026, 4, 6, 2);
  tables = builtTables();
  // The server reads `now` through a function, so a later change of the variable moves its clock.
  me = await TestPlayer.enter(new Server({ features, tables, now: () => now }));
});

/**
 * Reads the table at each call, so a price changed by a test counts at once.
 */
const priceOf = (rechargeId: number): number => tables.PayConfig![rechargeId]!.priceR;
async function order(rechargeId: number, priceR = priceOf(rechargeId)): Promise<string | undefined> {
  // The order number contains the time, so a step of one second keeps the numbers of successive
  // orders apart.
  now += 1000;
  const orderInfo = { userRoleId: me.player.id, rechargeId, priceR };
  // A refused order gives undefined here instead of an error.
  return (await me.post('chargeOrder', { orderInfo }))?.platformOrderNo;
}
const pay = (orderid: string | undefined) => me.ask('deliverTestOrder', { orderid });
const tokens = (): number => me.player.items[Item.Token] ?? 0;

test('two open orders for goods that can be bought once: the second payment is refunded in tokens', async () => {
  // Both orders are accepted, because an open order does not yet count as a purchase.
  const [first, second] = [await order(ONCE), await order(ONCE)];
  pay(second);
  expect([me.player.purchases[ONCE].count, tokens()]).toEqual([1, 0]);
  // Takes the push of the first delivery, so that the check below finds only that of the refund.
  me.pushed('recharged');
  pay(first);
  expect([me.player.purchases[ONCE].count, tokens()]).toEqual([1, priceOf(ONCE)]);
  const items = [{ id: Item.Token, count: priceOf(ONCE) }];
  // The refunded payment still counts towards the total paid, hence twice the price.
  expect(me.pushed('recharged')).toMatchObject([{ totalrecharge: 2 * priceOf(ONCE), rewardInfo: { items } }]);
  for (const again of [first, second]) expect(() => pay(again)).toThrow('没有这个订单');
});

test('a payment for goods that are no longer on sale is refunded in tokens', async () => {
  const orderid = await order(ONCE);
  // Changed after the order was accepted, so the goods are found missing only at delivery.
  delete tables.ShopConfig![ONCE]!.payId;
  pay(orderid);
  expect([me.player.purchases[ONCE], tokens()]).toEqual([undefined, priceOf(ONCE)]);
});

test('a payment that began before the end of an event still counts after it, but no new one begins', async () => {
  const [LOGIN, PRIVILEGE] = [901, 19_000_401];
  me.player.level = 60;
  me.player.items[Item.Token] = 1000;
  me.server.worldOf(me.player).turns = { [LOGIN]: { start: now, end: now + HOUR } };
  const orderid = await order(PRIVILEGE);
  // The order was made one second after the start, so the clock now stands one second past the
  // end.
  now += HOUR;
  expect(await order(PRIVILEGE)).toBeUndefined();
  expect(() => me.ask('buyWithTokens', { id: PRIVILEGE })).toThrow('活动已结束');
  pay(orderid);
  // Neither refunded nor charged: the refused purchase with tokens took nothing, and delivery does
  // not ask whether the sale is over.
  expect(tokens(), 'not refunded').toBe(1000);
  expect(me.player.activities[LOGIN].recordList).toEqual([PRIVILEGE]);
});

test('a payment counts for the rewards of the day and event in which it began', async () => {
  const [TOTAL, DAYS, WHEEL] = [201, 301, 2801];
  me.player.level = 60;
  // The next midnight in UTC+8: shift by 8 hours, round up to whole days, shift back. From 10:00
  // on 6 May this gives 16:00 UTC on the same date.
  const end = Math.ceil((now + 8 * HOUR) / (24 * HOUR)) * 24 * HOUR - 8 * HOUR;
  me.server.worldOf(me.player).turns = Object.fromEntries(
    [TOTAL, DAYS, WHEEL].map((id) => [id, { start: now - 24 * HOUR, end }]),
  );
  me.server.game.tick();
  // `order` adds a second, so the order begins 9 seconds before the end and is paid 10 seconds
  // after it.
  now = end - 10_000;
  const orderid = await order(JADE + 5);
  now = end + 10_000;
  me.server.game.tick();
  // Only letters that carry rewards are counted.
  const titles = () => me.player.mail.letters.flatMap(({ title, rewardData }) => (rewardData?.length ? title : []));
  const before = titles().length;
  pay(orderid);
  expect(titles().slice(before).sort()).toEqual(['充值好礼', '充值好礼', '幸运转盘']);
  // This order begins after the end, so it must add no further letter.
  pay(await order(JADE));
  expect(titles()).toHaveLength(before + 3);
});

test('an open order is valid for three days, and the number of open orders is limited', async () => {
  const orders: (string | undefined)[] = [];
  for (let i = 0; i < 101; i++) orders.push(await order(JADE));
  // The first 100 orders are accepted and the 101st is refused.
  expect(orders.map(Boolean)).toEqual([...Array(100).fill(true), false]);
  now += 71 * HOUR;
  // The first order is now a little over 71 hours old, still within the 72 allowed.
  pay(orders[0]);
  expect(me.player.purchases[JADE].count).toBe(1);
  now += 2 * HOUR;
  expect(await order(JADE)).toBeTruthy();
  // Making an order drops those older than three days. All the others are past 73 hours by now, so
  // only the new one is left.
  expect(Object.keys(me.player.orders)).toHaveLength(1);
});

test('several packs at a price with decimals can be ordered at once', async () => {
  tables.PayConfig = { ...tables.PayConfig, [JADE]: { ...tables.PayConfig![JADE]!, priceR: 0.1 } };
  // 3 * 0.1 is slightly more than 0.3, and dividing by 0.1 does not give exactly 3. The server
  // rounds to six decimals before it asks for a whole number.
  pay(await order(JADE, 3 * 0.1));
  expect(me.player.purchases[JADE].count).toBe(3);
  // 0.25 / 0.1 is 2.5 packs, which rounding does not make whole, so the order is refused.
  expect(await order(JADE, 0.25)).toBeUndefined();
});

test('the card of the horse race brings its daily reward only when the player claims it', async () => {
  const [CARD, SHOES] = [13_328_001, 415];
  me.player.level = 60;
  const shoes = () => me.player.items[SHOES] ?? 0;
  pay(await order(CARD));
  // The purchase counts at once, but the item arrives only with the claim below.
  expect([me.player.purchases[CARD].count, shoes()]).toEqual([1, 0]);
  me.ask('horseRaceVipReward');
  expect(shoes()).toBe(40);
});
