import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const EGGS = 38;
export const [HAMMER, COIN] = [157, 2];

/** Request codes. */
export enum Step {
  Smash,
  Refresh,
}

export interface EggBase {
  /** Price of the first egg of a nest, if the player can pay it. */
  firstDrawCost: Stack;
  /** By number of opened eggs. */
  drawCost: Stack[];
  refreshCost: Stack;
  /** Weight in the draw by quality. */
  drawWeight: Record<number, number>;
  /** Probability of a normal egg's quality in 1/10000. */
  showRate: Record<number, number>;
  /** Event items in treasure boxes, with probabilities in 1/10000. Used only by the local server. */
  finds?: { id: number; rate: number }[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/eggs': {
      Activity38BaseConfig: EggBase;
      /** By number of consecutive nests without a rare egg, starting with 1: probability of a rare egg in 1/10000. */
      Activity38RefreshConfig: Rows<{ rateShow: number }>;
    };
  }
}
