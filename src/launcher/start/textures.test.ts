/*
 * Tests the use counting of pixels with real bitmaps on a stage, while a fake transport supplies
 * the files and a fake clock the waiting time. `countTextures` connects the counting once for the
 * whole run, so adding a bitmap to the stage or removing it changes `refCount`. `fetched` records
 * the image requests, which makes a reload visible. The last test is separate and replaces
 * `Image.getAsset` for its duration.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import {
  Bitmap,
  Image,
  makeCanvas,
  resources,
  type SpriteSheet,
  Stage,
  system,
  textureUse,
  transport,
} from '../../engine';
import { useHostPictures } from './hostPictures';
import { countTextures } from './textureCounting';

const { bytes, image } = transport;
const stage = new Stage();
const fetched: string[] = [];
/**
 * Both frames lie on the same 8 x 4 image and share its pixels, so either one in use keeps the
 * pixels of both.
 */
const SHEET = { file: 'ui.png', frames: { a: { x: 0, y: 0, w: 4, h: 4 }, b: { x: 4, y: 0, w: 4, h: 4 } } };

beforeAll(() => {
  countTextures();
  transport.bytes = async () => new TextEncoder().encode(JSON.stringify(SHEET)).buffer as ArrayBuffer;
  transport.image = async (url) => {
    fetched.push(url);
    return makeCanvas(8, 4) as never;
  };
  const { fileSystem, alias } = resources.config;
  fileSystem.addFile({ name: 'ui_json', type: 'sheet', url: 'ui.json' });
  fileSystem.addFile({ name: 'one_png', type: 'image', url: 'one.png' });
  for (const name of ['a', 'b']) alias[name] = `ui_json#${name}`;
});
afterAll(() => {
  Object.assign(transport, { bytes, image });
  textureUse.watcher = undefined;
});
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }));
afterEach(() => {
  // Iterates over a copy, because each removal changes `stage.children`. The fake clock is still
  // active here, so the timeouts started by these removals never fire.
  for (const child of [...stage.children]) child.removeFromParent();
  vi.useRealTimers();
  fetched.length = 0;
});

const show = (bitmap: Bitmap): void => void stage.addChild(bitmap);

test('the pixels of a sheet are freed after 15 seconds without use, and are loaded again on demand', async () => {
  const sheet: SpriteSheet = await resources.load('ui_json');
  const pixels = sheet.texture.bitmapData!;
  const destroy = vi.spyOn(resources, 'destroy');
  const [a, b] = ['a', 'b'].map((name) => new Bitmap(sheet.getTexture(name)));
  for (const bitmap of [a, b]) show(bitmap);
  // The count falls from 2 to 1, so no timeout starts and 20 seconds change nothing.
  a.removeFromParent();
  vi.advanceTimersByTime(20_000);
  b.removeFromParent();
  vi.advanceTimersByTime(10_000);
  // Showing `a` after 10 of the 15 seconds cancels the timeout. Otherwise the next 20 seconds
  // would free pixels in use.
  show(a);
  vi.advanceTimersByTime(20_000);
  expect(pixels.disposed).toBe(false);

  a.removeFromParent();
  vi.advanceTimersByTime(14_999);
  expect(pixels.disposed).toBe(false);
  vi.advanceTimersByTime(1);
  expect([pixels.disposed, destroy.mock.calls[0]]).toEqual([true, ['ui_json']]);

  show(b);
  await vi.waitFor(() => expect(b.texture?.released).toBe(false));
  expect(fetched).toEqual(['ui.png', 'ui.png']);
});

test('a reloaded picture is not freed together with its released predecessor', async () => {
  const before = new Bitmap(await resources.load('one_png'));
  show(before);
  before.removeFromParent();
  // The timeout of the old pixels is still pending. When it fires, the name `one_png` already
  // belongs to the new picture, which must survive.
  resources.destroy('one_png');
  const after = new Bitmap(await resources.load('one_png'));
  show(after);
  vi.advanceTimersByTime(20_000);
  expect(after.texture?.released).toBe(false);
});

test('setting the same texture again counts as one use', async () => {
  const bitmap = new Bitmap(await resources.load('one_png'));
  show(bitmap);
  const { texture } = bitmap;
  // Counting this as another use would give 2, and one release could then never reach 0.
  bitmap.texture = texture;
  expect(texture?.bitmapData?.refCount).toBe(1);
  bitmap.texture = null;
  expect(texture?.bitmapData?.refCount).toBe(0);
});

test('a host shows its own icon for videos', () => {
  const { getAsset } = Image;
  const asked: string[] = [];
  Image.getAsset = (source) => void asked.push(source);
  for (const runtime of ['web', 'douyin'] as const) {
    system.runtime = runtime;
    useHostPictures();
    for (const icon of ['common_bm_shipin2', 'common_bm_shipin2_L']) Image.getAsset(icon, () => {});
  }
  // On web both names pass unchanged; on douyin both variants lead to one icon.
  expect(asked).toEqual(['common_bm_shipin2', 'common_bm_shipin2_L', 'common_bm_dyshipin', 'common_bm_dyshipin']);
  system.runtime = 'web';
  Image.getAsset = getAsset;
});
