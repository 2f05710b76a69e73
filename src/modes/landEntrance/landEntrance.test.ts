/*
 * Drives the entrance panel in a running game: one session is started and raised to level 30, then
 * the tests swipe, tap and read the panel. They share that session and depend on their order,
 * since the gift test needs the soul that the test before it sent out. After an action they let
 * time run with playing.pass before they read the result.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { tap } from '../../ui/testStage';
import { isOpen } from '../../ui/windows';
import { LandEntrancePanel } from './LandEntrancePanel';

let playing: Playing;
const reopen = async (): Promise<void> => {
  GameModules.ViewManager.closeAllPopUp();
  GameModules.ViewManager.open(LandEntrancePanel);
  await playing.pass(1);
};
/**
 * Asks for the current view at each call, so it still fits after reopen.
 */
const panel = () => GameModules.ViewManager.getView(LandEntrancePanel) as LandEntrancePanel;

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 30');
  await playing.pass(2);
  await reopen();
});

test('a swipe shows the other half of the picture and stops at its edge', async () => {
  const { land } = panel();
  // Moves the finger in four equal parts and returns where the picture comes to rest. For −500 the
  // finger passes 235, 110, −15 and −140.
  const swipe = async (distance: number): Promise<number> => {
    playing.stage.touches.begin(1, 360, 900);
    for (let i = 1; i <= 4; i++) {
      await playing.pass(0.1);
      playing.stage.touches.move(1, 360 + (distance * i) / 4, 900);
    }
    playing.stage.touches.end(1, 360 + distance, 900);
    await playing.pass(1);
    return land.x;
  };
  expect(await swipe(300)).toBe(0);
  // The finger moves 500 but the picture ends at −568, so it is carried on to its edge after the
  // release.
  expect(await swipe(-500)).toBe(-568);
  expect([panel().leftBtn.visible, panel().rightBtn.visible]).toEqual([true, false]);
  tap(panel().leftBtn);
  await playing.pass(1);
  expect(land.x).toBe(0);
});

test('available places can be entered, and others are locked', async () => {
  const { plantItem, mineItem, alchemyItem, disguiseItem } = panel();
  expect([plantItem, mineItem, alchemyItem, disguiseItem].map((place) => place.lockGroup.visible)).toEqual([
    false,
    false,
    false,
    false,
  ]);
  expect(panel().lockGroup.visible, 'fishing is open').toBe(false);
  tap(alchemyItem);
  await playing.pass(1);
  expect(isOpen('AlchemyMainWin')).toBe(true);
});

test('the mine stays closed when its reply arrives after the player has gone home', async () => {
  const enter = async (leaves: boolean): Promise<boolean> => {
    await reopen();
    tap(panel().mineItem);
    // The tap comes first and no time passes in between, so the window closes while the request is
    // still open.
    if (leaves) GameModules.ViewManager.closeAllPopUp();
    await playing.pass(1);
    return isOpen('MineMainPanel');
  };
  // The second run stays in the panel and shows that the same tap does open the mine otherwise.
  expect([await enter(true), await enter(false)]).toEqual([false, true]);
});

test('a swipe that begins on a place does not open it', async () => {
  await reopen();
  const { land, fishItem, mineItem } = panel();
  // Each row holds a place with the start and end position of the picture: 200 to the right from
  // the far edge, or 200 to the left from 0.
  for (const [place, from, to] of [
    [fishItem, -568, -368],
    [mineItem, 0, -200],
  ] as const) {
    land.x = from;
    const { x, y } = place.localToGlobal(110, 120);
    playing.stage.touches.begin(1, x, y);
    playing.stage.touches.move(1, x + to - from, y);
    expect(land.x).toBe(to);
    playing.stage.touches.end(1, x + to - from, y);
    await playing.pass(1);
    expect([isOpen('FishMainPanel'), isOpen('MineMainPanel')]).toEqual([false, false]);
  }
});

test('a soul appears as soon as it is sent out', async () => {
  await playing.gm('level 60');
  await playing.gm('give 64031 1');
  await playing.pass(1);
  await reopen();
  const { petSoul } = panel();
  expect(petSoul.visible).toBe(false);
  GameModules.PetSoulModel.cs_pet_soul_dispatch([1], [64_031]);
  await playing.pass(1);
  expect([petSoul.visible, petSoul.rewardGroup.visible]).toEqual([true, true]);
  const { x, y } = petSoul;
  await playing.pass(1);
  expect([petSoul.x, petSoul.y]).not.toEqual([x, y]);
});

test('the gift of a soul has a red dot, and so has the arrow that leads to it, until the gift is claimed', async () => {
  const { land, leftBtn, petSoul } = panel();
  const { RedManager: dots, PetSoulModel: souls } = GameModules;
  // The arrow would also show the news of other places.
  const isRed = dots.getKeyRedStatu.bind(dots);
  // The real function was bound before this spy replaces it, so the mock can call it without
  // calling itself.
  const only = vi.spyOn(dots, 'getKeyRedStatu');
  only.mockImplementation((tree, node) => node === 'petSoulGift' && isRed(tree, node));
  const shown = async () => {
    // At this end of the picture leftBtn is visible, as the swipe test shows.
    land.x = -568;
    await playing.pass(1.5);
    return [petSoul.rewardIcon, leftBtn].map((part) => !!part.getChildByName('redPoint')?.visible);
  };
  expect(await shown()).toEqual([true, true]);
  tap(petSoul);
  await playing.pass(1);
  expect(souls.getDailyReward()).toBe(1);
  expect(await shown()).toEqual([false, false]);
  only.mockRestore();
});
