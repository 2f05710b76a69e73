import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

declare module '../../net/protocol/messages' {
  interface Requests {
    /** 0: the system is open. */
    unlockSystem(fields: { id: number }): { result: 0 | 1 };
    /** Claims what systems bring that have opened. */
    unlockReward(fields: { ids: readonly number[] }): { rewardedSystem: number[]; rewards: RewardInfo };
    saveSetting(fields: { type: number; setting: string }): object;
  }
}
