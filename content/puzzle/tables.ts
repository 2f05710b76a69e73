/*
 * Defines a puzzle event in which each of nine tasks stands for one piece, and sets of pieces earn
 * further gifts. A task's position fixes its index, its quest id and its picture, so reordering
 * the tasks also changes which gifts they count towards.
 */
import type { GiftRow } from '../../src/activity/puzzle/rules';
import { type EventTask, eventTasks, Item, TaskKind, words } from '../kit';
import { eachRound, fromLevel } from '../systems';

const PUZZLE = 2501;
/**
 * Quest ids count up from here, to 63_909 for the ninth task. The same start goes to eventTasks,
 * so that the pieces and the tasks agree.
 */
const FIRST_TASK = 63_901;

/** The tasks for the pieces of the puzzle, in three rows of three. */
const tasks: EventTask[] = [
  { says: '打开{0}个宝箱', kind: TaskKind.OpenBoxes, target: 60, gives: { [Item.BoxKey]: 20 } },
  { says: '挑战{0}次关卡', kind: TaskKind.Fight, target: 5, gives: { [Item.Gold]: 1500 } },
  { says: '出售{0}件装备', kind: TaskKind.SellPieces, target: 50, gives: { [Item.Gold]: 1000 } },
  { says: '召唤{0}次妖王', kind: TaskKind.SummonBosses, target: 5, gives: { [Item.BoxKey]: 30 } },
  { says: '为宝箱催动{0}次加速', kind: TaskKind.MakeHaste, target: 20, gives: { [Item.Haste]: 5 } },
  { says: '打开{0}个宝箱', kind: TaskKind.OpenBoxes, target: 300, gives: { [Item.BoxKey]: 60 } },
  { says: '提升{0}次羽翼', kind: TaskKind.GrowFormation, target: 10, gives: { [Item.Feather]: 40 } },
  { says: '孵化{0}枚灵蛋', kind: TaskKind.HatchPets, target: 5, gives: { [Item.Jade]: 40 } },
  { says: '打开{0}个宝箱', kind: TaskKind.OpenBoxes, target: 800, gives: { [Item.Jade]: 80 } },
];

/**
 * Targets are task indexes from 1 in a grid of three by three. Rewards 1 to 3 are the rows, 5 to 7
 * the columns and 9 the whole picture; 4 and 8 are not used, so the ids are no positions in this
 * list.
 */
const gifts: [rewardId: number, target: number[], ...rewards: [item: number, count: number][]][] = [
  [1, [1, 2, 3], [Item.Jade, 60], [Item.BoxKey, 20]],
  [2, [4, 5, 6], [Item.Jade, 80], [Item.KingFeather, 2]],
  [3, [7, 8, 9], [Item.Jade, 100], [Item.Silk, 2]],
  [5, [1, 4, 7], [Item.Haste, 10], [Item.Gold, 3000]],
  [6, [2, 5, 8], [Item.Dye, 6], [Item.Gold, 4000]],
  [7, [3, 6, 9], [Item.KingFeather, 3], [Item.Gold, 5000]],
  [9, [1, 2, 3, 4, 5, 6, 7, 8, 9], [Item.Jade, 300], [Item.Silk, 5], [Item.KingFeather, 5]],
];

/**
 * Everything after the target is gathered as rewards, so a gift can list as many as it needs.
 */
const rows = gifts.map(
  ([rewardId, target, ...rewards]): GiftRow => ({
    rewardId,
    target,
    rewards: rewards.map(([id, count]) => ({ id, count })),
  }),
);

/**
 * The gifts are keyed by reward id, not by position.
 */
export const tables = {
  ActivityConfig: {
    [PUZZLE]: { id: PUZZLE, activityType: 25, conditions: fromLevel(8), when: eachRound(14, 5) },
  },
  Activity25Config: {
    [PUZZLE]: Object.fromEntries(
      tasks.map((_, i) => [i + 1, { index: i + 1, questId: FIRST_TASK + i, icon: `puzzle_${i + 1}` }]),
    ),
  },
  Activity25RewardConfig: { [PUZZLE]: Object.fromEntries(rows.map((gift) => [gift.rewardId, gift])) },
  ...eventTasks(FIRST_TASK, tasks),
  RuleConfig: {
    47: {
      id: 47,
      name: words('山河拼图说明'),
      text: words(`点选拼图可查看它的任务，领取任务奖励后点亮这一块。
点亮一行、一列或整幅拼图，可打开对应的宝匣。
活动结束时，尚未领取的奖励会随邮件寄出。`),
    },
  },
};
