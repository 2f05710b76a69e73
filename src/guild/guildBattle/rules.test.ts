/*
 * Checks that an attack gains only stars beyond those already lost.
 */
import { expect, test } from 'vitest';
import { starsFor } from './rules';

test('a harder attack takes the stars that easier ones left', () => {
  expect([starsFor(1, 0), starsFor(3, 1), starsFor(2, 2), starsFor(1, 3)]).toEqual([1, 2, 0, 0]);
});
