/*
 * Drives tweens by advancing the frame clock by hand, so values at a given millisecond can be
 * checked without real waiting. Callbacks write words to a shared log, whose order and count show
 * which steps ran. Each test gets a new `ball`, and the tweens and log are cleared afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Ease, frame, Image, Stage, Tween } from '..';

const log: string[] = [];
/**
 * Empties the log while reading it, so each call returns just what was added since the previous
 * one.
 */
const said = () => log.splice(0).join(' ');
const note = (text: string) => () => log.push(text);
let ball: { x: number; y: number };

beforeEach(() => {
  ball = { x: 0, y: 0 };
  // Align the frames with multiples of 10 ms.
  frame.advance(10 - (frame.now() % 10));
});
afterEach(() => {
  Tween.removeAllTweens();
  log.length = 0;
  vi.restoreAllMocks();
});

test('steps follow each other without losing time and end at exact values', () => {
  Tween.get(ball)
    .set({ y: 5 })
    .to({ x: 0.3 }, 100)
    .call(note('there'))
    .wait(50)
    .to({ x: 10.1 }, 100, Ease.quadOut)
    .call(note('done'));
  // No frame has passed yet: a leading `set` outside a loop writes at once.
  expect(ball.y).toBe(5);
  frame.advance(10, 10);
  expect(ball).toEqual({ x: 0.03, y: 5 });
  // One long frame completes the wait and a quarter of the last step.
  frame.advance(165, 1000);
  // The 165 ms are spent as 90 for the rest of the first step, 50 for the wait and 25 for the last
  // step, so its share is 0.25.
  expect(said()).toBe('there');
  expect(ball.x).toBeCloseTo(0.3 + 9.8 * (1 - 0.75 ** 2));
  frame.advance(75, 10);
  // Exact, because a finished step assigns its end value instead of interpolating.
  expect(ball.x).toBe(10.1);
  expect(said()).toBe('done');
  expect(Tween.hasTweens(ball)).toBe(false);
});

test('steps without duration run in order, each from the result of the previous one', () => {
  Tween.get(ball)
    .set({ x: 1 })
    .call(note('a'))
    .to({ x: 2 })
    .call(() => log.push(`x${ball.x}`))
    .wait(0)
    .call(note('b'))
    .to({ x: 4 }, 100);
  // A frame of no length is enough, as steps without duration need no time.
  frame.advance(0);
  expect(said()).toBe('a x2 b');
  frame.advance(50);
  // The last step read its start value when it began, after x had become 2, so halfway to 4 is 3.
  expect(ball.x).toBe(3);
});

test('several chains on one target run in parallel, and accessors, other fields and undefined values can be animated', () => {
  const bar = {
    stored: 0,
    get value() {
      return this.stored;
    },
    set value(value: number) {
      this.stored = value;
      log.push(String(value));
    },
    left: Number.NaN,
    name: 'a',
  };
  Tween.get(bar).to({ value: 10 }, 20);
  Tween.get(bar).to({ left: 7, name: 'b' }, 40);
  frame.advance(10, 10);
  // A start of NaN cannot be interpolated, so `left` takes its end value with the first movement.
  // The text waits for the end of its step.
  expect(bar).toMatchObject({ value: 5, left: 7, name: 'a' });
  frame.advance(30, 10);
  expect(bar).toMatchObject({ value: 10, name: 'b' });
  expect(said()).toBe('5 10');
});

test('nothing of a removed chain runs, wherever it is removed', () => {
  Tween.get(ball)
    .call(note('one'))
    .call(() => Tween.removeTweens(ball))
    .call(note('never'))
    .to({ x: 9 });
  Tween.get(ball).call(note('never'));
  Tween.get(ball, { onChange: note('never') }).to({ y: 9 }, 100);
  frame.advance(200);
  expect(said()).toBe('one');
  expect(ball).toEqual({ x: 0, y: 0 });

  // The removal happens between the assignment and the following call, so x is 9 but the call is
  // dropped.
  const changes = { onChange: () => Tween.removeTweens(ball) };
  Tween.get(ball, changes).to({ x: 9 }, 0).call(note('never'));
  frame.advance(10);
  expect(ball.x).toBe(9);

  // A chain restarted by its own callback continues in the next frame.
  const again = () => {
    Tween.removeTweens(ball);
    Tween.get(ball).set({ x: 0 }).to({ x: 100 }, 100).call(again);
  };
  again();
  frame.advance(250, 10);
  // Two rounds of 100 ms leave 50 ms of the third.
  expect(ball.x).toBe(50);

  const first = Tween.get(ball, { override: true }).call(note('first'));
  Tween.get(ball).call(note('second'));
  // Stopping one chain leaves the other chains of the target registered.
  first.stop();
  expect([first.playing, Tween.hasTweens(ball)]).toEqual([false, true]);
  frame.advance(10);
  expect(said()).toBe('second');
});

test('each loop starts with the same values as the first one', () => {
  const wheel = { rotation: 0, text: 'a' };
  Tween.get(wheel, { loop: true }).to({ rotation: 360 }, 100).set({ text: 'b' }).wait(100);
  frame.advance(150, 10);
  expect(wheel).toEqual({ rotation: 360, text: 'b' });
  frame.advance(75, 10);
  // At 225 ms the second round is 25 ms old, a quarter of the turn. The text is back to its value
  // from before the first round.
  expect(wheel).toEqual({ rotation: 90, text: 'a' });

  Tween.get(ball, { loop: true }).to({ y: 10 }, 50).to({ y: 30 }, 50).call(note('round'));
  frame.advance(330, 10);
  // Three rounds take 300 ms, and the remaining 30 of 50 ms give 6. The rewind must restore y to
  // 0, not to the 10 at which the second step began.
  expect(ball.y).toBeCloseTo(6);
  expect(said()).toBe('round round round');
});

test('a loop without duration or after a long pause does not block the frame', () => {
  Tween.get(ball, { loop: true }).call(note('spin'));
  frame.advance(10);
  expect(log.length).toBeLessThan(5);
  Tween.removeTweens(ball);
  log.length = 0;

  Tween.get(ball, { loop: true }).to({ x: 10 }, 100).call(note('round'));
  // One single frame of over an hour. The first round uses 100 ms, and the rest is reduced modulo
  // 100 to 50 ms, so x is 5 and the missed rounds make no calls.
  frame.advance(3_600_050, 3_600_050);
  expect(log.length).toBeLessThan(3);
  expect(ball.x).toBe(5);
});

test('a paused target stops and later continues from the same point', () => {
  Tween.get(ball).to({ x: 100 }, 100);
  const other = { x: 0 };
  Tween.get(other).to({ x: 100 }, 100);
  frame.advance(30, 10);
  Tween.pauseTweens(ball);
  frame.advance(500, 10);
  // A paused chain still notes the time of every frame, so the 500 ms are not made up after
  // resuming.
  expect([ball.x, other.x]).toEqual([30, 100]);
  Tween.resumeTweens(ball);
  frame.advance(20, 10);
  expect(ball.x).toBe(50);
});

test('an error in one chain stops neither the others nor its own next steps', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const broken = {
    get x() {
      return 0;
    },
    set x(_: number) {
      throw new Error('broken');
    },
  };
  Tween.get(broken)
    .to({ x: 1 }, 20)
    .call(() => {
      throw new Error('broken too');
    })
    .call(note('goes on'));
  Tween.get(ball).to({ x: 10 }, 50);
  // The setter throws at 10 and at 20 ms. The chain has already moved to its next step before the
  // second error, so the following frame continues with the calls.
  frame.advance(50, 10);
  expect(ball.x).toBe(10);
  expect(said()).toBe('goes on');
  expect(error.mock.calls.length).toBeLessThan(6);
});

test('all easing functions run from 0 to 1 with the curve that their names say', () => {
  // The three power entries are factories, so they are replaced by curves with a fixed exponent.
  const eases = { ...Ease, powIn: Ease.powIn(8), powOut: Ease.powOut(8), powInOut: Ease.powInOut(8) };
  for (const [name, ease] of Object.entries(eases)) {
    expect(ease(0), name).toBeCloseTo(0);
    expect(ease(1), name).toBeCloseTo(1);
    // Must be tested first, because these names also end with "Out".
    if (name.endsWith('InOut')) expect(ease(0.5), name).toBeCloseTo(0.5);
    else if (name.endsWith('In')) expect(ease(0.5), name).toBeLessThan(0.5);
    else if (name.endsWith('Out')) expect(ease(0.5), name).toBeGreaterThan(0.5);
  }
  // Overshoots before settling: the value here is about 1.099.
  expect(Ease.backOut(0.6)).toBeGreaterThan(1);
  expect(Ease.powOut(8)(0.5)).toBe(1 - 0.5 ** 8);
});

test('the loop of a display object rests while the object is not on the stage', () => {
  const stage = new Stage();
  const moon = new Image();
  Tween.get(moon, { loop: true }).to({ x: 100 }, 100);
  frame.advance(30);
  expect(moon.x, 'not on the stage yet').toBe(0);
  stage.addChild(moon);
  frame.advance(30);
  // Time spent off the stage does not count: the loop starts from the moment the object was added.
  expect(moon.x).toBe(30);
  stage.removeChild(moon);
  frame.advance(30);
  // A resting loop still counts as a tween of the object.
  expect([moon.x, Tween.hasTweens(moon)]).toEqual([30, true]);
  stage.addChild(moon);
  frame.advance(30);
  expect(moon.x).toBe(60);
  stage.removeChild(moon);
  Tween.removeTweens(moon);
  expect(Tween.hasTweens(moon)).toBe(false);
});
