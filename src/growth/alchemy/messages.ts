import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';

export interface AlchemyInfo {
  lv: number;
  /** Experience towards the next level. */
  exp: number;
}

/** The result of several attempts at once. */
export interface Tries {
  /** Number of attempts, and of failures. */
  count: number;
  failed: number;
  /** Reason for an early end; 0 for none. */
  stop: number;
  rewardInfo?: RewardInfo;
}

/** Result of the attempts in an event. */
export interface EventResult {
  count: number;
  /** Pills and experience. */
  rewardInfo?: RewardInfo;
  extraRewards?: { items: Stack[] };
}

export interface ChestResult {
  count: number;
  /** Pills of the successful attempts. */
  alchemyRewards: Stack[];
  rewardInfo?: RewardInfo;
  extraRewards?: Stack[];
  returnRewards?: Stack[];
}

declare module '../../net/protocol/messages' {
  interface Requests {
    alchemyMake(fields: { id: number; count: number }): Tries;
    /** `auto` 1: as many attempts as the materials allow. `wish`: end at a pill of this quality or better. */
    alchemyAuto(fields: { id: number; count: number; auto: number; wish: number }): Tries;
  }
  interface Pushes {
    alchemyLevel: AlchemyInfo;
    /** Both are pushed before the reply. */
    alchemyEvent: EventResult;
    alchemyChests: ChestResult;
  }
}
