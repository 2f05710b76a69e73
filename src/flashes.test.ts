/*
 * Films the stage around a tap and expects no flashes, that is, no picture that belongs neither to
 * the state before nor to the one after. The tests share one player and one stage, which beforeAll
 * prepares and beforeEach brings back to rest. Each test first reaches its starting point
 * unfilmed, then hands the deciding tap to film.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { readBuiltFiles } from '../sandbox/testing/builtFiles';
import { controlIn, waysToFights } from '../sandbox/testing/controls';
import { Film, readColours } from '../sandbox/testing/flashes';
import { openMainScreen } from '../sandbox/testing/mainScreen';
import { type Playing, startPlaying } from '../sandbox/testing/playing';
import { GameMap } from './battle/map/GameMap';
import { System } from './core/ids';
import { GameModules } from './core/modules/GameModules';
import { CommonBuyItemPanel, FishMainPanel, UnlockNewSystemView } from './features';
import { tap } from './ui/testStage';

// After a tap, the player sees what he has left and what he has asked for, and nothing else in between.

let playing: Playing;
const fight = () => GameModules.RaidMgr.mBattleRaid;
/**
 * Throws if no control of this name is on the stage, so a test must wait until its window is
 * there.
 */
const press = (name: string): void => tap(controlIn(playing.stage, name)!);

/** Films what happens in the seconds after an action. */
async function film(act: () => void, seconds: number): Promise<Film> {
  const taken = new Film(playing.stage);
  const PICTURES = 60;
  // A quarter of a second is taken before the action, for comparison. One second thus gives 75
  // pictures: 15 before the action and 60 from it on.
  for (let i = -PICTURES / 4; i < seconds * PICTURES; i++) {
    if (i === 0) act();
    await playing.pass(1 / PICTURES, PICTURES);
    taken.take(Date.now());
  }
  return taken;
}

beforeAll(async () => {
  await readBuiltFiles();
  readColours();
  playing = await startPlaying({ level: 60, isSettled: true });
  // Without this stub, a guide could start and cover what is filmed.
  vi.spyOn(GameModules.GuideUtil, 'Start').mockReturnValue();
  await openMainScreen(playing, 60);
  await playing.gm('guild Ash');
  vi.spyOn(GameModules.UnlockSystem, 'isSystemUnlock').mockReturnValue(true);
});

beforeEach(async () => {
  // A fight left by the previous test must end first, and the two seconds below let its closing
  // run out before the next film.
  if (fight()) GameMap.onExitBattle();
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(2);
});

test('a purchase in a dialog', async () => {
  CommonBuyItemPanel.show(1000101, 1);
  await playing.pass(1);
  expect((await film(() => press('buyBtn'), 1.2)).flashes()).toEqual([]);
});

test('two announcements in turn', async () => {
  for (const system of [System.DoubleTower, System.Arena]) UnlockNewSystemView.Open(system);
  await playing.until(() => !!controlIn(playing.stage, 'sureBtn'));
  await playing.pass(1);
  expect((await film(() => press('sureBtn'), 1.5)).flashes()).toEqual([]);
  // The second announcement has the same button, so finding it again shows that the next one has
  // followed.
  expect(controlIn(playing.stage, 'sureBtn')).toBeDefined();
});

test('the way from an announcement to another place, while the next one waits', async () => {
  const { ViewManager: views, FishingModel: fishing } = GameModules;
  for (const system of [System.Fishing, System.Arena]) UnlockNewSystemView.Open(system);
  await playing.until(() => !!controlIn(playing.stage, 'goBtn'));
  await playing.pass(1);
  press('goBtn');
  // The expectation runs at each poll, not just at the end: the waiting announcement may not show
  // before the other place has opened.
  await playing.until(() => {
    expect(views.isShow(UnlockNewSystemView)).toBe(false);
    return views.isShow(FishMainPanel);
  });
  fishing.cs_fish_map_leave();
  views.close(FishMainPanel);
  // Once the other place is closed, the announcement that waited has its turn.
  await playing.until(() => views.isShow(UnlockNewSystemView));
});

test.each(Object.keys(waysToFights))('the start of a fight in %s', async (name) => {
  const [jump, ...buttons] = waysToFights[name];
  GameModules.JumpSystem.jumpToView(jump);
  await playing.pass(1.5);
  // Only the last button starts the fight and is filmed. The ones before it merely lead there.
  for (const button of buttons.slice(0, -1)) {
    press(button);
    await playing.pass(1.5);
  }
  expect((await film(() => press(buttons.at(-1)!), 2)).flashes()).toEqual([]);
  expect(fight()).toBeDefined();
});

test('the result of a fight', async () => {
  GameModules.JumpSystem.jumpToView(waysToFights['a chapter'][0]);
  await playing.pass(1.5);
  press('challengeBtn');
  await playing.pass(3);
  expect((await film(() => fight()!.FinishBattle(), 2)).flashes()).toEqual([]);
  // The next chapter is offered, and the main screen around it is as dark from the beginning.
  const { pictures } = await film(() => press('confirmBtn'), 1);
  // The last 60 pictures are those from the tap on. For each, the colour values at the left edge
  // are added up as a measure of brightness.
  const light = pictures.slice(-60).map(({ dots }) => {
    const edge = dots.filter(({ x }) => x < 40).flatMap(({ colour }) => colour);
    return edge.reduce((sum, value) => sum + value, 0);
  });
  // Compares each sum with that of the last picture: if it ends at 2000, then 2080 differs by 0.04
  // and passes, while 2200 differs by 0.1 and fails.
  const differences = light.map((value) => Math.abs(value / light.at(-1)! - 1));
  expect(Math.max(...differences)).toBeLessThan(0.05);
});
