import { stacks } from '../items/things';
import { TaskKind } from '../tasks/kinds';
import { FIRST_TASK } from './texts';

const [JADE, COIN, KEY, HASTE, FEATHER, DYE] = [1, 2, 4, 6, 7, 118];
/** The list of the circle's tasks. */
const TASKS = 20;
const FIRST = 100_001;

/** Half a month, richer on every fifth day. */
const days: Record<number, number>[] = [
  { [COIN]: 3000 },
  { [KEY]: 20 },
  { [HASTE]: 2 },
  { [COIN]: 5000 },
  { [JADE]: 80 },
  { [KEY]: 30 },
  { [FEATHER]: 1 },
  { [COIN]: 8000 },
  { [HASTE]: 4 },
  { [JADE]: 120 },
  { [KEY]: 50 },
  { [FEATHER]: 2 },
  { [COIN]: 12_000 },
  { [DYE]: 5 },
  { [JADE]: 300 },
];

const tasks: [kind: TaskKind, target: number, gives: Record<number, number>][] = [
  [TaskKind.CircleLikes, 3, { [COIN]: 2000, [KEY]: 5 }],
  [TaskKind.CircleComments, 1, { [COIN]: 3000, [KEY]: 10 }],
  [TaskKind.CircleOfficialLikes, 1, { [HASTE]: 1, [KEY]: 5 }],
  [TaskKind.CircleOfficialComments, 1, { [JADE]: 10, [KEY]: 10 }],
  [TaskKind.CirclePosts, 1, { [JADE]: 20, [KEY]: 10 }],
];

export const tables = {
  CommunityBaseConfig: {
    firstSignInReward: stacks({ [JADE]: 100, [KEY]: 50, [HASTE]: 5 }),
    task: tasks.map((_, i) => FIRST + i),
  },
  CommunitySignInConfig: Object.fromEntries(days.map((gives, i) => [i + 1, { id: i + 1, reward: stacks(gives) }])),
  TaskConfig: Object.fromEntries(
    tasks.map(([activeId, taskValue1, gives], i) => [
      FIRST + i,
      {
        id: FIRST + i,
        type: TASKS,
        textId: FIRST_TASK + i,
        activeId,
        taskValue1,
        reward: stacks(gives),
        preId: 0,
        nextId: 0,
      },
    ]),
  ),
};
