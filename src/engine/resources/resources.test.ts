/*
 * Checks `Resources` together with the real processors, while the functions of `transport` are
 * replaced by ones that answer from `files`. Each test gets a new `Resources` with copies of the
 * shared processor and extension tables, so changes to these do not reach other tests. Requests
 * run through `arrival`, which records them and can hold them back until a test releases them. The
 * last test uses the shared instance, because images and bitmap labels are connected to that one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  type BitmapFont,
  BitmapLabel,
  frame,
  Image,
  makeCanvas,
  type Processor,
  type ResourceEntry,
  Resources,
  resources as shared,
  Texture,
  transport,
} from '..';

type Answer = string | Error;

const original = { ...transport };
/**
 * The content by full address, such as "r/a.file". An address without content fails with "404".
 */
const files: Record<string, Answer> = {};
/** Requested files in order. */
const asked: string[] = [];
/** Requests that wait until the test answers them. */
const held = new Map<string, () => void>();
let holding = false;
let resources: Resources;
let said: string[];

/**
 * Records the request before waiting, so `asked` shows which downloads have started. The content
 * is looked up only after the release, so a test can still set it while the request is held.
 */
const arrival = async (url: string): Promise<string> => {
  asked.push(url);
  // A second request for the same address replaces the first one in `held`.
  if (holding) await new Promise<void>((come) => held.set(url, come));
  const file = files[url] ?? new Error('404');
  if (file instanceof Error) throw file;
  return file;
};
const answer = async (...urls: string[]) => {
  for (const url of urls) held.get(url)!();
  await settled();
};
/**
 * A timer fires only after the pending promise callbacks have run, so loads can proceed as far as
 * possible without a new answer.
 */
const settled = () => new Promise((done) => setTimeout(done));
const add = (name: string, type: string, url = `${name}.file`, more: Partial<ResourceEntry> = {}) =>
  resources.config.fileSystem.addFile({ name, type, url, root: 'r/', ...more });

beforeEach(() => {
  resources = new Resources();
  for (const [type, processor] of shared.processors) resources.processors.set(type, processor);
  Object.assign(resources.kinds, shared.kinds);
  transport.bytes = async (url) => new TextEncoder().encode(await arrival(url)).buffer as ArrayBuffer;
  // The content of a picture is its size: "30x20" gives a canvas of 30 × 20.
  transport.image = async (url) => {
    const [width, height] = (await arrival(url)).split('x').map(Number);
    return makeCanvas(width, height);
  };
  said = [];
  // Collects the warnings in `said` and keeps them off the console.
  vi.spyOn(console, 'warn').mockImplementation((line) => said.push(line));
});
afterEach(() => {
  Object.assign(transport, original);
  // Emptied in place, because `arrival` keeps using the same object.
  for (const name in files) delete files[name];
  asked.length = 0;
  held.clear();
  holding = false;
  vi.restoreAllMocks();
});

test('resource names are found with and without extension and inside sheets, and unknown names are recognised', () => {
  add('head_1_png', 'image');
  add('ui_json', 'sheet');
  resources.config.alias.ok = resources.config.alias['ui_json.ok'] = 'ui_json#ok';
  for (const name of ['head_1_png', 'head_1', 'ui_json', 'ok', 'ui_json.ok', 'ui_json#ok'])
    expect(resources.has(name), name).toBe(true);
  // "toString" makes sure that properties inherited from `Object` do not count as names.
  for (const name of ['head_2', 'toString', '', null, undefined]) expect(resources.has(name as string)).toBe(false);
  expect(asked).toEqual([]);
});

test('a resource is loaded once for all requests, cached, and can be released', async () => {
  add('a', 'json');
  files['r/a.file'] = '{"n":1}';
  const [one, two] = await Promise.all([resources.load('a'), resources.load('a')]);
  expect(one).toEqual({ n: 1 });
  expect(two).toBe(one);
  expect(resources.get('a')).toBe(one);
  expect(asked).toEqual(['r/a.file']);
  expect([resources.destroy('a'), resources.destroy('a'), resources.get('a')]).toEqual([true, false, undefined]);
  // The file is parsed again after the release, which gives an equal but different object.
  expect(await resources.load('a')).not.toBe(one);
  await expect(resources.load('b')).rejects.toMatchObject({ code: 1001, url: 'b' });
});

test('a resource released during loading is not cached and does not replace a later request', async () => {
  add('a', 'text');
  holding = true;
  const first = resources.load('a');
  await settled();
  // Keeps the first release function, because the second request will overwrite it under the same
  // address.
  const [old] = held.values();
  resources.destroy('a');
  const second = resources.load('a');
  await settled();
  files['r/a.file'] = 'old';
  old();
  // The first caller still receives its data, but nothing is stored, because the running load now
  // belongs to the second request.
  expect([await first, resources.get('a')]).toEqual(['old', undefined]);
  files['r/a.file'] = 'new';
  await answer('r/a.file');
  expect([await second, resources.get('a')]).toEqual(['new', 'new']);
});

test('files with the highest priority are loaded first, and the priority of a waiting file can be raised', async () => {
  holding = true;
  const names = Array.from({ length: 12 }, (_, i) => `f${i}`);
  for (const name of names) add(name, 'bin', name);
  // No file has content, so released requests fail. The empty `catch` prevents unhandled
  // rejections.
  for (const name of names.slice(0, 10)) void resources.load(name).catch(() => {});
  void resources.load('f10', 5).catch(() => {});
  void resources.load('f11', 1).catch(() => {});
  // f9 is already waiting with priority 0; this call raises it to 9 without a second request.
  void resources.load('f9', 9).catch(() => {});
  await settled();
  expect(asked).toHaveLength(8);
  await answer('r/f0', 'r/f1', 'r/f2');
  // f0 to f7 took the eight slots. The three freed ones go to the priorities 9, 5 and 1, while f8
  // waits on with 0.
  expect(asked.slice(8)).toEqual(['r/f9', 'r/f10', 'r/f11']);
});

test('resources that depend on others never block each other', async () => {
  const whole: Processor = { onLoadStart: (host, { name }) => host.load(`${name}_part`) };
  resources.processors.set('whole', whole);
  // More than the eight slots. If a `whole` held a slot while waiting for its part, the first
  // eight would block all parts forever.
  const names = Array.from({ length: 30 }, (_, i) => `w${i}`);
  for (const name of names) {
    add(name, 'whole');
    add(`${name}_part`, 'text', name);
    files[`r/${name}`] = name;
  }
  expect(await Promise.all(names.map((name) => resources.load(name)))).toEqual(names);
});

test('a missing picture gets a placeholder, is reported once and requested again later', async () => {
  add('gone_png', 'image');
  const standIn = await resources.load('gone');
  expect(standIn).toBeInstanceOf(Texture);
  expect(await resources.load('gone_png')).toBe(standIn);
  expect([asked.length, said.length]).toEqual([1, 1]);
  expect(said[0]).toContain('r/gone_png.file');

  files['r/gone_png.file'] = '30x20';
  // Moves the clock past the 10,000 ms for which a placeholder counts as loaded.
  frame.advance(11_000, 11_000);
  expect(await resources.load('gone')).toMatchObject({ width: 30, height: 20 });
  // The placeholder is shared by all failed pictures, so its expiry must not release it.
  expect(standIn.released).toBe(false);

  add('hush_mp3', 'sound');
  vi.spyOn(await import('../sound/Sound').then((m) => m.Sound), 'load').mockRejectedValue(new Error('no sound'));
  expect((await resources.load('hush_mp3')).play().playing).toBe(true);
});

test('compressed pictures have their real size, and damaged ones get a placeholder', async () => {
  // 64 bytes of header, no notes, 4 bytes for the data length, then 17 × 9 blocks of 16 bytes: 100
  // / 6 and 50 / 6 are rounded up.
  const file = new Uint8Array(68 + 17 * 9 * 16);
  file.set([0xab, 0x4b, 0x54, 0x58, 0x20, 0x31, 0x31, 0xbb, 0x0d, 0x0a, 0x1a, 0x0a]);
  const header = new DataView(file.buffer);
  for (const [at, value] of [
    [28, 0x93b4],
    [36, 100],
    [40, 50],
  ])
    header.setUint32(at, value, true);
  // In the order of the loads: a complete file, one cut off after 900 of its 2516 bytes, and one
  // without the KTX mark.
  const answers = [file, file.subarray(0, 900), new Uint8Array(99)];
  // `slice` copies the bytes; the `buffer` of a `subarray` would still be the complete file.
  transport.bytes = async () => answers.shift()!.slice().buffer;
  for (const name of ['whole', 'half', 'other']) add(name, 'ktx');
  expect(await resources.load('whole')).toMatchObject({ width: 100, height: 50 });
  const standIn = await resources.load('half');
  expect([standIn.width, await resources.load('other'), said.length]).toEqual([32, standIn, 2]);
});

test('a group continues after failed resources and reports its progress', async () => {
  for (const name of ['a', 'b', 'c']) add(name, 'text', name);
  Object.assign(files, { 'r/a': 'A', 'r/c': 'C' });
  expect(resources.createGroup('g', ['a', 'nobody', 'b', 'c'])).toBe(true);
  expect(resources.createGroup('g', [])).toBe(false);
  const steps: string[] = [];
  await resources.loadGroup('g', 0, (loaded, total, name) => steps.push(`${loaded}/${total} ${name}`));
  // "nobody" is not in the lists and does not count towards the total, whereas the failed "b"
  // does.
  expect(steps.map((step) => step.split(' ')[0])).toEqual(['1/3', '2/3', '3/3']);
  expect([resources.get('a'), resources.get('b'), resources.get('c')]).toEqual(['A', undefined, 'C']);
  expect(said).toHaveLength(1);
  await resources.loadGroup('unknown');
});

test('loaders can be wrapped, and requests can be redirected', async () => {
  const plain = resources.processors.get('bin')!;
  resources.processors.set('bin', {
    async onLoadStart(host, entry) {
      const file: ArrayBuffer = await plain.onLoadStart(host, entry);
      // Cuts off the leading "#", without which the rest is valid JSON.
      return file.slice(1);
    },
  });
  // Runs again at each step from JSON to text to bytes, so a check must tolerate repeated calls
  // for the same entry.
  resources.checks.push((entry) => {
    entry.root = 'shipped/';
  });
  files['shipped/t.json'] = '#{"kind":"packed"}';
  expect(await resources.loadByUrl('t.json')).toEqual({ kind: 'packed' });
  expect(resources.get('t.json')).toEqual({ kind: 'packed' });
});

test('sheets and fonts use the picture in their own folder', async () => {
  const frames = {
    a: { x: 1, y: 2, w: 10, h: 12, offX: 3, sourceW: 16, scale9grid: '1,2,3,4' },
    b: { x: 20, y: 0, w: 8, h: 8 },
  };
  files['r/ui/sheet.json'] = files['r/ui/font.fnt'] = JSON.stringify({ file: 'all.png', frames });
  files['r/ui/all.png'] = '64x32';
  add('ui_json', 'sheet', 'ui/sheet.json');
  add('num_fnt', 'font', 'ui/font.fnt');
  const piece: Texture = await resources.load('ui_json#a');
  // The width is `sourceW`, 16, not the 10 of the cut-out part; without `sourceH` the height is
  // `h`.
  expect([piece.width, piece.height, piece.scale9Grid]).toEqual([16, 12, [1, 2, 3, 4]]);
  const font: BitmapFont = await resources.load('num_fnt');
  const label = new BitmapLabel('ab?a', font);
  label.letterSpacing = -2;
  // "?" has no frame and adds neither width nor spacing. Three characters have two gaps of -2,
  // which gives 36.
  expect([label.width, label.height]).toEqual([16 + 8 + 16 - 4, 12]);

  resources.destroy('ui_json');
  expect(piece.released).toBe(true);
  files['r/ui/all.png'] = new Error('broken picture');
  // A sheet has no placeholder, so the error names the address of its picture.
  await expect(resources.load('ui_json')).rejects.toMatchObject({ url: 'r/ui/all.png' });
});

test('a sheet uses the picture of its name in the lists, and otherwise its original folder', async () => {
  files['r/a.json'] = files['shipped/b.json'] = JSON.stringify({ frames: { a: { x: 0, y: 0, w: 5, h: 5 } } });
  files['r/pictures/a_1b2c.png'] = files['r/b.png'] = '8x8';
  add('a_json', 'sheet', 'a.json');
  add('a_png', 'image', 'pictures/a_1b2c.png');
  // The description comes from "shipped/", but its picture is looked up under "r/".
  add('b_json', 'sheet', 'b.json', { root: 'shipped/', __origin_root__: 'r/' });
  for (const name of ['a_json#a', 'b_json#a']) expect(await resources.load(name), name).toMatchObject({ width: 5 });
  resources.destroy('a_json');
  // Releasing the sheet has also released its listed picture.
  expect(resources.get('a_png')).toBeUndefined();
});

test('images and bitmap labels find the resource of their name', async () => {
  const { fileSystem, alias } = shared.config;
  fileSystem.addFile({ name: 'own_json', type: 'sheet', url: 'own.json' });
  alias.own_ok = 'own_json#own_ok';
  files['own.json'] = JSON.stringify({ file: 'own.png', frames: { own_ok: { x: 0, y: 0, w: 9, h: 7 } } });
  files['own.png'] = '10x10';
  files['https://a/b.png'] = '5x6';
  files['notice/cn/new.png'] = '6x4';
  const images = ['own_ok', 'https://a/b.png', 'notice/cn/new.png', 'nothing'].map((name) => new Image(name));
  await settled();
  await settled();
  expect(images.map(({ width, height }) => [width, height])).toEqual([
    [9, 7],
    [5, 6],
    [6, 4],
    [0, 0],
  ]);
  const label = new BitmapLabel('1', 'no_fnt');
  await settled();
  // The two warnings are for "nothing" and "no_fnt".
  expect([label.width, said.length]).toEqual([0, 2]);
});
