/*
 * Checks how tasks are counted, finished, claimed and continued, mostly on small handmade tables.
 * `begin` starts a server and lets one player enter; `news` then reports the task changes pushed
 * since it was last called. Several tests change the player through `server.step` or replace a
 * table on the running server, then send an ordinary request and compare the changes that follow.
 */
import { expect, test } from 'vitest';
import { TaskKind } from '../../content/tasks/kinds';
import { taskListOf } from '../../src/activity/base/tables';
import { Item } from '../../src/core/ids';
import { builtTables } from '../../tools/build/tables';
import { Server } from '../core/Server';
import { features } from '../features';
import { give } from '../items/counts';
import { TestPlayer } from '../testing/TestPlayer';

/**
 * Three tasks in a chain: ids 1, 2 and 3, with `preId` 0, 1, 2 and `nextId` 2, 3, 0, where 0 means
 * that there is no neighbour.
 */
const TaskConfig = Object.fromEntries(
  [
    [TaskKind.OpenBoxes, 3],
    [TaskKind.Level, 1],
    [TaskKind.MakeHaste, 1],
  ].map(([activeId, taskValue1], i) => {
    const [id, reward] = [i + 1, [{ id: Item.Gold, count: 100 }]];
    return [id, { id, type: 1, activeId, taskValue1, reward, preId: i, nextId: i < 2 ? id + 1 : 0 }];
  }),
);

const boxes = { BoxConfig: { 1: { equipQualityWeight: [1] } }, BoxTierConfig: { 1: { count: 2 } } };
const LevelConfig = { 1: { reward: [], monsterId: 1 } };

async function begin(rows = TaskConfig) {
  const server = new Server({ features, tables: { ...boxes, LevelConfig, TaskConfig: rows } });
  const me = await TestPlayer.enter(server);
  const [{ taskInfo }] = me.pushed('playerInfo');
  /** Task changes since the last call as [id, status, progress]. */
  const news = () => me.pushed('task').map(({ task }) => [task.id, task.status, task.progress]);
  return { server, me, taskInfo, news };
}

test('a task counts its own actions, its reward is given once and starts the next task', async () => {
  const { me, taskInfo, news } = await begin();
  expect(taskInfo.tasksMap).toEqual({ 1: [{ id: 1, type: 1, status: 10, progress: 0 }] });
  expect(() => me.ask('taskReward', { ids: [1], type: 1 })).toThrow('还没有完成');
  // This action is not what task 1 counts, so the news below shows only the two boxes. The failing
  // request for one box more than there are keys adds nothing either.
  me.ask('openBoxSpeedUp', { speedUp: true });
  me.ask('openBox', { count: 2 });
  expect(() => me.ask('openBox', { count: me.player.items[Item.BoxKey] + 1 })).toThrow();
  expect(news()).toEqual([[1, 10, 2]]);
  // Two more boxes make four, but the progress stops at the target of 3.
  me.ask('openBox', { count: 2 });
  expect(news()).toEqual([[1, 20, 3]]);

  const gold = me.player.items[Item.Gold];
  expect(me.ask('taskReward', { ids: [1], type: 1 }).ids).toEqual([1]);
  expect(() => me.ask('taskReward', { ids: [1], type: 1 })).toThrow('还没有完成');
  expect(me.player.items[Item.Gold]).toBe(gold + 100);
  // The second task asks for a level that the player has already reached.
  expect(news()).toEqual([
    [1, 30, 3],
    [2, 20, 1],
  ]);
});

test('tasks for fights are done as soon as no stage is left', async () => {
  const { server, me, news } = await begin({ 1: { ...TaskConfig[1], activeId: TaskKind.Fight } });
  expect(news()).toEqual([]);
  // `LevelConfig` has just one row, so with `won` at 1 no stage is left to fight. The task then
  // jumps to its full target of 3.
  server.step(me.player.id, ({ player }) => {
    player.chapters.won = 1;
  });
  me.ask('claimFightReward', { type: 1 });
  expect(news()).toEqual([[1, 20, 3]]);
});

test('a running task is done if an update lowers its target to what the player has', async () => {
  const { server, me, news } = await begin();
  me.ask('openBox', { count: 2 });
  // Lowers the target from 3 to 2 while the progress is already 2. The request that follows adds
  // no progress; it only gives the server an occasion to look at the task again.
  Object.assign(server.tables, { TaskConfig: { ...TaskConfig, 1: { ...TaskConfig[1], taskValue1: 2 } } });
  // Drops the earlier changes, so that the check below sees only the effect of the new table.
  news();
  me.ask('openBoxSpeedUp', { speedUp: true });
  expect(news()).toEqual([[1, 20, 2]]);
});

test('only the event itself claims tasks that give its points', async () => {
  const { server, me } = await begin({ ...TaskConfig, 9: { ...TaskConfig[1], id: 9, type: 0, reward: [] } });
  const type = taskListOf(801);
  // Puts a finished task into the list of an activity. The ordinary claim must refuse it although
  // its status is 20, and must not change that status.
  server.step(me.player.id, ({ player }) => {
    player.tasks[type] = [{ id: 9, type, status: 20, progress: 3 }];
  });
  expect(() => me.ask('taskReward', { ids: [9], type })).toThrow('还没有完成');
  expect(me.player.tasks[type]).toMatchObject([{ status: 20 }]);
});

test('a player who has finished all tasks continues when new ones are added', async () => {
  // A single task without a successor. It asks for level 1, so it is done at once.
  const { server, me, news } = await begin({ 1: { ...TaskConfig[2], id: 1, preId: 0, nextId: 0 } });
  me.ask('taskReward', { ids: [1], type: 1 });
  expect(news()).toEqual([[1, 30, 1]]);
  // The new table has tasks after id 1. On the next entry the player goes on with task 2, and
  // since he already has its level, it arrives with status 20.
  Object.assign(server.tables, { TaskConfig });
  me.leave();
  const [{ taskInfo }] = (await TestPlayer.enter(server)).pushed('playerInfo');
  expect(taskInfo.tasksMap[1]).toMatchObject([{ id: 2, status: 20 }]);
});

test('the story leaves out tasks of systems that the player cannot unlock yet, and counts what he did before', async () => {
  const task = (id: number, activeId: TaskKind, system?: number) => ({
    ...{ id, type: 1, activeId, taskValue1: 1, reward: [], preId: id - 1, nextId: id + 1, system },
  });
  const FARM = 303;
  // Tasks 2 and 8 depend on a system that is still locked. The chain must therefore go from 1
  // straight to 3, and stop after 7.
  const { server, me, news } = await begin({
    1: task(1, TaskKind.Level),
    2: task(2, TaskKind.PlantSeeds, FARM),
    3: task(3, TaskKind.GrowSpirit),
    4: task(4, TaskKind.CarrySouls),
    5: task(5, TaskKind.GiveToGuild),
    6: task(6, TaskKind.ForgeArtifacts),
    7: task(7, TaskKind.RefineBloodlines),
    8: task(8, TaskKind.PlantSeeds, FARM),
  } as unknown as typeof TaskConfig);
  const SpiritGradeConfig = { 1: { addAttrs: { 1: 9, 2: 9, 3: 9 }, addLevelAttrs: { 1: 3, 2: 3, 3: 3 } } };
  const SystemConfig = { [FARM]: { id: FARM, conditions: [{ type: 3, value: 50, cond: 4 }] } };
  Object.assign(server.tables, { SystemConfig, SpiritGradeConfig });
  // Stands for things done before their tasks came up, so that tasks 3 to 7 can be claimed one
  // after the other without further action.
  server.step(me.player.id, ({ player }) => {
    player.spirit.attrs = { 1: 3 };
    player.guild.donateCount = 1;
    player.petSouls.souls = [{ id: 1, petUid: 1 }] as typeof player.petSouls.souls;
    player.artifacts.artifacts = [{ id: 1, count: 1 }] as typeof player.artifacts.artifacts;
    player.bloodlines.bloodlines = [{ id: 1, refineList: [{}] }] as typeof player.bloodlines.bloodlines;
  });
  for (const id of [1, 3, 4, 5, 6, 7]) me.ask('taskReward', { ids: [id], type: 1 });
  expect(news().at(-1)).toEqual([7, 30, 1]);
  // Level 50 makes the last task available. The story goes on with 8 and doesn't return to task 2,
  // which it has passed.
  server.step(me.player.id, ({ player }) => {
    player.level = 50;
  });
  me.ask('openBoxSpeedUp', { speedUp: true });
  expect(news()).toEqual([[8, 10, 0]]);
});

test('a request that does several things at once counts them all', async () => {
  const server = new Server({ features, tables: builtTables() });
  const me = await TestPlayer.enter(server);
  const tasks = { openCabinets: 60_008, climbLadder: 60_011, growWings: 63_907, hatchPets: 63_908, raise: 140_005 };
  const building = 171_002;
  server.step(me.player.id, (context) => {
    const { player, tables } = context;
    const { levelUpPiece, levelUpIds } = tables.HomelandBuildingConfig![building]!;
    // The ladder never closes.
    tables.TopCombatConfig!.combatCloseDuration = -1;
    Object.assign(player, { level: 45 });
    player.unlock.unlocked.push(...Object.keys(tables.SystemConfig!).map(Number));
    // The order of `tasks` fixes the order of the progress values compared at the end, one for
    // each of the five requests.
    player.tasks = { 1: Object.values(tasks).map((id) => ({ id, type: 1, status: 10, progress: 0 })) };
    for (const id of [Item.Feather, Item.PetEgg, 88, 128]) give(context, [{ id, count: 60 }]);
    Object.assign(player.home, { lv: 1, buildingLv: { [building]: 0 } });
    // Enough for two stars.
    give(context, [
      { id: levelUpPiece, count: 13 },
      { id: levelUpIds[0], count: 5000 },
    ]);
  });
  me.ask('curioSummon', { shopId: 1, index: -1, cache: 1 });
  me.ask('topCombatSweep', { count: 2 });
  me.ask('formationUpgrade', { count: 5 });
  me.ask('petAuto', { quality: 3 });
  me.ask('homeUpgradeAll');
  expect(me.player.tasks[1].map(({ progress }) => progress)).toEqual([3, 2, 5, 5, 2]);
});

test('a task that asks for wings to grow is done if they are perfect', async () => {
  const rows = {
    1: { id: 1, type: 1, activeId: TaskKind.GrowFormation, taskValue1: 10, reward: [], preId: 0, nextId: 0 },
  };
  const { FormationGradeConfig } = builtTables();
  const server = new Server({ features, tables: { ...boxes, LevelConfig, TaskConfig: rows, FormationGradeConfig } });
  const me = await TestPlayer.enter(server);
  const last = Math.max(...Object.keys(FormationGradeConfig).map(Number));
  const { level, exp } = FormationGradeConfig[last] as { level: number; exp: number };
  // Sets the wings directly and then opens a box, so that the server handles a request before the
  // status is read. One point of experience below the last row leaves the task at 10; the full
  // amount finishes it.
  const statusAt = (wings: object): number => {
    Object.assign(me.player.formation, wings);
    me.ask('openBox', { count: 1 });
    return me.player.tasks[1][0].status;
  };
  expect(statusAt({ grade: last, level, exp: exp - 1 })).toBe(10);
  expect(statusAt({ grade: last, level, exp })).toBe(20);
  server.close();
});
