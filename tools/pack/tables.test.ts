/*
 * Tests how `GlobalConfig` provides the tables of packed files. Each test places files in the
 * shared `resources` with `offer`, runs `DecompressZip` and then reads tables as properties of the
 * singleton. Both objects outlive a test, so they are emptied after each one.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { GlobalConfig } from '../../src/core/config/GlobalConfig';
import { resources } from '../../src/engine/resources/Resources';
import { AppInfo } from '../../src/launcher/app/AppInfo';
import { packTables } from './tables';

type Tables = Record<string, Record<string, unknown>>;
const tables = GlobalConfig.ins as unknown as Tables;

beforeEach(() => void vi.spyOn(console, 'log').mockReturnValue());
afterEach(() => {
  vi.restoreAllMocks();
  for (const name of Object.keys(tables)) delete tables[name];
  for (const name of Object.keys(resources.config.fileSystem.fsData)) {
    resources.destroy(name);
    resources.config.fileSystem.removeFile(name);
  }
});

/**
 * Stores data as if the file had already been loaded, so no request is needed.
 */
const offer = (name: string, data: unknown): void => resources.save({ name, type: 'bin', url: '', root: '' }, data);

it('unpacks a table when it is first read', async () => {
  const hex = (text: string): ArrayBuffer => Uint8Array.from(Buffer.from(text, 'hex')).buffer;
  offer(
    'config_bin',
    hex(
      '015400000016789C63606264CA4C11636414656460630400091F01080E4C616E6775616765436F6E66696700000018789C636062624ACE63AC106364146564E06104000F47018C',
    ),
  );
  // `slice` copies exactly the written bytes, so `buffer` contains nothing else. `Other` must not
  // appear later: it is not taken from the language file.
  offer('config_lang_bin', packTables({ LanguageConfig: { 1: { cn: 'y' } }, Other: {} }).slice().buffer);
  const done = vi.fn();
  await GlobalConfig.DecompressZip(done);
  expect(done).toHaveBeenCalledWith(1);
  expect(resources.get('config_bin')).toBeUndefined();
  expect(Object.keys(tables)).toEqual(['T', 'LanguageConfig']);

  // Assigning fails before the first read, but works after it, as the end of this test shows.
  expect(() => {
    tables.T = {};
  }).toThrow('非法Config操作');
  expect(tables.T).toEqual({ 1: { id: 1 } });
  expect(tables.T).toBe(tables.T);
  expect(tables.LanguageConfig).toEqual({ 1: { cn: 'y' } });
  tables.T = {};
  expect(tables.T).toEqual({});
});

it('leaves out columns without a value', async () => {
  // Covers gaps in a row, in a nested object and as a whole row. A null inside an array must stay,
  // or later steps would move up.
  const row = { id: 1, time: undefined, steps: [null, { at: 0, name: undefined }], none: null };
  offer('config_bin', packTables({ T: { 1: row, 2: undefined } }).slice().buffer);
  offer('config_lang_bin', new ArrayBuffer(0));
  await GlobalConfig.DecompressZip(() => {});
  // `toStrictEqual` also rejects keys whose value is undefined, which `toEqual` would ignore.
  expect(tables.T).toStrictEqual({ 1: { id: 1, steps: [null, { at: 0 }] } });
});

it('reads unpacked tables during development', async () => {
  AppInfo.LOCAL_DEBUG = true;
  offer('TestConfig_json', { '#': 'a remark', 1: { id: 1 } });
  resources.createGroup('config', ['TestConfig_json'], true);
  await GlobalConfig.DecompressZip(() => {});
  // Reset before the expectation, so that a failing one doesn't leave the flag on for later tests.
  AppInfo.LOCAL_DEBUG = false;
  expect(tables).toEqual({ TestConfig: { 1: { id: 1 } } });
});

it('reads all intact tables of a damaged file, and reports each damaged one once', async () => {
  const said = vi.spyOn(console, 'warn').mockReturnValue();
  // The name takes 42 × 3 = 126 bytes of UTF-8, just within the limit of 127. One more character
  // makes 129 and throws below.
  const file = packTables({ Whole: { a: 1 }, ['长'.repeat(42)]: { a: 1 } });
  // The first copy ends too early, the second has a wrong last byte. Both affect only the last
  // table, so `Whole` stays readable.
  for (const damaged of [file.slice(0, -1), file.with(file.length - 1, 7)]) {
    offer('config_bin', damaged.buffer);
    offer('config_lang_bin', new ArrayBuffer(0));
    await GlobalConfig.DecompressZip(() => {});
    expect(tables.Whole).toEqual({ a: 1 });
  }
  // Reads the damaged table twice, but the list of warnings below allows only one about its
  // checksum.
  for (const _ of [1, 2]) expect(tables['长'.repeat(42)]).toEqual({});
  expect(said.mock.calls.map(([text]) => text)).toEqual([
    expect.stringMatching(/config_bin.*End of data/),
    expect.stringMatching(/长.*checksum/),
  ]);
  expect(() => packTables({ ['长'.repeat(43)]: {} })).toThrow('too long');
});
