/*
 * Checks the suit draw from the pure rules up to the windows, against a simulated server in the
 * same process. All tests share one player, whose items, draws and suits carry over, so their
 * order matters and amounts are mostly compared with a value read beforehand. After each request
 * the tests let game time pass before they look at the result.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { drawCard } from '../../../sandbox/activity/kinds/suitDraw';
import { runById, tell } from '../../../sandbox/activity/runs';
import { ownTest, type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { GetRewardView } from '../../ui/popups';
import { tap } from '../../ui/testStage';
import { ActivityFashionDrawData } from './ActivityFashionDrawData';
import { FashionDrawMainView } from './FashionDrawMainView';
import { FashionDrawSummonPanel } from './FashionDrawSummonPanel';
import { FashionDrawWishPanel } from './FashionDrawWishPanel';
import { THREAD, Times } from './rows';
import { convertedAt, ranksOf, scoreKey } from './rules';

const [EVENT, POOL] = [4001, 101];
const [MAN, WOMAN, PACK] = [28301, 28302, 11_040_003];
let playing: Playing;
/**
 * Fetched anew at each call, so that a test does not hold on to an outdated object.
 */
const data = (): ActivityFashionDrawData => ActivityFashionDrawData.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
/** Sets the number of draws. */
const drawn = async (draws: number): Promise<void> => {
  // Sets the total directly in the server's record instead of adding to it, and costs no threads.
  playing.server.step(playing.me.id, (context) => {
    const run = runById(context, EVENT)!;
    run.progress.records[scoreKey(POOL)] = draws;
    tell(run);
  });
  await playing.pass(0.4);
};

beforeAll(async () => {
  // A fixed random value makes the server's draws repeatable. Later tests depend on this, for
  // example on the first suit not being owned yet.
  playing = await startPlaying({ random: () => 0.5 });
  await playing.gm('level 20');
  await playing.gm(`event ${EVENT} on 10`);
  await playing.gm(`give ${THREAD} 100`);
  await playing.pass(2);
});
// Clears failures that a previous test provoked, even if it stopped halfway.
beforeEach(() => {
  playing.server.trouble = {};
});

test('duplicates are converted, also two equal costumes in one draw', () => {
  // Index 2 repeats the suit of index 0, and index 3 is already owned. The second silk at index 4
  // is a repetition too, but not wearable, so it stays.
  const rewards = [MAN, Item.Silk, MAN, WOMAN, Item.Silk].map((id) => ({ id, count: 1 }));
  expect(
    convertedAt(
      rewards,
      (id) => id !== Item.Silk,
      (id) => id === WOMAN,
    ),
  ).toEqual([2, 3]);
});

test('draws follow the chances shown to the player', () => {
  const pool = data().poolOf(POOL)!;
  const ranks = ranksOf(pool);
  expect(ranks.reduce((sum, { weight }) => sum + weight, 0)).toBe(10_000);
  const rolls = 100_000;
  const found = new Map<string, number>();
  for (let i = 0; i < rolls; i++) {
    // The key includes the count, so that the same item in different amounts is counted
    // separately.
    const { id, count } = drawCard(Math.random, pool);
    found.set(`${id}×${count}`, (found.get(`${id}×${count}`) ?? 0) + 1);
  }
  for (const { weight, rewards } of ranks)
    for (const { id, count } of rewards) {
      // The weight of a rank is shared equally by its rewards: a weight of 1000 with four rewards
      // gives 0.025 each.
      const chance = weight / 10_000 / rewards.length;
      // Allows five standard deviations, as the rolls are truly random and a tighter limit would
      // fail now and then. For a chance of 0.5 and 100,000 rolls this is about 0.008.
      const most = 5 * Math.sqrt((chance * (1 - chance)) / rolls);
      expect(Math.abs((found.get(`${id}×${count}`) ?? 0) / rolls - chance), `${id}`).toBeLessThan(most);
    }
});

test('the wished outfit comes when a draw hits the best rank', async () => {
  GameModules.ViewManager.open(FashionDrawMainView);
  await playing.pass(1);
  tap(GameModules.ViewManager.getView(FashionDrawMainView)!.wishBtn);
  await playing.pass(1);
  const wishes = GameModules.ViewManager.getView(FashionDrawWishPanel)!;
  tap(wishes.list.getElementAt(1)!);
  tap(wishes.sureBtn);
  await playing.pass(0.5);
  expect(data().wishOf(POOL)).toBe(WOMAN);
  const pool = data().poolOf(POOL)!;
  // Supplies exactly two zeros; a third call would get undefined, so this also limits how many
  // random numbers the draw may use.
  const first = [0, 0];
  expect(drawCard(() => first.pop()!, pool).id).toBe(MAN);
  // The same lowest roll hits the best rank again, but now the wish decides which suit comes.
  expect(drawCard(() => 0, pool, data().wishOf(POOL)).id).toBe(WOMAN);
  data().sendWish(POOL, Item.Jade);
  await playing.pass(0.5);
  expect(data().wishOf(POOL), 'only outfits can be wished for').toBe(WOMAN);
  GameModules.ViewManager.closeAllPopUp();
});

test('a double tap pays once; a refusal or a missing answer allows the next draw', async () => {
  const [before, draws] = [count(THREAD), data().getMaxScore(POOL)];
  // The second request is rejected on the client while the first is still unanswered.
  expect([data().sendDraw(POOL, Times.Once), data().sendDraw(POOL, Times.Many)]).toEqual([true, false]);
  await playing.pass(0.5);
  expect([before - count(THREAD), data().getMaxScore(POOL) - draws]).toEqual([1, 1]);
  for (const trouble of ['refused', 'silent'] as const) {
    playing.server.trouble = { activityOperate: trouble };
    let failures = 0;
    data().sendDraw(POOL, Times.Once, () => failures++);
    // Long enough for the request without an answer to be given up as well.
    await playing.pass(16);
    // The callback ran once, and the difference is still the one thread of the first draw, so the
    // failed requests cost nothing.
    expect([failures, before - count(THREAD)], trouble).toEqual([1, 1]);
  }
  playing.server.trouble = {};
  expect(data().sendDraw(POOL, Times.Many)).toBe(true);
  await playing.pass(0.5);
  // One single draw plus ten make eleven, for both threads and score.
  expect([before - count(THREAD), data().getMaxScore(POOL) - draws]).toEqual([11, 11]);
});

ownTest('the cards of a draw turn over, and a player who leaves earlier still sees his rewards', async () => {
  await playing.pass(4);
  const told = vi.spyOn(GetRewardView, 'OpenWithItems');
  const isTurning = (): boolean => FashionDrawSummonPanel.isAnimation;
  const panel = (): FashionDrawSummonPanel | undefined => GameModules.ViewManager.getView(FashionDrawSummonPanel);
  data().sendDraw(POOL, Times.Many);
  await playing.pass(0.5);
  expect([panel()?.cardGroup.numChildren, isTurning()]).toEqual([10, true]);
  const before = count(THREAD);
  // Tapped while the cards are turning, so `drawAgain` must refuse it.
  tap(panel()!.summonBtn0);
  await playing.pass(0.5);
  expect(count(THREAD), 'no draw during the animation').toBe(before);
  await playing.pass(4);
  // The animation ended by itself, so the separate reward window must not appear.
  expect([isTurning(), told.mock.calls.length]).toEqual([false, 0]);
  tap(panel()!.summonBtn0);
  await playing.pass(0.5);
  expect([panel()?.cardGroup.numChildren, isTurning(), before - count(THREAD)]).toEqual([1, true, 1]);
  // Closes the window in the middle of the animation, which makes `OnClose` present the rewards.
  panel()!.CloseSelf();
  await playing.pass(0.5);
  expect([isTurning(), told.mock.calls.length]).toEqual([false, 1]);

  data().sendDraw(POOL, Times.Many);
  await playing.pass(0.5);
  // The first tap opens all cards at once; the second follows so quickly that it must not close
  // the window.
  for (let i = 0; i < 2; i++) {
    tap(panel()!.bg, { x: 5, y: 5 });
    await playing.pass(0.1);
  }
  expect([isTurning(), !!panel()], 'a double tap shows all cards').toEqual([false, true]);
});

test('a number of draws guarantees a suit once, or silk if the player owns it', async () => {
  // One draw short of the suit. Collecting the boxes reached so far ensures that only the box at
  // 80 can be new afterwards.
  await drawn(79);
  data().sendBoxes(POOL);
  await playing.pass(0.5);
  const before = ActivityFashionDrawData.checkIsOwn(MAN);
  await drawn(80);
  // Boxes are sorted by score, so index 3 is the fourth one, at 80 draws.
  expect(data().isBoxWaiting(data().boxesOf(POOL)[3])).toBe(true);
  data().sendBoxes(POOL);
  await playing.pass(0.5);
  expect([before, ActivityFashionDrawData.checkIsOwn(MAN), data().checkIsRecord(POOL, 80)]).toEqual([
    false,
    true,
    true,
  ]);
  const silk = count(Item.Silk);
  playing.server.step(playing.me.id, (context) => {
    const run = runById(context, EVENT)!;
    // Grants the suit a second time; as the player owns it by now, 15 silk must arrive instead.
    tell(run, [{ id: MAN, count: 1 }]);
  });
  await playing.pass(0.5);
  expect(count(Item.Silk) - silk).toBe(15);
});

test('unopened boxes are sent by letter at the end, and a running payment is still delivered', async () => {
  await drawn(160);
  // Remembers the number of letters, so that only those sent after the end of the event are
  // compared.
  const letters = playing.me.mail.letters.length;
  await playing.gm(`event ${EVENT} off`);
  await playing.pass(2);
  // One letter is expected, containing the rewards of all unopened boxes up to 160 draws.
  expect(playing.me.mail.letters.slice(letters).map(({ rewardData }) => rewardData)).toEqual([
    [
      { id: Item.Silk, count: 8 },
      { id: 1, count: 300 },
      { id: WOMAN, count: 1 },
    ],
  ]);
  const threads = count(THREAD);
  // Buys the pack after the event has ended; its 8 threads must still arrive.
  await playing.gm(`rechargeself ${PACK}`);
  await playing.pass(0.5);
  expect(count(THREAD) - threads).toBe(8);
  expect(data().sendDraw(POOL, Times.Once), 'the threads are kept, but cannot be used after the event').toBe(false);
});
