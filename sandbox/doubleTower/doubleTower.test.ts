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
const own = () => me.player.doubleTower;
const context = () => new Context(server, me.player, new Map());
const later = (ms: number): void => server.advance(ms);
const letters = () => me.player.mail.letters.map(({ title }) => title);

beforeAll(async () => {
  const tables = builtTables();
  server = startInProcess({ tables, random: () => 0.4 });
  me = await TestPlayer.enter(server);
  Object.assign(server.accounts.named('wanderer')!, { isGM: true });
  me.ask('gmLine', { cmd: 'level 42' });
  for (const id of [System.Valhalla, System.DoubleTower, System.DoubleTowerRanked]) me.ask('unlockSystem', { id });
  for (const cmd of ['heroes 20', 'doubletower']) me.ask('gmLine', { cmd });
});

test('a victory counts only after a minimum duration, once per start and up to the daily limit', () => {
  const most = server.tables.DoubleTowerBaseConfig!.dailyWinCountMax;
  const win = (seconds: number) => {
    me.ask('doubleTowerStart', { index: 1 });
    later(1000 * seconds);
    return me.ask('doubleTowerEnd', { type: WON, duration: seconds });
  };
  expect(win(5)).toEqual({ result: 1 });
  expect(win(20)).toEqual({ result: 0 });
  expect(me.ask('doubleTowerEnd', { type: WON, duration: 20 })).toEqual({ result: 1 });
  // Unclaimed rewards are sent by letter at the next start.
  for (let i = 0; i <= most; i++) win(20);
  expect([own().wins, own().prize]).toEqual([most, 0]);
  expect(letters().filter((title) => title === '双塔争锋的奖励')).toHaveLength(most);
  later(DAY);
  expect(own().wins).toBe(0);
});

test('a rival who has beaten the player can be attacked once', () => {
  const rival = peopleOf(server, server.worldOf(me.player)).find(({ level }) => level > 60)!.id;
  const fight = () => me.ask('doubleTowerMatch', { index: 1, count: 1, uid: rival });
  expect(fight).toThrow();
  server.step(me.player.id, (context) => {
    for (let i = 0; i < 5; i++) changePoint(context, true);
    note(context, rival, -1);
  });
  expect(fight()).toMatchObject({ info: { dbid: rival } });
  later(30_000);
  expect(me.ask('doubleTowerRankEnd', { type: LOST, duration: 30 })).toMatchObject({ result: 0, point: 4 });
  expect(own().log.map(({ revenge }) => revenge)).toEqual([1, 0]);
  const { best, deeds } = me.player.glory;
  expect(
    [Object.values(best), deeds[System.DoubleTower].record],
    'the highest rank is stored as an achievement',
  ).toEqual([[2], [2]]);
});

test('the end of a season rewards rank and position, halves the points, and returns the price of an interrupted battle', () => {
  expect(orderOf(context())).toBeGreaterThan(0);
  me.player.doubleTower.match = { info: { dbid: '1' }, count: 3, startedAt: 0 };
  // A match that is already paid keeps its price, whatever the player chooses now.
  expect(me.ask('doubleTowerMatch', { index: 1, count: 1 })).toMatchObject({ info: { dbid: '1' }, count: 3 });
  later(28 * DAY);
  server.game.tick();
  expect(letters().filter((title) => title === '双塔争锋赛季奖励')).toHaveLength(2);
  expect([pointOf(context()), own().hasPlayed]).toEqual([2, false]);
  expect(me.player.mail.letters.find(({ title }) => title === '双塔争锋')?.rewardData).toEqual([
    { id: Item.DoubleTowerTicket, count: 3 },
    { id: Item.Multiplier, count: 2 },
  ]);
});
