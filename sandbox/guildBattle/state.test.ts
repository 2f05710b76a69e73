/*
 * Checks how `dayAt` turns a day of the season into its phase and counters.
 */
import { expect, test } from 'vitest';
import { Phase } from '../../src/guild/guildBattle/rules';
import { dayAt } from './state';

// Day 60 is day 4 of season 2: battle 2 × 9 + 1 = 19, with 28 − 4 = 24 midnights left.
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
  const moment = { season: Math.floor(day / 28), phase: day % 28, start: 0, end: 0 };
  expect(dayAt(moment)).toEqual({ phase, season, battle, seasonDays });
});
