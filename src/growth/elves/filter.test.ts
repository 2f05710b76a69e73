/*
 * Checks elf filtering on a small table of two elves, and the number of options for each filter.
 */
import { expect, test } from 'vitest';
import { choicesOf, ElfSortSelectType, passes } from './filter';
import type { ElfTables } from './rules';

const { team, location, fee } = ElfSortSelectType;
const tables = {
  ElfConfig: { 1: { races: [3, 2], jobs: [1] }, 2: { races: [1], jobs: [4, 5] } },
  TeamFightHeroConfig: { 1: { 1: { cost: 1 } }, 2: { 1: { cost: 4 } } },
} as unknown as ElfTables;

test.each([
  ['nothing', [{ type: team, id: 0 }], [1, 2]],
  ['race, including the second one', [{ type: team, id: 2 }], [1]],
  ['class', [{ type: location, id: 5 }], [2]],
  ['price', [{ type: fee, id: 4 }], [2]],
  [
    'several criteria',
    [
      { type: team, id: 3 },
      { type: fee, id: 4 },
    ],
    [],
  ],
])('elves are filtered by %s', (_by, filters, found) => {
  // Filters combine with "and": in the last case elf 1 has race 3 but costs 1, while elf 2 costs 4
  // but lacks race 3, so no elf remains.
  expect([1, 2].filter((id) => passes(tables, filters, id))).toEqual(found);
});

test('the filters list five races, five classes and four qualities, each with "all"', () => {
  expect([team, location, fee].map((type) => choicesOf(type).length)).toEqual([6, 6, 5]);
});
