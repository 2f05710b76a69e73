/*
 * Turns the pack offers into the tables of four activities: their conditions and times, their
 * goods, and the extra rules of the shops with free packs and with luck. The activity id ties the
 * tables together, as each of them uses it as its outer key. Contents and luck of the lucky packs
 * are defined here and joined to their offers by position.
 */
import { helpPage, Item, items } from '../kit';
import { type Offer, soldBy } from '../shop/goods';
import { eachRound, fromLevel } from '../systems';
import { luckyOffers, marketOffers, selectionOffers, welfareOffers } from './offers';

/**
 * The digits before the final 01 equal the activityType of each entry in ActivityConfig.
 */
const [MARKET, WELFARE, LUCKY, SELECTION] = [1801, 1901, 3101, 4201];
const LUCK = 116;

/**
 * Joins row i with the shop row of offer i, and the fields of the row win. Having more rows than
 * offers throws on import; having fewer leaves the remaining offers out.
 */
const byId = (offers: readonly Offer[], rows: object[]) =>
  Object.fromEntries(rows.map((row, i) => [offers[i].id, { ...soldBy([offers[i]])[offers[i].id], ...row }]));

/**
 * In the order of luckyOffers. The luck of a paid pack equals its price in yuan, 6, 18, 30 and 68,
 * and the free pack gives 1. Nothing checks this, so change a price in both places.
 */
const lucky: [luck: number, gives: Record<number, number>][] = [
  [1, { [Item.BoxKey]: 10, [Item.Gold]: 1000 }],
  [6, { [Item.Jade]: 80, [Item.BoxKey]: 40 }],
  [18, { [Item.Jade]: 240, [Item.KingFeather]: 4 }],
  [30, { [Item.Jade]: 400, [Item.Dye]: 20 }],
  [68, { [Item.Jade]: 900, [Item.Silk]: 6, [Item.WingScroll]: 6, [Item.BoxKey]: 200 }],
];

/** For each level: the chance in 1/10000 that a pack is doubled, and the required score. */
const levels: [chance: number, score: number][] = [
  [500, 0],
  [800, 6],
  [1200, 18],
  [1600, 30],
  [2000, 60],
  [2500, 90],
  [3000, 120],
  [4000, 180],
];

/**
 * Levels of luck count from 1, and their chance is stored under the name rewards: level 1 has 500,
 * or 5%. In the gift table, rewards is the list of contents instead; object keys are strings, so
 * the item ids are turned back into numbers there.
 */
export const tables = {
  ActivityConfig: {
    [MARKET]: { id: MARKET, activityType: 18, conditions: fromLevel(7), when: eachRound(60, 3) },
    [WELFARE]: { id: WELFARE, activityType: 19, conditions: fromLevel(7), when: { from: 1, days: 7, pause: 7 } },
    [LUCKY]: { id: LUCKY, activityType: 31, conditions: fromLevel(9), when: eachRound(20, 5) },
    [SELECTION]: { id: SELECTION, activityType: 42, conditions: fromLevel(9), when: eachRound(46, 4) },
  },
  ActivityShopConfig: {
    [MARKET]: soldBy(marketOffers),
    [WELFARE]: soldBy(welfareOffers),
    [LUCKY]: soldBy(luckyOffers),
    [SELECTION]: soldBy(selectionOffers),
  },
  /** The number of opened boxes that makes a pack free: those for one and three yuan. */
  Activity19Config: { [WELFARE]: { [welfareOffers[1].id]: { count: 60 }, [welfareOffers[2].id]: { count: 300 } } },
  Activity31Config: {
    [LUCKY]: Object.fromEntries(levels.map(([rewards, score], i) => [i + 1, { rewards, score }])),
  },
  Activity31GiftConfig: {
    [LUCKY]: byId(
      luckyOffers,
      lucky.map(([score, gives]) => ({
        score,
        rewards: Object.entries(gives).map(([id, count]) => ({ id: Number(id), count })),
      })),
    ),
  },
  ...items([
    {
      id: LUCK,
      called: '会心值',
      says: '购买会心礼包时获得，积满后会心等级提升',
      icon: 'item_luck',
      quality: 6,
      ifShow: 0,
    },
  ]),
  ...helpPage(66, '会心礼包说明', [
    '购买礼包可获得会心值，积满后会心等级提升。',
    '会心等级越高，购买时双倍获得的机会越大；双倍时会心值也翻倍。',
    '免费礼包同样有机会双倍。',
    '会心等级仅在本期活动内有效。',
  ]),
};
