import { expect, test } from 'vitest';
import { Server } from '../core/Server';
import { features } from '../features';
import { TestPlayer } from '../TestPlayer';

const [AT_LEAST, LEVEL, SYSTEM, GUILD] = [4, 3, 7, 8];
const needs = (...conditions: [type: number, value: number][]) => ({
  conditions: conditions.map(([type, value]) => ({ type, value, cond: AT_LEAST })),
  rewards: [{ id: 1, count: 10 }],
});

test('a system opens when its conditions hold, and its reward comes once', async () => {
  const tables = {
    SystemConfig: { 1: needs(), 2: needs([LEVEL, 5]), 3: needs([SYSTEM, 2]), 4: needs([GUILD, 3]), 5: {} },
  };
  const server = new Server({ features, tables });
  const player = await TestPlayer.enter(server);
  const open = () => [1, 2, 3, 4, 5, 99].filter((id) => player.ask('unlockSystem', { id }).result === 0);
  expect(open()).toEqual([1, 4]);
  server.step(player.player.id, (context) => {
    context.player.level = 5;
  });
  expect([open(), open()]).toEqual([
    [1, 2, 3, 4],
    [1, 2, 3, 4],
  ]);
  const claim = () => player.ask('unlockReward', { ids: [1, 1, 2, 5] });
  expect(claim()).toMatchObject({ rewardedSystem: [1, 2], rewards: [{ count: 10 }, { count: 10 }] });
  expect(claim()).toEqual({ rewardedSystem: [], rewards: [] });

  player.ask('saveSetting', { type: 2, setting: 'AAE= ' });
  expect(() => player.ask('saveSetting', { type: 2, setting: 'x'.repeat(5000) })).toThrow('参数错误');
  const [{ systemUnlockInfo }] = (await TestPlayer.enter(server)).pushed('playerInfo');
  expect(systemUnlockInfo).toEqual({ unlockedSystem: [1, 4, 2, 3], rewardedSystem: [1, 2], settings: { 2: 'AAE= ' } });
});
