/*
 * Visits the second half of the windows without answers, for five minutes at most.
 */
import { expect, test } from 'vitest';
import { visitWindows } from '../../sandbox/visits';

test('every window opens, can be tapped and left, and leaves nothing behind, when nothing is answered (2 of 2)', async () => {
  expect(await visitWindows('silent', 2)).toEqual([]);
}, 300_000);
