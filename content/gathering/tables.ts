import type { LineRow } from '../../src/activity/gathering/rules';
import { Item, words } from '../kit';
import { soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { type EventTask, eventTasks } from '../tasks/events';
import { TaskKind } from '../tasks/kinds';
import { offers } from './offers';
import { lineText } from './texts';

const TREASURES = 2001;
const FIRST_TASK = 62_601;

const lines: { task: EventTask; holds: [item: number, count: number]; showMultiple?: number }[] = [
  { task: { kind: TaskKind.OpenBoxes, target: 200 }, holds: [Item.KingFeather, 12] },
  { task: { kind: TaskKind.Fight, target: 20, jump: 301 }, holds: [Item.Jade, 480], showMultiple: 800 },
  { task: { kind: TaskKind.SummonBosses, target: 10, jump: 16 }, holds: [Item.Silk, 24], showMultiple: 860 },
  { task: { kind: TaskKind.OpenBoxes, target: 1500 }, holds: [Item.Jade, 2800], showMultiple: 930 },
];

const rows = lines.map(
  ({ holds: [id, count], showMultiple }, i): LineRow => ({
    taskId: FIRST_TASK + i,
    rechargeId: offers[i].id,
    activityId: TREASURES,
    showMultiple,
    rewards: [{ id, count }],
    name: lineText(i),
    desc: lineText(i) + 1,
    spine: `sp_treasure_bowl_${i + 1}`,
  }),
);

export const tables = {
  ActivityConfig: {
    [TREASURES]: { id: TREASURES, activityType: 20, conditions: fromLevel(8), when: { from: 4, days: 5, pause: 9 } },
  },
  ActivityShopConfig: { [TREASURES]: soldBy(offers) },
  Activity20Config: { [TREASURES]: Object.fromEntries(rows.map((row, i) => [i + 1, row])) },
  // Words and rewards stand in the lines.
  TaskConfig: eventTasks(
    FIRST_TASK,
    0,
    lines.map(({ task }) => task),
  ),
  RuleConfig: {
    54: {
      id: 54,
      name: words('聚宝盆说明'),
      text: words(`每只聚宝盆有一项任务。请来宝盆并完成任务，便可取走盆中宝物；先做任务再请宝盆也可以。
活动结束时，已请来而未领取的宝物会随信寄出。`),
    },
  },
};
