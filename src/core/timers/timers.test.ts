/*
 * Drives the shared `TimerManager` by advancing the engine's frame clock by hand, so no test waits
 * for real time. Tasks write to `told`, whose content and order are then compared. Every test gets
 * a new `owner`, and removing that owner's tasks afterwards keeps them out of the next test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { frame } from '../../engine';
import { Timer, TimerManager } from './TimerManager';

const timers = TimerManager.ins();
let owner = {};
let told: unknown[] = [];
/**
 * Returns a new function on each call. Since tasks are identified by function and owner, a test
 * that wants to replace or remove a task must keep the function in a variable.
 */
const tell = (what: string) => () => told.push(what);

/** Runs frames at these times in ms from now. */
function framesAt(...moments: number[]): void {
  // The moments count from the start of this call, and the clock advances by the differences: 50,
  // 100, 130 gives steps of 50, 50 and 30.
  let before = 0;
  for (const moment of moments) {
    frame.advance(moment - before, moment - before);
    before = moment;
  }
}

beforeEach(() => {
  owner = {};
  told = [];
});
afterEach(() => {
  timers.removeAll(owner);
  timers.setTimeScale(1);
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test.each([
  [1, [100, 160, 160]],
  [2, [200, 320, 320]],
])(
  'a timer runs in the first frame after its delay and passes the elapsed time, at time scale %i',
  (scale, elapsed) => {
    timers.setTimeScale(scale);
    timers.doTimer(100, 3, (ms) => told.push(ms), owner, tell('done'), owner);
    // The runs fall at 100, 260 and 420. After each one the next is due 100 ms after the frame
    // that ran it, so 130 and 300 are too early. The scale doubles the elapsed times passed on,
    // but not the moments.
    framesAt(50, 100, 130, 260, 300, 420, 700);
    expect(told).toEqual([...elapsed, 'done']);
  },
);

test('after a long pause a timer runs once and then continues normally', () => {
  timers.doTimer(1000, 0, (ms) => told.push(ms), owner);
  // The missed repetitions are not made up for. The run at 3000 makes the next one due at 4000, so
  // 3999 does nothing.
  framesAt(3000, 3999, 4000);
  expect(told).toEqual([3000, 1000]);
});

test('frame timers count frames instead of time', () => {
  timers.doFrame(2, 2, tell('second'), owner);
  timers.doNext(tell('next'), owner);
  // One frame of 1000 ms still counts as one frame, which is enough for `doNext` but not for a
  // delay of 2.
  framesAt(1000);
  expect(told).toEqual(['next']);
  framesAt(1, 2, 3, 4);
  expect(told).toEqual(['next', 'second', 'second']);
});

test('a timer without delay started by a task runs in the same frame, and `doNext` in the next one', () => {
  const start = () => {
    timers.doNext(tell('next'), owner);
    // The new task is appended while the manager is looping over its list and is already due, so
    // the same loop reaches it with 0 ms elapsed.
    timers.doTimer(0, 1, (ms) => told.push(`now ${ms}`), owner);
  };
  timers.doTimer(10, 1, start, owner);
  framesAt(10);
  expect(told).toEqual(['now 0']);
  framesAt(1);
  expect(told).toEqual(['now 0', 'next']);
});

test('adding the same function and owner again replaces the task and moves it to the end', () => {
  const first = tell('first');
  timers.doTimer(10, 0, first, owner);
  timers.doTimer(10, 0, tell('second'), owner);
  timers.doTimer(20, 1, first, owner);
  framesAt(10, 20, 30);
  expect(told).toEqual(['second', 'second', 'first', 'second']);
});

test('a task can remove other tasks and itself, and start itself again', () => {
  const other = tell('other');
  const again = (ms: number) => {
    told.push(ms);
    timers.remove(other, owner);
    timers.remove(again, owner);
    expect(timers.isExists(again, owner)).toBe(false);
    if (told.length < 2) timers.doTimer(30, 1, again, owner);
  };
  // The completion callback still runs although the task removed itself, because a removed record
  // is cleared only at the end of the tick. The restarted task is a new record without a callback,
  // due at 40.
  timers.doTimer(10, 1, again, owner, tell('done'));
  timers.doTimer(10, 0, other, owner);
  framesAt(10, 20, 40, 80);
  expect(told).toEqual([10, 'done', 30]);
  expect(timers.isExists(again, owner)).toBe(false);
});

test('removing all tasks of an owner keeps those of other owners', () => {
  const other = {};
  for (const who of [owner, other]) for (const what of ['a', 'b']) timers.doTimer(10, 1, tell(what), who);
  timers.removeAll(owner);
  framesAt(10);
  expect(told).toEqual(['a', 'b']);
});

test('an error in a task is reported; the task keeps its interval and the others continue', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const fail = () => {
    throw new Error('broken');
  };
  timers.doTimer(10, 2, fail, owner, fail);
  timers.doTimer(10, 1, tell('fine'), owner);
  framesAt(10, 15, 20, 30, 40);
  expect(told).toEqual(['fine']);
  // Two failed runs at 10 and 20, plus the failing completion callback.
  expect(error).toHaveBeenCalledTimes(3);
});

test.each([
  ['a negative delay', -1, 1, tell('')],
  ['a negative count', 1, -1, tell('')],
  ['a missing function', 1, 1, undefined as never],
])('%s starts no timer', (_what, delay, count, method) => {
  timers.doTimer(delay, count, method, owner);
  expect(timers.isExists(method, owner)).toBe(false);
});

test('a single call outside of frames can be cancelled', () => {
  vi.useFakeTimers();
  const kept = Timer.TimeOut(tell('kept'), 50);
  Timer.TimeOut(tell('stopped'), 50).Stop();
  vi.advanceTimersByTime(50);
  // Stopping a call that has already run does nothing.
  kept.Stop();
  expect(told).toEqual(['kept']);
});
