import type { HighPrizeRow, PrizeRow } from '../../src/activity/season/rows';
import { Item, numbered, stack } from '../kit';
import { soldBy } from '../shop/goods';
import { fromLevel } from '../systems';
import { TaskKind } from '../tasks/kinds';
import { WAY as LOOK_WAY } from '../wardrobe/decorations';
import { landscapes } from './landscapes';
import { CARD, DEW, FRAME, LETTER, PETAL, packs, shelves, TITLE } from './offers';
import { DESCRIPTION, ENTRY, HELP, NAME, TASK, WAY } from './texts';

const [DRAW, WEEK, EXCHANGE] = [4601, 4701, 4801];
const KINDS = { [DRAW]: 46, [WEEK]: 47, [EXCHANGE]: 48 };
/** The shop stays open for two more days. */
const [FIRST_DAY, DAYS, MORE, CYCLE] = [6, 14, 2, 28];
const FIRST_TASK = 64_601;
const ACTIVITY_WAY = -100;

/** Spring, summer, autumn and winter take turns. Each is an activity of its own; their ids follow one another. */
const inEach = <Row>(first: number, rowOf: (season: number) => Row): Record<number, Row> =>
  Object.fromEntries(landscapes.map((_, season) => [first + season, rowOf(season)]));

type Prize = [item: number, count: number, weight: number];

// ---- what a bud holds, by quality; the best first

const pools: Prize[][] = [
  [
    [Item.Jade, 300, 2],
    [Item.Silk, 5, 4],
    [LETTER, 60, 4],
  ],
  [
    [Item.Jade, 80, 3],
    [Item.KingFeather, 3, 3],
    [Item.Dye, 15, 3],
    [LETTER, 20, 3],
  ],
  [
    [LETTER, 8, 5],
    [Item.BoxKey, 12, 4],
    [Item.Haste, 6, 4],
  ],
  [
    [LETTER, 3, 5],
    [Item.Gold, 1500, 4],
    [Item.BoxKey, 5, 4],
    [Item.Feather, 5, 3],
  ],
];
const idOf = (quality: number, i: number): number => 100 * quality + i + 1;
const prizes = pools.map((pool, q) =>
  Object.fromEntries(
    pool.map(([id, count, weight], i): [number, PrizeRow] => [idOf(q + 1, i), { reward: stack(id, count), weight }]),
  ),
);

// ---- the wheel: spring, summer, autumn and winter

const seasons: Prize[][] = [
  [
    [FRAME, 1, 2],
    [CARD, 1, 2],
    [Item.Jade, 1200, 3],
    [LETTER, 240, 3],
  ],
  [
    [Item.Jade, 600, 3],
    [Item.Silk, 12, 3],
    [Item.KingFeather, 15, 4],
    [LETTER, 150, 4],
  ],
  [
    [Item.Jade, 360, 3],
    [Item.Silk, 6, 3],
    [Item.Dye, 40, 4],
    [LETTER, 90, 4],
  ],
  [
    [Item.BoxKey, 100, 3],
    [Item.Haste, 30, 3],
    [Item.Gold, 20_000, 3],
    [LETTER, 60, 3],
  ],
];
const highPrizes = seasons.flatMap((season, q) =>
  season.map(
    ([id, count, weight], i): HighPrizeRow => ({
      id: idOf(q + 1, i),
      reward: stack(id, count),
      weight,
      quality: q + 1,
      isHighReward: Number(id === FRAME || id === CARD),
    }),
  ),
);
const offered = (quality: number) => highPrizes.filter((row) => row.quality === quality).map(({ id }) => id);

// ---- tasks and days

const tasks: [kind: TaskKind, target: number, rewards: Record<number, number>, jump?: number][] = [
  [TaskKind.OpenBoxes, 60, { [DEW]: 2, [LETTER]: 5 }],
  [TaskKind.Fight, 3, { [DEW]: 1, [LETTER]: 3 }, 301],
  [TaskKind.SummonBosses, 2, { [DEW]: 1, [LETTER]: 3 }, 16],
  [TaskKind.SellPieces, 30, { [LETTER]: 5 }],
];
const taskRows = tasks.map(([activeId, taskValue1, rewards, jump], i) => ({
  id: FIRST_TASK + i,
  type: 0,
  textId: TASK + i,
  activeId,
  taskValue1,
  updateCycle: 1,
  reward: Object.entries(rewards).map(([id, count]) => stack(Number(id), count)),
  preId: 0,
  nextId: 0,
  ...(jump && { guide: 2, guideValue: jump, guideValueATest: jump }),
}));

const days: [item: number, count: number, show?: number][] = [
  [DEW, 3],
  [Item.BoxKey, 30],
  [DEW, 5, 1],
  [LETTER, 20],
  [Item.Silk, 2],
  [DEW, 5],
  [DEW, 10, 1],
];

// ---- things

const ways = { itemWay: [DRAW, EXCHANGE] };
const things = [
  { id: DEW, icon: 'item_flower_dew', quality: 5, ...ways },
  { id: LETTER, icon: 'item_flower_letter', quality: 4, ...ways },
  { id: PETAL, icon: 'item_time_petal', quality: 6, ...ways },
  { id: FRAME, icon: 'head_frame_blossom', quality: 7, type: 10, param: FRAME },
  { id: CARD, icon: 'season_card', quality: 7, type: 10, param: CARD },
  { id: TITLE, icon: 'item_blossom_title', quality: 6, type: 10, param: TITLE },
].map((row, i) => ({ type: 1, ifShow: 1, name: NAME + i, desc: DESCRIPTION + i, ...row }));

const looks: [id: number, type: number, picture: string, attrs?: Record<number, number>][] = [
  [FRAME, 103, 'head_frame_blossom', { 1: 400 }],
  [CARD, 200, 'season_card'],
  [TITLE, 101, 'title_blossom', { 1: 500, 2: 60 }],
];

export const tables = {
  ActivityConfig: Object.assign(
    {},
    ...Object.entries(KINDS).map(([key, activityType]) => {
      const first = Number(key);
      const days = first === EXCHANGE ? DAYS + MORE : DAYS;
      return inEach(first, (season) => ({
        id: first + season,
        activityType,
        conditions: fromLevel(10),
        when: { from: FIRST_DAY + CYCLE * season, days, pause: CYCLE * landscapes.length - days },
      }));
    }),
  ),
  Activity46Config: inEach(DRAW, () => ({
    cost: stack(DEW, 1),
    timePuzzleItem: PETAL,
    timePuzzleNeed: 4,
    baseCount: 10,
    taskIds: taskRows.map(({ id }) => id),
    baseRewardWeight: { 1: 3, 2: 12, 3: 35, 4: 50 },
    highRewardWeight: { 1: 16, 2: 24, 3: 28, 4: 32 },
    choices: 3,
    finds: [{ id: DEW, rate: 100 }],
  })),
  Activity46BaseRewardConfig: inEach(DRAW, () => numbered(prizes)),
  Activity46HighRewardConfig: inEach(DRAW, () => Object.fromEntries(highPrizes.map((row) => [row.id, row]))),
  Activity46SelectConfig: inEach(DRAW, () =>
    numbered(
      seasons.map((_, q) => ({ 1: { rewardIds: offered(q + 1).slice(0, 1) }, 2: { rewardIds: offered(q + 1) } })),
    ),
  ),
  Activity46ShowConfig: numbered(
    seasons.map((_, q) => ({ turntableBgImg: `season_wheel_${q + 1}`, turntableNameImg: `season_name_${q + 1}` })),
  ),
  Activity46ThemeConfig: inEach(EXCHANGE, (season) =>
    numbered(
      [
        [FRAME, CARD, Item.Jade],
        [TITLE, Item.Silk, Item.KingFeather],
        [DEW, LETTER],
        [DEW, Item.Jade, Item.Silk],
      ].map((items, i) => ({
        name: ENTRY + i + 1,
        icon: `season_entry_${season + 1}_${i + 1}`,
        theme: season + 1,
        rewards: items.map((id) => stack(id, 1)),
      })),
    ),
  ),
  Activity47Config: inEach(WEEK, () =>
    numbered(days.map(([id, count, show], i) => ({ day: i + 1, rewards: [stack(id, count)], show }))),
  ),
  Activity48GiftConfig: inEach(EXCHANGE, () =>
    numbered(shelves.flatMap(([count, goods]) => goods.map(({ id }) => ({ count, shop: id })))),
  ),
  ActivityShopConfig: {
    ...inEach(DRAW, () => soldBy(packs)),
    ...inEach(EXCHANGE, () => soldBy(shelves.flatMap(([, goods]) => goods))),
  },
  TaskConfig: Object.fromEntries(taskRows.map((row) => [row.id, row])),
  AssetsConfig: Object.fromEntries(things.map((row) => [row.id, row])),
  FashionConfig: Object.fromEntries(
    looks.map(([id, type, , attrs]) => [
      id,
      { id, itemId: id, type, appearIds: [id], desc: LOOK_WAY + type, priority: id % 100, ...(attrs && { attrs }) },
    ]),
  ),
  AppearanceConfig: Object.fromEntries(looks.map(([id, , picture]) => [id, { picture }])),
  FashionBgConfig: { [CARD]: { banner: 'season_card' } },
  ItemWayConfig: {
    [DRAW]: { name: WAY, systemId: ACTIVITY_WAY, sceneId: DRAW, value: KINDS[DRAW] },
    [EXCHANGE]: { name: WAY + 1, systemId: ACTIVITY_WAY, sceneId: EXCHANGE, value: KINDS[EXCHANGE] },
  },
  RuleConfig: { 109: { id: 109, name: HELP, text: HELP + 1 } },
};
