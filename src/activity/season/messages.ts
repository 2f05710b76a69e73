import type { Stack } from '../../ui/rows';
import type { ActivityRecord } from '../base/BaseActivityData';

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** So many draws have come at once. */
    ACTIVITY_SEASONAL_DRAW_UPDATE: [count: number];
    /** The player has got what he chose at the wheel. */
    ACTIVITY_SEASONAL_SELECT_REWARD_UPDATE: [items: Stack[]];
    ACTIVITY_SEASONAL_DATA_UPDATE: [data: ActivityRecord];
  }
}
