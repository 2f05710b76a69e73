import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const EGGS = 38;
export const [HAMMER, COIN] = [157, 2];

/** What the client can ask for. */
export enum Step {
  Smash,
  Refresh,
}

export interface EggBase {
  /** For the first egg of a nest, while the player has so much. */
  firstDrawCost: Stack;
  /** By the eggs that are open. */
  drawCost: Stack[];
  refreshCost: Stack;
  /** How much an egg weighs in a draw, by its quality. */
  drawWeight: Record<number, number>;
  /** How likely an ordinary egg is of a quality, in hundredths of a percent. */
  showRate: Record<number, number>;
  /** What lies in treasure boxes while the event runs: in so many of ten thousand. Only local servers read it. */
  finds?: { id: number; rate: number }[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/eggs': {
      Activity38BaseConfig: EggBase;
      /** By how many nests in a row had no rare egg, from 1 on: how likely the next one has, in hundredths of a percent. */
      Activity38RefreshConfig: Rows<{ rateShow: number }>;
    };
  }
}
