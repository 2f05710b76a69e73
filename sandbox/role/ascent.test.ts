/*
 * Drives stage ascents through a server with small tables and scripted rolls, and compares stage,
 * level and experience after each step. Realm 1 ends at level 2 and has a task; realm 2 ends at
 * level 5, which leaves room for the levels that saved experience pays for.
 */
import { expect, test } from 'vitest';
import { Item } from '../../src/core/ids';
import { Server } from '../core/Server';
import { features } from '../features';
import { give } from '../items/counts';
import { TestPlayer } from '../testing/TestPlayer';

const realm = (levelMax: number, taskGroup: number[]) => ({
  levelMax,
  taskGroup,
  successRate: 5000,
  addSuccessRate: 500,
  failDecreaseExp: 30,
  itemIds: [],
  rewards: [],
  attr: {},
});
const tables = {
  RoleLevelConfig: Object.fromEntries([1, 2, 3, 4, 5].map((level) => [level, { exp: 100 }])),
  RoleStageConfig: { 1: realm(2, [9]), 2: realm(5, []) },
  TaskConfig: { 9: { id: 9, type: 3, activeId: 6, taskValue1: 2, reward: [], preId: 0, nextId: 0 } },
};

test('experience accumulates at the last level of a realm and counts for the levels of the next one', async () => {
  const rolls: number[] = [];
  // An empty queue yields 0, so a roll that matters has to be pushed before the request.
  const server = new Server({ features, tables, random: () => rolls.shift() ?? 0 });
  const me = await TestPlayer.enter(server);
  const { player } = me;
  const state = () => [player.role.stage, player.level, player.items[Item.Experience]];
  const ascend = () => me.ask('stageUpgrade', { stage: 2, items: [] });
  server.step(player.id, (context) => give(context, [{ id: Item.Experience, count: 150 }]));
  // Level 1 costs 100 of the 150.
  expect(state()).toEqual([1, 2, 50]);
  // Level 2 needs 100 experience, and only 50 is left.
  expect(ascend).toThrow();
  server.step(player.id, (context) => give(context, [{ id: Item.Experience, count: 300 }]));
  expect(state()).toEqual([1, 2, 350]);
  // The tasks of the realm are checked after each request.
  me.ask('subscriptions');
  // One roll for each attempt: the first fails and costs 30, the second succeeds.
  rolls.push(0.9, 0.1);
  ascend();
  expect(state()).toEqual([1, 2, 320]);
  ascend();
  // Levels 2, 3 and 4 cost 100 each, so 320 - 300 = 20 remains.
  expect(state()).toEqual([2, 5, 20]);
});
