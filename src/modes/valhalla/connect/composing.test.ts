/*
 * Checks the planning of merges and the list of possible shapes against small handmade tables,
 * without views or a server. Each merge takes 3 copies, and the amount of extra material per merge
 * can be set. The expected numbers cover both what is gained and what remains, so a plan that
 * forgets to remove consumed copies fails as well.
 */
import { describe, expect, test } from 'vitest';
import type { BoardTables } from '../boards/rules';
import { gainsOf, othersOf, planComposing } from './composing';

/** Two shapes with four levels each: ids 11 to 14 and 21 to 24. */
const tables = (extraCosts = 0) =>
  ({
    ValhallaFormationConnectItemConfig: Object.fromEntries(
      [1, 2].flatMap((shape) =>
        [1, 2, 3, 4].map((level) => {
          // The id holds shape and level: 13 is shape 1 at level 3. Level 4 gets nextlevelId 0,
          // for which no row exists, so it is the highest level.
          const id = shape * 10 + level;
          return [id, { id, shape, level, nextlevelId: level < 4 ? id + 1 : 0 }];
        }),
      ),
    ),
    ValhallaFormationConnectShapeConfig: { 1: { id: 1, connect: [0], dir: 1 }, 2: { id: 2, connect: [1], dir: 1 } },
    ValhallaFormationConnectConfig: Object.fromEntries(
      [1, 2, 3, 4].map((level) => [level, { 1: { costs: 3, extraCosts } }]),
    ),
  }) as unknown as BoardTables;

describe('composing all links with one tap', () => {
  // Each case has a title, the input and the expected plan. Omitted material amounts count as 0.
  const cases: [
    why: string,
    { upTo: number; extraCosts?: number; extra?: number; owned: Record<number, number> },
    { gains: Record<number, number>; left: Record<number, number>; spent?: number; missing?: number },
  ][] = [
    [
      'uses the results of one level for the next one',
      { upTo: 3, owned: { 11: 9 } },
      { gains: { 13: 1 }, left: { 11: 0, 12: 0, 13: 1 } },
    ],
    [
      'does not exceed the selected level',
      { upTo: 2, owned: { 11: 10, 12: 3 } },
      { gains: { 12: 3 }, left: { 11: 1, 12: 6 } },
    ],
    ['ignores items of the highest level', { upTo: 9, owned: { 14: 9 } }, { gains: {}, left: { 14: 9 } }],
    [
      'uses the extra material for the first items in the list',
      { upTo: 2, extraCosts: 2, extra: 5, owned: { 11: 3, 21: 9 } },
      { gains: { 12: 1, 22: 1 }, left: { 11: 0, 21: 6 }, spent: 4, missing: 6 },
    ],
    [
      'does nothing without enough extra material',
      { upTo: 2, extraCosts: 2, extra: 1, owned: { 11: 6 } },
      { gains: {}, left: { 11: 6 }, missing: 4 },
    ],
  ];
  test.each(cases)('%s', (_why, { upTo, extraCosts, extra = 0, owned }, { gains, left, spent = 0, missing = 0 }) => {
    // In the first case 9 copies of 11 become 3 of 12, and those become 1 of 13. In the case with
    // 5 units of material, 11 merges once for 2 units, and 21 could merge three times but has
    // units for one. That gives 4 spent, and 6 missing, which is the full need of 21 rather than
    // the shortfall.
    const plan = planComposing(tables(extraCosts), upTo, (id) => owned[id] ?? 0, extra);
    expect(Object.fromEntries(gainsOf(plan).map(({ id, count }) => [id, count]))).toEqual(gains);
    // A plan lists changes, so the remainder is the owned number plus the change. A link that is
    // gained and fully used again, such as 12 in the first case, has no entry and counts as 0.
    for (const [id, count] of Object.entries(left))
      expect((owned[Number(id)] ?? 0) + (plan.changes.find((one) => one.id === Number(id))?.count ?? 0), id).toBe(
        count,
      );
    expect([plan.spent, plan.missing]).toEqual([spent, missing]);
  });
});

test('an item can be converted into other shapes of the same level', () => {
  // Link 13 can become 23, the other shape at level 3. Asking for its own shape or for an unknown
  // id gives an empty list.
  expect(othersOf(tables(), 13).map(({ id }) => id)).toEqual([23]);
  expect(othersOf(tables(), 13, 1)).toEqual([]);
  expect(othersOf(tables(), 99)).toEqual([]);
});
