import { Item, numbered, stacks } from '../kit';
import { soldBy } from '../shop/goods';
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

/** How likely a box grows so far, and what lies in it then; a token buys one of these things. */
const levels: [weight: number, things: Things][] = [
  [
    4500,
    [
      [Item.Gold, 2000],
      [Item.BoxKey, 8],
      [Item.Haste, 4],
      [Item.Feather, 6],
    ],
  ],
  [
    3300,
    [
      [Item.BoxKey, 18],
      [Item.Haste, 10],
      [Item.Dye, 6],
      [Item.SkillBook, 1],
    ],
  ],
  [
    1700,
    [
      [Item.Jade, 80],
      [Item.KingFeather, 4],
      [Item.Silk, 2],
      [VOUCHER, 1],
    ],
  ],
  [
    500,
    [
      [Item.Jade, 500],
      [Item.Silk, 8],
      [VOUCHER, 4],
      [Item.KingFeather, 15],
      [Item.Dye, 60],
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
      [Item.Feather, 30, 4000],
      [Item.KingFeather, 4, 3000],
      [Item.SkillBook, 3, 2000],
      [Item.KingFeather, 15, 1000],
    ],
  ],
  [
    201,
    1,
    [
      [Item.Dye, 12, 4000],
      [Item.Silk, 2, 3200],
      [Item.Dye, 40, 1800],
      [Item.Silk, 8, 1000],
    ],
  ],
  [
    301,
    2,
    [
      [Item.Haste, 40, 3500],
      [Item.BoxKey, 60, 3500],
      [Item.Haste, 100, 2000],
      [Item.BoxKey, 200, 1000],
    ],
  ],
  [
    401,
    3,
    [
      [Item.Jade, 200, 5000],
      [Item.Jade, 320, 3000],
      [Item.Jade, 600, 1600],
      [Item.Jade, 1888, 400],
    ],
  ],
];

const once: [draws: number, item: number, count: number][] = [
  [5, Item.BoxKey, 20],
  [10, TICKET, 1],
  [20, VOUCHER, 1],
  [30, Item.Silk, 2],
  [50, TICKET, 3],
  [80, FRAME, 1],
  [120, VOUCHER, 4],
];
const again: typeof once = [
  [20, Item.BoxKey, 50],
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
      swaps: stacks([[Item.Silk, 4]]),
    },
  },
  AppearanceConfig: { [FRAME]: { picture: 'head_frame_luck' } },
  ItemWayConfig: { [EVENT]: { name: WAY, systemId: ACTIVITY_WAY, sceneId: TO_EVENT, value: KIND } },
  RuleConfig: { 128: { id: 128, name: HELP, text: HELP + 1 } },
};
