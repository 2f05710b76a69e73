/*
 * Compares the robot's lists with the test files of this folder and with the existing requests and
 * windows.
 */
import { readdirSync } from 'node:fs';
import { expect, test } from 'vitest';
import { features } from '../../sandbox/testing/robot/features';
import { untapped } from '../../sandbox/testing/robot/untapped';
import { allWindows } from '../../sandbox/testing/windows';
import { RequestId } from '../net/protocol/messages';

test('each group of features has a file that plays it', () => {
  const files = readdirSync(new URL('.', import.meta.url)).map((file) => file.replace('.test.ts', ''));
  // Equality works both ways: a file without a group fails too. `groups` itself plays none.
  expect(files.filter((file) => file !== 'groups').sort()).toEqual(Object.keys(features).sort());
});

test('what the robot need not tap exists', () => {
  expect([...Object.keys(RequestId), ...allWindows()]).toEqual(expect.arrayContaining([...untapped]));
});
