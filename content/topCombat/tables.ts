/*
 * Builds the configuration of a ladder on which players trade places, starting with 1001 robots in
 * its ranks. The robots are generated from a few groups, and their position in the list decides
 * both their rank and their id, so the order of that list must stay. Rewards by rank come from
 * short lists of upper limits, from which the lower limits are derived. The exported object joins
 * all this with the ticket, its refilling, the help page and the entry in the list of systems.
 */
import type { PlaceReward, TopCombatBase } from '../../src/modes/topCombat/tables';
import type { Stack } from '../../src/ui/rows';
import { helpPage, Item, items, stack, words } from '../kit';
import { piecesOf } from '../looks/clothes';
import { companions } from '../pets/kinds';
import { fromLevel, inCalendar } from '../systems';

/**
 * Item id of the ticket that a fight costs. The shop offer uses it too, and AssetsRefreshConfig
 * refills it: one per 2 hours up to 10, so an empty stock is full after 20 hours.
 */
export const TICKET = 88;
/**
 * Key of the ladder in SystemConfig and RaidPresetConfig. The ticket's ifShow holds it as well, so
 * these must change together.
 */
const SYSTEM = 315;
/**
 * help.ts lists the same paragraphs under this number, so a change of the rules has to be made in
 * both places.
 */
const HELP = 33;
/**
 * In seconds, the unit of the refill time and of the weekly pause.
 */
const HOUR = 3600;
/**
 * Robot names start 100 above this and take 520 ids, 30,124,100 to 30,124,619. Other texts must
 * stay out of that range.
 */
export const TEXT = 30_124_000;
/** Text ids for the names of other servers and of robots. */
export const ROBOT = TEXT + 100;

// ---- robots that hold the places at first

export const servers = ['云外一区', '听潮三区', '北辰五区', '青崖七区'];
/** For each group of robots: its last rank, their level, and the level of an equally strong animal. */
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
/** Difference in health between the first and the last robot of a group. Smaller than the one between two groups. */
const SPREAD = 0.08;
/**
 * Spreading the string gives 40 family names of one character each. For a fixed given name, the
 * shift by 3 * i still runs through all 40, so no pair of family and given name repeats as long as
 * the characters differ.
 */
const families = [...'顾沈谢裴温苏陆林陈王李张赵周吴徐孙朱高何郭梁宋唐许韩冯曹彭曾萧田董袁潘蒋蔡余杜叶'];
/**
 * Neighbours on the ladder step through these 13 names in order. Their number also sets the cycle
 * of looks in robot().
 */
const given = ['长明', '不言', '清和', '听澜', '望舒', '知微', '临渊', '星河', '晚舟', '砚秋', '青梧', '照雪', '怀瑾'];
/** 520 names. The ladder never shows ranks that are further apart, so each name appears only once. */
export const robotNames = families.flatMap((_, band) =>
  given.map((name, i) => families[(band + 3 * i) % families.length] + name),
);

/** The robots by rank: each is a little stronger than the next one. */
const robots = bands.flatMap(([last, level, strength], band) => {
  // The last rank of the group before is also the zero-based index of this group's first robot.
  // The second group gets 120, so its robots have the indexes 120 to 199 and the ranks 121 to 200.
  const first = bands[band - 1]?.[0] ?? 0;
  // The limits in bands must rise, otherwise this would be zero or negative and the group would
  // add no robots. The last group has 1001 - 900 = 101.
  const count = last - first;
  return Array.from({ length: count }, (_, i) => robot(level, strength, 1 + SPREAD * (0.5 - i / count), first + i));
});

/**
 * Makes one robot from the values of its group and its zero-based index i on the whole ladder.
 * Toughness falls from 1.04 for the first of a group to just above 0.96 for the last, a factor of
 * about 1.08. The next group's base health is at least 12% lower, so health keeps falling across
 * the border between groups.
 */
function robot(level: number, strength: number, toughness: number, i: number) {
  // Strength 46 gives about 40,250 and strength 18 about 8,170. The second and third attributes
  // are shares of this value.
  const health = 60 * strength ** 1.7;
  // Only attribute 1 includes toughness; the other three are equal within a group. Names, looks
  // and companions are picked by remainder, so any index is valid, and the name of rank 1 returns
  // at rank 521.
  return {
    name: words(robotNames[i % robotNames.length]),
    robotLv: level,
    // Robots with the same given name look different.
    robotShow: piecesOf((i + Math.floor(i / given.length)) % given.length),
    robotAttrs: {
      1: Math.round(toughness * health),
      2: Math.round(0.135 * health),
      3: Math.round(0.065 * health),
      4: Math.round(4 * strength ** 1.4),
    },
    fightPet: [companions[(7 * i) % companions.length].id],
  };
}

// ---- rewards by rank

const places = (rows: readonly (readonly [to: number, ...rewards: Stack[]])[]): Record<number, PlaceReward> =>
  Object.fromEntries(
    rows.map(([rankMax, ...rewards], i) => [
      i + 1,
      { id: i + 1, rankMin: (rows[i - 1]?.[0] ?? 0) + 1, rankMax, rewards },
    ]),
  );

/**
 * Each row starts with the last rank it covers, and places() begins it one after the row before.
 * The limit 10 after 3 therefore means ranks 4 to 10, and the last row covers 501 to 1000. Rows
 * must be in rising order, or ranges would overlap or be empty.
 */
const byDay = places([
  [1, stack(Item.Jade, 120), stack(Item.BoxKey, 40), stack(Item.Gold, 6000)],
  [2, stack(Item.Jade, 100), stack(Item.BoxKey, 36), stack(Item.Gold, 5500)],
  [3, stack(Item.Jade, 90), stack(Item.BoxKey, 32), stack(Item.Gold, 5000)],
  [10, stack(Item.Jade, 75), stack(Item.BoxKey, 28), stack(Item.Gold, 4500)],
  [30, stack(Item.Jade, 60), stack(Item.BoxKey, 24), stack(Item.Gold, 4000)],
  [60, stack(Item.Jade, 50), stack(Item.BoxKey, 20), stack(Item.Gold, 3500)],
  [100, stack(Item.Jade, 40), stack(Item.BoxKey, 16), stack(Item.Gold, 3000)],
  [200, stack(Item.Jade, 30), stack(Item.BoxKey, 12), stack(Item.Gold, 2500)],
  [500, stack(Item.Jade, 20), stack(Item.BoxKey, 8), stack(Item.Gold, 2000)],
  [1000, stack(Item.Jade, 10), stack(Item.BoxKey, 5), stack(Item.Gold, 1500)],
]);

/**
 * Uses the same limits as the daily rewards, so equal row ids mean equal ranks in both tables.
 */
const byWeek = places([
  [1, stack(Item.Jade, 800), stack(Item.SpiritCrystal, 20), stack(Item.Haste, 12)],
  [2, stack(Item.Jade, 650), stack(Item.SpiritCrystal, 17), stack(Item.Haste, 10)],
  [3, stack(Item.Jade, 550), stack(Item.SpiritCrystal, 15), stack(Item.Haste, 9)],
  [10, stack(Item.Jade, 450), stack(Item.SpiritCrystal, 12), stack(Item.Haste, 8)],
  [30, stack(Item.Jade, 350), stack(Item.SpiritCrystal, 10), stack(Item.Haste, 7)],
  [60, stack(Item.Jade, 280), stack(Item.SpiritCrystal, 8), stack(Item.Haste, 6)],
  [100, stack(Item.Jade, 220), stack(Item.SpiritCrystal, 6), stack(Item.Haste, 5)],
  [200, stack(Item.Jade, 160), stack(Item.SpiritCrystal, 4), stack(Item.Haste, 4)],
  [500, stack(Item.Jade, 100), stack(Item.Haste, 3)],
  [1000, stack(Item.Jade, 50), stack(Item.Haste, 2)],
]);

/** The rewards for reaching a place for the first time. */
const firsts = places([
  [1, stack(Item.Jade, 600), stack(Item.SpiritCrystal, 20)],
  [2, stack(Item.Jade, 400), stack(Item.SpiritCrystal, 15)],
  [3, stack(Item.Jade, 350), stack(Item.SpiritCrystal, 12)],
  [10, stack(Item.Jade, 300), stack(Item.SpiritCrystal, 10)],
  [30, stack(Item.Jade, 250), stack(Item.SpiritCrystal, 8)],
  [60, stack(Item.Jade, 200), stack(Item.SpiritCrystal, 6)],
  [100, stack(Item.Jade, 160), stack(Item.BoxKey, 60)],
  [200, stack(Item.Jade, 120), stack(Item.BoxKey, 50)],
  [400, stack(Item.Jade, 100), stack(Item.BoxKey, 40)],
  [600, stack(Item.Jade, 80), stack(Item.BoxKey, 30)],
  [800, stack(Item.Jade, 60), stack(Item.BoxKey, 20)],
  [990, stack(Item.Jade, 40), stack(Item.BoxKey, 20)],
]);

/**
 * The pause starts on day 7 at 22 * 3600 = 79,200 seconds and lasts 14,400, so it runs past
 * midnight to 2:00 on Monday. The help page and the notice in texts.ts state these hours in words
 * and must follow any change. A lost fight still pays, with half the gold of a victory.
 */
const base: TopCombatBase & { robotSever: number[] } = {
  initialRank: 1000,
  initialRobotId: 1,
  robotSever: servers.map(words),
  robotSweepRatio: 2000,
  combatCost: stack(TICKET, 1),
  victoryReward: [stack(Item.Gold, 600), stack(Item.BoxKey, 4)],
  failureReward: [stack(Item.Gold, 300), stack(Item.BoxKey, 1)],
  combatRefreshCost: stack(Item.Gold, 1000),
  combatRefreshTime: 30,
  combatClose: [7, 22 * HOUR],
  combatCloseDuration: 4 * HOUR,
};

/** A ranking in which the winner of a fight takes the place of the loser. */
export const tables = {
  TopCombatConfig: base,
  TopCombatRobotConfig: Object.fromEntries(robots.map((row, i) => [i + 1, row])),
  TopCombatRobotRuleConfig: { 1: { id: 1, rankMin: 1, rankMax: robots.length, robotId: robots.map((_, i) => i + 1) } },
  TopCombatFirstRewardConfig: firsts,
  TopCombatDayRankRewardConfig: byDay,
  TopCombatWeeklyRankRewardConfig: byWeek,
  ...items([
    {
      id: TICKET,
      called: '登云令',
      says: '在登云天梯挑战或扫荡一次需要一枚，每两小时恢复一枚。',
      icon: 'item_ladder_token',
      quality: 5,
      ifShow: SYSTEM,
    },
  ]),
  AssetsRefreshConfig: { [TICKET]: { id: TICKET, countMax: 10, time: 2 * HOUR } },
  RaidPresetConfig: { [SYSTEM]: { id: SYSTEM, system: SYSTEM } },
  ...helpPage(HELP, '天梯说明', [
    '击败上方的对手，便可取代他的名次；败了也不会掉落。',
    '别人同样可以挑战你，被击败时会与对方互换名次。',
    '天梯最下方的守阶人可以直接扫荡，奖励与取胜一样。',
    '登云令随时间恢复，每两小时一枚。',
    '每周日22点至次日2点天梯休整，休整期间结算一周名次，随后众人重新登梯。',
  ]),
  SystemConfig: {
    [SYSTEM]: {
      id: SYSTEM,
      name: words('登云天梯'),
      does: words('战胜名次更高的修士，取代他的位置。'),
      icon: 'entry_ladder',
      conditions: fromLevel(25),
      ...inCalendar(25, 'ladder', TICKET, 5),
    },
  },
};
