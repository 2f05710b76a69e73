/*
 * Checks how a tabbed window picks, shows and feeds its pages, using three small pages and real
 * unlock data. The pages write their name and arguments to a shared list of steps, which the tests
 * compare. Pages are registered by type before a window opens, and each test sets the unlocked
 * systems before opening one.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { BaseView } from '../../core/view/BaseView';
import { frame } from '../../engine';
import * as features from '../../features';
import { startUi, tap } from '../testStage';
import { type PageClass, pagesByType, type SystemPage, SystemWindow } from './SystemWindow';

const steps: string[] = [];
class Page extends BaseView {
  protected override OnOpen(...args: unknown[]): void {
    // Without arguments the text ends in a space, as in `herd `.
    steps.push(`${this.name} ${args}`);
  }
}
class HerdPage extends Page {
  static override NAME = 'herd';
  protected override OnResume(...args: unknown[]): void {
    steps.push(`${this.name} again ${args}`);
  }
}
class CallPage extends Page {
  static override NAME = 'call';
}
class LatePage extends Page {
  static override NAME = 'late';
}
/**
 * Types are one higher than the tab indexes, so opening with 1 must find the first tab by type,
 * not the second by index.
 */
const [HERD, LATE, CALL] = [1, 2, 3];
const [STABLE, LATE_SYSTEM] = [202, 210];
const { Type, pages } = pagesByType('StableTabType');
class StableWin extends SystemWindow {
  static override SYSTEM = STABLE;
  protected override pages(): SystemPage[] {
    // No class is registered under the last name, so `OnOpen` drops that entry and three tabs
    // remain.
    return [
      ...pages([
        { type: HERD, items: [20], guide: 5 },
        { type: LATE, system: LATE_SYSTEM },
        { type: CALL, items: [21, 22] },
      ]),
      { page: 'PageOfAFeatureToCome' },
    ];
  }
}

startUi({ ...features, StableWin, HerdPage, LatePage, CallPage }, { LanguageConfig: {} });
Type(HERD)(HerdPage);
Type(LATE)(LatePage);
Type(CALL)(CallPage);
const { ViewManager, UnlockSystem } = GameModules;
const tips = vi.spyOn(GameModules.UserTips, 'showTips').mockImplementation(() => {});
const unlock = (...unlockedSystem: number[]) =>
  UnlockSystem.initData({ unlockedSystem, rewardedSystem: [], settings: {} });
const open = (tab?: number | PageClass, ...args: unknown[]) => {
  const win = ViewManager.open(StableWin, tab, ...args);
  frame.advance(600);
  return win as StableWin;
};
const items = ({ commonWin }: StableWin) => {
  const list = commonWin.currencyItemList!.dataProvider!;
  return Array.from({ length: list.length }, (_, i) => list.getItemAt(i).itemId);
};

afterEach(() => {
  ViewManager.closeAll();
  frame.advance(600);
  steps.length = 0;
});

test('a window of a locked system shows the missing conditions', () => {
  unlock();
  // Elements are evaluated in order: the tab 0 reaches `openCheck` as its argument and still shows
  // a tip, because only `false` suppresses it. The second count therefore stays at 1.
  expect([open(0), tips.mock.calls.length, StableWin.openCheck(false), tips.mock.calls.length]).toEqual([
    null,
    1,
    false,
    1,
  ]);
});

test.each<[string, number | PageClass | undefined, string]>([
  ['no tab', undefined, 'herd'],
  ['a tab type', CALL, 'call x'],
  ['a page class', CallPage, 'call x'],
  ['a locked page', LatePage, 'herd'],
  ['an unknown tab type', 9, 'herd'],
])('shows the right page when opened with %s', (_what, tab, shown) => {
  unlock(STABLE);
  const win = open(tab, 'x');
  // Arguments follow the tab that is really selected, so the fallback page receives the `x` too.
  expect(steps).toEqual([shown === 'herd' ? `herd x` : shown]);
  expect(items(win)).toEqual(shown === 'herd' ? [20] : [21, 22]);
});

test('tabs appear when their system is unlocked, also in an open window', () => {
  unlock(STABLE);
  const win = open();
  const bar = win.commonWin.childrenTabBar!;
  const shown = () => [0, 1, 2].map((i) => bar.getElementAt(i)!.visible);
  expect([shown(), win.GetGuideTarget()[5]]).toEqual([[true, false, true], bar.getElementAt(0)]);
  unlock(STABLE, LATE_SYSTEM);
  // The system's number is part of the message name, matching what the window observes for this
  // tab.
  MessageCenter.ins().dispatch(MessageDef.SYSTEM_UNLOCK_UPDATE + LATE_SYSTEM);
  frame.advance(20);
  expect(shown()).toEqual([true, true, true]);
  tap(bar.getElementAt(2)!);
});

test('an open window passes new arguments to its page', () => {
  unlock(STABLE);
  open();
  for (const [tab, argument] of [
    [HERD, 'x'],
    [CALL, 'y'],
    [CALL, 'z'],
  ] as const)
    open(tab, argument);
  // `CallPage` does not override `OnResume`, and its second opening is expected to run `OnOpen`
  // again.
  expect(steps).toEqual(['herd ', 'herd again x', 'call y', 'call z']);
});

test('two pages with the same type are reported as an error', () => {
  // The error is thrown before the map is written, so `HerdPage` stays registered.
  expect(() => Type(HERD)(CallPage)).toThrow('重复的StableTabType类型：1');
});
