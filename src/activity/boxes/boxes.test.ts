/*
 * Plays the event through client and sandbox server together, from single operations to taps in
 * the windows. All tests share one player and one event, and several build on what earlier ones
 * left behind, such as the score, an unfinished board or an open window. They therefore have to
 * run in their written order. Time moves only where a test passes or advances it, which also gives
 * replies a chance to arrive.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { boxes } from '../../../sandbox/activity/kinds/boxes';
import { runById } from '../../../sandbox/activity/runs';
import { evenChance } from '../../../sandbox/chance';
import type { Context } from '../../../sandbox/core/Context';
import { give } from '../../../sandbox/items/counts';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { tap } from '../../ui/testStage';
import { BoxState } from '../base/milestones';
import { ActivityBoxDrawData } from './ActivityBoxDrawData';
import { figureOf } from './BoxDrawBoxView';
import { BoxDrawMainWin } from './BoxDrawMainWin';
import { BoxDrawRewardView } from './BoxDrawRewardView';
import { goodWaits } from './dots';
import { Found, levelsOf, levelWith, PEARL, SLOTS, Step, TICKET, VOUCHER } from './rules';

const DAY = 86_400_000;
const EVENT = 4901;
let playing: Playing;
const data = (): ActivityBoxDrawData => ActivityBoxDrawData.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
/**
 * Gives the items on the server, then lets time pass so that the client learns of them before the
 * test goes on.
 */
const own = async (id: number, amount: number): Promise<void> => {
  playing.server.step(playing.me.id, (context) => give(context, [{ id, count: amount }]));
  await playing.pass(0.4);
};
/**
 * Resolves to true only if the callback ran within the time passed here. A refused operation shows
 * up as a callback that never came, so the result is false and not an error.
 */
const operate = async (module: Step, index: number, param = 0): Promise<boolean> => {
  let isDone = false;
  GameModules.ActivityModel.sendActivityOperate(EVENT, module, index, param, () => {
    isDone = true;
  });
  await playing.pass(0.5);
  return isDone;
};

beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  await playing.gm('level 20');
  await playing.gm(`event ${EVENT} on 10`);
  await playing.pass(2);
});
beforeEach(() => {
  playing.server.trouble = {};
});

test('two marks raise the quality of a box, up to the best one', () => {
  // The expected values follow half the marks, rounded down, plus one: 3 marks give 1 + 1 = 2, and
  // 6 or 7 give 4.
  expect([0, 1, 2, 3, 4, 5, 6, 7].map(levelWith)).toEqual([1, 1, 2, 2, 3, 3, 4, 4]);
});

test('box qualities and contents follow the chances shown to the player', () => {
  // Inherits from the real context but replaces push, so thousands of draws send nothing to the
  // client. The player behind it is still the real one, which is why items and progress are saved
  // first and put back at the end.
  const context: Context = Object.assign(Object.create(playing.context()), { push() {} });
  const before = { ...context.player.items };
  const run = runById(context, EVENT)!;
  // A deep copy, because the draws change the progress in place.
  const kept = structuredClone(run.progress);
  const rolls = 10_000;
  const levels: Record<number, number> = {};
  for (let i = 0; i < rolls; i++) {
    // Exactly one ticket for each roll, so every draw can be paid.
    context.player.items = { [TICKET]: 1 };
    Object.assign(context, { random: evenChance(i) });
    boxes.operate![Step.Draw](run, 1, 0);
    const { left } = run.progress.extra;
    const level = levelWith(left.filter((one: Found) => one === Found.Mark).length);
    levels[level] = (levels[level] ?? 0) + 1;
    // Checks two things at once: a board with too many slots turns the expression into false,
    // which is not 2 either.
    expect(left.length <= SLOTS && left.filter((one: Found) => one === Found.Key).length).toBe(2);
    // Removes the board, since a new draw is refused while one is unfinished.
    run.progress.extra = undefined;
  }
  context.player.items = before;
  Object.assign(run.progress, kept);
  // With a precision of 2 the share may differ by less than 0.005. A weight of 2500, for example,
  // needs a share between 0.245 and 0.255.
  for (const [level, weight] of levelsOf(data().getConfig()!))
    expect(levels[level] / rolls).toBeCloseTo(weight / 10_000, 2);
});

test('a board ends when both keys are found; unaffordable draws and opened boxes are refused', async () => {
  expect(await operate(Step.Draw, 1), 'the player has no token').toBe(false);
  await own(TICKET, 8);
  expect(await operate(Step.Draw, 3), 'only one or five draws are possible').toBe(false);
  expect(await operate(Step.Draw, 5)).toBe(true);
  // Five draws cost five of the eight tickets, leaving 3, and add 5 to the score.
  expect([data().record, data().score, data().getBoxLevel(), data().extra.draws, count(TICKET)]).toEqual([
    9, 5, 1, 5, 3,
  ]);
  expect(JSON.stringify(data().extra), 'the client does not receive hidden contents').not.toContain('left');
  expect(await operate(Step.Draw, 1), 'the current board must be finished first').toBe(false);
  const pearls = count(PEARL);
  // Replaced by a stub that keeps the popup closed and records its calls.
  const open = vi.spyOn(GetRewardView, 'Open').mockImplementation(() => {});
  let slot = 0;
  // The number of picks is not fixed, because it depends on where the keys lie.
  while (data().isInOpenBoxStatus()) {
    expect(await operate(Step.Pick, slot)).toBe(true);
    // Repeated only while the board is open; after the last key a refusal would prove nothing
    // about the slot.
    if (data().isInOpenBoxStatus()) expect(await operate(Step.Pick, slot), 'twice').toBe(false);
    slot++;
  }
  // One popup for the whole board, at least 10 pearls gained, and level 0 once no board is left.
  expect([open.mock.calls.length, count(PEARL) - pearls >= 10, data().getBoxLevel()]).toEqual([1, true, 0]);
  expect(open.mock.calls[0][0]!.items!.length, 'five items and the pearls').toBeGreaterThanOrEqual(5);
  open.mockRestore();
});

test('each reward for a number of draws is claimed once', async () => {
  // Relies on the score of 5 from the preceding test, which is enough for the first reward but not
  // for the second.
  const [first, second] = data().getBoxReward();
  expect([first.state, second.state]).toEqual([BoxState.Waiting, BoxState.Ahead]);
  // The elements are awaited from left to right, so the refusal of the second reward comes before
  // the first is claimed.
  expect([await operate(Step.Score, second.score), await operate(Step.Score, first.score)]).toEqual([false, true]);
  expect([await operate(Step.Score, first.score), data().getRewardBoxState(first.score)]).toEqual([
    false,
    BoxState.Taken,
  ]);
});

test('goods have a red dot if the player holds their price, but not if they cost money', async () => {
  await own(PEARL, 100);
  expect(goodWaits()).toBe(true);
  // The same goods with a payment id added. The pearls are still there, so only the payment can
  // remove the dot.
  const forMoney = data().goods.map((good) => ({ ...good, payId: 70 }));
  const goods = vi.spyOn(data(), 'goods', 'get').mockReturnValue(forMoney);
  expect(goodWaits()).toBe(false);
  goods.mockRestore();
});

test('the window shows the state of the search and the contents of the box', async () => {
  GameModules.ViewManager.closeAll();
  // Rewards of earlier tests may still be queued, so the queue is emptied along with the windows.
  GetRewardView.viewStack = [];
  const window = GameModules.ViewManager.open(BoxDrawMainWin)!;
  await playing.pass(1.5);
  const tab = window.boxTab!;
  // Without a board the upper group shows and the box sits at 380; an open board hides the group
  // and moves the box to 0.
  expect([tab.topGr.visible, tab.boxGr.verticalCenter]).toEqual([true, 380]);
  const tickets = count(TICKET);
  tap(tab.oneBtn);
  // Tapped with no time in between, so the reply to the first tap cannot have arrived yet.
  tap(tab.oneBtn);
  await playing.pass(2);
  expect(
    [tickets - count(TICKET), tab.topGr.visible, tab.boxGr.verticalCenter],
    'a second tap does not pay again',
  ).toEqual([1, false, 0]);
  // Looked up on each call, because the window opens and closes during this test.
  const result = (): BoxDrawRewardView | undefined =>
    GameModules.ViewManager.isShow(BoxDrawRewardView) ? GameModules.ViewManager.getView(BoxDrawRewardView) : undefined;
  for (let slot = 0; !result() && slot < SLOTS; slot++) {
    tap(tab.slotList.getElementAt(slot)!);
    await playing.pass(2);
  }
  // Long enough for the opening to reach finish(), which shows the closing hint and the buttons.
  await playing.pass(5);
  expect([result()!.closeTip.visible, result()!.againGr.visible, tab.boxGr.verticalCenter]).toEqual([true, true, 380]);
  tap(result()!.oneBtn);
  await playing.pass(2);
  // Drawing again closed the result and opened a new board, which makes two tickets spent since
  // the count was taken.
  expect([!!result(), tab.board?.isOpen, count(TICKET)]).toEqual([false, true, tickets - 2]);
});

test('a box gets its new figure even if the next slot is opened while it grows', async () => {
  const { boxTab: tab } = GameModules.ViewManager.getView<BoxDrawMainWin>(BoxDrawMainWin)!;
  const { Mark, Key } = Found;
  // Fixes the contents on the server: three marks make level 2, and the keys at the end keep the
  // board unfinished for the next test.
  runById(playing.context(), EVENT)!.progress.extra.left = [Mark, Mark, Mark, Key, Key];
  for (let slot = 0; slot < 3; slot++) {
    tap(tab!.slotList.getElementAt(slot)!);
    // Shorter than the waits elsewhere, so that the next tap falls into the growth of the box.
    await playing.pass(0.3);
  }
  await playing.pass(2);
  expect([data().getBoxLevel(), tab!.boxSp.res]).toEqual([2, figureOf(2)]);
});

test('a player who leaves while a box opens still sees its contents', async () => {
  // Continues the board that the preceding test left open.
  const { boxTab: tab } = GameModules.ViewManager.getView<BoxDrawMainWin>(BoxDrawMainWin)!;
  const told = vi.spyOn(GetRewardView, 'OpenWithItemIconDatas').mockImplementation(() => {});
  for (let slot = 0; data().isInOpenBoxStatus(); slot++) {
    tap(tab!.slotList.getElementAt(slot)!);
    await playing.pass(0.5);
  }
  // Closed right after the last key, before the result window could appear. The contents must then
  // come through the general reward popup, which is stubbed above.
  GameModules.ViewManager.close(BoxDrawMainWin as never);
  await playing.pass(3);
  // Calls with an empty list are ignored; exactly one may carry items.
  expect(told.mock.calls.filter(([items]) => items.length)).toHaveLength(1);
  expect(GameModules.ViewManager.isShow(BoxDrawRewardView)).toBe(false);
  told.mockRestore();
});

test('unopened boxes are sent by letter at the end; vouchers and pearls can be spent for one more day', async () => {
  const letters = () => playing.me.mail.letters.filter(({ title }) => title === '气运宝匣');
  await own(TICKET, 10);
  await own(VOUCHER, 2);
  // Leaves a board with its keys unfound, which the end of the event has to settle.
  expect(await operate(Step.Draw, 5)).toBe(true);
  const [, second] = data().getBoxReward();
  GameModules.ViewManager.closeAll();
  const { boxTab: tab } = GameModules.ViewManager.open(BoxDrawMainWin)!;
  await playing.pass(1);
  expect(tab!.topGr.visible).toBe(false);
  // The event was started for 10 days, so this lands just after its end but within the extra day.
  playing.server.advance(10 * DAY);
  await playing.pass(3);
  const { topGr, boxGr, oneBtn } = tab!;
  expect([topGr.visible, boxGr.verticalCenter, oneBtn.enabled], 'the board is hidden after the event').toEqual([
    true,
    380,
    false,
  ]);
  // The server has closed the board and sent one letter for it.
  expect([letters().length, data().isInOpenBoxStatus(), data().getRewardBoxState(second.score)]).toEqual([1, false, 1]);
  const tickets = count(TICKET);
  // In the extra day drawing is refused while exchanging still works.
  expect([await operate(Step.Draw, 1), await operate(Step.Exchange, 101)]).toEqual([false, true]);
  const [good] = data().goods;
  await own(PEARL, 20);
  GameModules.ShopModel.sendBuyItem(good.shopId);
  await playing.pass(0.5);
  expect([data().getBuyRecordCount(good.shopId), BoxDrawMainWin.openCheck(false)]).toEqual([1, true]);
  // One more day uses up the extra time, so the window may no longer open.
  playing.server.advance(DAY);
  await playing.pass(2);
  expect(BoxDrawMainWin.openCheck(false)).toBe(false);
  await playing.gm(`event ${EVENT} on 5`);
  await playing.pass(2.5);
  // A new run begins with no score and no records. The tickets stay as they were, and no second
  // letter is sent.
  expect([data().score, data().recordList, count(TICKET), letters().length]).toEqual([0, [], tickets, 1]);

  const [price] = GameModules.Config.ShopConfig![good.shopId]!.cost;
  // Pays for the full limit in one purchase. If the one bought in the last event still counted, a
  // limit of 5 would leave room for only 4 and the purchase would not reach it.
  await own(PEARL, price.count * good.limit);
  GameModules.ShopModel.sendBuyItem(good.shopId, good.limit);
  await playing.pass(0.5);
  expect(data().getBuyRecordCount(good.shopId), 'purchases of the last event do not count').toBe(good.limit);
});
