/*
 * Builds the config tables of event 3501: its time, alchemist bonuses, pack rewards, shop and
 * score steps, plus one item. The sale rows come from `soldBy(offers)` and are joined to `packs`
 * by position alone, so both lists must keep the same length and order. The same rows also fill
 * the shop table without the rewards.
 */
import { FRAGRANCE, type HerbPack } from '../../src/activity/herbs/rules';
import { BASKET, herbThings } from '../alchemy/formulas';
import { Item, items, numbered, stacks, type Thing } from '../kit';
import { soldBy } from '../shop/goods';
import { eachRound, fromLevel } from '../systems';
import { offers } from './offers';

const [EVENT, KIND] = [3501, 35];
/**
 * Takes the first two entries of `herbThings`, so reordering that list changes what the packs
 * give.
 */
const [GRASS, ROOT] = herbThings.map(({ id }) => id);

/** The points and contents of each pack. */
const packs: [points: number, ...Thing[]][] = [
  [5, [GRASS, 5], [Item.BoxKey, 10]],
  [30, [BASKET, 6], [Item.Jade, 60]],
  [90, [BASKET, 18], [Item.Jade, 180], [Item.Cinnabar, 10]],
  [150, [BASKET, 30], [Item.Jade, 300], [ROOT, 20]],
  [340, [BASKET, 70], [Item.Jade, 700], [ROOT, 50], [Item.Silk, 4]],
];

/** The bonus in 1/10000 for each stage, starting at an alchemist level. */
const bonuses: [level: number, rate: number][] = [
  [1, 0],
  [4, 1000],
  [7, 2000],
  [10, 3000],
];

/**
 * Goes under key 1 of the event's score table, and `again` under key 2.
 */
const once: [score: number, thing: Thing][] = [
  [20, [Item.BoxKey, 40]],
  [60, [BASKET, 5]],
  [120, [Item.Jade, 100]],
  [240, [Item.Cinnabar, 20]],
  [400, [Item.Silk, 4]],
];
const again: [score: number, thing: Thing][] = [
  [150, [BASKET, 10]],
  [300, [Item.Jade, 150]],
  [450, [Item.Silk, 2]],
];
/**
 * `stacks` takes a list, hence the single thing is wrapped in one.
 */
const steps = (rows: typeof once) => numbered(rows.map(([score, thing]) => ({ score, rewards: stacks([thing]) })));

export const tables = {
  ActivityConfig: {
    [EVENT]: { id: EVENT, activityType: KIND, conditions: fromLevel(23), when: eachRound(31, 14) },
  },
  Activity35Config: Object.fromEntries(bonuses.map(([id, addRate]) => [id, { id, addRate }])),
  Activity35RewardConfig: {
    [EVENT]: Object.fromEntries(
      Object.entries(soldBy(offers)).map(([id, row], i): [string, HerbPack] => {
        // The first number of a pack is its points, the rest its things: the 18 yuan pack is
        // third, so it gets 90 points, 18 baskets, 180 Jade and 10 Cinnabar. An offer with no
        // entry in `packs` would throw here.
        const [extraRewards, ...things] = packs[i];
        return [id, { ...row, extraRewards, reward: stacks(things) }];
      }),
    ),
  },
  ActivityShopConfig: { [EVENT]: soldBy(offers) },
  ActivityScoreConfig: { [EVENT]: { 1: steps(once), 2: steps(again) } },
  ...items([
    {
      id: FRAGRANCE,
      called: '药香',
      says: '尝百草时随礼包获得，攒得越多奖励越好',
      icon: 'item_fragrance',
      quality: 6,
      ifShow: 0,
    },
  ]),
};
