/*
 * Joins the rows of the pagoda event, which has two versions under separate event ids. The floors
 * in layers feed two tables: layerRows holds the rewards by key, and itemCount holds the limits
 * under the same keys. Both versions share floors, cost, chances and offers, and differ in skin
 * and schedule. The items, ways, title and score rewards are then merged in.
 */
import type { LayerRow } from '../../src/activity/pagoda/rows';
import {
  eachRound,
  eventPacks,
  eventWay,
  fromLevel,
  Item,
  items,
  joined,
  numbered,
  scoreRewards,
  soldBy,
  title,
} from '../kit';
import { FALLS, RISES } from './texts';

const KIND = 23;
/** The day and night versions of the event, which alternate. */
const [DAY, NIGHT] = [2301, 2302];
/**
 * The way to the gifts is registered under this id, and the itemWay of the lot refers to it, so
 * both must use the same number.
 */
const TO_GIFTS = 2303;
/** Opens a box of the pagoda. */
const LOT = 105;
const TITLE = 10_157;

export const offers = eventPacks(11_023_001, LOT, {
  free: ['今日塔签', 1],
  forJade: ['一把塔签', 5, 180, 2],
  paid: [
    ['登塔行囊', 6, { [LOT]: 8, [Item.Jade]: 60 }, 3],
    ['登塔锦盒', 30, { [LOT]: 42, [Item.Jade]: 300, [Item.BoxKey]: 60 }, 3],
    ['凌云宝箱', 98, { [LOT]: 145, [Item.Jade]: 980, [Item.Haste]: 40, [Item.Silk]: 10 }, 2],
  ],
});

/** The rewards of each floor: item, count, probability and, for some, a limit. */
const layers: (readonly [item: number, count: number, weight: number, limit?: number])[][] = [
  [
    [Item.Gold, 800, 30],
    [Item.BoxKey, 3, 25],
    [Item.Haste, 2, 20],
    [Item.Feather, 1, 15],
    [Item.Jade, 15, 10],
  ],
  [
    [Item.Gold, 1500, 28],
    [Item.BoxKey, 6, 25],
    [Item.Haste, 4, 20],
    [Item.Dye, 2, 15],
    [Item.Jade, 30, 12],
  ],
  [
    [Item.BoxKey, 12, 30],
    [Item.Dye, 4, 22],
    [Item.KingFeather, 1, 20],
    [Item.SkillBook, 1, 16],
    [Item.Jade, 60, 12],
  ],
  [
    [Item.KingFeather, 2, 28],
    [Item.SpiritCrystal, 8, 24],
    [Item.Silk, 1, 20],
    [Item.Jade, 120, 18],
    [LOT, 5, 10, 5],
  ],
  [
    [Item.Silk, 4, 34],
    [Item.Jade, 300, 30],
    [Item.SpiritCrystal, 30, 20],
    [LOT, 12, 11, 3],
    [TITLE, 1, 5, 1],
  ],
];
/** The key of a reward. It is unique across all floors. */
const keyOf = (layer: number, place: number): number => 100 * (layer + 1) + place + 1;
/**
 * The weights of each floor add up to 100, so they can be read as percent. Keep that sum when a
 * reward is added or changed.
 */
const layerRows = numbered(
  layers.map((things, layer): LayerRow => {
    // The limit is left out here and goes to itemCount under the same key. The first reward of the
    // first floor gets key 101.
    const rewards = things.map(([id, count, weight], i) => [keyOf(layer, i), { id, count, weight }]);
    return { index: layer + 1, rewards: Object.fromEntries(rewards) };
  }),
);
/**
 * Rewards without a limit give an empty list, which flatMap drops. What remains is 405: 5 and 504:
 * 3 for the lots and 505: 1 for the title. Moving a reward within its floor changes its key in
 * both tables.
 */
const itemCount = Object.fromEntries(
  layers.flatMap((things, layer) => things.flatMap(([, , , limit], i) => (limit ? [[keyOf(layer, i), limit]] : []))),
);

/**
 * Calls row once for each version. A callback that ignores the id, as for layerRows, puts the same
 * object under both keys.
 */
const both = <Row>(row: (id: number) => Row) => ({ [DAY]: row(DAY), [NIGHT]: row(NIGHT) });
const scores = (event: number) =>
  scoreRewards(
    event,
    [
      [5, [Item.BoxKey, 20]],
      [10, [LOT, 1]],
      [20, [Item.Jade, 80]],
      [35, [LOT, 3]],
      [50, [Item.KingFeather, 3]],
      [70, [Item.Jade, 200]],
      [90, [LOT, 5]],
      [120, [Item.Silk, 6]],
    ],
    [
      [30, [Item.BoxKey, 40]],
      [60, [LOT, 3]],
      [90, [Item.Jade, 150]],
      [120, [Item.Silk, 3]],
    ],
  );

export const tables = joined(
  items([
    {
      id: LOT,
      called: '登塔签',
      says: '在玲珑宝塔开启一只宝箱。没用完的可以留到下次',
      icon: 'item_pagoda_lot',
      quality: 5,
      itemWay: [DAY, TO_GIFTS],
    },
  ]),
  eventWay(KIND, DAY, '玲珑宝塔'),
  eventWay(KIND, TO_GIFTS, '登塔礼包'),
  title({
    id: TITLE,
    called: '独登绝顶',
    says: '只藏在玲珑宝塔的顶层',
    picture: 'title_pagoda',
    icon: 'item_pagoda_title',
    attrs: { 1: 600, 2: 70 },
  }),
  scores(DAY),
  scores(NIGHT),
  {
    ActivityConfig: both((id) => ({
      id,
      activityType: KIND,
      conditions: fromLevel(9),
      when: eachRound(id === DAY ? 55 : 66, 5),
    })),
    Activity23Config: both(() => layerRows),
    Activity23TypeConfig: both((id) => ({
      skin: id === DAY ? 1 : 2,
      diamondCost: 40,
      itemCount,
      rises: RISES,
      falls: FALLS,
      finds: [{ id: LOT, rate: 70 }],
    })),
    ActivityShopConfig: both(() => soldBy(offers)),
  },
);
