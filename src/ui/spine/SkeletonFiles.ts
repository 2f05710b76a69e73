import type { AtlasPage } from '../../core/config/atlas';
import { readAtlasPack, readSkeletonPack } from '../../core/config/packs';
import {
  AdapterTexture,
  ListRank,
  MissingSkeleton,
  originalRoot,
  type Processor,
  type ResourceEntry,
  type Resources,
  readSkeleton,
  resources,
  type SkeletonData,
  type Texture,
  TextureAtlas,
  TextureAtlasPage,
  TextureAtlasRegion,
} from '../../engine';
import { packedSkeleton } from './packedSkeleton';
import { pictureName } from './SkeletonView';

/** Parsing a file for longer than this, in ms, is logged, because it delays a frame. */
const SLOW = 5;

type Atlas = readonly AtlasPage[] | string;

/** Loads skeletons and their textures. Each file is parsed once and shared by all figures. */
export class SkeletonFiles {
  static readonly pathCache = new Map<string, [skeleton: string, atlas: string | null]>();
  static readonly cacheSkeletonData = new Map<string, Promise<SkeletonData>>();
  static readonly cacheSkeletonDataFinish = new Map<string, SkeletonData>();
  static atlasPackData: Record<string, AtlasPage[]> = {};
  static skelPackData: Record<string, ArrayBuffer> = {};

  static async loadAtlasPack(): Promise<void> {
    SkeletonFiles.atlasPackData = {};
    for (const name of ['atlas_pack_bin', 'atlas_lang_pack_bin'])
      if (resources.has(name)) await SkeletonFiles.loadSingleAtlasPack(name);
    register(SkeletonFiles.atlasPackData, 'atlas');
  }

  static async loadSkelPack(): Promise<void> {
    SkeletonFiles.skelPackData = {};
    for (const name of ['skel_pack_bin', 'skel_lang_pack_bin'])
      if (resources.has(name)) await SkeletonFiles.loadSingleSkelPack(name);
    register(SkeletonFiles.skelPackData, 'skel');
  }

  static loadSingleAtlasPack(name: string): Promise<void> {
    return unpack('loadAtlasPack', name, (file) => readAtlasPack(file, SkeletonFiles.atlasPackData));
  }

  static loadSingleSkelPack(name: string): Promise<void> {
    return unpack('loadSkelPack', name, (file) => readSkeletonPack(file, SkeletonFiles.skelPackData));
  }

  /** Resource names of a skeleton and its atlas. Both are null for an unknown file; the atlas is null if there is none. */
  static getSpinePath(file: string): [skeleton: string | null, atlas: string | null] {
    const known = SkeletonFiles.pathCache.get(file);
    if (known) return known;
    const skeleton = [`${file}_skel`, `${file}_json`].find((name) => resources.has(name));
    if (!skeleton) return [null, null];
    const atlas = `${file}_atlas`;
    const path: [string, string | null] = [skeleton, resources.has(atlas) ? atlas : null];
    SkeletonFiles.pathCache.set(file, path);
    return path;
  }

  /** Loads a skeleton and its textures. */
  static async createSkeletonDataWithAsyncData(skeleton: string, atlas: string | null): Promise<SkeletonData> {
    const [file, pages] = await Promise.all([resources.load(skeleton), atlas ? loadAtlas(atlas) : null]);
    const started = performance.now();
    const data = readSkeleton(file, pages);
    const cost = Math.round(performance.now() - started);
    // The raw bytes are no longer needed after parsing.
    resources.destroy(skeleton);
    if (cost >= SLOW) console.log(`parse [${skeleton}] cost ${cost} ms`);
    return data;
  }

  /**
   * Returns the data of a file, or its promise while it is loading; null for an unknown file. A failed file gets a placeholder and is
   * loaded again at the next request.
   */
  static dataOf(file: string): SkeletonData | Promise<SkeletonData> | null {
    const [skeleton, atlas] = SkeletonFiles.getSpinePath(file);
    if (!skeleton) return null;
    const { cacheSkeletonData: loading, cacheSkeletonDataFinish: finished } = SkeletonFiles;
    const known = finished.get(file) ?? loading.get(file);
    if (known) return known;
    const data = SkeletonFiles.createSkeletonDataWithAsyncData(skeleton, atlas)
      .then(
        (read) => {
          finished.set(file, read);
          return read;
        },
        (error) => {
          resources.report(file, error);
          return new MissingSkeleton();
        },
      )
      .finally(() => loading.delete(file));
    loading.set(file, data);
    return data;
  }
}

/** Registers packed files as normal resources. */
function register(members: object, type: string): void {
  for (const name of Object.keys(members)) resources.config.fileSystem.addFile({ name, type, rank: ListRank.Language });
}

/** If a pack is damaged, the files before the damage are still used. */
async function unpack(what: string, name: string, read: (file: ArrayBuffer) => unknown): Promise<void> {
  const started = performance.now();
  const file = await resources.load(name);
  try {
    read(file);
  } catch (error) {
    resources.report(name, error);
  }
  console.log(`${what}: ${name}, cost: ${Math.round(performance.now() - started)}`);
}

/** Image files named in an atlas: the first line, and the first one after each empty line. */
export function imagesOf(text: string): string[] {
  const lines = text.split(/\r\n|\r|\n/).map((line) => line.trim());
  return lines.filter((line, i) => line && !lines[i - 1]);
}

async function loadAtlas(name: string): Promise<TextureAtlas> {
  const atlas: Atlas | undefined = await resources.load(name);
  if (!atlas) console.error(`atlas文件不存在: ${name}`);
  const images = (resources.entry(name)!.images ?? []) as string[];
  const textures = new Map(images.map((image) => [image, resources.get(pictureName(image)) as Texture]));
  if (typeof atlas !== 'string') return packedAtlas(atlas!, textures);
  try {
    return createTextureAtlas(atlas, textures);
  } catch (error) {
    throw new Error(`${(error as Error).message}(${name})`, { cause: error });
  }
}

function createTextureAtlas(text: string, textures: ReadonlyMap<string, Texture>): TextureAtlas {
  const atlas = new TextureAtlas(text);
  for (const page of atlas.pages) page.setTexture(new AdapterTexture(textures.get(page.name)!));
  return atlas;
}

function packedAtlas(pages: readonly AtlasPage[], textures: ReadonlyMap<string, Texture>): TextureAtlas {
  const atlas = new TextureAtlas('');
  for (const { name, regions, ...looks } of pages) {
    const page = Object.assign(new TextureAtlasPage(`${name}.png`), looks);
    const texture = new AdapterTexture(textures.get(page.name)!);
    ({ width: page.width, height: page.height } = texture.getImage());
    for (const { name, rotated, ...place } of regions) {
      const region = Object.assign(new TextureAtlasRegion(page, name), place, { index: -1, degrees: rotated ? 90 : 0 });
      const { x, y, width, height } = region;
      region.u = x / page.width;
      region.v = y / page.height;
      region.u2 = (x + (rotated ? height : width)) / page.width;
      region.v2 = (y + (rotated ? width : height)) / page.height;
      atlas.regions.push(region);
    }
    page.setTexture(texture);
    atlas.pages.push(page);
  }
  return atlas;
}

const atlasProcessor: Processor = {
  async onLoadStart(host, entry): Promise<Atlas> {
    const packed = entry.rank === ListRank.Own ? undefined : SkeletonFiles.atlasPackData[entry.name];
    const atlas: Atlas = packed ?? (await host.loadAs(entry, 'text'));
    const images = typeof atlas === 'string' ? imagesOf(atlas) : atlas.map(({ name }) => `${name}.png`);
    entry.images = images;
    await Promise.all(images.map((image) => loadPage(host, entry, image)));
    return atlas;
  },
  onRemoveStart(host, entry) {
    for (const image of (entry.images ?? []) as string[]) host.destroy(pictureName(image));
  },
};

const pagesOnTheWay = new Map<string, Promise<unknown>>();

/**
 * Loads a texture page. If no resource list contains it, it is next to its atlas. Skips the loading queue, which may be full of atlases
 * that wait for their pages.
 */
async function loadPage(host: Resources, atlas: ResourceEntry, image: string): Promise<void> {
  const name = pictureName(image);
  const known: Texture | undefined = host.get(name);
  // A placeholder has no `resourceInfo`.
  if (known?.resourceInfo) return;
  const folder = atlas.url.slice(0, atlas.url.lastIndexOf('/') + 1);
  const entry = host.entry(name) ?? { name, type: 'image', url: folder + image, root: originalRoot(atlas) };
  const page = pagesOnTheWay.get(name) ?? host.loadAs(entry).then((texture) => host.save(entry, texture));
  pagesOnTheWay.set(name, page);
  await page.finally(() => pagesOnTheWay.delete(name));
}

const skeletonProcessor: Processor = {
  onLoadStart: async (host, entry) =>
    SkeletonFiles.skelPackData[entry.name] ?? (await packedSkeleton(host, entry)) ?? host.loadAs(entry, 'bin'),
  onRemoveStart(_host, entry) {
    delete SkeletonFiles.skelPackData[entry.name];
  },
};

resources.processors.set('atlas', atlasProcessor);
resources.processors.set('skel', skeletonProcessor);
