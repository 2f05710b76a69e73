import { type KitesRow, WIND } from '../../src/activity/kites/rules';
import { LimitType } from '../../src/shop/shop/rows';
import { eventWay, helpPage, Item, numbered, stack, stacks } from '../kit';
import { soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { type EventTask, eventTasks } from '../tasks/events';
import { TaskKind } from '../tasks/kinds';
import { titleOf } from '../wardrobe/decorations';
import { FOIL, offers, THREAD } from './offers';
import { NAME, TASK } from './texts';

const [EVENT, KIND] = [2601, 26];
const FIRST_TASK = 65_601;
const DAILY = 1;
const TITLE = 10_156;

type Thing = readonly [item: number, count: number];

/** More than a day counts, so that nobody must do them all. */
const tasks: [wind: number, EventTask][] = [
  [10, { kind: TaskKind.OpenBoxes, target: 30, cycle: DAILY }],
  [15, { kind: TaskKind.OpenBoxes, target: 80, cycle: DAILY }],
  [15, { kind: TaskKind.Fight, target: 3, jump: 301, cycle: DAILY }],
  [10, { kind: TaskKind.SummonBosses, target: 2, jump: 16, cycle: DAILY }],
  [10, { kind: TaskKind.SellPieces, target: 20, cycle: DAILY }],
  [10, { kind: TaskKind.MakeHaste, target: 10, cycle: DAILY }],
];

const track: [score: number, ...Thing[]][] = [
  [20, [THREAD, 10], [Item.BoxKey, 20]],
  [40, [THREAD, 15], [Item.Gold, 2000]],
  [60, [THREAD, 15], [FOIL, 1]],
  [80, [THREAD, 20], [Item.Haste, 10]],
  [100, [THREAD, 20], [Item.Jade, 30]],
  [120, [THREAD, 30], [FOIL, 2]],
];

/** What can be had in each height, and what comes with the first thing there. */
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

const settings: KitesRow = {
  turns: 3,
  scoreMax: 60,
  banner: 'kite_meadow',
  layerIcons: heights.map((_, i) => `kite_height_${i + 1}`),
};

const ways = { itemWay: [EVENT] };

export const tables = {
  ActivityConfig: {
    [EVENT]: { id: EVENT, activityType: KIND, conditions: fromLevel(9), when: { from: 10, days: 7, pause: 14 } },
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
  TaskConfig: eventTasks(
    FIRST_TASK,
    TASK,
    tasks.map(([, task]) => task),
  ),
  AssetsConfig: Object.fromEntries(
    [
      { id: WIND, icon: 'item_kite_wind', quality: 5, type: 1, ifShow: 0 },
      { id: THREAD, icon: 'item_kite_thread', quality: 4, type: 1, ifShow: 1, ...ways },
      { id: FOIL, icon: 'item_kite_foil', quality: 6, type: 1, ifShow: 1, ...ways },
      { id: TITLE, icon: 'item_kite_title', quality: 7, type: 10, param: TITLE, ifShow: 1 },
    ].map((row, i) => [row.id, { ...row, name: NAME + 2 * i, desc: NAME + 2 * i + 1 }]),
  ),
  ...titleOf(TITLE, 'title_kite', { 1: 500, 2: 60 }, { swaps: [stack(...[Item.Silk, 4])] }),
  ...eventWay(KIND, EVENT, '纸鸢节'),
  ...helpPage(57, '纸鸢节说明', [
    '完成每日任务积攒风力，每天有上限。风力达到目标即可领取奖励，全部领完后进入下一轮。',
    '用彩线和金箔在各个高度换取好物。在一个高度换过任意一件，更高的一层就会开放。',
    '每层的首次兑换都有加赠。',
    '活动结束后彩线和金箔会保留，未领取的风力奖励会寄到信箱。',
  ]),
};
