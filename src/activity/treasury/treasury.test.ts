/*
 * Plays the treasury against the sandbox server, mostly by tapping in the real window. All tests
 * share one player and one event, and they depend on their order: opened doors and keys carry
 * over, so later tests compare with values read at their start. Tests that open the reward window
 * close it and wait until the door is shut, since the next tap would otherwise be ignored. The
 * last two tests close the panel and end the event, so tests that need either belong before them.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { treasury } from '../../../sandbox/activity/kinds/treasury';
import { runById } from '../../../sandbox/activity/runs';
import { evenChance } from '../../../sandbox/chance';
import type { Context } from '../../../sandbox/core/Context';
import { give, type Stack } from '../../../sandbox/items/counts';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { WarnWin } from '../../ui/popups/warn/WarnWin';
import { tap } from '../../ui/testStage';
import { ActivityKingTreasuryData } from './ActivityKingTreasuryData';
import { KingTreasuryIconRule } from './feature';
import { KingTreasuryPanel } from './KingTreasuryPanel';
import { KingTreasuryRewardView } from './KingTreasuryRewardView';
import { OPEN, Payment, tiersOf } from './rules';

const DAY = 86_400_000;
const [EVENT, KEY] = [1601, 160_001];
let playing: Playing;
const data = (): ActivityKingTreasuryData => ActivityKingTreasuryData.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
/**
 * Gives items on the server, then lets time pass so that the client's count can follow.
 */
const own = async (id: number, amount: number): Promise<void> => {
  playing.server.step(playing.me.id, (context) => give(context, [{ id, count: amount }]));
  await playing.pass(0.4);
};
const panel = (): KingTreasuryPanel => GameModules.ViewManager.getView(KingTreasuryPanel)!;
const result = (): KingTreasuryRewardView | undefined =>
  GameModules.ViewManager.isShow(KingTreasuryRewardView)
    ? GameModules.ViewManager.getView(KingTreasuryRewardView)
    : undefined;

/** Taps outside the reward window to close it. */
const leave = (): void => tap(result()!.bg, { x: 30, y: 400 });

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 20');
  await playing.gm(`event ${EVENT} on 5`);
  await playing.pass(2);
  // Windows left from the start would get in the way of the taps on the doors.
  GameModules.ViewManager.closeAll();
  GetRewardView.viewStack = [];
  GameModules.ViewManager.open(KingTreasuryPanel);
  await playing.pass(1);
});
beforeEach(() => {
  // Trouble set by one test must not reach the next, even if that test fails halfway.
  playing.server.trouble = {};
});

test('doors follow the chances shown to the player, and limited extras do not exceed their number', () => {
  // Inherits everything from the real context but replaces `push`, so that the many rolls send
  // nothing to the client.
  const context: Context = Object.assign(Object.create(playing.context()), { push() {} });
  const before = { ...context.player.items };
  const run = runById(context, EVENT)!;
  const kept = structuredClone(run.progress);
  const row = data().getConfig()!;
  const tiers = tiersOf(row);
  // Compares the count as well as the id, since one item may occur in several tiers with different
  // amounts.
  const tierOf = ({ id, count: many }: Stack): number =>
    tiers.findIndex(({ reward }) => reward.some((one) => one.id === id && one.count === many));
  const rolls = 20_000;
  const won = tiers.map(() => 0);
  for (let i = 0; i < rolls; i += 10) {
    context.player.items = { [KEY]: 10 };
    Object.assign(context, { random: evenChance(i) });
    // Resetting the opened doors keeps their maximum from stopping the rolls. `records` is not
    // reset, so the extras run into their limits.
    run.progress.record = 0;
    // Keys come from the extras and belong to no tier, so they are not counted.
    for (const one of treasury.operate![OPEN](run, 10, Payment.Keys)!) if (one.id !== KEY) won[tierOf(one)]++;
  }
  expect(run.progress.records).toEqual({ 1: 10, 2: 3, 3: 1 });
  context.player.items = before;
  // The next test expects exactly 1 opened door after its first tap, so the old progress must be
  // back.
  Object.assign(run.progress, kept);
  // Two digits allow a difference below 0.005: a weight of 2500 accepts shares between 0.245 and
  // 0.255.
  for (const [i, { weight }] of tiers.entries()) expect(won[i] / rolls).toBeCloseTo(weight / 10_000, 2);
});

test('a key opens one door, which closes again with the reward window', async () => {
  await own(KEY, 3);
  tap(panel().doorGr2);
  // Ignored, because the first door is already taken; the count below therefore rises by one only.
  tap(panel().doorGr1);
  await playing.pass(4);
  // Three keys minus one leaves at least 2; there may be more, since keys can be among the
  // rewards.
  expect([data().curValue, count(KEY) >= 2, !!result()]).toEqual([1, true, true]);
  leave();
  tap(panel().doorGr1);
  await playing.pass(2);
  expect(data().curValue, 'the other door must close first').toBe(1);
  tap(panel().doorGr1);
  await playing.pass(4);
  expect([data().curValue, !!result()]).toEqual([2, true]);
  leave();
  await playing.pass(2);
});

test('a refusal or a missing answer leaves the doors closed', async () => {
  await own(KEY, 2);
  const { curValue } = data();
  for (const way of ['refused', 'silent'] as const) {
    playing.server.trouble = { activityOperate: way };
    tap(panel().doorGr1);
    // Long enough for the request without an answer to fail too, which frees the door for the next
    // tap.
    await playing.pass(17);
  }
  playing.server.trouble = {};
  tap(panel().doorGr1);
  await playing.pass(4);
  expect(data().curValue).toBe(curValue + 1);
  leave();
  await playing.pass(2);
});

test('missing keys are paid with jade after a confirmation, and special rewards are listed first', async () => {
  await own(Item.Jade, 5000);
  const { curValue } = data();
  const jade = count(Item.Jade);
  const shown = vi.spyOn(GameModules.ViewManager, 'open');
  panel().tenBox.selected = true;
  tap(panel().doorGr3);
  await playing.pass(0.5);
  expect(data().curValue).toBe(curValue);
  tap(GameModules.ViewManager.getView(WarnWin)!.sureBtn);
  await playing.pass(5);
  // `>=` because the rewards may contain jade themselves.
  expect([data().curValue - curValue, count(Item.Jade) >= jade - 1200, !!result()]).toEqual([10, true, true]);
  const won = shown.mock.calls.find(([type]) => type === (KingTreasuryRewardView as never))![1] as {
    isSpec: boolean;
  }[];
  // Ten doors give ten rewards, and extras can add to them.
  expect(won.length).toBeGreaterThanOrEqual(10);
  expect(won.map(({ isSpec }) => isSpec)).toEqual(
    won.map(({ isSpec }) => isSpec).sort((a, b) => Number(b) - Number(a)),
  );
  shown.mockRestore();
  leave();
  await playing.pass(2);
  panel().tenBox.selected = false;
});

test('a player who leaves while a door opens still sees his rewards', async () => {
  await own(KEY, 1);
  const told = vi.spyOn(GetRewardView, 'OpenWithItemIconDatas').mockImplementation(() => {});
  // This animation never ends, so the rewards are still waiting when the panel closes.
  const opening = { waitPlayEnd: () => new Promise(() => {}) };
  vi.spyOn(panel().doorSp1, 'setAnimation').mockReturnValue(opening as never);
  tap(panel().doorGr1);
  await playing.pass(1);
  GameModules.ViewManager.close(panel());
  await playing.pass(3);
  // Closing also passes on an empty list when nothing waits, so only calls with rewards count.
  expect([told.mock.calls.filter(([won]) => won.length).length, !!result()]).toEqual([1, false]);
  told.mockRestore();
});

test('an empty treasury and a finished event open no doors and keep the keys', async () => {
  await own(KEY, 20);
  const keys = count(KEY);
  playing.server.step(playing.me.id, (context) => {
    runById(context, EVENT)!.progress.record = 295;
  });
  // Sends the request without the window, so that the refusal must come from the server and not
  // from the checks in `knock`.
  const ask = (times: number) => {
    let isDone = false;
    GameModules.ActivityModel.sendActivityOperate(EVENT, OPEN, times, Payment.Keys, () => {
      isDone = true;
    });
    return playing.pass(0.5).then(() => isDone);
  };
  expect([await ask(10), await ask(3), count(KEY)]).toEqual([false, false, keys]);
  playing.server.advance(5 * DAY);
  await playing.pass(2);
  expect([await ask(1), count(KEY), KingTreasuryIconRule.checkShowIcon()]).toEqual([false, keys, false]);
  await playing.gm(`event ${EVENT} on 5`);
  await playing.pass(2.5);
  // The event that is started again begins with no opened doors and no extras won.
  expect([data().curValue, data().extraValue]).toEqual([0, {}]);
});
