import type { RewardInfo } from '../../ui/popups/rewards/rewardList';

declare module '../../net/protocol/messages' {
  interface Pushes {
    /** An egg was opened. The new nest is sent with the activity's data. */
    eggsSummon: { id: number; slot: number; rewardInfo: RewardInfo };
    eggsRefresh: { id: number };
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    ACTIVITY_SMASH_EGGS_SUMMON: [slot: number, rewards: RewardInfo];
  }
}
