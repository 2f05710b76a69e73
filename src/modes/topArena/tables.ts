import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { RobotBand } from '../base/rules';

/** A season, with its times in ms. */
export interface MatchRow {
  id: number;
  /** So many enter the race: 512, 64 or 8. */
  matchMode: number;
  startTime: number;
  /** The first round begins, and one hour earlier the audition ends. Each further round has the next day. */
  promotionStartTime: number;
  /** From then on everybody fights with the strength that he had. */
  attrsLockTime: number;
  /** The first day of the pass. */
  gamePassStartTime: number;
  /** The rankings are paid. */
  settleTime: number;
  endTime: number;
}

export interface PassRow {
  day: number;
  rewards: Stack[];
  /** For who has bought the pass. */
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

/** Shares and odds are in ten-thousandths, times in seconds of a day. */
export interface ArenaBase {
  auditionInitialRank: number;
  /** Who holds a place that no band of robots has. */
  initialRobotId: number;
  auditionCost: Stack;
  auditionRefreshCost: Stack;
  /** What a won fight and each sweep bring, and what a lost one does. */
  auditionRewards: Stack[];
  auditionLostRewards: Stack[];

  /** When guesses begin, and when each fight of a round is decided. */
  guessTime: number;
  roundFightTime: number[];
  /** So many seconds before that it counts as under way. */
  battleLastTime: number;

  /** What the house keeps of all stakes. */
  guessCut: number;
  minGuessOdds: number;
  maxGuessOdds: number;
  guessMinBet: number;
  guessMaxBet: number;
  /** Such a stake is asked about once more. */
  guessConfirm: number;
  /** Arena coins for a chip. */
  guessExchange: number;
  guessFailReturn: number;
  passGuessFailReturn: number;

  /** What the pass is worth, and how much more of lost stakes it brings back: of its price and the usual, in hundredths of a percent. */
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
  /** By the size of the first round. */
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
