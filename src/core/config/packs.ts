import { resources } from '../../engine';
import { ByteArray } from '../../engine/bytes/ByteArray';
import { inflateToBuffer } from '../../launcher/zlib';
import { type AtlasPage, readAtlas } from './atlas';
import { type Frames, readFrames } from './frames';

type File = ArrayBuffer | Uint8Array<ArrayBuffer>;
type Members<T> = Record<string, T>;

/**
 * Reads a file that packs many small files. Each becomes a member that is parsed and cached on first access, and replaces a member of the
 * same name from an earlier pack. Damaged files are logged and skipped.
 */
function readPack<T>(file: File, ending: string, read: (body: ByteArray) => T, members: Members<T>): Members<T> {
  const bytes = new ByteArray(file);
  while (bytes.bytesLeft) {
    const name = bytes.readSizedText() + ending;
    const body = bytes.readBytes(bytes.readAutoNumber(false));
    let value: T | undefined;
    let isRead = false;
    Object.defineProperty(members, name, {
      enumerable: true,
      configurable: true,
      get() {
        if (isRead) return value;
        isRead = true;
        try {
          value = read(new ByteArray(body));
        } catch (error) {
          resources.report(name, error);
        }
        return value;
      },
      set() {
        throw new Error('非法Plist操作');
      },
    });
  }
  return members;
}

/** Reads sprite sheets: "ui_json" → the frames of that sheet. */
export const readSheetPack = (file: File, sheets: Members<Frames> = {}): Members<Frames> =>
  readPack(file, '_json', readFrames, sheets);

/** Reads atlases: "hero_atlas" → its pages. */
export const readAtlasPack = (file: File, atlases: Members<AtlasPage[]> = {}): Members<AtlasPage[]> =>
  readPack(file, '_atlas', readAtlas, atlases);

/** Reads skeletons: "hero_skel" → its bytes. */
export const readSkeletonPack = (file: File, skeletons: Members<ArrayBuffer> = {}): Members<ArrayBuffer> =>
  readPack(file, '_skel', (body) => inflateToBuffer(body.bytes), skeletons);

/** Reads bitmap fonts: "number_fnt" → its glyphs. Parses all fonts immediately. */
export function readFontPack(file: File, fonts: Members<Frames> = {}): Members<Frames> {
  const bytes = new ByteArray(file);
  while (bytes.bytesLeft) {
    const name = `${bytes.readSizedText()}_fnt`;
    const glyphs = readFrames(bytes);
    for (const [char, glyph] of Object.entries(glyphs))
      glyphs[char] = { offX: 0, offY: 0, sourceW: glyph.w, sourceH: glyph.h, ...glyph };
    fonts[name] = glyphs;
  }
  return fonts;
}
