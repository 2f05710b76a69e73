/*
 * Tests the task lists, claims and story tutorials against one simulated game that is started
 * once. The tests share its player, so items, points and task states carry over from one to the
 * next, and amounts are compared with a value read beforehand. Requests take effect after pass
 * lets game time run, so each check of a reply waits for it.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { records } from '../../core/config/rows';
import { featureWith } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { POINTS, type Task, TaskGuide, type TaskRow, TaskStatus, TaskType, taskSort } from './rules';

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 9');
});
const tasks = () => GameModules.TaskModel;

test('tasks with unclaimed rewards come first, then running ones, then finished ones', () => {
  const list = [
    { id: 5, status: 30 },
    { id: 9, status: 10 },
    { id: 7, status: 20 },
    { id: 6, status: 20 },
  ];
  expect(list.sort(taskSort).map(({ id }) => id)).toEqual([6, 7, 9, 5]);
});

test('daily tasks give points, and each threshold gives its reward once', async () => {
  const { gm, pass, me } = playing;
  const { ViewManager: views } = GameModules;
  views.open(registry.get('ActivationMainWin')!);
  const [task] = tasks().getTaskDataByType(TaskType.Daily);
  // Leaves the task one step short, so that the box opened below can supply the last step.
  me.tasks[TaskType.Daily].find(({ id }) => id === task.id)!.progress = tasks().rowOf(task.id)!.taskValue1 - 1;
  await gm('give 4 10');
  GameModules.BoxLayerModel.sendOpenBox?.(1);
  await pass(1);
  await gm(`give ${POINTS} 45`);
  const keys = () => me.items[4];
  const before = keys();
  // Asks for three thresholds although the points are meant to reach 40 and not 60. The model
  // sends them all unfiltered, so the result shows what the server grants.
  tasks().sendActivityDailyReward([20, 40, 60]);
  await pass(0.5);
  expect(keys()).toBe(before + 20);
  expect([20, 60].map((threshold) => tasks().checkDailyActivityRewardReceive(threshold))).toEqual([true, false]);
  // Repeats a claimed threshold directly. The unchanged key count shows that the second request
  // pays nothing.
  tasks().sendActivityDailyReward([20]);
  await pass(0.5);
  expect(keys()).toBe(before + 20);
});

test('a second tap does not repeat a running request, and a refused reward can be claimed again', async () => {
  const { pass, me, server } = playing;
  const task = me.tasks[TaskType.Daily].find(({ status }) => status === 10)!;
  task.status = TaskStatus.Done;
  const tips = vi.spyOn(GameModules.UserTips, 'showTips');
  const status = async (): Promise<number> => {
    // The second call comes before any reply, while the id is still pending, so it sends nothing.
    // That is why a refusal yields one tip and not two.
    for (let taps = 0; taps < 2; taps++) tasks().sendTaskReward([task.id], TaskType.Daily);
    await pass(1);
    return task.status;
  };
  server.trouble = { taskReward: 'refused' };
  expect([await status(), tips.mock.calls.length]).toEqual([TaskStatus.Done, 1]);
  server.trouble = {};
  // The claim succeeds only if the refusal released the id. The tip count stays at 1 because
  // success adds none.
  expect([await status(), tips.mock.calls.length]).toEqual([TaskStatus.Rewarded, 1]);
});

test('a task update changes the lists, but is ignored before the login data has arrived', async () => {
  // A separate model without login data, since the shared one has already received its lists.
  const fresh = new (registry.get('TaskModel')!)();
  // The cast reaches the private handler, so a push can be delivered without the network.
  const push = (model: typeof fresh, task: Task) =>
    (model as unknown as { onTaskUpdate(message: { task: Task }): void }).onTaskUpdate({ task });
  const task = { id: 10001, type: 1, status: 10, progress: 0 };
  push(fresh, task);
  expect(fresh.getMainTask()).toBeUndefined();
  fresh.initData({ tasksMap: {} });
  push(fresh, task);
  // Same id, so this replaces the first entry. The claimed task is still returned, as getMainTask
  // falls back to the last one.
  push(fresh, { ...task, status: 30 });
  expect(fresh.getMainTask()).toMatchObject({ id: 10001, status: 30 });
});

test('a newly unlocked system gives its gift once', async () => {
  const { pass, me } = playing;
  const { UnlockSystem: systems } = GameModules;
  const open = records(GameModules.Config.SystemConfig).filter(
    ({ id, order = 0 }) => order > 0 && systems.isSystemUnlock(id),
  );
  await pass(0.5);
  expect(open.length).toBeGreaterThan(1);
  const keys = me.items[4];
  for (let i = 0; i < 2; i++) {
    // The second round asks for the same gifts again, and the total of 20 keys must not grow.
    systems.sendUnlockReward(open.map(({ id }) => id));
    await pass(0.5);
  }
  expect(me.items[4] - keys).toBe(20);
  expect(open.every(({ id }) => systems.checkSystemRewarded(id))).toBe(true);
});

test('a tap on any task of the story leads somewhere', () => {
  const leads = ({ guide, guideValue = 0 }: TaskRow): boolean =>
    guide === TaskGuide.Point
      ? !!GameModules.GuideUtil.getConfig(guideValue, 1)
      : !!featureWith('jumps', guideValue)?.jumps?.[guideValue];
  const story = records(GameModules.Config.TaskConfig).filter(({ type }) => type === TaskType.Main);
  // Guards against an empty table, for which the next check would pass without testing anything.
  expect(story.length).toBeGreaterThan(50);
  expect(story.filter((row) => !leads(row)).map(({ id }) => id)).toEqual([]);
});
