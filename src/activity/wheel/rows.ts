import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const WHEEL = 28;
export const CELLS = 8;

/** Request code. Index: 1. */
export const SPIN = 0;

/** Each spin has its own wheel. After the last one, its wheel is used again. */
export interface WheelRow {
  turn: number;
  cost: Stack;
  /** By field. `show` selects one of three pictures for the amount. */
  rewards: (Stack & { show: number })[];
}

/** Required payment, and number of spins. */
export interface SpinsRow {
  value: number;
  times: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/wheel': {
      /** By activity, then by spin. */
      Activity28Config: Rows<Rows<WheelRow>>;
      /** By activity, then by payment. */
      Activity28CountConfig: Rows<Rows<SpinsRow>>;
    };
  }
}
