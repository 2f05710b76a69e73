/*
 * Turns one list of stages into two config tables: the stages with their upgrade costs, and the
 * tasks that belong to them. Task ids are computed twice, once for the task rows and once for the
 * list in each stage, and both have to give the same numbers.
 */
import { words } from '../kit';
import { TaskKind } from '../tasks/kinds';
import { wayOf } from '../tasks/places';

type Need = [text: string, kind: TaskKind, target: number];

const TASK = 40_001;
/** The type of the tasks for stages. */
const STAGE_TASKS = 4;
/**
 * The ids of a stage fill a block of ten, so an eleventh task would take the first id of the next
 * stage.
 */
const PER_STAGE = 10;

/** The number of boxes opened at once, and the tasks for the next stage. All numbers are used, because the month card adds one. */
const stages: [count: number, needs: Need[]][] = [
  [
    1,
    [
      ['宝箱等级达到2级', TaskKind.BoxLevel, 2],
      ['打开30个宝箱', TaskKind.OpenBoxes, 30],
    ],
  ],
  [
    2,
    [
      ['宝箱等级达到5级', TaskKind.BoxLevel, 5],
      ['召唤5次妖王', TaskKind.SummonBosses, 5],
    ],
  ],
  [
    3,
    [
      ['宝箱等级达到8级', TaskKind.BoxLevel, 8],
      ['等级达到15级', TaskKind.Level, 15],
    ],
  ],
  [
    4,
    [
      ['宝箱等级达到12级', TaskKind.BoxLevel, 12],
      ['闯关：通过2-10', TaskKind.PassLevel, 20],
    ],
  ],
  [
    5,
    [
      ['宝箱等级达到18级', TaskKind.BoxLevel, 18],
      ['等级达到40级', TaskKind.Level, 40],
    ],
  ],
  [6, []],
];

const tasks = stages.flatMap(([, needs], stage) =>
  needs.map(([text, activeId, taskValue1], i) => {
    const at = stage * PER_STAGE + i;
    const row = { id: TASK + at, type: STAGE_TASKS, textId: words(text), activeId, taskValue1, reward: [] };
    return { row: { ...row, ...wayOf(activeId) } };
  }),
);

/**
 * The third stage, with i = 2, gets five cost entries of 60, an upTime of 30 * 9 = 270 and the
 * tasks 40021 and 40022. The sixth has no needs, so its task list is empty.
 */
export const everyStage = {
  BoxTierConfig: Object.fromEntries(
    stages.map(([count, needs], i) => [
      i + 1,
      {
        id: i + 1,
        count,
        tierUpCost: Array.from({ length: 3 + i }, () => 20 * (i + 1)),
        upTime: 30 * (i + 1) ** 2,
        task: needs.map((_, need) => TASK + i * PER_STAGE + need),
      },
    ]),
  ),
  TaskConfig: Object.fromEntries(tasks.map(({ row }) => [row.id, row])),
};
