/*
 * Derives the configuration of ranks, robots, rewards and opening conditions for the battle from a
 * few short lists. `ranks` leads: its order gives the rank numbers, and `crews` must have an entry
 * for each of them. The robots are computed from the hero kinds without random numbers, so the
 * same data gives the same opponents. `joined` then combines the tables with the help pages.
 */
import { byId, fromDay, fromLevel, helpPages, Item, joined, numbered, System, stacks, words } from '../../kit';
import { inCalendar } from '../../systems';
import { kinds } from '../../valhalla/kinds';
import { INCENSE } from '../../valhalla/tables';
import { ranks } from './ranks';

/**
 * Passed to `fromDay` as the opening days: ranked battles follow two days after the normal ones.
 */
export const [OPENS, RANKED_OPENS] = [37, 39];
const HOUR = 3600;

// ---- ranks

const firstPoint = (rank: number): number => ranks.slice(0, rank - 1).reduce((sum, [, stars]) => sum + stars, 0);

/**
 * The ranges must follow each other without gap or overlap. The last one has no upper end and
 * takes everybody from 101 on.
 */
const orders: [from: number, to: number | undefined, jade: number, incense: number][] = [
  [1, 1, 1500, 20],
  [2, 2, 1200, 16],
  [3, 3, 1000, 13],
  [4, 10, 800, 10],
  [11, 30, 600, 8],
  [31, 100, 400, 5],
  [101, undefined, 200, 3],
];

// ---- robots

const EACH = 6;
/** Heroes of the robots for each rank: their number, and the highest quality. */
const crews: [heroes: number, best: number][] = [
  [5, 4],
  [6, 5],
  [7, 6],
  [8, 6],
  [9, 7],
  [10, 7],
];

/** The heroes of a robot. The elements alternate, so that every robot has heroes of several classes. */
function crew(rank: number, at: number): number[] {
  const [count, best] = crews[rank - 1];
  // Takes the best allowed quality and the two below it, for example 4 to 6 in the third rank. At
  // least one kind has to fit, or the lookup below fails while the module loads.
  const fitting = kinds.filter(({ quality }) => quality <= best && quality >= best - 2);
  // Differs for each robot of a rank, from 7 to 17, so that their crews differ in more than the
  // first hero.
  const step = 7 + 2 * at;
  // Robot 1 starts at position 5 and goes on to 14 and 23, wrapped at the end of the list. If the
  // steps return to a hero, the repeat is dropped, so a crew can be smaller than `count`.
  return Array.from({ length: count }, (_, i) => fitting[(at * 5 + i * step) % fitting.length].id).filter(
    (id, i, all) => all.indexOf(id) === i,
  );
}

/**
 * The id joins rank and number, 101 to 106 for the first rank, and stays unique while `EACH` is
 * below 100. The `hp` range grows from 0 to 300 up to 1500 to 3300.
 */
const robots = ranks.flatMap((_, at) =>
  Array.from({ length: EACH }, (_none, i) => ({
    id: (at + 1) * 100 + i + 1,
    rank: at + 1,
    hero: crew(at + 1, i),
    hp: [at * 300, at * 600 + 300] as [number, number],
  })),
);

/**
 * `kingsMinScore` is the sum of the stars below the last rank: 3 + 3 + 4 + 4 + 5 = 19. The rank
 * rewards are cut after numbering, so they start with id 2; the first rank has none. In the season
 * rewards `at &&` leaves out the incense for the first rank, where its amount would be 0.
 */
export const tables = joined(
  {
    DoubleTowerBaseConfig: {
      multipleNum: 3,
      multipleConditions: fromLevel(42),
    },
    DoubleTowerRankConfig: byId(
      ranks.map(([name, stars, aiRandom], at) => ({
        id: at + 1,
        name: words(name),
        icon: `dt_rank_${at + 1}`,
        stars,
        aiRandom,
      })),
    ),
    DoubleTowerRankBaseConfig: { kingsMinScore: firstPoint(ranks.length), robotMaxBaseHp: 1_000_000 },
    DoubleTowerRankRobotConfig: byId(robots),
    DoubleTowerRankRewardsConfig: byId(
      ranks
        .map((_, at) => ({ id: at + 1, rewards: stacks({ [Item.Jade]: 60 * (at + 1), [INCENSE]: 2 * at }) }))
        .slice(1),
    ),
    DoubleTowerSeasonRewardsConfig: byId(
      ranks.map((_, at) => ({
        id: at + 1,
        rewards: stacks({
          [Item.Jade]: 100 * (at + 1),
          [Item.FaintSoulCrystal]: 60 * (at + 1),
          ...(at && { [INCENSE]: 2 * at }),
        }),
      })),
    ),
    DoubleTowerOrderRewardsConfig: numbered(
      orders.map(([rankMin, rankMax, jade, incense], at) => ({
        id: at + 1,
        rankMin,
        rankMax,
        rewards: stacks({ [Item.Jade]: jade, [INCENSE]: incense }),
      })),
    ),
    AdvertisementConfig: { 9: { count: 3 } },
    AssetsRefreshConfig: {
      [Item.DoubleTowerTicket]: { id: Item.DoubleTowerTicket, countMax: 5, time: 4 * HOUR },
    },
    SystemConfig: {
      [System.DoubleTower]: {
        id: System.DoubleTower,
        name: words('双塔争锋'),
        does: words('派英灵守住自己的战船，击沉对手的战船。'),
        icon: 'entry_battle_png',
        conditions: fromDay(9, OPENS),
        ...inCalendar(OPENS, 'lake', Item.DoubleTowerTicket, 5),
      },
      [System.DoubleTowerRanked]: {
        id: System.DoubleTowerRanked,
        name: words('双塔排位赛'),
        conditions: fromDay(9, RANKED_OPENS),
      },
    },
  },
  helpPages({
    22: [
      '双塔争锋',
      '两艘战船隔水相对，先让对方战船生命归零的一方获胜。',
      '战斗中用银币换来英灵，点一下卡牌，他就会上船作战。再次得到同一位英灵时，他会升星。',
      '双方的小兵沿两侧的桥板和中间的空路前进，击落敌方小兵能得到银币。',
      '只有当前阵容里的英灵会出现。他们在英灵殿中的等级越高，战船就越坚固。',
      '每天前几次获胜有奖励，之后仍可继续挑战。',
    ],
    23: [
      '双塔排位赛',
      '每次排位赛消耗双塔令，对手与你段位相近。',
      '获胜得一颗星，星满升段；从第二段起，落败会失去一颗星。',
      '到达最高段位后，按积分排定名次，也可能有人来挑战你的防守阵容。',
      '首次到达新的段位有奖励，赛季结束时再按段位和名次发放奖励，积分保留一半。',
      '中途离开算作落败。',
    ],
  }),
);
