import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';

export interface AlchemyInfo {
  lv: number;
  /** Towards the next level. */
  exp: number;
}

/** Several tries at once. */
export interface Tries {
  /** How many there were, and how many of them failed. */
  count: number;
  failed: number;
  /** Why they ended early; 0 when they did not. */
  stop: number;
  rewardInfo?: RewardInfo;
}

/** What came of the tries in an event. */
export interface EventResult {
  count: number;
  /** A pill for each success, and what was learnt. */
  rewardInfo?: RewardInfo;
  extraRewards?: { items: Stack[] };
}

export interface ChestResult {
  count: number;
  /** A pill for each success. */
  alchemyRewards: Stack[];
  rewardInfo?: RewardInfo;
  extraRewards?: Stack[];
  returnRewards?: Stack[];
}

declare module '../../net/protocol/messages' {
  interface Requests {
    alchemyMake(fields: { id: number; count: number }): Tries;
    /** With `auto` 1 as many tries as the materials are enough for. They also end with a pill of the quality `wish`, or better. */
    alchemyAuto(fields: { id: number; count: number; auto: number; wish: number }): Tries;
  }
  interface Pushes {
    alchemyLevel: AlchemyInfo;
    /** Both come before the answer of the activity. */
    alchemyEvent: EventResult;
    alchemyChests: ChestResult;
  }
}
