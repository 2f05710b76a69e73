import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { ActivityNews } from '../base/BaseActivityData';

/** News after a draw: the shells that opened, also one that did several times. */
export interface HuntNews extends ActivityNews {
  slots?: number[];
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    TREASURE_HUNT_DRAW_UPDATE: [slots: number[], rewards: RewardInfo];
  }
}
