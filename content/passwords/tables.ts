import { type DayRow, PASSWORDS } from '../../src/activity/passwords/rows';
import { helpPage, Item, items, stacks } from '../kit';
import { fromLevel } from '../systems';
import { type EventTask, eventTasks } from '../tasks/events';
import { TaskKind } from '../tasks/kinds';
import { titleOf } from '../wardrobe/decorations';
import { PRIZE, TASK } from './texts';

const EVENT = 3001;
const FIRST_TASK = 63_001;
/** A look that only this event has. */
const TITLE = 10_130;

type Things = [item: number, count: number][];

/** Four tiers of each day, and how much the first one is worth in jade. */
const days: [worth: number, tiers: Things[]][] = [
  [888, [[[Item.Jade, 888]], [[Item.Jade, 388]], [[Item.Jade, 188]], [[Item.Jade, 88]]]],
  [1200, [[[Item.KingFeather, 30]], [[Item.KingFeather, 12]], [[Item.KingFeather, 6]], [[Item.KingFeather, 3]]]],
  [1500, [[[Item.Silk, 15]], [[Item.Silk, 6]], [[Item.Silk, 3]], [[Item.Silk, 2]]]],
  [
    2888,
    [
      [
        [TITLE, 1],
        [Item.Jade, 1888],
      ],
      [[Item.Jade, 888]],
      [[Item.Jade, 388]],
      [[Item.Jade, 188]],
    ],
  ],
];
const floor: Things = [[Item.BoxKey, 12]];

const { OpenBoxes, Fight, SummonBosses, SellPieces, Pay } = TaskKind;
const EACH = 3;
const tasks: EventTask[] = [
  { kind: OpenBoxes, target: 60 },
  { kind: Fight, target: 3, jump: 301 },
  { kind: SummonBosses, target: 2, jump: 16 },
  { kind: OpenBoxes, target: 80 },
  { kind: Fight, target: 4, jump: 301 },
  { kind: SellPieces, target: 30 },
  { kind: OpenBoxes, target: 100 },
  { kind: Fight, target: 5, jump: 301 },
  { kind: SummonBosses, target: 3, jump: 16 },
  { kind: OpenBoxes, target: 120 },
  { kind: Fight, target: 6, jump: 301 },
  { kind: SellPieces, target: 40 },
  // In hundredths of a yuan.
  ...days.map((): EventTask => ({ kind: Pay, target: 600, jump: 13 })),
];

const rows = days.map(
  ([BigRewardvalue, tiers], i): DayRow => ({
    index: i + 1,
    isBigDay: Number(i === days.length - 1),
    BigRewardTitle: PRIZE + 2 * i,
    BigRewardInfo: PRIZE + 2 * i + 1,
    bigRewardShow: `treasure_show_${i + 1}`,
    BigRewardvalue,
    rewards: tiers.map(stacks),
    floorRewards: stacks(floor),
    task: Array.from({ length: EACH }, (_, nth) => FIRST_TASK + EACH * i + nth),
    rechargeTask: [FIRST_TASK + EACH * days.length + i],
  }),
);

export const tables = {
  ActivityConfig: {
    // On the last day nobody writes any more: it is for the results.
    [EVENT]: {
      id: EVENT,
      activityType: PASSWORDS,
      conditions: fromLevel(10),
      when: { from: 9, days: days.length + 1, pause: 16 },
    },
  },
  Activity30Config: { [EVENT]: Object.fromEntries(rows.map((row) => [row.index, row])) },
  TaskConfig: eventTasks(FIRST_TASK, TASK, tasks),
  ...items([
    {
      id: TITLE,
      called: '藏宝人',
      says: '猜中最后一道秘藏口令的人，才有这个称号',
      icon: 'item_treasure_title',
      quality: 7,
      type: 10,
      param: TITLE,
    },
  ]),
  ...titleOf(TITLE, 'title_treasure', { 1: 800, 2: 90 }),
  ...helpPage(65, '秘藏口令', [
    '每天有几件任务，完成一件就能写下一个口令：五个数字，每个都是1到9。',
    '午夜时分，洞门会亮出当天的口令。五位数相差最小的人分得头彩到四彩，其余口令都有同乐奖。相差一样大时，先写的人在前。',
    '可以看看还有多少人写了和你一样的口令。',
    '奖励会寄到信箱。口令要当天写完，过了午夜就不作数了。',
    '第五天不再写口令，可以慢慢看前几天的结果。',
  ]),
};
