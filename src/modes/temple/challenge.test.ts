/*
 * Checks score challenges in a started game whose host functions are replaced by mocks: a launch
 * key must open the matching game, and the result window must either report the score or offer to
 * share it. The setup switches the runtime to the supported host and turns the feature on, because
 * canShare needs both. Each test chooses its launch key with comeFrom before it acts. Both tests
 * use the same two mocks, so the order of the tests matters for their recorded calls.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { maps } from '../../../content/main/maps';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameMap } from '../../battle/map/GameMap';
import { readMap } from '../../battle/map/mapFile';
import { GameModules } from '../../core/modules/GameModules';
import { system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { Platform2GameUtil } from '../../login/feed/Platform2GameUtil';
import { MainPanel } from '../../main/panel';
import { tap } from '../../ui/testStage';
import { isOpen } from '../../ui/windows';
import { SynthTowerSettlementPanel } from '../synthTower';

let playing: Playing;
const [reported, shared] = [vi.fn(), vi.fn()];
/**
 * Without a key, the function returns undefined, which launchedFrom turns into an empty text, as
 * for a normal launch.
 */
const comeFrom = (scoreKey?: string): void => {
  platform.getChallengeInfo = () => scoreKey && { scoreKey };
};

/** Shows the result window of a run. */
async function finish(score: number): Promise<SynthTowerSettlementPanel> {
  const panel = GameModules.ViewManager.open(
    SynthTowerSettlementPanel,
    { result: 0, gameId: 1, level: 0, rank: 0, score },
    score,
  );
  await playing.pass(0.5);
  return panel as SynthTowerSettlementPanel;
}

beforeAll(async () => {
  playing = await startPlaying({ level: 30 });
  for (const { file, data } of maps) GameMap.mapConfig.set(file, readMap(JSON.stringify(data)));
  GameModules.ViewManager.open(MainPanel);
  await playing.pass(3);
  system.runtime = 'wechat';
  AppInfo.params.wxChallengeOpen = 1;
  Object.assign(platform, { updateChallengeScore: reported, startChallengeShare: shared });
});
// The setup writes to shared objects, so its values are taken back here.
afterAll(() => {
  system.runtime = 'web';
  AppInfo.params.wxChallengeOpen = 0;
  Object.assign(platform, {
    getChallengeInfo: undefined,
    updateChallengeScore: undefined,
    startChallengeShare: undefined,
  });
});

test('a challenge from a friend opens its game, and the friend receives the score', async () => {
  // Keeps the expected warning out of the output and records it for the check of the unknown key.
  const warned = vi.spyOn(console, 'warn').mockReturnValue();
  const start = async (): Promise<boolean> => {
    GameModules.ViewManager.closeAllPopUp();
    Platform2GameUtil.platformSendEventToGame('P2G_WX_START_CHALLENGE');
    await playing.pass(1);
    return isOpen('SynthTowerEntrance');
  };
  comeFrom();
  expect(await start()).toBe(false);
  comeFrom('unknown');
  expect(await start()).toBe(false);
  expect(warned).toHaveBeenCalledWith('getWXArenaJoinMiniGameType unknown return null');
  comeFrom('challengeTestone');
  expect(await start()).toBe(true);

  const { wxArenaBtn } = await finish(12);
  // The score of 12 is below the minimum of 50 and still reported: the minimum applies to sharing
  // only. The button stays hidden because canShare refuses while a launch key is present.
  expect([wxArenaBtn.visible, reported.mock.calls]).toEqual([false, [[{ scoreKey: 'challengeTestone', score: 12 }]]]);
});

test('a good score can be sent as a challenge', async () => {
  comeFrom();
  // The first test has already reported a score, which would break the last check of this one.
  reported.mockClear();
  for (const [score, calls] of [
    [49, 0],
    [50, 1],
  ]) {
    const { wxArenaBtn } = await finish(score);
    expect(wxArenaBtn.visible).toBe(true);
    tap(wxArenaBtn);
    // The mock is not cleared between the rounds, so the number is a running total. A score of 49
    // is below the minimum and only gives a tip; 50 reaches it exactly and is shared.
    expect(shared).toHaveBeenCalledTimes(calls);
  }
  expect(shared).toHaveBeenCalledWith({ scoreKey: 'challengeTestone', score: 50 });
  expect(reported).not.toHaveBeenCalled();
});
