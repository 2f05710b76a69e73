/*
 * Plays the activity pass against a sandbox server, covering its offer, its points, and its claims
 * up to the change of period. The tests share one session from `beforeAll`, so they run in order
 * on the same player and server state. Some steps change the server's records directly, and
 * `playing.pass` gives the client time to follow.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { ActivationMainWin } from '../../shop/tasks';
import { TaskStatus } from '../../ui/tasks/rules';
import { isOpen } from '../../ui/windows';
import { ActivationPassBuyWin } from './ActivationPassPanel';
import { ActivityActivationData } from './ActivityActivationData';

const PASS = 701;
/**
 * `ZONE` is eight hours in ms, used to check that a period ends at midnight in UTC+8.
 */
const [DAY, ZONE] = [86_400_000, 8 * 3_600_000];
let playing: Playing;
/**
 * Looks the data up on each call, so the assertions do not hold on to an old object.
 */
const data = () => ActivityActivationData.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
const claim = async (): Promise<void> => {
  GameModules.ActivityModel.sendActivityOperate(PASS, 0, 0, 0);
  await playing.pass(0.5);
};

beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  await playing.gm('level 6');
});

test('the pass is offered once while the window is open, and only on its page', async () => {
  const views = GameModules.ViewManager;
  const offered = async (): Promise<boolean> => {
    await playing.pass(1);
    const wasOpen = isOpen('ActivationPassBuyWin');
    views.close(ActivationPassBuyWin);
    await playing.pass(0.5);
    return wasOpen;
  };
  const window = views.open(ActivationMainWin)!;
  const turnTo = (page: number): void => window.commonWin.SetTabIndex(page);
  await playing.pass(0.2);
  // Leaves the page before the wait in `offered`, so the offer must not appear later on the wrong
  // page.
  turnTo(1);
  expect(await offered(), 'the player has left the page').toBe(false);
  turnTo(0);
  expect(await offered()).toBe(true);
  turnTo(1);
  turnTo(0);
  expect(await offered()).toBe(false);
  // Only a newly opened window may offer the pass again; turning back to its page did not.
  window.CloseSelf();
  await playing.pass(0.5);
  views.open(ActivationMainWin);
  expect(await offered()).toBe(true);
  views.closeAll();
});

test('points count once, also while the counters on the screen are frozen', async () => {
  const freeze = (on: boolean) => MessageCenter.ins().dispatchImmediate(MessageDef.MAIN_VIEW_ITEM_INFO_FREEZE, on);
  const hasPoints = (id: number): boolean =>
    GameModules.Config.TaskConfig![id]!.reward.some((one) => one.id === Item.ActivityPoints);
  const [type, [task]] = Object.entries(playing.me.tasks)
    .map(([list, tasks]) => [Number(list), tasks.filter(({ id }) => hasPoints(id))] as const)
    .find(([, tasks]) => tasks.length)!;
  // Sets the status on the server's own task, so the reward can be claimed without playing the
  // task.
  task.status = TaskStatus.Done;
  freeze(true);
  GameModules.TaskModel.sendTaskReward([task.id], type);
  await playing.pass(0.5);
  freeze(false);
  expect(data().score).toBeGreaterThan(0);
  expect(data().score).toBe(playing.me.activities[PASS].score);

  const { score, id, startTime } = data();
  const record = { id, startTime, score: score + 20 };
  // The update adds 20 points and remembers them, so `addScore(20)` right after adds nothing. That
  // uses up the remembered points, and the next 10 count in full: `score + 30`. These calls must
  // stay within the short time limit of `addScore`, so there is no waiting between them.
  data().updateActvityData(record, { data: record });
  data().addScore(20);
  expect(data().score, 'the update already contains the points').toBe(score + 20);
  data().addScore(10);
  expect(data().score).toBe(score + 30);
  // Restores the score that the server has, since the points above were made up on the client.
  data().updateActvityData({ ...record, score }, null);
});

test('a purchased pass adds its rewards to those already claimed; at the end of the last day it resets and sends unclaimed rewards by letter', async () => {
  const mine = playing.me.activities[PASS];
  // 120 points reach the steps at 50 and 100. One claim takes the free side of both, recorded as
  // 1; after the purchase a second claim raises both to 3.
  mine.score = 120;
  const [keys, jade] = [count(Item.BoxKey), count(Item.Jade)];
  await claim();
  expect([count(Item.BoxKey) - keys, data().records, data().checkHaveActivationReward()]).toEqual([
    15,
    { 50: 1, 100: 1 },
    false,
  ]);
  GameModules.RechargeModel.sendRecharge(data().getTypeCfg()!.rechargeId);
  await playing.pass(1.5);
  expect([data().isBuy(), data().checkHaveActivationReward()]).toEqual([true, true]);
  await claim();
  expect([count(Item.Jade) - jade, data().records]).toEqual([100, { 50: 3, 100: 3 }]);

  // Reaches one more step and leaves it unclaimed, so that the end of the period has something to
  // send by letter.
  mine.score = 150;
  const end = data().getActivityEndTime();
  expect((end + ZONE) % DAY).toBe(0);
  // One second past the end falls into the next period, so the new end lies exactly seven days
  // later.
  playing.server.advance(end - playing.server.now() + 1000);
  await playing.pass(2);
  expect([data().score, data().isBuy(), data().getActivityEndTime() - end]).toEqual([0, false, 7 * DAY]);
  const letter = playing.me.mail.letters.find(({ title }) => title === '活跃通行证')!;
  expect(letter.rewardData).toHaveLength(2);
});
