/*
 * Visits the second of two shares, which a separate test file can run in parallel.
 */
import { expect, test } from 'vitest';
import { visitWindows } from '../../sandbox/testing/visits';

test('with delayed answers, every window can be opened, tapped and closed without leaving anything behind (2 of 2)', async () => {
  expect(await visitWindows(undefined, 2)).toEqual([]);
});
