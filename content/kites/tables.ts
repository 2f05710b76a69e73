import { type KitesRow, WIND } from '../../src/activity/kites/rules';
import { LimitType } from '../../src/shop/shop/rows';
import { AFFINITY, COIN, DYE, FEATHER, FEATHER_KING, HASTE, JADE, KEY, SCROLL, SILK, soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { type EventTask, eventTasks } from '../tasks/events';
import { TaskKind } from '../tasks/kinds';
import { titleOf } from '../wardrobe/decorations';
import { FOIL, offers, THREAD } from './offers';
import { HELP, NAME, TASK, WAY } from './texts';

const [EVENT, KIND] = [2601, 26];
const FIRST_TASK = 65_601;
const DAILY = 1;
const TITLE = 10_156;
const ACTIVITY_WAY = -100;

type Thing = readonly [item: number, count: number];
const stack = ([id, count]: Thing) => ({ id, count });
const numbered = <Row>(rows: readonly Row[]): Record<number, Row> =>
  Object.fromEntries(rows.map((row, i) => [1 + i, row]));

/** More than a day counts, so that nobody must do them all. */
const tasks: [wind: number, EventTask][] = [
  [10, { kind: TaskKind.OpenBoxes, target: 30, jump: 1, cycle: DAILY }],
  [15, { kind: TaskKind.OpenBoxes, target: 80, jump: 1, cycle: DAILY }],
  [15, { kind: TaskKind.Fight, target: 3, jump: 301, cycle: DAILY }],
  [10, { kind: TaskKind.SummonBosses, target: 2, jump: 16, cycle: DAILY }],
  [10, { kind: TaskKind.SellPieces, target: 20, jump: 1, cycle: DAILY }],
  [10, { kind: TaskKind.MakeHaste, target: 10, jump: 1, cycle: DAILY }],
];

const track: [score: number, ...Thing[]][] = [
  [20, [THREAD, 10], [KEY, 20]],
  [40, [THREAD, 15], [COIN, 2000]],
  [60, [THREAD, 15], [FOIL, 1]],
  [80, [THREAD, 20], [HASTE, 10]],
  [100, [THREAD, 20], [JADE, 30]],
  [120, [THREAD, 30], [FOIL, 2]],
];

/** What can be had in each height, and what comes with the first thing there. */
const heights: [bonus: Thing, ...[reward: Thing, cost: Thing, limit: number][]][] = [
  [
    [KEY, 30],
    [[KEY, 20], [THREAD, 10], 10],
    [[COIN, 2000], [THREAD, 8], 10],
    [[FEATHER, 5], [THREAD, 12], 5],
    [[HASTE, 4], [THREAD, 6], 10],
    [[AFFINITY, 5], [THREAD, 10], 5],
    [[JADE, 20], [THREAD, 15], 5],
  ],
  [
    [HASTE, 10],
    [[HASTE, 10], [THREAD, 14], 8],
    [[AFFINITY, 12], [THREAD, 20], 5],
    [[DYE, 5], [THREAD, 20], 5],
    [[FEATHER, 12], [THREAD, 25], 5],
    [[KEY, 60], [THREAD, 28], 5],
    [[COIN, 8000], [THREAD, 28], 5],
  ],
  [
    [JADE, 50],
    [[FEATHER_KING, 3], [THREAD, 30], 5],
    [[SCROLL, 2], [THREAD, 30], 4],
    [[SILK, 1], [THREAD, 30], 5],
    [[JADE, 60], [THREAD, 40], 5],
    [[DYE, 12], [THREAD, 42], 3],
    [[FOIL, 1], [THREAD, 50], 2],
  ],
  [
    [SILK, 2],
    [[TITLE, 1], [FOIL, 6], 1],
    [[SILK, 3], [FOIL, 2], 3],
    [[JADE, 120], [FOIL, 2], 3],
    [[FEATHER_KING, 8], [FOIL, 2], 3],
    [[SCROLL, 6], [FOIL, 2], 3],
    [[AFFINITY, 60], [FOIL, 2], 3],
  ],
];

const settings: KitesRow = {
  turns: 3,
  scoreMax: 60,
  banner: 'kite_meadow',
  layerIcons: heights.map((_, i) => `kite_height_${i + 1}`),
};

const ways = { itemWay: [EVENT] };

export const tables = {
  ActivityConfig: {
    [EVENT]: { id: EVENT, activityType: KIND, conditions: fromLevel(9), when: { from: 10, days: 7, pause: 14 } },
  },
  Activity26TypeConfig: { [EVENT]: settings },
  Activity26RewardConfig: {
    [EVENT]: numbered(track.map(([score, ...things]) => ({ score, rewards: things.map(stack) }))),
  },
  Activity26ScoreConfig: { [EVENT]: Object.fromEntries(tasks.map(([score], i) => [FIRST_TASK + i, { score }])) },
  Activity26Config: {
    [EVENT]: numbered(
      heights.flatMap(([bonus, ...goods], layer) =>
        goods.map(([reward, cost, limit], i) => ({
          index: layer + 1,
          sort: 100 * (layer + 1) + i + 1,
          cost: stack(cost),
          rewards: [stack(reward)],
          ...(!i && { extraRewards: [stack(bonus)] }),
          limit,
          limitType: LimitType.Event,
        })),
      ),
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
      { id: WIND, icon: 'item_kite_wind', quality: 5, type: 1, ifShow: 0 },
      { id: THREAD, icon: 'item_kite_thread', quality: 4, type: 1, ifShow: 1, ...ways },
      { id: FOIL, icon: 'item_kite_foil', quality: 6, type: 1, ifShow: 1, ...ways },
      { id: TITLE, icon: 'item_kite_title', quality: 7, type: 10, param: TITLE, ifShow: 1 },
    ].map((row, i) => [row.id, { ...row, name: NAME + 2 * i, desc: NAME + 2 * i + 1 }]),
  ),
  ...titleOf(TITLE, 'title_kite', { 1: 500, 2: 60 }, { swaps: [stack([SILK, 4])] }),
  ItemWayConfig: { [EVENT]: { name: WAY, systemId: ACTIVITY_WAY, sceneId: EVENT, value: KIND } },
  RuleConfig: { 57: { id: 57, name: HELP, text: HELP + 1 } },
};
