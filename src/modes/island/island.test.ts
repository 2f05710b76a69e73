import { expect, test } from 'vitest';
import { hastened, marchedPart } from './march';
import { cellId, cellOf } from './territory';

test('buildings are named by their cell', () => {
  expect(cellId(3, 5)).toBe(196_613);
  expect(cellOf(196_613)).toMatchObject({ col: 3, row: 5 });
});

test('a march that is hastened goes on from where it is', () => {
  const march = { srcBuilding: 1, toBuilding: 2, departureTime: 0, arriveTime: 10_000 };
  expect(marchedPart(march, 4000)).toBe(0.4);
  const fast = hastened(march, 4000);
  expect(fast.arriveTime).toBe(7000);
  expect([4000, 5500, 7000].map((now) => marchedPart(fast, now))).toEqual([0.4, 0.7, 1]);
  expect(marchedPart({ ...march, arriveTime: 5000, useTimes: [2000, 4000] }, 4500)).toBeCloseTo(0.8);
});
