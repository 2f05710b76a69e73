import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { isDeepStrictEqual } from 'node:util';
import { Converter } from 'opencc-js';
import type { Picture } from '../../content/art/draw';
import { spoken } from '../../content/kit/words';
import type { Offer } from '../../content/shop/goods';
import { addRibbons } from '../../content/shop/ribbons';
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

/** Words and signs that differ outside mainland China. All keep their length, so that they fit the same places. */
const OTHER_WORDS = {
  服務器: '伺服器',
  網絡: '網路',
  登錄: '登入',
  屏幕: '螢幕',
  充值: '儲值',
  默認: '預設',
  設置: '設定',
  界面: '介面',
  信息: '資訊',
  鏈接: '連結',
  概率: '機率',
  幾率: '機率',
  屏蔽: '封鎖',
  加載: '載入',
  賬: '帳',
  '“': '「',
  '”': '」',
};
/** Characters that the converter chooses wrongly, because it takes neighbouring words for one or knows only another meaning. */
const CORRECTIONS = {
  鍾: '鐘',
  迴天: '回天',
  迴音: '回音',
  海里: '海裡',
  戰鬥里: '戰鬥裡',
  燈龍里: '燈龍裡',
  沒有幹: '沒有乾',
  有云氣: '有雲氣',
  併發起: '並發起',
  靈谷: '靈穀',
  繫心願: '系心願',
  笑著遊走: '笑著游走',
  沖你: '衝你',
  搧風: '扇風',
  米團: '米糰',
  紮在: '扎在',
  扎鳶: '紮鳶',
  竹谿: '竹溪',
  靈脩: '靈修',
  摺合: '折合',
  綵線: '彩線',
  孃: '娘',
  伕: '夫',
  絃: '弦',
};
/** Characters whose traditional form depends on what stands beside them. */
const BY_PLACE: [RegExp, string][] = [
  // Hair in the names of headgear; otherwise "to send".
  [/發(?=[冠帶](?!\p{L}))/gu, '髮'],
  // A measure word after numbers and before what is counted; otherwise "only".
  [/(?<=[\d}](?:<\/font>)?|同一)只(?![能有會要需可在是算剩])|只(?=寶箱|紙舟)|(?<!\p{L})只(?!\p{L})/gu, '隻'],
  // "To merge" only in these words; otherwise "and".
  [/(?<![一合吞兼])併/g, '並'],
  // An empress, or the goddess of the earth; otherwise "after".
  [/(?<![皇太]|(?<![妖魚])王)后(?!土)/g, '後'],
  // A week or a full year of age; otherwise "around".
  [/周(?=禮|捐獻|歲)|(?<=四)周(?=為)/g, '週'],
  // "To praise"; otherwise "to support".
  [/贊(?!助)/g, '讚'],
  // A slip of bamboo, as in lotteries; otherwise "to sign".
  [/(?<=一)簽(?!到)/g, '籤'],
  // A jar; otherwise an altar.
  [/壇(?=靈石|酒|上寫)/g, '罈'],
  // "To feed"; otherwise a call.
  [/喂(?![，！？…])/g, '餵'],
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
  for (const [table, rows] of Object.entries<Rows>(sold(Object.values(offers))))
    world.tables[table] = { ...rows, ...world.tables[table] };
  addShopWays(world.tables.AssetsConfig, Object.values(offers));
  addRibbons(world.tables);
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
