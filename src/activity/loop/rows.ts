import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** Tasks in rounds, and a ranking. */
export interface LoopRow {
  /** What the ranking counts. */
  type: number;
  name?: number;
  icon?: string;
  /** Pictures behind the reward of a round, and over the packs. */
  banner?: string;
  text?: string;
  /** So many rounds there are, and what each of them brings. */
  turns?: number;
  rewards?: Stack[];
  taskIds?: number[];
  /** What can be exchanged, once each. */
  shopIds?: number[];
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
      /** What is caught is worth more while such an event runs, in percent of a percent. */
      FishBaseConfig: { actUp?: number };
      ActivityShopConfig: Rows<Rows<{ shopId: number; limit: number; limitType: number }>>;
    };
  }
}

export const LOOP = 6;
