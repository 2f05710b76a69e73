/*
 * Runs the shared visit in its default mode; an empty list means success, within five minutes.
 */
import { expect, test } from 'vitest';
import { visitWindows } from '../sandbox/visits';

test('every window opens, can be tapped and left, and leaves nothing behind, when answers come late', async () => {
  expect(await visitWindows()).toEqual([]);
}, 300_000);
