import type { GiftRow } from '../../src/activity/puzzle/rules';
import { Item, words } from '../kit';
import { fromLevel } from '../systems';
import { type EventTask, eventTasks } from '../tasks/events';
import { TaskKind } from '../tasks/kinds';
import { taskText } from './texts';

const PUZZLE = 2501;
const FIRST_TASK = 63_901;

/** Three rows of three pieces. */
const tasks: EventTask[] = [
  { kind: TaskKind.OpenBoxes, target: 60, reward: [Item.BoxKey, 20] },
  { kind: TaskKind.Fight, target: 5, reward: [Item.Gold, 1500], jump: 301 },
  { kind: TaskKind.SellPieces, target: 50, reward: [Item.Gold, 1000] },
  { kind: TaskKind.SummonBosses, target: 5, reward: [Item.BoxKey, 30], jump: 16 },
  { kind: TaskKind.MakeHaste, target: 20, reward: [Item.Haste, 5] },
  { kind: TaskKind.OpenBoxes, target: 300, reward: [Item.BoxKey, 60] },
  { kind: TaskKind.GrowFormation, target: 10, reward: [Item.Feather, 40] },
  { kind: TaskKind.HatchPets, target: 5, reward: [Item.Jade, 40], jump: 504 },
  { kind: TaskKind.OpenBoxes, target: 800, reward: [Item.Jade, 80] },
];

const gifts: [rewardId: number, target: number[], ...rewards: [item: number, count: number][]][] = [
  [1, [1, 2, 3], [Item.Jade, 60], [Item.BoxKey, 20]],
  [2, [4, 5, 6], [Item.Jade, 80], [Item.KingFeather, 2]],
  [3, [7, 8, 9], [Item.Jade, 100], [Item.Silk, 2]],
  [5, [1, 4, 7], [Item.Haste, 10], [Item.Gold, 3000]],
  [6, [2, 5, 8], [Item.Dye, 6], [Item.Gold, 4000]],
  [7, [3, 6, 9], [Item.KingFeather, 3], [Item.Gold, 5000]],
  [9, [1, 2, 3, 4, 5, 6, 7, 8, 9], [Item.Jade, 300], [Item.Silk, 5], [Item.KingFeather, 5]],
];

const rows = gifts.map(
  ([rewardId, target, ...rewards]): GiftRow => ({
    rewardId,
    target,
    rewards: rewards.map(([id, count]) => ({ id, count })),
  }),
);

export const tables = {
  ActivityConfig: {
    [PUZZLE]: { id: PUZZLE, activityType: 25, conditions: fromLevel(8), when: { from: 9, days: 5, pause: 9 } },
  },
  Activity25Config: {
    [PUZZLE]: Object.fromEntries(
      tasks.map((_, i) => [i + 1, { index: i + 1, questId: FIRST_TASK + i, icon: `puzzle_${i + 1}` }]),
    ),
  },
  Activity25RewardConfig: { [PUZZLE]: Object.fromEntries(rows.map((gift) => [gift.rewardId, gift])) },
  TaskConfig: eventTasks(FIRST_TASK, taskText(0), tasks),
  RuleConfig: {
    47: {
      id: 47,
      name: words('山河拼图说明'),
      text: words(`点选拼图可查看它的任务，领取任务奖励后点亮这一块。
点亮一行、一列或整幅拼图，可打开对应的宝匣。
活动结束时，尚未领取的奖励会随信寄出。`),
    },
  },
};
