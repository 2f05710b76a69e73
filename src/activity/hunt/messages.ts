import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { ActivityNews } from '../base/BaseActivityData';

/** Update after a draw, with the opened shells. A shell can occur several times. */
export interface HuntNews extends ActivityNews {
  slots?: number[];
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    TREASURE_HUNT_DRAW_UPDATE: [slots: number[], rewards: RewardInfo];
  }
}
