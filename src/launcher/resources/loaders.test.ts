/*
 * Tests the loaders with `transport` or `fetch` replaced, so that lost connections, refusals and
 * damaged data can be played through. `installLoaders` changes the shared `resources`; its
 * processors are therefore copied into a new `own` for each test, and the earlier ones are put
 * back afterwards. Just `setTimeout` is faked, and the tests move it forward to get past retry
 * pauses and the answer timeout without real waiting.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { makeCanvas, Resources, resources, transport } from '../../engine';
import { AppInfo } from '../app/AppInfo';
import { platform } from '../host/platform';
import { Main } from '../start/Main';
import { deflate } from '../zlib';
import { fetchArrayBuffer } from './fetchArrayBuffer';
import { installLoaders } from './loaders';
import { retryOnNetworkError } from './lostLine';
import { nameFrames } from './nameFrames';

/**
 * A copy made before `installLoaders` first runs, from which `afterEach` restores the processors.
 */
const plain = new Map(resources.processors);
const bytes = (text: string) => new TextEncoder().encode(text);
let own: Resources;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  installLoaders();
  own = new Resources();
  for (const [type, processor] of resources.processors) own.processors.set(type, processor);
});
afterEach(() => {
  for (const [type, processor] of plain) resources.processors.set(type, processor);
  vi.restoreAllMocks();
  vi.useRealTimers();
});

/**
 * Root and url together give `r/a`, the address in the messages expected below.
 */
const load = (type: string) => own.loadAs({ name: 'a', url: 'a', root: 'r/', type });

test('the resource list is loaded despite a connection lost for half a minute', async () => {
  const list = { groups: [{ name: 'g', keys: 'x_png' }], resources: [{ name: 'x_png', type: 'image', url: 'x.png' }] };
  // `fetch` rejects with a `TypeError` if the connection fails. The loaders repeat a request after
  // this kind of error, but not after a plain `Error`.
  const ask = vi.spyOn(transport, 'bytes').mockRejectedValue(new TypeError('Failed to fetch'));
  const loading = load('legacyResourceConfig');
  await vi.advanceTimersByTimeAsync(30_000);
  // The list arrives compressed, so this also covers unpacking. `slice` makes a copy whose
  // `buffer` holds exactly these bytes, even if the result is a view of a larger one.
  ask.mockResolvedValue(deflate(bytes(JSON.stringify(list))).slice().buffer);
  // The connection is back after 30 s, and the next attempt has to follow within 2 s.
  await vi.advanceTimersByTimeAsync(2000);
  await loading;
  expect([own.entry('x_png')?.root, own.config.groups.g]).toEqual(['r/', ['x_png']]);
});

test('a picture appears after a connection lost for some seconds', async () => {
  const ask = vi.spyOn(transport, 'image').mockRejectedValue(new TypeError('Failed to fetch'));
  const loading = load('image');
  await vi.advanceTimersByTimeAsync(3000);
  ask.mockResolvedValue(makeCanvas(4, 2));
  await vi.advanceTimersByTimeAsync(1000);
  expect(await loading).toMatchObject({ width: 4, height: 2 });
});

/** A request that waits until its caller gives up. */
const noAnswer: typeof fetch = (_url, options) =>
  new Promise((_, reject) => {
    // Rejects as `fetch` does when its signal is aborted; without an abort the promise would stay
    // pending.
    options!.signal!.onabort = () => reject(new DOMException('', 'AbortError'));
  });

test.each([
  ['a file', () => load('text')],
  [
    'a file on a quick-game host',
    async () => new TextDecoder().decode(await retryOnNetworkError(() => fetchArrayBuffer('a'))),
  ],
])('%s is requested again if no answer arrives', async (_, start) => {
  vi.spyOn(globalThis, 'fetch')
    .mockImplementationOnce(noAnswer)
    .mockImplementationOnce(async () => new Response('here'));
  const loading = start();
  // Long enough for the first request to time out and the second one to be sent.
  await vi.advanceTimersByTimeAsync(21_000);
  expect(await loading).toBe('here');
});

test("a file that got no answer is requested past the browser's cache, but only until an answer comes", async () => {
  const ask = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async () => new Response('here'))
    .mockImplementationOnce(noAnswer);
  // The expectation is attached before time moves on, so the rejection already has a handler when
  // it comes.
  const lost = expect(transport.bytes('slow')).rejects.toThrow('no answer');
  await vi.advanceTimersByTimeAsync(21_000);
  await lost;
  for (let i = 0; i < 2; i++) await transport.bytes('slow');
  // The request after the lost one uses `reload` to get past the cache. Its answer ends that, so
  // the third is back to `default`.
  expect(ask.mock.calls.map(([, options]) => options!.cache)).toEqual(['default', 'reload', 'default']);
});

test("files of the language replace those of other lists, and the operator's own replace all, whichever list is loaded first", async () => {
  // The names overlap on purpose, and files and frames replace each other both ways: `logo_png` is
  // a file in `start` but a frame in `own`, while `item_key_png` is a frame in `features` but a
  // file in `own`.
  const lists: Record<string, object[]> = {
    'r/start': [
      { name: 'login_json', type: 'sheet', url: 'login.json', subkeys: 'btn_close_png,btn_help_png' },
      { name: 'logo_png', type: 'image', url: 'logo.png' },
    ],
    'r/main': [{ name: 'click_mp3', type: 'sound', url: 'click.mp3' }],
    'r/features': [
      { name: 'first_json', type: 'sheet', url: 'first.json', subkeys: 'item_key_png' },
      { name: 'hill_png', type: 'image', url: 'hill.png' },
      { name: 'fish_png', type: 'image', url: 'fish.png' },
    ],
    'r/tw_main': [
      { name: 'tw_json', type: 'sheet', url: 'tw.json', subkeys: 'btn_help_png,logo_png,fish_png' },
      { name: 'click_mp3', type: 'sound', url: 'tw.mp3' },
    ],
    'r/own': [
      { name: 'own_json', type: 'sheet', url: 'own/own.json', subkeys: 'btn_close_png,logo_png,hill_png' },
      { name: 'item_key_png', type: 'image', url: 'own/key.png' },
      { name: 'click_mp3', type: 'sound', url: 'own/click.mp3' },
    ],
  };
  vi.spyOn(transport, 'bytes').mockImplementation(
    async (url) => bytes(JSON.stringify({ groups: [], resources: lists[url] })).buffer,
  );
  // In the first order the strongest list comes first and must survive the later ones; in the
  // second it comes last and must replace what is there.
  for (const order of [
    ['own', 'tw_main', 'start', 'main', 'features'],
    ['start', 'main', 'features', 'tw_main', 'own'],
  ]) {
    const game = new Resources();
    for (const [type, processor] of resources.processors) game.processors.set(type, processor);
    // Loaded one after another, since the order is what is tested. `own` has rank 2 and `tw_main`
    // rank 1; the others have none, which counts as 0.
    for (const name of order)
      await game.loadEntry({
        name,
        url: name,
        root: 'r/',
        type: 'legacyResourceConfig',
        rank: { own: 2, tw_main: 1 }[name],
      });
    const used = ['btn_close_png', 'logo_png', 'hill_png', 'item_key_png', 'click_mp3', 'btn_help_png', 'fish_png'];
    // For a frame, the entry is its sheet. `fish_png` thus gives `tw.json`: the frame of rank 1
    // beats the file `fish.png` of rank 0.
    expect(used.map((name) => game.entry(name)?.url)).toEqual([
      ...['own/own.json', 'own/own.json', 'own/own.json', 'own/key.png', 'own/click.mp3', 'tw.json', 'tw.json'],
    ]);
  }
});

test('run-time parameters replace the lists and layouts of the page, and a missing or wrong file is ignored', async () => {
  // Removes `_new` from the name but not from the address, so `hill_new.png` and `hill.png` both
  // define `hill_png`.
  const list = (...urls: string[]) => ({
    groups: [],
    resources: urls.map((url) => ({ name: url.replace(/(_new)?\.png/, '_png'), type: 'image', url })),
  });
  const files: Record<string, object> = {
    'resource/main_new.json': list('hill_new.png'),
    'resource/features.json': list('hill.png', 'fish.png'),
    'resource/cn.json': list(),
    'resource/layouts_new.json': {},
    'resource/no_list.json': {},
  };
  const asked = vi.spyOn(transport, 'bytes').mockImplementation(async (url) => {
    // A plain `Error`, so a missing file counts as refused and is not requested again.
    if (!files[url]) throw new Error(`${url}: 404`);
    return bytes(JSON.stringify(files[url])).buffer;
  });
  const told = vi.spyOn(console, 'error').mockImplementation(() => {});
  // The lists of the page itself, which are used where a parameter names no usable file.
  vi.stubGlobal('hashed_default_json', { main: 'main.json', features: 'features.json', cn_main: 'cn.json' });
  vi.spyOn(AppInfo, 'LOCAL_DEBUG', 'get').mockReturnValue(false);
  AppInfo.params.resJson = {
    main: 'main_new.json',
    cn_main: 'no_list.json',
    features: 'gone.json',
    'default.thm.json': 'layouts_new.json',
  };
  const main = new Main();
  await main.loadMainResConfig();
  await main.loadFeatureResConfig();
  await main.loadMainTheme();
  // `features.json` is loaded later and also has `hill_png`, but the list named by the parameter
  // keeps precedence.
  expect(['hill_png', 'fish_png'].map((name) => resources.entry(name)?.url)).toEqual(['hill_new.png', 'fish.png']);
  // The two errors come from `no_list.json`, which contains no resources, and `gone.json`, which
  // does not exist.
  expect([told.mock.calls.length, asked.mock.lastCall]).toEqual([2, ['resource/layouts_new.json']]);
  expect(asked).toHaveBeenCalledWith('resource/cn.json');
  vi.unstubAllGlobals();
});

test('during development the pictures of a sheet have their names, however the sheet was loaded', async () => {
  const sheet = { file: 'a.png', frames: { leaf: { x: 0, y: 0, w: 2, h: 2 } } };
  vi.spyOn(transport, 'bytes').mockResolvedValue(bytes(JSON.stringify(sheet)).buffer);
  vi.spyOn(transport, 'image').mockResolvedValue(makeCanvas(4, 4) as never);
  nameFrames(own);
  await own.loadByUrl('editor/a.json', 'sheet');
  // The frame is found by its bare name although no resource list with `subkeys` was loaded.
  expect(own.get('leaf').frame).toMatchObject({ w: 2 });
});

test('a request refused by the server is not repeated, and a lost connection finally returns an error', async () => {
  const ask = vi.spyOn(transport, 'bytes').mockRejectedValue(new Error('r/a: 404'));
  await expect(load('text')).rejects.toMatchObject({ code: 1001 });
  // One call means that the refusal was accepted at once, without a retry.
  expect(ask).toHaveBeenCalledOnce();
  ask.mockRejectedValue(new TypeError('Failed to fetch'));
  const lost = expect(load('text')).rejects.toMatchObject({ code: 1001 });
  // Covers all the retries, after which the load gives up with the same code 1001 as a refusal.
  await vi.advanceTimersByTimeAsync(32_000);
  await lost;
});

test('a damaged file returns an error, which is reported to the operator', async () => {
  const said = vi.spyOn(platform, 'realtimeLog').mockImplementation(() => {});
  // Five bytes that cannot be unpacked, hence `size = 5` in the report.
  vi.spyOn(transport, 'bytes').mockResolvedValue(Uint8Array.of(0x78, 0x9c, 1, 2, 3).buffer);
  await expect(load('bin')).rejects.toMatchObject({ code: 1001 });
  expect(said).toHaveBeenCalledExactlyOnceWith(3, expect.stringMatching(/^r\/a 解压失败: .*, size = 5$/));
});
