import type { Fighter } from '../../ui/people/SettlementPlayerIcon';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { RankEntry } from '../../ui/ranks/rows';

/** What somebody wrote and threw into the sea. Everything in it may come from other players. */
export interface Bottle {
  /** A row of `Activity33TextConfig`; 0 when a player wrote it. */
  textId: number;
  /** Who wrote it, and what. */
  title: string;
  content: string;
  /** Applause so far. */
  score: number;
  /** Who has commented, and what, in the same order. */
  titles: string[];
  contents: string[];
}

/** What the net brings up. */
export enum Catch {
  Nothing = 0,
  Message = 1,
  /** A bottle without a message, which the player keeps. */
  Empty = 2,
  Reward = 3,
}

/** What the server keeps of the bottle in the player's hand. Without one there is no such record. */
export interface InHand {
  applaud?: boolean;
  comment?: boolean;
}

export interface FishKingRanking {
  id: number;
  /** 0: none. */
  rank: number;
  score: number;
  ranklist: RankEntry[];
  /** Those who lead, with their rods and rafts. */
  toplist: (Fighter & { robId?: number; raftId?: number })[];
}

declare module '../../net/protocol/messages' {
  interface Pushes {
    /** Who has won the great reward, the last one first. */
    vortexWinners: { id: number; names: string[] };
    /** Comes after the content, if there is one. */
    bottleSalvaged: { id: number; kind: Catch; rewardInfo?: RewardInfo };
    bottleContent: { id: number; bottle: Bottle };
    fishKingRank: FishKingRanking;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    VORTEX_ACTIVITY_POP_UPDATE: [names: string[]];
    FISHKING_RANK_UPDATE: [ranking: FishKingRanking];
    /** The net is up. */
    VORTEX_BOTTLE_SALVAGED: [kind: Catch];
  }
}
