/*
 * Plays both events in a simulated game: the tests send requests, payments and GM words, let time
 * pass, and then read the data classes, the item counts and the letters. They share one session,
 * and its state carries over, so their order matters. The last test settles what the earlier ones
 * bought and left unclaimed. Only the test of empty sides calls the rules directly and does not
 * depend on the session.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { tap } from '../../ui/testStage';
import { openSteps } from '../activation/rules';
import { ActivityLoginPrivilegesData } from './LoginPrivileges';
import { ActivityMonthBlessData, MonthBlessMain } from './MonthBless';
import { openSides, Side } from './rules';

const [LOGIN, BLESS, CURIO] = [901, 2401, 130_606];
const DAY = 86_400_000;
const [PRIVILEGE, BLESSING] = [19_000_401, 19_000_402];

let playing: Playing;
const login = () => ActivityLoginPrivilegesData.getActivityData()!;
const bless = () => ActivityMonthBlessData.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
const letters = () => playing.me.mail.letters.filter(({ title }) => ['登录有礼', '月度祝福'].includes(title ?? ''));
/**
 * Lets half a second pass after the request, so that its effects are visible to the next
 * expectation.
 */
const operate = async (id: number, module: number): Promise<void> => {
  GameModules.ActivityModel.sendActivityOperate(id, module, 0, 0);
  await playing.pass(0.5);
};
const pay = async (id: number): Promise<void> => {
  GameModules.RechargeModel.sendRecharge(id);
  await playing.pass(1.5);
};
/**
 * Jumps ahead by 24 hours, then lets the game run briefly so that it can react to the new day.
 */
const nextDay = async (): Promise<void> => {
  playing.server.advance(DAY);
  await playing.pass(2);
};

beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  for (const word of ['level 40', `event ${LOGIN} on 7`, `event ${BLESS} on 28`]) GameModules.SendGM(word);
  await playing.pass(2);
});

test('login days give their free side once, and the other side after the purchase, also for past days', async () => {
  const keys = count(4);
  await operate(LOGIN, 0);
  await operate(LOGIN, 0);
  // Two requests were sent, but the count grows by one gift only, because the free side of day 1
  // was already claimed by the first.
  expect(count(4) - keys).toBe(20);
  expect([1, 2].map((day) => login().isHaveReward(day))).toEqual([false, false]);

  await nextDay();
  // Day 1 is claimed, day 2 has just been reached and day 3 has not. After the purchase below, day
  // 1 is due again because of its paid side.
  expect([1, 2, 3].map((day) => login().isHaveReward(day))).toEqual([false, true, false]);
  await pay(PRIVILEGE);
  expect([1, 2, 3].map((day) => login().isHaveReward(day))).toEqual([true, true, false]);
  const jade = count(1);
  await operate(LOGIN, 0);
  expect(count(1) - jade).toBe(180);
  // One request without a day also claimed the paid side of day 1, while day 3 is not reached and
  // stays unclaimed.
  expect([login().checkIsReceivedPrivileges(1), login().checkIsReceivedPrivileges(3)]).toEqual([true, false]);
});

test('a side without rewards is never due', () => {
  const gift = [{ id: 1, count: 1 }];
  // Each case lists the free gifts, the paid gifts, the purchase and the sides expected to be open
  // on a reached day with nothing claimed.
  const cases = [
    [[], gift, false, []],
    [[], gift, true, [Side.Paid]],
    [gift, [], true, [Side.Free]],
    [[], [], true, []],
  ] as const;
  for (const [free, paid, isBought, sides] of cases) {
    // The copies turn the readonly lists from `as const` into the mutable ones that the row types
    // require.
    const rewards = [...free];
    expect(openSides({ day: 1, rewards, pRewards: [...paid] }, 1, 0, isBought)).toEqual(sides);
    const steps = openSteps([{ param: 1, rewards, eRewards: [...paid] }], 1, {}, isBought);
    // `openSteps` returns steps, not sides, so one open step is expected however many of its sides
    // are open.
    expect(steps).toHaveLength(Math.min(1, sides.length));
  }
});

test('the monthly blessing gives a daily gift; a purchase pays for all days so far, and its curio adds a bonus', async () => {
  // It is already day 2, because the first test moved the clock. That test made no claim here, so
  // the daily gift is still due.
  expect([bless().getNowDay(), bless().checkDailyReceive(), bless().checkPaidReceive()]).toEqual([2, true, false]);
  await operate(BLESS, 0);
  expect(MonthBlessMain.checkShowRedPoint()).toBe(false);

  await operate(BLESS, 1);
  expect(bless().score, 'without a purchase there is no reward').toBe(0);
  await pay(BLESSING);
  await operate(BLESS, 1);
  // The score goes from 0 straight to 2: a single request after the purchase covers day 1 as well.
  expect([bless().score, bless().checkPaidReceive()]).toEqual([2, false]);

  const haste = count(6);
  GameModules.SendGM(`give ${CURIO} 1`);
  await playing.pass(1);
  // The daily gift is already claimed, but the bonus has its own record, so the new curio makes a
  // claim due on the same day.
  expect(MonthBlessMain.checkShowRedPoint()).toBe(true);
  await operate(BLESS, 0);
  await operate(BLESS, 0);
  // The second request adds nothing, because the record of the bonus has reached the current day.
  expect(count(6) - haste).toBe(2);
});

test('unclaimed rewards of purchases are sent by letter at the end', async () => {
  await nextDay();
  const before = letters().length;
  for (const id of [LOGIN, BLESS]) GameModules.SendGM(`event ${id} off`);
  await playing.pass(1);
  expect([MonthBlessMain.openCheck(false), bless().checkPaidReceive()], 'bought gifts can be claimed').toEqual([
    true,
    true,
  ]);
  GameModules.ViewManager.closeAll();
  const { showBtn } = GameModules.ViewManager.open(MonthBlessMain)!;
  await playing.pass(1);
  const tips = vi.spyOn(GameModules.UserTips, 'showTipsByLangId');
  tap(showBtn);
  // The main window still opens after the end, but its preview button gives only the tip that the
  // event is over.
  expect(tips.mock.calls, 'the offer is over').toEqual([[30_033_519]]);
  tips.mockRestore();
  await nextDay();
  await nextDay();
  const jade = letters()
    .slice(before)
    .flatMap(({ rewardData = [] }) => rewardData)
    .filter(({ id }) => id === 1);
  // Five days of the privilege are not reached yet, but all days of the blessing are.
  expect(jade.reduce((sum, { count }) => sum + count, 0)).toBe(60 * 7);
});
