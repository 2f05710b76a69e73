/*
 * Sets up two ranking events of the same form, one for opening boxes and one for fishing. The
 * tasks are built first, then each event lists their ids, while the task rows themselves go into
 * the common `TaskConfig`. Both events share the rank rewards and the looks for sale, but have
 * their own tasks, gifts and offers.
 */
import { fisherGifts } from '../activity/events';
import { eventTasks, Item, TaskKind, words } from '../kit';
import { soldBy } from '../shop/goods';
import { eachRound, fromLevel } from '../systems';
import { boxOffers, contestGift } from './offers';

/**
 * These ids are the keys of an event in each activity table below, so its rows belong together
 * through them.
 */
const [LOOP, CATCH] = [600, 601];
const [BOXES, FISH] = [1, 6];
/**
 * Both sets of tasks end up in one `TaskConfig`, where equal ids would replace each other. The two
 * ranges must therefore stay apart.
 */
const [FIRST_TASK, FIRST_CAST] = [62_101, 601_001];
/** Looks that are also sold in the shop, for the currency of this event. */
const LOOKS = [16_000_101, 16_000_105, 16_000_106];

/** Items for fishing. */
const [ENERGY, DEW, BAIT] = [65, 135, 5503];
/** The player level that unlocks fishing. */
const FISHERS = 16;

/**
 * The number in `says` is plain text and does not follow `target`, so both have to be changed
 * together.
 */
const tasks = eventTasks(FIRST_TASK, [
  { says: '打开100个宝箱', kind: TaskKind.OpenBoxes, target: 100, gives: { [Item.BoxKey]: 30 } },
  { says: '打开300个宝箱', kind: TaskKind.OpenBoxes, target: 300, gives: { [Item.Jade]: 40 } },
  { says: '闯关5次', kind: TaskKind.Fight, target: 5, gives: { [Item.Gold]: 1500 } },
  { says: '召唤3次妖王', kind: TaskKind.SummonBosses, target: 3, gives: { [Item.BoxKey]: 40 } },
  { says: '出售60件装备', kind: TaskKind.SellPieces, target: 60, gives: { [Item.Gold]: 2000 } },
]);

/**
 * Several rewards are fishing items, so that tasks such as opening boxes also help with the
 * contest.
 */
const casts = eventTasks(FIRST_CAST, [
  { says: '抛竿30次', kind: TaskKind.CastLines, target: 30, gives: { [Item.Jade]: 30 } },
  { says: '抛竿100次', kind: TaskKind.CastLines, target: 100, gives: { [BAIT]: 5 } },
  { says: '打开100个宝箱', kind: TaskKind.OpenBoxes, target: 100, gives: { [ENERGY]: 10 } },
  { says: '闯关5次', kind: TaskKind.Fight, target: 5, gives: { [ENERGY]: 10 } },
  { says: '召唤3次妖王', kind: TaskKind.SummonBosses, target: 3, gives: { [DEW]: 2 } },
]);
/**
 * Keys of an object are strings, hence the conversion. Whole numbers come out in ascending order,
 * so the tasks are listed by id.
 */
const idsOf = (some: typeof tasks): number[] => Object.keys(some.TaskConfig).map(Number);

/**
 * Both ends are included, and each range starts right after the previous one. Places after 200
 * have no row.
 */
const places: [from: number, to: number, jade: number, silk: number][] = [
  [1, 1, 1000, 12],
  [2, 2, 800, 10],
  [3, 3, 600, 8],
  [4, 10, 400, 5],
  [11, 50, 200, 3],
  [51, 200, 100, 1],
];

/**
 * The keys count from 1. A range such as 4 to 10 gets the label "4~10", while for a single place
 * the condition is false and spreading it adds nothing.
 */
const ranks = Object.fromEntries(
  places.map(([rankMin, rankMax, jade, silk], i) => [
    i + 1,
    {
      rankMin,
      rankMax,
      rewards: [
        { id: Item.Jade, count: jade },
        { id: Item.Silk, count: silk },
      ],
      ...(rankMax > rankMin && { rankShow: `${rankMin}~${rankMax}` }),
    },
  ]),
);

/**
 * The fishing event opens at the level that unlocks fishing. Its shop drops the first box offer
 * with `slice(1)` and puts `contestGift` in its place, since both are the same daily gift under
 * different ids. This works as long as the daily gift stays first in `boxOffers`. The contest
 * offers appear both in `giftIds` and in the shop, taken from one list.
 */
export const tables = {
  ActivityConfig: {
    [LOOP]: { id: LOOP, activityType: 6, conditions: fromLevel(12), when: eachRound(1, 5) },
    [CATCH]: { id: CATCH, activityType: 6, conditions: fromLevel(FISHERS), when: eachRound(9, 5) },
  },
  Activity6Config: {
    [LOOP]: {
      type: BOXES,
      name: words('开箱大会'),
      icon: 'entry_ranking_png',
      banner: 'loop_banner_boxes',
      text: 'loop_text_boxes',
      shopIds: LOOKS,
      turns: 5,
      rewards: [
        { id: Item.KingFeather, count: 3 },
        { id: Item.Dye, count: 4 },
      ],
      taskIds: idsOf(tasks),
    },
    [CATCH]: {
      type: FISH,
      name: words('垂钓大会'),
      icon: 'entry_great_catch_png',
      banner: 'loop_banner_fish',
      text: 'loop_text_fish',
      giftIds: fisherGifts.contest.map(({ id }) => id),
      shopIds: LOOKS,
      turns: 5,
      rewards: [
        { id: Item.KingFeather, count: 3 },
        { id: DEW, count: 5 },
      ],
      taskIds: idsOf(casts),
    },
  },
  Activity6RankConfig: { [LOOP]: ranks, [CATCH]: ranks },
  ActivityShopConfig: {
    [LOOP]: soldBy(boxOffers),
    [CATCH]: soldBy([contestGift, ...boxOffers.slice(1), ...fisherGifts.contest]),
  },
  RuleConfig: {
    29: {
      id: 29,
      name: words('垂钓大会说明'),
      text: words(`完成一轮的全部任务并领取奖励后，可领取本轮大奖，随后开始下一轮。
活动期间按钓起的鱼的总重排名，活动结束时按名次发放奖励，奖励随邮件寄出。
活动期间卖鱼所得更多。`),
    },
    30: {
      id: 30,
      name: words('开箱大会说明'),
      text: words(`完成一轮的全部任务并领取奖励后，可领取本轮大奖，随后开始下一轮。
活动期间按开箱数排名，活动结束时按名次发放奖励，奖励随邮件寄出。`),
    },
  },
  TaskConfig: { ...tasks.TaskConfig, ...casts.TaskConfig },
};
