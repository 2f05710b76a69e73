/*
 * Plays both alchemy events through their windows against a simulated server, from brewing to
 * opening chests and claiming score rewards. The tests share one session and build on each other:
 * embers, score and pill limits carry over, and the last test ends the events, so it has to stay
 * last. Where a test must prove that a result appeared exactly once, it spies on the function that
 * shows it. Such spies, and the changed server delay, are reset at the end of their test.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { Item } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import type { BaseView } from '../../../core/view/BaseView';
import type { ItemIcon } from '../../../ui/items/ItemIcon';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import type { MilestoneBox } from '../../../ui/progress/MilestoneBar';
import { tap } from '../../../ui/testStage';
import { AlchemyFormulaSelectPanel } from '../AlchemyFormulaSelectPanel';
import { AlchemyGetRewardView } from '../AlchemyGetRewardView';
import { AlchemyMainWin } from '../AlchemyMainWin';
import { EMBER, EXPERIENCE } from '../rules';
import { ActivityAlchemyData, ActivityNewAlchemyData } from './data';
import { AlchemyActivityNewPanel, AlchemyActivityPanel } from './pages';
import { AlchemyActivityDrawPanel, AlchemyActivityNewMainWin } from './windows';

const GRASS = 5081;
const IS_OVER = 30033519; // 活动已结束
/** With so many attempts, some succeed. */
const MANY = 9;
const held = (id: number): number => GameModules.ItemModel.GetItemCount(id);

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
  for (const line of ['level 40', 'event 3401 on 7', 'event 3701 on 7']) await playing.gm(line);
  for (const id of [GRASS, Item.Cinnabar]) await playing.gm(`give ${id} 5000`);
  await playing.pass(2);
});

/**
 * Closes everything first, so each test gets a newly opened page and no result view from the test
 * before.
 */
async function open<Page extends BaseView>(
  window: typeof AlchemyMainWin | typeof AlchemyActivityNewMainWin,
  page: abstract new () => Page,
): Promise<Page> {
  GameModules.ViewManager.closeAll();
  await playing.pass(1);
  const opened = GameModules.ViewManager.open(window, page as never)!;
  await playing.pass(1);
  return opened.commonWin.GetCurViewStackElement() as unknown as Page;
}
const result = () => GameModules.ViewManager.getView(AlchemyGetRewardView);

test('the festival limits the number of each pill, and takes no herbs beyond it', async () => {
  const page = await open(AlchemyMainWin, AlchemyActivityPanel);
  const data = ActivityAlchemyData.getActivityData()!;
  const [recipe] = data.getRecipes();
  const pill = recipe.qualityWeights[7]!.id;
  // More attempts than the limit allows, so that the limit ends the series and not the chosen
  // number.
  page.costs.numInput.nowNum = 99;
  const before = held(GRASS);
  tap(page.actionBtn);
  await playing.pass(3);
  const cap = data.getPillCap(pill);
  expect([data.getBuyRecordCount(pill), held(pill), page.limitTipLab.visible]).toEqual([cap, cap, true]);
  expect(result()!.successLab.text).toContain(String(cap));
  // The attempts are worked out from the herbs that are gone. Failed ones cost herbs too, so there
  // are at least as many as pills, but fewer than the 99 requested because the series ends at the
  // limit.
  const tries = (before - held(GRASS)) / recipe.consumes[0].count;
  expect(tries).toBeGreaterThanOrEqual(cap);
  expect(tries).toBeLessThan(99);
});

test('a missing answer leaves the cauldron unchanged and shows no old result', async () => {
  const page = await open(AlchemyActivityNewMainWin, AlchemyActivityNewPanel);
  tap(page.actionBtn);
  await playing.pass(3);
  const embers = held(EMBER);
  expect(embers).toBe(3);
  // The first result has to be gone, or the check below could not tell an old one from one that
  // wrongly appears without an answer.
  GameModules.ViewManager.close(AlchemyGetRewardView);
  playing.server.trouble = { activityOperate: 'silent' };
  tap(page.actionBtn);
  await playing.pass(17);
  expect([held(EMBER), !!result()]).toEqual([3, false]);
  playing.server.trouble = {};
  tap(page.actionBtn);
  await playing.pass(3);
  // Another 3 embers prove that the missing answer did not block the page.
  expect(held(EMBER)).toBe(6);
});

test('embers are not listed as results, but fly to their counter', async () => {
  const page = await open(AlchemyActivityNewMainWin, AlchemyActivityNewPanel);
  const before = held(EMBER);
  page.costs.numInput.nowNum = 50;
  tap(page.actionBtn);
  await playing.pass(3);
  // 3 embers for each of the 50 attempts, whether it succeeds or not.
  expect(held(EMBER)).toBe(before + 150);
  const shown = (result()!.itemList.children as ItemIcon[]).map(({ data }) => data.id);
  expect([shown.includes(EXPERIENCE), shown.includes(EMBER)]).toEqual([true, false]);
});

test('embers open chests, and points give each reward once', async () => {
  // Sets the number to exactly 230, whatever the tests before have left.
  await playing.gm(`give ${EMBER} ${230 - held(EMBER)}`);
  const page = await open(AlchemyActivityNewMainWin, AlchemyActivityDrawPanel);
  const data = ActivityNewAlchemyData.getActivityData()!;
  tap(page.tenDrawBtn);
  // The second tap must have no effect: ten chests cost 100 embers and add 100 points, so 130
  // remain and not 30.
  tap(page.tenDrawBtn);
  await playing.pass(2);
  expect([held(EMBER), data.score]).toEqual([130, 100]);
  // The result view has its own button for ten more, which works without going back to the page.
  tap(result()!.tenDrawBtn);
  await playing.pass(2);
  expect([held(EMBER), data.score]).toEqual([30, 200]);
  // At 200 points the first two boxes are reached, the second one just barely, and the other three
  // are not.
  expect(data.getScoreShowDataList().map(({ state }) => state)).toEqual([2, 2, 3, 3, 3]);
  const ask = (score: number) => GameModules.ActivityModel.sendActivityOperate(data.id, 0, score, 0);
  // Asks twice for 100, then for 400, which is above the score, and for 150. One claim is
  // recorded, so a repeated or invalid request adds nothing.
  for (const score of [100, 100, 400, 150]) ask(score);
  await playing.pass(2);
  expect(data.recordList).toEqual([100]);
});

test('the contents of chests are shown even if the player leaves at once', async () => {
  await playing.gm(`give ${EMBER} 10`);
  GameModules.ViewManager.closeAll();
  await playing.pass(1);
  const page = await open(AlchemyActivityNewMainWin, AlchemyActivityDrawPanel);
  expect(result()).toBeFalsy();
  tap(page.oneDrawBtn);
  await playing.pass(0.2);
  // The window closes shortly after the tap, and the contents must still appear without it.
  GameModules.ViewManager.close(AlchemyActivityNewMainWin);
  await playing.pass(0.2);
  expect(result()!.itemList.numChildren).toBe(1);
  const before = held(EMBER);
  tap(result()!.oneDrawBtn);
  await playing.pass(1);
  // One chest costs 10 embers and holds one item. The list has one entry again, so the new content
  // replaces the old.
  expect([before - held(EMBER), result()!.itemList.numChildren], 'the next chest can be opened there').toEqual([10, 1]);
});

test('the contents of all chests are shown if the player opens the next one before the lid is up', async () => {
  await playing.gm(`give ${EMBER} 20`);
  const page = await open(AlchemyActivityNewMainWin, AlchemyActivityDrawPanel);
  const shown = vi.spyOn(AlchemyGetRewardView, 'show');
  // The second tap comes 0.4 after the first, while its chest is still opening. Two calls are
  // expected, so neither content may replace the other.
  for (let i = 0; i < 2; i++) {
    tap(page.oneDrawBtn);
    await playing.pass(0.4);
  }
  await playing.pass(1);
  expect(shown).toHaveBeenCalledTimes(2);
  shown.mockRestore();
});

test('a score reward claimed while a chest is being opened is not shown as its content', async () => {
  await playing.gm(`give ${EMBER} 10`);
  const page = await open(AlchemyActivityNewMainWin, AlchemyActivityDrawPanel);
  // Contents of chests and ordinary rewards are shown by different views. Watching both reveals a
  // reward that ends up in the wrong one.
  const [chests, others] = [vi.spyOn(AlchemyGetRewardView, 'show'), vi.spyOn(GetRewardView, 'Open')];
  // The one for 200 points.
  tap(page.boxes.boxes.children[1]);
  // Follows the claim without a pause, so that both requests are under way together.
  tap(page.oneDrawBtn);
  await playing.pass(1);
  const { score, rewards } = (page.boxes.boxes.children[1] as MilestoneBox).data;
  expect([score, others.mock.calls]).toEqual([200, [[{ items: rewards }]]]);
  expect(chests).toHaveBeenCalledOnce();
  chests.mockRestore();
  others.mockRestore();
});

test('a player who leaves the cauldron during its animation sees the result, and can go on when he returns', async () => {
  const page = await open(AlchemyMainWin, AlchemyFormulaSelectPanel);
  const { commonWin } = GameModules.ViewManager.getView(AlchemyMainWin)!;
  const shown = vi.spyOn(AlchemyGetRewardView, 'show');
  // With 0 the player leaves before time has passed for an answer, with 0.5 later in the process.
  // Both must lead to one result and to enabled buttons on return.
  for (const after of [0, 0.5]) {
    tap(page.actionBtn);
    expect(page.actionBtn.enabled).toBe(false);
    await playing.pass(after);
    // Switches to another tab and back. The window stays open, so `page` is still the same object
    // when the buttons are checked.
    commonWin.SetTabIndex(1);
    await playing.pass(1);
    commonWin.SetTabIndex(0);
    await playing.pass(1);
    expect([page.actionBtn.enabled, page.runBtn.enabled]).toEqual([true, true]);
  }
  expect(shown).toHaveBeenCalledTimes(2);
  shown.mockRestore();
});

test('the result of an event appears even if the player leaves before the reply', async () => {
  const page = await open(AlchemyActivityNewMainWin, AlchemyActivityNewPanel);
  const shown = vi.spyOn(AlchemyGetRewardView, 'show');
  page.costs.numInput.nowNum = MANY;
  tap(page.actionBtn);
  // Closes the window without letting time pass, so the answer finds no open page.
  GameModules.ViewManager.close(AlchemyActivityNewMainWin);
  await playing.pass(1);
  expect(shown).toHaveBeenCalledOnce();
  shown.mockRestore();
});

test('the results of two events that arrive at the same time are both shown', async () => {
  const shown = vi.spyOn(AlchemyGetRewardView, 'show');
  const { server } = playing;
  const { delay } = server;
  for (const { id } of ActivityAlchemyData.getActivityData()!.getRecipes().at(-1)!.consumes)
    await playing.gm(`give ${id} 100`);
  // Has to outlast the time that `open` lets pass below. The second request then leaves before the
  // first answer is in, and both are pending together.
  server.delay = 2500;
  const chests = await open(AlchemyActivityNewMainWin, AlchemyActivityNewPanel);
  chests.costs.numInput.nowNum = MANY;
  tap(chests.actionBtn);
  const festival = await open(AlchemyMainWin, AlchemyActivityPanel);
  // The first recipe has reached its limit.
  tap(festival.pillList.children.at(-1)!);
  festival.costs.numInput.nowNum = MANY;
  tap(festival.actionBtn);
  await playing.pass(10);
  expect(shown).toHaveBeenCalledTimes(2);
  // The server is shared, so the usual delay must return for the next test.
  server.delay = delay;
  shown.mockRestore();
});

test('an open window notices the end of its event and takes no more herbs', async () => {
  const tips = vi.spyOn(GameModules.UserTips, 'showTipsByLangId').mockImplementation(() => {});
  const page = await open(AlchemyMainWin, AlchemyActivityPanel);
  // The other tests may have made all pills of the first and the last recipe.
  tap(page.pillList.children[1]);
  // Opened without closing the festival, so the end of the events meets both windows at once.
  const chests = GameModules.ViewManager.open(AlchemyActivityNewMainWin);
  await playing.pass(1);
  const before = held(GRASS);
  // Eight days in ms, which is beyond the 7 with which the events were started.
  playing.server.advance(8 * 86_400_000);
  await playing.pass(3);
  // The chest window closes itself with one tip, while the festival page stays open and can still
  // be tapped.
  expect([chests!.stage, tips.mock.calls]).toEqual([null, [[IS_OVER]]]);
  tap(page.actionBtn);
  await playing.pass(1);
  // The tap brings a second tip and no request, so the herbs are unchanged.
  expect([held(GRASS), tips.mock.calls]).toEqual([before, [[IS_OVER], [IS_OVER]]]);
});
