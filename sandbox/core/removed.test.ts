/*
 * Deletes an account whose player is tied into shared state, and checks that the world keeps
 * ticking without logged errors. Requests bring Ann and Ben into one guild and into horse races; a
 * step then gives Ann a ladder place, the temple title and Ben's camp. After the deletion,
 * simulated time passes, and Ben's pushes and the world's records show who holds her former
 * places.
 */
import { expect, test, vi } from 'vitest';
import { HorseRaceCreateRoomType, HorseRaceRoomMode } from '../../src/modes/horseRace/consts';
import { builtTables } from '../../tools/build/tables';
import { features } from '../features';
import { live } from '../island/live';
import { placesOf } from '../ladders';
import { TestPlayer } from '../testing/TestPlayer';
import { systemsOpenTo } from '../unlock';
import { Server } from './Server';

const tables = builtTables();
/** A Saturday, with ranked horse races and fights on the rivals' map. */
const START = Date.parse('2027-03-13T10:30:00+08:00');

test('a deleted player leaves his race, wars, guild and ranks, and the others go on', async () => {
  // The server reads this variable through a closure, so the loop below can advance its clock
  // without waiting.
  let now = START;
  const server = new Server({ features, tables, now: () => now });
  const [ann, ben] = [await TestPlayer.enter(server, 'ann'), await TestPlayer.enter(server, 'ben')];
  for (const { player } of [ann, ben]) {
    server.step(player.id, (context) => {
      // 1e11 ms sets the creation back by about 1157 days.
      Object.assign(context.player, { level: 80, createTime: now - 1e11 });
      context.player.unlock.unlocked = systemsOpenTo(context);
      for (const id of [1, 311, 414, 415]) context.player.items[id] = 1e6;
    });
    server.attemptEach(player.id, 'entered');
  }
  server.game.tick();
  const { id } = ann.player;
  ann.ask('guildCreate', { name: '云游' });
  ann.ask('guildAuto', { auto: 1 });
  ben.ask('guildApply', { id: server.newestWorld.guilds.newest });
  const race = { type: HorseRaceCreateRoomType.QUALIFYING, mode: HorseRaceRoomMode.NORMAL, multi: 1 };
  for (const one of [ann, ben]) expect(one.ask('horseRaceCreate', race).result).toBe(0);
  server.step(id, (context) => {
    placesOf(context, 'topCombat').take(id, 1);
    context.world.temple.champion = id;
    // Both fight for the same camp, which the deleted player commands.
    const { war } = live(context)!;
    war.find(id)!.camp = war.find(ben.player.id)!.camp;
  });

  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  await ann.post('deleteAccount');
  // Twenty ticks of one second each give the race time to begin after Ann is gone.
  for (let second = 0; second < 20; second++) {
    now += 1000;
    server.game.tick();
  }
  // Comparing the calls instead of their number makes a failure show what was logged.
  expect(errors.mock.calls).toEqual([]);
  errors.mockRestore();
  // Without a race that has begun, the absence of errors would prove nothing about races.
  expect(ben.pushed('horseRaceStatus').length, 'the race has begun').toBeGreaterThan(0);
  expect(ben.ask('islandCamp').info.commanders.length).toBeGreaterThan(0);
  server.step(ben.player.id, (context) => {
    expect(placesOf(context, 'topCombat').holderOf(1)).toBeUndefined();
    // Another player may hold the title by now, so only Ann's id is ruled out.
    expect(context.world.temple.champion).not.toBe(id);
  });
  expect(ben.pushed('guildLeader').at(-1)).toEqual({ playerid: ben.player.id });
});
