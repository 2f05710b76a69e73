/*
 * Holds the numbers of the guild battle: rewards for attacks, battles and seasons, the guards that
 * fill empty places, and the help page. Most rows are calculated from a place, a rank or a level,
 * so balance is changed in the small functions above the tables.
 */
import type { BattleRewardRow, SeasonRewardRow } from '../../src/guild/guildBattle/rules';
import { powerOfAttributes } from '../../src/ui/values/attributes';
import { tables as attributes } from '../attributes/tables';
import { helpPage, Item, stack, words } from '../kit';
import { fromLevel } from '../systems';

const SYSTEM = 310;
export const NAME = 95_310_000;
/** The help page of the line-ups. */
export const HELP = 81;
export const GUARD = 30030850;

/** The strongest members defend the first positions. Harder attacks give more rewards. */
const attackReward = (place: number): BattleRewardRow => {
  const merit = place === 1 ? 40 : place <= 3 ? 32 : place <= 10 ? 24 : 16;
  // Place 2 has a merit of 32, so the three rewards give 32, 48 and 64 merit with 1600, 2400 and
  // 3200 gold. Even merits keep the middle reward whole.
  const at = (share: number) => [stack(Item.GuildMerit, merit * share), stack(Item.Gold, 50 * merit * share)];
  return { reward1: at(1), reward2: at(1.5), reward3: at(2) };
};

/**
 * Jade must be a multiple of 40, or the crystals would not be whole: 1000 gives 25 and 200 gives
 * 5.
 */
const seasonReward = (id: number, called: string, from: number, to: number, jade: number): SeasonRewardRow => ({
  id,
  rankMin: from,
  rankMax: to,
  rankRangeShow: words(called),
  reward: [stack(Item.Jade, jade), stack(Item.GuildMerit, jade), stack(Item.SpiritCrystal, jade / 40)],
});

/** The levels of the guards that fill up the places of a guild with too few members. */
const levels = Array.from({ length: 18 }, (_, i) => 5 * (i + 1));
/** A suit of black armour. */
const ARMOUR = [301010, 302010, 303010, 309010];

/** Guards are slightly weaker than players of the same level. */
const guard = (level: number) => {
  // At level 10 health is about 3007, which makes the four attributes 3007, 406, 195 and 100.
  const health = 60 * level ** 1.7;
  const robotAttrs = {
    1: Math.round(health),
    2: Math.round(0.135 * health),
    3: Math.round(0.065 * health),
    4: Math.round(4 * level ** 1.4),
  };
  // Calculated from the rounded attributes, so the power shown agrees with the values stored
  // beside it.
  const combatPower = powerOfAttributes(robotAttrs, attributes.AttrConfig);
  return { name: GUARD, robotLv: level, robotShow: ARMOUR, robotAttrs, combatPower };
};

/**
 * Guards are numbered 1 to 18, from level 5 to level 90 in steps of 5.
 */
export const tables = {
  GuildBattleConfig: {
    serverDay: 1,
    attackCount: 3,
    attributeBonus: [80, 100, 125],
    victoryReward: [stack(Item.Jade, 120), stack(Item.GuildMerit, 200), stack(Item.BoxKey, 60)],
    failureReward: [stack(Item.Jade, 50), stack(Item.GuildMerit, 100), stack(Item.BoxKey, 30)],
  },
  GuildBattleRewardConfig: Object.fromEntries(Array.from({ length: 20 }, (_, i) => [i + 1, attackReward(i + 1)])),
  GuildBattleRankConfig: {
    1: seasonReward(1, '第1名', 1, 1, 1000),
    2: seasonReward(2, '第2名', 2, 2, 800),
    3: seasonReward(3, '第3名', 3, 3, 600),
    4: seasonReward(4, '4～6名', 4, 6, 400),
    5: seasonReward(5, '7名以后', 7, 20, 200),
  },
  GuildRobotConfig: Object.fromEntries(levels.map((level, i) => [i + 1, { id: i + 1, ...guard(level) }])),
  RaidPresetConfig: { [SYSTEM]: { id: SYSTEM, system: SYSTEM } },
  ...helpPage(HELP, '盟战说明', [
    '盟战三日一场：一日备战，一日交锋，一日结算。四周为一个赛季。',
    '开战时，双方最强的二十人列阵防守，人手不足时由守阵灵偶补位。盟中每人都可进攻三次。',
    '每位守阵者有三颗星。选择的难度越高，守阵者越强，一次夺走的星也越多；已被夺走的星不能再夺。',
    '结算时夺星多的一方获胜，星数相同则先夺得者胜。胜方得20分，负方失10分；轮空视为获胜。',
    '奖励由邮件送达，超过30天没有登录的盟友除外。赛季结束时，按仙盟排名再发一份。开战后才入盟的道友，下一场方可出战。',
  ]),
  SystemConfig: {
    [SYSTEM]: {
      id: SYSTEM,
      name: words('盟战'),
      conditions: fromLevel(10),
      banner: 'poster_siege_png',
    },
  },
};
