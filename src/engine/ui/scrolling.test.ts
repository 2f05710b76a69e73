/*
 * Plays gestures on scrollers and checks where the content ends up and which events it receives.
 * `scrollerWith` builds a scroller, `shown` puts it on the stage and lays it out, and `press`,
 * `drag` and `release` then move finger 1. These three share the position in `at`, so a gesture
 * has to start with `press`. Time moves on through `frame.advance`, either inside `drag` or called
 * directly to let a throw or a bounce run. Several gestures begin with a one-step `drag` that
 * starts the scrolling without moving the content, so the expected positions count only the
 * distance after it.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import {
  ArrayCollection,
  Event,
  frame,
  Group,
  HorizontalLayout,
  Image,
  ItemRenderer,
  List,
  Rect,
  Scroller,
  Stage,
  TouchEvent,
  TouchScroll,
  Tween,
  UIEvent,
  VerticalLayout,
} from '..';

let stage: Stage;
beforeEach(() => {
  stage = new Stage();
});
afterEach(() => stage.removeChildren());

/** A view of 200 × 200 px on content of this size, which contains one touchable object. */
function scrollerWith(width: number, height: number, scroller = new Scroller()): Scroller & { pressed: string[] } {
  const content = new Rect();
  content.width = width;
  content.height = height;
  content.touchEnabled = true;
  const pressed: string[] = [];
  // The names are stored in the order in which the events arrive, so a test can tell a tap (`END`,
  // then `TAP`) from a press that scrolling took over (`CANCEL`).
  for (const type of [TouchEvent.TAP, TouchEvent.CANCEL, TouchEvent.END])
    content.addEventListener(type, () => pressed.push(type));
  const port = new Group();
  port.addChild(content);
  scroller.viewport = port;
  scroller.width = scroller.height = 200;
  return Object.assign(scroller, { pressed });
}

/**
 * Without the immediate layout, the scroller would not yet know the sizes that limit its scrolling
 * when the first touch arrives.
 */
function shown<T extends Scroller>(scroller: T): T {
  stage.addChild(scroller);
  stage.validateNow();
  return scroller;
}

/**
 * The last position of finger 1 in stage pixels. `drag` continues from here and `release` lifts
 * the finger here.
 */
let at = [0, 0];
const press = (x: number, y: number) => {
  at = [x, y];
  stage.touches.begin(1, x, y);
};
/** Moves the finger by this distance, one step per frame. */
const drag = (dx: number, dy: number, steps = 5) => {
  for (let i = 0; i < steps; i++) {
    at = [at[0] + dx / steps, at[1] + dy / steps];
    stage.touches.move(1, at[0], at[1]);
    frame.advance(16, 16);
  }
};
const release = () => stage.touches.end(1, at[0], at[1]);

test('the content follows the finger, and the pressed object is released without a tap', () => {
  const scroller = shown(scrollerWith(200, 1000));
  press(100, 150);
  // A total of 3 px is too short to start scrolling, so the content stays at 0 and the release
  // still counts as a tap.
  drag(0, -3);
  release();
  expect([scroller.viewport!.scrollV, scroller.pressed]).toEqual([0, [TouchEvent.END, TouchEvent.TAP]]);
  scroller.pressed.length = 0;
  press(100, 150);
  // This single step of 20 px starts the scrolling and cancels the press, but is not added to the
  // position. Only the next 50 px are, which gives 50 rather than 70.
  drag(0, -20, 1);
  drag(0, -50);
  expect(scroller.viewport!.scrollV).toBe(50);
  // The finger rests before it is lifted, so the release does not throw the content and the
  // position stays at 50.
  frame.advance(200);
  release();
  expect(scroller.pressed).toEqual([TouchEvent.CANCEL]);
  expect(scroller.viewport!.scrollV).toBe(50);
});

test('a scroller that grows at its end shows no empty space and still scrolls', () => {
  const scroller = shown(scrollerWith(200, 1000));
  stage.touches.wheel(100, 100, 0, 5000);
  expect(scroller.viewport!.scrollV).toBe(800);
  // The largest position is the content height minus the view height. At first it is 1000 - 200 =
  // 800, and a height of 300 lowers it to 700. A view of 1200 is larger than the content, which
  // leaves only 0, and shrinking it again does not bring the old position back.
  for (const [height, position] of [
    [300, 700],
    [1200, 0],
    [200, 0],
  ]) {
    scroller.height = height;
    stage.validateNow();
    expect(scroller.viewport!.scrollV).toBe(position);
  }
});

test('the wheel leaves the zoom to the browser', () => {
  const scroller = shown(scrollerWith(200, 1000));
  // The last argument marks a wheel event that is meant as zoom. The result is then true and
  // nothing moves, while a normal wheel event returns false and scrolls by its 30 px.
  expect([stage.touches.wheel(100, 100, 0, 30, true), scroller.viewport!.scrollV]).toEqual([true, 0]);
  expect([stage.touches.wheel(100, 100, 0, 30), scroller.viewport!.scrollV]).toEqual([false, 30]);
});

test('a swipe continues, ends inside the content and then sends its end event; a touch stops it', () => {
  const scroller = shown(scrollerWith(200, 1000));
  const log: string[] = [];
  scroller.addEventListener(UIEvent.CHANGE_END, () => log.push('end'));
  press(100, 190);
  drag(0, -150);
  release();
  const thrown = scroller.viewport!.scrollV;
  frame.advance(100);
  expect(scroller.viewport!.scrollV).toBeGreaterThan(thrown + 20);
  expect([scroller.touchScrollV.playing, log]).toEqual([true, []]);
  press(100, 100);
  const held = scroller.viewport!.scrollV;
  frame.advance(500);
  // While the finger holds the stopped content, the end event is not sent, because the same touch
  // may go on scrolling.
  expect([scroller.viewport!.scrollV, log]).toEqual([held, []]);
  drag(0, -90);
  release();
  frame.advance(8000);
  // The second throw is strong enough to reach the end, 1000 - 200 = 800. The log has a single
  // entry although the content was thrown twice.
  expect([scroller.viewport!.scrollV, log]).toEqual([800, ['end']]);
});

test('a touch on fast content only stops it, because what it hits is chance', () => {
  const scroller = shown(scrollerWith(200, 10_000));
  // Content that has almost stopped takes taps again.
  for (const [distance, events] of [
    [500, [TouchEvent.CANCEL]],
    [10, [TouchEvent.END, TouchEvent.TAP]],
  ] as const) {
    press(100, 190);
    drag(0, -100);
    release();
    // `remaining` is the distance that the throw still has to cover. Waiting for a distance
    // instead of a time makes the speed at the next touch predictable: 500 px left is still fast,
    // 10 px is almost at rest.
    while (scroller.touchScrollV.remaining > distance) frame.advance(16);
    expect(scroller.touchScrollV.playing).toBe(true);
    scroller.pressed.length = 0;
    press(100, 100);
    const held = scroller.viewport!.scrollV;
    frame.advance(100);
    release();
    frame.advance(1000);
    // In both cases the content stays where the touch stopped it, even long after the release.
    expect([scroller.viewport!.scrollV, scroller.pressed]).toEqual([held, events]);
  }
});

test('content that a touch stops beyond its end still returns', () => {
  const scroller = shown(scrollerWith(200, 1000));
  for (const distance of [60, 5]) {
    press(100, 50);
    drag(0, 100);
    release();
    // The loop also waits until the position is no longer positive, so that the touch below hits
    // content beyond its start.
    while (scroller.touchScrollV.remaining > distance || scroller.viewport!.scrollV > 0) frame.advance(8);
    expect(scroller.viewport!.scrollV).toBeLessThan(0);
    press(100, 100);
    release();
    frame.advance(500);
    expect(scroller.viewport!.scrollV).toBe(0);
  }
});

test('past the end the content follows half as far and springs back, or does not move at all', () => {
  const scroller = shown(scrollerWith(200, 1000));
  const port = scroller.viewport!;
  press(100, 50);
  drag(0, 10, 1);
  drag(0, 100);
  // The first 10 px only start the scrolling. The other 100 px pull beyond the start, where they
  // count half: -50.
  expect(port.scrollV).toBe(-50);
  release();
  frame.advance(4000);
  expect(port.scrollV).toBe(0);
  scroller.bounces = false;
  press(100, 50);
  drag(0, 110);
  expect(port.scrollV).toBe(0);
});

test('a changed scroll policy applies immediately, also to a running touch', () => {
  const scroller = shown(scrollerWith(1000, 200));
  const port = scroller.viewport!;
  press(150, 100);
  scroller.scrollPolicyH = 'off';
  // The scroller ignores these moves, but the touch goes on. Once the policy is `auto` again, the
  // same finger can start to scroll without a new press.
  drag(-60, 0);
  expect(port.scrollH).toBe(0);
  scroller.scrollPolicyH = 'auto';
  drag(-10, 0, 1);
  drag(-30, 0);
  expect(port.scrollH).toBe(30);
  scroller.scrollPolicyH = 'off';
  drag(-20, 0);
  scroller.scrollPolicyH = 'auto';
  drag(-5, 0);
  // The 20 px moved while the policy was `off` are not made up for later: 30 + 5 = 35.
  expect(port.scrollH).toBe(35);
  // This ends the scroller's part in the running touch, so the last 40 px change nothing.
  scroller.onRemoveListeners();
  drag(-40, 0);
  expect(port.scrollH).toBe(35);
});

test('a touch can drag a cell, scroll, and become a pinch with a second finger', () => {
  const scroller = scrollerWith(1000, 200);
  const page = stage.addChild(new Group());
  page.addChild(scroller);
  stage.validateNow();
  const port = scroller.viewport!;
  const cell = port.getElementAt(0)!;
  let dragged = 0;
  let pinched = 0;
  // Moving upwards drags the cell, and the list does not scroll during this time.
  cell.addEventListener(TouchEvent.MOVE, ({ stageY }: TouchEvent) => {
    if (stageY < 90) scroller.scrollPolicyH = 'off';
    if (scroller.scrollPolicyH === 'off') dragged++;
  });
  cell.addEventListener(TouchEvent.END, () => (scroller.scrollPolicyH = 'auto'));
  const pinch = (event: TouchEvent) => {
    if (stage.touches.count < 2) return;
    event.stopPropagation();
    if (event.type === TouchEvent.BEGIN) scroller.onRemoveListeners();
    else pinched++;
  };
  // The listener runs in the capture phase with a high priority, so it sees each event before the
  // cell inside the page does and can stop it there.
  for (const type of [TouchEvent.BEGIN, TouchEvent.MOVE]) page.addEventListener(type, pinch, page, true, 100);

  press(100, 100);
  drag(0, -20);
  drag(-60, 0);
  // The drag upwards goes through 96, 92, 88, 84 and 80, and the last three are below 90. With the
  // five steps to the left, that makes 8 moves of the cell.
  expect([port.scrollH, dragged]).toEqual([0, 8]);
  release();
  press(150, 100);
  drag(-10, 0, 1);
  drag(-30, 0);
  expect([port.scrollH, dragged]).toEqual([30, 8]);
  stage.touches.begin(2, 20, 100);
  drag(-50, 0);
  stage.touches.move(2, 10, 100);
  // Five moves of the first finger and one of the second make 6. The list stays at 30, because the
  // second finger's `BEGIN` made it let go.
  expect([port.scrollH, pinched]).toEqual([30, 6]);
});

test("of nested scrollers, the innermost one that can scroll in the finger's direction follows it", () => {
  const outer = new Scroller();
  const page = new Group();
  const across = scrollerWith(1000, 200);
  const along = scrollerWith(200, 1000);
  along.y = 210;
  page.addChild(across);
  page.addChild(along);
  // This makes the page 420 + 1000 = 1420 px high, so the outer scroller, 600 px high, has
  // something to scroll.
  const tall = Object.assign(new Image(), { y: 420, width: 10, height: 1000 });
  page.addChild(tall);
  outer.viewport = page;
  outer.width = 200;
  outer.height = 600;
  shown(outer);
  const moved = (x: number, y: number, dx: number, dy: number) => {
    press(x, y);
    // The way is split into two drags, so that the second half still moves the content after the
    // first has started the scrolling.
    drag(dx / 2, dy / 2);
    drag(dx / 2, dy / 2);
    release();
    frame.advance(5000);
    const result = [outer.viewport!.scrollV, across.viewport!.scrollH, along.viewport!.scrollV].map((v) => v > 0);
    // All three start from 0 again, because `moved` only reports whether a position is above 0.
    for (const port of [outer.viewport!, across.viewport!, along.viewport!]) port.setScroll(0, 0);
    return result;
  };
  expect(moved(100, 100, -80, 0)).toEqual([false, true, false]);
  expect(moved(100, 100, 0, -80)).toEqual([true, false, false]);
  expect(moved(100, 300, 0, -80)).toEqual([false, false, true]);
});

test('the scroll position can be set and animated, and each change sends an event', () => {
  const scroller = shown(scrollerWith(200, 1000));
  const port = scroller.viewport!;
  let changes = 0;
  scroller.addEventListener(Event.CHANGE, () => changes++);
  Tween.get(port).to({ scrollV: 100 }, 100);
  frame.advance(50, 50);
  expect([port.scrollV, changes]).toEqual([50, 1]);
  frame.advance(50, 50);
  expect([port.scrollV, changes]).toEqual([100, 2]);
  port.getElementAt(0)!.height = 220;
  stage.validateNow();
  // The content is now only 20 px higher than the view, so the next layout pulls the position back
  // from 100 to 20.
  expect(port.scrollV).toBe(20);
});

test('a scroller can define its own touch scrolling, such as content aligned to the bottom', () => {
  class BottomScroll extends TouchScroll {
    /**
     * Positions run from `-length` up to 0 here, so 0 shows the bottom and scrolling up makes them
     * negative.
     */
    protected override range(length: number): [number, number] {
      return [-length, 0];
    }
  }
  class BottomScroller extends Scroller {
    protected override createTouchScroll(update: (position: number) => void): TouchScroll {
      return new BottomScroll(update, this.endHandler, this);
    }
  }
  const scroller = shown(scrollerWith(200, 1000, new BottomScroller()));
  press(100, 50);
  drag(0, 10, 1);
  drag(0, 100);
  // Negative positions are inside this range, so the 100 px count in full. With the normal range
  // they would be halved to -50.
  expect(scroller.viewport!.scrollV).toBe(-100);
  release();
  frame.advance(9000);
  expect(scroller.viewport!.scrollV).toBeLessThan(-100);
  press(100, 190);
  drag(0, -180);
  drag(0, -900);
  release();
  frame.advance(9000);
  expect(scroller.viewport!.scrollV).toBe(0);
});

test('objects outside of the visible area cannot be touched', () => {
  const scroller = shown(scrollerWith(200, 1000));
  // The content is 1000 px high and would reach this point, but the view ends at 200.
  expect(stage.hitTest(100, 250)).toBeNull();
  expect(stage.hitTest(100, 150)).toBe(scroller.viewport!.getElementAt(0));
});

test('a row of cells is clipped only while it is larger than its scroller, so that red dots stay visible', () => {
  const row = new Group();
  row.layout = new HorizontalLayout();
  const cell = Object.assign(new Group(), { width: 100, height: 50 });
  row.addChild(cell);
  const scroller = Object.assign(new Scroller(), { maxWidth: 200, viewport: row });
  const clipAt = (width: number) => {
    cell.width = width;
    stage.validateNow();
    return row.scrollRect?.width;
  };
  shown(scroller);
  // The row may grow to 200 px before it is clipped. The last width checks that the clipping is
  // also removed when the row fits again.
  expect([100, 300, 150].map(clipAt)).toEqual([undefined, 200, undefined]);
});

test('a position that is set before the first layout, or together with more rows, stays', () => {
  const scroller = scrollerWith(200, 1000);
  const port = scroller.viewport!;
  port.scrollV = 500;
  shown(scroller);
  expect(port.scrollV).toBe(500);

  const list = new List();
  list.layout = Object.assign(new VerticalLayout(), { gap: 0 });
  list.itemRenderer = class extends ItemRenderer {
    constructor() {
      super();
      this.height = 50;
    }
  };
  scroller.viewport = list;
  list.dataProvider = new ArrayCollection([1, 2, 3]);
  frame.advance(40);
  list.dataProvider = new ArrayCollection(Array.from({ length: 100 }, (_, i) => i));
  // A scroller that changes its size in the same frame arranges itself first.
  scroller.height = 220;
  // The layout still knows only three rows of 50 px here, which fit into the view. If the position
  // were limited right away, it would fall back to 0 instead of waiting for the 100 new rows.
  list.scrollV = 1000;
  frame.advance(40);
  expect(list.scrollV).toBe(1000);
});
