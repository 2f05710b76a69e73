import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** Tasks in rounds, and a ranking. */
export interface LoopRow {
  /** What the ranking counts. */
  type: number;
  name?: number;
  icon?: string;
  /** So many rounds there are, and what each of them brings. */
  turns?: number;
  rewards?: Stack[];
  taskIds?: number[];
}

export interface LoopRankRow {
  rankMin: number;
  rankMax?: number;
  rewards: Stack[];
  rankShow?: string;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/loop': {
      Activity6Config: Rows<LoopRow>;
      /** By activity. */
      Activity6RankConfig: Rows<Rows<LoopRankRow>>;
      ActivityShopConfig: Rows<Rows<{ shopId: number; limit: number; limitType: number }>>;
    };
  }
}

export const LOOP = 6;
