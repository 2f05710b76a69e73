/*
 * Checks the payment events and the activation pass against a simulated server, with test payments
 * in place of real ones. The tests build on each other: payments, claimed steps and the moved
 * clock carry over to the next. The helpers send a request and then let time pass, so the client's
 * data is up to date when it is compared.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { ActivityActivationData } from '../activation';
import { ActivityRechargeTotalData, ActivityRechargeTotalDayData } from './data';
import { inRows } from './rules';

const [TOTAL, DAYS, PASS] = [201, 301, 701];
const DAY = 86_400_000;
const [GROWTH, PASS_SIDE] = [11_000_301, 19_000_411];

let playing: Playing;
const total = () => ActivityRechargeTotalData.getActivityData()!;
const days = () => ActivityRechargeTotalDayData.getActivityData()!;
const pass = () => ActivityActivationData.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
/**
 * In the recharge events, module 0 claims the step given by index and module 1 the daily gift.
 */
const operate = async (id: number, module: number, index = 0): Promise<void> => {
  GameModules.ActivityModel.sendActivityOperate(id, module, index, 0);
  await playing.pass(0.5);
};
const pay = async (id: number): Promise<void> => {
  GameModules.RechargeModel.sendRecharge(id);
  await playing.pass(1.5);
};

beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  for (const word of ['level 40', `event ${TOTAL} on 7`, `event ${DAYS} on 7`]) GameModules.SendGM(word);
  await playing.pass(2);
});

test('two days share a row, but a day with many rewards fills one', () => {
  const day = (day: number, things: number) => ({ day, rewards: Array(things).fill({ id: 1, count: 1 }) });
  // Day 3 is too long to share. Day 4 can't join it, and day 5 is too long to join day 4, so both
  // stay alone.
  const rows = inRows([day(1, 1), day(2, 1), day(3, 3), day(4, 1), day(5, 3)]);
  expect(rows.map((row) => row.map((one) => one.day))).toEqual([[1, 2], [3], [4], [5]]);
  expect(inRows([])).toEqual([]);
});

test('payments add up to steps, each claimed once, and count as one day', async () => {
  await operate(TOTAL, 0, 1);
  expect(total().recordList, 'without a payment there is no reward').toEqual([]);
  await pay(GROWTH);
  await pay(PASS_SIDE);
  // Two payments on the same day add up in the total but count as one day.
  expect([total().score, days().score]).toEqual([36, 1]);

  const jade = count(1);
  await operate(TOTAL, 0, 2);
  // The repeated request must give nothing, and step 3 isn't reached with 36, so the 180 jade come
  // from step 2 alone.
  await operate(TOTAL, 0, 2);
  await operate(TOTAL, 0, 3);
  expect([count(1) - jade, total().recordList]).toEqual([180, [2]]);
  await operate(DAYS, 0, 1);
  expect(days().checkTotalDayIsReceived(1)).toBe(true);
});

test('the daily gift is available again on the next day', async () => {
  await operate(DAYS, 1);
  const coins = count(2);
  // The gift was already taken before the coins were counted, so this request must not add any.
  await operate(DAYS, 1);
  expect([count(2) - coins, days().checkTotalDayDailyIsReceived()]).toEqual([0, true]);
  playing.server.advance(DAY);
  await playing.pass(2);
  // Day 1 was claimed in the test above and no payment followed, so only the renewed daily gift
  // can make this true.
  expect(days().checkReceive()).toBe(true);
});

test('the activation pass gets points from tasks, and resets after its days', async () => {
  await pay(PASS_SIDE);
  const score = pass().score;
  await playing.gm('give 19 120');
  expect(pass().score - score, 'new points are shown immediately').toBe(120);
  // Sets an exact score on the server, between the steps 50 and 150, so one claim must take the
  // first on both sides and leave the second.
  playing.me.activities[PASS].score = 120;
  await operate(PASS, 0);
  expect(pass().checkActivationIsReceived(50)).toEqual({ received: true, eReceived: true });
  expect(pass().checkActivationIsReceived(150)).toEqual({ received: false, eReceived: false });
  playing.server.advance(8 * DAY);
  await playing.pass(2);
  expect([pass().score, pass().isBuy(), pass().records]).toEqual([0, false, {}]);
  // The pass starts a new round after the reset instead of ending.
  expect(pass().getActivityTimeRemaining()).toBeGreaterThan(0);
});
