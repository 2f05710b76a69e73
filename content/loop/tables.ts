import { eventTasks, Item, TaskKind, words } from '../kit';
import { soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { offers } from './offers';

const LOOP = 600;
const BOXES = 1;
const FIRST_TASK = 62_101;
/** Looks that the shop has too, for the affinity that this event brings. */
const LOOKS = [16_000_101, 16_000_105, 16_000_107];

const tasks = eventTasks(FIRST_TASK, [
  { says: '打开100个宝箱', kind: TaskKind.OpenBoxes, target: 100, gives: { [Item.BoxKey]: 30 } },
  { says: '打开300个宝箱', kind: TaskKind.OpenBoxes, target: 300, gives: { [Item.Jade]: 40 } },
  { says: '闯关5次', kind: TaskKind.Fight, target: 5, gives: { [Item.Gold]: 1500 } },
  { says: '召唤3次妖王', kind: TaskKind.SummonBosses, target: 3, gives: { [Item.BoxKey]: 40 } },
  { says: '出售60件装备', kind: TaskKind.SellPieces, target: 60, gives: { [Item.Gold]: 2000 } },
]);

const places: [from: number, to: number, jade: number, silk: number][] = [
  [1, 1, 1000, 12],
  [2, 2, 800, 10],
  [3, 3, 600, 8],
  [4, 10, 400, 5],
  [11, 50, 200, 3],
  [51, 200, 100, 1],
];

export const tables = {
  ActivityConfig: {
    [LOOP]: { id: LOOP, activityType: 6, conditions: fromLevel(12), when: { from: 1, days: 5, pause: 2 } },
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
      taskIds: Object.keys(tasks.TaskConfig).map(Number),
    },
  },
  Activity6RankConfig: {
    [LOOP]: Object.fromEntries(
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
    ),
  },
  ActivityShopConfig: {
    [LOOP]: soldBy(offers),
  },
  RuleConfig: {
    30: {
      id: 30,
      name: words('开箱大会说明'),
      text: words(`完成一轮的全部任务并领取奖励后，可领取本轮大奖，随后开始下一轮。
活动期间按开箱数排名，活动结束时按名次发放奖励，奖励随信寄出。`),
    },
  },
  ...tasks,
};
