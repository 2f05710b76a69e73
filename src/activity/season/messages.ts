import type { Stack } from '../../ui/rows';
import type { ActivityRecord } from '../base/BaseActivityData';

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** Number of draws made at once. */
    ACTIVITY_SEASONAL_DRAW_UPDATE: [count: number];
    /** Reward chosen at the wheel. */
    ACTIVITY_SEASONAL_SELECT_REWARD_UPDATE: [items: Stack[]];
    ACTIVITY_SEASONAL_DATA_UPDATE: [data: ActivityRecord];
  }
}
