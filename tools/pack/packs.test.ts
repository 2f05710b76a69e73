/*
 * Tests the packers against the readers in the game's own code, so that both sides agree on each
 * binary format. Frames, glyphs and skeletons make a round trip, atlases are also compared with
 * fixed bytes and with their text form, and `packFiles` runs on a small resource list kept in
 * memory. The last test feeds damaged bytes to the readers. The frames `whole` and `trimmed` are
 * shared by several tests.
 */
import fc from 'fast-check';
import { expect, it } from 'vitest';
import { readAtlasPack, readFontPack, readSheetPack, readSkeletonPack } from '../../src/core/config/packs';
import { unpacked } from '../../src/launcher/resources/unpacked';
import { atlasPages, packAtlases, packFiles, packFonts, packSheets, packSkeletons } from '.';

const hex = (text: string): Uint8Array<ArrayBuffer> => Uint8Array.from(Buffer.from(text.replaceAll(' ', ''), 'hex'));

const whole = { x: 1, y: 200, w: 30, h: 4 };
/**
 * Differs from an untrimmed frame in `offX` and `sourceW` only. One differing value is enough for
 * all four to be stored.
 */
const trimmed = { ...whole, offX: -3, offY: 0, sourceW: 40, sourceH: 4 };

it('packs and reads sheets and fonts', () => {
  const pack = packSheets({ ui: { btn_ok: whole, 图标: trimmed }, other: {} });
  const sheets = readSheetPack(pack);
  expect(sheets).toEqual({ ui_json: { btn_ok: whole, 图标: trimmed }, other_json: {} });
  // A second read must return the same object instead of an equal copy.
  expect(sheets.ui_json).toBe(sheets.ui_json);
  expect(() => {
    sheets.ui_json = {};
  }).toThrow('非法Plist操作');
  // Passing the earlier result adds to it. This replaces `ui_json`, although a plain assignment
  // has just thrown.
  readSheetPack(packSheets({ ui: { btn_ok: trimmed } }), sheets);
  expect(sheets.ui_json).toEqual({ btn_ok: trimmed });

  // Unlike sheets, fonts come back with all trim fields filled in: `whole` gains offsets of 0 and
  // its own size, 30 × 4, as source.
  const fonts = readFontPack(packFonts({ number: { 1: whole, 万: trimmed } }));
  expect(fonts).toEqual({ number_fnt: { 1: { ...whole, offX: 0, offY: 0, sourceW: 30, sourceH: 4 }, 万: trimmed } });
});

it('packs and reads skeletons with their pictures', () => {
  const skeleton = hex('000102');
  expect(new Uint8Array(readSkeletonPack(packSkeletons({ sp_a: skeleton })).sp_a_skel)).toEqual(skeleton);

  // Fixed bytes are read and then packed again. A round trip alone would not notice a format
  // change made in writer and reader alike.
  const file = hex(
    '04 73705F61 23 06 73705F615F70 01 01 02 01 02 7231 01 00 8001 AC02 14 04 06 01 02 02 7232 00 0A 14 1E 28 00 00',
  );
  const atlases = readAtlasPack(file);
  expect(atlases.sp_a_atlas).toEqual([
    {
      name: 'sp_a_p',
      minFilter: 9729,
      magFilter: 9729,
      uWrap: 33071,
      vWrap: 10497,
      regions: [
        {
          name: 'r1',
          rotated: true,
          x: 0,
          y: 128,
          width: 300,
          height: 20,
          offsetX: 1,
          offsetY: 2,
          originalWidth: 304,
          originalHeight: 26,
        },
        {
          name: 'r2',
          rotated: false,
          x: 10,
          y: 20,
          width: 30,
          height: 40,
          offsetX: 0,
          offsetY: 0,
          originalWidth: 30,
          originalHeight: 40,
        },
      ],
    },
  ]);
  expect(packAtlases({ sp_a: atlases.sp_a_atlas })).toEqual(file);

  // The text form must give the same pages. `r2` has no offsets, so its original size is that of
  // its bounds, 30 × 40.
  const delivered = `sp_a_p.png
size: 512, 512
filter: Linear, Linear
repeat: y
r1
rotate: 90
bounds: 0, 128, 300, 20
offsets: 1, 2, 304, 26
r2
bounds: 10, 20, 30, 40`;
  expect(atlasPages(delivered)).toEqual(atlases.sp_a_atlas);
});

it('packs the files of a list, and lists their pictures under their own names', () => {
  const files: Record<string, string> = {
    'figures/fox.skel': 'bones',
    'figures/fox.atlas': 'fox.png\nsize: 8, 8\ntail\nbounds: 0, 0, 4, 4\n',
    'fonts/a.json': JSON.stringify({ file: 'glyphs.png', frames: { 1: whole } }),
  };
  // `pet_skel` is in an early group and gets packed. `late_skel` is only in `preload_next`, so it
  // remains in the list, although both use the same file.
  const list = {
    groups: [
      { name: 'early', keys: 'pet_skel,number_png' },
      { name: 'preload_next', keys: 'late_skel' },
    ],
    resources: [
      { name: 'pet_skel', type: 'bin', url: 'figures/fox.skel' },
      { name: 'pet_atlas', type: 'atlas', url: 'figures/fox.atlas' },
      { name: 'pet_png', type: 'image', url: 'figures/fox.png' },
      { name: 'late_skel', type: 'bin', url: 'figures/fox.skel' },
      { name: 'number_fnt', type: 'font', url: 'fonts/a.json' },
    ],
  };
  const packs = packFiles(list, (url) => Buffer.from(files[url])) as Record<string, Uint8Array<ArrayBuffer>>;
  // Remaining resources come first, then the added pictures, then the packs. The atlas names its
  // page fox, so `fox_png` joins `pet_png` with the same address.
  expect(list.resources.map(({ name, url }) => `${name} ${url}`)).toEqual([
    'pet_png figures/fox.png',
    'late_skel figures/fox.skel',
    'fox_png figures/fox.png',
    'number_png fonts/glyphs.png',
    'skel_pack_bin skel_pack.bin',
    'atlas_pack_bin atlas_pack.bin',
    'fnt_pack_bin fnt_pack.bin',
  ]);
  // A packed skeleton gives way to the pictures of its atlas, so `pet_skel` becomes `fox_png`.
  expect(list.groups).toEqual([
    { name: 'early', keys: 'fox_png,number_png' },
    { name: 'preload_next', keys: 'late_skel' },
  ]);
  const skeletons = readSkeletonPack(packs['skel_pack.bin']);
  expect(Object.keys(skeletons)).toEqual(['pet_skel']);
  expect(Buffer.from(skeletons.pet_skel).toString()).toBe('bones');
  expect(Buffer.from(unpacked(packs['figures/fox.skel'].buffer, 'late_skel')).toString()).toBe('bones');
  expect(readAtlasPack(packs['atlas_pack.bin']).pet_atlas[0].regions[0]).toMatchObject({ name: 'tail', width: 4 });
  expect(readFontPack(packs['fnt_pack.bin']).number_fnt[1]).toMatchObject(whole);
});

it('reads damaged packs as a value or throws one error', () => {
  const frames = packSheets({ ui: { a: whole, b: trimmed } });
  const readers = [readSheetPack, readAtlasPack, readFontPack];
  // Changing one byte of a valid pack reaches deeper into the readers than random bytes, which
  // often fail early.
  fc.assert(
    fc.property(
      fc.constantFrom(...readers),
      fc.oneof(
        fc.uint8Array({ maxLength: 60 }),
        fc.tuple(fc.nat(frames.length - 1), fc.nat(255)).map(([at, byte]) => frames.with(at, byte)),
      ),
      (read, bytes) => {
        try {
          // Reads every entry, so that decoding which waits for the first access is tested too.
          Object.values(read(bytes as Uint8Array<ArrayBuffer>));
        } catch (error) {
          expect(error).toBeInstanceOf(RangeError);
        }
      },
    ),
  );
  // Starts at 1 because zero bytes are a valid pack: `packSheets({})` writes nothing.
  for (let length = 1; length < frames.length; length++)
    expect(() => readSheetPack(frames.slice(0, length))).toThrow('End of data');
});
