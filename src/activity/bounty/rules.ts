import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export interface BountyRow {
  index: number;
  /** How often it can be had; −1: always. */
  count: number;
  /** In points. */
  score: number;
  rewards: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/bounty': {
      /** By activity and row. */
      Activity12Config: Rows<Rows<BountyRow>>;
      /** So much jade is a point. */
      Activity12TypeConfig: Rows<{ scorePrice: number }>;
    };
  }
}

export const BOUNTY = 12;
/** The item that stands for points. */
export const POINTS = 66;

/** How often somebody can have a reward now. */
export function mostExchanges({ count, score }: BountyRow, done: number, points: number): number {
  const byPoints = Math.floor(points / score);
  return count < 0 ? byPoints : Math.max(0, Math.min(byPoints, count - done));
}
