/*
 * Plays the fishing events against a server in the same process and compares the catches with
 * shells, mini games, rankings and scores. Before each test a new player gets the fishing system
 * and energy for his casts. `run` then chooses the active event, and `cast` fishes and returns
 * what was caught. The clock stands at `NOON` throughout, so events start and end only because
 * their dates are replaced.
 */
import { beforeEach, expect, test } from 'vitest';
import { SHELL, type VortexRow } from '../../src/activity/vortex/rows';
import { System } from '../../src/core/ids';
import type { FishInfo } from '../../src/modes/fishing/rules';
import type { FishRow } from '../../src/modes/fishing/tables';
import { builtTables } from '../../tools/build/tables';
import { chanceFrom } from '../chance';
import { DAY } from '../core/days';
import type { Server } from '../core/Server';
import { countOf, give } from '../items/counts';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';

const tables = builtTables();
const NOON = new Date('2027-03-10T12:00:00+08:00').getTime();
const ENERGY = 65;
const [GAMES, KINGS, CONTEST] = [3301, 3302, 601];
/** `BEST`: the best ordinary scene at fishing level 6. */
const [BEST, VORTEX, ICE] = [2, 101, 201];
let server: Server;
let me: TestPlayer;

/** Runs only this event now. Without `event`, ends all events. */
const run = (event?: number): void =>
  server.step(me.player.id, ({ world }) => {
    // Two days ago is early enough that even an event which stays open on the day after its end is
    // closed. The entry of the chosen event comes later in the object and replaces its ended one.
    const ended = [GAMES, KINGS, CONTEST].map((id) => [id, { start: NOON - 10 * DAY, end: NOON - 2 * DAY }]);
    world.turns = { ...Object.fromEntries(ended), ...(event && { [event]: { start: NOON - DAY, end: NOON + DAY } }) };
  });
function shells(): number {
  let count = 0;
  server.step(me.player.id, (context) => {
    count = countOf(context, SHELL);
  });
  return count;
}
const rowOf = <Row>(table: string, id: number): Row =>
  (tables as unknown as Record<string, Record<number, Row>>)[table][id];
const kgOf = (id: number): number => rowOf<FishRow>('FishConfig', id).minKg;

/** Casts one line at a time and sells every catch. Returns the ids of all catches with their weight. */
function cast(times: number): FishInfo['fishResult']['fishInfos'] {
  return Array.from({ length: times }).flatMap(() => {
    // The clock does not move, so the time of the last result is cleared by hand before the next
    // cast.
    me.player.fishing.fishResult.time = 0;
    const { fishInfos } = me.ask('fishCast', { count: 1 }).fishResult as FishInfo['fishResult'];
    // Copied before the sale, so that the returned list does not depend on the server's data.
    const caught = structuredClone(fishInfos);
    // A cast can end without a catch, and then there is nothing to sell. So the result may be
    // shorter than `times`.
    if (caught.length) me.ask('fishDeal', { dealMap: { 2: caught.map(({ uid }) => uid) }, auto: 0 });
    return caught;
  });
}

beforeEach(async () => {
  server = startInProcess({ tables, now: () => NOON, random: chanceFrom(5) });
  me = await TestPlayer.enter(server);
  server.step(me.player.id, (context) => {
    context.player.level = 30;
    context.player.unlock.unlocked.push(System.Fishing);
    give(context, [{ id: ENERGY, count: 500 }]);
  });
});

test('an event scene is open during its event, and afterwards the player returns to the best ordinary one', () => {
  expect(() => me.ask('fishMapEnter', { id: VORTEX })).toThrow('这片渔场尚未开放');
  run(GAMES);
  // `BEST` is the right scene only for this level.
  me.player.fishing.level = 6;
  me.ask('fishMapEnter', { id: VORTEX });
  me.ask('fishMapLeave', {});
  run();
  // Without an id the server chooses the scene. The event has ended, so it must not choose
  // `VORTEX` again.
  me.ask('fishMapEnter', {});
  expect(me.player.fishing.scene).toBe(BEST);
});

test('casts in the event scene bring shells and mini games', () => {
  run(GAMES);
  // The event is already running here, so the missing shells show that the scene matters, not only
  // the date.
  cast(10);
  expect(shells()).toBe(0);
  me.ask('fishMapEnter', { id: VORTEX });
  cast(100);
  expect(shells()).toBeGreaterThan(60);
  // `records` holds a count for each mini game, and their sum must lie between 5 and 22 for 100
  // casts.
  const games = Object.values(me.player.activities[GAMES].records).reduce((sum, count) => sum + count, 0);
  expect(games).toBeGreaterThanOrEqual(5);
  expect(games).toBeLessThanOrEqual(22);
});

test('the fishing ranking uses the heaviest king fish, and weights differ between catches', () => {
  run(KINGS);
  me.ask('fishMapEnter', { id: ICE });
  const { kingId = 0 } = rowOf<VortexRow>('Activity33Config', KINGS);
  const kings = cast(300).filter(({ id }) => id === kingId);
  expect(new Set(kings.map(({ multi }) => multi)).size).toBeGreaterThan(2);
  me.ask('activityOperate', { id: KINGS, module: 2, index: 0, param: 0 });
  const [ranking] = me.pushed('fishKingRank').slice(-1);
  // Only the heaviest king counts, not the sum. With a `minKg` of 20, multipliers of 1.2 and 1.5
  // give a score of 30.
  expect(ranking.score).toBe(Math.round(Math.max(...kings.map(({ multi }) => multi)) * kgOf(kingId)));
  expect(ranking.rank).toBeGreaterThan(0);
  // The first three places belong to robots, which have a `robId` above 0; a missing one counts as
  // 0.
  expect(ranking.toplist.map(({ robId = 0 }) => robId > 0)).toEqual([true, true, true]);
  run();
  const later = cast(150).map(({ id }) => id);
  expect([later.length > 50, later.includes(kingId)], 'after the end, the player still sits there').toEqual([
    true,
    false,
  ]);
});

test('a fishing contest counts the weight of all catches', () => {
  run(CONTEST);
  const caught = cast(30);
  const weight = caught.reduce((sum, { id, multi }) => sum + multi * kgOf(id), 0);
  // The quotient may differ from 1 by less than 0.0005, which leaves room for rounded weights.
  expect(me.player.activities[CONTEST].record / weight).toBeCloseTo(1, 3);
});
