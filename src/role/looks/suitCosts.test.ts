/*
 * Checks levelCost at its limits with a fixed demand, where silk alone has an exchange rate of 10.
 */
import { expect, test } from 'vitest';
import { Item } from '../../core/ids';
import { GENERAL, levelCost } from './suitCosts';

const consumes = [
  { id: Item.Silk, count: 5 },
  { id: Item.Dye, count: 2 },
  { id: GENERAL, count: 4 },
];
const cost = (owned: Record<number, number>) => levelCost(consumes, { [Item.Silk]: 10 }, (id) => owned[id] ?? 0);

test('the general material replaces missing materials that have an exchange rate', () => {
  // Two silk are missing: 2 × 10 plus the 4 demanded anyway makes 24.
  expect(cost({ [Item.Silk]: 3, [Item.Dye]: 2, [GENERAL]: 24 })).toEqual([
    { id: Item.Silk, count: 3 },
    { id: Item.Dye, count: 2 },
    { id: GENERAL, count: 24 },
  ]);
  // With no silk owned, 5 × 10 + 4 = 54, and the silk entry disappears.
  expect(cost({ [Item.Dye]: 2, [GENERAL]: 99 }), 'general material replaces all special material').toEqual([
    { id: Item.Dye, count: 2 },
    { id: GENERAL, count: 54 },
  ]);
  expect(cost({ [Item.Silk]: 3, [Item.Dye]: 2, [GENERAL]: 23 }), 'one general material too few').toEqual(consumes);
  expect(cost({ [Item.Silk]: 9, [Item.Dye]: 1, [GENERAL]: 99 }), 'general material does not replace dye').toEqual(
    consumes,
  );
});
