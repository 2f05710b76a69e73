/*
 * Visits the first half of the windows while requests stay unanswered, expecting no findings.
 */
import { expect, test } from 'vitest';
import { visitWindows } from '../../sandbox/testing/visits';

test('without answers, every window can be opened, tapped and closed without leaving anything behind (1 of 2)', async () => {
  expect(await visitWindows('silent', 1)).toEqual([]);
});
