/*
 * Builds the configuration tables of the arena from a few constants: the calendar of weekly
 * seasons, rules, robots, rewards by place, the pass, tasks, titles and items. Times derive from
 * one first Monday, and the hours of guessing and fighting are shared by the calendar and the base
 * rules. Row builders turn compact tuples into full rows, and the exported object at the end
 * gathers them under their table names. Packs and robots come from their own modules, so their ids
 * agree with the rows here.
 */
import { Compare, Measure } from '../../src/core/ids';
import type { ArenaBase, MatchRow, PassRow, PlaceRewardRow } from '../../src/modes/topArena/tables';
import { byId, helpPage, Item, stack, weeksFrom, words } from '../kit';
import { fromLevel, inCalendar } from '../systems';
import { TaskKind } from '../tasks/kinds';
import { packs } from './offers';
import { ROBOTS, robots } from './robots';
import { ARENA_COIN, CHIP, LEVEL, TICKET } from './things';

/**
 * One id ties together the system's entry, the visibility of its items, the link to it, the raid
 * preset and the opening conditions.
 */
const SYSTEM = 322;
export const TEXT = 30_125_000;
/** The help page of the arena. */
const HELP = 108;

/**
 * In milliseconds, as the season's timestamps need them. Values of the base rules and the ticket
 * refresh are divided by 1000 because they are in seconds.
 */
const [HOUR, DAY] = [3_600_000, 86_400_000];

// ---- seasons of one week each

const FIRST_MONDAY = Date.parse('2025-01-06T00:00:00+08:00');
/**
 * Used as the length of both the calendar and the shop table, so every season id has its packs.
 */
const SEASONS = weeksFrom(FIRST_MONDAY);
/**
 * Hours of the day. Ten o'clock becomes 36000 seconds in the base rules, and the fights 68400,
 * 72000 and 75600. The calendar uses the same hours for locking and settling.
 */
const [GUESSES, FIGHTS] = [10, [19, 20, 21]];
/**
 * Days after the start of the season, with Monday as 0.
 */
const [FRIDAY, SATURDAY, SUNDAY] = [4, 5, 6];

/** Large and small tournaments alternate. In both, 64 players remain on Friday and eight on Saturday. */
const season = (i: number): MatchRow => {
  // The index counts from 0, so index 1 starts on 13 January 2025, at midnight in UTC+8.
  const start = FIRST_MONDAY + 7 * i * DAY;
  // Index 0, and with it every odd id, is a large tournament. The pass table needs a key for both
  // sizes.
  const matchMode = i % 2 ? 64 : 512;
  // The large tournament needs one more round in groups of eight, 512 / 8 = 64, so its main part
  // starts on Thursday instead of Friday. Attributes lock on Friday at 10:00, the last fight on
  // Saturday at 21:00 is also the time of settling, and the season ends on Sunday at 23:00, an
  // hour before the next one.
  return {
    id: i + 1,
    matchMode,
    startTime: start,
    promotionStartTime: start + (matchMode === 64 ? FRIDAY : FRIDAY - 1) * DAY,
    attrsLockTime: start + FRIDAY * DAY + GUESSES * HOUR,
    gamePassStartTime: start,
    settleTime: start + SATURDAY * DAY + FIGHTS[2] * HOUR,
    endTime: start + SUNDAY * DAY + 23 * HOUR,
  };
};

/**
 * The initial robot is the last id, which is also the weakest, since robot levels fall as ids
 * rise. The intersection adds the server names of the robots to the base type.
 */
const base: ArenaBase & { robotSever: number[] } = {
  auditionInitialRank: 1000,
  initialRobotId: ROBOTS,
  auditionCost: stack(TICKET, 1),
  auditionRefreshCost: stack(Item.Jade, 10),
  auditionRewards: [stack(CHIP, 60), stack(Item.Gold, 600), stack(Item.BoxKey, 4)],
  auditionLostRewards: [stack(CHIP, 30), stack(Item.Gold, 200)],
  guessTime: (GUESSES * HOUR) / 1000,
  roundFightTime: FIGHTS.map((hour) => (hour * HOUR) / 1000),
  battleLastTime: 300,
  guessCut: 500,
  minGuessOdds: 11_000,
  maxGuessOdds: 200_000,
  guessMinBet: 100,
  guessMaxBet: 5000,
  guessConfirm: 1000,
  guessExchange: 1,
  guessFailReturn: 2000,
  passGuessFailReturn: 5000,
  gamePassMultiple: 35_000,
  gamePassPrivilegeMultiple: 25_000,
  supportRewards: [stack(Item.Jade, 30), stack(Item.BoxKey, 10), stack(CHIP, 100)],
  robotSever: ['蓬莱', '昆仑', '瀛洲', '方丈', '丹丘', '青城'].map(words),
};

// ---- rewards by place

const [POPULAR, STRONGEST, KNOWING] = [11_240, 11_237, 11_241];
/**
 * Both ranks are inclusive, so the next row has to start one after the last to avoid gaps and
 * overlaps.
 */
type Place = readonly [from: number, to: number, jade: number, coins: number];
/** Rewards by rank. The first one also gets the title of the ranking. */
const places = (title: number, rows: readonly Place[]): Record<number, PlaceRewardRow> =>
  Object.fromEntries(
    rows.map(([rankMin, rankMax, jade, coins], i) => {
      // Keys are a tenth of the jade: 600 jade brings 60 keys. Amounts of jade should therefore be
      // multiples of 10.
      const usual = [stack(Item.Jade, jade), stack(ARENA_COIN, coins), stack(Item.BoxKey, jade / 10)];
      // Only the first row adds the title, so it must cover rank 1 alone or several players would
      // get it.
      return [i + 1, { id: i + 1, rankMin, rankMax, rewards: i ? usual : [stack(title, 1), ...usual] }];
    }),
  );
/**
 * Shared by the popularity and the prediction rankings, whose rewards differ only in the title.
 */
const inList: Place[] = [
  [1, 1, 600, 2000],
  [2, 2, 500, 1600],
  [3, 3, 400, 1300],
  [4, 10, 300, 1000],
  [11, 30, 200, 600],
  [31, 100, 100, 300],
];

// ---- the pass, a row a day

const pass = Array.from({ length: 7 }, (_, i): PassRow => {
  // Days count from 1 and become the keys of the pass table.
  const day = i + 1;
  // The second track rises from 70 jade on day 1 to 120 on day 6, 570 in total, and ends with dye
  // on day 7.
  return {
    day,
    rewards: [stack(CHIP, 100), stack(Item.BoxKey, 5)],
    eRewards: [stack(CHIP, 300), day === 7 ? stack(Item.Dye, 10) : stack(Item.Jade, 60 + 10 * day)],
  };
});
/**
 * The same rows serve both tournament sizes; a change affects the two alike.
 */
const passRows = Object.fromEntries(pass.map((row) => [row.day, row]));

/**
 * Keyed by offer id, so the limits come straight from the packs and can't drift from the shop.
 * Every season refers to this one object.
 */
const packRows = Object.fromEntries(
  packs.map(({ id, limit = 0, limitType = 0 }) => [id, { shopId: id, limit, limitType }]),
);

// ---- season tasks

const FIRST_TASK = 61_201;
/**
 * Ids follow the position in this list, so new tasks belong at the end. Together the eight tasks
 * bring 1700 chips.
 */
export const tasks: [text: string, kind: TaskKind, target: number, chips: number][] = [
  ['在海选中挑战3次', TaskKind.FightForPlaces, 3, 100],
  ['在海选中挑战10次', TaskKind.FightForPlaces, 10, 200],
  ['在海选中挑战25次', TaskKind.FightForPlaces, 25, 400],
  ['在正赛中获胜1场', TaskKind.WinRaces, 1, 200],
  ['在正赛中获胜3场', TaskKind.WinRaces, 3, 400],
  ['支持看好的道友1次', TaskKind.BackPlayers, 1, 100],
  ['支持看好的道友5次', TaskKind.BackPlayers, 5, 200],
  ['敬贺本届冠军', TaskKind.HonourChampion, 1, 100],
];
/**
 * Gold is five times the chips. The third task gets id 61203, 400 chips and 2000 gold.
 */
const taskRows = tasks.map(([says, activeId, taskValue1, chips], i) => ({
  id: FIRST_TASK + i,
  type: 12,
  textId: words(says),
  activeId,
  taskValue1,
  reward: [stack(CHIP, chips), stack(Item.Gold, 5 * chips)],
  preId: 0,
  nextId: 0,
}));

// ---- titles of the champions

const titles = [POPULAR, STRONGEST, KNOWING];
/**
 * The kind of the three rows in FashionConfig. Each title uses one id as item, fashion and
 * appearance alike.
 */
const TITLE = 101;

/** The link to the arena, as a source of its items. */
const ENTRANCE = 411;
export const WAY = 30_128_000;

/**
 * Builds the ticket, chip and coin, which share quality, type and source. Titles are items of
 * another type and are built separately in the table.
 */
const thing = (id: number, called: string, says: string, icon: string) => ({
  id,
  name: words(called),
  desc: words(says),
  icon,
  quality: 5,
  type: 1,
  ifShow: SYSTEM,
  itemWay: [ENTRANCE],
});

/**
 * Shared by both entries of SlapPicConfig, so they depend on the same system.
 */
const whenOpen = [{ type: Measure.System, value: SYSTEM, cond: Compare.Equal }];

/**
 * The second robot rule repeats the ids 453 to 512 over ranks 513 to 1001. Sixty ids in a row
 * match the sixty names, so no name occurs twice within one turn. In the guess table each band
 * ends where the next begins, and the last one, from 6, ends at 1000. A ticket returns every 7200
 * seconds, so ten take 20 hours.
 */
export const tables = {
  TopArenaOpenConfig: byId(Array.from({ length: SEASONS }, (_, i) => season(i))),
  TopArenaBaseConfig: base,
  TopArenaRobotConfig: byId(robots()),
  TopArenaRobotRuleConfig: {
    1: { id: 1, rankMin: 1, rankMax: ROBOTS, robotId: Array.from({ length: ROBOTS }, (_, i) => i + 1) },
    // The weakest robots fill the places below the qualified players in turn.
    2: { id: 2, rankMin: ROBOTS + 1, rankMax: 1001, robotId: Array.from({ length: 60 }, (_, i) => ROBOTS - 59 + i) },
  },
  TopArenaHotRankRewardConfig: places(POPULAR, inList),
  TopArenaBattleRankRewardConfig: places(STRONGEST, [
    [1, 1, 1500, 5000],
    [2, 2, 1000, 3500],
    [3, 4, 800, 2500],
    [5, 8, 600, 2000],
    [9, 64, 300, 1000],
    [65, 512, 150, 400],
  ]),
  TopArenaBetRankRewardConfig: places(KNOWING, inList),
  TopArenaShopConfig: Object.fromEntries(Array.from({ length: SEASONS }, (_, i) => [i + 1, packRows])),
  TopArenaGuessShowConfig: Object.fromEntries(
    [0, 1, 1.5, 3, 6].map((rateMin, i, all) => [
      i + 1,
      { rateMin, rateMax: all[i + 1] ?? 1000, res: `arena_guess_${i + 1}` },
    ]),
  ),
  TaskConfig: byId(taskRows),
  FashionConfig: byId(
    titles.map((id) => ({
      id,
      itemId: id,
      type: TITLE,
      appearIds: [id],
      desc: words('巅峰竞技的三榜魁首'),
      priority: 80,
    })),
  ),
  AppearanceConfig: Object.fromEntries(titles.map((id) => [id, { picture: `title_${id}` }])),
  TopArenaPassConfig: { 512: passRows, 64: passRows },
  AssetsConfig: {
    [TICKET]: thing(TICKET, '海选令', '巅峰竞技海选时，挑战一位道友要用一枚。每两小时恢复一枚。', 'item_arena_ticket'),
    [CHIP]: thing(CHIP, '竞猜券', '在巅峰竞技支持看好的道友。海选和任务都能得到。', 'item_arena_chip'),
    [ARENA_COIN]: thing(ARENA_COIN, '竞技币', '竞猜和上榜得来的钱币，可在巅峰竞技的商店里兑换。', 'item_arena_coin'),
    ...byId(
      titles.map((id, i) => ({
        id,
        name: words(['万人空巷', '天下第一', '慧眼伯乐'][i]),
        desc: words('巅峰竞技的三榜魁首'),
        icon: `item_title_${id}`,
        quality: 8,
        type: 10,
        param: id,
        ifShow: 1,
      })),
    ),
  },
  ItemWayConfig: { [ENTRANCE]: { name: words('参加巅峰竞技'), systemId: SYSTEM, sceneId: ENTRANCE } },
  AssetsRefreshConfig: { [TICKET]: { id: TICKET, countMax: 10, time: (2 * HOUR) / 1000 } },
  RaidPresetConfig: { [SYSTEM]: { id: SYSTEM, system: SYSTEM } },
  ...helpPage(HELP, '巅峰竞技说明', [
    '每周一开赛，先是海选：挑战名次在你之前的道友，胜了就取而代之。海选在正赛前一小时截止。',
    '正赛每轮八人一组，每晚三场定胜负，只有一人晋级。大赛512人起，小赛64人起，最后八人决出天下第一。',
    '每轮抽签之后可以锁定属性：从此便以当时的实力出战。64强赛竞猜开始时，所有人的属性都会锁定。',
    '64强和8强可以用竞猜券支持看好的道友，猜中得竞技币，猜错也按注数退回一部分竞技币。',
    '周六决出冠军并结算三榜，周日为冠军庆典。',
    '道友之间交手时伤害较低，第八回合起逐回合提高，这样各种绝学都有机会施展。',
  ]),
  SlapPicConfig: { 7: { conditions: whenOpen }, 10: { conditions: whenOpen } },
  SystemConfig: {
    [SYSTEM]: {
      id: SYSTEM,
      name: words('巅峰竞技'),
      does: words('各界强者齐聚，可以参赛，也可以竞猜。'),
      icon: 'entry_arena_top_png',
      conditions: fromLevel(LEVEL),
      ...inCalendar(36, 'summit', Item.Jade, 100),
    },
  },
};
