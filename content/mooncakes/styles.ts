/*
 * Defines the products of the two festivals and turns them into rows with recipe, hint, range and
 * rewards. Recipes are stored as amounts by position, so both festivals share them and differ in
 * filling ids, rare ingredient and names. Ids run through the plain, special and large lists in
 * that order, and everything indexed by Kind follows the same order. stylesOf builds the rows and
 * dayOf picks the ids of one day.
 */
import { type Formula, Sign, type StyleRow } from '../../src/activity/mooncakes/rules';
import type { Stack } from '../../src/ui/rows';
import { Item } from '../kit';

/** Common products, special ones with a rare ingredient, and the large one of each day. */
enum Kind {
  /**
   * The values serve as indexes into firstIds, QUALITY, SPREAD and the list in rewardsOf, so their
   * order is fixed.
   */
  Plain,
  Special,
  Large,
}

/** The amount of each of the four ingredients. */
type Amounts = readonly [number, number, number, number];

/**
 * Needs one name per row in both festivals. Adding a row moves the ids of all special and large
 * products and changes the rotation in dayOf.
 */
const plain: Amounts[] = [
  [2, 1, 0, 0],
  [0, 2, 1, 0],
  [0, 0, 1, 2],
  [1, 0, 0, 2],
  [1, 2, 0, 1],
  [0, 3, 0, 1],
  [3, 0, 2, 0],
  [0, 1, 2, 1],
  [3, 0, 1, 0],
  [0, 2, 0, 3],
  [2, 1, 1, 0],
  [0, 0, 3, 1],
  [1, 1, 0, 2],
  [1, 0, 2, 1],
];
/**
 * One row per day, as in large, because dayOf takes the row of the day without wrapping.
 */
const special: Amounts[] = [
  [3, 2, 1, 0],
  [0, 3, 1, 2],
  [2, 0, 3, 1],
  [1, 4, 0, 2],
  [0, 1, 2, 4],
  [2, 2, 0, 3],
  [4, 1, 2, 0],
];
const large: Amounts[] = [
  [3, 2, 1, 1],
  [1, 3, 1, 2],
  [2, 1, 4, 1],
  [2, 2, 3, 1],
  [1, 2, 2, 4],
  [4, 1, 3, 1],
  [3, 3, 2, 1],
];

export interface Festival {
  skin: 1 | 2;
  /** The names of common, special and large products. */
  names: readonly [string[], string[], string[]];
  fillings: readonly [number, number, number, number];
  /** An ingredient that only special products contain. */
  rare: number;
}

const words = (line: string): string[] => line.split(' ');

export const autumn: Festival = {
  skin: 1,
  names: [
    words('采莲曲 红豆吟 松间照 桂影斜 小团圆 秋水明 山月近 听晚蝉 白玉盘 归雁来 稻花香 竹风轻 灯下客 望江楼'),
    words('桂花载酒 蟾宫折桂 玉兔捣药 银汉迢迢 橙黄橘绿 云中锦书 金风玉露'),
    words('花好月圆 嫦娥奔月 吴刚伐桂 海上明月 千里婵娟 万家灯火 七星伴月'),
  ],
  fillings: [401, 402, 403, 404],
  rare: 405,
};
export const winter: Festival = {
  skin: 2,
  names: [
    words('初雪圆 梅间雪 灯芯暖 小元宵 舞龙灯 踏歌行 春泥暖 燕归檐 柳梢头 花市晚 鱼龙戏 玉漏迟 星桥渡 画堂春'),
    words('火树银花 灯火阑珊 雪夜温酒 踏雪寻梅 东风解冻 瑞脑香浓 月上柳梢'),
    words('团团圆圆 上元灯会 一元复始 春满人间 鱼跃龙门 四海同春 天官赐福'),
  ],
  fillings: [427, 428, 429, 430],
  rare: 431,
};

export const DAYS = 7;
/**
 * Leaves out 4, which is LARGE_SHAPE, so a large product keeps a shape of its own.
 */
const SHAPES = [1, 2, 3, 5, 6];
const LARGE_SHAPE = 4;
const PLAIN_A_DAY = 5;
const NEW_A_DAY = 2;

/** The allowed difference between the guessed and the correct total. */
const SPREAD = [1, 1, 2];
const QUALITY = [3, 5, 6];

const one = (id: number, count: number): Stack[] => [{ id, count }];
const plainRewards = [
  one(Item.BoxKey, 4),
  one(Item.Gold, 600),
  one(Item.Feather, 3),
  one(Item.Haste, 1),
  one(Item.SpiritDew, 3),
];
const specialRewards = [one(Item.WingScroll, 1), one(Item.KingFeather, 1), one(Item.SpiritCrystal, 1)];
const rewardsOf = (kind: Kind, i: number): Pick<StyleRow, 'reward' | 'firstReward'> =>
  [
    { reward: plainRewards[i % plainRewards.length], firstReward: one(Item.Jade, 10) },
    {
      reward: specialRewards[i % specialRewards.length],
      firstReward: [...one(Item.Jade, 30), ...one(Item.BoxKey, 15)],
    },
    {
      reward: [...one(Item.BoxKey, 10), ...one(Item.Gold, 1500)],
      firstReward: [...one(Item.Jade, 60), ...one(Item.Silk, 1)],
    },
  ][kind];

/** The ingredients in the order of their amounts, with the comparison signs between them. */
function hintOf(formula: Formula): StyleRow['symbols'] {
  // Integer keys come out in ascending order and the sort is stable, so fillings with equal
  // amounts stay ordered by id.
  const fillings = Object.keys(formula).map(Number);
  const sorted = fillings.sort((a, b) => formula[b] - formula[a]);
  return sorted.map((id, i) => {
    const before = formula[sorted[i - 1]];
    // The sign compares an entry with the one before it. For amounts 1, 2, 0, 1 in autumn the
    // result is 402 with None, 401 with More and 404 with Equal.
    return { id, sy: i === 0 ? Sign.None : before === formula[id] ? Sign.Equal : Sign.More };
  });
}

/**
 * With 14 plain and 7 special recipes these are 1, 15 and 22.
 */
export const firstIds = [1, 1 + plain.length, 1 + plain.length + special.length];

export const stylesOf = ({ fillings, rare }: Festival, nameOf: (id: number) => number): StyleRow[] =>
  [plain, special, large].flatMap((amounts, kind: Kind) =>
    amounts.map((each, i): StyleRow => {
      // Fillings with amount 0 are left out, since hintOf and the lower end of the range count the
      // keys. In autumn 2, 1, 0, 0 becomes 401: 2 and 402: 1, with total 3 and range 2 to 4.
      const consume = Object.fromEntries(fillings.flatMap((id, k) => (each[k] ? [[id, each[k]]] : [])));
      const total = each.reduce((sum, count) => sum + count, 0);
      const styleId = firstIds[kind] + i;
      return {
        styleId,
        name: nameOf(styleId),
        quality: QUALITY[kind],
        shape: kind === Kind.Large ? LARGE_SHAPE : SHAPES[i % SHAPES.length],
        consume,
        range: [Math.max(Object.keys(consume).length, total - SPREAD[kind]), total + SPREAD[kind]],
        symbols: hintOf(consume),
        exConsume: kind === Kind.Special ? one(rare, 1) : [],
        ...rewardsOf(kind, i),
      };
    }),
  );

/** The products of a day: two new common ones, a special one and a large one. */
export const dayOf = (day: number): { styleId: number[] } => {
  // Days count from 1. Each day moves on by two recipes and shows five, so three repeat from the
  // day before, and the remainder wraps at the end: day 7 takes positions 12, 13, 0, 1 and 2. A
  // day 8 would push the special id to 22, into the large ones.
  const common = Array.from({ length: PLAIN_A_DAY }, (_, i) => (NEW_A_DAY * (day - 1) + i) % plain.length);
  return {
    styleId: [
      ...common.map((i) => firstIds[Kind.Plain] + i),
      ...[Kind.Special, Kind.Large].map((kind) => firstIds[kind] + day - 1),
    ],
  };
};
