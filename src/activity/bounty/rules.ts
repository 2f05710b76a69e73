import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export interface BountyRow {
  index: number;
  /** Maximum number of exchanges; −1 for no limit. */
  count: number;
  /** Price in points. */
  score: number;
  rewards: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/bounty': {
      /** By activity, then by row. */
      Activity12Config: Rows<Rows<BountyRow>>;
      /** Jade per point. */
      Activity12TypeConfig: Rows<{ scorePrice: number }>;
    };
  }
}

export const BOUNTY = 12;
/** Item that represents the points. */
export const POINTS = 66;

/** Number of times a reward can be claimed now. */
export function mostExchanges({ count, score }: BountyRow, done: number, points: number): number {
  const byPoints = Math.floor(points / score);
  return count < 0 ? byPoints : Math.max(0, Math.min(byPoints, count - done));
}
