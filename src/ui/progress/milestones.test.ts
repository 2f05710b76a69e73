/*
 * Checks with worked numbers how points become fill levels of a milestone bar and of the lines in
 * a reward track.
 */
import { expect, test } from 'vitest';
import { shareAt } from './MilestoneBar';
import { waysOf } from './TrackRow';

test.each([
  [0, 0],
  [30, 0.1],
  [100, 1 / 3],
  [150, 0.5],
  [999, 1],
])('a bar with equally spaced milestones fills each section evenly: %i', (score, share) => {
  expect(shareAt(score, [100, 200, 1000], [1 / 3, 2 / 3, 1])).toBeCloseTo(share, 2);
});

test('a later page starts at the last milestone of the previous one', () => {
  // 650 is halfway from 600 to 700, thus halfway from 0.25 to 0.5.
  expect(shareAt(650, [600, 700, 800, 900], [0.25, 0.5, 0.75, 1], 500)).toBe(0.375);
  expect(shareAt(100, [600], [1], 500)).toBe(0);
});

test('the line between two steps is filled half by each of them', () => {
  // The line after 200 ends at 300, so 250 fills half of it.
  expect(waysOf(250, [100, 200, 400])).toEqual([
    [undefined, 1],
    [1, 0.5],
    [0, undefined],
  ]);
});
