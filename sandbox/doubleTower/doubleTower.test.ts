/*
 * Tests normal and ranked battles of the double tower against a server in the same process, whose
 * clock the tests move. All tests share the server and the player `me`, so their order matters:
 * the points left by the revenge test are halved by the season test after it. Battles run through
 * the same requests a client sends, while `changePoint`, `note` and direct writes set up points,
 * log entries and an open match.
 */
import { beforeAll, expect, test } from 'vitest';
import { Item, System } from '../../src/core/ids';
import { LOST, WON } from '../../src/modes/doubleTower/constants';
import { builtTables } from '../../tools/build/tables';
import { peopleOf } from '../bots/people';
import { Context } from '../core/Context';
import { DAY } from '../core/days';
import type { Server } from '../core/Server';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { changePoint, note } from './battles';
import { orderOf, pointOf } from './state';

let server: Server;
let me: TestPlayer;
/**
 * A function, since `me` is replaced when the player enters again in the last test. A stored value
 * would still belong to the old object.
 */
const own = () => me.player.doubleTower;
const context = () => new Context(server, me.player, new Map());
const later = (ms: number): void => server.advance(ms);
const letters = () => me.player.mail.letters.map(({ title }) => title);

/**
 * The account must be a GM before the first `gmLine`. The systems are unlocked because starting a
 * battle checks that they are open.
 */
async function enter(name: string): Promise<TestPlayer> {
  const player = await TestPlayer.enter(server, name);
  Object.assign(server.accounts.named(name)!, { isGM: true });
  player.ask('gmLine', { cmd: 'level 42' });
  for (const id of [System.Valhalla, System.DoubleTower, System.DoubleTowerRanked]) player.ask('unlockSystem', { id });
  for (const cmd of ['heroes 20', 'doubletower']) player.ask('gmLine', { cmd });
  return player;
}

beforeAll(async () => {
  // A constant `random` makes the draws repeatable.
  server = startInProcess({ tables: builtTables(), random: () => 0.4 });
  me = await enter('wanderer');
});

test('a victory counts only after a minimum duration, once per start and up to the daily limit', () => {
  const most = server.tables.DoubleTowerBaseConfig!.dailyWinCountMax;
  // The server measures the time between start and end on its own clock, so `later` decides the
  // outcome. The reported `duration` is only checked for its range.
  const win = (seconds: number) => {
    me.ask('doubleTowerStart', { index: 1 });
    later(1000 * seconds);
    return me.ask('doubleTowerEnd', { type: WON, duration: seconds });
  };
  // 5 s is below the minimum of 10 s, so the victory is refused.
  expect(win(5)).toEqual({ result: 1 });
  expect(win(20)).toEqual({ result: 0 });
  // The accepted result has closed the battle, so the same report without a new start gives 1.
  expect(me.ask('doubleTowerEnd', { type: WON, duration: 20 })).toEqual({ result: 1 });
  // Unclaimed rewards are sent by letter at the next start.
  for (let i = 0; i <= most; i++) win(20);
  // With the victory before the loop there are `most + 2`. The last two are over the limit and get
  // no prize, so `wins` stops at `most`, and the next start has mailed each of the `most` prizes.
  expect([own().wins, own().prize]).toEqual([most, 0]);
  expect(letters().filter((title) => title === '双塔争锋的奖励')).toHaveLength(most);
  later(DAY);
  expect(own().wins).toBe(0);
});

test('new heroes take free places in all line-ups on the next day', () => {
  const { 1: full } = own().lineups;
  // Covers a partly filled, an empty and a nearly empty line-up. All three must grow back to the
  // size of `full`.
  own().lineups = { 1: full.slice(0, 3), 2: [], 3: full.slice(0, 1) };
  later(DAY);
  expect(Object.values(own().lineups).map(({ length }) => length)).toEqual([full.length, full.length, full.length]);
  expect(me.pushed('doubleTower').at(-1)).toMatchObject({ outbounds: own().lineups });
});

test('a rival who has beaten the player can be attacked once', () => {
  const rival = peopleOf(server, server.worldOf(me.player)).find(({ level }) => level > 60)!.id;
  const fight = () => me.ask('doubleTowerMatch', { index: 1, count: 1, uid: rival });
  // Without a lost battle against this rival in the log there is nothing to avenge, so the match
  // is refused.
  expect(fight).toThrow();
  // Gives the player points to lose and an unanswered entry, which allows exactly one attack on
  // the rival.
  server.step(me.player.id, (context) => {
    for (let i = 0; i < 5; i++) changePoint(context, true);
    note(context, rival, -1);
  });
  expect(fight()).toMatchObject({ info: { dbid: rival } });
  later(30_000);
  expect(me.ask('doubleTowerRankEnd', { type: LOST, duration: 30 })).toMatchObject({ result: 0, point: 4 });
  // The first entry is now answered. The second is the defeat just suffered, which is logged
  // because it cost points and can be avenged in turn.
  expect(own().log.map(({ revenge }) => revenge)).toEqual([1, 0]);
  const { best, deeds } = me.player.glory;
  expect(
    [Object.values(best), deeds[System.DoubleTower].record],
    'the highest rank is stored as an achievement',
  ).toEqual([[2], [2]]);
});

test('the end of a season rewards rank and position, halves the points, and returns the price of an interrupted battle', () => {
  expect(orderOf(context())).toBeGreaterThan(0);
  // Written directly, so no tickets are taken for it. The next request continues this match
  // instead of starting one, and its count of 3 wins over the requested 1.
  me.player.doubleTower.match = { info: { dbid: '1' }, count: 3, startedAt: 0 };
  // A match that is already paid keeps its price, whatever the player chooses now.
  expect(me.ask('doubleTowerMatch', { index: 1, count: 1 })).toMatchObject({ info: { dbid: '1' }, count: 3 });
  later(28 * DAY);
  server.game.tick();
  expect(letters().filter((title) => title === '双塔争锋赛季奖励')).toHaveLength(2);
  // The 4 points from the previous test are halved to 2, and `hasPlayed` is reset for the new
  // season.
  expect([pointOf(context()), own().hasPlayed]).toEqual([2, false]);
  // The price for a count of 3 is 3 tickets and 3 - 1 = 2 multipliers.
  expect(me.player.mail.letters.find(({ title }) => title === '双塔争锋')?.rewardData).toEqual([
    { id: Item.DoubleTowerTicket, count: 3 },
    { id: Item.Multiplier, count: 2 },
  ]);
  later(28 * DAY);
  server.game.tick();
  expect(pointOf(context()), 'after a season without battles').toBe(1);
});

test('players of the highest rank who attack each other can take revenge, also for what happened while they were away', async () => {
  const rival = await enter('rival');
  const { kingsMinScore } = server.tables.DoubleTowerRankBaseConfig!;
  // Points above the threshold of the highest rank. Below it, an attacked player would neither
  // lose points nor get a log entry.
  const points = () => [me, rival].map(({ player }) => pointOf(new Context(server, player, new Map())) - kingsMinScore);
  const beat = (attacker: TestPlayer, defender: TestPlayer) => {
    attacker.ask('doubleTowerMatch', { index: 1, count: 1, uid: defender.player.id });
    later(30_000);
    expect(attacker.ask('doubleTowerRankEnd', { type: WON, duration: 30 }).result).toBe(0);
  };
  for (const player of [me, rival]) player.ask('gmLine', { cmd: `doubletower ${kingsMinScore + 10}` });
  // Gives the rival a defeat to avenge, since a match with a `uid` needs an unanswered entry for
  // that player.
  server.step(rival.player.id, (context) => note(context, me.player.id, -1));
  me.leave();
  beat(rival, me);
  // Both began at 10. The victory gives the rival one point and takes one from `me`, who is
  // offline.
  expect(points()).toEqual([9, 11]);
  me = await TestPlayer.enter(server);
  expect(own().log.at(-1)).toMatchObject({ dbid: rival.player.id, score: -1, revenge: 0 });
  rival.forget();
  // Uses the entry that the attack left in the log during the absence, so no `note` is needed
  // here. The points return to 10 each.
  beat(me, rival);
  expect(points()).toEqual([10, 10]);
  expect(rival.pushed('doubleTowerLog')).toMatchObject([{ dbid: me.player.id, score: -1 }]);
  rival.leave();
});
