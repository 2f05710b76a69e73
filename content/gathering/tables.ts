/*
 * Configures the treasure event by joining each line with the offer at the same position and with
 * a task of its own. The third line, for example, gets task 62603, offer 11020003 and
 * sp_treasure_bowl_3.
 */
import type { LineRow } from '../../src/activity/gathering/rules';
import { type EventTask, eventTasks, Item, TaskKind, words } from '../kit';
import { RIBBON, soldBy } from '../shop/goods';
import { eachRound, fromLevel } from '../systems';
import { offers } from './offers';

const TREASURES = 2001;
/**
 * Used for the rows and for eventTasks, which both go through the lines in order; the ids agree
 * only while they share this start.
 */
const FIRST_TASK = 62_601;

const lines: { called: string; task: EventTask; holds: [item: number, count: number]; showMultiple?: number }[] = [
  {
    called: '铜盆',
    task: {
      says: '开启<font color="#299c4c">200</font>个宝箱，即可取走盆中宝物',
      kind: TaskKind.OpenBoxes,
      target: 200,
    },
    holds: [Item.KingFeather, 12],
  },
  {
    called: '玉盆',
    task: { says: '挑战<font color="#299c4c">20</font>次关卡，即可取走盆中宝物', kind: TaskKind.Fight, target: 20 },
    holds: [Item.Jade, 480],
    ...RIBBON,
  },
  {
    called: '紫晶盆',
    task: {
      says: '召唤<font color="#299c4c">10</font>次妖王，即可取走盆中宝物',
      kind: TaskKind.SummonBosses,
      target: 10,
    },
    holds: [Item.Silk, 24],
    ...RIBBON,
  },
  {
    called: '赤金盆',
    task: {
      says: '开启<font color="#299c4c">1500</font>个宝箱，即可取走盆中宝物',
      kind: TaskKind.OpenBoxes,
      target: 1500,
    },
    holds: [Item.Jade, 2800],
    ...RIBBON,
  },
];

/**
 * Needs an offer for each line: without one, reading its id would throw. Reordering lines means
 * reordering offers too.
 */
const rows = lines.map(
  ({ called, task, holds: [id, count], showMultiple }, i): LineRow => ({
    taskId: FIRST_TASK + i,
    rechargeId: offers[i].id,
    activityId: TREASURES,
    showMultiple,
    rewards: [{ id, count }],
    name: words(called),
    desc: words(task.says),
    spine: `sp_treasure_bowl_${i + 1}`,
  }),
);

/**
 * The rows are keyed from 1, in step with the numbers of the bowls.
 */
export const tables = {
  ActivityConfig: {
    [TREASURES]: { id: TREASURES, activityType: 20, conditions: fromLevel(8), when: eachRound(45, 5) },
  },
  ActivityShopConfig: { [TREASURES]: soldBy(offers) },
  Activity20Config: { [TREASURES]: Object.fromEntries(rows.map((row, i) => [i + 1, row])) },
  ...eventTasks(
    FIRST_TASK,
    lines.map(({ task }) => task),
  ),
  RuleConfig: {
    54: {
      id: 54,
      name: words('聚宝盆说明'),
      text: words(`每只聚宝盆有一项任务。请来宝盆并完成任务，便可取走盆中宝物；先做任务再请宝盆也可以。
活动结束时，已请来而未领取的宝物会随邮件寄出。`),
    },
  },
};
