import { Item, stacks, words } from '../../kit';
import { fromLevel, inCalendar } from '../../systems';
import { danNames } from './dans';
import { GuideConfig } from './guides';
import { taskRows } from './tasks';

/** Text ids: first names, then the tips on the loading screen. */
const TEXT = 30_136_000;
export const HELP = TEXT + 40;
export const [TEAM_FIGHT, SEVERAL] = [321, 325];
export const [OPENS, SEVERAL_OPENS] = [34, 38];
export const [COIN, SHOP_EXP] = [170, 171];
const SEAL = 157_004;
const HOUR = 3600;

const rows = <Row, Made>(list: readonly Row[], make: (row: Row, id: number) => Made): Record<number, Made> =>
  Object.fromEntries(list.map((row, i) => [i + 1, make(row, i + 1)]));

// ---- shop

/** For each shop level: experience for the next level, number of offers, number of heroes, and the probability of each price in percent. */
const shopLevels: [exp: number, offers: number, heroes: number, shares: number[]][] = [
  [4, 5, 3, [80, 15, 5, 0]],
  [8, 5, 4, [65, 22, 13, 0]],
  [14, 6, 5, [50, 27, 18, 5]],
  [22, 6, 6, [42, 30, 19, 9]],
  [32, 7, 7, [32, 28, 25, 15]],
  [0, 8, 8, [24, 26, 28, 22]],
];

// ---- ranks

/** The minimum score of each rank, and the highest multiplier for a run. */
const dans: [score: number, most: number][] = [
  [0, 1],
  [100, 2],
  [250, 2],
  [450, 3],
  [700, 3],
  [1000, 4],
];

/** The first rank of each reward level, with its jade and bells. */
const places: [from: number, jade: number, bells: number][] = [
  [1, 1500, 30],
  [2, 1200, 25],
  [3, 1000, 20],
  [4, 800, 16],
  [11, 600, 12],
  [31, 400, 8],
  [101, 200, 4],
];
const bandName = (i: number): string =>
  places[i + 1] ? `${places[i][0]}-${places[i + 1][0] - 1}` : `${places[i][0]}+`;

// ---- stages

/** The change of the score, by the number of won stages. */
const SCORES = [-20, -12, -5, 3, 12, 22, 33, 45, 60];
/** The value of the opponent's heroes in coins, and their number. */
const OPPONENTS: [worth: number, heroes: number][] = [
  [3, 2],
  [7, 3],
  [13, 4],
  [20, 5],
  [29, 5],
  [39, 6],
  [48, 7],
  [60, 7],
];
const MOST = OPPONENTS.length;

const stage = (id: number) => {
  const [worth, heroes] = OPPONENTS[id - 1] ?? [0, 0];
  const rewards = stacks({
    [Item.Gold]: 400 * id,
    [Item.ElfDust]: 1 + Math.floor(id / 2),
    ...(id % 4 === 0 && { [Item.ElfCore]: id / 2 }),
  });
  return { id, rewards: id ? rewards : [], score: SCORES[id], worth, heroes };
};

const item = (id: number, called: string, says: string, icon: string, quality: number) => ({
  id,
  name: words(called),
  desc: words(says),
  icon,
  quality,
  type: 1,
  ifShow: 0,
});

/** The tables of a run: entry fee, shop, opponents and rank rewards. */
export const tables = {
  TeamFightBaseConfig: {
    // Every selection must contain at least one of the cheapest elves, because they are sold most.
    deckCardLimit: { 1: 5, 2: 4, 3: 2, 4: 1 },
    enterCost: { id: Item.TeamFightTicket, count: 1 },
    buyExpCost: 4,
    buyExpAdd: 4,
    shopRefreshCost: 2,
    matchingTime: [2, 4],
    tipsLibrary: [
      '皮厚的妖灵站前排，后排才能安心出手。',
      '同族的妖灵一起上阵，会有额外的加成。',
      '战前每留10枚灵贝，战后多得1枚，最多5枚。',
      '连胜越久，得到的灵贝越多。',
      '喜欢这批货又买不起？先把商店锁上。',
      '升级商店，能多上阵一只妖灵。',
      '三只同样的妖灵，会合成更强的一只。',
      '出售还没升星的妖灵，灵贝可以全数拿回。',
    ].map(words),
    maxStage: MOST,
    initialLife: 3,
    startCoins: 10,
  },
  TeamFightShopConfig: rows(shopLevels, ([exp, refreshNum, population, shares], id) => ({
    id,
    exp,
    refreshNum,
    population,
    totalCostWeight: shares.map((share, i) => ({ id: i + 1, weight: 100 * share })),
  })),
  TeamFightScoreConfig: rows(dans, ([score, multipleNum], id) => ({
    id,
    name: words(danNames[id - 1]),
    icon: `team_dan_${id}`,
    score,
    firstRewards: id > 1 ? stacks({ [Item.Jade]: 60 * id, [Item.ElfBell]: id, [SEAL]: 2 * id }) : [],
    rewards: stacks({ [Item.Jade]: 100 * id, [Item.ElfDust]: 10 * id, [Item.ElfCore]: 4 * id }),
    multipleNum,
  })),
  TeamFightStageConfig: Object.fromEntries(Array.from({ length: MOST + 1 }, (_, id) => [id, stage(id)])),
  TeamFightRankConfig: rows(places, ([rankRange, jade, bells], id) => ({
    id,
    rankRange,
    reward: stacks({ [Item.Jade]: jade, [Item.ElfBell]: bells }),
    rankRangeShow: rankRange > 3 ? bandName(id - 1) : '',
  })),
  AssetsConfig: {
    [COIN]: item(COIN, '灵贝', '妖灵大战的商店只收灵贝，挑战结束后便会散去', 'item_team_coin', 5),
    [SHOP_EXP]: item(SHOP_EXP, '商店经验', '积累到一定数量，商店就会升级', 'item_team_exp', 4),
  },
  TaskConfig: taskRows,
  GuideConfig,
  AssetsRefreshConfig: { [Item.TeamFightTicket]: { id: Item.TeamFightTicket, countMax: 3, time: 8 * HOUR } },
  RuleConfig: {
    96: {
      id: 96,
      name: words('妖灵大战'),
      text: words(`一、选好阵容后开始挑战，每次共8关，每关迎战一位对手。
二、战前可用灵贝在商店购买妖灵和法器。商店每次按当前等级显示的概率上货，妖灵只来自所选阵容。
三、同样的妖灵买满3只升为二星，买满9只升为三星；法器也是如此。
四、把妖灵放到棋盘左半边，开战后它们会自动对决。能上阵几只，要看商店等级。
五、每输一关失去1点生命，3点用完，或赢下全部关卡，挑战便结束，并按获胜关数结算积分。
六、赛季为期两周，结束时按段位和名次发放奖励，积分保留一半。`),
    },
    97: {
      id: 97,
      name: words('布阵图解'),
      text: words(`棋盘共8列，左边4列归你，右边4列归对手。
离对手近的一列最先交手，适合皮厚的妖灵；能远攻的，站在后面更安全。
同族的妖灵一起上阵，可以得到种族加成。
法器不用上阵，放在背包里就会生效。`),
    },
  },
  SystemConfig: {
    [TEAM_FIGHT]: {
      id: TEAM_FIGHT,
      name: words('妖灵大战'),
      does: words('组好队伍，一场接一场地打下去。'),
      icon: 'entry_team_png',
      conditions: fromLevel(OPENS),
      ...inCalendar(OPENS, 'forest', Item.TeamFightTicket, 3),
    },
    [SEVERAL]: { id: SEVERAL, name: words('多倍挑战'), conditions: fromLevel(SEVERAL_OPENS) },
  },
};
