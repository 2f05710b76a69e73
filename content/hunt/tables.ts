import { Item } from '../kit';
import { soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { type EventTask, eventTasks } from '../tasks/events';
import { TaskKind } from '../tasks/kinds';
import { WAY as LOOK_WAY } from '../wardrobe/decorations';
import { CORAL, FRAME, gifts, market, offers, PEARL, SEAL } from './offers';
import { DESCRIPTION, HELP, NAME, POOL, TASK, WAY } from './texts';

const [EVENT, KIND, JUMP] = [4101, 41, 904_101];
const FIRST_TASK = 4_101_001;
const FRAMES = 103;
const ACTIVITY_WAY = -100;
const DAILY = 1;
const TIERS = 10;

type Thing = readonly [item: number, count: number, limit?: 1];

/** How likely a pool is, in hundredths of a percent, how many shells a board has of it, and what they hold. */
const pools: [weight: number, shells: number, things: Thing[]][] = [
  [
    400,
    2,
    [
      [FRAME, 1, 1],
      [SEAL, 6],
      [Item.Jade, 500],
      [Item.Silk, 6],
      [Item.RarePetEgg, 5],
    ],
  ],
  [
    2400,
    5,
    [
      [SEAL, 1],
      [Item.Jade, 80],
      [Item.Silk, 1],
      [Item.Dye, 6],
      [Item.KingFeather, 4],
      [CORAL, 12],
      [Item.RarePetEgg, 1],
      [Item.BoxKey, 40],
    ],
  ],
  [
    7200,
    9,
    [
      [CORAL, 3],
      [Item.BoxKey, 10],
      [Item.Gold, 2500],
      [Item.Haste, 4],
      [Item.Dye, 2],
      [Item.Jade, 15],
      [CORAL, 5],
      [Item.BoxKey, 6],
      [Item.Gold, 1500],
      [Item.Haste, 2],
      [Item.SkillBook, 1],
    ],
  ],
];

const tasks: EventTask[] = [
  { kind: TaskKind.OpenBoxes, target: 50, reward: [PEARL, 1], cycle: DAILY },
  { kind: TaskKind.Fight, target: 3, reward: [PEARL, 1], jump: 301, cycle: DAILY },
  { kind: TaskKind.SummonBosses, target: 1, reward: [CORAL, 6], jump: 16, cycle: DAILY },
  { kind: TaskKind.OpenBoxes, target: 500, reward: [PEARL, 5] },
  { kind: TaskKind.SummonBosses, target: 15, reward: [SEAL, 2], jump: 16 },
];

const byPool = <Value>(value: (pool: (typeof pools)[number], i: number) => Value): Record<number, Value> =>
  Object.fromEntries(pools.map((pool, i) => [i + 1, value(pool, i)]));
const ids = (list: readonly { id: number }[]): number[] => list.map(({ id }) => id);

const thing = (i: number, id: number, icon: string, quality: number) => ({
  id,
  name: NAME + i,
  desc: DESCRIPTION + i,
  icon,
  quality,
  type: 1,
  ifShow: 1,
  itemWay: [JUMP],
});

export const tables = {
  ActivityConfig: {
    [EVENT]: { id: EVENT, activityType: KIND, conditions: fromLevel(10), when: { from: 15, days: 7, pause: 21 } },
  },
  Activity41Config: {
    [EVENT]: {
      rewardShow: byPool(([, , things]) => things.map(([id, count, limit = 0]) => ({ id, count, limit }))),
      rewardRateShow: byPool(([weight]) => weight),
      name: byPool((_, i) => POOL + 1 + i),
      rewardPool: byPool(([, shells]) => shells),
      cost: [
        { id: PEARL, count: 1 },
        { id: PEARL, count: 5 },
      ],
      refreshCost: [null, ...[1000, 2000, 3000, 5000].map((count) => ({ id: Item.Gold, count }))],
      giftId: ids(gifts),
      shopId: ids(market),
      taskIds: tasks.map((_, i) => FIRST_TASK + i),
      finds: [{ id: PEARL, rate: 80 }],
    },
  },
  Activity41DoubleConfig: Object.fromEntries(Array.from({ length: TIERS }, (_, i) => [i + 1, { rate: 100 * (i + 1) }])),
  ActivityShopConfig: { [EVENT]: soldBy(offers) },
  TaskConfig: eventTasks(FIRST_TASK, TASK, tasks),
  AssetsConfig: {
    [PEARL]: thing(0, PEARL, 'item_water_pearl', 5),
    [CORAL]: thing(1, CORAL, 'item_coral', 4),
    [SEAL]: thing(2, SEAL, 'item_dragon_seal', 6),
    [FRAME]: {
      id: FRAME,
      name: NAME + 3,
      desc: DESCRIPTION + 3,
      icon: 'head_frame_dragon',
      quality: 7,
      type: 10,
      ifShow: 1,
      param: FRAME,
    },
  },
  FashionConfig: {
    [FRAME]: {
      id: FRAME,
      itemId: FRAME,
      type: FRAMES,
      appearIds: [FRAME],
      desc: LOOK_WAY + FRAMES,
      priority: 48,
      attrs: { 1: 400 },
      swaps: [{ id: Item.Silk, count: 4 }],
    },
  },
  AppearanceConfig: { [FRAME]: { picture: 'head_frame_dragon' } },
  ItemWayConfig: { [JUMP]: { name: WAY, systemId: ACTIVITY_WAY, sceneId: JUMP, value: KIND } },
  RuleConfig: { [EVENT]: { id: EVENT, name: HELP, text: HELP + 1 } },
};
