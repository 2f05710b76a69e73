import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { ActivityRecord } from '../base/BaseActivityData';

/** Additional data of the event. */
export interface BoxExtra {
  /** Level of the opened box. */
  index: number;
  list: number[];
  /** Number of draws that share the current box. */
  draws?: number;
}

declare module '../../net/protocol/messages' {
  interface Pushes {
    /** A box is open. */
    boxDrawReward: { data: ActivityRecord & { extra: BoxExtra }; rewardInfo: RewardInfo };
  }
}
