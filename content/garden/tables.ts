/*
 * Assembles the configuration of the farming event: water item, head frame, schedule, field
 * rewards, tasks and help. Fields follow the order of crops, and their res names are those of the
 * pictures in crops.ts, such as grain_2_3. The task groups are flattened once and used twice, for
 * the positions within groups and for the tasks themselves, which keeps both in step.
 */
import {
  type EventTask,
  eventTasks,
  eventWay,
  headFrame,
  helpPage,
  Item,
  items,
  joined,
  numbered,
  stack,
  TaskKind,
  words,
} from '../kit';
import { eachRound, fromLevel } from '../systems';
import { crops, LEVELS } from './crops';

/**
 * The names of the Activity50 tables spell the kind out, so a change of KIND has to be made there
 * as well.
 */
const [EVENT, KIND] = [5001, 50];
/**
 * The 17 tasks give 31 in total: 10 from the group of five (1, 2, 1, 3, 3) and 7 from each group
 * of four. Five fields with five steps at a cost of 1 take 25.
 */
const WATER = 218;
const TO_TASKS = 5002;
/** Only for players who have harvested all fields. */
const FRAME = 10_353;
/**
 * Ids follow the flattened groups: the first group has 65001 to 65005, the second starts at 65006.
 * Inserting a target shifts the ids of all later tasks.
 */
const FIRST_TASK = 65_001;

/** The rewards of each field, by level. */
const lands: [item: number, counts: number[]][] = [
  [Item.BoxKey, [5, 8, 12, 18, 30]],
  [Item.Gold, [800, 1200, 2000, 3000, 6000]],
  [Item.KingFeather, [1, 1, 2, 3, 5]],
  [Item.Dye, [3, 5, 8, 12, 20]],
  [Item.Jade, [20, 30, 45, 65, 120]],
];

/**
 * The position sets the number of harvests needed: the second entry, 3 Silk, is for two.
 */
const harvests: [item: number, count: number][] = [
  [Item.BoxKey, 30],
  [Item.Silk, 3],
  [Item.Jade, 150],
  [Item.Silk, 8],
  [FRAME, 1],
];

/** The tasks by group. The next task of a group appears when the reward of the previous one was claimed. */
const groups: [kind: TaskKind, says: (count: number) => string, targets: number[]][] = [
  [TaskKind.OpenBoxes, (count) => `打开${count}个宝箱`, [40, 120, 240, 400, 600]],
  [TaskKind.Fight, (count) => `闯关${count}次`, [3, 10, 20, 35]],
  [TaskKind.SummonBosses, (count) => `召唤${count}次妖王`, [2, 6, 12, 20]],
  [TaskKind.SellPieces, (count) => `出售${count}件装备`, [30, 100, 200, 320]],
];
/** In total, the tasks give slightly more water than all fields need. */
const rows = groups.flatMap(([kind, says, targets], group) =>
  targets.map((target, sort) => ({
    group: group + 1,
    sort: sort + 1,
    task: {
      says: says(target),
      kind,
      target,
      gives: { [WATER]: sort > 2 ? 3 : 1 + (sort % 2) },
    } satisfies EventTask,
  })),
);

/**
 * Field rows begin with a level 0 that has no reward, and the stages count from 0 as well, which
 * makes six. Field 2 at level 3 gives 2000 Gold.
 */
export const tables = joined(
  items([
    {
      id: WATER,
      called: '甘霖',
      says: '浇一次地，庄稼就长一截。没用完的可以留到下次五谷丰登',
      icon: 'item_garden_water',
      quality: 4,
      itemWay: [TO_TASKS],
    },
  ]),
  headFrame({
    id: FRAME,
    called: '五谷头像框',
    says: '五块地全部丰收的纪念',
    picture: 'head_frame_grain',
    attrs: { 1: 400 },
  }),
  {
    ActivityConfig: {
      [EVENT]: { id: EVENT, activityType: KIND, conditions: fromLevel(8), when: eachRound(9, 8) },
    },
    Activity50BaseConfig: {
      cost: stack(WATER, 1),
      name: numbered(Object.values(crops).map(({ name }) => words(`${name}田`))),
      stage: numbered(
        Array.from({ length: LEVELS + 1 }, (_, level) => `garden_stage_${level}`),
        0,
      ),
    },
    Activity50Config: {
      [EVENT]: numbered(
        lands.map(([id, counts], i) => ({
          0: { type: i + 1, level: 0, res: '' },
          ...numbered(
            counts.map((count, k) => ({
              type: i + 1,
              level: k + 1,
              res: `grain_${i + 1}_${k + 1}`,
              reward: stack(id, count),
            })),
          ),
        })),
      ),
    },
    Activity50RewardConfig: {
      [EVENT]: numbered(harvests.map(([id, count], i) => ({ count: i + 1, reward: stack(id, count) }))),
    },
    Activity50TaskConfig: {
      [EVENT]: numbered(rows.map(({ group, sort }, i) => ({ group, sort, taskId: FIRST_TASK + i }))),
    },
    ...eventTasks(
      FIRST_TASK,
      rows.map(({ task }) => task),
    ),
    ...eventWay(KIND, TO_TASKS, '农事'),
    ...helpPage(142, '五谷丰登', [
      '田里种着稻、麦、黍、稷、菽五种谷物。点“浇水”，再点想浇的地，庄稼就长一截。',
      '每长一截都有奖励，攒着一起领也可以。',
      '长到第五截就是丰收。丰收的地越多，丰收奖励越好。',
      '甘霖来自农事任务，没用完的可以留到下次。',
      '活动结束时，尚未领取的奖励会由邮件寄出。',
    ]),
  },
);
