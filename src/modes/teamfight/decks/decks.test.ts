/*
 * These tests fix the rules for changing a line-up, the counts per price and the ranks when no
 * scores exist. The small tables derive each price from the id's tens digit and allow three
 * fighters of price 1 but one each of prices 2 and 3.
 */
import { expect, test } from 'vitest';
import { danOf, hasReached, progressOf } from '../run/rules';
import type { RunTables } from '../run/tables';
import { pricesOf, withFighter } from './decks';

/** Elf 31 has a price of 3. */
const tables = {
  TeamFightBaseConfig: { deckCardLimit: { 1: 3, 2: 1, 3: 1 } },
  TeamFightHeroConfig: Object.fromEntries(
    [11, 12, 13, 14, 21, 31, 32, 33, 34].map((id) => [id, { 1: { cost: Math.floor(id / 10) } }]),
  ),
} as unknown as RunTables;

// Each case starts from [11, 12, 31]. Putting 32 in slot 2 removes 31, so price 3 stays at one; in
// slot 0 it would make two.
test.each([
  ['an unused elf of the same price', 0, 14, [14, 12, 31]],
  ['a cheaper elf', 0, 21, [21, 12, 31]],
  ['one that costs as much, where there may be no more', 2, 32, [11, 12, 32]],
  ['one too many of a price', 0, 32, undefined],
  ['one of the line-up: they change places', 0, 31, [31, 12, 11]],
])('a slot is filled by %s', (_by, place, id, changed) => {
  expect(withFighter(tables, [11, 12, 31], place, id)).toEqual(changed);
});

test('a line-up above a lowered limit can be reduced step by step, but not extended', () => {
  // Three fighters cost 3 where one is allowed. Lowering or keeping that number passes, while
  // replacing 11 would raise it to four.
  const deck = [31, 32, 33, 11];
  expect(withFighter(tables, deck, 0, 12)).toEqual([12, 32, 33, 11]);
  expect(withFighter(tables, deck, 0, 34)).toEqual([34, 32, 33, 11]);
  expect(withFighter(tables, deck, 3, 34)).toBeUndefined();
});

test('there is no limit without an entry for the price, and heroes that no longer exist can be replaced', () => {
  const free = { ...tables, TeamFightBaseConfig: { deckCardLimit: {} } } as unknown as RunTables;
  expect(withFighter(free, [11, 31, 32], 0, 33)).toEqual([33, 31, 32]);
  // Ids 99 and 98 have no hero row: they may be replaced or stay, but 99 cannot be added.
  expect(withFighter(tables, [99, 98, 11], 0, 12)).toEqual([12, 98, 11]);
  expect(withFighter(tables, [11, 12], 0, 99)).toBeUndefined();
});

test('the player sees the number and the limit of elves for each price', () => {
  // Price 2 is listed with a count of 0, since the rows come from the limits and not from the
  // line-up.
  expect(pricesOf(tables, [11, 12, 31]).map(({ nowNum, maxNum }) => [nowNum, maxNum])).toEqual([
    [2, 3],
    [0, 1],
    [1, 1],
  ]);
});

test('everybody has the first rank if the tables contain no scores', () => {
  const ranks = { TeamFightScoreConfig: { 1: { id: 1, score: 0 }, 2: { id: 2, score: 0 } } } as unknown as RunTables;
  expect([danOf(ranks, 500), hasReached(ranks, 1, 500), hasReached(ranks, 2, 500)]).toEqual([1, true, false]);
  // With no higher score to reach, the maximum is -1.
  expect(progressOf(ranks, 500)).toEqual({ rank: 1, curValue: 500, maxValue: -1 });
});
