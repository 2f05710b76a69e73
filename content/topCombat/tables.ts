import type { PlaceReward, TopCombatBase } from '../../src/modes/topCombat/tables';
import type { Stack } from '../../src/ui/rows';
import { piecesOf } from '../looks/clothes';
import { kinds } from '../pets/kinds';
import { fromLevel, inCalendar } from '../systems';

const [JADE, COIN, KEY, HASTE, CRYSTAL] = [1, 2, 4, 6, 61];
export const TICKET = 88;
const SYSTEM = 315;
const HELP = 33;
const HOUR = 3600;
export const TEXT = 30_124_000;
/** Names of other servers, and of those whom nobody plays. */
export const [SERVER, ROBOT] = [TEXT + 50, TEXT + 100];

const stack = (id: number, count: number): Stack => ({ id, count });

// ---- those who hold places until somebody wins them

export const servers = ['云外一区', '听潮三区', '北辰五区', '青崖七区'];
/** The last place of each band, the level of its robots, and that of a beast which is as strong. */
const bands = [
  [120, 27, 46],
  [200, 26, 43],
  [300, 25, 40],
  [400, 24, 37],
  [500, 23, 34],
  [600, 22, 31],
  [700, 21, 28],
  [800, 20, 25],
  [900, 19, 22],
  [1001, 18, 18],
];
const families = ['顾', '沈', '谢', '裴', '温', '苏', '陆', '林', '陈', '王'];
const given = ['长明', '不言', '清和', '听澜', '望舒', '知微', '临渊', '星河', '晚舟', '砚秋', '青梧', '照雪', '怀瑾'];
/** Thirteen in each band. */
export const robotNames = families.flatMap((_, band) =>
  given.map((name, i) => families[(band + 3 * i) % families.length] + name),
);

const COMPANIONS = kinds.filter(({ quality, type }) => type && quality >= 2 && quality <= 4);

function robot(level: number, strength: number, i: number) {
  const health = 60 * strength ** 1.7;
  return {
    name: ROBOT + i,
    robotLv: level,
    robotShow: piecesOf(i % given.length),
    robotAttrs: {
      1: Math.round(health),
      2: Math.round(0.135 * health),
      3: Math.round(0.065 * health),
      4: Math.round(4 * strength ** 1.4),
    },
    fightPet: [COMPANIONS[(7 * i) % COMPANIONS.length].id],
  };
}

// ---- what places bring

const places = (rows: readonly (readonly [to: number, ...rewards: Stack[]])[]): Record<number, PlaceReward> =>
  Object.fromEntries(
    rows.map(([rankMax, ...rewards], i) => [
      i + 1,
      { id: i + 1, rankMin: (rows[i - 1]?.[0] ?? 0) + 1, rankMax, rewards },
    ]),
  );

const byDay = places([
  [1, stack(JADE, 120), stack(KEY, 40), stack(COIN, 6000)],
  [2, stack(JADE, 100), stack(KEY, 36), stack(COIN, 5500)],
  [3, stack(JADE, 90), stack(KEY, 32), stack(COIN, 5000)],
  [10, stack(JADE, 75), stack(KEY, 28), stack(COIN, 4500)],
  [30, stack(JADE, 60), stack(KEY, 24), stack(COIN, 4000)],
  [60, stack(JADE, 50), stack(KEY, 20), stack(COIN, 3500)],
  [100, stack(JADE, 40), stack(KEY, 16), stack(COIN, 3000)],
  [200, stack(JADE, 30), stack(KEY, 12), stack(COIN, 2500)],
  [500, stack(JADE, 20), stack(KEY, 8), stack(COIN, 2000)],
  [1000, stack(JADE, 10), stack(KEY, 5), stack(COIN, 1500)],
]);

const byWeek = places([
  [1, stack(JADE, 800), stack(CRYSTAL, 20), stack(HASTE, 12)],
  [2, stack(JADE, 650), stack(CRYSTAL, 17), stack(HASTE, 10)],
  [3, stack(JADE, 550), stack(CRYSTAL, 15), stack(HASTE, 9)],
  [10, stack(JADE, 450), stack(CRYSTAL, 12), stack(HASTE, 8)],
  [30, stack(JADE, 350), stack(CRYSTAL, 10), stack(HASTE, 7)],
  [60, stack(JADE, 280), stack(CRYSTAL, 8), stack(HASTE, 6)],
  [100, stack(JADE, 220), stack(CRYSTAL, 6), stack(HASTE, 5)],
  [200, stack(JADE, 160), stack(CRYSTAL, 4), stack(HASTE, 4)],
  [500, stack(JADE, 100), stack(HASTE, 3)],
  [1000, stack(JADE, 50), stack(HASTE, 2)],
]);

/** The first time that somebody stands so high. */
const firsts = places([
  [1, stack(JADE, 600), stack(CRYSTAL, 20)],
  [2, stack(JADE, 400), stack(CRYSTAL, 15)],
  [3, stack(JADE, 350), stack(CRYSTAL, 12)],
  [10, stack(JADE, 300), stack(CRYSTAL, 10)],
  [30, stack(JADE, 250), stack(CRYSTAL, 8)],
  [60, stack(JADE, 200), stack(CRYSTAL, 6)],
  [100, stack(JADE, 160), stack(KEY, 60)],
  [200, stack(JADE, 120), stack(KEY, 50)],
  [400, stack(JADE, 100), stack(KEY, 40)],
  [600, stack(JADE, 80), stack(KEY, 30)],
  [800, stack(JADE, 60), stack(KEY, 20)],
  [990, stack(JADE, 40), stack(KEY, 20)],
]);

const base: TopCombatBase & { robotSever: number[] } = {
  initialRank: 1000,
  initialRobotId: 1,
  robotSever: servers.map((_, i) => SERVER + i),
  robotSweepRatio: 2000,
  combatCost: stack(TICKET, 1),
  victoryReward: [stack(COIN, 600), stack(KEY, 4)],
  failureReward: [stack(COIN, 300), stack(KEY, 1)],
  combatRefreshCost: stack(COIN, 1000),
  combatRefreshTime: 30,
  combatClose: [7, 22 * HOUR],
  combatCloseDuration: 4 * HOUR,
};

/** A ladder up into the clouds. Whoever beats somebody takes his step. */
export const tables = {
  TopCombatConfig: base,
  TopCombatRobotConfig: Object.fromEntries(
    robotNames.map((_, i) => {
      // The last families stand at the bottom.
      const [, level, strength] = bands[Math.floor(i / given.length)];
      return [i + 1, robot(level, strength, i)];
    }),
  ),
  TopCombatRobotRuleConfig: Object.fromEntries(
    bands.map(([rankMax], i) => [
      i + 1,
      {
        id: i + 1,
        rankMin: (bands[i - 1]?.[0] ?? 0) + 1,
        rankMax,
        robotId: given.map((_, k) => i * given.length + k + 1),
      },
    ]),
  ),
  TopCombatFirstRewardConfig: firsts,
  TopCombatDayRankRewardConfig: byDay,
  TopCombatWeeklyRankRewardConfig: byWeek,
  AssetsConfig: {
    [TICKET]: { id: TICKET, name: TEXT + 1, desc: TEXT + 2, icon: 'item_token', quality: 5, type: 1, ifShow: 1 },
  },
  AssetsRefreshConfig: { [TICKET]: { id: TICKET, countMax: 10, time: 2 * HOUR } },
  RaidPresetConfig: { [SYSTEM]: { id: SYSTEM, system: SYSTEM } },
  RuleConfig: { [HELP]: { id: HELP, name: TEXT + 10, text: TEXT + 11 } },
  SystemConfig: {
    [SYSTEM]: {
      id: SYSTEM,
      name: TEXT,
      icon: 'entry_ladder',
      conditions: fromLevel(25),
      ...inCalendar(25, 'ladder', TICKET, 5),
    },
  },
};
