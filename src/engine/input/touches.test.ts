/*
 * Drives `stage.touches` directly with ids and coordinates, and checks which object receives which
 * event. Helpers put squares of 100 px on a new stage, and two records collect the results: `log`
 * holds event texts until `said` empties it, and `tapped` holds names until `tapAfter` empties it.
 * The tests of double taps let time pass with `frame.advance`, so their gaps must be read against
 * the 280, 500 and 1000 ms in `Touches`. The steps of a test build on each other, because the last
 * tap decides what the next touch may do.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import {
  Bitmap,
  BitmapData,
  Button,
  Container,
  type DisplayObject,
  frame,
  Mesh,
  MouseWheelEvent,
  makeCanvas,
  Rectangle,
  Shape,
  Stage,
  Texture,
  TouchEvent,
} from '..';

/**
 * Replaced before each test, so listeners and children of one test cannot answer the touches of
 * the next.
 */
let stage: Stage;
let log: string[];

beforeEach(() => {
  stage = new Stage();
  log = [];
});
afterEach(() => stage.destroy());

/** Names of the tapped objects since the last `tapAfter`. */
const tapped: string[] = [];

/** Taps at a place after some time, and returns the names of the tapped objects. */
function tapAfter(ms: number, x = 50): string {
  // Time passes before the tap, so `ms` is the gap since the previous step, not the length of the
  // touch.
  frame.advance(ms);
  stage.touches.begin(1, x, 50);
  stage.touches.end(1, x, 50);
  // Emptying the array makes each result cover just the taps since the last call. The result is an
  // empty text if no tap was answered.
  return tapped.splice(0).join();
}

/** A touchable square of 100 px. */
function square(name: string, parent: Container = stage, x = 0, y = 0): Shape {
  // Touches must be enabled here, because `targetAt` replaces a hit on an object without them by
  // the stage.
  const shape = Object.assign(new Shape(), { name, x, y, touchEnabled: true });
  shape.graphics.beginFill(0).drawRect(0, 0, 100, 100).endFill();
  return parent.addChild(shape);
}

/**
 * The group draws nothing itself, so it is hit through its children.
 */
const group = (name: string, parent: Container = stage): Container =>
  parent.addChild(Object.assign(new Container(), { name, touchEnabled: true }));

const names: Record<string, string> = {
  [TouchEvent.BEGIN]: 'begin',
  [TouchEvent.MOVE]: 'move',
  [TouchEvent.END]: 'end',
  [TouchEvent.TAP]: 'tap',
  [TouchEvent.CANCEL]: 'cancel',
  [TouchEvent.RELEASE_OUTSIDE]: 'outside',
};

/** Records the events of an object with their phase and touch id. */
function listen(object: DisplayObject, capture = false, priority = 0): void {
  // The log shows `event.target`, not the listening object. One call on the stage therefore
  // records the events of its descendants as they bubble up.
  for (const type in names)
    object.addEventListener(
      type,
      (event: TouchEvent) => log.push(`${names[type]} ${event.touchPointID} ${(event.target as DisplayObject).name}`),
      object,
      capture,
      priority,
    );
}

const said = () => log.splice(0).join(', ');

test('a touch sends begin, move, end and tap; releasing elsewhere is also sent to the pressed object', () => {
  square('a');
  square('b', stage, 200);
  listen(stage);
  stage.touches.begin(1, 50, 50);
  // A move to the same place is dropped, so the log has one move, not two.
  stage.touches.move(1, 50, 50);
  stage.touches.move(1, 60, 50);
  stage.touches.end(1, 60, 50);
  expect(said()).toBe('begin 1 a, move 1 a, end 1 a, tap 1 a');
  stage.touches.begin(1, 50, 50);
  stage.touches.move(1, 250, 50);
  stage.touches.end(1, 250, 50);
  expect(said()).toBe('begin 1 a, move 1 b, end 1 b, outside 1 a');
  stage.touches.begin(1, 50, 50);
  stage.touches.cancel(1);
  // `cancel` has already forgotten the finger, so this end finds nothing and sends nothing.
  stage.touches.end(1, 50, 50);
  expect(said()).toBe('begin 1 a, cancel 1 a');
});

test('touches are distinguished by id, and those above the limit are ignored', () => {
  square('a');
  square('b', stage, 200);
  listen(stage);
  stage.touches.limit = 2;
  stage.touches.begin(7, 50, 50);
  stage.touches.begin(8, 250, 50);
  stage.touches.begin(9, 50, 50);
  stage.touches.end(8, 250, 50);
  // Finger 9 came when two were down and was never stored, so its end is ignored as well.
  stage.touches.end(9, 50, 50);
  stage.touches.end(7, 250, 50);
  expect(said()).toBe('begin 7 a, begin 8 b, end 8 b, tap 8 b, end 7 b, outside 7 a');
  // The end of the first touch was lost, and the same id begins again.
  stage.touches.begin(7, 50, 50);
  // `begin` first cancels a finger that still has this id. The pressed object thus hears of the
  // end of its touch before the new one begins.
  stage.touches.begin(7, 250, 50);
  expect(said()).toBe('begin 7 a, cancel 7 a, begin 7 b');
  stage.touches.cancelAll();
  expect(said()).toBe('cancel 7 b');
  expect(stage.touches.count).toBe(0);
});

test('an object that captures a touch gets its further events, and no tap is sent', () => {
  const list = group('list');
  square('cell', list);
  square('other', stage, 0, 500);
  listen(stage);
  stage.touches.begin(1, 50, 50);
  // The second call fails because the list owns the touch already, the third because no finger has
  // the id 2.
  expect([stage.touches.take(1, list), stage.touches.take(1, stage), stage.touches.take(2, list)]).toEqual([
    true,
    false,
    false,
  ]);
  // This point lies on `other`, but the owner gets the move wherever the finger is.
  stage.touches.move(1, 50, 550);
  stage.touches.end(1, 50, 50);
  expect(said()).toBe('begin 1 cell, cancel 1 cell, move 1 list, end 1 list');
});

test('events pass capturing listeners from the top down and then the others upwards, sorted by priority', () => {
  const outer = group('outer');
  const button = square('button', outer);
  const on = (object: DisplayObject, what: string, capture = false, priority = 0, then?: (event: TouchEvent) => void) =>
    object.addEventListener(
      TouchEvent.TAP,
      (event: TouchEvent) => {
        log.push(`${what} ${event.localX}`);
        then?.(event);
      },
      object,
      capture,
      priority,
    );
  // The touches at x = 30 are therefore at 20 for the group and for the button, which sits at the
  // group's origin. The logged numbers show that `localX` follows the object whose listener is
  // running.
  outer.x = 10;
  on(stage, 'stage up');
  on(stage, 'stage down', true);
  on(outer, 'outer up late', false, -1);
  on(outer, 'outer up');
  on(outer, 'outer down', true);
  // The lowest priority runs last, so both listeners of the button are heard before the event
  // stops. `outer up` and `stage up` then get nothing.
  on(button, 'button late', false, -9, (event) => event.stopPropagation());
  on(button, 'button');
  stage.touches.begin(1, 30, 30);
  stage.touches.end(1, 30, 30);
  expect(said()).toBe('stage down 30, outer down 20, button 20, button late 20');
  // Priority 1 puts this listener before `outer down`. Stopping immediately also silences the
  // remaining listeners of the same object, which `stopPropagation` does not do for `button
  // late`'s neighbours above.
  on(outer, 'outer stops', true, 1, (event) => event.stopImmediatePropagation());
  stage.touches.begin(1, 30, 30);
  stage.touches.end(1, 30, 30);
  expect(said()).toBe('stage down 30, outer stops 20');
});

test('removing objects during a touch does not break it', () => {
  const outer = group('outer');
  const button = square('button', outer);
  const below = square('below', stage);
  // `below` must lie under the group, so that the end of the touch finds it once the group is
  // gone.
  stage.setChildIndex(below, 0);
  listen(stage);
  button.addEventListener(TouchEvent.BEGIN, () => outer.removeFromParent());
  stage.touches.begin(1, 50, 50);
  stage.touches.end(1, 50, 50);
  // The event path is fixed when the event starts. Afterwards only the pressed object is told of the release.
  expect(said()).toBe('begin 1 button, end 1 below');
  // The listener on the stage hears the end, but no tap after it, because the object has left the
  // stage by then.
  below.addEventListener(TouchEvent.END, () => below.destroy());
  stage.touches.begin(1, 50, 50);
  stage.touches.end(1, 50, 50);
  expect(said()).toBe('begin 1 below, end 1 below');
});

/**
 * A miss gives undefined here, whereas `targetAt` would fall back to the stage.
 */
const hitAt = (x: number, y: number) => stage.hitTest(x, y)?.name;

test('hit tests find the object under a point', () => {
  const low = square('low');
  const outer = group('outer');
  const high = square('high', outer);
  const rules: [what: string, set: Partial<Shape>, hit: string][] = [
    ['the topmost one', {}, 'high'],
    ['transparent ones too', { alpha: 0 }, 'high'],
    ['not hidden ones', { visible: false }, 'low'],
    ['not shrunk ones', { scaleX: 0 }, 'low'],
    ['through one that takes no touches to its touchable parent', { touchEnabled: false }, 'outer'],
  ];
  for (const [what, set, hit] of rules) {
    // Keeps the old values of the properties that the rule sets, so that each rule starts from the
    // same scene.
    const before = Object.fromEntries(Object.keys(set).map((key) => [key, high[key as keyof Shape]]));
    Object.assign(high, set);
    expect(hitAt(50, 50), what).toBe(hit);
    Object.assign(high, before);
  }
  outer.touchChildren = false;
  expect(hitAt(50, 50)).toBe('outer');
  outer.touchEnabled = false;
  // Neither the group nor its content is hit, so the touch reaches the object below.
  expect(hitAt(50, 50)).toBe('low');
  outer.touchEnabled = outer.touchChildren = true;
  // A replaced `hitTest` decides alone: its result counts even at a point far from the group, and
  // null lets the search go on below it.
  outer.hitTest = () => low;
  expect(hitAt(500, 500)).toBe('low');
  outer.hitTest = () => null;
  expect(hitAt(50, 50)).toBe('low');
});

test('masks and scrolled views limit touches', () => {
  const outer = group('outer');
  square('inside', outer, 1000, 1000);
  // The view shows the content from (1000, 1000) at the group's origin, 50 px wide. A touch at x =
  // 40 meets content at 1040. At x = 60 the square would continue, but the view has ended.
  outer.scrollRect = new Rectangle(1000, 1000, 50, 200);
  expect([hitAt(40, 40), hitAt(60, 40)]).toEqual(['inside', undefined]);
  outer.x = 100;
  expect([hitAt(140, 40), hitAt(40, 40)]).toEqual(['inside', undefined]);
  const mask = square('mask', stage, 100, 0);
  // The mask now covers y from 0 to 30, so y = 20 passes and y = 40 does not. While it serves as a
  // mask it is not hit itself, although it lies on top.
  mask.scaleY = 0.3;
  outer.mask = mask;
  expect([hitAt(140, 20), hitAt(140, 40)]).toEqual(['inside', undefined]);
  outer.mask = null;
  expect([hitAt(140, 20), hitAt(140, 40)]).toEqual(['mask', 'inside']);
});

test('pictures can accept touches only where they have pixels', () => {
  const canvas = makeCanvas(40, 40);
  canvas.getContext('2d')!.fillRect(20, 0, 20, 40);
  // The texture shows columns 10 to 30 of the canvas, inset by 10 px in a source of 40 × 40. As
  // the canvas is filled from column 20, the picture has pixels at x from 20 to 30 and y from 10
  // to 30. This local `frame` hides the imported clock.
  const frame = { x: 10, y: 0, w: 20, h: 20, offX: 10, offY: 10, sourceW: 40, sourceH: 40 };
  const picture = stage.addChild(new Bitmap(new Texture(new BitmapData(canvas), frame)));
  Object.assign(picture, { name: 'picture', touchEnabled: true, width: 400, rotation: 90, x: 100 });
  // The picture is rotated and ten times as wide: its own x axis points down, and its y axis to the left.
  expect([hitAt(80, 50), hitAt(80, 150), hitAt(80, 250), hitAt(80, 350)]).toEqual(Array(4).fill('picture'));
  picture.pixelHitTest = true;
  // At ten times the width, these points are at columns 5, 15, 25 and 35 of the source. Column 15
  // is inside the frame but transparent; 5 and 35 lie in the trimmed border.
  expect([hitAt(80, 50), hitAt(80, 150), hitAt(80, 250), hitAt(80, 350)]).toEqual([
    undefined,
    undefined,
    'picture',
    undefined,
  ]);
  // These points are 5 and 35 px down the picture's own y axis, above and below the rows from 10
  // to 30.
  expect([hitAt(95, 250), hitAt(65, 250)]).toEqual([undefined, undefined]);
});

test('skeletons accept touches where a triangle has pixels', () => {
  const canvas = makeCanvas(40, 40);
  canvas.getContext('2d')!.fillRect(0, 0, 20, 40);
  // Mirrored around x = 200, so a touch at 190 is at 10 in the figure, and one at 110 is at 90.
  const figure = Object.assign(group('figure'), { x: 200, scaleX: -1 });
  const part = figure.addChild(new Mesh(new Texture(new BitmapData(canvas))));
  // A triangle with its right angle at the skeleton's origin. The pixels end in its middle.
  part.setTriangles([0, 0, 100, 0, 0, 100], [0, 0, 1, 0, 0, 1], [0, 1, 2]);
  // Without the pixel test the bounding box counts: (90, 90) in the figure is a hit although it
  // lies beyond the slanted side.
  expect([hitAt(190, 10), hitAt(140, 10), hitAt(110, 90)]).toEqual(Array(3).fill('figure'));
  figure.pixelHitTest = true;
  expect([hitAt(190, 10), hitAt(155, 10), hitAt(140, 10), hitAt(110, 90)]).toEqual([
    'figure',
    'figure',
    undefined,
    undefined,
  ]);
});

test('mouse wheel events are sent to the object under the pointer', () => {
  const outer = group('outer');
  square('inside', outer);
  outer.addEventListener(MouseWheelEvent.WHEEL, (event: MouseWheelEvent) => {
    log.push(`${(event.target as DisplayObject).name} ${event.deltaY}`);
    event.preventDefault();
  });
  // `wheel` returns false for the first point because the listener prevents the default. The
  // second point hits nothing, so the stage gets the event and nobody handles it.
  expect([stage.touches.wheel(50, 50, 0, 30), stage.touches.wheel(500, 50, 0, 30)]).toEqual([false, true]);
  expect(said()).toBe('inside 30');
});

test('a button also accepts taps close to it, unless another object there handles taps', () => {
  const [button, other] = [square('button'), square('other', stage, 105)];
  const tapped: string[] = [];
  const hear = (object: DisplayObject) => object.addEventListener(TouchEvent.TAP, () => tapped.push(object.name), null);
  const tapAt = (x: number, y: number) => {
    stage.touches.begin(1, x, y);
    stage.touches.end(1, x, y);
    return tapped.splice(0).join();
  };
  hear(button);
  // The first two points are 12 and 10 px from the button, within the second reach of 18. The
  // third is 30 px away, beyond the last reach of 28. `other` does not stop the second tap, since
  // it has no tap listener yet.
  expect([tapAt(50, 112), tapAt(110, 50), tapAt(50, 130)]).toEqual(['button', 'button', '']);
  hear(other);
  expect(tapAt(110, 50)).toBe('other');
  // A background also handles taps, but not those next to a button.
  stage.setContentSize(400, 400);
  // On a stage of 400 px, an object counts as a background if it is at least 240 px in both
  // directions. The ground does, the buttons do not.
  const ground = square('ground');
  ground.graphics.beginFill(0).drawRect(0, 0, 400, 400);
  stage.setChildIndex(ground, 0);
  hear(ground);
  expect([tapAt(50, 112), tapAt(50, 130)]).toEqual(['button', 'ground']);
});

test('a button that shrinks under the finger still receives the tap', () => {
  const button = group('button');
  const sign = square('sign', button);
  square('plate', button, 0, 90);
  button.addEventListener(TouchEvent.TAP, () => log.push('tapped'));
  sign.addEventListener(TouchEvent.BEGIN, () => {
    button.scaleX = button.scaleY = 0.9;
  });
  // The finger goes down on the sign at y = 88. At a scale of 0.9 the same point is at about 97.8
  // in the button, where the plate covers the sign. Both parts have the same answering ancestor,
  // so the tap still counts.
  stage.touches.begin(1, 50, 88);
  stage.touches.end(1, 50, 88);
  expect(said()).toBe('tapped');
});

test('a tap between "cancel" and "confirm" presses neither, unless it is clearly closer to one', () => {
  const tapped: string[] = [];
  for (const button of [square('cancel'), square('confirm', stage, 138)])
    button.addEventListener(TouchEvent.TAP, () => tapped.push(button.name), null);
  // At 119 both buttons are 19 px away and are first found together at the reach of 28, so neither
  // wins. At 112 and 126 the reach of 18 finds just one.
  for (const x of [119, 112, 126]) {
    stage.touches.begin(1, x, 50);
    stage.touches.end(1, x, 50);
  }
  expect(tapped).toEqual(['cancel', 'confirm']);
});

test('the second half of a double tap does nothing in the window that the first half has opened, nor behind one that it has closed', () => {
  const add = (name: string, x = 0): Shape => {
    const button = square(name, stage, x);
    button.addEventListener(TouchEvent.TAP, () => tapped.push(name), null);
    return button;
  };
  // `end` forgets the opened windows before it sends the tap, so the window registered by this
  // listener is still known at the next touch.
  add('open').addEventListener(TouchEvent.TAP, () => stage.touches.windowOpened(add('buy')), null);
  add('other', 200);
  // A busy page receives the second half before the window's first frame.
  expect([tapAfter(0), tapAfter(0), tapAfter(110), tapAfter(0, 250), tapAfter(0)]).toEqual([
    'open',
    '',
    '',
    'other',
    'buy',
  ]);
  stage.removeChildren();
  add('open').addEventListener(TouchEvent.TAP, () => stage.touches.windowOpened(add('buy')), null);
  // After 300 ms the window is no longer new. The tap it accepts clears the record, so the next
  // one works after 90 ms.
  expect([tapAfter(0), tapAfter(300), tapAfter(90)]).toEqual(['open', 'buy', 'buy']);
  stage.removeChildren();
  add('behind');
  const window = stage.addChild(new Container());
  square('close', window, 0).addEventListener(
    TouchEvent.TAP,
    () => {
      // Must come before the removal: `windowClosed` looks for the pressed object inside the
      // window.
      stage.touches.windowClosed(window);
      window.removeFromParent();
    },
    null,
  );
  // The first text is empty because `close` records no name. The ignored touch after 100 ms does
  // not restart the wait, so 300 ms after closing the button behind answers.
  expect([tapAfter(0), tapAfter(100), tapAfter(200)], 'closing a window does not press what lies behind it').toEqual([
    '',
    '',
    'behind',
  ]);
});

test('the second half of a double tap does nothing to a button that takes the place of the first, or that gets another meaning', () => {
  const add = (name: string): Button => {
    const button = stage.addChild(Object.assign(new Button(), { name, label: name, width: 100, height: 100 }));
    button.addEventListener(TouchEvent.TAP, () => tapped.push(button.label), null);
    return button;
  };
  const [off, on] = [add('off'), add('on')];
  expect(tapAfter(0)).toBe('on');
  // The reply arrives.
  frame.advance(400);
  on.visible = false;
  // The change comes 400 ms after the tap, within the 1000 ms in which it is put down to that tap.
  // The wait of 280 ms runs from when the change is noticed, not from the tap.
  expect([tapAfter(50), tapAfter(250)], 'until the player can have seen the other button').toEqual(['', 'off']);
  off.label = 'start';
  expect([tapAfter(300), tapAfter(50)]).toEqual(['start', 'start']);
  off.label = 'stop';
  expect([tapAfter(50), tapAfter(250)]).toEqual(['', 'stop']);
  frame.advance(300);
  stage.touches.begin(1, 50, 50);
  // `end` compares the caption with the one stored in `begin`, so the release counts as outside.
  off.label = 'buy';
  stage.touches.end(1, 50, 50);
  expect(tapped, 'the player has pressed another button than he releases').toEqual([]);
  off.label = 'left: 3';
  expect([tapAfter(300), tapAfter(300)]).toEqual(['left: 3', 'left: 3']);
  off.label = 'left: 2';
  expect(tapAfter(50), 'a number that counts changes nothing').toBe('left: 2');
  add('other').x = 200;
  off.visible = false;
  expect([tapAfter(20, 250), tapAfter(100, 250)], 'a button elsewhere takes quick taps').toEqual(['other', 'other']);
});

test('a tap on a row does nothing if the row disappears under the finger, because the next one moves up', () => {
  const row = square('row');
  listen(row);
  stage.touches.begin(1, 50, 50);
  // Without arguments this concerns any finger that is down, and its tap is dropped at once. The
  // row still gets the end, followed by a release outside.
  stage.touches.rowRemoved();
  stage.touches.end(1, 50, 50);
  expect(said()).toBe('begin 1 row, end 1 row, outside 1 row');
  // Without this pause of more than 280 ms, the next touch would count as the second half of a
  // double tap.
  frame.advance(300);
  stage.touches.begin(1, 50, 50);
  stage.touches.end(1, 50, 50);
  expect(said()).toBe('begin 1 row, end 1 row, tap 1 row');
});

test('a part that changes by itself takes no taps until the player can have noticed it or taps something else', () => {
  const [buy] = [square('buy'), square('other', stage, 300)].map((button) => {
    button.addEventListener(TouchEvent.TAP, () => tapped.push(button.name), null);
    return button;
  });
  frame.advance(5000);
  stage.touches.changedByItself(buy);
  expect([tapAfter(0), tapAfter(450), tapAfter(100)]).toEqual(['', '', 'buy']);
  stage.touches.changedByItself(buy);
  // Touching `other` discards the record of changed parts, so `buy` answers after 200 ms instead
  // of 500.
  expect([tapAfter(100), tapAfter(0, 350), tapAfter(100)]).toEqual(['', 'other', 'buy']);
  frame.advance(5000);
  stage.touches.begin(1, 50, 50);
  // The stage is an ancestor of the pressed button, and a change of an ancestor counts for the
  // parts inside it.
  stage.touches.changedByItself(stage);
  stage.touches.end(1, 50, 50);
  // A tap by the first finger would appear in the second entry, because `tapAfter` returns what
  // has gathered since its last call.
  expect([tapped, tapAfter(100)], 'the finger was already down').toEqual([[], '']);
});

test('a swipe directly after the tap that has hidden a button begins as soon as the finger moves', () => {
  const ground = square('ground');
  const button = square('button');
  button.addEventListener(TouchEvent.TAP, () => Object.assign(button, { visible: false }), null);
  stage.touches.begin(1, 50, 50);
  stage.touches.end(1, 50, 50);
  listen(ground);
  // A move of 2 px stays below the 10 px of a swipe and sends nothing, not even at the end. A move
  // of 20 px first sends the delayed begin from the original point.
  for (const [y, events] of [
    [52, ''],
    [70, 'begin 1 ground, move 1 ground'],
  ] as const) {
    frame.advance(50);
    stage.touches.begin(1, 50, 50);
    stage.touches.move(1, 50, y);
    expect(said()).toBe(events);
    stage.touches.end(1, 50, y);
  }
  // The finger is lifted on the object it pressed, but such a touch may not tap, so a release
  // outside is sent instead.
  expect(said()).toBe('end 1 ground, outside 1 ground');
});
