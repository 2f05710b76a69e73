/*
 * Visits the second half of the windows while requests are refused, expecting no findings.
 */
import { expect, test } from 'vitest';
import { visitWindows } from '../../sandbox/testing/visits';

test('with refused requests, every window can be opened, tapped and closed without leaving anything behind (2 of 2)', async () => {
  expect(await visitWindows('refused', 2)).toEqual([]);
});
