/*
 * Checks the egg event from its rules up to its window: chances and prices as plain calculations,
 * the random draws of the simulated server against the displayed chances, and then the light,
 * touches and failures in play. The tests share one player and one running event, so their order
 * matters. Opened eggs, changed nests and spent items carry over from one test to the next, and
 * the last test ends the event.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { layNest, pickEgg } from '../../../sandbox/activity/kinds/eggs';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { GetRewardView, WarnWin } from '../../ui/popups';
import { tap } from '../../ui/testStage';
import { openWindow } from '../../ui/windows';
import { ActivitySmashEggsDate } from './ActivitySmashEggsDate';
import { nestWaits } from './dots';
import { COIN, HAMMER } from './rows';
import { isPet, RARE, sharesOf, smashCost } from './rules';
import type { SmashEggsSummonItem } from './SmashEggsSummonItem';
import { SmashEggsSummonView } from './SmashEggsSummonView';

const EVENT = 3801;
const DAY = 86_400_000;
let playing: Playing;
const data = (): ActivitySmashEggsDate => ActivitySmashEggsDate.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
const view = (): SmashEggsSummonView | undefined => GameModules.ViewManager.getView(SmashEggsSummonView);
/**
 * Sends a step straight to the server without the window and its questions. Module 0 opens an egg
 * and module 1 changes the nest.
 */
const ask = async (module: number): Promise<void> => {
  GameModules.ActivityModel.sendActivityOperate(EVENT, module, 0, 0);
  await playing.pass(0.5);
};
/**
 * Accepts the cost question if one is open; otherwise it only lets time pass.
 */
const confirm = async (): Promise<void> => {
  const question = GameModules.ViewManager.getView(WarnWin);
  if (question) tap(question.sureBtn);
  await playing.pass(0.4);
};

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 20');
  await playing.gm(`event ${EVENT} on 5`);
  await playing.gm(`give ${HAMMER} 60`);
  await playing.gm(`give ${COIN} 50000`);
  await playing.pass(2);
});
beforeEach(() => {
  // Failures set by one test must not reach the next, even if that test stops halfway.
  playing.server.trouble = {};
});

test('displayed chances add up to 100 %, and owned pets have none', () => {
  // In the first case the closed eggs weigh 2 + 2 + 1 + 1 = 6. Shares are rounded up, so 2/6
  // becomes 3334 and 1/6 becomes 1667, and the last egg gets the rest: 10000 - 3334 - 3334 - 1667
  // = 1665. Pet 1201 has no share.
  const cases: [weights: Record<number, number>, nest: number[], shares: (number | undefined)[]][] = [
    [{ 3: 2, 5: 1, 6: 1 }, [3, 3, 5, 1201, 6], [3334, 3334, 1667, undefined, 1665]],
    [{ 1: 1 }, [1, 1, 1], [3334, 3334, 3332]],
    [{ 1: 5, 2: 3, 3: 2, 4: 1 }, [1, 2, 3, 4], [4546, 2728, 1819, 907]],
    [{}, [1, 2], [undefined, undefined]],
  ];
  for (const [weights, nest, shares] of cases) {
    const found = sharesOf(weights, nest);
    expect(nest.map((_, i) => found.get(i))).toEqual(shares);
  }
});

test('the first egg can cost coins, the others cost hammers, and an empty nest costs nothing', () => {
  const base = data().base!;
  const costOf = (nest: number[], hasCoins: boolean) => smashCost(base, nest, () => hasCoins)?.id;
  // Coins count only for an untouched nest and a player who has enough. In the third nest pet
  // 25031 is an opened egg, so a hammer is needed despite the coins.
  expect([costOf([3, 3], true), costOf([3, 3], false), costOf([25_031, 3], true), costOf([25_031], true)]).toEqual([
    COIN,
    HAMMER,
    HAMMER,
    undefined,
  ]);
});

test('nests and eggs follow the chances shown to the player', () => {
  const base = data().base!;
  const rolls = 100_000;
  const near = (found: number, chance: number, of = rolls): void => {
    // Allows five standard deviations of a random share. For a chance of 0.18 and 10000 nests that
    // is about 0.019, so a correct draw almost never fails.
    const most = 5 * Math.sqrt((chance * (1 - chance)) / of);
    expect(Math.abs(found / of - chance)).toBeLessThan(most);
  };
  const nest = [3, 3, 5, 25_031, 7];
  const opened = Array.from({ length: rolls }, () => pickEgg(Math.random, base, nest));
  for (const [place, share] of sharesOf(base.drawWeight, nest))
    near(opened.filter((one) => one === place).length, share / 10_000);
  const nests = Array.from({ length: rolls / 10 }, () => layNest(Math.random, base, 1800));
  near(nests.filter((one) => one.includes(RARE)).length, 0.18, nests.length);
  // Rare eggs are left out, because the displayed rates divide only the lower qualities among
  // themselves.
  const ordinary = nests.flat().filter((quality) => quality < RARE);
  for (const [quality, rate] of Object.entries(base.showRate))
    near(ordinary.filter((one) => one === Number(quality)).length, rate / 10_000, ordinary.length);
});

test('the first new nest of a day is free, and each one raises the chance of a rare egg', async () => {
  const coins = count(COIN);
  await ask(1);
  await ask(1);
  // Two changes cost 2000 coins in total, since the first one is free, and `record` counts both.
  expect([coins - count(COIN), data().record]).toEqual([2000, 2]);
  // Only a rare egg resets the chance to its first level.
  expect(data().getNextRateShow() > 500).toBe(!data().checkRedHighEgg());
  // A new day sets the count back to 0, which makes the next nest free again.
  playing.server.advance(DAY);
  await playing.pass(2);
  expect(data().record).toBe(0);
});

test('the running light selects one egg, whose pet is given once', async () => {
  expect(nestWaits()).toBe(true);
  openWindow('SmashEggsSummonView');
  await playing.pass(1);
  expect(nestWaits(), 'the red dot disappears after a visit').toBe(false);
  // The spy counts how often the reward window opens and still lets it open.
  const told = vi.spyOn(GetRewardView, 'Open');
  const coins = count(COIN);
  const pets = playing.me.pets.pets.length;
  tap(view()!.summonBtn);
  await playing.pass(0.5);
  await confirm();
  // This second tap falls into the running animation and must not open or charge for another egg.
  tap(view()!.summonBtn);
  await playing.pass(1);
  // The coins are gone and the pet is owned already, but no reward may be shown before the light
  // stops.
  expect([coins - count(COIN), playing.me.pets.pets.length - pets, told.mock.calls.length]).toEqual([3000, 1, 0]);
  await playing.pass(14);
  expect([told.mock.calls.length, data().CurDrawCount]).toEqual([1, 1]);
  expect(
    view()!.poolGroup.children.filter((egg) => isPet((egg as never as { data: { id: number } }).data.id)).length,
  ).toBe(1);
  GameModules.ViewManager.getView(GetRewardView)?.CloseSelf();
  await playing.pass(1);
  // The update of the nest may arrive before the push that starts the light.
  const slot = data().recordList.findIndex(isPet);
  // Repeats the push for an egg that is already a pet. The window has to turn it back into an egg
  // and run the light again, so the second reward appears only after the animation.
  MessageCenter.ins().dispatchImmediate(MessageDef.ACTIVITY_SMASH_EGGS_SUMMON, slot, { pets: [] });
  await playing.pass(1);
  expect(told).toHaveBeenCalledTimes(1);
  await playing.pass(14);
  expect(told).toHaveBeenCalledTimes(2);
  const hammers = count(HAMMER);
  // Neither a refused request nor one without an answer may cost a hammer. The count is taken
  // before the loop, so after the successful attempt below it differs by exactly 1.
  for (const trouble of ['refused', 'silent'] as const) {
    playing.server.trouble = { activityOperate: trouble };
    tap(view()!.summonBtn);
    await playing.pass(0.5);
    await confirm();
    await playing.pass(16);
  }
  playing.server.trouble = {};
  tap(view()!.summonBtn);
  await playing.pass(0.5);
  await confirm();
  expect(hammers - count(HAMMER)).toBe(1);
  // The light is still running here, so the reward has to come from closing the window.
  view()!.CloseSelf();
  await playing.pass(0.5);
  expect(told, 'closing the window shows the reward immediately').toHaveBeenCalledTimes(3);
  GameModules.ViewManager.getView(GetRewardView)?.CloseSelf();
});

test('a touch on the upper half of an egg does not reach its neighbour', async () => {
  openWindow('SmashEggsSummonView');
  await playing.pass(1);
  const eggs = view()!.poolGroup.children as SmashEggsSummonItem[];
  const missed = eggs.filter((egg) => {
    // Takes a point in the upper half of each egg and asks the stage what a touch there would hit.
    // The egg passes if the hit object lies inside it.
    const { x, y } = egg.bodyGroup.localToGlobal(90, 60);
    return !egg.contains(playing.stage.touches.targetAt(x, y));
  });
  expect(missed.length).toBe(0);
});

test('after the last egg no more hammers are taken, and the end of the event keeps them', async () => {
  // The cost becomes undefined when all eggs are open, which ends the loop.
  while (data().smashCost) await ask(0);
  expect(data().recordList.every(isPet)).toBe(true);
  const hammers = count(HAMMER);
  // One more request for the fully opened nest must leave the hammers alone.
  await ask(0);
  expect(hammers - count(HAMMER)).toBe(0);
  await playing.gm(`event ${EVENT} off`);
  await playing.pass(2);
  // Ending the event keeps the hammers, but its window can no longer be opened.
  expect([count(HAMMER), SmashEggsSummonView.openCheck()]).toEqual([hammers, false]);
});
