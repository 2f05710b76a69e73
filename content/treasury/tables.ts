/*
 * Sets up a recurring event in which a key or jade opens a door to a weighted reward. The tiers
 * feed both the list of prizes on show and the table of chances, so the two cannot drift apart.
 * The key's item row, its source and the help page are joined in as well.
 */
import { helpPage, Item, items, stacks, words } from '../kit';
import { eachRound, fromLevel } from '../systems';
import { KING_KEY } from './offers';

/**
 * EVENT keys the rows of the event and of the key's source, while KIND is its activity type.
 */
const [EVENT, KIND] = [1601, 16];
const TO_EVENT = 901_601;
const ACTIVITY_WAY = -100;

/**
 * Pairs of item and count, which stacks() turns into reward rows.
 */
type Things = readonly (readonly [item: number, count: number])[];

/** The rewards behind the doors, the best first. */
const tiers: [weight: number, things: Things][] = [
  [
    100,
    [
      [Item.Jade, 3000],
      [Item.Silk, 40],
      [Item.KingFeather, 60],
    ],
  ],
  [
    900,
    [
      [Item.Jade, 500],
      [Item.Silk, 8],
      [Item.Dye, 60],
      [Item.KingFeather, 14],
    ],
  ],
  [
    3000,
    [
      [Item.Jade, 100],
      [Item.Silk, 2],
      [Item.KingFeather, 4],
      [Item.SkillBook, 3],
    ],
  ],
  [
    6000,
    [
      [Item.BoxKey, 20],
      [Item.Haste, 10],
      [Item.Gold, 5000],
      [Item.Feather, 15],
      [Item.Dye, 8],
    ],
  ],
];

/**
 * The weights add up to 10,000, so the best tier with 100 has 1%. The order of tiers matters: only
 * the first gets spec 1, and showRewards leaves out the fourth, which still has its row in
 * showRates.
 */
export const tables = {
  ActivityConfig: {
    [EVENT]: { id: EVENT, activityType: KIND, conditions: fromLevel(12), when: eachRound(55, 5) },
  },
  Activity16Config: {
    [EVENT]: {
      cost: { id: KING_KEY, count: 1 },
      diamondCost: { id: Item.Jade, count: 120 },
      count: 300,
      showRewards: tiers
        .slice(0, 3)
        .flatMap(([, things], tier) => stacks(things).map((one) => ({ ...one, spec: tier ? 0 : 1 }))),
      showRates: Object.fromEntries(
        tiers.map(([weight, things], i) => [i + 1, { weight, reward: stacks(things), spec: i ? 0 : 1 }]),
      ),
      extraRewards: {
        1: { weight: 400, maxNum: 10, count: 1 },
        2: { weight: 80, maxNum: 3, count: 5 },
        3: { weight: 10, maxNum: 1, count: 30 },
      },
      showShop: 1,
      finds: [{ id: KING_KEY, rate: 80 }],
    },
  },
  ...items([
    {
      id: KING_KEY,
      called: '王者秘钥',
      says: '打开王者宝库的石门。没用完的可以留到下次开库',
      icon: 'item_king_key',
      quality: 6,
      itemWay: [EVENT],
    },
  ]),
  ItemWayConfig: { [EVENT]: { name: words('王者宝库'), systemId: ACTIVITY_WAY, sceneId: TO_EVENT, value: KIND } },
  ...helpPage(62, '王者宝库', [
    '用王者秘钥打开任意一扇石门，就能带走门后的宝贝。三扇门的机会相同，可在奖池里查看。',
    '勾选“连开十次”，一次带走十份宝贝。秘钥不够时可以用灵玉代替。',
    '开门时还可能额外得到秘钥，每种都有次数上限。',
    '宝库余珍是本次还能开门的次数，取完为止。',
    '秘钥来自商城的限购页，活动期间宝箱里偶尔也有。没用完的会保留。',
  ]),
};
