import type { Fighter } from '../../ui/people/SettlementPlayerIcon';
import type { RankEntry } from '../../ui/ranks/rows';
import type { ChallengeInfo, LadderLog, LadderRewards } from '../base/ladder';

/** What the player has behind him. */
export interface TopCombatInfo {
  /** His best place ever; -1 for none. */
  maxRank: number;
  loglist: LadderLog[];
  /** The rewards for first places that he has taken. */
  records: number[];
}

export interface TopCombatMatch {
  /** 1: it is open for fights. */
  matchStatus: number;
  /** When that changes, in ms. */
  matchEndTime: number;
  challengeInfo: ChallengeInfo;
}

export interface TopCombatRanking {
  /** So many places are listed. Robots hold those that are missing below. */
  count: number;
  rank: number;
  topMap: Record<number, Fighter>;
  rankMap: Record<number, RankEntry>;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    topCombatChallenges(fields: object): TopCombatMatch;
    topCombatRefresh(fields: object): { challengeInfo: ChallengeInfo };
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
