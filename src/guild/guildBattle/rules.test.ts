import { expect, test } from 'vitest';
import { calendar, Phase, starsFor } from './rules';

test.each([
  [0, Phase.Preparation, 0, 0, 28],
  [1, Phase.Battle, 0, 0, 27],
  [2, Phase.Settlement, 0, 0, 26],
  [3, Phase.Preparation, 0, 1, 25],
  [26, Phase.Settlement, 0, 8, 2],
  [27, Phase.SeasonEnd, 0, 8, 1],
  [28, Phase.Preparation, 1, 9, 28],
  [60, Phase.Battle, 2, 19, 24],
])('on day %i the phase is %i of season %i', (day, phase, season, battle, seasonDays) => {
  expect(calendar(day)).toEqual({ phase, season, battle, seasonDays });
});

test('a harder attack takes the stars that easier ones have left', () => {
  expect([starsFor(1, 0), starsFor(3, 1), starsFor(2, 2), starsFor(1, 3)]).toEqual([1, 2, 0, 0]);
});
