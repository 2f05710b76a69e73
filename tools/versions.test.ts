/*
 * Checks addVersions against a small release that is built in a new temporary folder before each
 * test and gets its first versioned names there. The tests then write files with put, call
 * addVersions again and look up the results through the name table in that folder, so a file put
 * under its plain name shows up in current only after that call. The last test also runs examples
 * cut out of the operator's guide, so changes to its code blocks can break it.
 */
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { builtTables } from './build/tables';
import { changeTables } from './changeTables';
import { root } from './files';
import { packResources, packTables } from './pack';
import { unpackResources } from './pack/resources';
import { addVersions, namesIn } from './versions';

/** The text that the guide changes. */
const KEY = 1660939793;

let folder: string;
const put = (file: string, content: string | Uint8Array): void => {
  const path = join(folder, file);
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, content);
};
const tables = builtTables();
const current = (file: string): Buffer => readFileSync(join(folder, 'resource', namesIn(folder)[file]));
/**
 * The lazy match ends at the first closing brace, which is enough because the lists are a flat
 * object.
 */
const listsOnPage = () =>
  JSON.parse(/hashed_default_json = (\{.*?\})/.exec(readFileSync(join(folder, 'index.html'), 'utf8'))![1]);
const examples = readFileSync(join(root, 'docs/operator.md'), 'utf8');
/**
 * Finds the first code block of this language whose code begins with the given start. The s flag
 * lets a block span several lines. If none matches, reading index 2 of undefined throws.
 */
const example = (type: string, start: string): string =>
  [...examples.matchAll(/```(\w+)\n(.*?)```/gs)].find(
    ([, found, code]) => found === type && code.startsWith(start),
  )![2];

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'versions-'));
  const lists = {
    main: 'main.bin',
    'default.thm.json': 'default.thm.json',
    'start_tables.json': 'start_tables.json',
  };
  put('index.html', `<script>globalThis.hashed_default_json = ${JSON.stringify(lists)};</script>`);
  // addVersions skips the skel entry, so costume/7 needs no file and is not reported as missing.
  const resources = [
    { name: 'ui_json', type: 'sheet', url: 'art/ui.json', subkeys: 'a,b' },
    { name: 'click_1_mp3', type: 'sound', url: 'sounds/click_1.mp3' },
    { name: 'click_2_mp3', type: 'sound', url: 'sounds/click_2.mp3' },
    { name: 'config_bin', type: 'bin', url: 'config.bin' },
    { name: 'config_lang_bin', type: 'bin', url: 'config_lang.bin' },
    { name: 'part_skel', type: 'skel', url: 'costume/7' },
  ];
  put('resource/main.bin', packResources({ groups: [{ name: 'first', keys: 'ui_json' }], resources }));
  put('resource/default.thm.json', '{}');
  // This word must differ from the one in the guide's example, or the last test could not see it
  // change.
  put('resource/start_tables.json', JSON.stringify({ LanguageConfig: { [KEY]: { cn: '宝箱钥匙' } } }));
  put('resource/art/ui.json', JSON.stringify({ file: 'ui.png', frames: {} }));
  put('resource/art/ui.png', 'picture');
  for (const i of [1, 2]) put(`resource/sounds/click_${i}.mp3`, `click ${i}`);
  put('resource/config.bin', packTables({ ShopConfig: tables.ShopConfig }));
  put('resource/config_lang.bin', packTables({ LanguageConfig: tables.LanguageConfig }));
  expect(addVersions(folder)).toEqual([]);
});
afterEach(() => rmSync(folder, { recursive: true }));

test('only changed files get another name, and everything that names them follows', () => {
  const before = namesIn(folder);
  // The suffix is the CRC-32 of the content "picture" in hexadecimal.
  expect(before['art/ui.png']).toBe('art/ui_16db4f89.png');
  // By now ui.json names ui_16db4f89.png. That is mapped back to ui.png first, so another run adds
  // no second suffix.
  expect(addVersions(folder)).toEqual([]);
  expect(namesIn(folder)).toEqual(before);

  // A change can arrive in two ways: under the plain name, which wins over the versioned file, or
  // inside the versioned file itself.
  put('resource/sounds/click_1.mp3', 'clack');
  put(`resource/${before['art/ui.png']}`, 'another picture');
  expect(addVersions(folder)).toEqual([]);
  const after = namesIn(folder);
  const changed = Object.keys(after).filter((file) => after[file] !== before[file]);
  // ui.json changes because it contains the new name of the picture, and main.bin because it
  // contains those of ui.json and click_1.mp3.
  expect(changed.sort()).toEqual(['art/ui.json', 'art/ui.png', 'main.bin', 'sounds/click_1.mp3']);
  expect(listsOnPage()).toEqual({
    main: after['main.bin'],
    'default.thm.json': after['default.thm.json'],
    'start_tables.json': after['start_tables.json'],
  });
  const { resources, groups } = unpackResources(current('main.bin'));
  expect(resources.map(({ url }) => url)).toEqual(
    ['art/ui.json', 'sounds/click_1.mp3', 'sounds/click_2.mp3', 'config.bin', 'config_lang.bin']
      .map((file) => after[file])
      .concat('costume/7'),
  );
  expect([resources[0].subkeys, groups]).toEqual(['a,b', [{ name: 'first', keys: 'ui_json' }]]);
  expect(`art/${JSON.parse(String(current('art/ui.json'))).file}`).toBe(after['art/ui.png']);
  // The plain click_1.mp3 and its former version are both deleted, which leaves one file per
  // sound.
  expect(readdirSync(join(folder, 'resource/sounds'))).toHaveLength(2);
});

test('mistakes in an own list lose no files', () => {
  const list = (...names: string[]): string =>
    JSON.stringify({ groups: [], resources: names.map((name) => ({ name, type: 'image', url: `own/${name}.png` })) });
  for (const name of ['a', 'b']) put(`resource/own/${name}.png`, name);
  put('resource/own.json', list('a'));
  expect(addVersions(folder)).toEqual([]);
  // a.png is no longer listed, but it got a versioned name in the run before, so it stays in the
  // name table.
  put('resource/own.json', list('b'));
  expect(addVersions(folder)).toEqual([]);
  put('resource/own.json', `${list('a', 'b')},`);
  // The error comes before the name table is written and old files are deleted, so the next run
  // still starts from the previous names.
  expect(() => addVersions(folder)).toThrow('own.json is no valid JSON');
  put('resource/own.json', list('a', 'b'));
  expect(addVersions(folder)).toEqual([]);
  expect(['a', 'b'].map((name) => String(current(`own/${name}.png`)))).toEqual(['a', 'b']);
});

test("the examples of the operator's guide work: an own list, a price and a word", () => {
  put('resource/own.json', example('json', '{\n  "groups"'));
  put('resource/own/own.json', /`(\{"file":"own.png".*?)`/.exec(examples)![1]);
  for (const file of ['own.png', 'knight.skel', 'knight.atlas']) put(`resource/own/${file}`, file);
  // The missing picture keeps its plain url in the list, so the next run finds it once the file
  // exists.
  expect(addVersions(folder)).toEqual(['own/knight.png']);
  put('resource/own/knight.png', 'knight');
  expect(addVersions(folder)).toEqual([]);
  expect(listsOnPage().own).toBe(namesIn(folder)['own.json']);
  const { resources } = JSON.parse(String(current('own.json')));
  expect(resources.map(({ url }: { url: string }) => url)).toEqual(
    ['own.json', 'knight.skel', 'knight.atlas', 'knight.png'].map((file) => namesIn(folder)[`own/${file}`]),
  );

  // A function body cannot contain an import, so the script gets changeTables as a parameter
  // instead.
  const script = example('ts', 'import { changeTables }').replace(/^import.*/, '');
  // The wrapper drops the script's first argument and passes the temporary folder in its place.
  new Function('changeTables', script)((_: string, ...rest: [string, () => void]) => changeTables(folder, ...rest));
  // The local server charges the same price.
  const { ShopConfig, LanguageConfig } = builtTables(folder) as Record<string, Record<number, object>>;
  expect(ShopConfig[1000101]).toMatchObject({ cost: [{ count: 80 }] });
  expect(LanguageConfig[KEY]).toMatchObject({ cn: '开箱钥匙' });
  // The login shows texts before these tables are loaded.
  expect(JSON.parse(String(current('start_tables.json'))).LanguageConfig[KEY].cn).toBe('开箱钥匙');
});
