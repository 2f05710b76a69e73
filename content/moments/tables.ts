/*
 * Builds the tables of the community page: a first gift, fifteen days of sign-in rewards and five
 * tasks. Days and tasks get their numbers from their place in the lists. The base table names the
 * same task ids that the task table defines, since both count from FIRST.
 */
import { Item, stacks, words } from '../kit';
import { TaskKind } from '../tasks/kinds';

/** The list of the circle's tasks. */
const TASKS = 20;
/**
 * The tasks take 100001 to 100005 in the order of the list. Add new ones at the end, because an
 * entry in the middle gives every later task another id.
 */
const FIRST = 100_001;

/** Half a month, richer on every fifth day. */
const days: Record<number, number>[] = [
  { [Item.Gold]: 3000 },
  { [Item.BoxKey]: 20 },
  { [Item.Haste]: 2 },
  { [Item.Gold]: 5000 },
  { [Item.Jade]: 80 },
  { [Item.BoxKey]: 30 },
  { [Item.Feather]: 1 },
  { [Item.Gold]: 8000 },
  { [Item.Haste]: 4 },
  { [Item.Jade]: 120 },
  { [Item.BoxKey]: 50 },
  { [Item.Feather]: 2 },
  { [Item.Gold]: 12_000 },
  { [Item.Dye]: 5 },
  { [Item.Jade]: 300 },
];

/**
 * The texts stand in the same order in texts.ts. The target becomes taskValue1: the first task
 * needs 3 likes, the others one action each.
 */
const tasks: [says: string, kind: TaskKind, target: number, gives: Record<number, number>][] = [
  ['为道友的帖子点赞', TaskKind.CircleLikes, 3, { [Item.Gold]: 2000, [Item.BoxKey]: 5 }],
  ['在圈内发表评论', TaskKind.CircleComments, 1, { [Item.Gold]: 3000, [Item.BoxKey]: 10 }],
  ['为官方帖子点赞', TaskKind.CircleOfficialLikes, 1, { [Item.Haste]: 1, [Item.BoxKey]: 5 }],
  ['评论官方帖子', TaskKind.CircleOfficialComments, 1, { [Item.Jade]: 10, [Item.BoxKey]: 10 }],
  ['在圈内发一篇帖子', TaskKind.CirclePosts, 1, { [Item.Jade]: 20, [Item.BoxKey]: 10 }],
];

/**
 * Sign-in days count from 1, so the first entry of days has the key 1 and the last one 15.
 */
export const tables = {
  CommunityBaseConfig: {
    firstSignInReward: stacks({ [Item.Jade]: 100, [Item.BoxKey]: 50, [Item.Haste]: 5 }),
    task: tasks.map((_, i) => FIRST + i),
  },
  CommunitySignInConfig: Object.fromEntries(days.map((gives, i) => [i + 1, { id: i + 1, reward: stacks(gives) }])),
  TaskConfig: Object.fromEntries(
    tasks.map(([says, activeId, taskValue1, gives], i) => [
      FIRST + i,
      {
        id: FIRST + i,
        type: TASKS,
        textId: words(says),
        activeId,
        taskValue1,
        reward: stacks(gives),
        preId: 0,
        nextId: 0,
      },
    ]),
  ),
};
