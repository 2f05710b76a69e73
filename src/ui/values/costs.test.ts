/*
 * Checks how `cover` pays costs from held items and substitutes, including chains, cycles and the
 * order of the costs.
 */
import { expect, test } from 'vitest';
import { cover } from './costs';

/**
 * Integer keys are listed in ascending order, and `toEqual` compares lists by position, so
 * expected items must come out of `cover` by rising id.
 */
const stacks = (counts: Record<number, number>) =>
  Object.entries(counts).map(([id, count]) => ({ id: Number(id), count }));
const [A, B, GENERAL, RARE] = [1, 2, 3, 4];
const substitutes = { [A]: { id: GENERAL, count: 2 }, [GENERAL]: { id: RARE, count: 1 } };

// Columns after the name: costs, held items, paid items, replaced count, missing items. In the
// chain case, 2 A become 4 GENERAL; 1 is held, so 3 become RARE, and 2 + 3 gives 5 replaced.
test.each([
  ['all items are available', { [A]: 5 }, { [A]: 5 }, { [A]: 5 }, 0, {}],
  [
    'a substitute covers a part',
    { [A]: 5, [B]: 1 },
    { [A]: 3, [B]: 1, [GENERAL]: 9 },
    { [A]: 3, [B]: 1, [GENERAL]: 4 },
    2,
    {},
  ],
  [
    'a substitute is replaced by its own substitute',
    { [A]: 2 },
    { [GENERAL]: 1, [RARE]: 3 },
    { [GENERAL]: 1, [RARE]: 3 },
    5,
    {},
  ],
  ['items without a substitute are missing', { [B]: 4 }, { [B]: 1 }, { [B]: 4 }, 0, { [B]: 3 }],
  ['the substitute is also a part of the costs', { [A]: 1, [GENERAL]: 3 }, { [GENERAL]: 5 }, { [GENERAL]: 5 }, 1, {}],
])('costs: %s', (_what, costs, held: Record<number, number>, paid, replaced, missing) => {
  const result = cover(stacks(costs), (id) => held[id] ?? 0, substitutes);
  expect(result).toEqual({ costs: stacks(paid), missing: stacks(missing), enough: !stacks(missing).length, replaced });
});

test('two materials that replace each other do not cause an endless loop', () => {
  const both = { [A]: { id: B, count: 1 }, [B]: { id: A, count: 1 } };
  expect(cover(stacks({ [A]: 2 }), () => 0, both).enough).toBe(false);
});

test('the result does not depend on the order of the costs', () => {
  const costs = [
    { id: GENERAL, count: 2 },
    { id: A, count: 1 },
  ];
  // With GENERAL first, A adds to it after its turn, so a second round is needed. Both orders end
  // at 2 + 1 × 2 = 4 RARE.
  const paid = [costs, costs.toReversed()].map((list) => cover(list, (id) => (id === RARE ? 9 : 0), substitutes));
  for (const { enough, costs } of paid) expect([enough, costs]).toEqual([true, [{ id: RARE, count: 4 }]]);
});
