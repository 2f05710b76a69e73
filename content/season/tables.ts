/*
 * Builds the configuration tables of a flower event that returns in seasonal editions: a draw, a
 * week of daily rewards and an exchange shop, each a separate activity. The short tuples for
 * prizes, days and tasks come first, and `tables` joins the rows made from them with items, help
 * page, shops and schedule. `inEach` repeats a row under the consecutive ids of the seasons; only
 * ids, start days and themes differ between them. Prize ids and day numbers follow from positions
 * in the lists, so moving a line renumbers its neighbours.
 */
import type { HighPrizeRow, PrizeRow } from '../../src/activity/season/rows';
import {
  cardGround,
  eventTasks,
  eventWay,
  fromLevel,
  headFrame,
  helpPage,
  Item,
  items,
  joined,
  numbered,
  soldBy,
  stack,
  TaskKind,
  title,
  words,
} from '../kit';
import { landscapes, shares } from './landscapes';
import { CARD, DEW, FRAME, LETTER, PETAL, packs, shelves, TITLE } from './offers';

/**
 * The first activity id of each part. `inEach` adds the season to it, so the draw takes 4601 to
 * 4604, and the gap of 100 keeps the three ranges apart.
 */
const [DRAW, WEEK, EXCHANGE] = [4601, 4701, 4801];
/**
 * The activity type of each part. The same numbers appear in the names of the tables below, such
 * as `Activity47Config` for the part with type 47.
 */
const KINDS = { [DRAW]: 46, [WEEK]: 47, [EXCHANGE]: 48 };
/** The shop stays open two days longer. */
const [FIRST_DAY, DAYS, MORE, CYCLE] = [6, 14, 2, 28];

/** Creates rows for the four seasons, which alternate. Each is a separate activity, with consecutive ids. */
const inEach = <Row>(first: number, rowOf: (season: number) => Row): Record<number, Row> =>
  Object.fromEntries(landscapes.map((_, season) => [first + season, rowOf(season)]));

/**
 * One line of a prize list, used both for the buds and for the wheel. The weight is copied to the
 * row unchanged and the weights of a list need no fixed sum.
 */
type Prize = [item: number, count: number, weight: number];

// ---- the rewards of a bud, by quality, the best first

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
/**
 * Quality counts from 1 and `i` from 0, so the first prize of quality 1 gets 101 and the fourth of
 * quality 4 gets 404. With more than 100 prizes in one quality, the ids would run into those of
 * the next.
 */
const idOf = (quality: number, i: number): number => 100 * quality + i + 1;
/**
 * One record for each quality, keyed by prize id: the first holds 101 to 103, the second 201 to
 * 204.
 */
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
/**
 * A flat list, unlike `prizes`, since each row carries its own quality. The ids come from the same
 * formula, so 101 exists in both reward tables and means a different prize in each. Only the frame
 * and the card are marked as high rewards.
 */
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
/**
 * Returns the ids in the order of the lines in `seasons`. `Activity46SelectConfig` puts just the
 * first of them into its entry 1 and all of them into entry 2. For quality 1 that is 101, the
 * frame, and then 101 to 104, so the first line of a season has a special role.
 */
const offered = (quality: number) => highPrizes.filter((row) => row.quality === quality).map(({ id }) => id);

// ---- tasks and days

const tasks = eventTasks(64_601, [
  { says: '今日打开60个宝箱', kind: TaskKind.OpenBoxes, target: 60, gives: { [DEW]: 2, [LETTER]: 5 }, daily: true },
  { says: '今日闯关3次', kind: TaskKind.Fight, target: 3, gives: { [DEW]: 1, [LETTER]: 3 }, daily: true },
  { says: '今日召唤2次妖王', kind: TaskKind.SummonBosses, target: 2, gives: { [DEW]: 1, [LETTER]: 3 }, daily: true },
  { says: '今日出售30件装备', kind: TaskKind.SellPieces, target: 30, gives: { [LETTER]: 5 }, daily: true },
]);

/**
 * The position gives the day, starting with 1. Days 3 and 7 set `show`; for the others it stays
 * undefined.
 */
const days: [item: number, count: number, show?: number][] = [
  [DEW, 3],
  [Item.BoxKey, 30],
  [DEW, 5, 1],
  [LETTER, 20],
  [Item.Silk, 2],
  [DEW, 5],
  [DEW, 10, 1],
];

// ---- items

const CHARM = { 1: 400 };
/**
 * The items, frame, card and title that the event brings along. Their ids are shared with the
 * offers, so the shops and the prize lists refer to the same things.
 */
const things = joined(
  items(
    [
      {
        id: DEW,
        called: '花露',
        says: '用来唤醒百宝花苞。没用完的可以留到下次花会',
        icon: 'item_flower_dew',
        quality: 5,
      },
      {
        id: LETTER,
        called: '花笺',
        says: '在花市里换取好物。没用完的可以留到下次花会',
        icon: 'item_flower_letter',
        quality: 4,
      },
      { id: PETAL, called: '时光花瓣', says: '集齐四片，四时轮便会转动', icon: 'item_time_petal', quality: 6 },
    ],
    { itemWay: [DRAW] },
  ),
  headFrame({ id: FRAME, called: '百花头像框', says: '四时轮春色之赏', picture: 'head_frame_blossom', attrs: CHARM }),
  cardGround({ id: CARD, called: '花会名片', says: '四时轮春色之赏', picture: 'season_card' }),
  title({
    id: TITLE,
    called: '惜花人',
    says: '花市里的称号，送给常来的客人',
    picture: 'title_blossom',
    icon: 'item_blossom_title',
    quality: 6,
    attrs: { 1: 500, 2: 60 },
  }),
);

/** The rewards of each part of the event. */
const entries: [called: string, ...items: number[]][] = [
  ['百宝花苞', FRAME, CARD, Item.Jade],
  ['花市', TITLE, Item.Silk, Item.KingFeather],
  ['花农手记', DEW, LETTER],
  ['花匠礼盒', DEW, Item.Jade, Item.Silk],
];

/**
 * Task ids are read back from the finished `tasks`, so a new task joins the draw without a second
 * list. `Activity46ShowConfig` is the exception among the event tables: it has one entry for each
 * wheel season and is not repeated for each activity.
 */
export const tables = joined(
  things,
  tasks,
  eventWay(KINDS[DRAW], DRAW, '四时花会'),
  eventWay(KINDS[EXCHANGE], EXCHANGE, '花市'),
  helpPage(109, '四时花会', [
    '用花露唤醒百宝花苞，每次都有收获。花露来自花农手记、七日花信和花匠礼盒，宝箱里偶尔也有。',
    '花苞每开10次带来一片时光花瓣，集齐四片，四时轮就会转动：停在哪个时节，就从那个时节的奖励里挑一件。',
    '花笺可以在花市换取好物。在花市花的花笺越多，开放的货架越多。',
    '花会结束后，花市还会再开两天。没用完的花露、花笺和花瓣都会保留；没来得及挑选的奖励会由邮件寄出。',
  ]),
  {
    ActivityConfig: Object.assign(
      {},
      ...Object.entries(KINDS).map(([key, activityType]) => {
        // Object keys are strings. Without the conversion, the comparison with `EXCHANGE` would
        // fail and adding season 1 to "4601" would give "46011".
        const first = Number(key);
        // This hides the outer list of daily rewards. The exchange runs 16 days, the other parts
        // 14.
        const days = first === EXCHANGE ? DAYS + MORE : DAYS;
        // The seasons start on days 6, 34, 62 and 90. Days and pause add up to the full round of 4
        // × 28 = 112 days for each part, with a pause of 98 days after 14 and of 96 after 16. That
        // keeps the exchange in step with the draw although it runs longer.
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
      taskIds: Object.keys(tasks.TaskConfig).map(Number),
      baseRewardWeight: { 1: 3, 2: 12, 3: 35, 4: 50 },
      highRewardWeight: numbered(shares),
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
        entries.map(([called, ...items], i) => ({
          name: words(called),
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
  },
);
