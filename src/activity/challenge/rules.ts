/*
 * Defines the row type and type number of the challenge event and adds its two configuration
 * tables to the shared table types by module augmentation.
 */
import type { Rows } from '../../core/config/rows';
import type { LoopRankRow } from '../loop/rows';

export interface ChallengeRow {
  taskIds: number[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/challenge': {
      Activity14Config: Rows<ChallengeRow>;
      /** By activity. */
      Activity14RankConfig: Rows<Rows<LoopRankRow>>;
    };
  }
}

export const CHALLENGE = 14;
