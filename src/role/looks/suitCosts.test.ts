import { expect, test } from 'vitest';
import { GENERAL, levelCost } from './suitCosts';

const [SILK, DYE] = [801, 118];
const consumes = [
  { id: SILK, count: 5 },
  { id: DYE, count: 2 },
  { id: GENERAL, count: 4 },
];
const cost = (owned: Record<number, number>) => levelCost(consumes, { [SILK]: 10 }, (id) => owned[id] ?? 0);

test('the general material pays for what is missing of those that have a price', () => {
  expect(cost({ [SILK]: 3, [DYE]: 2, [GENERAL]: 24 })).toEqual([
    { id: SILK, count: 3 },
    { id: DYE, count: 2 },
    { id: GENERAL, count: 24 },
  ]);
  expect(cost({ [DYE]: 2, [GENERAL]: 99 }), 'without any of its own').toEqual([
    { id: DYE, count: 2 },
    { id: GENERAL, count: 54 },
  ]);
  expect(cost({ [SILK]: 3, [DYE]: 2, [GENERAL]: 23 }), 'one short').toEqual(consumes);
  expect(cost({ [SILK]: 9, [DYE]: 1, [GENERAL]: 99 }), 'nothing stands in for dye').toEqual(consumes);
});
