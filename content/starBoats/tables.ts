/*
 * Builds the rows of an event in which players send off paper boats and receive rewards drawn by
 * weight. Rewards are written as short pairs of id and count, and the exported object turns them
 * into rows through the shared helpers. One event id ties together the activity, its draw settings
 * and its score steps. The help text repeats numbers from those rows, so the two have to change
 * together.
 */
import { eventWay, helpPage, Item, items, numbered, stacks, type Thing, words } from '../kit';
import { eachRound, fromLevel } from '../systems';
import { kinds } from '../valhalla/kinds';
import { CANDLE, LANTERN, OPENS, PACT, SAND, SEAL } from '../valhalla/tables';

const [EVENT, KIND] = [2201, 22];
const BOAT = 91;

/**
 * A kind without a special mark counts as not special. So heroes(7) leaves the special ones out of
 * the drawn rank, and heroes(7, true) lists them for the player's own choice.
 */
const heroes = (quality: number, isSpecial = false): Thing[] =>
  kinds.filter((kind) => kind.quality === quality && !!kind.special === isSpecial).map(({ id }) => [id, 1]);

/** The probability of each rank in 1/10000, and its rewards. The first rank brings the hero chosen by the player. */
const ranks: [called: string, weight: number, things: Thing[]][] = [
  ['心之所向', 100, []],
  ['至尊英灵', 250, heroes(7)],
  [
    '归舟信物',
    150,
    [
      [SEAL, 1],
      [PACT, 5],
      [LANTERN, 2],
    ],
  ],
  ['神话英灵', 2000, heroes(6)],
  ['传说英灵', 4500, heroes(5)],
  [
    '星河馈赠',
    3000,
    [
      [Item.PureSoulCrystal, 4],
      [Item.BrightSoulCrystal, 15],
      [SAND, 1],
    ],
  ],
];

/** Additional rewards for a number of boats. */
const once: [score: number, thing: Thing][] = [
  [5, [BOAT, 1]],
  [10, [CANDLE, 3]],
  [20, [BOAT, 2]],
  [35, [LANTERN, 2]],
  [50, [PACT, 10]],
  [70, [BOAT, 5]],
  [90, [Item.PureSoulCrystal, 40]],
  [120, [SEAL, 3]],
];
/**
 * Steps for the rounds after the first list. The last score, 100, is also the length of a round
 * given in the text about star lamps.
 */
const again: [score: number, thing: Thing][] = [
  [30, [BOAT, 2]],
  [60, [PACT, 8]],
  [100, [SEAL, 1]],
];
const steps = (rows: typeof once) => numbered(rows.map(([score, thing]) => ({ score, rewards: stacks([thing]) })));

/**
 * The 80 in sure is the limit that the help text promises for the chosen hero. The rank weights
 * add up to 10000, so raising one means lowering another.
 */
export const tables = {
  ActivityConfig: {
    [EVENT]: { id: EVENT, activityType: KIND, conditions: fromLevel(OPENS), when: eachRound(36, 7) },
  },
  Activity22Config: {
    [EVENT]: {
      id: EVENT,
      frees: [1, 0],
      cost: stacks([
        [BOAT, 1],
        [BOAT, 10],
      ]),
      rewards: [100, 1000].map((count) => ({ cost: { id: Item.Jade, count } })),
      selectRewards: stacks(heroes(7, true)),
      showItem: stacks([
        [SEAL, 1],
        [PACT, 5],
        [LANTERN, 2],
        [Item.PureSoulCrystal, 4],
      ]),
      ranks: ranks.map(([called, weight, things]) => ({ name: words(called), weight, rewards: stacks(things) })),
      sure: 80,
      finds: [{ id: BOAT, rate: 60 }],
    },
  },
  ActivityScoreConfig: { [EVENT]: { 1: steps(once), 2: steps(again) } },
  ...items([
    {
      id: BOAT,
      called: '星河纸舟',
      says: '放进星河，英灵会循着灯光乘舟而来。这次没用完的，下次星河亮起时仍可使用',
      icon: 'item_star_boat',
      quality: 6,
      itemWay: [EVENT],
    },
  ]),
  ...eventWay(KIND, EVENT, '星河归舟'),
  ...helpPage(55, '星河归舟', [
    '每放一只纸舟，星河会送来一位英灵或一份馈赠，几率见“概率”。',
    '先选定一位心之所向。80只之内，他必定会来。改选不会重新计数，下次活动才重新计数。',
    '第一只纸舟免费。纸舟可以在宝箱里找到，没有纸舟时也可以用灵玉。',
    '放舟的次数会点亮星灯，每盏灯都有一份礼物；点完之后，星灯会一轮一轮再次亮起。',
    '活动结束后纸舟会保留，没领取的星灯礼物会由邮件寄出。',
  ]),
};
