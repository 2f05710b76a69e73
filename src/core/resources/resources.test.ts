/*
 * Tests the packs, the reference counts, the group loading and the resource names against the real
 * `resources` object of the engine. Pictures come from a replaced transport and pack files are
 * built in memory. `resources`, its groups and GameModules.Config are shared by all tests and not
 * reset, so names added by one test remain for the next. Time passes only where a test calls
 * frame.advance().
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import { packFonts, packSheets } from '../../../tools/pack';
import { type BitmapFont, frame, ListRank, makeCanvas, resources, transport } from '../../engine';
import { GameModules } from '../modules/GameModules';
import { FntHelper, PlistHelper } from './packs';
import { ResDataPath } from './ResDataPath';
import { ResourceUtils } from './ResourceUtils';
import { ResRefManager } from './ResRefManager';

const { image } = transport;
// Every picture is a 40 x 20 canvas, large enough for the 10 x 20 glyphs at x = 0, 10 and 20 used
// below.
transport.image = async () => makeCanvas(40, 20) as never;
afterAll(() => {
  transport.image = image;
});
beforeEach(() => {
  // Also removes spies left behind by a test that failed before its own clean-up.
  vi.restoreAllMocks();
  vi.spyOn(console, 'log').mockImplementation(() => {});
});

/**
 * slice() copies the bytes, so that the buffer holds exactly this data even if the array is a view
 * into a larger one.
 */
const offer = (name: string, data: Uint8Array): void =>
  resources.save({ name, type: 'bin', url: '', root: '' }, data.slice().buffer);
const glyph = (x: number) => ({ x, y: 0, w: 10, h: 20 });

test('sheets and fonts are read from the packs, and those of the current language override others', async () => {
  for (const name of ['ui_png', 'number_png'])
    resources.config.fileSystem.addFile({ name, type: 'image', url: `${name}.png` });
  offer('plist_pack_bin', packSheets({ ui: { btn_ok: glyph(0) } }));
  // btn_ok is in both packs at different places, which shows below which one was used: x = 10 is
  // the language's.
  offer('plist_lang_pack_bin', packSheets({ ui: { btn_ok: glyph(10), btn_no: glyph(20) } }));
  offer('fnt_pack_bin', packFonts({ number: { 1: glyph(0) } }));
  // The list of a language also names files that exist only in the packs.
  resources.config.fileSystem.addFile({ name: 'ui_json', type: 'sheet', url: 'none', rank: ListRank.Language });
  await PlistHelper.loadPlistPack();
  await FntHelper.loadFntPack();

  expect(await resources.load('btn_ok')).toBe(await resources.load('ui_json.btn_ok'));
  expect(resources.get('btn_ok').frame).toMatchObject({ x: 10, sourceW: 10 });
  const font: BitmapFont = await resources.load('number_fnt');
  expect(font).toBeDefined();
  expect(resources.get('ui_png')).toBeDefined();
  // Destroying the sheet must release the picture that was loaded for it too.
  resources.destroy('ui_json');
  expect(resources.get('ui_png')).toBeUndefined();
});

test('a sheet without its picture fails to load, and loads after the connection returns', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  resources.config.fileSystem.addFile({ name: 'far_png', type: 'image', url: 'far.png' });
  offer('plist_pack_bin', packSheets({ far: { btn_far: glyph(0) } }));
  await PlistHelper.loadPlistPack();
  // Only the first request fails; the next one gets the canvas again.
  vi.spyOn(transport, 'image').mockRejectedValueOnce(new TypeError('Failed to fetch'));
  await expect(resources.load('btn_far')).rejects.toMatchObject({ code: 1001 });
  frame.advance(11_000, 1000);
  expect((await resources.load('btn_far')).frame).toMatchObject({ w: 10 });
  warn.mockRestore();
});

test('a resource is released some time after its last use, unless it is used again before', () => {
  // The names below belong to no real resource. The spy must return true, because the clean-up
  // counts only successful removals towards its limit.
  const destroy = vi.spyOn(resources, 'destroy').mockReturnValue(true);
  // splice(0) empties the record, so each call returns just the names destroyed since the previous
  // one.
  const gone = () => destroy.mock.calls.splice(0).flat();
  ResRefManager.Ref('a');
  ResRefManager.Ref('a');
  // The count goes from 2 to 1 (false), then to 0 (true, due in 2000 ms). The third call finds no
  // user and returns false.
  expect([ResRefManager.Unref('a', 2000), ResRefManager.Unref('a', 2000), ResRefManager.Unref('a')]).toEqual([
    false,
    true,
    false,
  ]);
  frame.advance(1500, 100);
  // Only 1500 of the 2000 ms have passed, so this use takes 'a' off the waiting list.
  ResRefManager.Ref('a');
  frame.advance(3000, 100);
  expect(gone()).toEqual([]);

  for (const name of 'abcdefg') {
    // 'a' still has its user from above; a second one would keep it alive.
    if (name !== 'a') ResRefManager.Ref(name);
    ResRefManager.Unref(name, 1);
  }
  frame.advance(1000, 100);
  // All seven are due, but one clean-up destroys at most MAX_OP_COUNT, which is 5. The other two
  // follow a second later.
  expect(gone()).toHaveLength(5);
  frame.advance(1000, 100);
  expect(gone()).toHaveLength(2);
});

test('a window is notified once when its resources are loaded, also if one is missing', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  resources.config.fileSystem.addFile({ name: 'broken_bin', type: 'bin', url: 'none' });
  resources.createGroup('shared', ['btn_png'], true);
  const groups = Object.keys(resources.config.groups);
  const done = vi.fn();
  const owner = {};
  ResourceUtils.ins().loadResource(['broken_bin'], ['shared'], done, null, owner);
  // One entry in `contexts` proves a single call, made with the owner as `this`.
  await vi.waitFor(() => expect(done.mock.contexts).toEqual([owner]));
  // The temporary group made for the window is gone again.
  expect(Object.keys(resources.config.groups)).toEqual(groups);
});

test('picture names are converted to resource names', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  Object.assign(GameModules.Config, {
    AssetsConfig: { 5: { icon: 'coin', quality: 3, type: 2 } },
    FashionConfig: { 8: { appearIds: [81, 82] }, 9: { appearIds: [91] } },
    AppearanceConfig: { 81: { picture: 'btn_ok' } },
  });
  expect([ResDataPath.GetImgByID(5), ResDataPath.GetImgByID(6), ResDataPath.GetItemTypeById(6)]).toEqual([
    'coin',
    '',
    -1,
  ]);
  expect([0, 2, 5].map(ResDataPath.getRankImgRes)).toEqual(['ui_ptjj_bm_d3', 'ui_ptjj_bm_d2', 'ui_ptjj_bm_d3']);
  expect([ResDataPath.GetElementIcon(0), ResDataPath.getBloodlineStarImg(0)]).toEqual(['', 'xmzjm_icon_xing00']);
  expect([ResDataPath.GetAppearIdByFashionId(8, 7), ResDataPath.GetAppearIdByFashionId(1)]).toEqual([81, -1]);
  // Avatar 8 leads to appearance 81 and its picture. Avatar 9 leads to 91, which has no row, so it
  // gets the default and the one warning. 0 gives '' without a warning.
  expect([8, 9, 0].map(ResDataPath.getPlayerIconByAvatar)).toEqual(['btn_ok', 'head_11301', '']);
  expect(warn).toHaveBeenCalledOnce();
});
