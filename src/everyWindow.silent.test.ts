/*
 * Runs the shared visit in its `silent` mode; an empty list means success, within five minutes.
 */
import { expect, test } from 'vitest';
import { visitWindows } from '../sandbox/visits';

test('every window opens, can be tapped and left, and leaves nothing behind, when nothing is answered', async () => {
  expect(await visitWindows('silent')).toEqual([]);
}, 300_000);
