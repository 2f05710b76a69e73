import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** A task whose reward is for those who have bought its line. */
export interface LineRow {
  taskId: number;
  /** What buys it. Without one it is not for sale. */
  rechargeId?: number;
  activityId: number;
  /** Its worth in percent of the price. */
  showMultiple?: number;
  rewards: Stack[];
  name: number;
  desc: number;
  /** The bowl that stands behind it. */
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
