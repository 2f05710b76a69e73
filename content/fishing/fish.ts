/*
 * Builds the config tables for fish, relics, fish kings and fishing scenes from short lists. Each
 * list is mapped to entries that pair a table row with its display name, and the tables at the end
 * join these entries. Ids hold everything together: scenes, skills and items refer to fish through
 * `fishId` and `oddId`, which count kinds and scenes from 1 while the arrays count from 0. The
 * lists are computed while the module loads, so each must stand above the ones that read it.
 */
import { RELICS } from '../../src/modes/fishing/rules';
import type { FishRow, FishSceneRow, FishTypeRow } from '../../src/modes/fishing/tables';
import { byId, items, words } from '../kit';
import { KINGS } from '../vortex/kings';
import { fishSkills } from './skills';

/** Fish qualities, from common to legendary. */
export const QUALITIES = [2, 3, 4, 6, 7, 9] as const;
/** Item subtypes of fish and relics. */
const [FISH_ITEM, RELIC_ITEM] = [1, 1];

// Attributes of the player.
const [LIFE, ATTACK, GUARD, SPEED] = [1, 2, 3, 4];
/**
 * The `NO_` list below has the same order with 50 added to each id. No kind combines one of these
 * attributes with its own `NO_` partner.
 */
const [DRAIN, COUNTER, AGAIN, DODGE, CRIT, STUN] = [101, 102, 103, 104, 105, 106];
const [NO_DRAIN, NO_COUNTER, NO_AGAIN, NO_DODGE, NO_CRIT, NO_STUN] = [151, 152, 153, 154, 155, 156];

interface Kind {
  called: string;
  /** Main attribute, and additional attribute of better fish. */
  main: number;
  /**
   * Present from step 2 on, at 12 times the strength factor.
   */
  also: number;
  /**
   * Present from step 4 on, at 10 times the strength factor, and therefore also in the unusual
   * fish.
   */
  later: number;
  /** Normal weight in kg of a common fish. */
  kg: number;
  /** Names by quality. */
  names: readonly [string, string, string, string, string, string];
}

/** The ten kinds of fish. The player keeps one of each. */
export const kinds: readonly Kind[] = [
  {
    called: '鲫',
    main: LIFE,
    also: DRAIN,
    later: NO_STUN,
    kg: 0.6,
    names: ['溪鲫', '银鲫', '月白鲫', '霜鳞鲫', '云锦鲫', '九霄鲫王'],
  },
  {
    called: '鲤',
    main: ATTACK,
    also: CRIT,
    later: NO_DODGE,
    kg: 1.5,
    names: ['泥鲤', '红鲤', '金尾鲤', '赤焰鲤', '踏浪锦鲤', '化龙锦鲤'],
  },
  {
    called: '鳜',
    main: GUARD,
    also: COUNTER,
    later: NO_CRIT,
    kg: 1.2,
    names: ['石鳜', '花鳜', '斑纹鳜', '玄斑鳜', '墨玉鳜', '镇水玄鳜'],
  },
  {
    called: '梭',
    main: SPEED,
    also: DODGE,
    later: NO_AGAIN,
    kg: 0.4,
    names: ['白条', '柳叶梭', '飞梭', '追风银梭', '逐电银梭', '穿云神梭'],
  },
  {
    called: '虾',
    main: ATTACK,
    also: AGAIN,
    later: NO_COUNTER,
    kg: 0.2,
    names: ['草虾', '青虾', '琉璃虾', '赤甲虾', '火玉虾', '龙须虾皇'],
  },
  {
    called: '蟹',
    main: GUARD,
    also: STUN,
    later: NO_DRAIN,
    kg: 0.3,
    names: ['溪蟹', '毛蟹', '青甲蟹', '金钳蟹', '玄铁蟹', '横海蟹王'],
  },
  {
    called: '鳝',
    main: ATTACK,
    also: DRAIN,
    later: NO_CRIT,
    kg: 0.8,
    names: ['黄鳝', '花鳝', '紫背鳝', '缚浪鳝', '雷纹鳝', '游龙雷鳝'],
  },
  {
    called: '鲶',
    main: LIFE,
    also: COUNTER,
    later: NO_AGAIN,
    kg: 3,
    names: ['泥鲶', '长须鲶', '虎斑鲶', '吞月鲶', '夜幕鲶', '吞天巨鲶'],
  },
  {
    called: '龟',
    main: GUARD,
    also: DODGE,
    later: NO_STUN,
    kg: 2,
    names: ['草龟', '花龟', '绿毛龟', '石背龟', '玉背龟', '负碑灵龟'],
  },
  {
    called: '鲟',
    main: LIFE,
    also: CRIT,
    later: NO_DRAIN,
    kg: 8,
    names: ['幼鲟', '长吻鲟', '银甲鲟', '破冰鲟', '星鳞鲟', '镇海神鲟'],
  },
];

/** Item id of a fish, 5201 to 5260, by kind (1 to 10) and index in `QUALITIES`. */
export const fishId = (kind: number, step: number): number => 5200 + 10 * step + kind;

/**
 * Factors by index in `QUALITIES`, as in `HEAVIER`. Both need an entry for each quality, because a
 * missing one turns the products into NaN.
 */
const STRENGTH = [1, 1.7, 2.8, 4.6, 7, 11];
/**
 * Values of the main attribute at factor 1. Only the four attributes of the player have one, so
 * `main` must be one of them.
 */
const BASE: Record<number, number> = { [LIFE]: 60, [ATTACK]: 10, [GUARD]: 14, [SPEED]: 6 };
const HEAVIER = [1, 1.6, 2.6, 5, 12, 40];
/**
 * Rounds to a whole number, but to at least 1, so that a small product does not give an attribute
 * of 0.
 */
const whole = (value: number): number => Math.max(1, Math.round(value));

/**
 * Scales the attributes of a kind to a quality step. The second attribute is life, or attack where
 * life is already the main one, so the two differ. The first kind at step 2 gets life 60 × 2.8 =
 * 168, attack 10 × 2.8 × 0.3 = 8.4, rounded to 8, and drain 12 × 2.8 = 33.6, rounded to 34.
 */
function attributes({ main, also, later }: Kind, step: number): FishRow['minAttrs'] {
  const second = main === LIFE ? ATTACK : LIFE;
  const all: FishRow['minAttrs'] = [
    [main, whole(BASE[main] * STRENGTH[step]), 1],
    [second, whole(BASE[second] * STRENGTH[step] * 0.3), 1],
    [also, whole(12 * STRENGTH[step]), 5],
    [later, whole(10 * STRENGTH[step]), 12],
  ];
  // Step 0 keeps one attribute, step 1 two, steps 2 and 3 three, and later steps all four. The cut
  // is made from the end, so the order above decides what weaker fish lack.
  return all.slice(0, step < 1 ? 1 : step < 2 ? 2 : step < 4 ? 3 : 4);
}

/**
 * Weights are rounded to 0.1 kg: the first kind at step 1 has 0.6 × 1.6 = 0.96, which becomes 1.
 */
const ordinary = kinds.flatMap((kind, k) =>
  QUALITIES.map((quality, step) => ({
    row: {
      id: fishId(k + 1, step),
      type: k + 1,
      quality,
      minAttrs: attributes(kind, step),
      minKg: Math.round(kind.kg * HEAVIER[step] * 10) / 10,
      icon: `fish_${fishId(k + 1, step)}_png`,
    } satisfies FishRow,
    called: kind.names[step],
  })),
);

/** Unusual fish with a skill. One lives in each scene. */
const odd: readonly (readonly [called: string, kind: number])[] = [
  ['双尾金鲤', 2],
  ['独角银鲫', 1],
  ['七彩琉璃虾', 5],
  ['月纹玉龟', 9],
  ['生翼飞梭', 4],
];
/**
 * Continues after 5260, the last ordinary fish, so scenes 1 to 5 give 5261 to 5265.
 */
export const oddId = (scene: number): number => 5260 + scene;
/**
 * These have quality 6 but the attributes of step 4, which belongs to quality 7: four attributes
 * at factor 7 instead of three at 4.6. They weigh six times the normal weight, so the first one
 * has 1.5 × 6 = 9 kg.
 */
const unusual = odd.map(([called, kind], i) => ({
  row: {
    id: oddId(i + 1),
    type: kind,
    quality: 6,
    isUnusual: 1,
    minAttrs: attributes(kinds[kind - 1], 4),
    minKg: Math.round(kinds[kind - 1].kg * 60) / 10,
    icon: `fish_${oddId(i + 1)}_png`,
  } satisfies FishRow,
  called,
}));

/** Relics. Each scene contains two of the first six. */
export const relics = (
  [
    [101, 5401, '旧靴', 2, 0.8, '不知谁落在水里的靴子，里面住过小虾'],
    [102, 5402, '青瓷瓶', 3, 1.4, '瓶口缺了一角，仍有人愿意收'],
    [103, 5403, '铜镜', 4, 1.1, '照得见水下的月亮'],
    [106, 5404, '铜钱串', 3, 0.5, '一串生了绿锈的铜钱'],
    [107, 5405, '水沉木', 4, 4, '在水底躺了百年的木头，香气犹在'],
    [108, 5406, '鎏金匣', 6, 2.2, '锁已经锈死了，匣子本身就值不少钱'],
  ] as const
).map(([type, id, called, quality, minKg, says]) => ({
  row: { id, type, quality, minAttrs: [], minKg, icon: `fish_${id}_png` } satisfies FishRow,
  called,
  says,
}));

/** Type of the fish kings, which are caught only in event scenes. */
const KING = 105;
/**
 * Same shape as the relics, with no attributes, so the tables can treat both lists together.
 */
const kings = KINGS.map(({ id, called, says, minKg }) => ({
  row: { id, type: KING, quality: 9, minAttrs: [], minKg, icon: `fish_${id}_png` } satisfies FishRow,
  called,
  says,
}));
/** Event scene → its fish king. */
const courts: Record<number, number | undefined> = {
  201: KINGS[0].id,
  301: KINGS[2].id,
  401: KINGS[1].id,
  501: KINGS[3].id,
};

const caught = [...ordinary, ...unusual];
/**
 * One phrase for each entry of `QUALITIES`, in the same order.
 */
const TASTE = ['清鲜', '细嫩', '肥美', '灵气充盈', '千金难求', '传说中的鱼'];
/**
 * The description is put together from the kind and the quality. A quality that is not in
 * `QUALITIES` would give index -1 and put "undefined" into the text. The cast only satisfies the
 * parameter type of `indexOf`.
 */
const ofFish = ({ row, called }: (typeof caught)[number]) => ({
  id: row.id,
  called,
  says: `${kinds[row.type - 1].called}类，${TASTE[QUALITIES.indexOf(row.quality as 2)]}`,
  icon: row.icon,
  quality: row.quality,
  type: FISH_ITEM,
  ifShow: 0,
});

/** Kinds of fish by scene. */
const home: readonly (readonly number[])[] = [
  [1, 2, 4, 5],
  [2, 3, 5, 6],
  [1, 4, 6, 7],
  [3, 7, 8, 9],
  [5, 8, 9, 10],
];
/** Relative probabilities of the qualities. Later scenes have better fish. */
const odds = (scene: number): Record<number, number> => ({
  2: 560 - 60 * scene,
  3: 300,
  4: 130 + 40 * scene,
  6: 36 + 12 * scene,
  7: 8 + 3 * scene,
  9: 1 + 0.5 * scene,
});

interface Water {
  id: number;
  called: string;
  cond: number;
  openDay: number;
}
/**
 * The ids must run from 1 without gaps, because `home`, `relics` and `oddId` are addressed through
 * them.
 */
const waters: readonly Water[] = [
  { id: 1, called: '莲叶塘', cond: 1, openDay: 1 },
  { id: 2, called: '芦花湾', cond: 5, openDay: 1 },
  { id: 3, called: '竹影溪', cond: 10, openDay: 2 },
  { id: 4, called: '映月湖', cond: 18, openDay: 3 },
  { id: 5, called: '云上仙池', cond: 27, openDay: 5 },
];
/** Event scenes. They contain all fish of the last two ordinary scenes. */
const events: readonly (readonly [id: number, called: string])[] = [
  [101, '漩涡渔场'],
  [201, '雪夜冰湖'],
  [301, '花汛溪口'],
  [401, '碧浪礁湾'],
  [501, '红叶秋潭'],
];

/**
 * Accepts ordinary scenes only, 1 to 5. Four kinds in six qualities and the unusual fish make 25
 * ids.
 */
const fishesOf = (scene: number): number[] => [
  ...home[scene - 1].flatMap((kind) => QUALITIES.map((_, step) => fishId(kind, step))),
  oddId(scene),
];
const pictures = (id: number) => ({
  picture: `fishing_scene_${id}`,
  banner: `fishing_banner_${id}_png`,
  miniBanner: `fishing_mini_${id}_png`,
});

/**
 * Ordinary scene n takes relics n and n + 1, so neighbouring scenes share one: scene 1 has 5401
 * and 5402, scene 2 has 5402 and 5403. Event scenes take the fish of scenes 1 and 3, the odds of
 * scene 3 and relics 5403 to 5405. Their king is listed twice ahead of the relics; scene 101 has
 * no king, so its array has length 0.
 */
const scenes: FishSceneRow[] = [
  ...waters.map(({ id, called, cond, openDay }) => ({
    id,
    name: words(called),
    cond,
    openDay,
    ...pictures(id),
    fishes: fishesOf(id),
    relics: [relics[id - 1].row.id, relics[id].row.id],
    odds: odds(id),
  })),
  ...events.map(([id, called]) => ({
    id,
    name: words(called),
    cond: 1,
    openDay: 1,
    isActivity: 1 as const,
    ...pictures(id),
    fishes: [1, 3].flatMap(fishesOf),
    relics: [...Array(courts[id] ? 2 : 0).fill(courts[id]), ...relics.slice(2, 5).map(({ row }) => row.id)],
    odds: odds(3),
  })),
];

/**
 * Skills are matched to unusual fish by position: the first entry of `fishSkills` goes to 5261.
 * Its order must therefore follow `odd`, or a fish gets another one's skill and icon.
 */
export const fishTables = {
  FishAttrsConfig: Object.fromEntries(fishSkills.map(({ id }, i) => [oddId(i + 1), { id }])),
  SkillConfig: byId(
    fishSkills.map(({ id, name, says, effectId }, i) => ({
      id,
      skillName: words(name),
      desc: words(says),
      icon: `fish_${oddId(i + 1)}`,
      effectId,
      actions: [id * 10],
      tagIcons: [],
      wordPic: `battle_skill_${id}`,
    })),
  ),
  ...items([
    ...caught.map(ofFish),
    ...[...relics, ...kings].map(({ row, called, says }) => ({
      id: row.id,
      called,
      says,
      icon: row.icon,
      quality: row.quality,
      type: RELIC_ITEM,
      ifShow: 0,
    })),
  ]),
  FishConfig: byId<FishRow>([...caught, ...relics, ...kings].map(({ row }) => row)),
  FishTypeConfig: byId<FishTypeRow>([
    ...kinds.map(({ called, main }, i) => ({
      id: i + 1,
      name: words(called),
      icon: `fish_${fishId(i + 1, 1)}_png`,
      blackIcon: `fish_shadow_${i + 1}_png`,
      attr: main,
    })),
    ...RELICS.map((id) => ({ id, name: words(id === KING ? '鱼王' : '奇物'), icon: '', blackIcon: '', attr: 0 })),
  ]),
  FishSceneConfig: byId(scenes),
};
