/*
 * Exercises the download cache from outside, through an engine resource loader and down to a fake
 * device that records the host calls treated as expensive. A program start is simulated by
 * installing the loaders again over the same device, so files survive a start while objects in
 * memory do not. Tests compare the loaded data, the recorded calls, the reported texts and the
 * files left behind. Copies for later starts are made on timers, so tests move a fake clock
 * forward before they look for them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  HttpRequest,
  makeCanvas,
  type ResourceEntry,
  Resources,
  resources,
  Sound,
  system,
  type Texture,
  transport,
} from '../../engine';
import { platform } from '../host/platform';
import { installLoaders } from '../resources/loaders';
import { crc32Helper, deflate } from '../zlib';
import { DownloadCache } from './DownloadCache';
import type { HostFiles } from './hostFiles';
import { keepDownloads } from './qgProcessor';

/**
 * Taken before a test changes the shared registry. Caching wraps whatever processors are
 * registered, so each start and each cleanup puts these back first.
 */
const processors = new Map(resources.processors);
const bytes = (text: string): ArrayBuffer => new TextEncoder().encode(text).buffer as ArrayBuffer;
const textOf = (data: ArrayBuffer): string => new TextDecoder().decode(data);

/** A device with files, and the server from which it downloads. */
class Device implements HostFiles {
  /**
   * Path → content. Folders have no entries of their own; they exist only as prefixes of file
   * paths.
   */
  readonly files = new Map<string, ArrayBuffer>();
  /** Expensive calls to the host. */
  readonly told: string[] = [];
  /**
   * Keyed by the complete address, query included. A missing key makes the download fail.
   */
  readonly server: Record<string, ArrayBuffer> = {};
  private downloads = 0;

  qg_getUserPath = ({ path }: { path: string }) => `/user/${path}`;
  qg_accessAsync = async ({ path }: { path: string }) => this.files.has(path);
  /**
   * The attempt is recorded even if it fails, and failure is an undefined result, not a rejection.
   */
  qg_download = async ({ url }: { url: string }) => {
    this.told.push(`download ${url}`);
    if (!this.server[url]) return undefined;
    const path = `/tmp/${++this.downloads}`;
    this.files.set(path, this.server[url]);
    return path;
  };
  qg_readFileAsync = async ({ filePath }: { filePath: string }) => {
    this.told.push(`read ${filePath}`);
    return this.files.get(filePath) ?? null;
  };
  /**
   * Map.set returns the map, so the result is always true.
   */
  qg_writeFileAsync = async ({ filePath, data }: { filePath: string; data: ArrayBuffer }) =>
    !!this.files.set(filePath, data);
  qg_mkdirAsync = async () => true;
  qg_moveFileAsync = async ({ src, dst }: { src: string; dst: string }) => {
    this.files.set(dst, this.files.get(src)!);
    this.files.delete(src);
  };
  qg_removeFileAsync = async ({ filePath }: { filePath: string }) => this.files.delete(filePath);
  /**
   * Derives direct children from the file paths: for /x, the files /x/a/1 and /x/a/2 give "a"
   * once. The folder must come without a trailing slash, because one is appended here.
   */
  qg_readDirAsync = async ({ dirPath }: { dirPath: string }) => [
    ...new Set(
      [...this.files.keys()]
        .filter((path) => path.startsWith(`${dirPath}/`))
        .map((path) => path.slice(dirPath.length + 1).split('/')[0]),
    ),
  ];
  qg_isDir = async ({ path }: { path: string }) => [...this.files.keys()].some((file) => file.startsWith(`${path}/`));
}

const ROOT = 'https://cdn.test:8080/up/';
let device: Device;
let said: string[];

/** Starts the program again on the same device. Returns its load function. */
function run(): (url: string, more?: Partial<ResourceEntry>) => Promise<ArrayBuffer> {
  // The order matters: original processors first, then the launcher's loaders, then the cache,
  // which wraps what it finds registered.
  for (const [type, processor] of processors) resources.processors.set(type, processor);
  installLoaders();
  keepDownloads(new DownloadCache(device));
  // A separate instance for each start keeps loader state from carrying over. It needs its own
  // copy of the processors because the cache registers on the shared instance.
  const own = new Resources();
  for (const [type, processor] of resources.processors) own.processors.set(type, processor);
  // The extra fields come last, so a test can replace the type or the root. With an empty root,
  // the url is the whole address.
  return (url, more) => own.loadAs({ name: url, type: 'bin', root: ROOT, url, ...more });
}

/**
 * Passes the pause between two copies. The async form also lets pending promises continue.
 */
const nextCopy = () => vi.advanceTimersByTimeAsync(100);

beforeEach(() => {
  // Only setTimeout is faked. Date.now keeps real time, which the time stamps in temporary file
  // names depend on.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  device = new Device();
  // Selects long local paths and keeps the checksum test active, which can be skipped on iOS.
  system.os = 'Android';
  said = [];
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(platform, 'realtimeLog').mockImplementation((_level, text) => void said.push(text));
  vi.spyOn(HttpRequest, 'fetch').mockImplementation(async (url) => {
    device.told.push(`fetch ${url}`);
    return new Response(device.server[String(url)]);
  });
});
afterEach(() => {
  for (const [type, processor] of processors) resources.processors.set(type, processor);
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test('a file is downloaded once, and later starts read the local copy', async () => {
  device.server[`${ROOT}res/a_352441c2.bin?v=3`] = bytes('abc');
  const load = run();
  expect(textOf(await load('res/a_352441c2.bin?v=3'))).toBe('abc');
  await load('res/a_352441c2.bin?v=3');
  await nextCopy();
  // The query is dropped and the colon separates parts too, so the port 8080 becomes a folder.
  const place = '/user/https/cdn.test/8080/up/res/a_352441c2.bin';
  expect([...device.files.keys()]).toEqual(['/tmp/1', place]);
  // Empties the record so that the last expectation covers the second start only. No report is
  // expected either, because 352441c2 is the CRC-32 of "abc".
  device.told.length = 0;
  expect(textOf(await run()('res/a_352441c2.bin?v=3'))).toBe('abc');
  expect([device.told, said]).toEqual([[`read ${place}`], []]);
});

test('a file requested by its address is loaded from the network and not kept', async () => {
  const url = `${ROOT}notice.json`;
  device.server[url] = bytes('abc');
  expect(textOf(await run()(url, { root: '' }))).toBe('abc');
  expect([device.told, device.files.size]).toEqual([[`fetch ${url}`], 0]);
});

test('a file that is not on the device is loaded despite a connection lost for some seconds', async () => {
  device.server[`${ROOT}a.bin`] = bytes('abc');
  // Keeps the answering mock so that the connection can come back later in the test.
  const answering = HttpRequest.fetch;
  const lost = vi.spyOn(device, 'qg_download').mockResolvedValue(undefined);
  HttpRequest.fetch = () => Promise.reject(new TypeError('Failed to fetch'));
  const loading = run()('a.bin').then(textOf);
  // Marks a rejection as handled while the clock is moved, before the promise is awaited below.
  loading.catch(() => {});
  await vi.advanceTimersByTimeAsync(3000);
  HttpRequest.fetch = answering;
  await vi.advanceTimersByTimeAsync(1000);
  // One call shows that only the network request is repeated, not the host's download.
  expect([await loading, lost.mock.calls.length]).toEqual(['abc', 1]);
});

test('an unreadable copy is deleted, and the same request loads the file from the network', async () => {
  const place = '/user/https/cdn.test/8080/up/a.bin';
  // The slice copies the bytes into a buffer of exactly their length, whatever buffer the packed
  // result sits in.
  device.server[`${ROOT}a.bin`] = deflate(new TextEncoder().encode('fresh')).slice().buffer;
  // Begins like a zlib stream but cannot be inflated, so unpacking fails and the report gives
  // size=5.
  device.files.set(place, Uint8Array.from([0x78, 0x9c, 1, 2, 3]).buffer);
  expect(textOf(await run()('a.bin'))).toBe('fresh');
  expect(device.files.has(place)).toBe(false);
  expect(device.told).toEqual([`read ${place}`, `fetch ${ROOT}a.bin`]);
  expect(said[0]).toMatch(/a\.bin解压失败:.*,size=5,crc=[0-9a-f]+,local=true$/);
});

test('pictures and sounds are downloaded once and then read from the device', async () => {
  const decoded: string[] = [];
  vi.spyOn(transport, 'imageOf').mockImplementation(async (data) => {
    decoded.push(textOf(data));
    return makeCanvas(1, 1) as never;
  });
  vi.spyOn(Sound, 'load').mockImplementation(async (url) => {
    // This is the global fetch, not the recorded one. It reads the temporary blob address, which
    // must stay valid until the sound has loaded.
    decoded.push(await (await fetch(url)).text());
    return Sound.silent();
  });
  Object.assign(device.server, { [`${ROOT}a.png`]: bytes('picture'), [`${ROOT}a.mp3`]: bytes('sound') });
  // Two starts on one device: the second must get both files without another download.
  for (const _ of [1, 2]) {
    const load = run();
    await load('a.png', { type: 'image' });
    await load('a.mp3', { type: 'sound' });
    await nextCopy();
    await nextCopy();
  }
  expect(decoded).toEqual(['picture', 'sound', 'picture', 'sound']);
  expect(device.told.filter((line) => !line.startsWith('read'))).toEqual([
    `download ${ROOT}a.png`,
    `download ${ROOT}a.mp3`,
  ]);
});

test('a damaged picture is deleted from the cache', async () => {
  const place = '/user/https/cdn.test/8080/up/a.png';
  device.files.set(place, bytes('no picture'));
  const picture = makeCanvas(1, 1);
  // Fails for the cached path only, so the second attempt with the network address succeeds.
  vi.spyOn(transport, 'image').mockImplementation(async (url) => {
    if (url === place) throw new Error('broken');
    return picture as never;
  });
  const { bitmapData } = (await run()('a.png', { type: 'image' })) as unknown as Texture;
  expect([bitmapData?.source?.resource === picture, device.files.size]).toEqual([true, 0]);
});

test("if the host's file functions fail, files are loaded from the network, and clearing the cache still works", async () => {
  const fails = async () => Promise.reject(new Error('no permission'));
  device.files.set('/user/https/a.bin', bytes('old'));
  // The host functions are instance properties, so this replaces them for this device alone.
  Object.assign(device, { qg_accessAsync: fails, qg_download: fails, qg_removeFileAsync: fails });
  device.server[`${ROOT}a.bin`] = bytes('a');
  expect(textOf(await run()('a.bin'))).toBe('a');
  const cache = new DownloadCache(device);
  await cache.clearAllDownlod();
  // Replaced only now, because the clearing above needs a working listing to reach the failing
  // removal. Neither call has an expectation: the test passes if they do not reject.
  device.qg_readDirAsync = fails;
  await cache.clearDownloadTmp();
});

test('files that cannot be downloaded or whose path leaves the cache folder are loaded from the network and not stored', async () => {
  vi.spyOn(device, 'qg_download').mockResolvedValue(undefined);
  Object.assign(device.server, { [`${ROOT}a.bin`]: bytes('a'), [`${ROOT}../../../b.bin`]: bytes('b') });
  const load = run();
  expect([textOf(await load('a.bin')), textOf(await load('../../../b.bin'))]).toEqual(['a', 'b']);
  await nextCopy();
  expect(device.files.size).toBe(0);
  await expect(load('gone.bin')).rejects.toMatchObject({ code: 1001, url: `${ROOT}gone.bin` });
});

test('files shipped with the game are read from their own place', async () => {
  device.files.set('assets/a.bin', bytes('own'));
  expect(textOf(await run()('assets/a.bin', { root: '' }))).toBe('own');
  await expect(run()('assets/b.bin', { root: '' })).rejects.toMatchObject({ code: 1001 });
  // No fetch appears after the failed read, since a shipped file has no network address to fall
  // back to.
  expect(device.told).toEqual(['read assets/a.bin', 'read assets/b.bin']);
});

test('an unexpected size or checksum is reported, and the file is used', async () => {
  device.server[`${ROOT}a_0abc.bin`] = bytes('abc');
  expect(textOf(await run()('a_0abc.bin', { size: 4 }))).toBe('abc');
  // The name's part between underscore and dot, 0abc, is the expected checksum. The size is
  // checked first, hence this order.
  expect(said).toEqual([
    'a_0abc.bin大小不匹配，实际size=3，期望size=4',
    `a_0abc.bincrc不匹配，实际crc=${crc32Helper.crc32(new Uint8Array(bytes('abc')))}，期望crc=0abc`,
  ]);
});

test('a sound that loads slowly does not block the game', async () => {
  // Never settles, so only the 500 ms patience can end the wait.
  vi.spyOn(Sound, 'load').mockReturnValue(new Promise(() => {}));
  const loading = run()('a.mp3', { type: 'sound' });
  await vi.advanceTimersByTimeAsync(500);
  expect(await loading).toBeInstanceOf(Sound);
});

test('copies are made one after the other, and clearing removes them all', async () => {
  for (const name of ['a', 'b']) device.server[`${ROOT}${name}.bin`] = bytes(name);
  device.server['http://old.test/c.bin'] = bytes('c');
  const load = run();
  await Promise.all([load('a.bin'), load('b.bin'), load('c.bin', { root: 'http://old.test/' })]);
  const kept = () => [...device.files.keys()].filter((path) => path.startsWith('/user/')).length;
  // Lets pending promises run without passing any time: the first copy needs no pause, the other
  // two wait behind it.
  await vi.advanceTimersByTimeAsync(0);
  expect(kept()).toBe(1);
  await nextCopy();
  expect(kept()).toBe(2);
  await nextCopy();
  expect(kept()).toBe(3);

  const cache = new DownloadCache(device);
  // The number after the last dot is a time. The past one is removed, the future one stays, and
  // "txt" is not a number, so notes.txt stays: 3 + 3 - 1 = 5.
  device.files.set(`/user/downloads/1.${Date.now() - 1}`, bytes('old'));
  device.files.set(`/user/downloads/2.${Date.now() + 9999}`, bytes('new'));
  device.files.set('/user/downloads/notes.txt', bytes('other'));
  await cache.clearDownloadTmp();
  expect(kept()).toBe(5);
  await cache.clearAllDownlod();
  expect(kept()).toBe(0);
});

test('some systems use short paths', () => {
  // Must be set before the cache is created, because the path style is chosen at construction.
  system.os = 'Unknown';
  const { path } = new DownloadCache(device);
  // Each folder shrinks to its first character and the file name stays whole: https, cdn.test,
  // 8080, up, res become h, c, 8, u, r.
  expect(path.getLocalFilePath(`${ROOT}res/a_1f2e.png?v=3`)).toBe('/user/h/c/8/u/r/a_1f2e.png');
  expect(path.getLocalFilePath(`${ROOT}a\\..\\..\\..\\b.png`)).toBeUndefined();
  expect(path.normailze('\\a//b\\')).toBe('a/b/');
  expect(['https://a.b/c', 'https://localhost/c', 'a.b/c'].map(path.isRemotePath)).toEqual([true, false, false]);
  // Traced: 97, then 97 * 31 + 98 = 3105, then 3105 * 31 + 99 = 96354.
  expect(DownloadCache.hashPath('abc')).toBe('96354');
});
