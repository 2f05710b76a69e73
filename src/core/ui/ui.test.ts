/*
 * Tests the UI helpers through UIUtils: red dots, coloured labels, scrolling, tooltips, shakes and
 * progress bars. The tests share one stage and one root view, which is emptied before each test.
 * Layout and animation do not run by themselves here, so a test calls `stage.validateNow()` or
 * `frame.advance()` before it reads a position that depends on them. List expectations follow from
 * the fixed size of Cell.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import {
  ArrayCollection,
  Component,
  frame,
  Group,
  HorizontalLayout,
  Label,
  List,
  Scroller,
  Stage,
  TabBar,
  TileLayout,
  VerticalLayout,
} from '../../engine';
import { ShowAllRootView } from '../../launcher/screen/ShowAllRootView';
import { ItemRenderer } from '../view/ItemRenderer';
import { UIUtils } from './UIUtils';

/**
 * Every cell is 100 × 40, so a column with a gap of 10 has a step of 50 px.
 */
class Cell extends ItemRenderer {
  constructor() {
    super();
    this.width = 100;
    this.height = 40;
  }
}

const stage = new Stage();
const root = new ShowAllRootView();
stage.addChild(root);

/** A list of equal cells in a view of 200 × 200 px. */
function listOf<T extends List>(list: T, layout: List['layout'], count: number): T {
  Object.assign(list, { itemRenderer: Cell, layout, width: 200, height: 200 });
  list.dataProvider = new ArrayCollection(Array.from({ length: count }, (_, i) => i));
  root.addChild(list);
  // Without this the cells would not be laid out yet, and the scroll functions need their sizes.
  stage.validateNow();
  return list;
}

beforeEach(() => {
  // Loops over a copy, because removing a child changes the list of children.
  for (const child of [...root.children]) child.removeFromParent();
});

test("a button has a single red dot, whose size does not depend on the button's scale", () => {
  const button = new Component();
  button.scaleX = button.scaleY = 0.5;
  // Hiding a dot that does not exist must not create one.
  expect(UIUtils.ShowRedPoint(button, false)).toBeUndefined();
  const dot = UIUtils.ShowRedPoint(button, true, { top: 3, right: 4 });
  // The scale is 1 / 0.5 = 2, which cancels the scale of the button.
  expect(dot).toMatchObject({ scaleX: 2, top: 3, right: 4, visible: true });
  // The second offset is ignored, since offsets apply only when the dot is created. The next line
  // therefore still finds `top` at 3.
  expect(UIUtils.ShowRedPoint(button, false, { top: 9, right: 9 })).toBe(dot);
  expect([dot?.visible, dot?.top, button.numChildren]).toEqual([false, 3, 1]);
  const entries = [
    { icon: 'a', num: 1, isShow: false },
    { icon: 'b', num: 2, isShow: true },
  ];
  UIUtils.ShowRedPointAndPointNum(button, entries);
  // The hidden entry has gone from the caller's own array, not just from the display.
  expect(entries.map(({ icon }) => icon)).toEqual(['b']);
});

test.each([
  ['nothing is left', () => [0, 5], '0', 0xd64e4e],
  ['more were used than a lost card allows', () => [-2, 3], '0', 0xd64e4e],
  ['some are left', () => [3, 5], '3/5', 0x0ca53b],
  ['there is no limit', () => [3], '3', 0x0ca53b],
])('the label of remaining uses when %s', (_what, numbers, text, color) => {
  const label = new Label();
  UIUtils.setLeftTimesLabel(label, ...(numbers() as [number, number]));
  expect(label.textFlow).toEqual([{ text, style: { textColor: color } }]);
});

test('a reached limit can be shown as good or as bad', () => {
  const color = (show: typeof UIUtils.setProgressLabel, current: number) => {
    const label = new Label();
    show(label, current, 5, 1, false, 'm');
    return [label.text, label.textFlow[0].style?.textColor];
  };
  expect([4, 5].map((n) => color(UIUtils.setProgressLabel, n))).toEqual([
    ['4.0m/5.0m', 0xd64e4e],
    ['5.0m/5.0m', 0x0ca53b],
  ]);
  // The same 5 of 5 that setProgressLabel shows in the colour for good gets the other colour here.
  expect(color(UIUtils.setProgressLabelSP, 5)).toEqual(['5.0m/5.0m', 0xd64e4e]);
});

test('lists scroll to a cell, but never past their end', () => {
  const column = listOf(new List(), Object.assign(new VerticalLayout(), { gap: 10 }), 20);
  const at = (index: number) => {
    UIUtils.ScrollToIndex(column, index, 200);
    return column.scrollV;
  };
  // Cell 20 starts at 950, but the content is 990 high and the view 200, so scrolling stops at
  // 790.
  expect([at(1), at(5), at(20)]).toEqual([0, 200, 20 * 50 - 10 - 200]);
  // The lower edge of the third cell: 40 + 50 + 50.
  expect(UIUtils.GetListItemPosY(column, 3)).toBe(140);

  const tiles = listOf(new List(), Object.assign(new TileLayout(), { requestedColumnCount: 2 }), 4);
  UIUtils.ScrollToIndex(tiles, 4, 200);
  // Cell 4 is in the second row, but both rows fit into the view, so nothing scrolls.
  expect(tiles.scrollV).toBe(0);
});

// Both rows aim at the same cell: moveToIndex counts from 0, ScrollToIndex from 1.
test.each([
  ['moveToIndex', (list: List) => list.moveToIndex(9)],
  ['ScrollToIndex', (list: List, { height }: Scroller) => UIUtils.ScrollToIndex(list, 10, height)],
])('a list of a window that is just opening scrolls as soon as it has its size: %s', (_what, scroll) => {
  const list = Object.assign(new List(), { itemRenderer: Cell, layout: new VerticalLayout() });
  const scroller = Object.assign(new Scroller(), { viewport: list, percentHeight: 100 });
  Object.assign(list.layout, { gap: 10 });
  list.dataProvider = new ArrayCollection(Array.from({ length: 30 }, (_, i) => i));
  // Must come before the scroller is added to the root, because the test is about a request made
  // while the sizes are still unknown.
  scroll(list, scroller);
  root.addChild(Object.assign(new Group(), { width: 200, height: 200 })).addChild(scroller);
  frame.advance(20);
  // Far from the end, which is at 1490 - 200 = 1290, so the limit does not hide a wrong target.
  expect(list.scrollV).toBe(9 * 50);
});

test('scrolling to a tab also shows a third of the next one', () => {
  const tabs = listOf(new TabBar(), Object.assign(new HorizontalLayout(), { gap: 0 }), 6);
  const at = (index: number) => {
    UIUtils.ScrollTabBarToIndex(tabs, 200, index);
    return Math.round(tabs.scrollH);
  };
  // The order matters, as each call starts from the position the previous one left. Tab 1 is
  // already in view; tab 2 gives 300 - 200 + 33; tab 5 is the last and gets no extra; tab 3 is now
  // to the left and gives 300 - 33.
  expect([at(1), at(2), at(5), at(3), at(0)]).toEqual([0, 133, 400, 267, 0]);
});

test('a tooltip is placed above its target, or below if there is no room, and stays on the screen', () => {
  const [target, tips] = [new Group(), new Group()];
  for (const object of [target, tips]) root.addChild(object);
  Object.assign(target, { x: 0, y: 500, width: 40, height: 60 });
  Object.assign(tips, { width: 300, height: 100 });
  const place = () => {
    UIUtils.setPopupTipsPos(target, tips);
    stage.validateNow();
    return [tips.x, tips.y];
  };
  // Above the target with a distance of 10: 500 - 100 - 10. Centring would give x = 20 - 150, so
  // the left edge of the screen limits it.
  expect(place()).toEqual([0, 390]);
  target.y = 50;
  // Above there would be only 50 px for a height of 100, so the tooltip starts at the target's
  // lower edge, 50 + 60.
  expect(place()).toEqual([0, 110]);
  Object.assign(target, { x: 340, y: 500 });
  // Here centring fits: 340 + 20 - 150 = 210.
  expect(place()).toEqual([210, 390]);
});

test('the game returns to its position after a shake, also after two', () => {
  const { x, y } = root.localToGlobal(0, 0);
  UIUtils.runEinherharComposeShakeAnim();
  frame.advance(100, 20);
  expect(root.localToGlobal(0, 0)).not.toMatchObject({ x, y });
  // Starts while the view is still displaced. If the shake took that place as its origin, the game
  // would end up shifted.
  UIUtils.runEinherharComposeShakeAnim();
  frame.advance(700, 20);
  expect(root.localToGlobal(0, 0)).toMatchObject({ x, y });
});

test('a shake starts to the left, or to the right if it is flipped', () => {
  const after = (flip: boolean) => {
    const view = new Group();
    UIUtils.runShakeProView(view, 1, 2, flip);
    frame.advance(90, 90);
    return [view.horizontalCenter, view.verticalCenter];
  };
  // Flipping mirrors the horizontal offset only.
  expect([after(false), after(true)]).toEqual([
    [-14, 14],
    [14, 14],
  ]);
});

// The marks 10 and 30 sit at 100 and 200. A score of 20 is halfway between them, hence 150, and 99
// is past the last mark, so the bar stays full.
test.each([
  [0, 0],
  [5, 50],
  [10, 100],
  [20, 150],
  [99, 200],
])('a bar with two milestones shows %i points as %i', (score, value) => {
  expect(UIUtils.getProgressCurPoint(score, [10, 30])).toEqual({ maxValue: 200, value });
});

test('adding a red dot to a component without children is reported', () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  // A Label has no `addChild`, and the cast gets it past the type check. The dot has to be
  // requested as shown.
  UIUtils.ShowRedPoint(new Label() as never, true);
  expect(log).toHaveBeenCalledExactlyOnceWith('comp 传入错误，没有addChild');
  log.mockRestore();
});
