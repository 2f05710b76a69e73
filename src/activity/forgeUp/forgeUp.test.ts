/*
 * Tests the forging bonus first as a pure calculation on small tables, then in a running game
 * where the server does the forging. The second test depends on the fixed random roll and on the
 * event started in beforeAll. It moves the server's clock past the end of the event, so a test
 * placed after it would find the event over.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { luckyExtras } from '../../growth/artifacts/growing';
import type { Artifact } from '../../growth/artifacts/rules';
import { ArtifactForgeUpMain, ArtifactForgeUpProbability } from './ArtifactForgeUpMain';
import { festivalLuck } from './rules';

const EVENT = 5701;
const DAY = 86_400_000;
let playing: Playing;

beforeAll(async () => {
  // A roll of 0.55 fails at the usual 50 % for the third star, and succeeds with the bonus of the festival.
  playing = await startPlaying({ random: () => 0.55 });
  for (const word of ['level 40', `event ${EVENT} on 2`]) await playing.gm(word);
  await playing.pass(2);
  GameModules.ViewManager.closeAll();
});

test('the bonus depends on the stars and does not change chances of 0 or 100 %', () => {
  const base = { starBuff: { 1: 250, 2: 5 }, fitBuff: { 2: 300, 3: 400 } };
  const luck = festivalLuck({
    ...GameModules.Config,
    ArtifactBaseConfig: { ...GameModules.Config.ArtifactBaseConfig!, ...base },
  });
  // Stars found in only one table still get an entry, with 0 for the other bonus.
  expect(luck).toEqual({ 1: { starUp: 250, fitUp: 0 }, 2: { starUp: 5, fitUp: 300 }, 3: { starUp: 0, fitUp: 400 } });
  // The tables count in 1/10000 and the extras in percent: at two stars, 5 becomes 0.05 and 300
  // becomes 3.
  const extras = (skillLv: number) => luckyExtras(GameModules.Config, { id: 16_711, skillLv } as Artifact, luck);
  // The first forging always adds a star.
  expect([extras(0), extras(2), extras(5)]).toEqual([
    { star: 0, fit: 0 },
    { star: 0.05, fit: 3 },
    { star: 0, fit: 0 },
  ]);
});

test('during the festival the server uses the bonus that the window shows', async () => {
  /** Forges a new artifact with three stars. Returns its number of stars afterwards. */
  const forge = async () => {
    await playing.gm('artifact 16711 30 3 0');
    await playing.pass(1);
    const { uid } = playing.me.artifacts.artifacts.at(-1)!;
    GameModules.ArtifactModel.sendArtifactForge(uid);
    await playing.pass(1);
    return playing.me.artifacts.artifacts.at(-1)!.skillLv;
  };
  // The same roll is used both times, so the fourth star is gained here and missed below only
  // because of the bonus.
  expect(await forge()).toBe(4);
  playing.server.advance(2 * DAY);
  await playing.pass(2);
  expect(await forge()).toBe(3);
  expect([ArtifactForgeUpMain.openCheck(false), ArtifactForgeUpProbability.openCheck(false)]).toEqual([false, false]);
});
