/*
 * Sets up the race through the levels: its schedule, its tasks, the rewards by rank and a help
 * page. The activity rows share the key RACE, and the task ids are counted up from FIRST_TASK in
 * list order. A target counts levels in total, ten per chapter, so stage 4-5 is 35.
 */
import { type EventTask, eventTasks, Item, TaskKind, words } from '../kit';
import { eachRound, fromLevel } from '../systems';

const RACE = 1401;
/**
 * The six tasks get 62501 to 62506, so a task inserted in the middle shifts the ids after it.
 */
const FIRST_TASK = 62_501;

/** In the first run, players without payments pass stage 4-8. */
const tasks: EventTask[] = [
  { says: '闯关：通过1-10', kind: TaskKind.PassLevel, target: 10, gives: { [Item.BoxKey]: 30 } },
  { says: '闯关：通过2-10', kind: TaskKind.PassLevel, target: 20, gives: { [Item.Jade]: 60 } },
  { says: '闯关：通过3-10', kind: TaskKind.PassLevel, target: 30, gives: { [Item.Haste]: 10 } },
  { says: '闯关：通过4-5', kind: TaskKind.PassLevel, target: 35, gives: { [Item.Silk]: 2 } },
  { says: '闯关：通过4-8', kind: TaskKind.PassLevel, target: 38, gives: { [Item.Jade]: 150 } },
  { says: '挑战20次关卡', kind: TaskKind.Fight, target: 20, gives: { [Item.Gold]: 3000 } },
];

/**
 * Both ends are inclusive and each range starts right after the one before, which leaves no rank
 * up to 200 without a reward.
 */
const places: [from: number, to: number, jade: number, affinity: number][] = [
  [1, 1, 1200, 120],
  [2, 2, 900, 90],
  [3, 3, 700, 70],
  [4, 10, 450, 45],
  [11, 50, 250, 25],
  [51, 200, 120, 12],
];

/**
 * A rank label is added for real ranges, such as 4~10; for a single rank the spread adds nothing.
 */
export const tables = {
  ActivityConfig: {
    [RACE]: { id: RACE, activityType: 14, conditions: fromLevel(6), when: eachRound(5, 4) },
  },
  Activity14Config: { [RACE]: { taskIds: tasks.map((_, i) => FIRST_TASK + i) } },
  Activity14RankConfig: {
    [RACE]: Object.fromEntries(
      places.map(([rankMin, rankMax, jade, affinity], i) => [
        i + 1,
        {
          rankMin,
          rankMax,
          rewards: [
            { id: Item.Jade, count: jade },
            { id: Item.Affinity, count: affinity },
          ],
          ...(rankMax > rankMin && { rankShow: `${rankMin}~${rankMax}` }),
        },
      ]),
    ),
  },
  ...eventTasks(FIRST_TASK, tasks),
  RuleConfig: {
    31: {
      id: 31,
      name: words('闯关榜说明'),
      text: words('按已通过的关卡总数排名，以前通过的也算。活动结束时按名次发放奖励，奖励随邮件寄出。'),
    },
  },
};
