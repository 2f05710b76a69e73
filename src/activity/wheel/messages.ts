import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** The wheel stops at a place, and this is what it brings. */
    ACTIVITY_LUCKY_TURNTABLE_UPDATE: [place: number, rewards: RewardInfo];
  }
}
