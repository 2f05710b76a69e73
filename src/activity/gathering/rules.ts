import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** A task whose reward requires a purchase. */
export interface LineRow {
  taskId: number;
  /** Payment id. Without one it cannot be purchased. */
  rechargeId?: number;
  activityId: number;
  /** Value in percent of the price. */
  showMultiple?: number;
  rewards: Stack[];
  name: number;
  desc: number;
  /** Animated background figure. */
  spine: string;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/gathering': {
      /** By activity. */
      Activity20Config: Rows<Rows<LineRow>>;
    };
  }
}

export const TREASURES = 20;

export const isLineBought = ({ rechargeId = 0 }: LineRow, buyRecords: Record<number, number>): boolean =>
  (buyRecords[rechargeId] ?? 0) > 0;
