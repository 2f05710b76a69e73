/*
 * Runs the popups on a real stage with small config tables and checks them the way a player meets
 * them: a test opens a window, taps its buttons, advances the frame clock by hand and then looks
 * at the mocks and the view manager. The stage, the manager and the game modules are shared by all
 * tests, so windows and queued rewards are cleared before each one. Animations and timeouts happen
 * only while the clock is advanced, which is why the order of opening, settling and tapping
 * matters throughout.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { LayerManager } from '../../core/view/LayerManager';
import { PopPanelMgr } from '../../core/view/PopPanelMgr';
import { frame, Group, HorizontalLayout } from '../../engine';
import * as features from '../../features';
import { centreOf, startUi, tap, tapAt } from '../testStage';
import { PopupList, PopupListDirection, PopupUnlockList } from './lists/PopupList';
import { GetRewardView } from './rewards/GetRewardView';
import { playResults } from './rewards/playResults';
import { joinedRewards, tellBelowRewards } from './rewards/rewardList';
import { CostTipsView } from './tips/CostTipsView';
import { ExchangeTipsView } from './tips/ExchangeTipsView';
import type { PowerTipItem } from './tips/PowerTipItem';
import { PowerTipView } from './tips/PowerTipView';
import { ResonanceTips } from './tips/ResonanceTips';
import type { ResonanceTipsItem } from './tips/ResonanceTipsItem';
import { TipsView } from './tips/TipsView';
import { askCostOnceADay, askInTurn } from './warn/questions';
import { SessionNotice } from './warn/SessionNotice';
import { UserWarn } from './warn/UserWarn';
import { WarnWin } from './warn/WarnWin';

/**
 * The quality equals the id, which makes the expected sort order easy to read. Ids without an
 * entry, such as 77, serve as unknown items.
 */
const items = [1, 2, 3, 4, 5, 6, 9, 10].map((id) => [id, { id, icon: 'item_coin', quality: id, name: 1, type: 1 }]);
/**
 * Costume 9 is exchanged for 10 of item 1, which the tests about conversions rely on. The language
 * entry is the message of the last test.
 */
const stage = startUi(features, {
  LanguageConfig: { 30032795: { cn: '{0}' } },
  AssetsConfig: Object.fromEntries(items),
  FashionConfig: { 9: { appearIds: [], swaps: [{ id: 1, count: 10 }] } },
});
vi.spyOn(console, 'warn').mockImplementation(() => {});

const manager = GameModules.ViewManager;
/**
 * Long enough for the opening and closing of windows in these tests, and much shorter than the
 * time after which a reward window closes itself.
 */
const settle = () => frame.advance(700);
/**
 * Each call makes a new mock, so the calls of different questions are counted separately.
 */
const answer = () => ({ func: vi.fn(), thisObj: {} });

beforeEach(() => {
  manager.closeAll();
  // The stack is static and would carry waiting rewards over into the next test.
  GetRewardView.viewStack.length = 0;
  settle();
});

describe('confirmation dialogs', () => {
  // Looks the window up anew on each call, because it may have been closed and opened again since
  // the last one.
  const open = () => manager.getView(WarnWin)!;

  // The buttons are given as functions because the window does not exist yet when the table is
  // built.
  test.each([
    ['the confirm button', () => open().sureBtn, [1, 0]],
    ['the cancel button', () => open().notBtn, [0, 1]],
    ['the close button', () => open().commonwin.closeBtn, [0, 1]],
  ])('%s calls back once', (_what, button, [confirmed, cancelled]) => {
    const [yes, no] = [answer(), answer()];
    UserWarn.ins().showWarnLabel('sure?', yes, no);
    settle();
    tap(button());
    settle();
    // A row such as [0, 1] means no confirmation and one refusal. The close button thus counts as
    // a refusal.
    expect(yes.func).toHaveBeenCalledTimes(confirmed);
    expect(no.func).toHaveBeenCalledTimes(cancelled);
    expect(manager.isShow(WarnWin)).toBe(false);
  });

  // The cancel button needs an answer for confirming. It stays even if the refusal does nothing,
  // as with 'adCheck', but the state 'sure' removes it although there is an answer.
  test.each([
    ['a question', [answer()], true],
    ['a question whose refusal does something', [{ func: () => {} }, { func: () => {} }], true],
    ['a question with an advert', [{ func: () => {} }, null, 'adCheck'], true],
    ['a notice', [], false],
    ['a notice that does something', [answer(), null, 'sure'], false],
  ] as const)('%s has a cancel button: %s', (_what, [yes, no, state], isRefusable) => {
    UserWarn.ins().showWarnLabel('text', yes, no, state);
    settle();
    expect(open().notBtn.visible).toBe(isRefusable);
  });

  test('can be chained, and the first refusal ends the chain', () => {
    const then = vi.fn();
    // The false entry stands for a question whose condition is not met. It is skipped, so two
    // confirmations are enough to reach the end.
    const ask = () => askInTurn([{ text: 'first' }, false, { text: 'second' }], then);
    const press = (button: 'sureBtn' | 'notBtn') => {
      settle();
      // The text is read before the tap, since the tap closes the window or moves on to the next
      // question.
      const { text } = open().warnLabel;
      tap(open()[button]);
      return text;
    };
    ask();
    expect([press('sureBtn'), press('sureBtn')]).toEqual(['first', 'second']);
    settle();
    expect(then).toHaveBeenCalledOnce();
    // The second run is refused at its first question, so the count of the final callback stays at
    // 1.
    ask();
    press('notBtn');
    settle();
    expect([manager.isShow(WarnWin), then.mock.calls.length]).toEqual([false, 1]);
  });

  // Four requests are made: ticked and refused, confirmed without a tick, ticked and confirmed,
  // and finally one that passes without a window. The callback runs for the last three.
  test('about costs are skipped for the day only if the player ticked the box and confirmed', () => {
    const then = vi.fn();
    const ask = () => {
      askCostOnceADay('forge', 'use?', [{ id: 1, count: 5 }], then);
      settle();
      return manager.getView(CostTipsView)!;
    };
    const view = ask();
    tap(view.checkBox);
    tap(view.notBtn);
    settle();
    // The dialog opens again here, which shows that the tick did not count together with a
    // refusal.
    tap(ask().sureBtn);
    settle();
    expect(then).toHaveBeenCalledTimes(1);
    const last = ask();
    tap(last.checkBox);
    tap(last.sureBtn);
    settle();
    // No window opens any more and the callback runs directly, which brings the count to 3. The
    // view returned by the helper is missing in this case and must not be used.
    ask();
    expect([then.mock.calls.length, manager.isShow(CostTipsView)]).toEqual([3, false]);
  });

  test('that were muted and confirmed count as confirmed from then on', () => {
    const ask = () => {
      const yes = answer();
      UserWarn.ins().showCheckBox('sell', 'sure?', yes, answer());
      settle();
      // Returns the mock of this request only, so that a later check cannot be satisfied by an
      // earlier confirmation.
      return yes.func;
    };
    ask();
    open().checkBox.selected = true;
    tap(open().notBtn);
    settle();
    // The first request was ticked but refused, so the same key must still ask.
    ask();
    expect(manager.isShow(WarnWin)).toBe(true);
    open().checkBox.selected = true;
    tap(open().sureBtn);
    settle();
    // The key is muted now: the new request gets its confirmation at once, without a window.
    expect(ask()).toHaveBeenCalledTimes(1);
    expect(manager.isShow(WarnWin)).toBe(false);
  });

  test('do not mute the question that they replace', () => {
    UserWarn.ins().showCheckBox('first', 'sure?', answer(), answer());
    open().checkBox.selected = true;
    // Replaces the question inside the open window while the box is still ticked. That tick was
    // meant for the first key and must not pass to the second.
    open().setshowCheckBox('second', 'and this?', answer(), answer());
    settle();
    tap(open().sureBtn);
    settle();
    for (const key of ['first', 'second']) {
      // Both keys are asked again, and a window must appear for each. It is closed at the end of
      // the round so that it cannot satisfy the check of the next key.
      UserWarn.ins().showCheckBox(key, 'again?', answer());
      expect(manager.isShow(WarnWin)).toBe(true);
      manager.close(WarnWin as never);
      settle();
    }
  });

  // The questions behave like a stack: the second covers the first, its confirmation opens the
  // third, and refusing the third brings the first back.
  test('that open while another is open are shown first, and the other one returns', () => {
    const [first, second, third] = [answer(), answer(), answer()];
    const said = () => {
      settle();
      // The window may be gone, in which case the result is undefined instead of an error.
      return open()?.warnLabel.text;
    };
    UserWarn.ins().showWarnLabel('first', first, answer());
    settle();
    // The answer opens another question.
    const ask = { func: () => void UserWarn.ins().showCheckBox('key', 'third', third, answer()) };
    // The mock named second is the refusal here. The question is confirmed, so its count has to
    // stay at 0.
    UserWarn.ins().showWarnLabel('second', ask, second);
    expect(said()).toBe('second');
    tap(open().sureBtn);
    expect(said()).toBe('third');
    tap(open().commonwin.closeBtn);
    expect(said()).toBe('first');
    // Asks the question that is already open once more. One confirmation must then close the
    // window for good, so the repetition may not add a second copy to the stack.
    UserWarn.ins().showWarnLabel('first', first, answer());
    expect(said()).toBe('first');
    tap(open().sureBtn);
    settle();
    expect([first, second, third].map(({ func }) => func.mock.calls.length)).toEqual([1, 0, 0]);
    expect(manager.isShow(WarnWin)).toBe(false);
  });

  test('that return after another one are not answered by the second half of a double tap', () => {
    const [first, second] = [answer(), answer()];
    UserWarn.ins().showItemCost('first', first);
    UserWarn.ins().showCheckBox('key', 'second', second);
    settle();
    // The place on the stage is kept, because the second half of a double tap hits the same spot
    // whatever is shown there by then.
    const place = centreOf(open().sureBtn);
    // The first tap confirms the second question. The next one follows after 150, when the first
    // question has returned, and must have no effect, so the counts are the same in both rounds.
    for (const wait of [150, 600]) {
      tapAt(stage, place);
      frame.advance(wait);
      expect([first, second].map(({ func }) => func.mock.calls.length)).toEqual([0, 1]);
    }
    // After the wait of 600 the returned question accepts a tap again.
    tap(open().sureBtn);
    expect(first.func).toHaveBeenCalledOnce();
  });

  test('can be withdrawn individually', () => {
    UserWarn.ins().showCheckBox('buy', 'buy?', answer());
    UserWarn.ins().showCheckBox('sell', 'sell?', answer());
    // Withdraws the question on top, which uncovers the one below. Withdrawing that one as well
    // closes the window.
    UserWarn.ins().takeBack('sell');
    settle();
    expect(open().warnLabel.text).toBe('buy?');
    UserWarn.ins().takeBack('buy');
    expect(manager.isShow(WarnWin)).toBe(false);
  });

  test('never replace the notice about the end of the session, whose action always runs', () => {
    const [reload, later] = [vi.fn(), vi.fn()];
    const notice = () => manager.getView(SessionNotice)!;
    SessionNotice.tell('elsewhere', reload);
    // A second notice while one is open is ignored: the text of the first stays, and the later
    // action never runs.
    SessionNotice.tell('lost', later);
    UserWarn.ins().showCheckBox('sell', 'sell?', answer());
    settle();
    expect(notice().warnLabel.text).toBe('elsewhere');
    // As the last child of its parent the notice lies above the dialog that was requested after
    // it.
    expect(notice().parent!.children.at(-1)).toBe(notice());
    tap(notice().sureBtn);
    settle();
    expect([reload.mock.calls.length, later.mock.calls.length]).toEqual([1, 0]);
    SessionNotice.tell('elsewhere', reload);
    // Closing the notice without a tap has to run its action too, which raises the count from 1 to
    // 2.
    manager.closeAll();
    expect(reload).toHaveBeenCalledTimes(2);
  });

  test('can offer a text to copy', () => {
    const ask = (editable: boolean) => {
      UserWarn.ins().showWarnLabel('order 7', answer(), null, 'sure', { editable });
      settle();
      const { warnText, warnLabel } = open();
      // A hidden field yields false and a visible one its text, so each pair shows which of the
      // two fields is in use.
      return [warnText.visible && warnText.text, warnLabel.visible && warnLabel.text];
    };
    expect([ask(true), ask(false)]).toEqual([
      ['order 7', false],
      [false, 'order 7'],
    ]);
  });

  test('can require typing an exact number', () => {
    const yes = answer();
    const win = UserWarn.ins().showInputText(yes, 'really?')!;
    settle();
    const number = win.labTip.text;
    // The comparison is by text and not by value. If the number were 57, both ' 57' and '057'
    // would convert to 57, yet they are refused.
    for (const typed of ['', ` ${number}`, `0${number}`]) {
      win.input.text = typed;
      tap(win.sureBtn);
      expect(yes.func).not.toHaveBeenCalled();
    }
    win.input.text = number;
    tap(win.sureBtn);
    expect(yes.func).toHaveBeenCalledTimes(1);
  });
});

describe('reward windows', () => {
  const ids = (info: Parameters<typeof GetRewardView.RewardInfoToItemList>[0], merge?: boolean) =>
    GetRewardView.RewardInfoToItemList(info, merge).map(({ id, count }) => [id, count]);

  test('merge all rewards into one sorted list, with extra rewards at the end', () => {
    const extraReward = {
      1: {
        items: [
          { id: 2, count: 10 },
          { id: 2, count: 5 },
        ],
      },
    };
    // Items 1201 and 77 are not in the table above and are missing from the results below.
    const stacks = [
      { id: 1, count: 3 },
      { id: 4, count: 1 },
      { id: 1, count: 2 },
      { id: 1201, count: 9 },
      { id: 77, count: 1 },
    ];
    // The two stacks of item 1 become 3 + 2 = 5 and the extra ones 10 + 5 = 15. The pet has no
    // count and is listed as 1. Item 2 comes last despite its higher quality, because it is an
    // extra reward.
    expect(ids({ items: stacks, pets: [{ id: 6 }], extraReward })).toEqual([
      [6, 1],
      [4, 1],
      [1, 5],
      [2, 15],
    ]);
    // Without merging, stacks of the same item stay separate and keep their order.
    expect(ids({ items: stacks, extraReward }, false)).toEqual([
      [4, 1],
      [1, 3],
      [1, 2],
      [2, 10],
      [2, 5],
    ]);
    // The extra reward of 15 is joined twice, which gives 30 in a single entry marked as double.
    // The undefined part is skipped.
    const joined = joinedRewards([{ extraReward }, undefined, { items: stacks }, { extraReward }]);
    expect(GetRewardView.RewardInfoToItemList(joined).at(-1)).toEqual({ id: 2, count: 30, isDouble: true });
  });

  test('open one after the other, and each callback runs once', () => {
    const [first, second] = [vi.fn(), vi.fn()];
    GetRewardView.Open({ items: [{ id: 1, count: 1 }] }, first);
    GetRewardView.Open({ items: [{ id: 2, count: 1 }] }, second);
    // The window closes itself at about 5000: at 4900 it still waits, and at 5100 its callback has
    // run and the second one is open.
    frame.advance(4900);
    expect(first).not.toHaveBeenCalled();
    frame.advance(200);
    expect([first.mock.calls.length, second.mock.calls.length]).toEqual([1, 0]);
    // A tap on the background closes the second window without waiting for its time.
    tap(manager.getView(GetRewardView)!.bg, { x: 20, y: 20 });
    settle();
    expect([first.mock.calls.length, second.mock.calls.length]).toEqual([1, 1]);
    expect(manager.isShow(GetRewardView)).toBe(false);
  });

  test('do not follow each other into a fight that has begun meanwhile', () => {
    for (const id of [1, 2]) GetRewardView.Open({ items: [{ id, count: 1 }] });
    // A fight starts while both rewards wait. The first window still times out, but the second is
    // held back until the fight is over.
    Object.assign(GameModules, { RaidMgr: { mBattleRaid: { isRunning: true } } });
    frame.advance(6000);
    expect(manager.isShow(GetRewardView)).toBe(false);
    // Ends the fight and also removes it for the tests that follow.
    Object.assign(GameModules, { RaidMgr: {} });
    frame.advance(1000);
    expect(manager.isShow(GetRewardView)).toBe(true);
  });

  test('stay while a showcase covers them, and while the player scrolls through them', () => {
    GetRewardView.OpenWithItems([{ id: 1, count: 1 }]);
    frame.advance(2500);
    manager.AddQueueOpen(ExchangeTipsView as never, 'above', [], []);
    // Far longer than the window would normally stay, but the time under the showcase does not
    // count. Uncovered it has been open for only 2500, and 1500 more leave it below its limit.
    frame.advance(9000);
    manager.close(ExchangeTipsView as never);
    frame.advance(1500);
    const view = manager.getView(GetRewardView)!;
    expect(manager.isShow(GetRewardView)).toBe(true);
    // Touching the list restarts the wait: 4000 later the window is still open, and 7000 later it
    // has closed.
    tap(view.scroller);
    frame.advance(4000);
    expect(manager.isShow(GetRewardView)).toBe(true);
    frame.advance(3000);
    expect(manager.isShow(GetRewardView)).toBe(false);
  });

  test('that are small fly to the bag and leave the scene visible', () => {
    // A single item needs no window. With a pet in addition, the same call opens one.
    GetRewardView.Fly({ items: [{ id: 1, count: 1 }] });
    expect(manager.isShow(GetRewardView)).toBe(false);
    GetRewardView.Fly({ items: [{ id: 1, count: 1 }], pets: [{ id: 2 }] });
    expect(manager.isShow(GetRewardView)).toBe(true);
    manager.close(GetRewardView as never);
    settle();
  });

  test('name converted duplicates of costumes, and do not list their pieces twice', () => {
    const next = vi.fn();
    const info = {
      items: [
        { id: 1, count: 10 },
        { id: 1, count: 10 },
      ],
      fashion: [{ id: 9, status: 1 }],
    };
    GetRewardView.Open(info, next);
    // Open removes one stack of 10 from the caller's own array, because these are the pieces from
    // the exchange of costume 9. The other stack is a separate reward and stays.
    expect(info.items).toHaveLength(1);
    settle();
    manager.close(GetRewardView as never);
    // Both the rewards and the note about the exchange have to be closed before the callback runs,
    // and it runs once for the two.
    manager.close(ExchangeTipsView as never);
    settle();
    expect(next).toHaveBeenCalledTimes(1);
  });

  test('show each of several conversions and run each callback', () => {
    const steps = [vi.fn(), vi.fn()];
    for (const step of steps)
      GetRewardView.Open({ items: [{ id: 1, count: 10 }], fashion: [{ id: 9, status: 1 }] }, step);
    for (const told of [1, 2]) {
      settle();
      tap(manager.getView(ExchangeTipsView)!.btnConfirm);
      // Counts the callbacks that have run so far: one after the first confirmation, both after
      // the second.
      expect(steps.filter(({ mock }) => mock.calls.length)).toHaveLength(told);
    }
    settle();
    expect(manager.isShow(ExchangeTipsView)).toBe(false);
  });
});

describe('drop-down lists', () => {
  const open = (list: PopupList, direction: PopupListDirection, entries: { str: string; isUnlock?: boolean }[]) => {
    const chosen = vi.fn();
    list.initWithData(entries, direction, 0, chosen);
    stage.addChild(list);
    list.x = list.y = 100;
    settle();
    return { chosen, cells: () => list.popupList };
  };
  const entries = ['A', 'B', 'C'].map((str) => ({ str }));

  // A list that opens upwards shows its entries in reverse, so row 0 holds C, which is index 2 for
  // the caller. After the choice the list removes itself from the stage.
  test.each([
    [PopupListDirection.down, 0, 0],
    [PopupListDirection.up, 0, 2],
  ])("return the index of the caller's list (direction %i)", (direction, row, index) => {
    const list = new PopupList();
    const { chosen, cells } = open(list, direction, entries);
    tap(cells().getElementAt(row)!);
    expect(chosen.mock.calls).toEqual([[index]]);
    expect(list.parent).toBeNull();
  });

  test('do not allow the selection of a locked entry', () => {
    const list = new PopupUnlockList();
    // The entry with isUnlock set is the locked one. Tapping it leaves the list open, so the test
    // closes it itself.
    const { chosen, cells } = open(list, PopupListDirection.down, [{ str: 'A' }, { str: 'B', isUnlock: true }]);
    tap(cells().getElementAt(1)!);
    expect(chosen).not.toHaveBeenCalled();
    expect(list.parent).toBe(stage);
    list.close();
  });
});

describe('result tips', () => {
  const show = () => {
    const group = new Group();
    group.layout = new HorizontalLayout();
    for (let i = 0; i < 3; i++) Object.assign(group.addChild(new Group()), { width: 100, height: 100 });
    stage.addChild(group);
    return group;
  };

  // Each row ends the animation in a different way and gets both the group and the skip function
  // to do so.
  test.each<[string, (group: Group, skip: () => void) => void]>([
    ['after the animation of all results', () => frame.advance(2000)],
    ['when the player skips the animation', (_group, skip) => skip()],
    ['when the window closes', (group) => group.removeFromParent()],
  ])('call back once: %s', (_what, end) => {
    const group = show();
    const done = vi.fn();
    const skip = playResults(group, { rare: (_cell, i) => i === 1 }, done);
    frame.advance(150);
    // The third cell is still at scale 0, which proves that the animation is under way when it is
    // ended.
    expect([group.getChildAt(2)!.scaleX, done.mock.calls.length]).toEqual([0, 0]);
    end(group, skip);
    // Skipping after the end must not call back a second time.
    skip();
    frame.advance(2000);
    expect(done).toHaveBeenCalledOnce();
    // Whichever way it ended, all cells have to be back at full size and without an anchor offset.
    expect(group.children.map(({ scaleX, anchorOffsetX }) => [scaleX, anchorOffsetX])).toEqual(Array(3).fill([1, 0]));
    group.removeFromParent();
  });

  test('stay in the middle while they appear', () => {
    const group = LayerManager.UI_Tips.addChild(show());
    Object.assign(group, { horizontalCenter: 0, verticalCenter: 0 });
    const place = () => {
      const { x, y } = group.localToGlobal(group.width / 2, group.height / 2);
      return [group.width, group.height, x, y];
    };
    const skip = playResults(group);
    frame.advance(150);
    const during = place();
    skip();
    frame.advance(50);
    // Without this check, a group of no size in both measurements would pass the comparison.
    expect(during[0]).toBeGreaterThan(0);
    expect(during).toEqual(place());
    group.removeFromParent();
  });
});

test('changes of the power in quick succession are added up, and disappear together', () => {
  const shown = () =>
    LayerManager.UI_Tips.children
      .flatMap((part) => (part instanceof PowerTipView ? (part.children[0] as Group).children : []))
      .map((item) => [(item as PowerTipItem).changeLabel.text, (item as PowerTipItem).powerCell.rolling, item.alpha]);
  // The changes are +20, −30 and +40, which makes +30 in total, with 130 as the final power. Each
  // follows while the tip of the previous one is still visible.
  for (const [before, now] of [
    [100, 120],
    [120, 90],
    [90, 130],
  ]) {
    GameModules.UserTips.showPowerTip(before, now);
    frame.advance(850);
  }
  expect(shown()).toEqual([['+30', 130, expect.any(Number)]]);
  frame.advance(2000);
  expect(shown()).toEqual([]);
  GameModules.UserTips.showPowerTip(130, 120);
  frame.advance(500);
  expect(shown()[0][0]).toBe('-10');
  GameModules.UserTips.showPowerTip(120, 130);
  frame.advance(500);
  // Added up, −10 and +10 would give 0. The latest change is expected instead.
  expect(shown()[0][0], 'the opposite change').toBe('+10');
  GameModules.UserTips.showPowerTip(50, 55, 'B');
  frame.advance(500);
  // A tip with another preset starts its own sum, so this is +5 and not +15.
  expect(shown()[0][0], 'another preset').toBe('+5');
  MessageCenter.ins().dispatch(MessageDef.ANY_VIEW_OPEN, WarnWin);
  frame.advance(50);
  expect(shown(), 'not above a new window').toEqual([]);
  // Lets everything that is left run out before the next test looks at the same layer.
  frame.advance(2000);
});

test('new resonance bonuses are shown one after the other', () => {
  GameModules.Config.SwordBondConfig = { 1: { addAttrs: {} } } as never;
  const shown = () =>
    LayerManager.UI_Tips.children.flatMap((part) => (part instanceof ResonanceTips ? part.children : []));
  for (const _ of [1, 2]) GameModules.UserTips.showResonanceTip(202, 1);
  frame.advance(1000);
  const [first, ...others] = shown();
  // Only the first of the two tips is visible at 1000. At 3700 another item has taken its place,
  // and at 6400 the layer is empty.
  expect([(first as ResonanceTipsItem).btnRsn.visible, others]).toEqual([false, []]);
  frame.advance(2700);
  expect([shown().length, shown()[0] === first]).toEqual([1, false]);
  frame.advance(2700);
  expect(shown()).toEqual([]);
});

test('a new system that the player has already opened is not announced', () => {
  const { UnlockNewSystemView: News } = features;
  Object.assign(GameModules.Config, {
    SystemConfig: { 1: { name: 1, icon: 'item_coin' }, 2: { name: 1, icon: 'item_coin' } },
  });
  const queue = PopPanelMgr.ins();
  // A busy queue holds both announcements back, so they can be dropped while they wait. Once it is
  // free, check finds nothing to show.
  const isBusy = vi.spyOn(queue, 'isBusy').mockReturnValue(true);
  for (const system of [1, 2]) News.Open(system);
  News.drop([1, 2]);
  isBusy.mockReturnValue(false);
  queue.check();
  expect(manager.isShow(News)).toBe(false);
});

test('a long floating message has several lines, and lifts the previous one by its height', () => {
  for (const message of ['short', '很长的提示，'.repeat(12)]) {
    GameModules.UserTips.showTips(message);
    frame.advance(200);
  }
  frame.advance(800);
  const view = LayerManager.UI_Tips.children.find((child) => child instanceof TipsView)!;
  // The older message comes first in the group.
  const [before, long] = (view.getChildAt(0) as Group).children;
  expect(long.x).toBeGreaterThan(0);
  expect(long.x + long.width).toBeLessThan(stage.stageWidth);
  // The bottom of the older message touches the top of the long one, so it was lifted by the full
  // height of all lines.
  expect(before.y + before.height).toBe(long.y);
});

test('a floating message about rewards covers neither the received rewards nor the note how to close them', () => {
  // Messages of earlier tests have to disappear first, because the check below takes the first one
  // in the group.
  frame.advance(3000);
  GetRewardView.OpenWithItems([{ id: 1, count: 30 }], null, false);
  const { scroller, closeTip } = GameModules.ViewManager.getView(GetRewardView)!;
  // The tallest possible list leaves the least room between the rewards and the note.
  scroller.height = scroller.maxHeight;
  tellBelowRewards(30032795);
  frame.advance(200);
  const message = (LayerManager.UI_Tips.children.find((child) => child instanceof TipsView)!.getChildAt(0) as Group)
    .children[0];
  // All edges are converted to stage coordinates, since the message and the window have different
  // parents.
  const [top, bottom] = [0, message.height].map((y) => message.localToGlobal(0, y).y);
  expect(top).toBeGreaterThanOrEqual(scroller.localToGlobal(0, scroller.height).y);
  expect(bottom).toBeLessThanOrEqual(closeTip.localToGlobal(0, 0).y);
});
