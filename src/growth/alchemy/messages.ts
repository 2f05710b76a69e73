import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';

export interface AlchemyInfo {
  lv: number;
  /** Experience towards the next level. */
  exp: number;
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
    /** `result`: number of failed attempts. A reply without rewards is a refusal, unless all attempts failed. */
    alchemyMake(fields: { id: number; count: number }): { result: number; rewardInfo?: RewardInfo };
    /** `auto` 1: as many attempts as the materials allow. `wish`: end at a pill of this quality or better. */
    alchemyAuto(fields: { id: number; count: number; auto: number; wish: number }): {
      /** Number of attempts, and of failures. */
      count?: number;
      failed?: number;
      /** `Stop`: reason for an early end; 0 for none. */
      result: number;
      rewardInfo?: RewardInfo;
    };
  }
  interface Pushes {
    alchemyLevel: AlchemyInfo;
    alchemyEvent: EventResult;
    alchemyChests: ChestResult;
  }
}
