/*
 * Defines the daily tasks, the rewards for the points they bring, and the systems, item and texts
 * that belong to them. The compact list `daily` becomes task rows in `dailyRows`, where `wayOf`
 * adds the place or guide that the task leads to.
 */
import { Item, words } from '../kit';
import { inCalendar } from '../systems';
import { TaskKind } from './kinds';
import { wayOf } from './places';

const [FIRST, DAILY] = [60_001, 2];
const [CALENDAR, TASKS] = [106, 111];
const AT_LEAST = 4;
const LEVEL = 3;

/**
 * These are system ids, not jumps. The two agree for the chapters (301), but the bosses have jump
 * 16 and system 115.
 */
const [CHAPTERS, BOSSES] = [301, 115];
const [CURIOS, GUILD, ARENA, LADDER, HALL] = [220, 308, 305, 315, 216];

/** The daily tasks. Those that every player can do after the first minutes give 100 points in total. */
const daily: [text: string, kind: TaskKind, target: number, points: number, jump?: number, system?: number][] = [
  ['打开20个宝箱', TaskKind.OpenBoxes, 20, 20],
  ['打开60个宝箱', TaskKind.OpenBoxes, 60, 20],
  ['闯关1次', TaskKind.Fight, 1, 15, 301, CHAPTERS],
  ['召唤1次妖王', TaskKind.SummonBosses, 1, 15, 16, BOSSES],
  ['出售10件装备', TaskKind.SellPieces, 10, 10],
  ['开箱时加快脚步10次', TaskKind.MakeHaste, 10, 10],
  ['发1个表情', TaskKind.ShowFeelings, 1, 10],
  ['在淘宝街开3次宝柜', TaskKind.OpenCabinets, 3, 20, 5133, CURIOS],
  ['为仙盟捐献1次', TaskKind.GiveToGuild, 1, 15, 1011, GUILD],
  ['在武道大会挑战2次', TaskKind.FightInArena, 2, 15, 401, ARENA],
  ['在登云天梯挑战2次', TaskKind.ClimbLadder, 2, 15, 406, LADDER],
  ['在英灵殿召唤2次', TaskKind.SummonHeroes, 2, 15, 5113, HALL],
];

export const dailyRows = Object.fromEntries(
  daily.map(([says, activeId, taskValue1, points, jump, system], i) => {
    // Ids follow the order of the list, so a row inserted in the middle shifts the ids of all
    // later ones.
    const id = FIRST + i;
    const reward = [
      { id: Item.ActivityPoints, count: points },
      { id: Item.Gold, count: 20 * points },
    ];
    // Daily tasks form no chain, so both neighbours are 0, unlike in the story.
    const row = { id, type: DAILY, textId: words(says), activeId, taskValue1, reward, preId: 0, nextId: 0, system };
    // Without a jump, `wayOf` falls back to the usual place or guide of the kind. The arena,
    // ladder and hall have neither, so their rows must name a jump.
    return [id, { ...row, ...wayOf(activeId, jump) }];
  }),
);

/**
 * The first seven tasks add up to exactly 100 points, so lowering one of them puts the last reward
 * out of reach until another system opens.
 */
export const dailyReward = {
  20: { id: Item.BoxKey, count: 20 },
  40: { id: Item.Haste, count: 2 },
  60: { id: Item.SkillPage, count: 5 },
  80: { id: Item.BoxKey, count: 30 },
  100: { id: Item.Jade, count: 50 },
};

const atLevel = (level: number) => [{ type: LEVEL, value: level, cond: AT_LEAST }];

/**
 * `systems.test.ts` treats a row with an icon as announced and one with a positive order as part
 * of the calendar.
 */
export const dailySystems = {
  [CALENDAR]: { id: CALENDAR, name: words('日历'), conditions: atLevel(6) },
  [TASKS]: {
    id: TASKS,
    name: words('每日任务'),
    does: words('每天完成几件小事，就能换来钥匙与灵玉。'),
    icon: 'entry_tasks_png',
    conditions: atLevel(3),
    ...inCalendar(3, 'clouds', Item.BoxKey, 20),
  },
};

export const pointsRow = {
  [Item.ActivityPoints]: {
    id: Item.ActivityPoints,
    name: words('活跃度'),
    desc: words('完成每日任务获得，次日清零'),
    icon: 'item_flag',
    quality: 4,
    type: 1,
    ifShow: 0,
  },
};

export const dailyTexts = {
  30020088: '日历',
  30033608: '通行证',
  30033609: '每日任务',
};
