/*
 * Checks that the picture names found in the default skin file are present in `resources` after
 * the built files are read.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { readBuiltFiles } from '../../sandbox/testing/builtFiles';
import { resources } from '../../src/engine';
import { root } from '../../tools/files';

test('the build contains all pictures that skins name', async () => {
  await readBuiltFiles();
  const skins = readFileSync(join(root, 'resource/default.thm.json'), 'utf8');
  const names = Array.from(skins.matchAll(/"(?:source|icon)": ?"([^"]+)"/g), ([, name]) => name);
  // Without this, a pattern that matches nothing would pass the next check with an empty list.
  expect(names.length).toBeGreaterThan(500);
  expect(names.filter((name) => !resources.has(name))).toEqual([]);
});
