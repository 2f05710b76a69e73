import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

// Rules shared by the client and the local server.

export enum Phase {
  /** Between seasons, or before the server has sent the state. */
  None = 0,
  /** Preparation before the battle. */
  Preparation = 1,
  Battle = 2,
  /** The battle is over, but can still be viewed. */
  Settlement = 3,
  /** The last day of a season. */
  SeasonEnd = 4,
}

/** Number of defenders in a line-up. */
export const PLACES = 20;
/** Stars per defender, one for each difficulty. */
export const MOST_STARS = 3;

/** Stars gained by a successful attack on a defender who has already lost some. */
export const starsFor = (level: number, taken: number): number => Math.max(0, level - taken);

/** High enough that no guild drops to 0 within a season. */
export const FIRST_SCORE = 100;
export const SCORE_CHANGE = { won: 20, lost: -10 };

export interface BattleRewardRow {
  reward1: Stack[];
  reward2: Stack[];
  reward3: Stack[];
}

/** Rewards of a successful attack, by the defender's position and the difficulty. */
export const attackRewards = (row: BattleRewardRow | undefined, level: number): Stack[] =>
  row?.[`reward${level}` as keyof BattleRewardRow] ?? [];

export interface SeasonRewardRow {
  id: number;
  rankMin: number;
  rankMax: number;
  /** Text id of the rank range. */
  rankRangeShow: number;
  reward: Stack[];
}

/** A robot that fills an empty place in a line-up. */
export interface GuardRow {
  robotLv: number;
  combatPower: number;
}

export interface GuildBattleTables {
  GuildBattleConfig?: {
    /** The server day on which the first season starts. */
    serverDay: number;
    /** Attacks per member and battle. */
    attackCount: number;
    /** Strength of defenders at each difficulty, in percent. */
    attributeBonus: number[];
    victoryReward: Stack[];
    failureReward: Stack[];
  };
  GuildBattleRewardConfig?: Rows<BattleRewardRow>;
  GuildBattleRankConfig?: Rows<SeasonRewardRow>;
  GuildRobotConfig?: Rows<GuardRow>;
}
