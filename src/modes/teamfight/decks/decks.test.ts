import { expect, test } from 'vitest';
import type { RunTables } from '../run/tables';
import { pricesOf, withFighter } from './decks';

/** Elf 31 has a price of 3. */
const tables = {
  TeamFightBaseConfig: { deckCardLimit: { 1: 3, 2: 1, 3: 1 } },
  TeamFightHeroConfig: Object.fromEntries(
    [11, 12, 13, 14, 21, 31, 32, 33, 34].map((id) => [id, { 1: { cost: Math.floor(id / 10) } }]),
  ),
} as unknown as RunTables;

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
  const deck = [31, 32, 33, 11];
  expect(withFighter(tables, deck, 0, 12)).toEqual([12, 32, 33, 11]);
  expect(withFighter(tables, deck, 0, 34)).toEqual([34, 32, 33, 11]);
  expect(withFighter(tables, deck, 3, 34)).toBeUndefined();
});

test('the player sees the number and the limit of elves for each price', () => {
  expect(pricesOf(tables, [11, 12, 31]).map(({ nowNum, maxNum }) => [nowNum, maxNum])).toEqual([
    [2, 3],
    [0, 1],
    [1, 1],
  ]);
});
