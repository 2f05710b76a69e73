/*
 * Plays one new player through a real `Server` with a small `SystemConfig` table, checking
 * unlocks, rewards and stored settings in turn. The steps build on each other: the last check
 * reads what all the earlier ones left behind.
 */
import { expect, test } from 'vitest';
import { Server } from '../core/Server';
import { features } from '../features';
import { TestPlayer } from '../testing/TestPlayer';

/** A new player does not meet `GUILD` conditions. `DEVICE` conditions are checked by the client only. */
const [AT_LEAST, LEVEL, SYSTEM, GUILD, DEVICE] = [4, 3, 7, 8, 101];
const needs = (...conditions: [type: number, value: number][]) => ({
  conditions: conditions.map(([type, value]) => ({ type, value, cond: AT_LEAST })),
  rewards: [{ id: 1, count: 10 }],
});

test('a system unlocks when its conditions are met, and its reward is given once', async () => {
  const tables = {
    SystemConfig: {
      1: needs(),
      2: needs([LEVEL, 5]),
      3: needs([SYSTEM, 2]),
      4: needs([DEVICE, 0]),
      5: {},
      6: needs([GUILD, 3]),
    },
  };
  const server = new Server({ features, tables });
  const player = await TestPlayer.enter(server);
  // Asking is not a pure check: each id that answers 0 stays unlocked. System 5 has no condition
  // list and 99 has no row, so both stay closed.
  const open = () => [1, 2, 3, 4, 5, 6, 99].filter((id) => player.ask('unlockSystem', { id }).result === 0);
  expect(open()).toEqual([1, 4]);
  server.step(player.player.id, (context) => {
    context.player.level = 5;
  });
  // System 3 opens in the same pass as 2, because 2 is asked for first.
  expect([open(), open()]).toEqual([
    [1, 2, 3, 4],
    [1, 2, 3, 4],
  ]);
  const claim = () => player.ask('unlockReward', { ids: [1, 1, 2, 5] });
  expect(claim()).toMatchObject({ rewardedSystem: [1, 2], rewards: { items: [{ count: 10 }, { count: 10 }] } });
  expect(claim()).toEqual({ rewardedSystem: [], rewards: { items: [] } });

  player.ask('saveSetting', { type: 2, setting: 'AAE= ' });
  expect(() => player.ask('saveSetting', { type: 2, setting: 'x'.repeat(5000) })).toThrow('参数错误');
  const fill = () => [3, 4, 5, 6, 7].map((type) => player.ask('saveSetting', { type, setting: 'x'.repeat(4000) }));
  // Type 2 already holds 5 characters, so the fourth text of 4000 brings the total to 16005, above
  // the limit of 16000.
  expect(fill).toThrow('设置内容过多');
  for (const type of [3, 4, 5, 6])
    server.step(player.player.id, (context) => delete context.player.unlock.settings[type]);
  const [{ systemUnlockInfo }] = (await TestPlayer.enter(server)).pushed('playerInfo');
  // The ids stand in the order of unlocking, not sorted.
  expect(systemUnlockInfo).toEqual({ unlockedSystem: [1, 4, 2, 3], rewardedSystem: [1, 2], settings: { 2: 'AAE= ' } });
});
