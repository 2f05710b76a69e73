/*
 * Builds the tables of the password event from one list of days. Each day becomes a row with its
 * texts, prizes and task ids, and the tasks are registered separately from the same first id. The
 * two sides meet only through these computed ids, so the order of tasks has to match the
 * arithmetic in rows. The number of days also sets the length of the event and which day is the
 * big one.
 */
import { type DayRow, PASSWORDS } from '../../src/activity/passwords/rows';
import { type EventTask, eventTasks, helpPage, Item, joined, stacks, TaskKind, title, words } from '../kit';
import { eachRound, fromLevel } from '../systems';

/**
 * Keys both the schedule and the rows of the days, which belong together through this id.
 */
const EVENT = 3001;
const FIRST_TASK = 63_001;
/** A title that is only available in this event. */
const TITLE = 10_130;

/**
 * A tier can hold several items, as the first tier of the last day does with the title and jade.
 */
type Things = [item: number, count: number][];

/** The rewards of each day in four tiers, and the value of the first tier in jade. */
const days: [title: string, says: string, worth: number, tiers: Things[]][] = [
  [
    '一匣灵玉',
    '山神攒了百年的灵玉，堆得匣子都合不上。',
    888,
    [[[Item.Jade, 888]], [[Item.Jade, 388]], [[Item.Jade, 188]], [[Item.Jade, 88]]],
  ],
  [
    '羽王的翎匣',
    '羽王褪下的长翎，收在乌木匣里。',
    1200,
    [[[Item.KingFeather, 30]], [[Item.KingFeather, 12]], [[Item.KingFeather, 6]], [[Item.KingFeather, 3]]],
  ],
  [
    '冰窟里的丝卷',
    '冰蚕只在最冷的夜里吐丝，一年才得一卷。',
    1500,
    [[[Item.Silk, 15]], [[Item.Silk, 6]], [[Item.Silk, 3]], [[Item.Silk, 2]]],
  ],
  [
    '藏宝人的宝座',
    '最后一道门后面是藏宝人的名号，还有他全部的家当。',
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
/**
 * The same for each day. It goes to passwords outside the four tiers.
 */
const floor: Things = [[Item.BoxKey, 12]];

const { OpenBoxes, Fight, SummonBosses, SellPieces, Pay } = TaskKind;
/**
 * Tasks per day. If this changes, the list below needs that many entries for each day before the
 * payment tasks.
 */
const EACH = 3;
/**
 * The order decides the day: entries 1 to 3 are for the first day, 4 to 6 for the second, and so
 * on. The payment tasks follow after all of these, one per day.
 */
const tasks: EventTask[] = [
  { says: '打开60个宝箱', kind: OpenBoxes, target: 60 },
  { says: '闯关3次', kind: Fight, target: 3 },
  { says: '召唤2次妖王', kind: SummonBosses, target: 2 },
  { says: '打开80个宝箱', kind: OpenBoxes, target: 80 },
  { says: '闯关4次', kind: Fight, target: 4 },
  { says: '出售30件装备', kind: SellPieces, target: 30 },
  { says: '打开100个宝箱', kind: OpenBoxes, target: 100 },
  { says: '闯关5次', kind: Fight, target: 5 },
  { says: '召唤3次妖王', kind: SummonBosses, target: 3 },
  { says: '打开120个宝箱', kind: OpenBoxes, target: 120 },
  { says: '闯关6次', kind: Fight, target: 6 },
  { says: '出售40件装备', kind: SellPieces, target: 40 },
  // In 1/100 yuan.
  ...days.map((): EventTask => ({ says: '今日充值6元', kind: Pay, target: 600, jump: 1302 })),
];

/**
 * The second day has i = 1, so its tasks are 63_004 to 63_006. Its payment task comes after all 12
 * normal ones: 63_001 + 3 * 4 + 1 = 63_014. A day added to the list therefore needs three more
 * tasks, or the payment ids would point to the wrong entries.
 */
const rows = days.map(
  ([title, says, BigRewardvalue, tiers], i): DayRow => ({
    index: i + 1,
    isBigDay: Number(i === days.length - 1),
    BigRewardTitle: words(title),
    BigRewardInfo: words(says),
    bigRewardShow: `treasure_show_${i + 1}`,
    BigRewardvalue,
    rewards: tiers.map(stacks),
    floorRewards: stacks(floor),
    task: Array.from({ length: EACH }, (_, nth) => FIRST_TASK + EACH * i + nth),
    rechargeTask: [FIRST_TASK + EACH * days.length + i],
  }),
);

/**
 * With four days of passwords the event lasts five, because the last password is only revealed at
 * midnight. The rows are keyed by index, which starts at 1.
 */
export const tables = joined(
  title({
    id: TITLE,
    called: '藏宝人',
    says: '猜中最后一道秘藏口令的人，才有这个称号',
    picture: 'title_treasure',
    icon: 'item_treasure_title',
    attrs: { 1: 800, 2: 90 },
  }),
  {
    ActivityConfig: {
      // On the last day, no more passwords can be entered; it only shows the results.
      [EVENT]: {
        id: EVENT,
        activityType: PASSWORDS,
        conditions: fromLevel(10),
        when: eachRound(26, days.length + 1),
      },
    },
    Activity30Config: { [EVENT]: Object.fromEntries(rows.map((row) => [row.index, row])) },
    ...eventTasks(FIRST_TASK, tasks),

    ...helpPage(65, '秘藏口令', [
      '每天有几件任务，完成一件就能写下一个口令：五个数字，每个都是1到9。',
      '午夜时分，洞门会亮出当天的口令。五位数相差最小的人分得头彩到四彩，其余口令都有同乐奖。相差一样大时，先写的人在前。',
      '可以看看还有多少人写了和你一样的口令。',
      '奖励会由邮件寄出。口令要当天写完，过了午夜就不作数了。',
      '第五天不再写口令，可以慢慢看前几天的结果。',
    ]),
  },
);
