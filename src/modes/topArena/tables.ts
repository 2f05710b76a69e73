import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { RobotBand } from '../base/rules';

/** A season. Times in ms. */
export interface MatchRow {
  id: number;
  /** Participants of the first round: 512, 64 or 8. */
  matchMode: number;
  startTime: number;
  /** Start of the first round. The audition ends one hour earlier. Each further round is on the next day. */
  promotionStartTime: number;
  /** Time at which the strength of all participants is fixed. */
  attrsLockTime: number;
  /** The first day of the pass. */
  gamePassStartTime: number;
  /** Time at which the ranking rewards are sent. */
  settleTime: number;
  endTime: number;
}

export interface PassRow {
  day: number;
  rewards: Stack[];
  /** Rewards for owners of the pass. */
  eRewards: Stack[];
}

export interface PlaceRewardRow {
  rankMin: number;
  rankMax: number;
  rewards: Stack[];
}

export interface PackRow {
  shopId: number;
  limit: number;
  limitType: number;
}

/** Rates and odds in 1/10000, times in seconds since midnight. */
export interface ArenaBase {
  auditionInitialRank: number;
  /** Robot for ranks outside all bands. */
  initialRobotId: number;
  auditionCost: Stack;
  auditionRefreshCost: Stack;
  /** Rewards for a won fight and for each sweep, and for a lost fight. */
  auditionRewards: Stack[];
  auditionLostRewards: Stack[];

  /** The start of the betting, and the time of each fight of a round. */
  guessTime?: number;
  roundFightTime: number[];
  /** Duration of a fight in seconds. */
  battleLastTime: number;

  /** Fraction of all bets that is not paid out. */
  guessCut: number;
  minGuessOdds: number;
  maxGuessOdds: number;
  guessMinBet: number;
  guessMaxBet: number;
  /** Minimum bet that requires a confirmation. */
  guessConfirm: number;
  /** Arena coins per chip. */
  guessExchange: number;
  guessFailReturn: number;
  passGuessFailReturn: number;

  /** Displayed value of the pass relative to its price, and its additional refund of lost bets, both in 1/10000. */
  gamePassMultiple: number;
  gamePassPrivilegeMultiple: number;
  supportRewards: Stack[];
}

export interface TopArenaTables {
  TopArenaOpenConfig: Rows<MatchRow>;
  TopArenaBaseConfig: ArenaBase;
  TopArenaRobotRuleConfig: Rows<RobotBand & { id: number }>;
  TopArenaHotRankRewardConfig: Rows<PlaceRewardRow>;
  TopArenaBattleRankRewardConfig: Rows<PlaceRewardRow>;
  TopArenaBetRankRewardConfig: Rows<PlaceRewardRow>;
  TopArenaGuessShowConfig: Rows<{ rateMin: number; rateMax: number; res: string }>;
  /** By size of the first round. */
  TopArenaPassConfig: Rows<Record<number, PassRow>>;
  /** By season. */
  TopArenaShopConfig: Rows<Record<number, PackRow>>;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/topArena': TopArenaTables & {
      AssetsRefreshConfig?: Record<number, { countMax: number; time: number }>;
      TopCombatConfig: { robotSweepRatio?: number };
    };
  }
}
