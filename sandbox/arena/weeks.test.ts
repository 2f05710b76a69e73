/*
 * Checks what the arenas do as days pass: the daily and weekly rewards and the weekly easing of
 * scores. Each test starts its own server at a fixed time, sets scores directly on the ladder
 * instead of fighting, moves the clock, and reads letters and scores.
 */
import { expect, test } from 'vitest';
import { crossArena, ownArena } from '../../src/modes/arena/arenas';
import { builtTables } from '../../tools/build/tables';
import { DAY } from '../core/days';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { ladderOf } from './state';

/**
 * Noon on a Sunday, so one day later is Monday and half a day later is midnight.
 */
const SUNDAY = Date.parse('2027-03-14T12:00:00+08:00');
const arenas = [ownArena, crossArena];

test('on Mondays, after the rewards, scores in both arenas move a tenth of the way back', async () => {
  const server = startInProcess({ tables: builtTables(), now: () => SUNDAY });
  server.openWorld(2);
  const me = await TestPlayer.enter(server);
  const scores = () => {
    let found: number[] = [];
    server.step(me.player.id, (context) => {
      found = arenas.map((arena) => ladderOf(context, arena).of(me.player.id));
    });
    return found;
  };
  server.step(me.player.id, (context) => {
    for (const arena of arenas) ladderOf(context, arena).add(me.player.id, 800);
  });
  // `beginWeek` moves no scores until a week has been noted, so the server runs once on Sunday
  // first.
  server.advance(1000);
  server.advance(DAY);
  // 1000 + 800 is 1800, and a tenth of the 800 is taken off, which leaves 1720.
  expect(scores()).toEqual([1720, 1720]);
  expect(me.pushed('arenaInfo').at(-1)).toEqual({ score: 1720, loglist: [] });
  const weekly = me.player.mail.letters.find(({ title }) => title === '武道大会每周奖励');
  expect(weekly?.text, 'the rank before the scores changed').toContain('排名第1，');
  // Six more days lead to the next Sunday, and none of them may move the scores again.
  for (let day = 0; day < 6; day++) server.advance(DAY);
  expect(scores()).toEqual([1720, 1720]);
  // From now on, another world shares the second ranking.
  server.openWorld();
  server.advance(DAY);
  // A tenth of 720 is 72, so 1720 becomes 1648. The new world has noted no week yet, but the
  // latest week of all sharing worlds counts, so the scores are eased once.
  expect(scores()).toEqual([1648, 1648]);
  server.close();
});

test('a player who stays away is paid for his rank during 30 days', async () => {
  const server = startInProcess({ tables: builtTables(), now: () => SUNDAY });
  const me = await TestPlayer.enter(server);
  const { id } = me.player;
  server.step(id, (context) => void ladderOf(context, ownArena).add(id, 800));
  me.leave();
  // Empties the mailbox and then goes on day by day, so a letter found must have come since the
  // previous call. The calls therefore need rising days.
  const paidOn = (day: number): boolean => {
    server.step(id, ({ player }) => void player.mail.letters.splice(0));
    while (server.now() < SUNDAY + day * DAY) server.advance(DAY);
    return server.players.get(id)!.mail.letters.some(({ title }) => title === '武道大会每日奖励');
  };
  expect([paidOn(29), paidOn(30), paidOn(31), paidOn(32)]).toEqual([true, true, false, false]);
  server.close();
});

test('at midnight, players of all worlds are paid for the ranks that they had, before anybody fights again', async () => {
  let now = SUNDAY;
  const server = startInProcess({ tables: builtTables(), now: () => now });
  const first = await TestPlayer.enter(server, 'first');
  server.openWorld(2);
  const second = await TestPlayer.enter(server, 'second');
  const win = ({ player: { id } }: TestPlayer, score: number) =>
    server.step(id, (context) => void ladderOf(context, crossArena).add(id, score));
  win(first, 800);
  win(second, 900);
  server.game.tick();
  now += DAY / 2;
  // This comes after midnight but before the next tick. It lifts the first player to 2000, above
  // the other's 1900, yet the rewards must follow the earlier 1800 and 1900.
  win(first, 200);
  server.game.tick();
  const rankOf = ({ player }: TestPlayer) =>
    player.mail.letters.find(({ title }) => title === '跨服论剑每日奖励')?.text?.match(/第(\d+)/)?.[1];
  expect([first, second].map(rankOf)).toEqual(['2', '1']);
  server.close();
});
