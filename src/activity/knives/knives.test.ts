/*
 * Plays the knife event against a simulated server and compares client data, windows and item
 * counts with the expected results; a few tests check the pure rules without it. One session is
 * started for the whole suite, and the tests share its board, knives and clock. They therefore
 * depend on their order: targets hit in one test are still missing in the next, and advanced days
 * stay advanced. `luck` is the random source of the server, so a test sets it before a throw to
 * choose the outcome.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { eventFinds } from '../../../sandbox/activity';
import { knives } from '../../../sandbox/activity/kinds/knives';
import { runById } from '../../../sandbox/activity/runs';
import { evenChance } from '../../../sandbox/chance';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import type { Image } from '../../engine';
import { GetRewardView } from '../../ui/popups';
import { WarnWin } from '../../ui/popups/warn/WarnWin';
import { tap } from '../../ui/testStage';
import { isOpen } from '../../ui/windows';
import { ActivityKnifeRewardData } from './ActivityKnifeRewardData';
import { KnifeRewardMainPanel } from './KnifeRewardMainPanel';
import { KnifeRewardShopPanel } from './KnifeRewardShopPanel';
import { KnifeGetSpRewardPanel } from './pool';
import { KNIFE, type LevelRow, LevelType, PLAQUE, Step } from './rows';
import { after, blocksOf, falling, isOn, onTurning, standing } from './rules';

const [DAY, EVENT] = [86_400_000, 2701];
/** Random value of the server: below 1/7 a throw hits the boss, and near 0 it wins the pool. */
let luck = 0.99;
let playing: Playing;
const data = (): ActivityKnifeRewardData => ActivityKnifeRewardData.getData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
/**
 * Current level and hit targets as one pair, so [1, [3]] means level 1 with target 3 gone.
 */
const board = () => [data().getLevel(true), [...data().getHitIndexes(true)]];
const open = (): KnifeRewardMainPanel => GameModules.ViewManager.open(KnifeRewardMainPanel)!;

beforeAll(async () => {
  playing = await startPlaying({ random: () => luck });
  await playing.gm('level 20');
  await playing.gm(`event ${EVENT} on 3`);
  await playing.gm(`give ${KNIFE} 40`);
  await playing.pass(2);
});
// Resets luck, server trouble and windows, but not the board or the items, which carry over to the
// next test.
beforeEach(() => {
  luck = 0.99;
  playing.server.trouble = {};
  GameModules.ViewManager.closeAll();
  GetRewardView.viewStack = [];
});

test('a hit on the boss takes all remaining targets; the last target ends the level', () => {
  const seven = LevelType.Seven;
  const hit = { passed: 3, hits: [2, 5], slot: 0, isBoss: true };
  // With 2 and 5 already hit, 0, 1, 3, 4 and 6 are standing. Target 0 is the one being hit, so the
  // other four fall with it.
  expect(falling(seven, hit)).toEqual([1, 3, 4, 6]);
  expect(after(seven, hit)).toEqual({ passed: 4, hits: [] });
  expect(after(seven, { ...hit, isBoss: false })).toEqual({ passed: 3, hits: [2, 5, 0] });
  // Slot 6 is the seventh hit. Nothing is left standing, so the level is passed even without the
  // boss.
  expect(after(seven, { passed: 0, hits: [0, 1, 2, 3, 4, 5], slot: 6, isBoss: false }).passed).toBe(1);
  expect([standing(LevelType.Great, []), after(LevelType.Great, { ...hit, hits: [], isBoss: false }).passed]).toEqual([
    [0],
    4,
  ]);
});

test('levels are listed in blocks, starting with the best rewards', () => {
  const levels = Array.from({ length: 10 }, (_, i): LevelRow => {
    const rewards = [1, 2].map((id) => ({ id, count: i + 1 }));
    return { index: i + 1, type: LevelType.Seven, rewards };
  });
  // Ten levels in blocks of four give ceil(10 / 4) = 3 blocks, and the last one holds just levels
  // 9 and 10.
  const blocks = blocksOf(levels, 4);
  expect(blocks.map(({ startLv, endLv }) => [startLv, endLv])).toEqual([
    [1, 4],
    [5, 8],
    [9, 10],
  ]);
  // The rewards of level 4 come first in their own order, followed by those of level 1 reversed.
  expect(blocks[0].rewards.map(({ id, count }) => [id, count])).toEqual([
    [1, 4],
    [2, 4],
    [2, 1],
    [1, 1],
  ]);
  expect(blocksOf(levels, 9)[1].rewards, 'the rewards of a single level are listed once').toHaveLength(2);
});

test('a tap outside the round target does not throw', () => {
  // The squares decide: 60² + 58² = 6964 is within 84² = 7056, while 60² + 60² = 7200 is outside.
  expect([isOn({ x: 60, y: 58 }, 84), isOn({ x: 60, y: 60 }, 84)]).toEqual([true, false]);
  // The point is turned back by the rotation of the target: (10, 0) at 90 degrees becomes (0,
  // -10), apart from rounding.
  const { x, y } = onTurning({ x: 10, y: 0 }, 90);
  expect([x, y]).toEqual([expect.closeTo(0), expect.closeTo(-10)]);
});

test('a knife sticks where it hit and turns with its target', async () => {
  const window = open();
  await playing.pass(1);
  const wood = window.woodItem_4;
  // The point (30, -40) is 50 px from the centre, the distance that the checks below expect the
  // knife to keep.
  const aim = wood.localToGlobal(30, -40);
  const before = count(KNIFE);
  playing.stage.touches.begin(1, aim.x, aim.y);
  playing.stage.touches.end(1, aim.x, aim.y);
  await playing.pass(0.1, 30);
  /** Position of the knife relative to the target's centre, which moves slightly when hit. */
  const place = (): [number, number] | undefined => {
    const [knife] = wood.stuckGr.children as Image[];
    if (!knife) return undefined;
    const global = wood.stuckGr.localToGlobal(knife.x, knife.y);
    const { x, y } = wood.shakeGr.globalToLocal(global.x, global.y);
    return [x, y];
  };
  // Small steps catch the knife soon after it sticks, before the target has turned far from the
  // tapped point.
  while (!place()) await playing.pass(0.05, 60);
  const [x, y] = place()!;
  // The target has turned for a few frames.
  expect([Math.abs(x - 30) < 4, Math.abs(y + 40) < 4, Math.hypot(x, y)]).toEqual([true, true, expect.closeTo(50)]);
  await playing.pass(0.2, 60);
  const [later, lower] = place()!;
  // Turning changes x but not the distance from the centre, so the knife moves with the target
  // instead of sliding on it.
  expect([Math.abs(later - x) > 4, Math.hypot(later, lower)]).toEqual([true, expect.closeTo(50)]);
  await playing.pass(2);
  // `woodItem_4` is slot 3, because slots count from 0. This hit stays on the board for the
  // following tests.
  expect([board(), before - count(KNIFE), wood.visible]).toEqual([[1, [3]], 1, false]);
  expect(GameModules.ViewManager.isShow(GetRewardView)).toBe(true);
});

test('one knife flies at a time; a refused or unanswered throw allows the next one', async () => {
  const window = open();
  await playing.pass(1);
  for (const trouble of ['refused', 'silent'] as const) {
    playing.server.trouble.activityOperate = trouble;
    const before = [...board(), count(KNIFE)];
    tap(window.woodItem_1.touchGr);
    // The second tap comes while the first knife is in flight and must not lead to another throw.
    tap(window.woodItem_2.touchGr);
    expect(window.globalMask.visible).toBe(true);
    // Long enough for the unanswered request to be given up as well, after which the mask is gone
    // and neither board nor knives have changed.
    await playing.pass(16);
    expect([window.globalMask.visible, ...board(), count(KNIFE)]).toEqual([false, ...before]);
  }
  playing.server.trouble = {};
  data().sendHitWood(0);
  expect(data().sendHitWood(1), 'the first knife is still in the air').toBe(false);
  await playing.pass(2);
  // Slot 3 comes from the previous test and slot 0 from the throw above; the rejected throw at
  // slot 1 left no trace.
  expect(board()).toEqual([1, [3, 0]]);
});

test('a hit on the boss ends the level and gives all its remaining rewards', async () => {
  const coins = count(Item.Gold);
  // 0.1 is below 1/7, so this throw finds the boss.
  luck = 0.1;
  open();
  await playing.pass(1);
  data().sendHitWood(5);
  await playing.pass(1);
  // Slots 3 and 0 were hit in earlier tests, so 7 - 2 = 5 targets are left: the one hit and the
  // four that fall with it.
  expect(data().getShowRewards()).toHaveLength(5);
  await playing.pass(3);
  expect([board(), data().checkEnterNextLevel()]).toEqual([[2, []], true]);
  expect(count(Item.Gold) - coins).toBeGreaterThan(0);
});

test('closing the window during a throw still shows its rewards, once', async () => {
  const window = open();
  await playing.pass(1);
  tap(window.woodItem_1.touchGr);
  await playing.pass(0.5);
  GameModules.ViewManager.close(window);
  await playing.pass(0.5);
  // One reward popup is open and `takeRewards` has nothing left, so the same rewards cannot be
  // shown a second time.
  expect([GetRewardView.viewStack.length, data().takeRewards()]).toEqual([1, []]);
});

test('automatic throwing continues until the knives are used up, and then shows all rewards together', async () => {
  // Giving the difference, which may be negative, leaves exactly 3 knives.
  await playing.gm(`give ${KNIFE} ${3 - count(KNIFE)}`);
  const shown = vi.spyOn(GetRewardView, 'OpenWithItems');
  // Sizes of the reward popups so far. Calls with an empty list are left out because they show no
  // rewards.
  const told = (): number[] => shown.mock.calls.map(([items]) => items.length).filter((length) => length);
  const window = open();
  await playing.pass(1);
  tap(window.autoCheck);
  await playing.pass(0.5);
  // Ticking the box asks for confirmation first; throwing starts after this tap.
  tap(GameModules.ViewManager.getView(WarnWin)!.sureBtn);
  await playing.pass(1.5);
  expect([window.strip.visible, told()]).toEqual([true, []]);
  await playing.pass(6);
  expect([count(KNIFE), window.autoCheck.selected, window.strip.visible]).toEqual([0, false, false]);
  // One popup with three items, not three popups with one item each.
  expect(told()).toEqual([3]);
  shown.mockRestore();
  await playing.gm(`give ${KNIFE} 20`);
});

test('the winner of the pool gets all of it, and the pool is reset', async () => {
  open();
  await playing.pass(1);
  const [pool, jade] = [data().getDrawPool(), count(Item.Jade)];
  // Prevent other players from throwing at this time.
  playing.server.step(playing.me.id, ({ world, now }) => {
    world.knifePools![EVENT].at = now;
  });
  luck = 0;
  // A large target has just slot 0. On a level with seven targets, slot 6 has not been hit by the
  // tests so far.
  data().sendHitWood(data().getLevelType(true) === LevelType.Great ? 0 : 6);
  await playing.pass(5);
  expect([count(Item.Jade) - jade, GameModules.ViewManager.isShow(KnifeGetSpRewardPanel)]).toEqual([pool, true]);
  expect([data().getDrawPool(), data().getDrawWinnerList()[0]]).toEqual([305, expect.stringContaining(String(pool))]);
  luck = 0.99;
  // Asks the server for the pool again, so that the value calculated by the client is compared
  // with the server's own.
  data().sendGetDrawInfo();
  await playing.pass(0.5);
  expect(data().getDrawPool(), 'client and server calculate the same value').toBe(305);
});

test('the boss hides behind each remaining target with the same probability', () => {
  const run = runById(playing.context(), EVENT)!;
  const rolls = 1000;
  // The loop overwrites the progress of the shared run, so a copy is kept and put back afterwards.
  const before = { ...run.progress };
  let found = 0;
  // The derived context swallows pushes and takes its own random source, leaving the real context
  // unchanged. Player and progress are still the shared objects, which is why the results can be
  // read from `run`.
  const random = { ...run, context: Object.assign(Object.create(run.context), { push() {} }) };
  for (let i = 0; i < rolls; i++) {
    Object.assign(run.progress, { score: 0, recordList: [1, 4], extra: { taken: [0, 1] } });
    run.context.player.items[KNIFE] = 1;
    random.context.random = evenChance(i);
    knives.operate![Step.Throw](random, 0, 0);
    // The score starts at 0 in each round and rises to 1 only if the boss was hit, so the sum
    // counts the hits.
    found += run.progress.score;
  }
  Object.assign(run.progress, before);
  run.context.player.items[KNIFE] = 20;
  // Two of seven targets are gone, which leaves a chance of 1/5. Two digits of precision allow a
  // difference below 0.005, or 196 to 204 hits in 1000.
  expect(found / rolls).toBeCloseTo(1 / 5, 2);
});

test('the plus button sells knives, whether or not the event has a limit for them', () => {
  const offers = GameModules.Config.ActivityShopConfig![EVENT] as Record<number, unknown>;
  const kept = offers[KNIFE];
  // The second pass removes the shop row of the knife. The table is shared, so the row is put back
  // after the loop.
  for (const offer of [kept, undefined]) {
    offers[KNIFE] = offer;
    data().offer(KNIFE);
    expect(isOpen('CommonBuyItemPanel')).toBe(true);
    GameModules.ViewManager.closeAll();
  }
  offers[KNIFE] = kept;
});

test('boxes contain a limited number of knives per day', async () => {
  luck = 0;
  const find = (): number => eventFinds(playing.context(), 5).find(({ id }) => id === KNIFE)?.count ?? 0;
  // The finds add up to 8 for the day: 5, then the remaining 3, then none. The next day starts
  // again with 5.
  expect([find(), find(), find()]).toEqual([5, 3, 0]);
  playing.server.advance(DAY);
  await playing.pass(2);
  expect([data().getDropItemRecords(), find()]).toEqual([{}, 5]);
});

test('after the end throwing is refused, plaques can be spent for one more day, and the next event starts from 0', async () => {
  await playing.gm(`give ${PLAQUE} 100`);
  // The previous test has already advanced one day, so three days have now passed since the event
  // was switched on.
  playing.server.advance(2 * DAY);
  await playing.pass(2);
  expect([GameModules.ViewManager.open(KnifeRewardMainPanel), data().sendHitWood(0)]).toEqual([null, false]);
  const shop = GameModules.ViewManager.open(KnifeRewardShopPanel)!;
  expect([shop.countDownGroup.visible, shop.getShopCfgList().some(({ id }) => id === KNIFE)]).toEqual([true, false]);
  const [jade, plaques] = [count(Item.Jade), count(PLAQUE)];
  // The knife entry is no longer listed, and buying it directly must not cost any jade either.
  GameModules.ShopModel.sendBuyItem(KNIFE, 1);
  await playing.pass(0.5);
  expect(count(Item.Jade)).toBe(jade);
  GameModules.ShopModel.sendBuyItem(11_027_004, 1);
  await playing.pass(0.5);
  // The entry bought above gives 60 jade for 15 plaques.
  expect([count(Item.Jade) - jade, plaques - count(PLAQUE)]).toEqual([60, 15]);
  playing.server.advance(DAY);
  await playing.pass(2);
  await playing.gm(`event ${EVENT} on 7`);
  await playing.pass(2);
  expect([board(), data().getBuyRecordCount(11_027_004)]).toEqual([[1, []], 0]);
});
