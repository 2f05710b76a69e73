/*
 * Reads pack files that describe the glyphs of many fonts and the frames of many sheets, and makes
 * the resource loader use them. Importing the module replaces the 'font' and 'sheet' processors.
 * loadFntPack() and loadPlistPack() then fill packData and register the names found there, so they
 * must finish before those names are loaded.
 */
import { BitmapFont, ListRank, pictureOf, type ResourceData, resources, SpriteSheet, type Texture } from '../../engine';
import type { Frames } from '../config/frames';
import { readFontPack, readSheetPack } from '../config/packs';

async function readPack(name: string, read: (file: ResourceData) => unknown): Promise<void> {
  const started = performance.now();
  // A failed download rejects to the caller, whereas an error while reading the content is only
  // reported, and loading goes on.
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
  frames: (name: string) => Frames | undefined,
  make: (picture: Texture, frames: Frames) => unknown,
): void {
  // The processor of this type must already exist when this module is imported; its other handlers
  // are kept.
  const plain = resources.processors.get(type)!;
  resources.processors.set(type, {
    ...plain,
    async onLoadStart(host, entry) {
      // Looked up at each load, because packData is replaced whenever the packs are loaded again.
      // Entries of rank Own bypass the packs.
      const known = entry.rank === ListRank.Own ? undefined : frames(entry.name);
      return known ? make(await host.loadWhole(pictureOf(entry)), known) : plain.onLoadStart(host, entry);
    },
  });
}

/** Glyphs of all bitmap fonts: one file for the game, one for the language. */
export class FntHelper {
  /**
   * Without a prototype, a name such as 'constructor' finds no inherited member.
   */
  static packData: Record<string, Frames> = Object.create(null);

  static async loadFntPack(): Promise<void> {
    FntHelper.packData = Object.create(null);
    // One after the other, with the language last, so that its entries override those of the game.
    for (const name of ['fnt_pack_bin', 'fnt_lang_pack_bin'])
      if (resources.has(name)) await FntHelper.loadSingleFntPack(name);
    for (const name of Object.keys(FntHelper.packData))
      resources.config.fileSystem.addFile({ name, type: 'font', rank: ListRank.Language });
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
      fileSystem.addFile({ name: sheet, type: 'sheet', rank: ListRank.Language });
      // Frame btn_ok of ui_json can be loaded as 'btn_ok' or 'ui_json.btn_ok'; both lead to
      // 'ui_json#btn_ok'. If two sheets share a frame name, the later one gets the short form.
      for (const frame of Object.keys(frames)) alias[frame] = alias[`${sheet}.${frame}`] = `${sheet}#${frame}`;
    }
  }

  static loadSinglePlistPack(name: string): Promise<void> {
    return readPack(name, (file) => readSheetPack(file, PlistHelper.packData));
  }
}

fromPacks(
  'font',
  (name) => FntHelper.packData[name],
  (picture, frames) => new BitmapFont(picture, frames),
);
fromPacks(
  'sheet',
  (name) => PlistHelper.packData[name],
  (picture, frames) => {
    const sheet = new SpriteSheet(picture);
    for (const [name, frame] of Object.entries(frames)) sheet.createTexture(name, frame);
    return sheet;
  },
);
