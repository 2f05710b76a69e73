/*
 * Drives the touch code with simulated fingers: stage.touches takes begin, move, end and cancel
 * with a touch id and a position, and frame.advance lets time pass without real waiting. Before
 * each test a new stage gets a box of 100 by 100, which the tests use directly or move into a
 * scroller. Mocks and a log array record the callbacks, so a test compares their number, order and
 * arguments. The cases run from long presses and taps through scrolling and pooled objects to
 * dragging cards between a row and a place.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import * as core from '../../core';
import { awaitReply } from '../../core/modules/awaited';
import { registry } from '../../core/modules/registry';
import { Component, frame, Group, Scroller, Stage } from '../../engine';
import { AutoReleaseBase, CardDrag, cellAt } from '.';

registry.add(core);
let stage: Stage;
let box: Component;
beforeEach(() => {
  stage = new Stage();
  box = new Component();
  box.width = box.height = 100;
  stage.addChild(box);
  // Lays out the tree at once instead of in a later frame, so that touches find the box with its
  // size.
  stage.validateNow();
});
// The frame clock is shared by all tests. Removing an object ends its long press, so nothing runs
// on into the next test.
afterEach(() => stage.removeChildren());

describe('a long press', () => {
  // Registers a callback with an interval of 200 ms and returns a reader that spells its calls as
  // a string: H for a call during the hold, T for a tap. The answer is what the callback returns;
  // true ends the repetition.
  const held = (answer = false, endsWithMove = false) => {
    const callback = vi.fn((_target: unknown, _held: boolean) => answer);
    box.addLongTouchEvent(callback, 200, endsWithMove);
    return () => callback.mock.calls.map(([, hold]) => (hold ? 'H' : 'T')).join('');
  };
  // Touches the centre, waits, then lifts the finger or does what the case passes instead. The
  // last 500 ms would reveal a repetition that failed to stop, as extra letters.
  const press = (ms: number, then: () => void = () => stage.touches.end(1, 50, 50)) => {
    stage.touches.begin(1, 50, 50);
    frame.advance(ms);
    then();
    frame.advance(500);
  };
  // Each row holds the name, the wait in ms, the options for held, the action in place of lifting
  // the finger, and the expected calls. With an interval of 200 ms, a wait of 660 gives calls at
  // 200, 400 and 600, hence HHH, and the release adds no T. A wait of 250 gives a single H before
  // the box is removed.
  const cases: [string, number, Parameters<typeof held>, (() => void) | undefined, string][] = [
    ['a short touch counts as a tap', 120, [], undefined, 'T'],
    ['calls back repeatedly during a long touch', 660, [], undefined, 'HHH'],
    ['stops when the callback returns true', 660, [true], undefined, 'H'],
    ['is cancelled when the finger moves away', 120, [false, true], () => stage.touches.move(1, 52, 50), ''],
    ['is cancelled when the touch is cancelled', 120, [], () => stage.touches.cancel(1), ''],
    ['ends when the pressed object is removed', 250, [], () => box.removeFromParent(), 'H'],
  ];
  test.each(cases)('%s', (_what, ms, options, then, expected) => {
    const calls = held(...options);
    press(ms, then);
    expect(calls()).toBe(expected);
  });

  // Only the second callback may hear of the tap; if both stayed registered, one touch would act
  // twice.
  test('replaces an earlier long press on the same object', () => {
    const first = held();
    const second = held();
    press(50);
    expect([first(), second()]).toEqual(['', 'T']);
  });
});

describe('touches on one object', () => {
  const begin = vi.fn();
  const move = vi.fn();
  const end = vi.fn((_event: unknown, _tapped?: boolean) => {});
  // The mocks live as long as the group of tests, so their calls must be cleared before each test.
  beforeEach(() => {
    for (const mock of [begin, move, end]) mock.mockClear();
    box.SetTouchEvent(begin, move, end);
  });
  const counts = () => [begin, move, end].map((mock) => mock.mock.calls.length);

  // The limit lies between these rows: 4 pixels are still a trembling finger, 5 are a move and
  // rule out the tap.
  test.each([
    [4, 0, true],
    [5, 1, false],
  ])('a move of %i pixels sends %i move events and counts as a tap: %s', (way, moves, tapped) => {
    stage.touches.begin(1, 50, 50);
    stage.touches.move(1, 50, 50 + way);
    stage.touches.end(1, 50, 50 + way);
    expect([...counts(), end.mock.calls[0][1]]).toEqual([1, moves, 1, tapped]);
  });

  test('are limited to two, and a cancelled one allows another', () => {
    // The third touch is ignored, so begin is called twice for three fingers.
    for (const id of [1, 2, 3]) stage.touches.begin(id, 50, 50);
    expect(counts()).toEqual([2, 0, 0]);
    // Cancelling calls end with false and frees one of the two places, which touch 4 then takes.
    stage.touches.cancel(1);
    stage.touches.begin(4, 50, 50);
    expect([...counts(), end.mock.calls[0][1]]).toEqual([3, 0, 1, false]);
  });

  test('are still reported while a scroller follows them', () => {
    const scroller = new Scroller();
    const content = new Group();
    scroller.width = scroller.height = 100;
    // Adding the box here takes it off the stage. Its 9000 pixels in a view of 100 leave plenty of
    // way to scroll.
    content.addChild(box).height = 9000;
    scroller.viewport = content;
    stage.addChild(scroller);
    scroller.SetTouchEvent(begin, move, end);
    stage.validateNow();
    begin.mockClear();
    stage.touches.begin(1, 50, 80);
    for (const y of [70, 50, 30]) {
      stage.touches.move(1, 50, y);
      frame.advance(16);
    }
    // The content has moved, yet end must not have been called: the scroller taking over does not
    // finish the touch for its listeners.
    expect([content.scrollV > 0, end.mock.calls.length]).toEqual([true, 0]);
    stage.touches.end(1, 50, 30);
    expect(end.mock.calls.at(-1)![1]).toBe(false);
    end.mockClear();
    // No frame passes after the release, so the content is still gliding. This touch does not
    // move, but it serves to stop the content and must not count as a tap.
    stage.touches.begin(1, 50, 50);
    stage.touches.end(1, 50, 50);
    expect(end.mock.calls.at(-1)![1], 'a touch that stops the content').toBe(false);
  });
});

test('content can follow the finger at twice the distance', () => {
  const scroller = new Scroller();
  const content = new Group();
  scroller.width = scroller.height = 100;
  content.addChild(box).height = 900;
  scroller.viewport = content;
  stage.addChild(scroller);
  stage.validateNow();
  // Both runs start at 0 and follow the same path of 50 pixels, so their results can be compared
  // without knowing how much of the path the scroller uses up before it starts.
  const drag = () => {
    content.scrollV = 0;
    stage.touches.begin(1, 50, 90);
    for (const y of [80, 60, 40]) stage.touches.move(1, 50, y);
    stage.touches.cancel(1);
    return content.scrollV;
  };
  const once = drag();
  scroller.setScrollSpeed(2);
  // A value that is not a number must leave the speed at 2, or the doubled distance below would
  // not hold.
  scroller.setScrollSpeed(Number.NaN);
  expect(drag()).toBe(2 * once);
});

test('temporary objects return to the pool in the next frame, in order', () => {
  class Spot {
    x = 0;
  }
  const lender = new AutoReleaseBase(Spot);
  const [a, b] = [lender.create(), lender.create()];
  // Within one frame an object is lent only once.
  expect(a).not.toBe(b);
  frame.advance(20);
  // The indexes 0 and 1 show that a comes back before b, so code that asks in the same order each
  // frame gets the same objects.
  expect([lender.create(), lender.create()].map((spot) => [a, b].indexOf(spot))).toEqual([0, 1]);
});

describe('a card in a horizontally scrolling row', () => {
  let log: string[];
  let row: Group;
  beforeEach(() => {
    log = [];
    const place = stage.addChild(new Group());
    const scroller = stage.addChild(new Scroller());
    row = new Group();
    // Three cards of 100 make a row of 300 in a view of 150, so it can scroll sideways.
    const cards = [0, 1, 2].map((i) => row.addChild(Object.assign(new Component(), { x: i * 100, name: `${i}` })));
    for (const cell of [...cards, place]) cell.width = cell.height = 100;
    Object.assign(scroller, { y: 100, width: 150, height: 100, viewport: row });
    place.name = 'place';
    stage.validateNow();
    // The place at the top and the scroller below it move into one parent, on which CardDrag
    // listens.
    const ground = stage.addChildAt(new Group(), 0);
    ground.addChild(place);
    ground.addChild(scroller);
    new CardDrag<Component, Group>(ground, {
      cardAt: cellAt(() => cards),
      placeAt: cellAt(() => [place]),
      copy: () => new Group(),
      lift: (card, lifted) => log.push(`${card.name} ${lifted ? 'up' : 'down'}`),
      over: (to) => log.push(`over ${to?.name}`),
      drop: (card, to) => log.push(`${card.name} on ${to?.name}`),
      scroller,
    });
    cards[0].addEventListener('touchTap', () => log.push('tap'));
  });
  const moves = (...points: [x: number, y: number][]) => {
    for (const [x, y] of points) stage.touches.move(1, x, y);
  };

  // Each row holds the name, what happens between begin and end, the expected log, and whether the
  // row has scrolled.
  test.each<[string, () => void, string[], boolean]>([
    [
      'a swipe out of the row drags the card',
      () => moves([52, 130], [50, 50]),
      ['0 up', 'over place', 'over undefined', '0 down', '0 on place'],
      false,
    ],
    [
      'after a hold, the card can be dragged in any direction',
      () => {
        // The same sideways move without this wait would scroll the row.
        frame.advance(450);
        moves([80, 150]);
      },
      ['0 up', '0 down', '0 on undefined'],
      false,
    ],
    ['a swipe along the row scrolls the list', () => moves([40, 150], [20, 150], [10, 150]), [], true],
    ['a short touch counts as a tap', () => {}, ['tap'], false],
    [
      'the card returns when the touch is cancelled',
      () => {
        moves([50, 50]);
        stage.touches.cancel(1);
      },
      ['0 up', 'over place', 'over undefined', '0 down'],
      false,
    ],
  ])('%s', (_what, act, expected, scrolls) => {
    // The touch starts on card 0, in the row below the place.
    stage.touches.begin(1, 50, 150);
    act();
    // Lifts the finger over the place if the card got there, otherwise over the row. After a
    // cancel the touch is gone, and this end must add nothing to the log.
    stage.touches.end(1, stage.touches.has(1) ? 50 : 0, log.includes('over place') ? 50 : 150);
    expect([log, row.scrollH > 0]).toEqual([expected, scrolls]);
  });

  test.each([
    ['until the reply is drawn', true],
    ['for a second without a reply', false],
  ])('a card that waits for the server stays where it was dropped %s', (_until, isAnswered) => {
    const ground = stage.addChild(Object.assign(new Group(), { width: 100, height: 100 }));
    const card = ground.addChild(Object.assign(new Component(), { width: 20, height: 20 }));
    const copy = new Group();
    let reply = () => {};
    new CardDrag<Component>(ground, {
      cardAt: cellAt(() => [card]),
      // Each point counts as a place, so the release at 60, 60 is a drop although the card
      // measures only 20.
      placeAt: () => card,
      copy: () => copy,
      waits: true,
      hide: (hidden, isHidden) => {
        hidden.visible = !isHidden;
      },
      drop: () => {
        // The request starts with the drop; calling the returned function later stands for the
        // arrival of the reply.
        reply = awaitReply();
      },
    });
    stage.touches.begin(1, 10, 10);
    stage.touches.move(1, 60, 60);
    stage.touches.end(1, 60, 60);
    frame.advance(900);
    expect([copy.x, copy.stage, card.visible]).toEqual([60, stage, false]);
    if (isAnswered) reply();
    // With a reply, 80 ms suffice to remove the copy and show the card. Without one, 900 + 200 =
    // 1100 ms pass the limit of a second.
    frame.advance(isAnswered ? 80 : 200);
    expect([copy.stage, card.visible]).toEqual([null, true]);
  });
});
