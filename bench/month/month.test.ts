/*
 * Simulates many days of play in one long test and expects the diary to report nothing at the end.
 * Environment variables choose length, seed, kind of player and log files. The game is started and
 * its map data loaded before the newcomer makes the first visit.
 */
import { appendFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';
import { chanceFrom } from '../../sandbox/chance';
import { readBuiltFiles } from '../../sandbox/testing/builtFiles';
import { openMainScreen } from '../../sandbox/testing/mainScreen';
import { startPlaying } from '../../sandbox/testing/playing';
import { GameMap } from '../../src/battle/map/GameMap';
import { TileMapManager } from '../../src/battle/map/tiles/TileMapManager';
import { GameModules } from '../../src/core/modules/GameModules';
import { withLongFrames } from './longFrames';
import { Newcomer } from './Newcomer';
import { MINUTES, players } from './players';

const { DAYS, SEED, PLAYER, DIARY, STEPS } = process.env;
const { every, hours } = players[PLAYER!];
/**
 * Without a file name, the lines are dropped.
 */
const writeTo = (file?: string) => (line: string) => file && appendFileSync(file, `${line}\n`);

// `bench/month.ts` runs this.
test('nothing stops an honest player', async () => {
  await readBuiltFiles();
  const playing = await startPlaying({ random: chanceFrom(Number(SEED)) });
  // Code that calls Math.random gets a seeded generator of its own, apart from the one passed to
  // `startPlaying`.
  Math.random = chanceFrom(-Number(SEED));
  GameModules.GuideUtil.Init();
  await openMainScreen(playing, 1);
  await GameMap.InitMapData();
  await TileMapManager.loadTileMapConfig();
  const newcomer = new Newcomer(withLongFrames(playing), every, writeTo(STEPS), writeTo(DIARY));
  // Refusals of the server are no errors.
  vi.spyOn(console, 'error').mockImplementation((error) => {
    // Only Error objects reach the diary; other messages are swallowed.
    if (error instanceof Error) newcomer.diary.fail(error.stack!);
  });
  for (let day = 1; day <= Number(DAYS); day += every) {
    writeTo(STEPS)(`\n— day ${day}`);
    for (const hour of hours) {
      const isFirst = day === 1 && hour === hours[0];
      // The first hour of a day passes the interval, later hours pass 1. A casual player gets (10,
      // 2) on day 3; a daily one gets (20, 1), then (10, 1).
      if (!isFirst) await newcomer.stayAway(hour, hour === hours[0] ? every : 1);
      await newcomer.visit(isFirst ? 2 * MINUTES : MINUTES);
    }
    newcomer.diary.endDay();
  }
  await newcomer.explainDots();
  expect(newcomer.diary.finish()).toEqual([]);
}, 36_000_000);
