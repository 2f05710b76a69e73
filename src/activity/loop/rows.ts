import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** Event with repeating tasks and a ranking. */
export interface LoopRow {
  /** Value counted by the ranking. */
  type: number;
  name?: number;
  icon?: string;
  /** Background pictures of the round reward and of the packs. */
  banner?: string;
  text?: string;
  /** Number of rounds, and reward of each. */
  turns?: number;
  rewards?: Stack[];
  taskIds?: number[];
  /** Entries that can be exchanged once each. */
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
      /** Increase of the value of caught fish during the event, in 1/10000. */
      FishBaseConfig: { actUp?: number };
      ActivityShopConfig: Rows<Rows<{ shopId: number; limit: number; limitType: number }>>;
    };
  }
}

export const LOOP = 6;
