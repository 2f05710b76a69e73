/*
 * Builds the config tables of the miner game: the things in the sea, ten levels with their places
 * and shops, the items on sale and the help page. Each level is generated on load from its number
 * alone, through a random generator with a fixed seed, so the same code gives the same levels
 * everywhere. Sizes in the table of things also decide how close together field() may place them.
 */
import {
  type MinePlace,
  type MineRow,
  type MinerLevelRow,
  GoldenMinerPorpType as Prop,
  GoldenMinerMineItemType as Type,
} from '../../src/modes/goldenMiner/tables';
import { helpPages, joined, numbered, words } from '../kit';

// ---- items in the sea

const mine = (type: Type, width: number, height: number, worth: number, weight: number): MineRow => ({
  type,
  width,
  height,
  worth,
  weight,
});
/**
 * These ids key the rows below and are what the places in a level refer to.
 */
const MINES = {
  pebble: 1,
  rock: 2,
  boulder: 3,
  smallFish: 4,
  fish: 5,
  bigFish: 6,
  gem: 7,
  bone: 8,
  bomb: 9,
  runner: 10,
  carrier: 11,
  bag: 12,
} as const;
/**
 * Arguments after the type are width, height, worth and weight. The bag has worth 0 here, as its
 * contents come from param and from bagWorth of the level; each of its two weight columns adds up
 * to 100.
 */
const rows: Record<number, MineRow> = {
  [MINES.pebble]: mine(Type.stone, 56, 54, 11, 180),
  [MINES.rock]: mine(Type.stone, 84, 80, 20, 270),
  [MINES.boulder]: mine(Type.stone, 120, 112, 32, 330),
  [MINES.smallFish]: mine(Type.golden, 54, 54, 50, 90),
  [MINES.fish]: mine(Type.golden, 86, 86, 130, 200),
  [MINES.bigFish]: mine(Type.golden, 136, 136, 400, 310),
  [MINES.gem]: mine(Type.diamond, 42, 42, 500, 40),
  [MINES.bone]: mine(Type.bone, 70, 34, 6, 60),
  [MINES.bomb]: mine(Type.bomb, 70, 70, 1, 60),
  [MINES.runner]: mine(Type.mouse, 70, 26, 5, 20),
  [MINES.carrier]: mine(Type.mouseDiam, 90, 42, 510, 50),
  [MINES.bag]: {
    ...mine(Type.pack, 66, 66, 0, 150),
    param: [
      { id: 0, weight: 70, weight2: 60 },
      { id: Prop.bomb, weight: 20, weight2: 20 },
      { id: Prop.strong, weight: 10, weight2: 20 },
    ],
  },
};

/** Random numbers with a fixed seed, so that a level is always the same. */
function seeded(seed: number): () => number {
  // Must not be 0 or a multiple of the modulus, or each later number would be 0. Level 1 starts at
  // 10004.
  let state = seed * 9973 + 31;
  return () => {
    // The product stays below about 1.04e14, well within exact integers, so no rounding can
    // disturb the sequence.
    state = (state * 48271) % 2147483647;
    return state / 2147483647;
  };
}

/**
 * Bounds for the centres of things, not for their edges.
 */
const [LEFT, RIGHT, TOP, BOTTOM] = [60, 660, 250, 830];

/** Places items without overlaps. Heavy and valuable ones are deeper. */
function field(level: number): MinePlace[] {
  // Every attempt draws two numbers from this one sequence. Any change to the list, the sizes or
  // the draws therefore moves the things that follow.
  const random = seeded(level);
  const { pebble, rock, boulder, smallFish, fish, bigFish, gem, bone, bomb, runner, carrier, bag } = MINES;
  // Large things come early, while there is still room. Level 1 wants 15 things, and from level 7
  // on it is 26.
  const wanted: number[] = [
    bigFish,
    ...(level > 2 ? [gem, boulder] : []),
    ...(level > 4 ? [gem, bomb] : []),
    ...(level > 6 ? [bigFish, bomb] : []),
    ...(level > 1 ? [carrier, bag] : [bag]),
    ...(level > 3 ? [carrier, runner] : [runner]),
    ...[fish, fish, fish, rock, rock, smallFish, smallFish, smallFish, smallFish, pebble, pebble, bone],
    ...(level > 5 ? [rock, bone, bag] : []),
  ];
  const placed: MinePlace[] = [];
  for (const id of wanted) {
    const { width, height, type } = rows[id];
    const moves = type === Type.mouse || type === Type.mouseDiam;
    // With 0.5 the thing stays in the lower half: y runs from 540 to 830 instead of from 250.
    const depth = id === bigFish || id === gem || id === boulder ? 0.5 : 0;
    // After 60 failed attempts the thing is left out without notice, so a level may hold fewer
    // than wanted.
    for (let attempt = 0; attempt < 60; attempt++) {
      const x = Math.round(LEFT + random() * (RIGHT - LEFT));
      const y = Math.round(TOP + (depth + (1 - depth) * random()) * (BOTTOM - TOP));
      // It is enough to be apart on one axis, by half of both sizes plus 6. Two rocks of 84 by 80
      // need more than 90 across or more than 86 down.
      const isFree = placed.every((other) => {
        const size = rows[other.id];
        return (
          Math.abs(other.x - x) > (size.width + width) / 2 + 6 || Math.abs(other.y - y) > (size.height + height) / 2 + 6
        );
      });
      if (!isFree) continue;
      // Things that move keep only the height found and travel from x 80 to x 640.
      placed.push(moves ? { id, x: LEFT + 20, y, endX: RIGHT - 20, endY: y } : { id, x, y });
      break;
    }
  }
  return placed;
}

const LEVELS = 10;
/**
 * The target grows with the square of the number: 610 for level 1, 1370 for level 2, 21850 for
 * level 10.
 */
const level = (number: number): MinerLevelRow => ({
  mines: field(number),
  shop: [
    { id: Prop.bomb, weight: 100, cost: [40, 120] },
    { id: Prop.diamondWorth, weight: 60, cost: [250, 500] },
    { id: Prop.stoneWorth, weight: 60, cost: [60, 150] },
    { id: Prop.lucky, weight: 60, cost: [150, 400] },
    { id: Prop.strong, weight: 60, cost: [300, 700] },
    { id: 0, weight: 60, cost: [0, 0] },
  ],
  shopCount: 5,
  bagWorth: [
    { weight: 50, min: 10, max: 60 },
    { weight: 35, min: 60, max: 200 },
    { weight: 15, min: 300, max: 600 },
  ],
  score: Math.round(250 + 160 * number + 200 * number * number),
  time: 60,
});

/**
 * The icon has to be a key of items in art.ts: 'bomb' becomes hdmz_item_bomb_png.
 */
const item = (param: number, icon: string, called: string, says: string) => ({
  param,
  icon: `hdmz_item_${icon}_png`,
  name: words(called),
  desc: words(says),
});

/**
 * The shares in param are in ten-thousandths, so 2500 is the 25% of the text and 20000 its 200%.
 * The texts are written by hand; change both together.
 */
export const tables = joined(
  {
    GoldenMinerBaseConfig: { ropMaxLen: 860, mouseSpeed: 90, bombRange: 170, bombMaxCount: 5 },
    GoldenMinerMineConfig: rows,
    GoldenMinerLevelConfig: numbered(Array.from({ length: LEVELS }, (_, i) => level(i + 1))),
    GoldenMinerItemConfig: {
      [Prop.bomb]: item(0, 'bomb', '爆竹', '炸掉钩住的东西，钩子马上收回'),
      [Prop.diamondWorth]: item(2500, 'polish', '明珠粉', '每份让宝石的价值提高25%'),
      [Prop.stoneWorth]: item(20_000, 'book', '鉴石录', '每本让石头的价值提高两倍'),
      [Prop.lucky]: item(0, 'clover', '四叶草', '宝袋里的东西会更好，有一株就够了'),
      [Prop.strong]: item(2000, 'drink', '大力丸', '每颗让绳子的速度提高20%'),
    },
    AdvertisementConfig: { 1101: { count: 20 } },
  },
  helpPages({
    119: [
      '海底觅藏',
      '钩子会左右摆动，点一下屏幕就会放下钩子。',
      '越重的东西拉得越慢，用爆竹可以炸掉不想要的东西。',
      '海胆会炸掉周围的宝物，小心别碰到。',
      '时间用完前达到目标分数，就能进入下一关。积分也是小铺里的钱，花掉后要再赚回来。',
    ],
  }),
);
