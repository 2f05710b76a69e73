/*
 * Runs the cache and the folder replacement on real files, in a temporary folder inside the cache
 * itself. The tests look at what remains on disk after a key changes, after several processes
 * build the same figures at once, and after one folder replaces another. The first and the last
 * share the temporary folder, which is deleted at the end.
 */
import { execFile } from 'node:child_process';
import { existsSync, mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { afterAll, expect, test } from 'vitest';
import { CACHE, forget, kept } from './cache';
import { replaceFolder, root } from './files';
import { buildRig } from './rigs';

const folder = mkdtempSync(join(CACHE, 'test-'));
const name = folder.slice(CACHE.length + 1);
afterAll(() => rmSync(folder, { recursive: true }));

/**
 * File names in the cache keep only the first 16 characters of a key, so these keys appear there
 * whole.
 */
const keys = ['a', 'b'].map((letter) => letter.repeat(16));

test('entries with an old key are deleted, but not files that another build is writing', async () => {
  writeFileSync(join(folder, `part.${keys[1]}.7.tmp`), '');
  writeFileSync(join(folder, 'part.of.other'), '');
  // The order is a, b, b: the second call deletes the entry of the first, and the third finds its
  // own entry already there.
  for (const key of [...keys, keys[1]])
    expect(String(await kept(`${name}/part`, key, () => Buffer.from(key)))).toBe(key);
  expect(readdirSync(folder).sort()).toEqual(['part.of.other', `part.${keys[1]}`, `part.${keys[1]}.7.tmp`].sort());
});

test('parallel builds of the same figures produce complete files', async () => {
  const figures = ['jadeCut', 'rebirth'];
  const whole = await Promise.all(figures.map(buildRig));
  const program = ['--import', '@oxc-node/core/register', 'tools/rigs/make.ts', ...figures];
  const build = () => promisify(execFile)(process.execPath, program, { cwd: root });
  // Without finished entries, the builds below have to write them again instead of just reading
  // them.
  for (const figure of figures) forget(`rigs/${figure}`, () => false);
  await Promise.all([build(), build(), build(), buildRig(figures[0])]);
  expect(await Promise.all(figures.map(buildRig))).toEqual(whole);
});

test('a finished folder replaces the previous one completely', () => {
  const place = join(folder, 'dist');
  for (const file of ['one', 'two']) {
    const made = join(folder, `made-${file}`);
    mkdirSync(made);
    writeFileSync(join(made, file), file);
    replaceFolder(made, place);
    expect([readdirSync(place), existsSync(made)]).toEqual([[file], false]);
    expect(readFileSync(join(place, file), 'utf8')).toBe(file);
  }
  expect(readdirSync(folder).filter((file) => file.endsWith('.old'))).toEqual([]);
});
