/*
 * Checks the chances and the way of the light by repeated sampling, then plays the event with real
 * taps and requests against a sandbox server. Setup gives one player the level, pearls and coins
 * that the tests spend, so they compare counts before and after instead of fixed totals. The last
 * test ends the event, so nothing that needs it running can follow.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { layBoard, openShell } from '../../../sandbox/activity/kinds/hunt';
import { ownTest, type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { GetRewardView } from '../../ui/popups';
import { tap } from '../../ui/testStage';
import { openWindow } from '../../ui/windows';
import { ActivityTreasureHuntData } from './ActivityTreasureHuntData';
import { drawWaits } from './dots';
import { lightWay } from './lightWay';
import { COIN, CORAL, type HuntRow, PEARL } from './rows';
import { boxOf, poolsOf, refreshCost } from './rules';
import { TreasureHuntExchangeView } from './shops';
import { TreasureHuntMainView } from './TreasureHuntMainView';

const EVENT = 4101;
const DAY = 86_400_000;
let playing: Playing;
const data = (): ActivityTreasureHuntData => ActivityTreasureHuntData.getActivityData()!;
const row = (): HuntRow => data().getConfig()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
const view = (): TreasureHuntMainView | undefined => GameModules.ViewManager.getView(TreasureHuntMainView);
const closeRewards = (): void => GameModules.ViewManager.getView(GetRewardView)?.CloseSelf();
const open = async (): Promise<void> => {
  openWindow('TreasureHuntMainView');
  await playing.pass(1);
};

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 20');
  await playing.gm(`event ${EVENT} on 5`);
  await playing.gm(`give ${PEARL} 40`);
  await playing.gm(`give ${COIN} 50000`);
  await playing.pass(2);
});
// Trouble set by one test would otherwise stay for the next, also if that test fails halfway.
beforeEach(() => {
  playing.server.trouble = {};
});

test('shells follow the chances shown to the player', () => {
  const pools = poolsOf(row());
  expect(pools.reduce((sum, { weight }) => sum + weight, 0)).toBe(10_000);
  const board = layBoard(Math.random, row());
  const rolls = 100_000;
  const found = new Map<number, number>();
  for (let i = 0; i < rolls; i++) {
    const slot = openShell(Math.random, row(), board);
    found.set(slot, (found.get(slot) ?? 0) + 1);
  }
  for (const { pool, weight, count: shells } of pools) {
    // Joins content and position into the number that `boxOf` takes: content 3 in slot 7 gives
    // 307.
    const slots = [...board.keys()].filter((slot) => boxOf(row(), 100 * board[slot] + slot).poolIndex === pool);
    expect(slots.length).toBe(shells);
    // The shells of a pool share its weight equally: a weight of 2000 on 4 shells makes 0.05 for
    // each.
    const chance = weight / 10_000 / shells;
    // Allows five standard deviations, so random rolls almost never fail by chance. For a chance
    // of 0.1, sqrt(0.1 * 0.9 / 100000) is about 0.00095, and the share may differ by about 0.0047.
    const most = 5 * Math.sqrt((chance * (1 - chance)) / rolls);
    for (const slot of slots) expect(Math.abs((found.get(slot) ?? 0) / rolls - chance), `${pool}`).toBeLessThan(most);
  }
});

test('the running light stops at the prize and is skipped on a small board', () => {
  const cells = Array.from({ length: 16 }, (_, i) => i);
  // The way depends on chance, so its end and the limits of its length are checked many times.
  for (let i = 0; i < 50; i++) {
    const way = lightWay(cells, 5);
    expect([way.at(-1), way.length >= 8, way.length <= 32]).toEqual([[5, 380], true, true]);
  }
  // A fixed random value makes the result for the small board repeatable.
  vi.spyOn(Math, 'random').mockReturnValueOnce(0);
  expect(lightWay([1, 2, 3], 2)).toEqual([]);
});

test('the first board of a day is free, and each further one costs more up to a limit', async () => {
  // The argument is the number of changes already made today. After 4 changes the price has
  // reached its limit, so 9 gives the same 5000.
  const steps = [0, 1, 4, 9].map((times) => refreshCost(row(), times)?.count);
  expect(steps).toEqual([undefined, 1000, 5000, 5000]);
  const coins = count(COIN);
  // A set ignores a board it already contains, so a size of 3 shows that both changes brought a
  // new one.
  const boards = new Set([data().recordList.join()]);
  for (let i = 0; i < 2; i++) {
    GameModules.ActivityModel.sendActivityOperate(EVENT, ActivityTreasureHuntData.MODULE_REFRESH, 0, 0);
    await playing.pass(0.5);
    boards.add(data().recordList.join());
  }
  // Two changes cost 1000 in total because the first was free.
  expect([boards.size, coins - count(COIN), data().score]).toEqual([3, 1000, 2]);
  // The next day starts the count again, so a change is free once more.
  playing.server.advance(DAY);
  await playing.pass(2);
  expect(data().refreshCost).toBeUndefined();
});

ownTest('a tap opens one shell, and the next is possible after the reward window closes', async () => {
  expect(drawWaits()).toBe(true);
  await open();
  expect(drawWaits(), 'the red dot disappears after a visit').toBe(false);
  const pearls = count(PEARL);
  const told = vi.spyOn(GetRewardView, 'Open');
  tap(view()!.confirmGroup);
  // The second tap comes before the first is answered and must not cost another pearl.
  tap(view()!.confirmGroup);
  await playing.pass(1);
  // The pearl is already paid, but the rewards wait for the animation.
  expect([pearls - count(PEARL), told.mock.calls.length]).toEqual([1, 0]);
  await playing.pass(8);
  expect(told).toHaveBeenCalledTimes(1);
  tap(view()!.confirmGroup);
  await playing.pass(0.5);
  // The lock ends only after the reward window closes, so this tap is ignored.
  expect(pearls - count(PEARL), 'the next shell cannot be opened before the reward window is closed').toBe(1);
  closeRewards();
  await playing.pass(2);
  data().setMultipleSummon(true);
  tap(view()!.confirmGroup);
  await playing.pass(0.5);
  // Several shells at once cost 5 pearls, in addition to the 1 paid before.
  expect(pearls - count(PEARL)).toBe(6);
  // Closes the window in the middle of the animation, while the rewards have not been shown yet.
  view()!.CloseSelf();
  await playing.pass(0.5);
  expect(told, 'closing the window shows the reward immediately').toHaveBeenCalledTimes(2);
  closeRewards();
  data().setMultipleSummon(false);
});

test('a refused or unanswered request costs nothing and allows the next tap', async () => {
  await playing.pass(1);
  await open();
  const pearls = count(PEARL);
  for (const trouble of ['refused', 'silent'] as const) {
    playing.server.trouble = { activityOperate: trouble };
    tap(view()!.confirmGroup);
    // Long enough for the unanswered request to be given up; until then the next tap would not go
    // through.
    await playing.pass(16);
  }
  expect(pearls - count(PEARL)).toBe(0);
  playing.server.trouble = {};
  tap(view()!.confirmGroup);
  await playing.pass(0.5);
  expect(pearls - count(PEARL)).toBe(1);
  // Closing during the animation shows the rewards at once, so they can be closed here and do not
  // remain for the next test.
  view()!.CloseSelf();
  await playing.pass(0.5);
  closeRewards();
});

test('after the end finished tasks are rewarded by letter, and the market stays open for one more day', async () => {
  await playing.gm('give 4 100');
  await playing.gm(`give ${CORAL} 30`);
  for (let i = 0; i < 50; i++) {
    GameModules.BoxLayerModel.sendOpenBox(1);
    await playing.pass(0.4);
  }
  playing.server.step(playing.me.id, ({ player }) => {
    for (const task of Object.values(player.tasks).flat()) if (task.id === 4_101_004) task.status = 20;
  });
  await playing.pass(1);
  // Letters from before the end are skipped below, so the pearls must come from one sent because
  // of it.
  const letters = playing.me.mail.letters.length;
  await playing.gm(`event ${EVENT} off`);
  await playing.pass(2);
  expect(playing.me.mail.letters.slice(letters).flatMap(({ rewardData }) => rewardData)).toContainEqual({
    id: PEARL,
    count: 6,
  });
  const pearls = count(PEARL);
  // The draw must be refused and the purchase must work. If the draw went through, it would cost a
  // pearl and the gain would not be 1.
  GameModules.ActivityModel.sendActivityOperate(EVENT, ActivityTreasureHuntData.MODULE_DRAW, 0, 0);
  GameModules.ShopModel.sendBuyItem(11_041_112);
  await playing.pass(1);
  expect([count(PEARL) - pearls, TreasureHuntMainView.openCheck(false)]).toEqual([1, false]);
  // The exchange still opens when it is given an end one day after that of the event.
  expect(openWindow('TreasureHuntExchangeView', data().endTime + DAY)).toBe(true);
  await playing.pass(0.5);
  expect(GameModules.ViewManager.getView(TreasureHuntExchangeView)?.list.numElements).toBe(3);
});
