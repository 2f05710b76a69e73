/*
 * These tests drive lists and related controls through a real `Stage`: helpers build a list of
 * `Row` cells, place it in a scroller and send touches, and the tests then read positions,
 * records, events and selection. `made` counts the cells created and `drawn` notes the records
 * drawn; both start afresh for each test. Plain rows are 40 high with a gap of 10, so they begin
 * 50 apart, and many expected numbers follow from that. Layout is deferred, so tests validate the
 * list or stage, or advance `frame`, before they rely on new cells.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import {
  ArrayCollection,
  Component,
  Event,
  frame,
  type Group,
  ItemRenderer,
  ItemTapEvent,
  List,
  ProgressBar,
  Scroller,
  Stage,
  TabBar,
  TileLayout,
  TouchEvent,
  UIEvent,
  type VerticalLayout,
  ViewStack,
} from '..';

let stage: Stage;
let made = 0;
let drawn: unknown[] = [];

class Row extends ItemRenderer {
  constructor() {
    super();
    made++;
    this.skinWidth = 200;
    this.skinHeight = 40;
  }
  /**
   * A record with a `height` sets the height of its cell. Numbers, strings and null have none, so
   * the cell keeps the height it already has.
   */
  protected override dataChanged(): void {
    drawn.push(this.data);
    if (this.data?.height) this.skinHeight = this.data.height;
  }
}

beforeEach(() => {
  stage = new Stage();
  made = 0;
  drawn = [];
});
afterEach(() => stage.removeChildren());

/**
 * Validates the stage before returning, so the cells for the visible rows exist and the caller can
 * use `getElementAt` right away.
 */
function scrolled(list: List, height = 200): List {
  const scroller = new Scroller();
  scroller.width = 200;
  scroller.height = height;
  scroller.viewport = list;
  stage.addChild(scroller);
  stage.validateNow();
  return list;
}

/**
 * `setUp` runs before the records are assigned, so a different renderer, layout or selection mode
 * already applies when the first cells are made.
 */
function listOf(rows: unknown[], setUp?: (list: List) => void): List {
  const list = new List();
  list.itemRenderer = Row;
  (list.layout as VerticalLayout).gap = 10;
  setUp?.(list);
  list.dataProvider = new ArrayCollection(rows);
  return list;
}

/**
 * Taps 5 pixels inside the cell, converted to stage coordinates, so the touch takes the same route
 * as a finger. The row must have a cell at that moment, which in a virtual list means it must be
 * visible.
 */
const tap = (list: List, index: number) => {
  const { x, y } = list.getElementAt(index)!.localToGlobal(5, 5);
  stage.touches.begin(1, x, y);
  stage.touches.end(1, x, y);
};
const numbers = (count: number) => Array.from({ length: count }, (_, i) => i);

test('a list of ten thousand rows creates cells only for the visible ones and reuses them', () => {
  const list = scrolled(listOf(numbers(10_000)));
  expect(list.contentHeight).toBe(10_000 * 50 - 10);
  // Rows 0 to 3 start at 0, 50, 100 and 150. Row 4 would start at 200, exactly where the view
  // ends, so it gets no cell.
  expect([made, list.getElementAt(3)!.data, list.getElementAt(4)]).toEqual([4, 3, undefined]);
  // The extra 5 pixels leave row 5000 partly visible and bring in row 5004 at 250,200, so five
  // cells are needed at once instead of four.
  list.scrollV = 5000 * 50 + 5;
  stage.validateNow();
  expect([list.getFirstCellIndex(), list.getElementAt(5000)!.y, list.getElementAt(5004)!.data]).toEqual([
    5000, 250_000, 5004,
  ]);
  expect(made).toBeLessThan(7);
});

test('rows of different heights are measured when they become visible', () => {
  const rows = numbers(100).map((i) => ({ height: i % 2 ? 60 : 20 }));
  const list = scrolled(listOf(rows));
  // A row of 20 and a row of 60 with their gaps take 100 together, so the starts are 0, 30, 100
  // and 130, and row 4 at 200 is out of view.
  expect(numbers(5).map((i) => list.getElementAt(i)?.y)).toEqual([0, 30, 100, 130, undefined]);
  list.scrollV = 1000;
  stage.validateNow();
  const first = list.getFirstCellIndex();
  const [a, b] = [list.getElementAt(first)!, list.getElementAt(first + 1)!];
  // Only the distance between neighbours is exact here. The absolute position depends on rows
  // further up that were never shown.
  expect(b.y - a.y).toBe(a.height + 10);
  expect(a.y).toBeLessThanOrEqual(1000);
});

test('rows smaller than the first one still fill the view', () => {
  const list = scrolled(listOf(numbers(100).map((i) => ({ height: i ? 10 : 90 }))));
  // The first row takes 100 with its gap and the others 20 each, so row 5 starts at 100 + 4 * 20 =
  // 180. A cell count based on the first height alone would leave the lower half empty.
  expect([list.getElementAt(5)!.y, list.getElementAt(6)]).toEqual([180, undefined]);
});

test('a list without a scroller is as high as its rows and has all cells', () => {
  const list = listOf([{ height: 20 }, { height: 90 }, { height: 30 }]);
  stage.addChild(list);
  stage.validateNow();
  // 20 + 10 + 90 + 10 + 30 makes 160, and the third row starts at 130.
  expect([list.height, list.getElementAt(2)!.y]).toEqual([160, 130]);
});

test('without a virtual layout each row has its own cell, whatever the drawing order', () => {
  const list = scrolled(listOf(numbers(30), (l) => (l.useVirtualLayout = false)));
  expect([made, list.getElementAt(29)!.y]).toEqual([30, 29 * 50]);
  // Moves the first cell to the end of the child order. Its position must still follow its record
  // index, not its place among the children.
  list.setChildIndex(list.getElementAt(0)!, 29);
  list.invalidateDisplayList();
  stage.validateNow();
  expect([list.getElementAt(0)!.y, list.getElementAt(29)!.y]).toEqual([0, 1450]);
});

test('new content in the same collection keeps the scroll position, and a new collection starts at the top', () => {
  const list = scrolled(listOf(numbers(100)));
  list.scrollV = 1000;
  const rows = list.dataProvider as ArrayCollection;
  const before = rows.source;
  rows.replaceAll(numbers(100).map((i) => `row ${i}`));
  list.validateNow();
  // `before` is the array held earlier and still contains 20, so `replaceAll` must not write into
  // the old array.
  expect([list.scrollV, list.getElementAt(20)!.data, before[20]]).toEqual([1000, 'row 20', 20]);
  rows.replaceAll(numbers(10));
  list.validateNow();
  // Ten rows are 490 high and the view is 200, so the old position of 1000 is cut to 290.
  expect([list.scrollV, list.getElementAt(9)!.data]).toEqual([290, 9]);
  list.dataProvider = new ArrayCollection(numbers(50));
  expect(list.scrollV).toBe(0);
});

test('the bar of a cell slides to a new value of its record, but shows the value of another record at once', () => {
  class BarRow extends Row {
    bar = this.addChild(new ProgressBar());
    protected override dataChanged(): void {
      this.bar.value = this.data.value;
    }
  }
  const list = listOf(
    numbers(50).map((id) => ({ id, value: id })),
    (l) => (l.itemRenderer = BarRow),
  );
  scrolled(list);
  const shown = () => [0, 1].map((i) => (list.getElementAt(list.getFirstCellIndex() + i) as BarRow).bar.animationValue);
  expect(shown()).toEqual([0, 1]);
  list.scrollV = 1000;
  stage.validateNow();
  expect(shown()).toEqual([20, 21]);
  // Both visible records get the value 90, but the first also changes its id from 20 to 80. It
  // counts as another record and jumps to 90, while id 21 has only begun its slide and still shows
  // 21.
  list.updateData(numbers(50).map((id) => ({ id: id === 20 ? 80 : id, value: 90 })));
  stage.validateNow();
  expect(shown()).toEqual([90, 21]);
});

test('adding or removing a record keeps the other cells, and the selection stays with its record', () => {
  const list = scrolled(listOf(['a', 'b', 'c']));
  const rows = list.dataProvider as ArrayCollection;
  list.selectedIndex = 1;
  drawn = [];
  rows.addItemAt('new', 0);
  list.validateNow();
  // Only the inserted record is drawn; the existing cells move without a new `dataChanged`. The
  // selected 'b' goes from index 1 to 2.
  expect([drawn, list.selectedItem, list.getElementAt(2)!.selected]).toEqual([['new'], 'b', true]);
  // Removing 'a' moves the selection back to index 1. Replacing the record there keeps that index
  // selected, whereas removing it later clears the selection to -1.
  rows.removeItemAt(1);
  rows.replaceItemAt('B', 1);
  list.validateNow();
  expect([drawn, list.selectedIndex, list.getElementAt(2)!.data, list.getElementAt(3)]).toEqual([
    ['new', 'B'],
    1,
    'c',
    undefined,
  ]);
  rows.removeItemAt(1);
  expect(list.selectedIndex).toBe(-1);
});

test('if a list loses a row by itself, only the rows that have moved ignore a tap', () => {
  const tapped: unknown[] = [];
  const list = scrolled(listOf([]));
  list.addEventListener(ItemTapEvent.ITEM_TAP, ({ item }: ItemTapEvent) => tapped.push(item), null);
  const show = (rows: number[]) => list.replaceRows(rows, (row) => row);
  const tapRow = (row: number) => {
    stage.touches.begin(1, 5, row * 50 + 5);
    stage.touches.end(1, 5, row * 50 + 5);
    // Empties the log as it reads it, so each call returns only its own tap, or '' if the tap was
    // ignored.
    return tapped.splice(0).join();
  };
  // The long default wait separates the steps, so that an earlier tap no longer counts as the
  // reason for the next change.
  const later = (ms = 5000) => frame.advance(ms);
  later();
  show(numbers(10));
  expect(tapRow(2), 'the first rows replace none').toBe('2');
  later();
  show([0, 1, 3, 4, 5, 6, 7, 8, 9]);
  // Without record 2, record 3 has slid under the finger and its first tap is ignored. Row 1 has
  // not moved and answers, and after that tap row 2 answers too.
  expect([tapRow(2), tapRow(1), tapRow(2)]).toEqual(['', '1', '3']);
  later();
  list.scrollV = 250;
  later();
  show([0, 1, 3, 4, 5, 6, 7, 8]);
  expect(tapRow(3), 'the end of the list has moved down to the finger').toBe('');
  later(600);
  expect(tapRow(3)).toBe('8');
  show([0, 1, 3, 4, 5, 6]);
  expect(tapRow(0), 'a change after a tap is no surprise').not.toBe('');
});

test('if a list loses a row while a finger is down, only a finger on a moved row is ignored', () => {
  const tapped: unknown[] = [];
  const list = scrolled(listOf([]));
  list.addEventListener(ItemTapEvent.ITEM_TAP, ({ item }: ItemTapEvent) => tapped.push(item), null);
  const show = (rows: number[]) => list.replaceRows(rows, (row) => row);
  const pressDuring = (row: number, change: () => void) => {
    frame.advance(5000);
    stage.touches.begin(1, 5, row * 50 + 5);
    // The rows change between press and release. The first call removes a row below the finger;
    // the second starts from that result and removes one above it, so another record arrives under
    // the finger.
    change();
    stage.touches.end(1, 5, row * 50 + 5);
    return tapped.splice(0).join();
  };
  show(numbers(10));
  expect([
    pressDuring(1, () => show([0, 1, 2, 4, 5, 6, 7, 8, 9])),
    pressDuring(3, () => show([0, 1, 4, 5, 6, 7, 8, 9])),
  ]).toEqual(['1', '']);
});

test('after a tap on something that lies above a list, the changed rows take taps at once', () => {
  const tapped: unknown[] = [];
  const list = scrolled(listOf([]));
  list.addEventListener(ItemTapEvent.ITEM_TAP, ({ item }: ItemTapEvent) => tapped.push(item), null);
  // With `afterTaps`, a recent tap on the list itself no longer lifts the protection of moved
  // rows; a tap on something else does.
  const show = (rows: number[]) => list.replaceRows(rows, (row) => row, { afterTaps: true });
  const tapAt = (y: number) => {
    stage.touches.begin(1, 5, y);
    stage.touches.end(1, 5, y);
    return tapped.splice(0).join();
  };
  show(numbers(10));
  const button = Object.assign(new Component(), { skinWidth: 40, skinHeight: 40, touchEnabled: true });
  const tapAfter = (tapFirst: () => void, rows: number[]) => {
    frame.advance(5000);
    tapFirst();
    frame.advance(200);
    show(rows);
    // At 155 the finger meets the fourth row, which is record 4 after the first change and record
    // 5 after the second.
    return tapAt(155);
  };
  const confirm = () => {
    stage.addChild(button);
    // Gives the button a frame to be laid out, so that the tap at 5, 5 hits it and not the row
    // beneath.
    frame.advance(20);
    tapAt(5);
    button.removeFromParent();
  };
  expect(tapAfter(confirm, [0, 1, 2, 4, 5, 6, 7, 8, 9])).toBe('4');
  expect(tapAfter(() => tapAt(5), [0, 1, 2, 5, 6, 7, 8, 9])).toBe('');
});

test('a null record is shown as an empty cell', () => {
  const list = scrolled(listOf(['a', null, 'c']));
  expect([list.getElementAt(1)!.data, list.getElementAt(2)!.y]).toEqual([null, 100]);
});

test('tile layouts are virtual too, and switching to a normal layout keeps the positions', () => {
  const list = listOf(numbers(1000), (l) => {
    l.layout = Object.assign(new TileLayout(), { gap: 0, requestedColumnCount: 4 });
  });
  scrolled(list);
  // A thousand records in 4 columns give 250 rows of 40, so 10,000 in height. The view holds 5
  // rows, hence 20 cells.
  expect([made, list.contentHeight]).toEqual([20, 10_000]);
  const [before] = [list.getElementAt(5)!.x];
  list.useVirtualLayout = false;
  list.layout = null;
  stage.validateNow();
  // A total of 1000 means that the 20 existing cells were kept and only 980 were added.
  expect([made, list.getElementAt(5)!.x]).toEqual([1000, before]);
});

test('only taps send events, in the order tap, changing, change, and the first two can cancel it', () => {
  const list = scrolled(listOf(numbers(4)));
  const log: string[] = [];
  for (const type of [ItemTapEvent.ITEM_TAP, UIEvent.CHANGING, Event.CHANGE])
    list.addEventListener(type, () => log.push(`${type} ${list.selectedIndex}`));
  list.selectedIndex = 1;
  expect(log).toEqual([]);
  tap(list, 2);
  tap(list, 2);
  // The new index can already be read during `itemTap`. Tapping the selected row again sends
  // `itemTap` alone.
  expect(log).toEqual(['itemTap 2', 'changing 2', 'change 2', 'itemTap 2']);
  const putBack = () => {
    list.selectedIndex = 2;
  };
  list.addEventListener(ItemTapEvent.ITEM_TAP, putBack);
  tap(list, 0);
  list.removeEventListener(ItemTapEvent.ITEM_TAP, putBack);
  list.addEventListener(UIEvent.CHANGING, (event: Event) => event.preventDefault());
  tap(list, 3);
  // Setting the index back inside `itemTap` stops both later events, while a prevented `changing`
  // stops only `change`.
  expect(log.slice(4)).toEqual(['itemTap 0', 'itemTap 3', 'changing 3']);
  expect([list.selectedIndex, list.getElementAt(2)!.selected]).toEqual([2, true]);
});

test('a button inside a cell keeps its tap, also if it removes itself', () => {
  const list = scrolled(listOf(numbers(2)));
  const log: string[] = [];
  list.addEventListener(ItemTapEvent.ITEM_TAP, ({ itemIndex }: ItemTapEvent) => log.push(`cell ${itemIndex}`));
  const button = Object.assign(new Component(), { skinWidth: 40, skinHeight: 40 });
  list.getElementAt(1)!.addChild(button);
  stage.validateNow();
  // The button has no tap listener yet, so this tap belongs to the cell although it lands on the
  // button.
  tap(list, 1);
  button.addEventListener(TouchEvent.TAP, () => {
    log.push('button');
    button.removeFromParent();
  });
  tap(list, 1);
  tap(list, 1);
  expect(log).toEqual(['cell 1', 'button', 'cell 1']);
});

test('a tab bar and its pages stay in sync, and a locked page stays closed', () => {
  const stack = new ViewStack();
  for (const name of ['一', '二', '三']) stack.addChild(Object.assign(new Component(), { name }));
  const bar = new TabBar();
  bar.itemRenderer = Row;
  bar.dataProvider = stack;
  stage.addChild(stack as Group);
  stage.addChild(bar);
  stage.validateNow();
  const seen = () => stack.children.map((page) => page.visible);
  expect([bar.selectedIndex, seen(), bar.getElementAt(2)!.data]).toEqual([0, [true, false, false], '三']);
  tap(bar, 1);
  expect([stack.selectedIndex, seen()]).toEqual([1, [false, true, false]]);
  stack.selectedIndex = 2;
  expect(bar.selectedIndex).toBe(2);
  // Refuses only the move to the first page, and neither the bar nor the stack may change then.
  bar.addEventListener(UIEvent.CHANGING, (event: Event) => event.data === 0 && event.preventDefault());
  tap(bar, 0);
  expect([bar.selectedIndex, stack.selectedIndex]).toEqual([2, 2]);
});

test('several records can be selected if the list allows it', () => {
  const list = scrolled(listOf(numbers(4), (l) => (l.allowMultipleSelection = true)));
  tap(list, 3);
  tap(list, 1);
  tap(list, 3);
  tap(list, 0);
  // The second tap on 3 deselects it. The rest stay in the order they were tapped, not sorted.
  expect([...list.selectedIndices]).toEqual([1, 0]);
});

test('cells created outside of a list show their record immediately', () => {
  const row = new Row();
  // There is no stage or validation here, so setting `data` has to call `dataChanged` directly.
  row.data = 'x';
  expect(drawn).toEqual(['x']);
});
