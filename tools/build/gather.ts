import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { isDeepStrictEqual } from 'node:util';
import { Converter } from 'opencc-js';
import type { Picture } from '../../content/art/draw';
import { spoken } from '../../content/kit/words';
import type { Offer } from '../../content/shop/goods';
import { sold } from '../../content/shop/sold';
import { addShopWays } from '../../content/shop/ways';
import type { FontLook } from '../art/glyphs';
import { filesBelow, root } from '../files';
import { load } from '../load';

export type Rows = Record<string, unknown>;

/** The merged content of all features in `content/`. */
export interface World {
  tables: Record<string, Rows>;
  texts: Record<string, string>;
  /** The text table: id → a text for each language. */
  languages: Rows;
  pictures: string[];
  figures: string[];
  sounds: string[];
  /** Resources that are loaded with the progress bar, before the player enters the game. */
  preload: string[];
  /** Resources that are loaded in the background while the player creates his role. */
  next: string[];
  /** Long texts. Each one is a separate resource. */
  documents: Record<string, string>;
  /** Fonts of numbers, by name. */
  fonts: Record<string, FontLook>;
  maps: { file: string; picture: Picture; data: object }[];
}

const KINDS = [
  'offers',
  'tables',
  'texts',
  'pictures',
  'figures',
  'sounds',
  'preload',
  'next',
  'documents',
  'fonts',
  'maps',
] as const;
type Kind = (typeof KINDS)[number];

function merge(into: Rows, from: Rows, what: string, file: string): void {
  for (const [key, value] of Object.entries(from)) {
    // Several features may define the same entry, but only with equal values.
    if (Object.hasOwn(into, key) && !isDeepStrictEqual(into[key], value))
      throw new Error(`${file}: ${what} ${key} is there already, from another feature`);
    into[key] = value;
  }
}

const OF_PICTURES = /icon|banner|picture|image|img|bg/i;

/** Finds the pictures in tables, by the names of their columns. */
function picturesIn(value: unknown, column = ''): string[] {
  if (typeof value === 'string') return OF_PICTURES.test(column) && /^[a-z]\w+$/i.test(value) ? [value] : [];
  if (!value || typeof value !== 'object') return [];
  return Object.entries(value).flatMap(([key, inner]) => picturesIn(inner, /^\d+$/.test(key) ? column : key));
}

/** Words that differ outside mainland China, in traditional characters. */
const OTHER_WORDS = { 服務器: '伺服器', 網絡: '網路', 登錄: '登入', 屏幕: '螢幕' };
/** Characters that the converter chooses wrongly, because it takes neighbouring words for one. */
const CORRECTIONS = {
  鍾: '鐘',
  迴天: '回天',
  元后: '元後',
  魚王后: '魚王後',
  海里: '海裡',
  戰鬥里: '戰鬥裡',
  燈龍里: '燈龍裡',
  沒有幹: '沒有乾',
  有云氣: '有雲氣',
  併發起: '並發起',
  靈谷: '靈穀',
};
/** Characters whose traditional form depends on what stands beside them. */
const BY_PLACE: [RegExp, string][] = [
  // Hair in the names of headgear; otherwise "to send".
  [/發(?=[冠帶](?!\p{L}))/gu, '髮'],
  // A measure word after numbers; otherwise "only".
  [/(?<=[\d}](?:<\/font>)?|同一)只(?![能有會要需可在是算剩])/g, '隻'],
];

/**
 * Returns a function that converts simplified to traditional Chinese, for the versions outside mainland China. The converter changes only
 * characters. Its own phrases come from software and would turn a ranged attack into a remote computer.
 */
export function inTraditional(): (text: string) => string {
  const characters = Converter({ from: 'cn', to: 'tw' });
  return (text) =>
    [...Object.entries({ ...OTHER_WORDS, ...CORRECTIONS }), ...BY_PLACE].reduce(
      (all, [word, other]) => all.replaceAll(word, other),
      characters(text),
    );
}

/** Reads the sample content. If two features define the same row or text, throws an error that names the second file. */
export async function gather(): Promise<World> {
  const world: World = {
    tables: {},
    texts: {},
    languages: {},
    pictures: [],
    figures: [],
    sounds: [],
    preload: [],
    next: [],
    documents: {},
    fonts: {},
    maps: [],
  };
  const offers: Record<number, Offer> = {};
  // biome-ignore lint/suspicious/noExplicitAny: each kind has a form of its own
  const add = (kind: Kind, exported: any, file: string): void => {
    if (kind === 'offers')
      merge(offers as Rows, Object.fromEntries(exported.map((offer: Offer) => [offer.id, offer])), 'offer', file);
    else if (kind === 'texts') merge(world.texts, exported, 'text', file);
    else if (kind === 'documents') merge(world.documents, exported, 'document', file);
    else if (kind === 'fonts') merge(world.fonts as unknown as Rows, exported, 'font', file);
    else if (kind === 'tables')
      for (const [table, rows] of Object.entries<Rows>(exported)) {
        world.tables[table] ??= {};
        merge(world.tables[table], rows, table, file);
      }
    else world[kind].push(...exported);
  };
  for (const own of KINDS)
    for (const file of filesBelow('content', (f) => f.endsWith(`/${own}.ts`))) {
      const module = await load(pathToFileURL(join(root, file)));
      if (!module[own]) throw new Error(`${file} exports no "${own}"`);
      // Small features contain everything in one file.
      for (const kind of KINDS) if (module[kind]) add(kind, module[kind], file);
    }
  world.pictures.push(...picturesIn(world.tables));
  for (const [table, rows] of Object.entries<Rows>(sold(Object.values(offers))))
    world.tables[table] = { ...rows, ...world.tables[table] };
  addShopWays(world.tables.AssetsConfig, Object.values(offers));
  merge(world.texts, spoken, 'text', 'words()');
  // Created on demand, because few builds need it and loading its dictionaries takes time.
  let traditional: ((text: string) => string) | undefined;
  const inTwo = (id: string, cn: string) => ({
    id: Number(id),
    cn,
    get tw() {
      traditional ??= inTraditional();
      return traditional(cn);
    },
  });
  for (const [id, cn] of Object.entries(world.texts)) world.languages[id] = inTwo(id, cn);
  return world;
}
