/*
 * Checks the bets of the tournament on an in-process server with the built tables. Both tests
 * first bring a player into the guessing stage with enterBets, then look at the stakes or odds of
 * that round. One compares the stakes with simulated fights, the other compares the odds before
 * and after a restart.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { FightType } from '../../src/battle/fight/fightKinds';
import { System } from '../../src/core/ids';
import { Stage } from '../../src/modes/topArena/messages';
import { builtTables } from '../../tools/build/tables';
import { chanceFrom } from '../chance';
import type { Server } from '../core/Server';
import { fightBetween } from '../fights';
import type { Side } from '../fights/contenders';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { topArena } from '.';
import { stakesOf } from './guesses';
import { onRight, raceSide } from './people';
import { momentNow, seasonOf } from './state';

const [ROOMS, TOURNAMENTS] = [5, 15];

/** Returns a player in the first minute of the first bets, and their round. Its number depends on the season. */
async function enterBets(server: Server): Promise<{ me: TestPlayer; round: number }> {
  const me = await TestPlayer.enter(server);
  Object.assign(me.player, { level: 60 }).unlock.unlocked.push(System.TopArena);
  // The stages are passed in order, and the await lets promise callbacks that are already queued
  // run before the next step.
  for (const stage of [Stage.Audition, Stage.Guessing]) {
    server.step(me.player.id, (context) => topArena.gm!.toparena(context, String(stage)));
    await Promise.resolve();
  }
  let round = -1;
  server.step(me.player.id, (context) => {
    round = momentNow(context)!.round;
  });
  return { me, round };
}

test('a chip on the most likely winner does not return several chips', async () => {
  // The server and the simulated fights draw from one seeded source.
  const random = chanceFrom(3);
  const server = startInProcess({ tables: builtTables(), random });
  const { me, round } = await enterBets(server);

  // Plays a knockout by recursion: eight sides split into halves of four, two and one, then the
  // winners meet on the way back. It returns the original side and not the copy from onRight,
  // because the caller finds the player with indexOf, which compares by identity.
  const winnerOf = (sides: readonly Side[]): Side => {
    if (sides.length === 1) return sides[0];
    const half = sides.length / 2;
    const [one, other] = [sides.slice(0, half), sides.slice(half)].map(winnerOf);
    return fightBetween({ random }, FightType.TopArenaFinal, one, onRight(other)!).win ? one : other;
  };
  server.step(me.player.id, (context) => {
    const rooms = seasonOf(context)!.rooms[round].slice(0, ROOMS);
    const returned = rooms.map(({ players }, room) => {
      const sides = players.map((id) => raceSide(context, id)!);
      const winners = Array.from({ length: TOURNAMENTS }, () => players[sides.indexOf(winnerOf(sides))]);
      const { roomGuess } = stakesOf(context, round, room);
      const all = Object.values(roomGuess).reduce((sum, count) => sum + count, 0);
      const wins = (id: string): number => winners.filter((winner) => winner === id).length;
      const best = players.reduce((one, other) => (wins(other) > wins(one) ? other : one));
      // Expected return of one chip: the favourite's share of wins times the payout, which is 95%
      // of all stakes divided by those on the favourite. With 9 wins of 15, 1000 chips in all and
      // 300 on the favourite, it is 0.6 * 950 / 300 = 1.9.
      return (wins(best) / TOURNAMENTS) * ((0.95 * all) / roomGuess[best]);
    });
    // Makes sure that the average really covers five rooms, as slice would quietly return fewer.
    expect(returned).toHaveLength(ROOMS);
    const average = returned.reduce((sum, one) => sum + one, 0) / returned.length;
    expect(average).toBeGreaterThan(0.6);
    // If all stakes were equal, it would be about five.
    expect(average).toBeLessThan(3);
  });
});

test('the odds stay the same after a restart of the server', async () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'odds-'));
  // Both servers get the same fixed time and data directory, so the restart is the only difference
  // between them.
  const now = Date.now();
  const start = () => startInProcess({ tables: builtTables(), dataDir, now: () => now });
  const before = start();
  const { me, round } = await enterBets(before);
  const oddsFor = (player: TestPlayer) => player.ask('topArenaRoomGuess', { round, roomId: 0 }).guessInfo;
  const shown = oddsFor(me);
  before.close();
  const after = start();
  expect(oddsFor(await TestPlayer.enter(after))).toEqual(shown);
  after.close();
  rmSync(dataDir, { recursive: true });
});
