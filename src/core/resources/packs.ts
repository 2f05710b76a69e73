import {
  BitmapFont,
  ByteArray,
  type Processor,
  type ResourceEntry,
  resources,
  SpriteSheet,
  type Texture,
} from '../../engine';
import { type Frames, readFrames } from '../config/frames';

async function readPack(name: string, readEntry: (bytes: ByteArray) => void): Promise<void> {
  const started = performance.now();
  const bytes = new ByteArray(await resources.load(name));
  while (bytes.position < bytes.length) readEntry(bytes);
  console.log('加载', name, ' 完成 耗时', Math.round(performance.now() - started), 'ms');
}

/** The picture that belongs to a packed description. */
async function pictureOf(name: string, ending: string): Promise<Texture> {
  return resources.load(name.replace(new RegExp(`${ending}$`), '_png'));
}

/** Takes what the packs describe from there, and everything else the way it was before. */
function fromPacks(
  type: string,
  ending: string,
  frames: (name: string) => Frames | undefined,
  make: (picture: Texture, frames: Frames) => unknown,
): void {
  const plain = resources.processors.get(type)!;
  const packed: Processor = {
    async onLoadStart(host, entry: ResourceEntry) {
      const known = frames(entry.name);
      return known ? make(await pictureOf(entry.name, ending), known) : plain.onLoadStart(host, entry);
    },
    getData: (...args) => plain.getData?.(...args),
    onRemoveStart(host, entry, data) {
      plain.onRemoveStart?.(host, entry, data);
      if (frames(entry.name)) host.destroy(entry.name.replace(new RegExp(`${ending}$`), '_png'));
    },
  };
  resources.processors.set(type, packed);
}

/** The glyphs of all bitmap fonts, in one file for the game and one for the language. */
export class FntHelper {
  static packData: Record<string, Frames> = Object.create(null);

  static async loadFntPack(): Promise<void> {
    FntHelper.packData = Object.create(null);
    for (const name of ['fnt_pack_bin', 'fnt_lang_pack_bin'])
      if (resources.has(name)) await FntHelper.loadSingleFntPack(name);
    for (const name of Object.keys(FntHelper.packData)) resources.config.fileSystem.addFile({ name, type: 'font' });
  }

  static loadSingleFntPack(name: string): Promise<void> {
    return readPack(name, (bytes) => {
      FntHelper.packData[`${bytes.readSizedText()}_fnt`] = readFrames(bytes);
    });
  }
}

/** The frames of all sheets, likewise. */
export class PlistHelper {
  static packData: Record<string, Frames> = Object.create(null);

  static async loadPlistPack(): Promise<void> {
    PlistHelper.packData = Object.create(null);
    for (const name of ['plist_pack_bin', 'plist_lang_pack_bin'])
      if (resources.has(name)) await PlistHelper.loadSinglePlistPack(name);
    const { fileSystem, alias } = resources.config;
    for (const [sheet, frames] of Object.entries(PlistHelper.packData)) {
      fileSystem.addFile({ name: sheet, type: 'sheet' });
      for (const frame of Object.keys(frames)) alias[frame] = alias[`${sheet}.${frame}`] = `${sheet}#${frame}`;
    }
  }

  static loadSinglePlistPack(name: string): Promise<void> {
    return readPack(name, (bytes) => {
      const sheet = `${bytes.readSizedText()}_json`;
      bytes.readAutoNumber(false);
      PlistHelper.packData[sheet] = readFrames(bytes);
    });
  }
}

fromPacks(
  'font',
  '_fnt',
  (name) => FntHelper.packData[name],
  (picture, frames) => new BitmapFont(picture, frames),
);
fromPacks(
  'sheet',
  '_json',
  (name) => PlistHelper.packData[name],
  (picture, frames) => {
    const sheet = new SpriteSheet(picture);
    for (const [name, frame] of Object.entries(frames)) sheet.createTexture(name, frame);
    return sheet;
  },
);
