/*
 * Checks how points become ranks and stars, and which animation steps lie between two numbers of
 * points.
 */
import { expect, test } from 'vitest';
import type { Tables } from '../../../core/config/rows';
import { rankAndStar, rankSteps } from './rules';

/** Two ranks with three stars each, and the highest rank. */
const tables = {
  DoubleTowerRankConfig: {
    4: { id: 4, stars: 3 },
    5: { id: 5, stars: 3 },
    6: { id: 6, stars: 5 },
  },
} as unknown as Tables;

// Point 3 uses up the three stars of rank 4 and so begins rank 5 with none. Of 40 points, 34
// remain for rank 6, which caps them at its 5 stars.
test('stars are the points within a rank', () => {
  expect([0, 2, 3, 40].map((point) => rankAndStar(tables, point))).toEqual([
    { rank: 4, star: 0, maxStar: 3 },
    { rank: 4, star: 2, maxStar: 3 },
    { rank: 5, star: 0, maxStar: 3 },
    { rank: 6, star: 5, maxStar: 5 },
  ]);
});

// In the second case no row can match, so the fallback rank 1 is returned although the ids begin
// at 4.
test.each([
  ['without stars, which shows the position instead', [3, 3, 0], 6],
  ['if no rank has stars', [0, 0, 0], 1],
])('the best players have the highest rank %s', (_what, stars, rank) => {
  const rows = stars.map((count, i) => ({ id: 4 + i, stars: count }));
  expect(rankAndStar({ DoubleTowerRankConfig: rows } as unknown as Tables, 40).rank).toBe(rank);
});

// From 5 to 9 the steps end at point 6, where the highest rank is reached. From 3 to 2 the rank
// drops first, and then the last star of the lower rank is taken.
test.each([
  ['the player wins a star', 0, 1, ['starUp 1']],
  ['the last star of a rank leads to the next rank', 2, 3, ['starUp 3', 'rankUp 5']],
  ['the highest rank gives no stars', 5, 9, ['starUp 3', 'rankUp 6']],
  ['the player loses a star', 2, 1, ['starDown 2']],
  ['a player without stars loses the rank', 3, 2, ['rankDown 4', 'starDown 3']],
  ['losses in the highest rank cost no stars', 7, 5, []],
  ['nothing changes without a difference', 2, 2, []],
])('%s', (_what, before, after, steps) => {
  expect(rankSteps(tables, before, after).map(({ kind, value }) => `${kind} ${value}`)).toEqual(steps);
});
