import { BitmapFont, type ResourceData, type ResourceEntry, resources, SpriteSheet, type Texture } from '../../engine';
import type { Frames } from '../config/frames';
import { readFontPack, readSheetPack } from '../config/packs';

async function readPack(name: string, read: (file: ResourceData) => unknown): Promise<void> {
  const started = performance.now();
  const file = await resources.load(name);
  try {
    read(file);
  } catch (error) {
    resources.report(name, error);
  }
  console.log('加载', name, ' 完成 耗时', Math.round(performance.now() - started), 'ms');
}

/** Reads the description of resources of this type from the packs and loads only the picture. Other resources are loaded as before. */
function fromPacks(
  type: string,
  ending: string,
  frames: (name: string) => Frames | undefined,
  make: (picture: Texture, frames: Frames) => unknown,
): void {
  const plain = resources.processors.get(type)!;
  const pictureOf = ({ name }: ResourceEntry): string => `${name.slice(0, -ending.length)}_png`;
  resources.processors.set(type, {
    ...plain,
    async onLoadStart(host, entry) {
      const known = entry.rank ? undefined : frames(entry.name);
      return known ? make(await host.loadWhole(pictureOf(entry)), known) : plain.onLoadStart(host, entry);
    },
    onRemoveStart(host, entry, data) {
      plain.onRemoveStart?.(host, entry, data);
      if (!entry.rank && frames(entry.name)) host.destroy(pictureOf(entry));
    },
  });
}

/** Glyphs of all bitmap fonts: one file for the game, one for the language. */
export class FntHelper {
  static packData: Record<string, Frames> = Object.create(null);

  static async loadFntPack(): Promise<void> {
    FntHelper.packData = Object.create(null);
    for (const name of ['fnt_pack_bin', 'fnt_lang_pack_bin'])
      if (resources.has(name)) await FntHelper.loadSingleFntPack(name);
    for (const name of Object.keys(FntHelper.packData)) resources.config.fileSystem.addFile({ name, type: 'font' });
  }

  static loadSingleFntPack(name: string): Promise<void> {
    return readPack(name, (file) => readFontPack(file, FntHelper.packData));
  }
}

/** Frames of all sprite sheets: one file for the game, one for the language. */
export class PlistHelper {
  static packData: Record<string, Frames> = Object.create(null);

  static async loadPlistPack(): Promise<void> {
    PlistHelper.packData = Object.create(null);
    for (const name of ['plist_pack_bin', 'plist_lang_pack_bin'])
      if (resources.has(name)) await PlistHelper.loadSinglePlistPack(name);
    const { fileSystem, alias } = resources.config;
    for (const [sheet, frames] of Object.entries(PlistHelper.packData)) {
      if (!frames) continue;
      fileSystem.addFile({ name: sheet, type: 'sheet' });
      for (const frame of Object.keys(frames)) alias[frame] = alias[`${sheet}.${frame}`] = `${sheet}#${frame}`;
    }
  }

  static loadSinglePlistPack(name: string): Promise<void> {
    return readPack(name, (file) => readSheetPack(file, PlistHelper.packData));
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
