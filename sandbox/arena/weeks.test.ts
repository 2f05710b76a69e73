import { expect, test } from 'vitest';
import { crossArena, ownArena } from '../../src/modes/arena/arenas';
import { builtTables } from '../../tools/build/tables';
import { DAY } from '../core/days';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { ladderOf } from './state';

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
  server.advance(1000);
  server.advance(DAY);
  expect(scores()).toEqual([1720, 1720]);
  expect(me.pushed('arenaInfo').at(-1)).toEqual({ score: 1720, loglist: [] });
  const weekly = me.player.mail.letters.find(({ title }) => title === '武道大会每周奖励');
  expect(weekly?.text, 'the rank before the scores changed').toContain('排名第1，');
  for (let day = 0; day < 6; day++) server.advance(DAY);
  expect(scores()).toEqual([1720, 1720]);
  // From now on, another world shares the second ranking.
  server.openWorld();
  server.advance(DAY);
  expect(scores()).toEqual([1648, 1648]);
  server.close();
});

test('a player who stays away is paid for his rank during 30 days', async () => {
  const server = startInProcess({ tables: builtTables(), now: () => SUNDAY });
  const me = await TestPlayer.enter(server);
  const { id } = me.player;
  server.step(id, (context) => void ladderOf(context, ownArena).add(id, 800));
  me.leave();
  const paidOn = (day: number): boolean => {
    server.step(id, ({ player }) => void player.mail.letters.splice(0));
    while (server.now() < SUNDAY + day * DAY) server.advance(DAY);
    return server.players.get(id)!.mail.letters.some(({ title }) => title === '武道大会每日奖励');
  };
  expect([paidOn(29), paidOn(30), paidOn(31), paidOn(32)]).toEqual([true, true, false, false]);
  server.close();
});
