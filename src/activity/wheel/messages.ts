import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** The field at which the wheel stops, and its reward. */
    ACTIVITY_LUCKY_TURNTABLE_UPDATE: [place: number, rewards: RewardInfo];
  }
}
