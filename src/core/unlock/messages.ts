import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

declare module '../../net/protocol/messages' {
  interface Requests {
    /** Unlocks a system. Result 0: it is unlocked. */
    unlockSystem(fields: { id: number }): { result: 0 | 1 };
    /** Claims the rewards for newly unlocked systems. */
    unlockReward(fields: { ids: readonly number[] }): { rewardedSystem: number[]; rewards: RewardInfo };
    saveSetting(fields: { type: number; setting: string }): object;
  }
}
