/*
 * Plays purchases in a running game with a mocked payment host, and checks counts, goods, tips and
 * the loading cover. `sendRecharge` leads to the mocked `pay`, whose promise waits in `orders`
 * until a test answers it; the goods come separately from the test server. The tests share one
 * game, so a test that left its payment open would block purchases in the next one. That is why
 * many end by answering their last order with a failure.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { transport } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { RequestId } from '../../net/protocol/messages';
import { SocketClient } from '../../net/socket/SocketClient';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { WarnWin } from '../../ui/popups/warn/WarnWin';
import { tap } from '../../ui/testStage';
import { InfullQRCodeView } from './InfullQRCodeView';
import { refusalFor } from './limits';
import { openUrlIf, type PayResult } from './payment';
import { PayWay } from './ways';

const JADE_PACK = 2_000_001;
const PAID: PayResult = { iResult: 0 };

let playing: Playing;
/** Payment orders sent to the host, with functions to answer them. */
let orders: { number: string; answer(result: PayResult | null): void; refuse(error: Error): void }[] = [];
const finished: unknown[] = [];
const tips: string[] = [];
/**
 * Not emptied between tests, because the test about secrets searches the output of the tests
 * before it.
 */
const logged: unknown[] = [];

beforeAll(async () => {
  playing = await startPlaying();
  GameModules.ViewManagerImpl.Init();
  // Any value but -1 makes `prepay` ask `getPrepayParam` instead of building link parameters. The
  // mocked answer carries a key that the log must not show.
  AppInfo.InfullType = 5;
  vi.spyOn(platform, 'getPrepayParam').mockResolvedValue({ infullType: 5, appId: 'app', key: 'SECRET' });
  // Keeps the promise open, so that each test decides when and how the host answers. The number is
  // kept because a test delivery needs it.
  vi.spyOn(platform, 'pay').mockImplementation(
    (_way, _product, _order, number) =>
      new Promise((answer, refuse) => orders.push({ number: number as string, answer, refuse })),
  );
  vi.spyOn(platform, 'finishOrder').mockImplementation((order) => void finished.push(order));
  vi.spyOn(GameModules.UserTips, 'showTips').mockImplementation((text) => void tips.push(text));
  vi.spyOn(console, 'log').mockImplementation((...texts) => logged.push(...texts));
});
beforeEach(() => {
  orders = [];
  finished.length = tips.length = 0;
});

const owned = () => GameModules.ItemModel.GetItemCount(Item.Jade);
const bought = () => GameModules.RechargeModel.getBuyCount(JADE_PACK);
/**
 * Returns while the payment is still open. If the purchase is blocked, `orders` simply stays as it
 * was, which the tests use to detect blocking.
 */
const order = async (): Promise<void> => {
  GameModules.RechargeModel.sendRecharge(JADE_PACK);
  await playing.pass(0.5);
};
/**
 * Makes the server deliver the goods, independently of the host's answer. Repeating it for the
 * same number simulates a duplicate delivery.
 */
const deliver = async (index = 0): Promise<void> => {
  GameModules.RechargeModel.Rpc(RequestId.deliverTestOrder, { orderid: orders[index].number });
  await playing.pass(0.5);
};
/**
 * Answers the first order of the test only; later ones are answered through `orders[1]`.
 */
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
  // Must be ignored, since the first payment is still open.
  await order();
  expect(orders, 'only one payment at a time').toHaveLength(1);
  for (const step of steps) await step();
  expect(bought() - count).toBe(1);
  // The first purchase of this pack yields 120 jade, later ones 60, so the expected amount depends
  // on the count before the order.
  expect(owned() - jade).toBe(count ? 60 : 120);
  await order();
  expect(orders).toHaveLength(2);
  // 9 is neither 0 (paid) nor -1 to -3 (pending), so the payment fails and the offer is free for
  // the next test.
  orders[1].answer({ iResult: 9 });
  await playing.pass(0.5);
});

test.each([
  ['after the payment', () => answer(PAID), () => {}],
  ['during the payment', () => {}, () => answer(PAID)],
])('goods delivered while the connection was lost %s do not block the offer', async (_name, before, after) => {
  await order();
  await before();
  // Stands for the data loaded after a reconnection: the purchase is already counted, but no
  // delivery message for the order arrives.
  GameModules.RechargeModel.initData({ totalrecharge: 6, records: { [JADE_PACK]: 1 } });
  await after();
  await order();
  expect(orders).toHaveLength(2);
  orders[1].answer(null);
  await playing.pass(0.5);
});

/**
 * The loading view has a parent only while it is displayed.
 */
const isBlocked = (): boolean => !!GameModules.ViewManagerImpl.GetLoading().parent;

test('the delivery unblocks the game although the host has not answered; its late answer reports no failure', async () => {
  await order();
  expect(isBlocked()).toBe(true);
  await deliver();
  expect([isBlocked(), finished]).toEqual([false, [{ centerOrderId: orders[0].number }]]);
  await answer(null);
  expect(tips).toEqual([]);
});

test('a payment covers the game for a minute at most, and nothing can be paid twice before the host answers', async () => {
  await order();
  // `order` has already passed 0.5 s, so this checks the cover at 59.5 s and the next step at 60.5
  // s.
  await playing.pass(59);
  expect(isBlocked()).toBe(true);
  await playing.pass(1);
  expect([isBlocked(), tips]).toEqual([false, ['支付结果尚未确认，支付成功后商品会自动发放']]);
  // The cover is gone, but the host has not answered, so the offer must still refuse a second
  // payment.
  await order();
  expect(orders).toHaveLength(1);
  await answer({ iResult: 9 });
  await order();
  expect(orders).toHaveLength(2);
  orders[1].answer({ iResult: 9 });
  await playing.pass(0.5);
});

test('a player who needs long in the host before his order is placed can still pay', async () => {
  let ready = (_params: object): void => {};
  // Only the next call waits. The promise runs its function at once, so `ready` is set before the
  // purchase starts.
  vi.mocked(platform.getPrepayParam).mockReturnValueOnce(new Promise((done) => (ready = done)));
  await order();
  // Longer than the minute for which a payment covers the game; the time before the order is
  // placed must not use up that limit.
  await playing.pass(70);
  ready({ infullType: 5 });
  await playing.pass(0.5);
  expect(orders).toHaveLength(1);
  await answer(null);
});

test('a delivery with little data unblocks its offer and keeps the total payment', async () => {
  const { RechargeModel: model } = GameModules;
  const total = model.getTotalRecharge();
  await order();
  await answer(PAID);
  const orderInfo = { centerOrderNum: orders[0].number, propId: 6 };
  const delivery = { payid: JADE_PACK, orderInfo } as never;
  // Pushes the message directly, because `deliverTestOrder` would not let the test leave out
  // `totalrecharge`.
  playing.server.step(playing.me.id, (context) => context.push('recharged', delivery));
  await playing.pass(0.5);
  expect([model.getTotalRecharge(), UserInfo.MonthInfullNum]).toEqual([total, expect.any(Number)]);
  // Needed besides `expect.any(Number)`, which also accepts NaN, the result of adding a missing
  // amount.
  expect(UserInfo.MonthInfullNum).not.toBeNaN();
  await order();
  expect(orders).toHaveLength(2);
  orders[1].answer({ iResult: 9 });
  await playing.pass(0.5);
});

test('an error of the host is reported as a failed payment', async () => {
  await order();
  orders[0].refuse(new Error('no network'));
  await playing.pass(0.5);
  expect([isBlocked(), tips]).toEqual([false, ['充值失败']]);
  // The second place where the host can fail: `prepay` turns the error into null and shows its
  // default message.
  vi.mocked(platform.getPrepayParam).mockRejectedValueOnce(new Error('no network'));
  await order();
  expect([isBlocked(), tips[1]]).toEqual([false, '获取订单参数失败']);
});

test('a player whose order is refused reads the reason, and pays nothing', async () => {
  playing.server.trouble.chargeOrder = 'refused';
  await order();
  // Reset before the check, so that a failing expectation does not leave the server refusing
  // orders in later tests.
  playing.server.trouble = {};
  expect([isBlocked(), orders, tips]).toEqual([false, [], ['获取订单失败', '服务器繁忙']]);
});

test('an order delivered during a lost connection is finished at the host after the reconnection', async () => {
  await order();
  const client = SocketClient.ins();
  GameModules.RechargeModel.Rpc(RequestId.deliverTestOrder, { orderid: orders[0].number });
  await playing.pass(0.1);
  client.close();
  // Gives the loading view a second reason to be shown, which the end of the payment must not
  // remove.
  GameModules.ViewManagerImpl.ShowLoading();
  expect(finished).toEqual([]);
  await answer(null);
  expect(isBlocked(), 'the end of a payment does not hide the message about the lost connection').toBe(true);
  client.connect('127.0.0.1:1');
  await playing.pass(2);
  expect(isBlocked()).toBe(false);
  // Other orders may be reported too, since the loaded record lists the deliveries of the last
  // days.
  expect(finished).toContainEqual({ centerOrderId: orders[0].number });
});

test('an undecided payment blocks further ones for three seconds', async () => {
  await order();
  await answer({ iResult: -2 });
  // This attempt comes 0.5 s after the undecided answer, the next one 4 s after it.
  await order();
  expect(orders).toHaveLength(1);
  await playing.pass(3);
  await order();
  expect(orders).toHaveLength(2);
  orders[1].answer(null);
  await playing.pass(0.5);
});

test('the payment code closes when the goods arrive, so that they can be seen', async () => {
  const isShown = () => GameModules.StageUtils.GetStage().children.some((child) => child instanceof InfullQRCodeView);
  // The image never arrives, so the view stays open until the delivery closes it.
  vi.spyOn(transport, 'image').mockReturnValueOnce(new Promise(() => {}));
  void InfullQRCodeView.show(PayWay.Alipay, '');
  expect(isShown()).toBe(true);
  await order();
  await deliver();
  expect(isShown()).toBe(false);
  await answer(PAID);
});

test('the player gets the address of a payment page that the host does not open', async () => {
  // The host never answers, so `hostAnswer` has to give up before the clipboard is tried. That
  // fails too, which leaves showing the address as text.
  vi.spyOn(platform, 'openUrl').mockReturnValue(new Promise(() => {}));
  vi.spyOn(platform, 'copyToClipboard').mockResolvedValue(false);
  void openUrlIf('https://pay.example.test');
  await playing.pass(11);
  tap(playing.stage);
  await playing.pass(2.5);
  expect(GameModules.ViewManager.getView(WarnWin)!.warnText.text).toBe('https://pay.example.test');
  GameModules.ViewManager.closeAll();
});

test('a test payment ignores a double tap, and waits for no reply', async () => {
  const { InfullType } = AppInfo;
  Object.assign(AppInfo, { InfullType: 0, testMode: true });
  const sent = vi.spyOn(GameModules, 'SendGM').mockReturnValue(new Promise(() => {}));
  // The taps come at 0, 0.5 and 1.5 s. The second is ignored; the third is sent although the first
  // got no reply.
  for (const pause of [0.5, 1, 1]) {
    GameModules.RechargeModel.sendRecharge(JADE_PACK);
    await playing.pass(pause);
  }
  expect(sent).toHaveBeenCalledTimes(2);
  sent.mockRestore();
  Object.assign(AppInfo, { InfullType, testMode: false });
});

test('an order without a payment code does not cover the game', async () => {
  await InfullQRCodeView.show(PayWay.Alipay, undefined);
  expect(GameModules.StageUtils.GetStage().children.some((child) => child instanceof InfullQRCodeView)).toBe(false);
  expect(tips).toEqual(['二维码加载失败，请重试']);
});

test('a double tap pays once with tokens', async () => {
  await playing.gm(`give ${Item.Token} 100`);
  const tokens = GameModules.ItemModel.GetItemCount(Item.Token);
  // Both calls run before any reply can arrive. One pack costs 6 tokens, so paying twice would
  // take 12.
  for (let taps = 0; taps < 2; taps++) GameModules.RechargeModel.buyWithTokens(JADE_PACK);
  await playing.pass(1);
  expect(tokens - GameModules.ItemModel.GetItemCount(Item.Token)).toBe(6);
});

test('a question about tokens takes none after the end of the event', async () => {
  const [LOGIN, PRIVILEGE] = [901, 19_000_401];
  await playing.gm('level 60');
  await playing.gm(`event ${LOGIN} on 3`);
  await playing.gm(`give ${Item.Token} 1000`);
  await playing.pass(3);
  GameModules.RechargeModel.sendRecharge(PRIVILEGE);
  await playing.gm(`event ${LOGIN} off`);
  await playing.pass(3);
  // Closes reward windows until no new one appears, so that they do not cover the question.
  for (const views = GameModules.ViewManager; views.isShow(GetRewardView); await playing.pass(0.3))
    views.close(GetRewardView);
  tips.length = 0;
  // Other servers may still accept the payment.
  const pay = vi.spyOn(GameModules.RechargeModel, 'buyWithTokens');
  tap(GameModules.ViewManager.getView(WarnWin)!.sureBtn);
  expect([tips, pay.mock.calls]).toEqual([['活动已结束'], []]);
});

test('payment secrets are not written to the log', () => {
  // Proves that the log was captured at all; otherwise the next check would pass on an empty list.
  expect(JSON.stringify(logged)).toContain('GetChargeOrder');
  expect(JSON.stringify(logged)).not.toContain('SECRET');
});

const [MONTH_200, MONTH_400] = [200, 400].map((most) => `根据防沉迷政策，您本月累计充值金额不得超过${most}元`);
const [ONCE_50, ONCE_100] = [50, 100].map((most) => `根据防沉迷政策，您的单次充值金额不得超过${most}元`);
// The rows sit on the edges of the limits: 160 + 40 reaches 200 and is allowed, 160 + 45 exceeds
// it although 45 is below the single limit of 50. At 16 the higher limits begin, and 301 + 100
// exceeds 400 by one.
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
