import type { Fighter } from '../../ui/people/SettlementPlayerIcon';
import type { RankEntry } from '../../ui/ranks/rows';
import type { ChallengeInfo, LadderLog, LadderRewards } from '../base/ladder';

/** The player's history on the ladder. */
export interface TopCombatInfo {
  /** Best rank ever; −1 for none. */
  maxRank: number;
  loglist: LadderLog[];
  /** Claimed rewards for best ranks. */
  records: number[];
}

export interface TopCombatMatch {
  /** 1: open for fights. */
  matchStatus: number;
  /** Time of the next change in ms. */
  matchEndTime: number;
  /** Undefined: unchanged. */
  challengeInfo?: ChallengeInfo;
}

export interface TopCombatRanking {
  /** Number of listed ranks. Missing ones belong to robots. */
  count: number;
  rank: number;
  topMap: Record<number, Fighter>;
  rankMap: Record<number, RankEntry>;
}

declare module '../../battle/fight/courses' {
  interface FightReply {
    challengeInfo?: ChallengeInfo;
    rankChange?: number;
  }
}

declare module '../../net/protocol/messages' {
  interface Requests {
    topCombatChallenges(fields: object): TopCombatMatch;
    topCombatRefresh(fields: object): { challengeInfo?: ChallengeInfo };
    topCombatRank(fields: object): TopCombatRanking;
    topCombatFirstReward(fields: { index: number }): LadderRewards & { index: number };
    topCombatSweep(fields: { count: number }): LadderRewards;
  }
  interface Pushes {
    topCombat: TopCombatInfo;
    topCombatLog: { loginfo: LadderLog };
    topCombatPlace: { rank: number };
    topCombatList: TopCombatMatch;
  }
}
