/*
 * Tests the badge animation, the shared ranks, the sale of the VIP card and the claim of season
 * tasks, on a test stage with a small set of config tables. Time is under the control of the
 * tests: frames advance by hand, and the sale test mocks the server clock. The tables are shared,
 * so a changed row can affect several tests.
 */
import { expect, test, vi } from 'vitest';
import { levels } from '../../../../content/horseRace/levels';
import { GameModules } from '../../../core/modules/GameModules';
import { frame } from '../../../engine';
import * as features from '../../../features';
import { GameServer } from '../../../net/clock/GameServer';
import { TaskStatus } from '../../../ui/tasks/rules';
import type { TaskRow } from '../../../ui/tasks/TaskRow';
import { startUi, tap } from '../../../ui/testStage';
import type { MatchInfo } from '../messages';
import { HorseRaceLevelItem } from './HorseRaceLevelItem';
import { HorseRaceTaskView } from './HorseRaceTaskView';
import { HorseRaceVIPCardView } from './HorseRaceVIPCardView';
import { placesOf } from './places';

const taskRow = (type: number) => ({ type, textId: 0, activeId: 1, taskValue1: 1, reward: [] });

/**
 * The season of match 1 ends at 1000. Task 3 has the type of task 2 but is not among `taskIds`,
 * which the last test relies on.
 */
const stage = startUi(features, {
  LanguageConfig: {},
  HorseRaceBaseConfig: { taskIds: [1, 2], payId: 5 },
  HorseRaceOpenConfig: { 1: { id: 1, startRankTime: 1, endRankTime: 1000, serverId: [] } },
  ShopConfig: { 5: { id: 5, payId: 5, rewards: [], extraRewards: [] } },
  TaskConfig: { 1: taskRow(7), 2: taskRow(8), 3: taskRow(8) },
  HorseRaceRankConfig: Object.fromEntries(levels.map((row) => [row.id, row])),
});
vi.spyOn(console, 'warn').mockImplementation(() => {});

/** Runs the animation of a badge. Returns its states without repetitions. */
async function walk(from: number, to: number): Promise<string[]> {
  const item = new HorseRaceLevelItem();
  stage.addChild(item);
  item.data = { levelId: from, rankInfo: -1, needMaxSpine: true };
  const seen: string[] = [];
  let isOver = false;
  void item.doStarChange(from, to).then(() => {
    isOver = true;
  });
  // Stops after 1000 steps of 20 ms, so an animation that never ends fails at the check below
  // instead of hanging the test.
  for (let i = 0; i < 1000 && !isOver; i++) {
    const stars = [item.star1, item.star2, item.star3].filter(({ visible }) => visible).length;
    // A state is the first digit in the icon's source and the number of visible stars, such as `2
    // 1`.
    const now = `${/\d/.exec(String(item.iconImg.source))} ${stars}${item.maxSpine.visible ? ' shines' : ''}`;
    if (now !== seen.at(-1)) seen.push(now);
    frame.advance(20);
    // Gives the `then` callback a chance to run between two frames.
    await Promise.resolve();
  }
  expect(item.data.levelId).toBe(to);
  item.removeFromParent();
  return seen;
}

test('a badge gains and loses stars one by one, and continues with the next badge', async () => {
  // The first state is read after the animation has begun, so the way from 2 to 5 starts with the
  // third star already lit.
  expect(await walk(2, 5)).toEqual(['1 3', '1 0', '2 0', '2 1', '2 2']);
  expect(await walk(4, 2)).toEqual(['2 1', '2 0', '1 0', '1 3', '1 2']);
  expect(await walk(18, 19)).toEqual(['6 0', '7 0', '7 0 shines']);
});

test('all players of the highest level share the first rank', () => {
  // With three players at level 9, index 3 gets 3 + 2 − 3 = 2. Without a player at the top level
  // the rank is index + 1.
  expect(placesOf([9, 9, 9, 7, 7, 3], 9)).toEqual([1, 1, 1, 2, 3, 4]);
  expect(placesOf([7, 7, 3], 9)).toEqual([1, 2, 3]);
});

test('the VIP card is sold only until the end of its season', () => {
  const { HorseRaceModel, RechargeModel } = GameModules;
  HorseRaceModel.matchInfo = { matchId: 1, pass: 0 } as MatchInfo;
  const paid = vi.spyOn(RechargeModel, 'sendRecharge').mockImplementation(() => {});
  const time = vi.spyOn(GameServer, 'serverTimeMilli', 'get').mockReturnValue(999);
  const { buyBtn } = GameModules.ViewManager.open(HorseRaceVIPCardView)!;
  stage.validateNow();
  tap(buyBtn);
  // Without a pass the view starts no countdown that would close it, so the tap handler itself has
  // to refuse the sale.
  time.mockReturnValue(1000);
  frame.advance(1000);
  tap(buyBtn);
  expect(paid).toHaveBeenCalledOnce();
  GameModules.ViewManager.closeAllPopUp();
  expect(GameModules.ViewManager.open(HorseRaceVIPCardView)).toBeNull();
  time.mockRestore();
});

test('the tasks of a season may have several types, which can have other tasks too', () => {
  const { TaskModel } = GameModules;
  const task = (type: number, id: number) => ({ id, type, status: TaskStatus.Done, progress: 1 });
  // Task 3 is done too, but must be neither listed nor claimed.
  TaskModel.initData({ tasksMap: { 7: [task(7, 1)], 8: [task(8, 2), task(8, 3)] } });
  const claimed = vi.spyOn(TaskModel, 'sendTaskReward').mockImplementation(() => {});
  const { list } = GameModules.ViewManager.open(HorseRaceTaskView)!.tasks;
  stage.validateNow();
  const rows = Array.from({ length: list.numElements }, (_, i) => list.getElementAt(i) as unknown as TaskRow);
  expect(rows.map(({ data }) => data.id)).toEqual([1, 2]);
  // One tap on the first row claims the tasks of both types.
  tap(rows[0].receiveBtn);
  expect(claimed.mock.calls.map(([ids, type]) => [ids, type])).toEqual([
    [[1], 7],
    [[2], 8],
  ]);
});
