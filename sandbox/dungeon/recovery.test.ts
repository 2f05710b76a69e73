/*
 * Checks that a finished day leaves nothing to buy back, while a longer absence makes yesterday
 * count as missed.
 */
import { expect, test } from 'vitest';
import { System } from '../../src/core/ids';
import { Daily, TaskState } from '../../src/modes/dungeon/messages';
import { builtTables } from '../../tools/build/tables';
import { DAY } from '../core/days';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';

test('what can be bought back from yesterday depends on yesterday, not on the last day before an absence', async () => {
  const server = startInProcess({ tables: builtTables() });
  const me = await TestPlayer.enter(server);
  const { id } = me.player;
  me.player.unlock.unlocked.push(System.Dungeon);
  server.advance(DAY);
  const missedAfter = async (days: number): Promise<number[]> => {
    const { dungeon } = me.player;
    // High enough to use up the daily limits; `newDungeonDay` raises the negative remainders to 0.
    dungeon.records = { [Daily.BossFights]: 99, [Daily.Boxes]: 99, [Daily.Bounties]: 99 };
    for (const task of dungeon.tasks) task.status = TaskState.Done;
    me.leave();
    server.advance(days * DAY);
    await TestPlayer.enter(server);
    return Object.values(server.players.get(id)!.dungeon.recovers).map(({ times = 0 }) => times);
  };
  expect(await missedAfter(1)).toEqual([0, 0, 0, 0]);
  // After two days the stored `day` lies before yesterday, so `newDungeonDay` drops the records
  // and draws new tasks before it counts what was missed.
  expect(Math.min(...(await missedAfter(2)))).toBeGreaterThan(0);
});
