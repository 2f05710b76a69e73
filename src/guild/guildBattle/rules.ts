import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

// What client and local server both go by.

export enum Phase {
  /** Guilds make ready. */
  Preparation = 1,
  Battle = 2,
  /** The battle is over, and everybody can look at it once more. */
  Settlement = 3,
  /** The last day of a season. */
  SeasonEnd = 4,
}

/** A battle takes these phases, a day each. */
const COURSE = [Phase.Preparation, Phase.Battle, Phase.Settlement] as const;
const SEASON = 28;
const BATTLES = Math.floor(SEASON / COURSE.length);

export interface Today {
  phase: Phase;
  /** Both counted from 0. The battles are counted on over all seasons. */
  season: number;
  battle: number;
  /** In so many midnights the season ends; a phase ends at the next one. */
  seasonDays: number;
}

/** What happens on a day; the first season begins on day 0. */
export function calendar(day: number): Today {
  const season = Math.floor(day / SEASON);
  const date = day - season * SEASON;
  const turn = Math.floor(date / COURSE.length);
  return {
    phase: turn < BATTLES ? COURSE[date % COURSE.length] : Phase.SeasonEnd,
    season,
    battle: season * BATTLES + Math.min(turn, BATTLES - 1),
    seasonDays: SEASON - date,
  };
}

/** So many places has a line-up. */
export const PLACES = 20;
/** So many stars can be taken from each defender: one for each difficulty. */
export const MOST_STARS = 3;

/** What a won attack takes from a defender who has lost some stars already. */
export const starsFor = (level: number, taken: number): number => Math.max(0, level - taken);

/** High enough that nobody falls to nothing in a season. */
export const FIRST_SCORE = 100;
export const SCORE_CHANGE = { won: 20, lost: -10 };

export interface BattleRewardRow {
  reward1: Stack[];
  reward2: Stack[];
  reward3: Stack[];
}

/** What a won attack brings, by the defender's place and the difficulty. */
export const attackRewards = (row: BattleRewardRow | undefined, level: number): Stack[] =>
  row?.[`reward${level}` as keyof BattleRewardRow] ?? [];

export interface SeasonRewardRow {
  id: number;
  rankMin: number;
  rankMax: number;
  /** A text that says both. */
  rankRangeShow: number;
  reward: Stack[];
}

/** A robot that stands where a guild has not enough people. */
export interface GuardRow {
  robotLv: number;
  combatPower: number;
}

export interface GuildBattleTables {
  GuildBattleConfig?: {
    /** The day of the world on which the first season begins. */
    serverDay: number;
    /** So many times each member attacks in a battle. */
    attackCount: number;
    /** So many percent of his strength a defender has at each difficulty. */
    attributeBonus: number[];
    victoryReward: Stack[];
    failureReward: Stack[];
  };
  GuildBattleRewardConfig?: Rows<BattleRewardRow>;
  GuildBattleRankConfig?: Rows<SeasonRewardRow>;
  GuildRobotConfig?: Rows<GuardRow>;
}
