import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { RequestId } from '../../net/protocol/messages';
import { refusalFor } from './limits';
import type { PayResult } from './payment';

const JADE_PACK = 2_000_001;
const PAID: PayResult = { iResult: 0 };

let playing: Playing;
/** Payment orders sent to the host, with functions to answer them. */
let orders: { number: string; answer(result: PayResult | null): void }[] = [];
const logged: unknown[] = [];

beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.InfullType = 5;
  vi.spyOn(platform, 'getPrepayParam').mockResolvedValue({ infullType: 5, appId: 'app', key: 'SECRET' });
  vi.spyOn(platform, 'pay').mockImplementation(
    (_way, _product, _order, number) => new Promise((answer) => orders.push({ number: number as string, answer })),
  );
  vi.spyOn(console, 'log').mockImplementation((...texts) => logged.push(...texts));
});
beforeEach(() => {
  orders = [];
});

const owned = () => GameModules.ItemModel.GetItemCount(Item.Jade);
const bought = () => GameModules.RechargeModel.getBuyCount(JADE_PACK);
const order = async (): Promise<void> => {
  GameModules.RechargeModel.sendRecharge(JADE_PACK);
  await playing.pass(0.5);
};
const deliver = async (index = 0): Promise<void> => {
  GameModules.RechargeModel.Rpc(RequestId.deliverTestOrder, { orderid: orders[index].number });
  await playing.pass(0.5);
};
const answer = async (result: PayResult | null): Promise<void> => {
  orders[0].answer(result);
  await playing.pass(0.5);
};

test.each([
  ['the payment result arrives before the goods', [() => answer(PAID), deliver]],
  ['the goods arrive before the payment result', [deliver, () => answer(PAID)]],
  ['the goods are delivered several times', [deliver, deliver, () => answer(PAID), deliver]],
])('goods are delivered once, and the offer can be bought again: %s', async (_name, steps) => {
  const [jade, count] = [owned(), bought()];
  await order();
  await order();
  expect(orders, 'only one payment at a time').toHaveLength(1);
  for (const step of steps) await step();
  expect(bought() - count).toBe(1);
  expect(owned() - jade).toBe(count ? 60 : 120);
  await order();
  expect(orders).toHaveLength(2);
  orders[1].answer({ iResult: 9 });
  await playing.pass(0.5);
});

test.each([
  ['after the payment', () => answer(PAID), () => {}],
  ['during the payment', () => {}, () => answer(PAID)],
])('goods delivered while the connection was lost %s do not block the offer', async (_name, before, after) => {
  await order();
  await before();
  GameModules.RechargeModel.initData({ totalrecharge: 6, records: { [JADE_PACK]: 1 } });
  await after();
  await order();
  expect(orders).toHaveLength(2);
  orders[1].answer(null);
  await playing.pass(0.5);
});

test('an undecided payment blocks further ones for three seconds', async () => {
  await order();
  await answer({ iResult: -2 });
  await order();
  expect(orders).toHaveLength(1);
  await playing.pass(3);
  await order();
  expect(orders).toHaveLength(2);
  orders[1].answer(null);
  await playing.pass(0.5);
});

test('payment secrets are not written to the log', () => {
  expect(JSON.stringify(logged)).toContain('GetChargeOrder');
  expect(JSON.stringify(logged)).not.toContain('SECRET');
});

const [MONTH_200, MONTH_400] = [200, 400].map((most) => `根据防沉迷政策，您本月累计充值金额不得超过${most}元`);
const [ONCE_50, ONCE_100] = [50, 100].map((most) => `根据防沉迷政策，您的单次充值金额不得超过${most}元`);
test.each([
  [7, 0, 6, '根据防沉迷政策，您当前年龄不符合充值要求'],
  [15, 160, 40, undefined],
  [15, 160, 45, MONTH_200],
  [15, 0, 50, undefined],
  [15, 0, 60, ONCE_50],
  [16, 360, 40, undefined],
  [17, 301, 100, MONTH_400],
  [17, 0, 101, ONCE_100],
  [18, 9999, 9999, undefined],
])('at age %i, after %i yuan this month, a payment of %i yuan: %s', (age, month, price, refusal) => {
  expect(refusalFor(age, month, price)).toBe(refusal);
});
