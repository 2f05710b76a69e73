/*
 * Plays the feed scene in a simulated game up to the call that enters the game. `start` keeps the
 * order that the view needs: set the variant, open, load, then start the scene. `until` lets time
 * pass until a stage is reached. The tests cover the scene with taps, the scene without taps and
 * the still picture, and after each one the window must have removed its fight.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import * as features from '../../features';
import { AppInfo } from '../../launcher/app/AppInfo';
import { tap } from '../../ui/testStage';

const { TTFeedNewFakeView: Demo } = features;
let playing: Playing;
const views = () => GameModules.ViewManager;
const demo = () => views().getView(Demo)!;
const fighters = () => {
  const { myMapList, enemyMapList } = GameModules.RaidMgr.mBattleRaid!;
  return [myMapList[0], enemyMapList[0]];
};
/** Opens and loads the scene as a start from a feed card does. */
async function start(still: number, enterGame: () => void): Promise<void> {
  // Set before opening, because the view chooses its variant while it opens.
  AppInfo.params.TTFeedFake = still;
  views().open(Demo);
  const loaded = vi.fn();
  // Observed through a mock instead of awaited, so a load that never ends fails the check below
  // and doesn't hang the test.
  void demo().loadRes().then(loaded);
  await playing.pass(1);
  expect(loaded).toHaveBeenCalled();
  demo().startPreparing(enterGame);
}
async function until(stage: number): Promise<void> {
  // Small steps, so that a short stage isn't missed; 300 of them allow 30 seconds.
  for (let i = 0; i < 300 && demo()._status !== stage; i++) await playing.pass(0.1);
  expect(demo()._status).toBe(stage);
}

beforeAll(async () => {
  playing = await startPlaying();
});
beforeEach(() => {
  for (const say of ['log', 'warn'] as const) vi.spyOn(console, say).mockImplementation(() => {});
});
afterEach(async () => {
  views().close(Demo);
  await playing.pass(1);
  expect(GameModules.RaidMgr.mBattleRaid).toBeUndefined();
  vi.restoreAllMocks();
});

test('two characters fight, the hero loses, and the player continues into the game', async () => {
  const enterGame = vi.fn();
  await start(0, enterGame);
  const [own, enemy] = fighters();
  expect([own.visible, enemy.visible, demo().mainImg.visible]).toEqual([true, false, false]);
  await until(3);
  expect([own.x, own.y, enemy.x, enemy.y]).toEqual([200, 650, 600, 650]);
  await until(4);
  expect([enemy.speaking, own.speaking, demo().dialogTip.visible]).toEqual([true, true, true]);
  tap(demo().getEquipBtn);
  // The second tap must do nothing, as the first has used up the pending action.
  tap(demo().getEquipBtn);
  await until(5);
  const raid = GameModules.RaidMgr.mBattleRaid!;
  expect([raid.selfDamage, raid.enemyDamage]).toEqual([-7775, -12_685]);
  expect(enterGame).not.toHaveBeenCalled();
  tap(demo().getEquipBtn);
  tap(demo().getEquipBtn);
  // Longer than the timeout of 6 seconds: a timer left behind by the taps would call `enterGame` a
  // second time.
  await playing.pass(7);
  expect(enterGame).toHaveBeenCalledOnce();
});

test('without a tap the game also starts', async () => {
  const enterGame = vi.fn();
  await start(0, enterGame);
  // The challenge goes on by its own timeout here, which fits into the 30 seconds of `until`.
  await until(5);
  await playing.pass(7);
  expect(enterGame).toHaveBeenCalledOnce();
});

test('a still picture waits for a tap', async () => {
  const enterGame = vi.fn();
  await start(1, enterGame);
  expect([demo().mainImg.visible, demo().mainGroup.visible, fighters().length]).toEqual([true, false, 2]);
  // Shorter than the timeout, so nothing may have happened yet.
  await playing.pass(3);
  expect([enterGame.mock.calls.length, demo()._status]).toEqual([0, 1]);
  tap(demo().mainImg);
  expect(enterGame).toHaveBeenCalledOnce();
});
