/*
 * Checks the timer manager by stepping it by hand and comparing a log of calls, with their step
 * number and elapsed time.
 */
import { expect, test } from 'vitest';
import { DoubleTowerTimerManager } from './DoubleTowerTimerManager';
import type { Battle } from './step';

const STEP = 1000 / 60;

test('battle timers count frames or time, run once per step, and can change each other', () => {
  const timers = new DoubleTowerTimerManager({} as Battle);
  timers.init();
  const log: [name: string, step: number, ms?: number][] = [];
  let step = 0;
  const owner = {};
  const play = (steps: number, frames = 1): void => {
    for (let i = 0; i < steps; i++) {
      step++;
      timers.Update(frames, frames * STEP);
    }
  };
  const run = (ms: number): void => void log.push(['run', step, Math.round(ms)]);
  // Never reaches frame 9: the next line registers the same callback and owner again, which
  // replaces this timer.
  timers.doFrame(9, 0, run, owner);
  timers.doFrame(3, 2, run, owner, () => log.push(['done', step]));
  timers.doFrame(-1, 1, () => log.push(['never', step]), owner);
  timers.doFrame(1, 1, () => timers.remove(late, owner), {});
  const late = (): void => void log.push(['late', step]);
  timers.doNext(late, owner);
  play(10);
  expect(log).toEqual([
    ['run', 3, 50],
    ['run', 6, 50],
    ['done', 6],
  ]);

  log.length = 0;
  // Steps of two frames. A delayed timer catches up one call per step.
  step = 0;
  // Step 2 reaches frame 4, so the call due at 3 reports 4 frames, or 67 ms. Step 3 reaches frame
  // 6 and reports the remaining 2.
  timers.doFrame(3, 2, run, owner);
  play(4, 2);
  expect(log).toEqual([
    ['run', 2, 67],
    ['run', 3, 33],
  ]);
  expect(timers.isExists(run, owner)).toBe(false);
});
