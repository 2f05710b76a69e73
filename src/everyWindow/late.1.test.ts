/*
 * Visits the first of two shares; `undefined` keeps the default mode, and ten minutes are allowed.
 */
import { expect, test } from 'vitest';
import { visitWindows } from '../../sandbox/visits';

test('every window opens, can be tapped and left, and leaves nothing behind, when answers come late (1 of 2)', async () => {
  expect(await visitWindows(undefined, 1)).toEqual([]);
}, 600_000);
