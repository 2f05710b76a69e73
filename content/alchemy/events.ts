/*
 * Builds the tables of the two alchemy events, which tables.ts merges with those of alchemy
 * itself. Recipes, chests and score rewards name pills by their Chinese name and quality, and
 * pillOf turns these into item ids while the module loads. The short lists at the top hold the
 * numbers to adjust, and eventTables spreads them over the rows of each activity.
 */
import { eventWay, Item, numbered, stacks, words } from '../kit';
import { eachRound, fromLevel } from '../systems';
import { BASKET, formulaList, herbThings, pillId, turns } from './formulas';

// Two events with the cauldron: one allows brewing pills of the best quality, the other gives embers that open chests.

export const [FESTIVAL, CHESTS] = [3401, 3701];
/**
 * The level for both events. OPENS in offers.ts has the same value for alchemy itself, so the two
 * should change together, or the events would no longer open along with the cauldron.
 */
const OPENS = 23;
/**
 * The item row for this id is in tables.ts and names TO_EMBERS as the way to get it.
 */
export const EMBER = 154;
/** Source of embers: the event that gives them. */
export const TO_EMBERS = 903_701;
/**
 * Takes the first entry of herbThings, so the cheapest herb has to stay at the front of that list.
 */
const [GRASS] = herbThings.map(({ id }) => id);

/**
 * The name must match called in formulaList exactly. After a renaming there, the lookup finds
 * nothing and loading this module fails as soon as the result is used.
 */
const formulaCalled = (name: string) => formulaList.find(({ called }) => called === name)!;
/**
 * For 聚灵丹, first in the list, quality 7 gives 4_000_000 + 10_000 + 100 + 7 = 4_010_107. The
 * quality has to be one that the formula can yield; an elixir has just one.
 */
const pillOf = (name: string, quality: number): number => pillId(formulaCalled(name), quality);

/** Recipes that always produce the best quality: name, ingredients, chance of success and limit per event. */
const rarities: [name: string, herbs: [number, number][], succeed: number, cap: number][] = [
  ['聚灵丹', [[GRASS, 12]], 7500, 20],
  [
    '清神丹',
    [
      [GRASS, 10],
      [Item.Cinnabar, 4],
    ],
    7000,
    10,
  ],
  [
    '叩关丹',
    [
      [GRASS, 16],
      [Item.Cinnabar, 8],
    ],
    6000,
    6,
  ],
];
/**
 * The highest quality in turns. The chest goods and the score rewards write 7 directly, so they
 * have to be changed along with it.
 */
const BEST = 7;

/** The contents of the chests: name, item, count and probability in 1/10000. */
export const chestGoods: [name: string, id: number, count: number, rate: number][] = [
  ['九转聚灵丹', pillOf('聚灵丹', 7), 1, 300],
  ['九转叩关丹', pillOf('叩关丹', 7), 1, 200],
  ['灵玉', Item.Jade, 50, 1500],
  ['采药篓', BASKET, 1, 2000],
  ['钥匙', Item.BoxKey, 10, 2500],
  ['铜钱', Item.Gold, 2000, 3500],
];

/**
 * The score to reach and the stack that it brings, in rising order. Both score lists of the chests
 * are made from these.
 */
const marks = [
  [100, [Item.Jade, 50]],
  [200, [BASKET, 5]],
  [400, [Item.BoxKey, 60]],
  [600, [pillOf('聚灵丹', 7), 2]],
  [1000, [Item.Jade, 300]],
] as const;

/**
 * A festival recipe has a single quality with the full weight of 10_000, so a successful attempt
 * can only yield the best pill. The chest recipe takes its weights from turns instead, like the
 * ordinary formula. The rates of chestGoods add up to 10_000 and should keep doing so when a row
 * changes.
 */
export const eventTables = {
  ...eventWay(37, TO_EMBERS, '炉火丹心'),
  ActivityConfig: {
    [FESTIVAL]: {
      id: FESTIVAL,
      activityType: 34,
      conditions: fromLevel(OPENS),
      when: eachRound(64, 7),
    },
    [CHESTS]: {
      id: CHESTS,
      activityType: 37,
      conditions: fromLevel(OPENS),
      when: eachRound(19, 7),
    },
  },
  Activity34Config: {
    [FESTIVAL]: Object.fromEntries(rarities.map(([name, , , count]) => [pillOf(name, BEST), { count }])),
  },
  Activity34RewardConfig: {
    [FESTIVAL]: numbered(
      rarities.map(([name, herbs, succeed]) => ({
        id: formulaCalled(name).id,
        consumes: stacks(herbs),
        qualityWeights: { [BEST]: { id: pillOf(name, BEST), weight: 10_000 } },
        succeed,
      })),
    ),
  },
  Activity34BaseConfig: {
    [FESTIVAL]: {
      dropRate: 1500,
      dropItems: [
        { id: BASKET, maxNum: 20 },
        { id: Item.Jade, maxNum: 30 },
      ],
      show: stacks(rarities.map(([name]) => [pillOf(name, BEST), 1])),
    },
  },
  Activity37BaseConfig: {
    [CHESTS]: {
      costs: stacks([
        [EMBER, 10],
        [EMBER, 100],
      ]),
      dropTitle: { id: EMBER, count: 3 },
      returnRate: 1000,
      dropRate: 1500,
      dropItem1MaxNum: { [BASKET]: 20 },
      dropItem2: [{ id: pillOf('叩关丹', BEST), maxNum: 3 }],
      curiosShow: stacks([
        [pillOf('聚灵丹', 7), 1],
        [pillOf('叩关丹', 7), 1],
        [Item.Jade, 50],
        [BASKET, 1],
      ]),
      show: stacks([
        [pillOf('聚灵丹', 7), 1],
        [pillOf('叩关丹', 7), 1],
        [Item.Jade, 50],
      ]),
      showRate: CHESTS,
    },
  },
  Activity37RewardConfig: {
    [CHESTS]: {
      consumes: stacks([
        [GRASS, 3],
        [Item.Cinnabar, 1],
      ]),
      qualityWeights: Object.fromEntries(
        turns.map(([quality, , weight]) => [quality, { id: pillOf('聚灵丹', quality), weight }]),
      ),
      succeed: 8000,
    },
  },
  Activity37ShowConfig: {
    [CHESTS]: numbered(
      chestGoods.map(([name, id, count, rate], i) => ({
        name: words(name),
        rate,
        order: i,
        rewards: [{ id, count }],
      })),
    ),
  },
  ActivityScoreConfig: {
    [CHESTS]: {
      1: numbered(marks.map(([score, reward]) => ({ score, rewards: stacks([reward]) }))),
      2: numbered(marks.map(([score, reward]) => ({ score, rewards: stacks([reward]) }))),
    },
  },
};
