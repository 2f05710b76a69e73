/*
 * Tests the path from a drawing to finished pixels: pictures are rasterised, sheets are packed,
 * and the results are decoded again and compared by colour or by byte. The helper paint turns a
 * PNG into a canvas, and pixel reads one point of it. Font coverage is checked against the
 * character tables of the installed font files, not by drawing text, because a fallback font could
 * hide a missing character. Much of the input is the real content, so a new picture or text can
 * make a test fail without a change to the tools.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { inflateSync } from 'node:zlib';
import { type Canvas, createCanvas, loadImage } from '@napi-rs/canvas';
import { expect, it } from 'vitest';
import { allPictures } from '../../content/art';
import { box, type Picture, picture } from '../../content/art/draw';
import { madePicture } from '../../content/art/made';
import { type NumberKind, numberKinds } from '../../src/battle/show/numberKinds';
import { gather, inTraditional } from '../build/gather';
import { lettered } from '../build/lettering';
import { root } from '../files';
import { drawFont } from './glyphs';
import { fewAtOnce, rasterise } from './rasterise';
import { packSheets } from './sheet';

/**
 * Without a size the canvas gets that of the image. With one, the image is stretched to it, which
 * lets a test look at a whole picture through a few pixels.
 */
async function paint(png: Buffer, width?: number, height?: number): Promise<Canvas> {
  const image = await loadImage(png);
  const canvas = createCanvas(width ?? image.width, height ?? image.height);
  canvas.getContext('2d').drawImage(image, 0, 0, canvas.width, canvas.height);
  return canvas;
}

/**
 * Returns red, green, blue and alpha from 0 to 255. An untouched point of a canvas gives four
 * zeros.
 */
const pixel = (canvas: Canvas, x: number, y: number): number[] => [
  ...canvas.getContext('2d').getImageData(x, y, 1, 1).data,
];

it('draws a picture for every name, and defines each name once', async () => {
  // Shrinking to 8 by 8 leaves 256 bytes to look at. Any byte other than zero counts as drawn, so
  // an opaque black picture passes through its alpha.
  const colored = await fewAtOnce(allPictures, async (drawing) =>
    (await paint(await rasterise(drawing), 8, 8)).getContext('2d').getImageData(0, 0, 8, 8).data.some(Boolean),
  );
  expect(allPictures.filter((_, i) => !colored[i]).map(({ name }) => name)).toEqual([]);
  const names = allPictures.map(({ name }) => name);
  // indexOf finds the first position of a name, so what remains are the later repetitions, and the
  // failure message lists them.
  expect(names.filter((name, i) => names.indexOf(name) !== i)).toEqual([]);
});

/** Returns the characters of a font, read from the tables of its WOFF file. */
function charactersOf(file: Buffer): Set<number> {
  // The header of a WOFF file takes 44 bytes and each directory entry 20, so the third entry
  // begins at 44 + 40 = 84. The number of tables stands at byte 12.
  const tables = Array.from({ length: file.readUInt16BE(12) }, (_, i) => 44 + 20 * i);
  const entry = tables.find((at) => file.toString('latin1', at, at + 4) === 'cmap')!;
  const [start, packed, whole] = [4, 8, 12].map((at) => file.readUInt32BE(entry + at));
  const bytes = file.subarray(start, start + packed);
  // A table is stored unpacked when packing would not make it smaller. Both lengths are then
  // equal, and inflating it would fail.
  const map = packed < whole ? inflateSync(bytes) : bytes;
  const known = new Set<number>();
  // Takes the table of the first encoding record and reads it as format 4, where ranges of 16-bit
  // codes are listed.
  const ranges = map.readUInt32BE(8);
  const size = map.readUInt16BE(ranges + 6);
  // The last codes of the ranges come first, then two bytes of padding, then the first codes in
  // the same order. The first code of a range is therefore found size + 2 bytes after its last
  // code.
  for (let at = ranges + 14; at < ranges + 14 + size; at += 2)
    for (let code = map.readUInt16BE(at + size + 2); code <= map.readUInt16BE(at); code++) known.add(code);
  return known;
}

it('uses only characters of the brush fonts, because other fonts may be missing', async () => {
  const [known, traditional] = [
    'ma-shan-zheng/files/ma-shan-zheng-chinese-simplified-400-normal.woff',
    'yuji-boku/files/yuji-boku-japanese-400-normal.woff',
  ].map((font) => charactersOf(readFileSync(join(root, 'node_modules/@fontsource', font))));
  const { fonts, maps } = await gather();
  const drawings = [...allPictures, ...maps.map((map) => map.picture)];
  // Takes the text between an opening text tag and the next tag.
  const wordsIn = (pictures: readonly Picture[]) =>
    pictures.flatMap(({ svg }) => Array.from(svg.matchAll(/<text[^>]*>([^<]*)/g), ([, word]) => word));
  const written = [...wordsIn(drawings), ...Object.values(fonts).map(({ characters }) => characters)].join('');
  expect([...new Set(written)].filter((char) => !known.has(char.codePointAt(0)!))).toEqual([]);
  // The traditional versions may mix both fonts, so a character has to be in at least one of them,
  // while the usual words above must do with the first font.
  const others = new Set(wordsIn(lettered(drawings, inTraditional())).join(''));
  const isMissing = (char: string) => ![known, traditional].some((font) => font.has(char.codePointAt(0)!));
  expect([...others].filter(isMissing)).toEqual([]);
  // Guards the test itself: if charactersOf reported too many characters, the checks above would
  // pass without meaning anything.
  expect(known.has('槃'.codePointAt(0)!)).toBe(false);
});

it('draws fonts with all characters of the words in fights, also in traditional Chinese', async () => {
  const { fonts, texts } = await gather();
  const traditional = inTraditional();
  const missing = Object.values<NumberKind>(numberKinds).map(async ({ font, word }) => {
    // A word is an index into the texts, a function that returns the text, or absent. An absent
    // word becomes an empty string and asks for no characters.
    const usual = typeof word === 'number' ? texts[word] : (word?.() ?? '');
    const { frames } = await drawFont(fonts[font], traditional);
    return [...usual, ...traditional(usual)].filter((char) => !frames[char]);
  });
  expect((await Promise.all(missing)).flat()).toEqual([]);
});

it('draws the same picture for the same name', async () => {
  for (const name of ['ui_unknown_7', 'shop_bg', 'head_of_nobody']) {
    const [first, second] = [madePicture(name), madePicture(name)];
    expect(first.name).toBe(name);
    // The cache is keyed by the drawing with renumbered ids, so this also fails if anything else
    // in the two drawings differs.
    expect(await rasterise(first)).toEqual(await rasterise(second));
  }
  expect(await rasterise(madePicture('ui_a'))).not.toEqual(await rasterise(madePicture('ui_b')));
});

it('distinguishes pictures that differ only in the use of their gradients', async () => {
  const drawing = (first: string, second: string): Picture =>
    picture('two', 8, 8, [
      ...['red', 'blue'].map(
        (color, i) => `<linearGradient id="g${i + 900}"><stop stop-color="${color}"/></linearGradient>`,
      ),
      box(0, 0, 4, 8, 0, { fill: `url(#${first})` }),
      box(4, 0, 4, 8, 0, { fill: `url(#${second})` }),
    ]);
  // contentOf numbers ids in the order of their definitions, so g900 becomes id0 and g901 becomes
  // id1 in both drawings. The fills then read id0, id1 and id1, id0. If the ids were just removed,
  // both drawings would share one cached file.
  expect(await rasterise(drawing('g900', 'g901'))).not.toEqual(await rasterise(drawing('g901', 'g900')));
});

it('packs pictures with spacing and repeated edges', async () => {
  const tones = ['#ff0000', '#00ff00', '#0000ff', '#ffff00'];
  // Two of these pictures fit side by side in 2048 px, and the third row no longer fits on the
  // first sheet, so there have to be several sheets.
  const pictures = Array.from({ length: 10 }, (_, i) =>
    picture(
      `p${i}`,
      900 - (i % 3) * 20,
      700 - (i % 4) * 30,
      `<rect width="100%" height="100%" fill="${tones[i % 4]}"/>`,
      [5, 6, 7, 8],
    ),
  );
  const sheets = await packSheets('test', pictures);
  expect(sheets.length).toBeGreaterThan(1);
  const seen = new Set<string>();
  for (const { json, png } of sheets) {
    const sheet = await paint(png);
    const frames = Object.entries(json.frames);
    for (const [name, { x, y, w, h, scale9grid }] of frames) {
      seen.add(name);
      // The number in the name leads back to the colour: p7 gives 7 % 4 = 3, the tone #ffff00 and
      // the pixel 255, 255, 0, 255.
      const tone = Number.parseInt(tones[Number(name.match(/\d+/)![0]) % 4].slice(1), 16);
      const color = [tone >> 16, (tone >> 8) & 255, tone & 255, 255];
      // One point just outside each side, where the repeated edge must show the colour of the
      // picture.
      for (const [px, py] of [
        [x - 1, y],
        [x + w, y + h - 1],
        [x, y - 1],
        [x + w - 1, y + h],
      ])
        expect(pixel(sheet, px, py), name).toEqual(color);
      // The edge is repeated for one pixel, so the second pixel outside must still be transparent.
      expect(pixel(sheet, x - 2, y), name).toEqual([0, 0, 0, 0]);
      expect(scale9grid).toBe('5,6,7,8');
    }
  }
  expect(seen.size).toBe(pictures.length);
  const [{ json, png }] = await packSheets('flat', [picture('flat', 284, 20, '<rect width="284" height="20"/>')]);
  expect((await paint(png)).width, 'the sheet is wider than the picture').toBeGreaterThan(json.frames.flat_png.w);
});
