/*
 * Tests three steps of the start: loading subpackages, choosing between shipped and remote files,
 * and finding the start page. They share global state, namely `AppInfo`, `platform`, the settings
 * and `resources.checks`, so the cleanup after each test matters as much as the setup. Files are
 * checked by running the registered checks on fresh entries and reading the root that results.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type ResourceEntry, resources, toBase64 } from '../../engine';
import { AppInfo } from '../app/AppInfo';
import { platform } from '../host/platform';
import { RuntimeUtil } from '../host/RuntimeUtil';
import { settings } from '../settings';
import { deflate } from '../zlib';
import { entryPage, updateEntry } from './entryPage';
import { ShippedFiles } from './shippedFiles';
import { loadSubpackageList } from './subpackages';

/**
 * Remembered because several tests change it and `ShippedFiles.install` behaves differently
 * depending on it.
 */
const { LOCAL_DEBUG } = AppInfo;

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
});
/**
 * There is no test host for overseas here, so the address tests use test mode only with mainland
 * China.
 */
const hosts = { mainland: 'https://home', overseas: 'https://abroad', mainlandTest: 'https://test' };
Object.assign(settings.entryHosts, hosts);

afterEach(() => {
  vi.unstubAllGlobals();
  Object.assign(AppInfo, {
    LOCAL_DEBUG,
    OSName: 'H5',
    failedSubPackges: {},
    AgentID: 15000001,
    country: '',
    inChina: true,
    testMode: false,
  });
  delete (globalThis as { nativeResInfo?: unknown }).nativeResInfo;
  delete platform.loadSubPackage;
  // `install` adds a check to this shared list. Without emptying it, the checks of earlier tests
  // would also run on later entries.
  resources.checks.length = 0;
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test('packages are loaded one after the other, and only a failure of the script package stops the start', async () => {
  const told = vi.spyOn(platform, 'realtimeLog').mockImplementation(() => {});
  // The failure of a package is thrown inside a timer callback. The spy catches that callback
  // without running it, so that the test can call it below and look at the error.
  const uncaught = vi.spyOn(globalThis, 'setTimeout').mockImplementation(() => 0 as never);
  const shares: number[] = [];
  const load = async (name: string, progress: (share: number) => void) => {
    progress(0.5);
    if (name !== 'excel') throw new Error('offline');
  };
  platform.loadSubPackage = load;
  await loadSubpackageList(['cfg', 'excel'], (share) => shares.push(share));
  // Each of the two packages counts for half: 0.5 of the first gives 0.25, and 0.5 of the second
  // gives 0.75. The failed `cfg` does not keep `excel` from loading.
  expect([shares, AppInfo.failedSubPackges]).toEqual([[0.25, 0.75], { cfg: true }]);
  expect(uncaught.mock.calls[0][0]).toThrow('加载分包cfg失败："offline"');
  await expect(loadSubpackageList(['mainjs', 'excel'])).rejects.toThrow('mainjs');
  // The optional package is reported with level 2, the script package with level 3.
  expect(told.mock.calls.map(([level]) => level)).toEqual([2, 3]);
  await loadSubpackageList([]);
});

const file = (url: string, type = 'image'): ResourceEntry => ({ name: url, url, type, root: 'https://cdn/' });
/**
 * Creates new entries on each call, because `ShippedFiles` checks an entry only once. Checks run
 * in order, as each may change the root.
 */
const rootsOf = async (...urls: string[]): Promise<string[]> => {
  const entries = urls.map((url) => file(url));
  for (const entry of entries) for (const check of resources.checks) await check(entry);
  return entries.map(({ root }) => root);
};

test('files shipped with the app are used unless their package has failed', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const files = { assets: { 'a.png': 1, excel: { 'b.bin': 1 } } };
  Object.assign(AppInfo, { LOCAL_DEBUG: false, failedSubPackges: { excel: true } });
  // Must be set before `install`, which reads the global list only once.
  Object.assign(globalThis, { nativeResInfo: files });
  const shipped = new ShippedFiles();
  shipped.install();
  // In order: a listed file, a listed file of the failed package, an unlisted file, a folder, a
  // name that every object inherits, and a path that continues below a file. Only the first gets
  // the shipped root.
  const urls = ['assets/a.png', 'assets/excel/b.bin', 'assets/c.png', 'assets', 'assets/constructor', 'assets/a.png/x'];
  expect(await rootsOf(...urls)).toEqual(['resource/', ...urls.slice(1).map(() => 'https://cdn/')]);
  // The warning is for 'assets', which is a folder and not a file.
  expect(warn).toHaveBeenCalledOnce();
  expect([shipped.has('assets/a.png'), shipped.has('assets')]).toEqual([true, false]);

  const list = file('assets/a.png', 'resourceConfig');
  await shipped.check(list);
  // The former root stays available in `__origin_root__` after the replacement.
  expect([list.root, list.__origin_root__]).toEqual(['resource/', 'https://cdn/']);
});

test('the native shell is asked for each file until its file list has been loaded', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const manifest = { root: 'app/', files: { 'a.png': 1 } };
  const packed = toBase64(deflate(new TextEncoder().encode(JSON.stringify(manifest))));
  // Makes the text URL-safe and removes the padding, which `readManifest` has to undo before
  // decoding.
  const value = packed.replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '');
  vi.spyOn(RuntimeUtil, 'isRuntime', 'get').mockReturnValue(true);
  vi.spyOn(RuntimeUtil, 'callNativeCmd').mockImplementation(async (command, params) => {
    if (command === 'getNativeRes') return { value };
    // An empty answer means that the app does not have the file, so 'b.png' keeps its remote root.
    return { value: (params as { url: string }).url === 'a.png' ? 'single/' : '' };
  });
  Object.assign(AppInfo, { LOCAL_DEBUG: false, OSName: 'iOS' });
  new ShippedFiles().install();
  expect(await rootsOf('a.png', 'b.png')).toEqual(['single/', 'https://cdn/']);
  // `readManifest` pauses three times for 200 ms, so the list is in use after 600 ms. The
  // different roots 'single/' and 'app/' show which way an entry took.
  await vi.advanceTimersByTimeAsync(600);
  expect(await rootsOf('a.png', 'b.png')).toEqual(['app/', 'https://cdn/']);
});

test('during development all files come from the local folder', async () => {
  AppInfo.LOCAL_DEBUG = true;
  new ShippedFiles().install();
  expect(await rootsOf('a.png')).toEqual(['resource/']);
});

// The country is encoded; otherwise its '&x=1' would become a parameter of its own. The agent is
// part of the path only overseas, and test mode uses a fixed path instead.
test.each([
  [{}, 'https://home/index.html?inChina=true'],
  [
    { inChina: false, AgentID: 7, country: 'us&x=1' },
    'https://abroad/agent/7/index.html?inChina=false&country=us%26x%3D1',
  ],
  [{ testMode: true }, 'https://test/agent/87654321/index.html?inChina=true'],
])('the page address for %j', (info, address) => {
  Object.assign(AppInfo, info);
  expect(entryPage()).toBe(address);
});

test('the shell opens another page only if necessary, and remembers it if it serves the page itself', async () => {
  const told: unknown[] = [];
  vi.spyOn(RuntimeUtil, 'callNativeCmd').mockImplementation(async (_command, params) =>
    told.push((params as { key: string }).key),
  );
  const from = async (href: string): Promise<boolean> => {
    // A plain object takes the place of the location, so assigning `href` only records the new
    // address.
    vi.stubGlobal('location', { href });
    const changed = await updateEntry();
    expect(location.href).toBe(changed ? entryPage() : href);
    return changed;
  };
  Object.assign(AppInfo, { OSName: 'iOS', country: 'tw' });
  // The addresses differ only in their query, which is ignored in the comparison.
  expect(await from('https://home/index.html?old=1')).toBe(false);
  expect(await from('https://elsewhere/index.html')).toBe(true);
  // `splice(0)` also empties the list for the next step. The start page itself is not stored here,
  // because the app does not serve the current one.
  expect(told.splice(0)).toEqual(['server_country']);
  expect(await from('https://127.0.0.1/index.html')).toBe(true);
  expect(told.splice(0)).toEqual(['rlGame', 'server_country']);
  // Without a configured page, the app stays on its own.
  vi.spyOn(settings, 'entryHosts', 'get').mockReturnValue({ ...settings.entryHosts, mainland: '' });
  // `entryPage` falls back to the current address, so there is nothing to change or to remember.
  expect(await from('https://127.0.0.1/index.html')).toBe(false);
  expect(told).toEqual([]);
});

test('the next page still knows that it runs in the app', () => {
  vi.stubGlobal('location', { href: 'https://127.0.0.1/?native=1', search: '?native=1' });
  expect(entryPage()).toBe('https://home/index.html?inChina=true&native=1');
});
