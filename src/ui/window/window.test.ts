/*
 * Exercises the common window frame inside a minimal window: its tabs, title, ways of closing, and
 * fit to the screen. `open` stores the set-up and the start tab in static fields of `Framed`,
 * whose `OnOpen` reads them while the window is being built. Pages log opening and closing to a
 * shared list of steps. Time passes only through `frame`, so a test settles the window when it
 * wants animations finished, or leaves that out to look at a moment in between.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { GameModules } from '../../core/modules/GameModules';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BaseView } from '../../core/view/BaseView';
import { type DisplayObject, frame, Group, Scroller } from '../../engine';
import * as features from '../../features';
import { LONG, SHORT, setStageHeight, startUi, tap } from '../testStage';
import { CommonWindowBg } from './CommonWindowBg';
import { TabView } from './TabView';
import type { WindowTabBarItem } from './WindowTabBarItem';

const steps: string[] = [];

class Page extends BaseView {
  protected override OnOpen(...args: unknown[]): void {
    steps.push(`${this.name} ${args}`);
  }
  protected override OnClose(): void {
    steps.push(`${this.name} closes`);
  }
}
class First extends Page {
  static override NAME = 'first';
}
class Locked extends Page {
  static override NAME = 'locked';
  static openCheck = () => false;
  /**
   * Static like `openCheck`, so the tab can show its dot while no instance of the page exists.
   */
  static override RedPointCheck = () => true;
}
class Third extends Page {
  static override NAME = 'third';
  mWindowHelpId = 7;
}
/**
 * Neither registered nor among the tabs, to stand for a class the window does not know.
 */
class Unused extends Page {}

class Framed extends BaseEuiView {
  static set: (win: CommonWindowBg) => void = () => {};
  static start: Parameters<CommonWindowBg['OnAdded']>[1] = 0;
  static scalesFrame = false;
  readonly commonWin = new CommonWindowBg();
  protected override OnOpen(): void {
    this.addChild(this.commonWin);
    if (Framed.scalesFrame) this.popAniTarget = this.commonWin;
    Framed.set(this.commonWin);
    // One argument list per tab: only the third page gets `x`, hence `third x` but `first ` in the
    // steps.
    this.commonWin.OnAdded(this, Framed.start, [[], [], ['x']]);
    // Content added after the frame would cover it, which is why the close button of a large
    // window has to move up.
    this.addChild(new Group());
  }
}

class Above extends BaseEuiView {}

const stage = startUi({ ...features, First, Locked, Third, Framed, Above }, { LanguageConfig: {} });
const log = vi.spyOn(console, 'log').mockImplementation(() => {});
const { ViewManager } = GameModules;

const tabs = () => [First, Locked, Third].map((type) => TabView.CreateTabViewData(type));
const settle = () => frame.advance(600);

function open(start: typeof Framed.start = 0, set = (win: CommonWindowBg) => win.SetTabView(tabs())): CommonWindowBg {
  Framed.start = start;
  Framed.set = set;
  const { commonWin } = ViewManager.open(Framed)!;
  // Buttons have the size of their pictures, which are missing here.
  commonWin.closeBtn!.width = commonWin.closeBtn!.height = 60;
  settle();
  return commonWin;
}
const tab = (win: CommonWindowBg, index: number) => win.childrenTabBar!.getElementAt(index) as WindowTabBarItem;

// Cleared before rather than after each test, because closing the windows in `afterEach` logs
// further steps.
beforeEach(() => {
  steps.length = 0;
  log.mockClear();
});
afterEach(() => {
  ViewManager.closeAll();
  settle();
});

describe('tabs', () => {
  test('create their pages on first use, and close the old page before the next opens', () => {
    const changes = vi.fn();
    const win = open(Third);
    // Attached after opening, so only the two taps below are counted and not the initial
    // selection.
    win.parent!.addEventListener(CommonWindowBg.COMMON_WINDOW_BG_TAB_CHANGE, changes);
    expect([win.viewStack!.numChildren, win.helpBtn!.visible]).toEqual([1, true]);
    tap(tab(win, 0));
    const third = win.GetViewByClassType(Third);
    tap(tab(win, 2));
    // The third page gets its `x` again when it is reselected, although the view is the same
    // instance.
    expect(steps).toEqual(['third x', 'third closes', 'first ', 'first closes', 'third x']);
    expect(win.GetCurViewStackElement()).toBe(third);
    expect(changes).toHaveBeenCalledTimes(2);
    expect(third!.width).toBe(win.viewStack!.width);
  });

  test('cannot be selected while they are locked', () => {
    const win = open(2);
    tap(tab(win, 1));
    // The tab bar must return to 2 as well, or it would highlight a tab whose page is not shown.
    expect([win.GetSelectedIndex(), win.childrenTabBar!.selectedIndex, steps]).toEqual([2, 2, ['third x']]);
    win.SetTabIndex(1);
    win.SetTabIndexByClass(Locked);
    expect(steps).toEqual(['third x']);
    tap(tab(win, 0));
    expect(win.GetSelectedIndex()).toBe(0);
  });

  test.each([
    ['beyond the last one', 5],
    ['of an unknown class', Unused],
    ['that is hidden', 1],
  ])('opening on a tab %s selects the first one', (_what, start) => {
    const win = open(start, (win) => {
      const [first, locked, third] = tabs();
      win.SetTabView([first, { ...locked, notShow: true }, third]);
    });
    expect(steps).toEqual(['first ']);
    tap(tab(win, 2));
    expect(steps.at(-1)).toBe('third x');
  });

  test('show red dots from the start, also for pages that are not created yet', () => {
    Framed.set = (it) => it.SetTabView(tabs());
    Framed.start = 0;
    // Opened without the helper, so that the red dots are requested before the window has settled.
    const win = ViewManager.open(Framed)!.commonWin;
    win.CheckTalRedPoint(1);
    settle();
    expect([0, 1, 2].map((i) => tab(win, i).redPoint.visible)).toEqual([false, true, false]);
    win.ClearTalRedPoint();
    expect(tab(win, 1).redPoint.visible).toBe(false);
  });

  test('are visible only if there are two or more, and one list can serve several windows', () => {
    // Both windows get the same records. `TabView` copies them, so the views created and the tabs
    // hidden in the first window leave no trace in the second.
    const records = tabs();
    const set = (win: CommonWindowBg) => {
      win.SetTabView(records);
      // Hiding the second and third tab leaves one, so the bar disappears; showing the third again
      // makes two.
      for (const i of [1, 2]) (win.viewStack as TabView).UpdateTabShowState(i, false);
    };
    let win = open(0, set);
    expect(win.childrenTabBar!.visible).toBe(false);
    (win.viewStack as TabView).UpdateTabShowState(2, true);
    expect([win.childrenTabBar!.visible, tab(win, 1).visible, tab(win, 2).visible]).toEqual([true, false, true]);
    ViewManager.closeAll();
    settle();
    win = open(0, set);
    expect(win.viewStack!.children.map(({ parent }) => parent === win.viewStack)).toEqual([true]);
    expect(steps).toEqual(['first ', 'first closes', 'first ']);
  });

  test.each([
    [5, false, 0.8],
    [5, true, 1],
    [4, false, 1],
  ])('with %i entries are scaled to fit: original size %s', (count, keep, scale) => {
    const many = Array.from({ length: count }, (_, i) => ({ ...tabs()[0], name: `排行榜奖励${i}` }));
    const win = open(0, (win) => win.SetTabView(many, keep));
    const bar = win.childrenTabBar!;
    expect(bar.scaleX).toBeCloseTo(scale);
    const ends = many.map((_, i) => tab(win, i)).map((cell) => [cell.x, cell.x + cell.width]);
    for (const [i, [from]] of ends.entries()) expect(from).toBeGreaterThanOrEqual(i ? ends[i - 1][1] : 0);
    // Cell positions are in the bar's own unscaled coordinates, so the last edge is multiplied by
    // the scale before it is compared with the width of 720.
    expect(bar.x + ends.at(-1)![1] * scale).toBeLessThanOrEqual(720);
    const { labelDisplay } = tab(win, 0);
    expect(labelDisplay!.width * labelDisplay!.scaleX).toBeLessThanOrEqual(tab(win, 0).width);
  });
});

test('the title comes from the window or the page, and an empty one hides its ribbon', () => {
  const win = open();
  expect(win.titleLabel!.text).toBe('first');
  win.Title = '云游四海录';
  expect(win.titleLabel!.scaleX).toBe(1);
  win.Title = '<font color="#2f8f5a">云游</font>四海录';
  // Markup must not count towards the length: these are still five characters at full scale, while
  // the six below shrink to 0.8.
  expect([win.titleLabel!.text, win.titleLabel!.scaleX]).toEqual(['云游四海录', 1]);
  win.Title = '云游四海仙录';
  expect(win.titleLabel!.scaleX).toBe(0.8);
  tap(tab(win, 2));
  // A title set on the window outlasts a change of tab; otherwise this would be `third`.
  expect(win.titleLabel!.text).toBe('云游四海仙录');
  win.Title = '';
  expect(win.titleGroup!.visible).toBe(false);
});

describe('closing', () => {
  const popup = (setUp?: (win: CommonWindowBg) => void) =>
    open(0, (win) => {
      win.skinName = 'CommonWindowPopupSkin';
      win.horizontalCenter = win.verticalCenter = 0;
      setUp?.(win);
    });
  // Each row holds the description, the value of `notClickMask`, the thing tapped and whether the
  // window closes.
  const ways: [string, boolean, (win: CommonWindowBg) => DisplayObject, boolean][] = [
    ['the close button closes it', false, (win) => win.closeBtn!, true],
    ['a tap outside closes it', false, (win) => win.bg!, true],
    ['a tap on the hint closes it', false, (win) => win.closeTipLayer!, true],
    ['a tap outside does not close it if this is disabled', true, (win) => win.bg!, false],
    ['the close button works even if taps outside are disabled', true, (win) => win.closeBtn!, true],
  ];
  test.each(ways)('a small window: %s', (_what, stays, target, closes) => {
    const win = popup((it) => {
      it.notClickMask = stays;
    });
    const before = vi.fn();
    win.mCallback = before;
    // The background is tapped near its corner, as the centred window would catch a tap in the
    // middle.
    tap(target(win), target(win) === win.bg ? { x: 10, y: 10 } : undefined);
    // The callback runs once if the window closes and not at all if it stays.
    expect([ViewManager.isShow(Framed), before.mock.calls.length]).toEqual([!closes, Number(closes)]);
  });

  test.each([
    ['the whole window', false],
    ['only the frame', true],
  ])('the dark ground disappears together with the frame if %s is scaled', (_what, scalesFrame) => {
    Framed.scalesFrame = scalesFrame;
    const { bg } = popup();
    // `OnOpen` has already read the flag, so it can be reset here and does not affect later tests.
    Framed.scalesFrame = false;
    const view = bg!.parent!;
    ViewManager.close(Framed);
    frame.advance(140, 20);
    expect([view.stage, bg!.parent]).toEqual([stage, view]);
    // A parent's alpha multiplies that of its children, so the product is what is seen, whichever
    // of the two fades.
    expect(view.alpha * bg!.alpha).toBeLessThan(0.1);
  });

  test('below another window, there is no hint that a tap outside closes it', () => {
    const { closeTipLayer } = popup();
    ViewManager.open(Above);
    settle();
    expect(closeTipLayer!.covered).toBe(true);
    ViewManager.close(Above);
    settle();
    expect(closeTipLayer!.covered).toBe(false);
  });

  test('the second half of a double tap does not close the new window', () => {
    popup();
    ViewManager.close(Framed);
    settle();
    // Not settled on purpose: the first tap must arrive right after opening. The set-up stored by
    // `popup` still applies, so this is a small window again.
    const { bg } = ViewManager.open(Framed)!.commonWin;
    const tapOutside = (): boolean => {
      tap(bg!, { x: 10, y: 10 });
      return ViewManager.isShow(Framed);
    };
    expect(tapOutside()).toBe(true);
    settle();
    expect(tapOutside()).toBe(false);
  });

  test('a large window has its button above all content, and a tap on its background does not close it', () => {
    const win = open();
    const window = win.parent!;
    tap(win, { x: 300, y: 700 });
    expect(ViewManager.isShow(Framed)).toBe(true);
    expect(win.closeBtn!.parent).toBe(window);
    tap(win.closeBtn!);
    expect(ViewManager.isShow(Framed)).toBe(false);
  });
});

test('the list of a small window always fits the height of the screen', () => {
  const list = Object.assign(new Scroller(), { maxHeight: 860 });
  // Taller than the list can become on either stage, so the list's height is decided by its limit
  // and not its content.
  list.viewport = Object.assign(new Group(), { height: 2000 });
  open(0, (win) => void win.addChild(list));
  const heights = [LONG, SHORT, LONG].map((height) => {
    setStageHeight(stage, height);
    settle();
    return list.height;
  });
  // The limit of 860 belongs to the short stage and grows by the extra height. Returning to `LONG`
  // gives the first value again, so changes do not add up.
  expect(heights).toEqual([860 + LONG - SHORT, 860, 860 + LONG - SHORT]);
});

test('a second frame in a window is reported and ignored', () => {
  const win = open();
  const window = win.parent as Framed;
  window.addChild(new CommonWindowBg());
  expect(log).toHaveBeenCalledWith('repeat add commonwindowbg => Framed');
  // The window keeps its first frame even though the second one was added as a child.
  expect(window.mCommonWindowBg).toBe(win);
});
