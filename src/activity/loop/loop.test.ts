/*
 * Plays the loop event in a simulated game: rounds of tasks, closing at the end, the daily free
 * pack, the ranking with its letters, and the variant that weighs fish. The game is started once,
 * so claimed rewards, opened boxes and the advanced clock carry over from one test to the next.
 * Changes to the shared config are put back by the test that makes them.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import type { RankBoard } from '../../ui/ranks';
import { TaskStatus } from '../../ui/tasks/rules';
import { tap } from '../../ui/testStage';
import type { WindowTabBarItem } from '../../ui/window/WindowTabBarItem';
import { ActivityModel } from '../base';
import { ActivityRankData } from './ActivityRankData';
import { OrdinaryLoopIconRule } from './feature';
import { OrdinaryLoopMain, type OrdinaryLoopRank, type OrdinaryLoopShop, OrdinaryLoopTask } from './OrdinaryLoopMain';

const DAY = 86_400_000;
let playing: Playing;
/**
 * Looked up at each call, so a test sees the current event after time has passed or another one
 * was switched on.
 */
const data = () => ActivityRankData.getActivityData()!;
const list = () => playing.me.tasks[ActivityModel.getActivityTaskType(data().id)];
/**
 * Closes everything first, so that no window from an earlier step covers the page, then lets a
 * second pass before fetching the sub view. The cast is unchecked: the caller must name the type
 * that fits the index, 0 for tasks, 1 for the shop and 2 for the ranking.
 */
const page = async <Page>(index: number): Promise<Page> => {
  GameModules.ViewManager.closeAll();
  const view = GameModules.ViewManager.open(OrdinaryLoopMain, index)!;
  await playing.pass(1);
  return view.getSubViewByIndex(index) as Page;
};

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 20');
});

test('a round ends when all its task rewards are claimed, and the next one begins', async () => {
  const round = async () => {
    // Earlier reward windows cover the page.
    const tasks = await page<OrdinaryLoopTask>(0);
    tap(tasks.roundGroup);
    await playing.pass(1);
  };
  // A tap on the round reward with unfinished tasks must not count, hence the score of 0 below.
  await round();
  expect(data().getOrdinaryLoopScore(), 'no task is finished yet').toBe(0);
  // The status is set by hand, so that no task has to be played before its reward is claimed.
  for (const task of list()) task.status = TaskStatus.Done;
  const ids = list().map(({ id }) => id);
  GameModules.TaskModel.sendTaskReward(ids, ActivityModel.getActivityTaskType(data().id));
  await playing.pass(0.6);
  expect(OrdinaryLoopTask.checkRoundRewardRedPoint()).toBe(true);
  await round();
  // A score of 1 is the one finished round, and the absence of progress shows that the tasks
  // started afresh.
  expect([data().getOrdinaryLoopScore(), list().some(({ progress }) => progress)]).toEqual([1, false]);
  expect(OrdinaryLoopTask.checkRoundRewardRedPoint()).toBe(false);
});

test('the window closes if the clock has jumped past the end of the event', async () => {
  await page(0);
  const end = data().getActivityEndTime();
  // One second past the end. The update dispatched next reaches the open window while this clock
  // is in force.
  const clock = vi.spyOn(GameModules.GameServer, 'serverTimeMilli', 'get').mockReturnValue(end + 1000);
  dispatch(`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${data().activityType}`);
  await playing.pass(0.5);
  // Restored before the assertion, so that a failure there does not leave the false time to the
  // following tests.
  clock.mockRestore();
  expect(GameModules.ViewManager.isShow(OrdinaryLoopMain)).toBe(false);
});

test('the free pack can be claimed once a day, and its tab shows a red dot until then', async () => {
  const shop = await page<OrdinaryLoopShop>(1);
  const { childrenTabBar } = GameModules.ViewManager.getView(OrdinaryLoopMain)!.commonWin;
  // Reads the dot of tab 1, the shop, at each call, because it has to be compared before and after
  // the claim.
  const dot = () => (childrenTabBar!.getElementAt(1) as WindowTabBarItem).redPoint.visible;
  expect(dot()).toBe(true);
  const [free] = shop.list.children as unknown as { buyBtn: never; currentState: string }[];
  tap(free.buyBtn);
  await playing.pass(1);
  expect([data().getBuyRecordCount(11_000_401), dot()]).toEqual([1, false]);
  playing.server.advance(DAY);
  await playing.pass(2);
  expect(data().getBuyRecordCount(11_000_401)).toBe(0);
});

test('opened boxes count for the ranking, whose reward is sent by letter, also to offline players', async () => {
  // Calls the hook for answered requests directly, as if an `openBox` request had just returned
  // 9000 boxes. No box has to be opened for the score.
  playing.server.step(playing.me.id, (context) => {
    playing.server.features.find(({ answered, requests }) => answered && requests?.activityOperate)!.answered!(
      context,
      'openBox',
      {},
      { boxes: 9000 },
    );
  });
  const { board } = await page<OrdinaryLoopRank & { board: RankBoard }>(2);
  const first = board.list.dataProvider!.getItemAt(0) as { score: number };
  expect([first.score, board.selfItem.data.rankItemData.rank, data().getOrdinaryLoopRecord()]).toEqual([9000, 1, 9000]);
  playing.server.advance(7 * DAY);
  await playing.pass(3);
  const letters = playing.me.mail.letters.filter(({ title }) => title === '活动排行奖励');
  // The outer list has one element, so this also checks that the letter arrives exactly once.
  expect(letters.map(({ rewardData }) => rewardData)).toEqual([
    [
      { id: 1, count: 1000 },
      { id: 801, count: 12 },
    ],
  ]);
});

test('an event without rounds still has its ranking', () => {
  const row = GameModules.Config.Activity6Config![data().id]!;
  const { turns } = row;
  row.turns = undefined;
  expect([OrdinaryLoopIconRule.checkShowIcon(), OrdinaryLoopMain.openCheck(false)]).toEqual([true, true]);
  row.turns = turns;
  const { rewards } = row;
  row.rewards = [];
  // With no tasks in the list none is left to claim, so the empty rewards are what must keep the
  // dot off.
  const tasks = vi.spyOn(GameModules.TaskModel, 'getTaskDataByType').mockReturnValue([]);
  expect(OrdinaryLoopTask.checkRoundRewardRedPoint(), 'rounds without a reward are never due').toBe(false);
  tasks.mockRestore();
  row.rewards = rewards;
});

test('the fishing ranking uses the weight of the fish, and the event shows the weight bonus', async () => {
  const { FishBaseConfig } = GameModules.Config;
  await playing.gm('event 600 on');
  await playing.pass(2);
  const row = data().getConfig()!;
  const { type } = row;
  // 2500 in 1/10000 is the 25% expected in the label. The whole table is replaced, and the
  // reference saved above brings it back in `finally`, even if an expectation fails.
  Object.assign(GameModules.Config, { FishBaseConfig: { actUp: 2500 } });
  row.type = 6;
  try {
    const tasks = await page<OrdinaryLoopTask>(0);
    expect([tasks.fishGroup.visible, tasks.fishLab.text]).toEqual([true, '活动期间渔获加成25%']);
    // A record of 125,000 must appear as 12.5, so the ranking divides by 10,000 for display.
    playing.me.activities[data().id].record = 125_000;
    const { board } = await page<OrdinaryLoopRank & { board: RankBoard }>(2);
    expect([board.scoreTitle, board.selfItem.data.score]).toEqual(['渔获总重', '12.5斤']);
  } finally {
    row.type = type;
    Object.assign(GameModules.Config, { FishBaseConfig });
  }
});
