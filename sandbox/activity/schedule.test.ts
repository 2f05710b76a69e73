/*
 * Checks the start and end of runs as day numbers, where the opening day of the world is day 1.
 */
import { expect, test } from 'vitest';
import { DAY, startOfDay } from '../core/days';
import { turnOf } from './schedule';

/**
 * The world opens five seconds after midnight, so whole day numbers come out only if runs begin at
 * midnight.
 */
const opened = startOfDay(1_700_000_000_000) + 5000;
const at = (day: number, schedule: Parameters<typeof turnOf>[0]) => {
  const turn = turnOf(schedule, opened, opened + (day - 1) * DAY);
  return turn && [turn.start, turn.end].map((ms) => (ms - startOfDay(opened)) / DAY + 1);
};

test.each([
  [1, undefined],
  [2, [2, 5]],
  [5, [2, 5]],
  [6, undefined],
  [7, [7, 10]],
  [12, [12, 15]],
])('an activity runs, stays open for one more day and repeats after its pause: day %i', (day, turn) => {
  expect(at(day, { from: 2, days: 3, pause: 2 })).toEqual(turn);
});

test('an activity without a pause runs only once', () => {
  expect([at(3, { from: 2, days: 3 }), at(99, { from: 2, days: 3 })]).toEqual([[2, 5], undefined]);
});
