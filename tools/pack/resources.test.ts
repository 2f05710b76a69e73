/*
 * Tests that a binary resource list leads to the same configuration as the JSON list it was made
 * from. `tables` loads a list into a fresh configuration, and `files` turns the result into rows
 * that are easy to compare. Fixed bytes check the reader by itself, damaged ones its errors, and a
 * list written out below checks `packResources` and `unpackResources`. The runs with and without
 * `astc` stand for devices that do or don't support these pictures.
 */
import fc from 'fast-check';
import { expect, it, vi } from 'vitest';
import { FileSystem } from '../../src/engine/resources/FileSystem';
import type { ResourceConfig } from '../../src/engine/resources/Resources';
import { addResources, type ResourceList, readBinaryConfig, readJsonConfig } from '../../src/launcher/resources';
import { packResources, unpackResources } from './resources';

/** Reads a list like a device. `suffix` matches the compressed pictures that it supports. */
function tables(list: ResourceList, suffix?: RegExp): ResourceConfig {
  const config: ResourceConfig = { fileSystem: new FileSystem(), alias: {}, groups: {} };
  addResources(list, config, suffix);
  return config;
}

/**
 * Joins root and address, so only the complete address counts. The rows keep the order in which
 * the files were added.
 */
const files = ({ fileSystem }: ResourceConfig): unknown[] =>
  Object.entries(fileSystem.fsData).map(([key, { name, type, root, url, size }]) => [
    key,
    name,
    type,
    root + url,
    size,
  ]);

const astc = /_astc_ktx$/;
const bytes = Uint8Array.from(
  Buffer.from(
    '0001076173736574732F0400010A01040109010662675F706E67000962675F31612E706E67640B62675F617374635F6B7478000962675F32622E6B7478AC020775695F6A736F6E000775692E6A736F6E0503612C6207626F785F706E670907626F782E706E670107312C322C332C340102673103000103',
    'hex',
  ),
);

it('reads a packed list, on devices with and without compressed pictures', () => {
  const without = tables(readBinaryConfig(bytes, 'r/'));
  expect(files(without)).toEqual([
    ['bg_png', 'bg_png', 'image', 'r/assets/bg_1a.png', 100],
    ['ui_json', 'ui_json', 'sheet', 'r/assets/ui.json', 5],
    ['box_png', 'box_png', 'image', 'r/box.png', 1],
  ]);
  expect(without.fileSystem.getFile('box_png')!.scale9grid).toBe('1,2,3,4');
  // Each frame can be found by its short name and by one with the sheet in front. Both lead to the
  // same target.
  expect(without.alias).toEqual({ a: 'ui_json#a', 'ui_json.a': 'ui_json#a', b: 'ui_json#b', 'ui_json.b': 'ui_json#b' });
  expect(without.groups).toEqual({ g1: ['bg_png', 'bg_astc_ktx', 'box_png'] });

  // The compressed picture takes over the name `bg_png`, with its own type, address and size. The
  // number of files therefore stays at 3.
  const compressed = tables(readBinaryConfig(bytes, 'r/'), astc);
  expect(files(compressed)[0]).toEqual(['bg_png', 'bg_png', 'ktx', 'r/assets/bg_2b.ktx', 300]);
  expect(files(compressed)).toHaveLength(3);

  // Starts at 0, unlike a pack of sheets: even an empty list begins with the number of its
  // folders.
  for (let length = 0; length < bytes.length; length++)
    expect(() => readBinaryConfig(bytes.slice(0, length), '')).toThrow('End of data');
});

it('reads a damaged list as another one or throws one error', () => {
  const damaged = fc.oneof(
    fc.uint8Array({ maxLength: 100 }),
    fc.tuple(fc.nat(bytes.length - 1), fc.nat(255)).map(([at, byte]) => bytes.with(at, byte)),
  );
  // Damage may still yield a readable list, so only the kind of error is checked. `tables` is
  // included because wrong entries may first matter when they are added.
  fc.assert(
    fc.property(damaged, (list) => {
      try {
        files(tables(readBinaryConfig(list as Uint8Array<ArrayBuffer>, '')));
      } catch (error) {
        expect(error).toBeInstanceOf(RangeError);
      }
    }),
    { numRuns: 1000 },
  );
});

it('packs the list made by the build', () => {
  // A function, so that each use gets fresh objects and cannot be affected by changes that an
  // earlier one made.
  const list = () => ({
    groups: [
      { name: 'first', keys: 'x,ui_json' },
      { name: 'none', keys: '' },
    ],
    resources: [
      { name: 'x', type: 'image', url: 'art/x.png', size: 7, scale9grid: '1,1,2,2' },
      { name: 'x_png', type: 'image', url: 'art/x_png.png', size: 8 },
      { name: 'x_astc_ktx', type: 'ktx', url: 'art/ktx/x.ktx', size: 300 },
      { name: 'lone_astc_ktx', type: 'ktx', url: 'lone.ktx', size: 1 },
      { name: 'ui_json', type: 'sheet', url: 'art/ui.json', size: 9, subkeys: '按钮,b' },
      { name: 'sound', type: 'sound', url: 'a.mp3', size: 2 ** 33 },
    ],
  });
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  for (const suffix of [undefined, astc]) {
    const loose = tables(readJsonConfig(list(), 'r/'), suffix);
    const packed = tables(readBinaryConfig(packResources(list()), 'r/'), suffix);
    // Compares packed bytes, since the unpacked list may differ in form, for example by empty
    // `subkeys` on resources that are no sheets.
    expect(packResources(unpackResources(packResources(list())))).toEqual(packResources(list()));
    expect(files(packed)).toEqual(files(loose));
    expect([packed.alias, packed.groups]).toEqual([loose.alias, loose.groups]);
    // `x_astc_ktx` replaces `x`, even though there is also a picture named `x_png`.
    expect(packed.fileSystem.getFile('x')!.url).toBe(suffix ? 'art/ktx/x.ktx' : 'art/x.png');
  }
  expect(warn.mock.calls).toEqual([['lone_astc_ktx没有对应的png资源'], ['lone_astc_ktx没有对应的PNG资源']]);
  warn.mockRestore();
  // Groups are stored as numbers of resources, so a key without a resource cannot be written.
  expect(() => packResources({ groups: [{ name: 'g', keys: 'gone' }], resources: [] })).toThrow('gone');
});
