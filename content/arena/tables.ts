/*
 * Builds the tables of two arenas, one within a server and one across servers. Both share the same
 * helpers: robots get their strength from their place in a list, and rewards grow by the factor
 * `times`. The constants at the top tie the tables together, since the same ids and opening levels
 * recur in several of them.
 */
import type { Stack } from '../../src/ui/rows';
import { Item, stacks, words } from '../kit';
import { fromLevel, inCalendar } from '../systems';

export const CROSS_TICKET = 110;
const [ARENA, CROSS_ARENA] = [305, 317];
/**
 * Opening levels. The unlock conditions, the calendar and the shop offers share them, so a change
 * here moves all three.
 */
export const [OPENS, CROSS_OPENS] = [15, 33];
/**
 * In seconds. The rule texts count in 时辰 of two hours: a ticket every 2 * HOUR is their two per
 * two 时辰, and one every 4 * HOUR their one per two 时辰. Change both together.
 */
const HOUR = 3600;
export const TEXT = 30_123_000;
/**
 * Offsets within the block that starts at TEXT, so HELP is 30123010 and CROSS_ROBOT 30123200.
 */
export const [HELP, ITEM, ROBOT, CROSS_ROBOT] = [10, 20, 100, 200].map((part) => TEXT + part);

/**
 * Ids start at 1 and follow the order of the array, so inserting a row renumbers those after it.
 */
const numbered = <Row>(rows: readonly Row[]): Record<number, Row & { id: number }> =>
  Object.fromEntries(rows.map((row, i) => [i + 1, { id: i + 1, ...row }]));

// ---- robots

/** The robots that teach in the arena, from beginners to masters: suit and name. */
export const teachers: [suit: number, name: string][] = [
  [4, '扫地童子'],
  [1, '挑水师姐'],
  [5, '铁匠小周'],
  [9, '采药阿芷'],
  [3, '渡口船夫'],
  [7, '绣坊三娘'],
  [2, '醉卧道人'],
  [8, '听琴居士'],
  [10, '断桥刀客'],
  [13, '寒梅剑侍'],
  [12, '伏虎行者'],
  [11, '踏月飞仙'],
  [6, '守阁长老'],
];
/**
 * The order sets the strength: the first master has level 20, and the eighth 20 + 9 * 7 = 83.
 */
export const masters: [suit: number, name: string][] = [
  [4, '北冥渔翁'],
  [9, '西陵琴女'],
  [3, '南岭猎王'],
  [11, '东海鲛姬'],
  [7, '昆吾剑痴'],
  [13, '瑶台散花'],
  [10, '镇岳石将'],
  [6, '凌霄使者'],
];

/** Robots are slightly weaker than players of the same level. */
function robots(names: typeof teachers, from: number, step: number) {
  return numbered(
    names.map(([suit, name], i) => {
      const level = from + step * i;
      // Grows faster than the level: twice the level gives about 3.2 times the health. Level 6 has
      // about 1157.
      const health = 55 * level ** 1.7;
      // Attributes 2 and 3 are shares of the unrounded health; rounding comes last. At level 6 the
      // four values are 1157, 150, 69 and 49.
      const attributes = { 1: health, 2: 0.13 * health, 3: 0.06 * health, 4: 4 * level ** 1.4 };
      // Suit 4 gives the robotShow ids 301004, 302004, 303004 and 309004. The first teacher starts
      // with a score of 1048, just below the lowest limit of 1050.
      return {
        name: words(name),
        robotLv: level,
        score: 1000 + 8 * level,
        robotShow: [301, 302, 303, 309].map((kind) => 1000 * kind + suit),
        robotAttrs: Object.fromEntries(Object.entries(attributes).map(([id, value]) => [id, Math.round(value)])),
      };
    }),
  );
}

// ---- rewards

/** The score limits of the reward levels. */
const sections = [1050, 1150, 1300, 1500, 1700];
/**
 * Five limits separate six reward levels, so the 0 only adds an entry; the values themselves are
 * not used. With `times` 1 the lowest level gives 200 gold and 2 keys, the highest 600 and 7.
 */
const wins = (times: number): Stack[][] =>
  [0, ...sections].map((_, i) => stacks({ [Item.Gold]: times * (200 + 80 * i), [Item.BoxKey]: times * (2 + i) }));

/** The daily rewards in jade, by place. */
const places: [from: number, to: number, jade: number][] = [
  [1, 1, 120],
  [2, 2, 105],
  [3, 3, 95],
  [4, 10, 80],
  [11, 20, 65],
  [21, 50, 50],
  [51, 100, 35],
  [101, 999, 20],
];
/**
 * Keys are a fifth of the jade, so the jade amounts must stay multiples of five to give whole
 * keys: 120 jade brings 24 keys.
 */
const days = (times: number) =>
  numbered(
    places.map(([rankMin, rankMax, jade]) => ({
      rankMin,
      rankMax,
      rewards: stacks({ [Item.Jade]: times * jade, [Item.BoxKey]: (times * jade) / 5 }),
    })),
  );
/** 桃花坞主, a title for a week. */
const CHAMPION = 10106;
/**
 * Here `i` is the row, not the place: places 4 to 10 share row 3. Only jade and dye grow with
 * `times`. Silk goes to the first four rows, and the title only to first place where `times` is 1.
 * First place there gets 480 jade, 10 haste, 10 dye, 4 silk and the title.
 */
const weeks = (times: number) =>
  numbered(
    places.map(([rankMin, rankMax, jade], i) => ({
      rankMin,
      rankMax,
      rewards: stacks({
        [Item.Jade]: 4 * times * jade,
        [Item.Haste]: 10 - i,
        [Item.Dye]: times * (10 - i),
        ...(i < 4 && { [Item.Silk]: 4 - i }),
        ...(i === 0 && times === 1 && { [CHAMPION]: 1 }),
      }),
    })),
  );

/** The arenas of the player's own server and of all servers. */
export const tables = {
  ArenaBaseConfig: {
    arenaRefreshCost: { id: Item.Gold, count: 100 },
    arenaScoreSection: sections,
    arenaReward: wins(1),
  },
  ArenaRobotConfig: robots(teachers, 6, 6),
  ArenaDayRankRewardConfig: days(1),
  ArenaWeeklyRankRewardConfig: weeks(1),
  CrossArenaBaseConfig: {
    arenaCost: { id: CROSS_TICKET, count: 1 },
    arenaRefreshCost: { id: Item.Gold, count: 300 },
    arenaScoreSection: sections,
    arenaReward: wins(3),
  },
  CrossArenaRobotConfig: robots(masters, 20, 9),
  CrossArenaDayRankRewardConfig: days(2),
  CrossArenaWeeklyRankRewardConfig: weeks(2),
  AssetsConfig: {
    [CROSS_TICKET]: {
      id: CROSS_TICKET,
      name: words('论剑令'),
      desc: words('持此令可在跨服论剑挑战各区修士，每两个时辰恢复一枚'),
      icon: 'item_sword_token',
      quality: 5,
      type: 1,
      ifShow: CROSS_ARENA,
    },
  },
  AssetsRefreshConfig: {
    [Item.ArenaTicket]: { id: Item.ArenaTicket, countMax: 10, time: 2 * HOUR },
    [CROSS_TICKET]: { id: CROSS_TICKET, countMax: 5, time: 4 * HOUR },
  },
  RaidPresetConfig: {
    [ARENA]: { id: ARENA, system: ARENA },
    [CROSS_ARENA]: { id: CROSS_ARENA, system: CROSS_ARENA },
  },
  RuleConfig: {
    126: {
      id: 126,
      name: words('武道大会'),
      text: words(`1. 每次挑战消耗一枚演武令。演武令每两个时辰恢复两枚，最多恢复到十枚。
2. 胜了便得积分，对手积分越高，得的越多；败了会失去积分。
3. 败给对手之后，对方要调息片刻才肯再战，可以先挑战别人，或换一批对手。
4. 别人也会来挑战你。若是输了，可在对战记录里复仇一次。
5. 每日零点和每周一零点按排名发放奖励，由邮件送达。超过30天没有登录，便不再发放。
6. 每周一发奖之后，人人的积分都向初始积分靠拢一成，后来者也追得上。`),
    },
    127: {
      id: 127,
      name: words('跨服论剑'),
      text: words(`1. 各区修士同场竞技，每次挑战消耗一枚论剑令。论剑令每两个时辰恢复一枚，最多恢复到五枚。
2. 积分、复仇与奖励的规矩和武道大会一样，奖励更丰厚。`),
    },
  },
  SystemConfig: {
    [ARENA]: {
      id: ARENA,
      name: words('武道大会'),
      does: words('挑战实力相近的修士，争夺名次。'),
      icon: 'entry_arena_png',
      conditions: fromLevel(OPENS),
      ...inCalendar(OPENS, 'arena', Item.ArenaTicket, 5),
    },
    [CROSS_ARENA]: {
      id: CROSS_ARENA,
      name: words('跨服论剑'),
      does: words('与其他世界的修士一较高下。'),
      icon: 'entry_arena_cross_png',
      conditions: fromLevel(CROSS_OPENS),
      ...inCalendar(CROSS_OPENS, 'snow_arena', CROSS_TICKET, 3),
    },
  },
};
