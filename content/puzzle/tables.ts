import type { GiftRow } from '../../src/activity/puzzle/rules';
import { COIN, DYE, FEATHER, FEATHER_KING, HASTE, JADE, KEY, SILK } from '../shop/goods';
import { fromLevel } from '../systems';
import { type EventTask, eventTasks } from '../tasks/events';
import { TaskKind } from '../tasks/kinds';
import { HELP, taskText } from './texts';

const PUZZLE = 2501;
const FIRST_TASK = 63_901;

/** Three rows of three pieces. */
const tasks: EventTask[] = [
  { kind: TaskKind.OpenBoxes, target: 60, reward: [KEY, 20] },
  { kind: TaskKind.Fight, target: 5, reward: [COIN, 1500], jump: 301 },
  { kind: TaskKind.SellPieces, target: 50, reward: [COIN, 1000] },
  { kind: TaskKind.SummonBosses, target: 5, reward: [KEY, 30], jump: 16 },
  { kind: TaskKind.MakeHaste, target: 20, reward: [HASTE, 5] },
  { kind: TaskKind.OpenBoxes, target: 300, reward: [KEY, 60] },
  { kind: TaskKind.GrowFormation, target: 10, reward: [FEATHER, 40] },
  { kind: TaskKind.HatchPets, target: 5, reward: [JADE, 40], jump: 504 },
  { kind: TaskKind.OpenBoxes, target: 800, reward: [JADE, 80] },
];

const gifts: [rewardId: number, target: number[], ...rewards: [item: number, count: number][]][] = [
  [1, [1, 2, 3], [JADE, 60], [KEY, 20]],
  [2, [4, 5, 6], [JADE, 80], [FEATHER_KING, 2]],
  [3, [7, 8, 9], [JADE, 100], [SILK, 2]],
  [5, [1, 4, 7], [HASTE, 10], [COIN, 3000]],
  [6, [2, 5, 8], [DYE, 6], [COIN, 4000]],
  [7, [3, 6, 9], [FEATHER_KING, 3], [COIN, 5000]],
  [9, [1, 2, 3, 4, 5, 6, 7, 8, 9], [JADE, 300], [SILK, 5], [FEATHER_KING, 5]],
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
  RuleConfig: { 47: { id: 47, name: HELP, text: HELP + 1 } },
};
