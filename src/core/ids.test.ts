/*
 * Checks each export of `ids` by itself, so two different exports may use the same number.
 */
import { expect, test } from 'vitest';
import * as ids from './ids';

test.each(Object.entries(ids))('no two names in %s have the same number', (_, names) => {
  const numbers = Object.values(names).filter((value) => typeof value === 'number');
  expect(numbers.filter((number, i) => numbers.indexOf(number) !== i)).toEqual([]);
});
