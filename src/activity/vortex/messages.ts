import type { Fighter } from '../../ui/people/SettlementPlayerIcon';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { RankEntry } from '../../ui/ranks/rows';

/** A bottle with a message. Players write all texts in it, so show them without parsing markup. */
export interface Bottle {
  /** A row of `Activity33TextConfig`; 0 for a message from a player. */
  textId: number;
  title: string;
  content: string;
  /** Number of likes. */
  score: number;
  /** Names of the commenters; `contents` has their comments in the same order. */
  titles: string[];
  contents: string[];
}

/** Result of a salvage. */
export enum Catch {
  Nothing = 0,
  Message = 1,
  /** An empty bottle, added to the player's items. */
  Empty = 2,
  Reward = 3,
}

/** State of the caught bottle: whether the player has liked it and commented on it. */
export interface InHand {
  applaud?: boolean;
  comment?: boolean;
}

export interface FishKingRanking {
  /** 0 if the player is not ranked. */
  rank: number;
  score: number;
  ranklist: RankEntry[];
  /** The first three players with their appearance, rod and raft. */
  toplist: (Fighter & { robId?: number; raftId?: number })[];
}

declare module '../../net/protocol/messages' {
  interface Pushes {
    /** Names of players who won the great reward, newest first. */
    vortexWinners: { id: number; names: string[] };
    /** Follows `bottleContent` if a message was caught. */
    bottleSalvaged: { id: number; kind: Catch; rewardInfo?: RewardInfo };
    bottleContent: { id: number; bottle: Bottle };
    fishKingRank: FishKingRanking;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    VORTEX_ACTIVITY_POP_UPDATE: [names: string[]];
    FISHKING_RANK_UPDATE: [ranking: FishKingRanking];
    VORTEX_BOTTLE_SALVAGED: [kind: Catch];
  }
}
