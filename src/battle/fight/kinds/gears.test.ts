/*
 * Checks the stage calculation at and around the thresholds 100, 300 and 600, for damage by the
 * player and by others.
 */
import { expect, test } from 'vitest';
import { gearBefore, gearsAt } from './gears';

const steps = [100, 300, 600].map((damage, i) => ({ id: i + 1, damage }));

test('earlier damage by other players sets the initial stage of a fight', () => {
  for (const [others, gear] of [
    [0, 0],
    [100, 1],
    [350, 2],
    [800, 2],
  ])
    expect(gearBefore(steps, others)).toBe(gear);
});

test('damage advances the stages, and each passed stage is listed once', () => {
  // A level needs more than its damage: 100 still leaves gear 0, while 101 reaches gear 1 with 300
  // - 101 = 199 of 200 left.
  for (const [damage, before, gears, surplusHp, maxHp, passed] of [
    [0, 0, 0, 100, 100, []],
    [100, 0, 0, 0, 100, []],
    [101, 0, 1, 199, 200, [1]],
    [550, 0, 2, 50, 300, [1, 2]],
    [550, 2, 2, 50, 300, []],
    [9999, 2, 3, 0, 300, [3]],
  ] as const) {
    const state = gearsAt(steps, damage, before);
    expect(state).toMatchObject({ gears, surplusHp, maxHp });
    expect(state.passed.map(({ id }) => id)).toEqual(passed);
  }
});

test('a level that others had reached before the fight sends no rewards', () => {
  const passed = (own: number) => gearsAt(steps, 800 + own, gearBefore(steps, 800), 800).passed;
  // Gear 3 has an id above the starting 2, but its 600 lies below the earlier 800, so it is not
  // listed as passed.
  expect([passed(0), passed(50)]).toEqual([[], []]);
  // Here 600 lies between the earlier 500 and the new 650, so gear 3 counts.
  expect(gearsAt(steps, 650, gearBefore(steps, 500), 500).passed.map(({ id }) => id)).toEqual([3]);
});
