/*
 * Checks the garden rules on small hand-made rows, then plays the event through its window on a
 * test server. The tests that use the window share one player and must run in their order. The
 * first of them grows plot 1 to level 5 and leaves the window open in watering mode, the next
 * claims the rewards and leaves that mode, and the last waters plot 2 and lets the event end.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { GetRewardView } from '../../ui/popups';
import { RewardState } from '../../ui/progress/MilestoneBar';
import { TaskStatus } from '../../ui/tasks/rules';
import { tap } from '../../ui/testStage';
import { taskListOf } from '../base/tables';
import { ActivityPlantRewardData, PlantRewardActivityLandBlockPreviewPanel, PlantRewardActivityPanel } from '.';
import { WATER } from './rows';
import { harvestCount, openRewards, shownReward, tasksToShow } from './rules';

const EVENT = 5001;
const DAY = 86_400_000;
let playing: Playing;
const data = (): ActivityPlantRewardData => ActivityPlantRewardData.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
const letters = () => playing.me.mail.letters.filter(({ title }) => title === '五谷丰登');
/**
 * Counts the reward popups without opening them; the harvest test compares the number before and
 * after its taps.
 */
const open = vi.spyOn(GetRewardView, 'Open').mockImplementation(() => {});
const tips = vi.fn();

beforeAll(async () => {
  playing = await startPlaying();
  // Of the 7 water, 5 go to plot 1 and 1 to plot 2, so 1 is left at the end. The expected counts
  // below depend on this.
  for (const line of ['level 20', `event ${EVENT} on 7`, `give ${WATER} 7`]) await playing.gm(line);
  await playing.pass(2);
  GameModules.UserTips.showTips = tips;
});
beforeEach(() => {
  playing.server.trouble = {};
  tips.mockClear();
});

test('a plot shows one reward, and is ripe at its highest level', () => {
  const reward = (id: number, count: number) => ({ id, count });
  // Levels 0 to 2 give 0, 10 and 20 of item 7; level 3 gives 30 of item 8.
  const rows = [0, 1, 2, 3].map((level) => ({
    type: 1,
    level,
    res: '',
    reward: reward(level < 3 ? 7 : 8, 10 * level),
  }));
  // Levels 1 and 2 are open, and 10 + 20 of the same item make 30.
  expect(shownReward(openRewards(rows, { 1: 2 }, 1))).toEqual(reward(7, 30));
  expect(shownReward(openRewards(rows, { 1: 3 }, 1)), 'the reward changes with the level').toEqual(reward(8, 30));
  // The key -1 marks level 1 of plot 1 as claimed, so only the 20 of level 2 remain.
  expect(shownReward(openRewards(rows, { 1: 2, [-1]: 1 }, 1))).toEqual(reward(7, 20));
  expect(shownReward(openRewards(rows, { 1: 2, [-1]: 2 }, 1))).toBeUndefined();
  const levels = Object.fromEntries(rows.map((row) => [row.level, row]));
  const tables = { Activity50Config: { 9: { 1: levels, 2: levels, 3: levels } } };
  // Only plot 1 has no next level, and it counts although its rewards are claimed. Plot 2 stands
  // at level 2 of 3, and plot 3 has not been watered.
  expect(harvestCount(tables, 9, { 1: 3, 2: 2, [-1]: 3 })).toBe(1);
});

test('of each group the first unfinished task is shown, or the last one', () => {
  // The negative sort reverses the ids within a group: 2, 1 and then 5, 4, 3.
  const rows = [1, 2, 3, 4, 5].map((taskId) => ({ group: taskId < 3 ? 1 : 2, sort: -taskId, taskId }));
  const shown = (status: Record<number, number>) =>
    tasksToShow(
      rows,
      Object.entries(status).map(([id, status]) => ({ id: Number(id), status })),
      30,
    ).map(({ id }) => id);
  // Status 30 means finished here. Group 1 skips task 2 and shows 1; group 2 is finished, so its
  // last task, 3, is shown.
  expect(shown({ 1: 10, 2: 30, 3: 30, 4: 30, 5: 30 })).toEqual([1, 3]);
  expect(shown({ 1: 10, 2: 20, 4: 10 }), 'missing tasks are skipped').toEqual([2, 4]);
});

test('a tap waters a plot once, and the plot grows', async () => {
  const window = GameModules.ViewManager.open(PlantRewardActivityPanel)!;
  await playing.pass(0.5);
  const block = window.landBlock_1;
  tap(block.landGr);
  await playing.pass(0.5);
  expect(
    GameModules.ViewManager.isShow(PlantRewardActivityLandBlockPreviewPanel),
    'the first tap only shows the rewards',
  ).toBe(true);
  GameModules.ViewManager.close(PlantRewardActivityLandBlockPreviewPanel);
  const second = data()
    .getLandBlockConfigByType(1)
    .find(({ level }) => level === 2)!;
  const { reward } = second;
  // This changes the loaded table itself, so the reward has to be put back before the plot is
  // watered.
  second.reward = undefined;
  const preview = GameModules.ViewManager.open(PlantRewardActivityLandBlockPreviewPanel, 1)!;
  await playing.pass(0.5);
  expect([preview.bar.maximum, preview.list.dataProvider!.length], 'levels without a reward are not listed').toEqual([
    5, 4,
  ]);
  second.reward = reward;
  preview.CloseSelf();
  await playing.pass(0.5);
  tap(window.waterBtn);
  await playing.pass(0.5);
  expect([window.maskGr.visible, block.tipImg.visible]).toEqual([true, true]);
  tap(block.landGr);
  tap(block.landGr);
  await playing.pass(0.6);
  // The data already have level 1 while the block still shows 0, because the pour is running. Two
  // taps have used only one water.
  expect([count(WATER), data().getLandBlockLv(1), block.level], 'the new level is shown after the animation').toEqual([
    6, 1, 0,
  ]);
  // A tap on another plot during the pour is ignored, so the water stays at 6.
  tap(window.landBlock_2.landGr);
  await playing.pass(2);
  expect([count(WATER), block.level, block.rewardLab.text]).toEqual([6, 1, '5']);

  // Neither a refused nor an unanswered request may leave the plot blocked; the waterings that
  // follow prove that it still reacts.
  for (const trouble of ['refused', 'silent'] as const) {
    playing.server.trouble = { activityOperate: trouble };
    tap(block.landGr);
    await playing.pass(17);
  }
  playing.server.trouble = {};
  for (let level = 2; level <= 5; level++) {
    tap(block.landGr);
    await playing.pass(2.5);
    expect(block.level).toBe(level);
  }
  tap(block.landGr);
  await playing.pass(2.5);
  // Levels 2 to 5 used four water, 6 - 4 = 2, and the tap on the ripe plot used none.
  expect([count(WATER), tips.mock.calls.length > 0], 'the plot has reached its maximum level').toEqual([2, true]);
});

test('a ripe plot is harvested once, and harvests add to the progress', async () => {
  const window = GameModules.ViewManager.getView(PlantRewardActivityPanel)!;
  const [keys, told] = [count(Item.BoxKey), open.mock.calls.length];
  tap(window.landBlock_1.rewardGr);
  tap(window.landBlock_1.rewardGr);
  await playing.pass(0.5);
  // Two quick taps give the 73 keys and the popup only once.
  expect([count(Item.BoxKey) - keys, open.mock.calls.length - told, window.landBlock_1.rewardGr.visible]).toEqual([
    73,
    1,
    false,
  ]);
  expect(
    data()
      .harvests.map(({ state }) => state)
      .slice(0, 2),
  ).toEqual([RewardState.Waiting, RewardState.Locked]);
  // The window is still in watering mode from the previous test; this tap ends it before the box
  // is tapped.
  tap(window.waterBtn);
  await playing.pass(0.5);
  tap(window.boxes.boxes.getChildAt(0)!);
  await playing.pass(0.5);
  // The box for the first harvest adds 30 keys to the 73.
  expect([count(Item.BoxKey) - keys, data().harvests[0].state]).toEqual([103, RewardState.Taken]);
});

test('unclaimed harvests and task rewards are sent by letter, and the next event starts from 0', async () => {
  const window = GameModules.ViewManager.getView(PlantRewardActivityPanel)!;
  tap(window.waterBtn);
  await playing.pass(0.5);
  tap(window.landBlock_2.landGr);
  await playing.pass(2.5);
  expect(data().getLandBlockLv(2)).toBe(1);
  const [task] = playing.me.tasks[taskListOf(EVENT)];
  // Set directly, so that a finished task with an unclaimed reward exists when the event ends.
  task.status = TaskStatus.Done;
  playing.server.advance(7 * DAY);
  await playing.pass(2);
  expect([
    GameModules.ViewManager.isShow(PlantRewardActivityPanel),
    letters().map(({ rewardData }) => rewardData),
  ]).toEqual([false, [GameModules.Config.TaskConfig![task.id]!.reward, [{ id: 2, count: 800 }]]]);
  await playing.gm(`event ${EVENT} on 7`);
  await playing.pass(2);
  expect(
    [data().records, data().recordList, count(WATER), letters().length],
    'water is kept for the next event',
  ).toEqual([{}, [], 1, 2]);
});
