/*
 * Plays runs of one hub game against a server with tiny tables, and checks their cost, rewards and
 * the limit on scores. The clock is advanced by hand, since the highest accepted score depends on
 * how long a run was open.
 */
import { expect, test } from 'vitest';
import { Item } from '../../src/core/ids';
import { HubGame } from '../../src/modes/investGame/games';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';

const ZEST = 137;
const game = HubGame.SoldierDefense;
const row = (victoryScore: number) => ({
  victoryScore,
  rewards: [{ id: Item.Jade, count: 100 }],
  rebornCost: [{ id: ZEST, count: 1 }],
});
const tables = {
  AssetsRefreshConfig: { [ZEST]: { countMax: 2, time: 1200 } },
  SoldierDefenseChapterConfig: { 1: row(300), 2: row(600) },
  SoldierDefenseBaseConfig: { dailyRewards: [{ id: Item.Jade, count: 5 }] },
};

test('a run is paid for once, ends once, and rewards the first win ever and the first win of the day', async () => {
  const server = startInProcess({ tables: tables as never });
  // Goes to the front because the first feature with rules for a game is used. After 60 s plus 5 s
  // of grace, the limit is 65,000 / 50 = 1,300.
  server.features.unshift({ hubGames: { [game]: { most: (_context, _chapter, ms) => ms / 50, scoreAt: () => 50 } } });
  const me = await TestPlayer.enter(server);
  const start = (chapter: number) => me.ask('hubGameStart', { id: game, chapter });
  const end = (score: number, chapter = 1) => me.ask('hubGameEnd', { id: game, chapter, score });
  const jade = () => me.player.items[Item.Jade];
  const before = jade();

  expect(() => start(2), 'the second chapter is still locked').toThrow();
  start(1);
  start(1);
  expect(me.player.items[ZEST], 'starting again after a lost page costs nothing').toBe(1);
  // Only the grace time counts, which allows 5,000 / 50 = 100. The refused report leaves the run
  // open for the next one.
  expect(() => end(300), 'the score is impossible in five seconds').toThrow();
  server.advance(60_000);
  expect(end(300)).toMatchObject({ info: { clearChapter: 1, dailyReward: [1] }, rank: 1 });
  // 100 for the first clearance and 5 for the first win of the day.
  expect(jade()).toBe(before + 105);
  expect(() => end(300)).toThrow();

  start(1);
  server.advance(60_000);
  expect(end(900).rewardInfo.items).toEqual([]);
  // Chapter 2 is unlocked by now, so it is the cost that refuses.
  expect(() => start(2), 'no vitality is left').toThrow();
  server.advance(86_400_000);
  start(1);
  server.advance(86_400_000);
  // Time counts up to 30 minutes plus grace: 1,805,000 / 50 = 36,100.
  expect(() => end(1_000_000), 'a run that was left open for a day allows no higher score').toThrow();
  server.advance(60_000);
  end(400);
  // Only the daily 5 is added, once, because the run over two days ended with a single win.
  expect(jade()).toBe(before + 110);
});

test('a score that nobody reaches in the time of the run is impossible', async () => {
  const server = startInProcess({ tables: tables as never });
  const me = await TestPlayer.enter(server);
  me.ask('hubGameStart', { id: game, chapter: 1 });
  server.advance(20_000);
  const end = (score: number) => me.ask('hubGameEnd', { id: game, chapter: 1, score });
  expect(() => end(100_000)).toThrow();
  expect(end(500).rank).toBeGreaterThan(0);
});
