/*
 * Glances at the windows with `visited.lean`, which is set before the test starts.
 */
import { expect, test } from 'vitest';
import { glanceAtWindows, visited } from '../../sandbox/testing/visits';

visited.lean = true;

test('every window opens with a server and tables that leave out everything empty', async () => {
  expect(await glanceAtWindows()).toEqual([]);
});
