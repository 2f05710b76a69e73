/*
 * Builds the config rows of the kite festival, nearly all keyed by the one event id. Tasks, score
 * targets and goods are first written as short tuples, then unfolded into rows inside the call of
 * joined, next to the items, the title, the offers and the help page. Tasks give wind, wind
 * reaches the targets, and the targets give thread and foil, which pay for the goods at the
 * heights. Places in the tuples become ids, indexes and sort keys, so their order is part of the
 * data.
 */
import { type KitesRow, WIND } from '../../src/activity/kites/rules';
import { LimitType } from '../../src/shop/shop/rows';
import {
  type EventTask,
  eventTasks,
  eventWay,
  helpPage,
  Item,
  items,
  joined,
  numbered,
  stack,
  stacks,
  TaskKind,
  title,
} from '../kit';
import { soldBy } from '../shop/goods';
import { eachRound, fromLevel } from '../systems';
import { FOIL, offers, THREAD } from './offers';

const [EVENT, KIND] = [2601, 26];
/**
 * The score rows count up from here, 65601 to 65606 for the six tasks. eventTasks gets the same
 * start and the tasks in the same order; if only one of the two changed, a task would get the wind
 * of another.
 */
const FIRST_TASK = 65_601;
const TITLE = 10_156;

/**
 * The order matters: the pairs are spread into stack as item, then count.
 */
type Thing = readonly [item: number, count: number];

/** The tasks give more than the daily maximum, so that players can choose. */
const tasks: [wind: number, EventTask][] = [
  [10, { says: '打开30个宝箱', kind: TaskKind.OpenBoxes, target: 30, daily: true }],
  [15, { says: '打开80个宝箱', kind: TaskKind.OpenBoxes, target: 80, daily: true }],
  [15, { says: '闯关3次', kind: TaskKind.Fight, target: 3, daily: true }],
  [10, { says: '召唤2次妖王', kind: TaskKind.SummonBosses, target: 2, daily: true }],
  [10, { says: '出售20件装备', kind: TaskKind.SellPieces, target: 20, daily: true }],
  [10, { says: '开箱时加快脚步10次', kind: TaskKind.MakeHaste, target: 10, daily: true }],
];

/**
 * Each row is a score and then any number of things. The last target, 120, takes two days at the
 * daily maximum of 60.
 */
const track: [score: number, ...Thing[]][] = [
  [20, [THREAD, 10], [Item.BoxKey, 20]],
  [40, [THREAD, 15], [Item.Gold, 2000]],
  [60, [THREAD, 15], [FOIL, 1]],
  [80, [THREAD, 20], [Item.Haste, 10]],
  [100, [THREAD, 20], [Item.Jade, 30]],
  [120, [THREAD, 30], [FOIL, 2]],
];

/** The goods at each height, and the bonus for the first purchase there. */
const heights: [bonus: Thing, ...[reward: Thing, cost: Thing, limit: number][]][] = [
  [
    [Item.BoxKey, 30],
    [[Item.BoxKey, 20], [THREAD, 10], 10],
    [[Item.Gold, 2000], [THREAD, 8], 10],
    [[Item.Feather, 5], [THREAD, 12], 5],
    [[Item.Haste, 4], [THREAD, 6], 10],
    [[Item.Affinity, 5], [THREAD, 10], 5],
    [[Item.Jade, 20], [THREAD, 15], 5],
  ],
  [
    [Item.Haste, 10],
    [[Item.Haste, 10], [THREAD, 14], 8],
    [[Item.Affinity, 12], [THREAD, 20], 5],
    [[Item.Dye, 5], [THREAD, 20], 5],
    [[Item.Feather, 12], [THREAD, 25], 5],
    [[Item.BoxKey, 60], [THREAD, 28], 5],
    [[Item.Gold, 8000], [THREAD, 28], 5],
  ],
  [
    [Item.Jade, 50],
    [[Item.KingFeather, 3], [THREAD, 30], 5],
    [[Item.WingScroll, 2], [THREAD, 30], 4],
    [[Item.Silk, 1], [THREAD, 30], 5],
    [[Item.Jade, 60], [THREAD, 40], 5],
    [[Item.Dye, 12], [THREAD, 42], 3],
    [[FOIL, 1], [THREAD, 50], 2],
  ],
  [
    [Item.Silk, 2],
    [[TITLE, 1], [FOIL, 6], 1],
    [[Item.Silk, 3], [FOIL, 2], 3],
    [[Item.Jade, 120], [FOIL, 2], 3],
    [[Item.KingFeather, 8], [FOIL, 2], 3],
    [[Item.WingScroll, 6], [FOIL, 2], 3],
    [[Item.Affinity, 60], [FOIL, 2], 3],
  ],
];

/**
 * The six tasks offer 70 wind a day against a maximum of 60, so a player can leave out one worth
 * 10 and lose nothing. Three turns of the track need 3 * 120 = 360 wind, six full days. The icons
 * are counted from heights, so a fifth height would ask for kite_height_5.
 */
const settings: KitesRow = {
  turns: 3,
  scoreMax: 60,
  banner: 'kite_meadow',
  layerIcons: heights.map((_, i) => `kite_height_${i + 1}`),
};

/**
 * The goods of all heights become one running list of 24 rows. The second good of the third height
 * gets index 3 and sort 302, which leaves room for 99 goods before the next height's numbers
 * begin. Only the first good of a height, where i is 0, carries the bonus as extraRewards; for the
 * others a false is spread, which adds no key. Putting another good first therefore moves the
 * bonus to it.
 */
export const tables = joined(
  items(
    [
      {
        id: WIND,
        called: '风力',
        says: '完成纸鸢节的每日任务获得，托着纸鸢越飞越高',
        icon: 'item_kite_wind',
        quality: 5,
        ifShow: 0,
      },
      {
        id: THREAD,
        called: '彩线',
        says: '在不同的高度换取好物。没用完的可以留到下次纸鸢节',
        icon: 'item_kite_thread',
        quality: 4,
      },
      {
        id: FOIL,
        called: '金箔',
        says: '贴在鸢翼上闪闪发亮，九霄之上的宝物只认它。没用完的可以留到下次纸鸢节',
        icon: 'item_kite_foil',
        quality: 6,
      },
    ],
    { itemWay: [EVENT] },
  ),
  title({
    id: TITLE,
    called: '乘风客',
    says: '称号，送给把纸鸢放上九霄的人',
    picture: 'title_kite',
    icon: 'item_kite_title',
    attrs: { 1: 500, 2: 60 },
  }),
  {
    ActivityConfig: {
      [EVENT]: { id: EVENT, activityType: KIND, conditions: fromLevel(9), when: eachRound(50, 7) },
    },
    Activity26TypeConfig: { [EVENT]: settings },
    Activity26RewardConfig: {
      [EVENT]: numbered(track.map(([score, ...things]) => ({ score, rewards: stacks(things) }))),
    },
    Activity26ScoreConfig: { [EVENT]: Object.fromEntries(tasks.map(([score], i) => [FIRST_TASK + i, { score }])) },
    Activity26Config: {
      [EVENT]: numbered(
        heights.flatMap(([bonus, ...goods], layer) =>
          goods.map(([reward, cost, limit], i) => ({
            index: layer + 1,
            sort: 100 * (layer + 1) + i + 1,
            cost: stack(...cost),
            rewards: [stack(...reward)],
            ...(!i && { extraRewards: [stack(...bonus)] }),
            limit,
            limitType: LimitType.Event,
          })),
        ),
      ),
    },
    ActivityShopConfig: { [EVENT]: soldBy(offers) },
    ...eventTasks(
      FIRST_TASK,
      tasks.map(([, task]) => task),
    ),
    ...eventWay(KIND, EVENT, '纸鸢节'),
    ...helpPage(57, '纸鸢节说明', [
      '完成每日任务积攒风力，每天有上限。风力达到目标即可领取奖励，全部领完后进入下一轮。',
      '用彩线和金箔在各个高度换取好物。在一个高度换过任意一件，更高的一层就会开放。',
      '每层的首次兑换都有加赠。',
      '活动结束后彩线和金箔会保留，未领取的风力奖励会由邮件寄出。',
    ]),
  },
);
