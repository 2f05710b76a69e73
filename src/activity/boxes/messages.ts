import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { ActivityRecord } from '../base/BaseActivityData';

/** What the record of the event tells besides. */
export interface BoxExtra {
  /** The level of the box that was just opened. */
  index: number;
  list: number[];
  /** So many draws share the box on the board. */
  draws?: number;
}

declare module '../../net/protocol/messages' {
  interface Pushes {
    /** A box is open. */
    boxDrawReward: { data: ActivityRecord & { extra: BoxExtra }; rewardInfo: RewardInfo };
  }
}
