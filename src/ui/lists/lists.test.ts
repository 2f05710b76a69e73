/*
 * Drives the scrolling lists, carousels, paging controls and chat list through a simulated stage.
 * Most tests put a list of lettered records on the stage, feed it touches or method calls, move
 * time on with `frame.advance` and then compare positions, sizes or reported records. Cards and
 * rows measure 100 by 40, so the expected numbers follow from the record count, the gap and the
 * size of the view. The stage is new for each test, while `frame` and the message bus are shared,
 * so listeners and displayed lists have to be taken away again. Layout must be validated before
 * positions are read or touched.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import * as core from '../../core';
import { registry } from '../../core/modules/registry';
import {
  ArrayCollection,
  Button,
  type Event,
  frame,
  Group,
  HorizontalLayout,
  ItemRenderer,
  List,
  Scroller,
  Stage,
  TileLayout,
  TouchEvent,
  VerticalLayout,
} from '../../engine';
import '../touch';
import { AutoRollListController } from './AutoRollListController';
import { CirculateItemRenderer, CirculateList } from './CirculateList';
import { CirculateList2 } from './CirculateList2';
import { CScroller, CVerticalLayout } from './CScroller';
import { ListPageBtnController } from './ListPageBtnController';
import { Pages } from './Pages';
import { type RollLayout, RollList } from './RollList';

registry.add(core);
const bus = core.MessageCenter.ins();
let stage: Stage;
beforeEach(() => {
  stage = new Stage();
});
// The shared `frame` goes on driving lists that are still on a stage, so the lists of one test are
// taken off before the next one advances the time.
afterEach(() => stage.removeChildren());

/**
 * The fixed size stands in for a skin. It makes the places of a carousel multiples of 100, which
 * the expected x values rely on.
 */
class Card extends CirculateItemRenderer<string> {
  constructor(index = 0) {
    super(index);
    this.skinWidth = 100;
    this.skinHeight = 40;
  }
}

class Row extends ItemRenderer {
  constructor() {
    super();
    this.skinWidth = 100;
    this.skinHeight = 40;
  }
}

/**
 * Gives at most ten records, because the source string has ten letters. `letters(3)` is A, B, C,
 * and 0 gives an empty list.
 */
const letters = (count: number): string[] => [...'ABCDEFGHIJ'].slice(0, count);

/** Drags with one finger and optionally releases it. */
function drag([x, y]: number[], to: number[], release = true): void {
  // Cells get their places only during validation. Without it the touch could begin where no cell
  // lies yet.
  stage.validateNow();
  stage.touches.begin(1, x, y);
  // Moves in five equal steps measured from the start, so a drag from x = 150 to 50 passes 130,
  // 110, 90 and 70. The list thus sees a movement and not one jump.
  for (let step = 1; step <= 5; step++)
    stage.touches.move(1, x + ((to[0] - x) * step) / 5, y + ((to[1] - y) * step) / 5);
  // With `release` false, finger 1 stays down, and a test can look at the state during the drag.
  if (release) stage.touches.end(1, to[0], to[1]);
}

/**
 * Puts the list into a scroller of the given size and validates at once, so callers can read or
 * set scroll positions straight away.
 */
function scrolled(list: List, size: [width: number, height: number], scroller = new Scroller()): Scroller {
  [scroller.width, scroller.height] = size;
  scroller.viewport = list;
  stage.addChild(scroller);
  stage.validateNow();
  return scroller;
}

/**
 * Builds a horizontal list. The records are copied, so a list that reorders its collection does
 * not change the caller's array.
 */
function row(records: readonly unknown[], gap = 10): List {
  const list = new List();
  list.itemRenderer = Row;
  const layout = new HorizontalLayout();
  layout.gap = gap;
  list.layout = layout;
  list.dataProvider = new ArrayCollection([...records]);
  return list;
}

describe('new records', () => {
  // The new layout replaces the one from `row` together with its gap of 10, so the default gap of
  // `VerticalLayout` applies. The expected values below imply a gap of 6.
  const column = (count: number): List => {
    const list = row(letters(count));
    list.layout = new VerticalLayout();
    return list;
  };

  // None of the letters is among the new numbers, so the content counts as replaced. Seven rows
  // take 7 × 40 + 6 × 6 = 316, which leaves 316 − 100 = 216 as the end for direction 1. Direction
  // 0 goes to the start, and direction 7 stays at 100.
  test.each([
    [0, 0],
    [1, 216],
    [7, 100],
  ])('stop a running swipe, and the list scrolls to its configured end: direction %i', (direction, expected) => {
    const list = column(10);
    list.displayDirection = direction;
    const scroller = scrolled(list, [100, 100]);
    list.scrollV = 100;
    // The swipe keeps a position of its own. It has to match `scrollV`, or the throw would not
    // start from 100.
    scroller.touchScrollV.currentScrollPos = 100;
    scroller.touchScrollV.throwTo(300, 1000);
    list.updateData([1, 2, 3, 4, 5, 6, 7]);
    // Lasts longer than the 1000 of the throw, so a swipe that was not stopped would have moved
    // the list away from the expected place.
    frame.advance(2000);
    expect(list.scrollV).toBe(expected);
  });

  // `of` creates new objects on every call, so records can be recognised only by the id inside
  // them, not by identity. The second case has the id nested in the first element of a row, under
  // `cfg`.
  test.each([
    ['records with an id', (id: string): unknown => ({ id })],
    ['rows of a shop', (id: string): unknown => [{ cfg: { id } }]],
  ])('do not stop a running swipe if some of the records stay: %s', (_name, record) => {
    const of = (ids: string[]) => ids.map(record);
    const list = column(0);
    list.dataProvider = of(letters(9));
    const scroller = scrolled(list, [100, 100]);
    scroller.touchScrollV.throwTo(200, 1000);
    frame.advance(300);
    const before = list.scrollV;
    // One record is added in front and the nine others stay. The target of 200 is within reach
    // before and after the change, so the swipe can still end exactly there.
    list.updateData(of(['new', ...letters(9)]));
    frame.advance(100);
    expect(list.scrollV).toBeGreaterThan(before);
    frame.advance(2000);
    expect(list.scrollV).toBe(200);
  });

  test('keep the position of a list that does not move', () => {
    const list = column(10);
    list.displayDirection = 1;
    scrolled(list, [100, 100]);
    list.scrollV = 60;
    list.updateData(letters(9));
    frame.advance(50);
    expect(list.scrollV).toBe(60);
  });

  // A row and its gap take 50, so index 5 lies at 250. Index 99 ends at the largest position, 10 ×
  // 40 + 9 × 10 − 100 = 390, and −1 ends at 0.
  test('can be scrolled into view by index from any position', () => {
    const list = column(10);
    (list.layout as VerticalLayout).gap = 10;
    scrolled(list, [100, 100]);
    const places = [5, 99, 4, -1].map((index) => {
      list.moveToIndex(index);
      stage.validateNow();
      return list.scrollV;
    });
    expect(places).toEqual([250, 390, 200, 0]);
  });
});

describe('a carousel', () => {
  const chosen: string[] = [];
  // The listener is added before `updateData`, because filling the ring already reports a
  // selection. With three places the middle one is selected, which is B.
  const carousel = (count: number, slots = 3): CirculateList => {
    const ring = new CirculateList();
    ring.itemRenderer = Card;
    ring.addEventListener(CirculateList.EVENT_SELECT_CHANGED, (event: Event) => chosen.push(event.data.data));
    stage.addChild(ring);
    ring.updateData(letters(count), false, slots);
    return ring;
  };
  const settle = () => frame.advance(250);
  // The tests of this group share `chosen`, so it must be emptied in place; the listeners hold on
  // to the same array.
  beforeEach(() => {
    chosen.length = 0;
  });

  test('rotates in both directions and reports its selection', () => {
    const ring = carousel(5);
    for (let i = 0; i < 3; i++) {
      ring.moveLeft();
      settle();
    }
    expect(ring.scrollTo((record) => record === 'C')).toBe(true);
    settle();
    // B comes from filling the ring. Three moves to the left give A, E and D, passing from the
    // first record to the last, and `scrollTo` gives C.
    expect(chosen.join('')).toBe('BAEDC');
    const places = () => ring.children.map(({ x }) => x);
    const before = places();
    // A search without a match returns false and leaves the cards where they are.
    expect(ring.scrollTo((record) => record === 'Z')).toBe(false);
    expect(places()).toEqual(before);
  });

  // The ring has to repeat records to fill five places. The second check makes sure that a move
  // leaves no gap either.
  test.each([1, 2])('with only %i records, all five places have a card', (count) => {
    const ring = carousel(count, 5);
    const taken = () => [0, 100, 200, 300, 400].filter((place) => ring.children.some(({ x }) => x === place));
    expect(taken()).toHaveLength(5);
    ring.moveRight();
    settle();
    expect(taken()).toHaveLength(5);
  });

  test('of five cards the middle one is largest, also while the player drags', () => {
    class Sized extends Card {
      override readonly mainGroup = new Group();
    }
    const ring = new CirculateList();
    ring.itemRenderer = Sized;
    stage.addChild(ring);
    ring.updateData(letters(7), true, 5);
    // Lists the scales of the cards in view from left to right. Spare cards outside the five
    // places are left out, and the limit of −50 still admits a card dragged to −40.
    const sizes = () =>
      ring.children
        .filter(({ x }) => x > -50 && x < 450)
        .sort((a, b) => a.x - b.x)
        .map((card) => Number((card as Sized).mainGroup.scaleX.toFixed(2)));
    expect(sizes()).toEqual([0.6, 0.6, 1, 0.6, 0.6]);
    ring.scrollTo((record) => record === 'F');
    // Only 20 pass, yet the sizes are already those of a ring at rest.
    frame.advance(20);
    expect(sizes()).toEqual([0.6, 0.6, 1, 0.6, 0.6]);
    drag([250, 20], [210, 20], false);
    // The drag moves the cards by −40. The middle card is then 40 from its place and has 1 − 0.4 ×
    // 0.4 = 0.84, and its right neighbour is 60 away and has 1 − 0.6 × 0.4 = 0.76. Cards at a
    // distance of 100 or more stay at 0.6.
    expect(sizes()).toEqual([0.6, 0.6, 0.84, 0.76, 0.6]);
    ring.moveRight();
    frame.advance(60);
    drag([250, 20], [210, 20], false);
    const held = sizes();
    // The finger is still down, so nothing but the interrupted animation could change the sizes
    // now.
    frame.advance(200);
    expect(sizes(), 'a drag ends the running animation').toEqual(held);
  });

  // The first letter of each expected text comes from filling the ring. The drag by 4 adds nothing
  // because B is already selected. The tap at x = 250 hits the card between 200 and 300, which is
  // C. A single record fills all the places, so dragging it selects A again.
  test.each([
    ['a drag by the width of a card selects the next card', 5, [150, 20], [50, 20], 'BC'],
    ['a short drag counts as a tap on the selected card', 5, [150, 20], [146, 20], 'B'],
    ['a tap on another card selects it', 5, [250, 20], [250, 20], 'BC'],
    ['a single card cannot be dragged away', 1, [150, 20], [40, 20], 'AA'],
  ])('%s', (_what, count, from, to, expected) => {
    carousel(count);
    drag(from, to);
    settle();
    expect(chosen.join('')).toBe(expected);
  });

  test('a touch stops a running animation, and the cards end at their positions', () => {
    const ring = carousel(5);
    ring.moveRight();
    // Stops in the middle of the move, since `settle` allows 250 for a whole one. The drag thus
    // starts with the cards between two places.
    frame.advance(80);
    drag([150, 20], [60, 20]);
    settle();
    expect(ring.selected!.x).toBe(100);
    // All remainders must be 0, so the set has one member. A card at −100 gives −0, which a `Set`
    // stores as 0.
    expect(new Set(ring.children.map(({ x }) => x % 100))).toEqual(new Set([0]));
  });
});

describe('a list that scrolls automatically', () => {
  // Advances in separate frames of 30, because the list moves a little with every frame. One step
  // scrolls by 2.4.
  const steps = (count: number) => {
    for (let i = 0; i < count; i++) frame.advance(30);
  };
  const text = (list: List) => (list.dataProvider as ArrayCollection<string>).source.join('');

  // A cell with its gap takes 110. After 45 steps the list is at 45 × 2.4 = 108 and still in
  // order. The next step reaches 110.4, so A goes to the end and 110 is subtracted, which leaves
  // 0.4 without a visible jump.
  test('moves records that left at the start to the end', () => {
    const list = row(letters(5));
    new AutoRollListController(scrolled(list, [300, 40]));
    steps(45);
    expect([text(list), Math.round(list.scrollH)]).toEqual(['ABCDE', 108]);
    steps(1);
    expect([text(list), list.scrollH]).toEqual(['BCDEA', expect.closeTo(0.4)]);
  });

  // Three records take 320 and the view 310, so there is room to scroll by only 10, while a record
  // leaves only after 110. The 90 steps cover 216 and so include the first change of order.
  test('always fills the view, even if the records are hardly wider', () => {
    const list = row(letters(3));
    const scroller = scrolled(list, [310, 40]);
    new AutoRollListController(scroller);
    for (let step = 0; step < 90; step++) {
      steps(1);
      expect(scroller.maxScrollH - list.scrollH, `step ${step}`).toBeGreaterThanOrEqual(0);
    }
  });

  // The list has already moved by 24 when its records change. Two records take 210, less than the
  // view of 300, so the list must return to 0 and keep its order.
  test.each([
    ['emptied', 0],
    ['filled with too few records to scroll', 2],
  ])('stops when it is %s', (_what, count) => {
    const list = row(letters(5));
    new AutoRollListController(scrolled(list, [300, 40]));
    steps(10);
    list.updateData(letters(count));
    steps(60);
    expect([text(list), list.scrollH]).toEqual([letters(count).join(''), 0]);
  });

  test('pauses off the stage, and reports lists that it cannot scroll', () => {
    const list = row(letters(5));
    const scroller = scrolled(list, [300, 40]);
    const roll = new AutoRollListController(scroller);
    scroller.removeFromParent();
    steps(10);
    // Off the stage the list does not move, and the scroller has its policy `auto`, so it can be
    // scrolled by hand.
    expect([list.scrollH, scroller.scrollPolicyH]).toEqual([0, 'auto']);
    stage.addChild(scroller);
    roll.startRoll();
    steps(1);
    expect(list.scrollH).toBeGreaterThan(0);
    // A tile layout has no single row or column to move records along, and `startRoll` throws
    // instead of doing nothing.
    list.layout = new TileLayout();
    expect(() => roll.startRoll()).toThrow('功能未实现');
  });
});

describe('a ring list', () => {
  const ring = (): RollList => {
    const list = new RollList();
    list.itemRenderer = Row;
    list.width = list.height = 300;
    list.dataProvider = new ArrayCollection(letters(4));
    stage.addChild(list);
    stage.validateNow();
    return list;
  };
  const angle = (list: RollList) => (list.layout as RollLayout).currentRadian;

  // Children are drawn in order, so the last one, A, is on top, while `getElementAt` counts by
  // record. Cell A has its centre at (150, 250), which is 100 straight below the centre of the
  // ring at (150, 150).
  test('draws the front cell on top and the back cell at the bottom', () => {
    const list = ring();
    const order = list.children.map((cell) => (cell as Row).data);
    expect([order[0], order[3]]).toEqual(['C', 'A']);
    expect([list.getElementAt(0)!.x, list.getElementAt(0)!.y]).toEqual([100, 230]);
  });

  test('rotates automatically, and follows the first finger while it is down', () => {
    const list = ring();
    const start = angle(list);
    frame.advance(1000);
    // The ring turns by about 30 degrees in 1000.
    expect(angle(list) - start).toBeCloseTo(Math.PI / 6, 1);
    const held = angle(list);
    // From the right of the centre to a point below it is a quarter turn. The second finger goes
    // on by another quarter, which must not be added.
    drag([250, 150], [150, 250], false);
    stage.touches.begin(2, 150, 250);
    stage.touches.move(2, 50, 150);
    frame.advance(20);
    expect(angle(list) - held).toBeCloseTo(Math.PI / 2);
    // Finger 1 was not released. Leaving the stage has to end the hold, or the ring would not turn
    // again. At the speed measured above, 500 give about 0.26, hence the limit of 0.2.
    list.removeFromParent();
    stage.addChild(list);
    frame.advance(500);
    expect(angle(list) - held).toBeGreaterThan(Math.PI / 2 + 0.2);
  });
});

describe('cells on an arc', () => {
  const arch = (count: number): CirculateList2 => {
    const strip = new CirculateList2();
    strip.itemRenderer = Card;
    strip.showHeight = 40;
    strip.height = 100;
    stage.addChild(strip);
    strip.setData(letters(count), 300, 300);
    return strip;
  };
  const places = (strip: CirculateList2) => strip.children.map(({ x }) => x);

  // Five cards take 500 in a view of 300, so the first card may lie between −200 and 0. Two cards
  // fit and return to 0. In each case the card checked for its height is the one at x = 100, in
  // the middle of the view, where the arc puts it at 40.
  test.each([
    ['after a drag beyond the last cell', 5, [280, 20], [30, 20], -200],
    ['after a drag beyond the first cell', 5, [30, 20], [280, 20], 0],
    ['if all of them are visible', 2, [30, 20], [200, 20], 0],
  ])('spring back %s', (_what, count, from, to, first) => {
    const strip = arch(count);
    drag(from, to);
    frame.advance(250);
    expect(places(strip)).toEqual(letters(count).map((_, i) => first + i * 100));
    expect(strip.getChildAt(first ? 3 : 1)!.y).toBeCloseTo(40);
  });

  test('only a tap reports the touched cell, not a drag or a cancelled touch', () => {
    const heard = vi.fn();
    // `arch` serves only as the owner of the listener, so that `removeAll(arch)` at the end can
    // take it off the shared bus.
    bus.addListener(CirculateList2.EVENT_TOUCH_TAP, heard, arch);
    const strip = arch(5);
    drag([150, 60], [80, 60]);
    frame.advance(250);
    stage.touches.begin(1, 50, 45);
    stage.touches.cancel(1);
    frame.advance(20);
    expect(heard).not.toHaveBeenCalled();
    stage.touches.begin(1, 50, 45);
    stage.touches.end(1, 50, 45);
    frame.advance(20);
    expect(heard).toHaveBeenCalledOnce();
    // The drag moved the cards to the left by 70, so x = 50 now falls on the second card and not
    // on the first.
    expect(heard.mock.calls[0][0] === strip.getChildAt(1)).toBe(true);
    bus.removeAll(arch);
  });
});

describe('page buttons', () => {
  // Ten cells without a gap take 1000, so a view of 300 scrolls up to 700 and shows three records
  // per page.
  const pages = (count: number) => {
    const list = row(letters(count), 0);
    const [left, right] = [new Button(), new Button()];
    stage.addChild(left);
    stage.addChild(right);
    scrolled(list, [300, 40]);
    const controller = new ListPageBtnController(list, left, right, 100);
    controller.OnRefresh();
    const shown = () => [left.visible, right.visible];
    return { list, left, right, controller, shown };
  };
  // Sends the tap straight to the button, without a touch on the stage, so the position of the
  // buttons does not matter.
  const press = (button: Button) => button.dispatchEvent(new TouchEvent(TouchEvent.TAP, 0, 0, 0));

  test('are visible only if there are more pages, and turn one page at a time', () => {
    const { list, right, shown } = pages(10);
    expect(shown()).toEqual([false, true]);
    press(right);
    press(right);
    frame.advance(450);
    // The second press came while the page was still turning and adds nothing: the list is at 300,
    // not 600.
    expect([list.scrollH, ...shown()]).toEqual([300, true, true]);
    for (let i = 0; i < 3; i++) {
      press(right);
      frame.advance(450);
    }
    // Three more presses lead to 600 and then to 700, where the last one changes nothing. Three
    // records fill the view exactly, so neither button is needed.
    expect([list.scrollH, ...shown()]).toEqual([700, true, false]);
    expect(pages(3).shown()).toEqual([false, false]);
  });

  test('have a red dot if a record on their side has one', () => {
    const { left, right, controller } = pages(10);
    // Records 3 to 5 are now in view, so a mark on 0 belongs to the left button and one on 9 to
    // the right one.
    controller.SetLeftIndex(3);
    controller.m_RedList = letters(10).map((_, i) => i === 0 || i === 9);
    const dots = () => [left, right].map((button) => !!button.getChildByName('redPoint')?.visible);
    expect(dots()).toEqual([true, true]);
    controller.m_RedList = letters(10).map((_, i) => i === 9);
    expect(dots()).toEqual([false, true]);
  });
});

describe('a chat list', () => {
  const chat = (count: number) => {
    const list = new List();
    list.itemRenderer = Row;
    const layout = new CVerticalLayout();
    layout.gap = 10;
    list.layout = layout;
    list.dataProvider = new ArrayCollection(letters(count));
    const scroller = scrolled(list, [100, 190], new CScroller());
    // Reads the visible lines from top to bottom. The order of the children need not match their
    // places, hence the sorting.
    const seen = () =>
      [...list.children]
        .filter(({ visible }) => visible)
        .sort((a, b) => a.y - b.y)
        .map((cell) => (cell as Row).data)
        .join('');
    return { list, scroller, seen };
  };

  // Record 0 is the latest line and lies lowest. The view of 190 holds exactly four rows, 4 × 40 +
  // 3 × 10. With three rows the oldest is at 0 and the latest at 100; with ten the latest is at
  // 150 and touches the lower edge.
  test('shows the latest lines at the bottom, and starts at the top if there are few', () => {
    const short = chat(3);
    expect(short.list.getElementAt(2)!.y).toBe(0);
    expect(short.list.getElementAt(0)!.y).toBe(100);
    const long = chat(10);
    expect(long.seen().endsWith('DCBA')).toBe(true);
    expect(long.list.getElementAt(0)!.y).toBe(150);
  });

  test('scrolls up to the oldest line and back to the latest', () => {
    const { list, scroller, seen } = chat(10);
    drag([50, 20], [50, 180]);
    frame.advance(3000);
    // Older lines lie above the start, so scrolling to them makes `scrollV` negative. Ten rows
    // take 490, which makes 190 − 490 = −300 the limit, however far the throw aims.
    expect(list.scrollV).toBeLessThan(0);
    scroller.touchScrollV.throwTo(-5000, 10);
    frame.advance(1000);
    expect(list.scrollV).toBe(-300);
    expect(seen().startsWith('JIHG')).toBe(true);
    stage.touches.wheel(50, 50, 0, 5000);
    expect(list.scrollV).toBe(0);
    list.updateData(letters(2));
    stage.validateNow();
    expect([list.scrollV, seen()]).toEqual([0, 'BA']);
  });
});

// Five items make the pages 12, 34 and 5. Without `round`, the third turn forward finds no further
// page and shows nothing; with it, turning back from the first page leads to the last.
test.each<[round: boolean, turns: number[], shown: string]>([
  [false, [1, 1, 1, -1], '12 34 5 34'],
  [true, [-1, 1, 1], '12 5 12 34'],
])('two arrows turn the pages, wrapping at the end: %s', (round, turns, shown) => {
  const [left, right] = [new Button(), new Button()];
  const seen: string[] = [];
  const pages = new Pages<number>({ left, right, size: 2, round, show: (items) => seen.push(items.join('')) });
  pages.open([1, 2, 3, 4, 5]);
  for (const by of turns) (by < 0 ? left : right).dispatchEventWith(TouchEvent.TAP);
  expect(seen.join(' ')).toBe(shown);
  pages.open([1, 2, 3], 3);
  // Page 3 does not exist for three items, so the last page, 1, is opened. Its right button is
  // visible only if the pages wrap. An empty list hides both buttons in either mode.
  expect([pages.page, left.visible, right.visible]).toEqual([1, true, round]);
  pages.open([]);
  expect([pages.page, pages.count, left.visible, right.visible]).toEqual([0, 0, false, false]);
});
