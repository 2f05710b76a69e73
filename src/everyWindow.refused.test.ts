/*
 * Runs the shared visit in its `refused` mode; an empty list means success, within five minutes.
 */
import { expect, test } from 'vitest';
import { visitWindows } from '../sandbox/visits';

test('every window opens, can be tapped and left, and leaves nothing behind, when everything is refused', async () => {
  expect(await visitWindows('refused')).toEqual([]);
}, 300_000);
