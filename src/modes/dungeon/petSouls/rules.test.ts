/*
 * Checks `throwGourd` against the real content tables. The first test throws many times and
 * compares the share of catches with the rate shown to the player. The second replaces chance with
 * a fixed number to follow the loyalty step by step.
 */
import { expect, test } from 'vitest';
import { tables as souls } from '../../../../content/petSouls/tables';
import { tables as hunt } from '../../../../content/soulHunt/tables';
import { chanceFrom } from '../../../../sandbox/chance';
import { CAUGHT, type CatchTables, catchRate, gourdQuality, throwGourd } from './rules';

const tables = { ...hunt, PetSoulQualityConfig: souls.PetSoulQualityConfig } as CatchTables;

test.each([
  [3, 27_021],
  [5, 27_023],
  [7, 27_024],
])('a soul of quality %i is caught with the displayed probability', (quality, item) => {
  const random = chanceFrom(quality);
  const gourd = gourdQuality(item);
  const THROWS = 100_000;
  const grades = [0, 0, 0, 0];
  for (let i = 0; i < THROWS; i++) grades[throwGourd(tables, random, { quality, loyalty: 0 }, gourd).result]++;
  const shown = catchRate(tables, quality, gourd) / 10_000;
  expect(shown).toBeGreaterThan(0);
  // With 100,000 throws the standard deviation is at most about 0.0016, so 0.006 leaves room for
  // nearly four of them.
  expect(Math.abs(grades[CAUGHT] / THROWS - shown)).toBeLessThan(0.006);
  expect(Math.min(...grades)).toBeGreaterThan(0);
});

test('loyalty grows with the lit fires up to a maximum, at which the next throw always succeeds', () => {
  // Gives the highest failed grade: floor(0.999 * 3) = 2, so loyalty 4 becomes 4 + 2 + 1 = 7.
  const never = () => 0.999;
  const most = tables.PetSoulQualityConfig![7]!.point;
  expect(throwGourd(tables, never, { quality: 7, loyalty: 4 }, 3)).toEqual({ result: 2, loyalty: 7 });
  expect(throwGourd(tables, never, { quality: 7, loyalty: most - 1 }, 3).loyalty).toBe(most);
  expect(throwGourd(tables, never, { quality: 7, loyalty: most }, 3)).toEqual({ result: CAUGHT, loyalty: 0 });
  expect(gourdQuality(1)).toBe(0);
});
