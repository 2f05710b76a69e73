/*
 * Plays the event against a running test server: buying, finishing, claiming, and the letter at
 * the end. The tests share one `playing` and one player, so they depend on their order. Each works
 * with other lines, which keeps purchases and claims of one test out of the next. The last test
 * moves the clock five days ahead and so has to stay last.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { TaskStatus } from '../../ui/tasks/rules';
import { tap } from '../../ui/testStage';
import { ActivityModel } from '../base';
import { ActivityGatheringTreasuresData, GatheringTreasuresView } from './GatheringTreasuresView';

const EVENT = 2001;
const [COPPER, JADE_BOWL] = [62_601, 62_602];
const FEATHER = 8;
const DAY = 86_400_000;
let playing: Playing;
const data = () => ActivityGatheringTreasuresData.getActivityData()!;
const has = (item: number) => GameModules.ItemModel.GetItemCount(item);
const open = async () => {
  // Closing everything first makes `OnOpen` run again, which also selects the line anew.
  GameModules.ViewManager.closeAll();
  const view = GameModules.ViewManager.open(GatheringTreasuresView)!;
  await playing.pass(0.5);
  return view;
};
/** Marks a task as finished. */
const finish = async (task: number) => {
  // Changes the task on the server and pushes it, so client and server agree before a claim is
  // made.
  playing.server.step(playing.me.id, ({ player, push }) => {
    const done = player.tasks[ActivityModel.getActivityTaskType(EVENT)].find(({ id }) => id === task)!;
    done.status = TaskStatus.Done;
    push('task', { task: done });
  });
  await playing.pass(0.5);
};

beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  for (const word of ['level 9', `event ${EVENT} on 3`, 'give 1 500']) await playing.gm(word);
  await playing.pass(2);
});

test('a finished task gives its reward once, and only if its line was bought', async () => {
  await finish(COPPER);
  let view = await open();
  expect([view.buyBtn.visible, view.receiveBtn.visible]).toEqual([true, false]);
  // Counts from before the purchase; the checks below compare differences, not absolute stocks.
  const [jade, feathers] = [has(Item.Jade), has(FEATHER)];
  // Without the purchase there is no reward.
  GameModules.ActivityModel.sendActivityOperate(EVENT, 0, COPPER, 0);
  await playing.pass(0.5);
  expect(has(FEATHER)).toBe(feathers);
  // The double tap must lead to a single purchase: the stock falls by 100 once.
  for (let i = 0; i < 2; i++) tap(view.buyBtn);
  await playing.pass(1);
  expect([has(Item.Jade), GatheringTreasuresView.checkShowRedPoint()]).toEqual([jade - 100, true]);
  view = await open();
  // Two taps and one direct request follow, yet the reward of 12 may arrive only once.
  for (let i = 0; i < 2; i++) tap(view.receiveBtn);
  await playing.pass(1);
  GameModules.ActivityModel.sendActivityOperate(EVENT, 0, COPPER, 0);
  await playing.pass(0.5);
  expect([has(FEATHER) - feathers, view.takenImg.visible]).toEqual([12, true]);
  // The window was opened today and no reward waits.
  expect(GatheringTreasuresView.checkShowRedPoint()).toBe(false);
});

test('on a slow connection, the rewards of two lines can be claimed one after the other', async () => {
  const lines = [62_603, 62_604];
  for (const [i, task] of lines.entries()) {
    // The payment ids run parallel to the tasks: 62_603 is bought with 11_020_003, and 62_604 with
    // 11_020_004.
    GameModules.ActivityModel.sendBuyItem(EVENT, 11_020_003 + i);
    await playing.pass(1.5);
    await finish(task);
  }
  const view = await open();
  // The two claims are 0.8 s apart, less than this delay, so the second goes out before the first
  // is answered.
  playing.server.delay = 900;
  for (const task of lines) {
    // Tabs are in the order of `lines`, so the index found there also fits the tab list.
    tap(view.tabList.getElementAt(data().lines.findIndex((line) => line.task.id === task))!);
    await playing.pass(0.4);
    tap(view.receiveBtn);
    await playing.pass(0.4);
  }
  await playing.pass(4);
  playing.server.delay = 150;
  const states = data().lines.flatMap(({ task }) => (lines.includes(task.id) ? [task.status] : []));
  expect(states).toEqual([TaskStatus.Rewarded, TaskStatus.Rewarded]);
});

test('unclaimed rewards of a bought line are sent by letter at the end', async () => {
  GameModules.ActivityModel.sendBuyItem(EVENT, 11_020_002);
  await playing.pass(1.5);
  expect(data().checkIsBuy(JADE_BOWL)).toBe(true);
  playing.server.advance(5 * DAY);
  await playing.pass(2);
  const letters = playing.me.mail.letters.filter(({ title }) => title === '聚宝盆');
  // Exactly one letter is expected, so the lines claimed in the earlier tests must not be paid
  // again.
  expect(letters.map(({ rewardData }) => rewardData)).toEqual([[{ id: Item.Jade, count: 480 }]]);
});
