import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/playing';
import { GameModules } from '../../core/modules/GameModules';
import { luckyExtras } from '../../growth/artifacts/growing';
import type { Artifact } from '../../growth/artifacts/rules';
import { ArtifactForgeUpMain, ArtifactForgeUpProbability } from './ArtifactForgeUpMain';
import { festivalLuck } from './rules';

const EVENT = 5701;
const DAY = 86_400_000;
let playing: Playing;

beforeAll(async () => {
  // Nothing succeeds by itself: 0.55 is above the 50 percent of the third star, and below what the festival makes of it.
  playing = await startPlaying({ random: () => 0.55 });
  for (const word of ['level 40', `event ${EVENT} on 2`]) await playing.gm(word);
  await playing.pass(2);
  GameModules.ViewManager.closeAll();
});

test('luck is told by stars, and changes nothing that is certain or impossible', () => {
  const base = { starBuff: { 1: 250, 2: 5 }, fitBuff: { 2: 300, 3: 400 } };
  const luck = festivalLuck({
    ...GameModules.Config,
    ArtifactBaseConfig: { ...GameModules.Config.ArtifactBaseConfig!, ...base },
  });
  expect(luck).toEqual({ 1: { starUp: 250, fitUp: 0 }, 2: { starUp: 5, fitUp: 300 }, 3: { starUp: 0, fitUp: 400 } });
  const extras = (skillLv: number) => luckyExtras(GameModules.Config, { id: 16_711, skillLv } as Artifact, luck);
  // The first forging brings its star for certain.
  expect([extras(0), extras(2), extras(5)]).toEqual([
    { star: 0, fit: 0 },
    { star: 0.05, fit: 3 },
    { star: 0, fit: 0 },
  ]);
});

test('the forge of the server has the luck that its page shows, while the festival lasts', async () => {
  /** Forges a new artifact of three stars, and answers how many it has then. */
  const forge = async () => {
    await playing.gm('artifact 16711 30 3 0');
    await playing.pass(1);
    const { uid } = playing.me.artifacts.artifacts.at(-1)!;
    GameModules.ArtifactModel.sendArtifactForge(uid);
    await playing.pass(1);
    return playing.me.artifacts.artifacts.at(-1)!.skillLv;
  };
  expect(await forge()).toBe(4);
  playing.server.advance(2 * DAY);
  await playing.pass(2);
  expect(await forge()).toBe(3);
  expect([ArtifactForgeUpMain.openCheck(false), ArtifactForgeUpProbability.openCheck(false)]).toEqual([false, false]);
});
