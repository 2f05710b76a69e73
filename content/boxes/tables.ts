import { BOOK, COIN, DYE, FEATHER, FEATHER_KING, HASTE, JADE, KEY, SILK, soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { eventTasks } from '../tasks/events';
import { TaskKind } from '../tasks/kinds';
import { WAY as LOOK_WAY } from '../wardrobe/decorations';
import { goods, offers, PEARL, packs, TICKET, VOUCHER } from './offers';
import { DESCRIPTION, HELP, LEVEL, NAME, TASK, TYPE, WAY } from './texts';

const [EVENT, KIND] = [4901, 49];
/** A frame for the player's head. */
const [FRAME, FRAMES] = [10_390, 103];
const FIRST_TASK = 64_901;
const TO_EVENT = 904_901;
const ACTIVITY_WAY = -100;

type Things = readonly (readonly [item: number, count: number])[];
const stacks = (things: Things) => things.map(([id, count]) => ({ id, count }));
const numbered = <Row>(rows: readonly Row[], first = 1): Record<number, Row> =>
  Object.fromEntries(rows.map((row, i) => [first + i, row]));

/** How likely a box grows so far, and what lies in it then; a token buys one of these things. */
const levels: [weight: number, things: Things][] = [
  [
    4500,
    [
      [COIN, 2000],
      [KEY, 8],
      [HASTE, 4],
      [FEATHER, 6],
    ],
  ],
  [
    3300,
    [
      [KEY, 18],
      [HASTE, 10],
      [DYE, 6],
      [BOOK, 1],
    ],
  ],
  [
    1700,
    [
      [JADE, 80],
      [FEATHER_KING, 4],
      [SILK, 2],
      [VOUCHER, 1],
    ],
  ],
  [
    500,
    [
      [JADE, 500],
      [SILK, 8],
      [VOUCHER, 4],
      [FEATHER_KING, 15],
      [DYE, 60],
    ],
  ],
];

type Chances = readonly (readonly [item: number, count: number, weight: number])[];
/** Boxes of the player's choice: their number, what they cost, and what they can hold. */
const choices: [type: number, cost: number, things: Chances][] = [
  [
    101,
    1,
    [
      [FEATHER, 30, 4000],
      [FEATHER_KING, 4, 3000],
      [BOOK, 3, 2000],
      [FEATHER_KING, 15, 1000],
    ],
  ],
  [
    201,
    1,
    [
      [DYE, 12, 4000],
      [SILK, 2, 3200],
      [DYE, 40, 1800],
      [SILK, 8, 1000],
    ],
  ],
  [
    301,
    2,
    [
      [HASTE, 40, 3500],
      [KEY, 60, 3500],
      [HASTE, 100, 2000],
      [KEY, 200, 1000],
    ],
  ],
  [
    401,
    3,
    [
      [JADE, 200, 5000],
      [JADE, 320, 3000],
      [JADE, 600, 1600],
      [JADE, 1888, 400],
    ],
  ],
];

const once: [draws: number, item: number, count: number][] = [
  [5, KEY, 20],
  [10, TICKET, 1],
  [20, VOUCHER, 1],
  [30, SILK, 2],
  [50, TICKET, 3],
  [80, FRAME, 1],
  [120, VOUCHER, 4],
];
const again: typeof once = [
  [20, KEY, 50],
  [40, VOUCHER, 1],
];
const scores = (rows: typeof once) => numbered(rows.map(([score, id, count]) => ({ score, rewards: [{ id, count }] })));

const DAILY = 1;
const tasks = eventTasks(FIRST_TASK, TASK, [
  { kind: TaskKind.OpenBoxes, target: 60, reward: [TICKET, 1], cycle: DAILY },
  { kind: TaskKind.Fight, target: 3, reward: [TICKET, 1], jump: 301, cycle: DAILY },
  { kind: TaskKind.SummonBosses, target: 2, reward: [TICKET, 1], jump: 16, cycle: DAILY },
  { kind: TaskKind.SellPieces, target: 30, reward: [PEARL, 3], cycle: DAILY },
  { kind: TaskKind.OpenBoxes, target: 600, reward: [TICKET, 5] },
  { kind: TaskKind.Fight, target: 40, reward: [VOUCHER, 1], jump: 301 },
]);

const things = [
  { id: TICKET, icon: 'item_box_ticket', quality: 5, itemWay: [EVENT] },
  { id: VOUCHER, icon: 'item_box_voucher', quality: 6, itemWay: [EVENT] },
  { id: PEARL, icon: 'item_luck_pearl', quality: 4, itemWay: [EVENT] },
  { id: FRAME, icon: 'head_frame_luck', quality: 7, type: 10, param: FRAME },
].map((row, i) => ({ type: 1, ifShow: 1, name: NAME + i, desc: DESCRIPTION + i, ...row }));

export const tables = {
  ActivityConfig: {
    [EVENT]: { id: EVENT, activityType: KIND, conditions: fromLevel(10), when: { from: 11, days: 10, pause: 18 } },
  },
  Activity49Config: {
    [EVENT]: {
      cost: TICKET,
      gift: { id: PEARL, count: 2 },
      giftIds: packs.map(({ id }) => id),
      shopIds: goods.map(({ id }) => id),
      taskIds: Object.keys(tasks).map(Number),
      rewardShow: numbered(levels.map(([, all]) => stacks(all))),
      weightShow: numbered(levels.map(([weight]) => weight)),
      name: numbered(levels.map((_, i) => LEVEL + 1 + i)),
      finds: [{ id: TICKET, rate: 100 }],
    },
  },
  Activity49RewardConfig: {
    [EVENT]: Object.fromEntries(
      choices.map(([type, count, all], i) => [
        type,
        {
          type,
          cost: { id: VOUCHER, count },
          icon: 'item_chest_jade',
          name: `boxes_name_${type}`,
          spineRes: `sp_ui_qiyunbaoxia_${type}`,
          desc: TYPE + i,
          rewards: all.map(([id, many, weight]) => ({ id, count: many, weight })),
          showIds: [VOUCHER],
        },
      ]),
    ),
  },
  ActivityScoreConfig: { [EVENT]: { 1: scores(once), 2: scores(again) } },
  ActivityShopConfig: { [EVENT]: soldBy(offers) },
  TaskConfig: tasks,
  AssetsConfig: Object.fromEntries(things.map((row) => [row.id, row])),
  FashionConfig: {
    [FRAME]: {
      id: FRAME,
      itemId: FRAME,
      type: FRAMES,
      appearIds: [FRAME],
      desc: LOOK_WAY + FRAMES,
      priority: 48,
      attrs: { 1: 400 },
      swaps: stacks([[SILK, 4]]),
    },
  },
  AppearanceConfig: { [FRAME]: { picture: 'head_frame_luck' } },
  ItemWayConfig: { [EVENT]: { name: WAY, systemId: ACTIVITY_WAY, sceneId: TO_EVENT, value: KIND } },
  RuleConfig: { 128: { id: 128, name: HELP, text: HELP + 1 } },
};
