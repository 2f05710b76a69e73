/*
 * Writes sheets, fonts, skeletons and atlases as compact binary packs, one for each kind. `pack`
 * stores an entry as name, body length and body, with a writer that depends on the kind. Fonts
 * share `writeFrames` with the sheets, but follow each other without a body length. Any change of
 * order or number format here must be matched by the readers.
 */
import { type AtlasPage, FIRST_FILTER, REPEAT } from '../../src/core/config/atlas';
import type { Frames } from '../../src/core/config/frames';
import { ByteArray } from '../../src/engine/bytes/ByteArray';
import { deflate } from '../../src/launcher/zlib';

type Named<T> = Record<string, T>;

function pack<T>(files: Named<T>, write: (out: ByteArray, file: T) => void): Uint8Array<ArrayBuffer> {
  const out = new ByteArray();
  for (const [name, file] of Object.entries(files)) {
    // The length precedes the body but is known only after `write` has run, so the body needs its
    // own buffer.
    const body = new ByteArray();
    write(body, file);
    out.writeSizedText(name);
    out.writeAutoNumber(body.length, false);
    out.writeBytes(body.bytes);
  }
  return out.bytes;
}

function writeFrames(out: ByteArray, frames: Frames): void {
  out.writeAutoNumber(Object.keys(frames).length, false);
  for (const [name, frame] of Object.entries(frames)) {
    if ('scale9grid' in frame) throw new Error(`${name}: a packed frame cannot say which part of it stretches`);
    const { x, y, w, h, offX = 0, offY = 0, sourceW = w, sourceH = h } = frame;
    out.writeSizedText(name);
    for (const number of [x, y, w, h]) out.writeAutoNumber(number, false);
    // Compares after the defaults are filled in, so explicit offsets of 0 and a source equal to
    // the frame still count as untrimmed.
    const trimmed = offX !== 0 || offY !== 0 || sourceW !== w || sourceH !== h;
    out.writeBoolean(trimmed);
    if (!trimmed) continue;
    // Offsets can be negative, such as -3, and are therefore written as signed numbers.
    out.writeAutoNumber(offX, true);
    out.writeAutoNumber(offY, true);
    out.writeAutoNumber(sourceW, false);
    out.writeAutoNumber(sourceH, false);
  }
}

/** Frames by sheet name → "plist_pack_bin". */
export const packSheets = (sheets: Named<Frames>): Uint8Array<ArrayBuffer> => pack(sheets, writeFrames);

/** Glyphs by font name → "fnt_pack_bin". */
export function packFonts(fonts: Named<Frames>): Uint8Array<ArrayBuffer> {
  const out = new ByteArray();
  for (const [name, glyphs] of Object.entries(fonts)) {
    out.writeSizedText(name);
    writeFrames(out, glyphs);
  }
  return out.bytes;
}

/** Skeleton files by figure name → "skel_pack_bin". */
export const packSkeletons = (skeletons: Named<Uint8Array>): Uint8Array<ArrayBuffer> =>
  pack(skeletons, (out, file) => out.writeBytes(deflate(file)));

function writeAtlas(out: ByteArray, pages: readonly AtlasPage[]): void {
  const write = (...numbers: number[]): void => {
    for (const number of numbers) out.writeAutoNumber(number, false);
  };
  for (const page of pages) {
    const isTrimmed = (region: AtlasPage['regions'][number]): boolean =>
      region.originalWidth !== region.width ||
      region.originalHeight !== region.height ||
      region.offsetX !== 0 ||
      region.offsetY !== 0;
    const trimmed = page.regions.filter(isTrimmed);
    out.writeSizedText(page.name);
    write(page.minFilter - FIRST_FILTER, page.magFilter - FIRST_FILTER);
    // Repeating only vertically gives 2, in both directions 3.
    out.writeUint8((page.uWrap === REPEAT ? 1 : 0) | (page.vWrap === REPEAT ? 2 : 0));
    write(trimmed.length);
    // Trimmed regions come first, so their count alone tells which ones carry four more numbers.
    // The order within a page may change.
    for (const region of [...trimmed, ...page.regions.filter((region) => !isTrimmed(region))]) {
      const { x, y, width, height, offsetX, offsetY, originalWidth, originalHeight } = region;
      out.writeSizedText(region.name);
      out.writeBoolean(region.rotated);
      write(x, y, width, height);
      // Stores the difference to the original size: 304 for a width of 300 becomes 4.
      if (isTrimmed(region)) write(originalWidth - width, originalHeight - height, offsetX, offsetY);
    }
    // Stands where the next region's name would begin and thus ends the regions. The 0 after the
    // loop ends the pages likewise.
    write(0);
  }
  write(0);
}

/** Atlas pages by figure name → "atlas_pack_bin". */
export const packAtlases = (atlases: Named<AtlasPage[]>): Uint8Array<ArrayBuffer> => pack(atlases, writeAtlas);
