import { POINTS } from '../../src/activity/opening/rules';
import { helpPage, Item, numbered, stack } from '../kit';
import { soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { type EventTask, eventTasks } from '../tasks/events';
import { TaskKind } from '../tasks/kinds';
import { WAY } from '../wardrobe/decorations';
import { dayOffers, offers } from './offers';
import { NAME, TASK } from './texts';

const [EVENT, KIND] = [501, 5];
const FIRST_TASK = 65_501;
const DAILY = 1;
const [TITLE, FRAME] = [10_155, 10_355];
const [TITLES, FRAMES] = [101, 103];

// ---- what brings points: eight days of the daily ones and all others make some six hundred

const tasks: [points: number, EventTask][] = [
  [10, { kind: TaskKind.OpenBoxes, target: 50, cycle: DAILY }],
  [10, { kind: TaskKind.Fight, target: 3, jump: 301, cycle: DAILY }],
  [10, { kind: TaskKind.SummonBosses, target: 2, jump: 16, cycle: DAILY }],
  [5, { kind: TaskKind.SellPieces, target: 20, cycle: DAILY }],
  [20, { kind: TaskKind.Level, target: 12 }],
  [30, { kind: TaskKind.Level, target: 20 }],
  [50, { kind: TaskKind.Level, target: 30 }],
  [20, { kind: TaskKind.OpenBoxes, target: 300 }],
  [40, { kind: TaskKind.OpenBoxes, target: 1000 }],
  [60, { kind: TaskKind.OpenBoxes, target: 3000 }],
  [20, { kind: TaskKind.PassLevel, target: 15, jump: 301 }],
  [40, { kind: TaskKind.PassLevel, target: 40, jump: 301 }],
  [15, { kind: TaskKind.HatchPets, target: 3, jump: 504 }],
  [20, { kind: TaskKind.JoinGuild, target: 1, jump: 1010 }],
];

// ---- what they buy and bring

const exchanges: [item: number, count: number, cost: number, times: number][] = [
  [FRAME, 1, 200, 1],
  [Item.Silk, 2, 60, 3],
  [Item.KingFeather, 3, 40, 5],
  [Item.Affinity, 20, 30, 5],
  [Item.Dye, 5, 25, 5],
  [Item.Jade, 50, 25, 8],
  [Item.BoxKey, 30, 15, 10],
  [Item.Haste, 5, 10, 10],
  [Item.Gold, 3000, 10, 20],
];

const steps: [score: number, item: number, count: number][] = [
  [40, Item.BoxKey, 60],
  [120, Item.KingFeather, 5],
  [220, Item.Jade, 200],
  [340, Item.Silk, 5],
  [480, TITLE, 1],
];

// ---- looks that only this event has

const looks = [
  { id: FRAME, type: FRAMES, picture: 'head_frame_opening', attrs: { 1: 400 } },
  { id: TITLE, type: TITLES, picture: 'title_opening', attrs: { 1: 500, 2: 60 } },
];

export const tables = {
  ActivityConfig: { [EVENT]: { id: EVENT, activityType: KIND, conditions: fromLevel(4), when: { from: 1, days: 8 } } },
  Activity5Config: {
    [EVENT]: numbered(
      exchanges.map(([id, many, cost, count], i) => ({ index: i + 1, cost, count, rewards: [stack(id, many)] })),
    ),
  },
  Activity5RewardConfig: {
    [EVENT]: numbered(steps.map(([score, id, count]) => ({ score, rewards: [stack(id, count)] }))),
  },
  Activity5ScoreConfig: {
    [EVENT]: Object.fromEntries(
      tasks.map(([score], i) => [FIRST_TASK + i, { taskId: FIRST_TASK + i, score }] as const),
    ),
  },
  Activity5GiftConfig: {
    [EVENT]: Object.fromEntries(
      dayOffers.flatMap((packs, i) => Object.entries(soldBy(packs)).map(([id, row]) => [id, { ...row, day: i + 1 }])),
    ),
  },
  ActivityShopConfig: { [EVENT]: soldBy(offers) },
  TaskConfig: eventTasks(
    FIRST_TASK,
    TASK,
    tasks.map(([, task]) => task),
  ),
  AssetsConfig: Object.fromEntries(
    [
      { id: POINTS, icon: 'item_celebration', quality: 5, type: 1, ifShow: 0 },
      { id: FRAME, icon: 'head_frame_opening', quality: 7, type: 10, param: FRAME, ifShow: 1 },
      { id: TITLE, icon: 'item_opening_title', quality: 7, type: 10, param: TITLE, ifShow: 1 },
    ].map((row, i) => [row.id, { ...row, name: NAME + 2 * i, desc: NAME + 2 * i + 1 }]),
  ),
  FashionConfig: Object.fromEntries(
    looks.map(({ id, type, attrs }) => [
      id,
      { id, itemId: id, type, appearIds: [id], desc: WAY + type, priority: id % 100, attrs },
    ]),
  ),
  AppearanceConfig: Object.fromEntries(looks.map(({ id, picture }) => [id, { picture }])),
  ...helpPage(56, '开服庆典说明', [
    '完成庆典任务获得庆典值。每日任务次日更新，当天完成而未领取的庆典值会自动到账。',
    '累计庆典值达到目标，可以领取额外奖励。兑换花掉的庆典值仍计入累计。',
    '每天开放一份新的贺礼，错过的日子也能补上。',
    '庆典结束时，未领取的奖励会寄到信箱，余下的每点庆典值换成100铜钱。',
  ]),
};
