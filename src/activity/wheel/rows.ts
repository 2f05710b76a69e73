import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const WHEEL = 28;
export const CELLS = 8;

/** What the client can ask for, with an index of 1. */
export const SPIN = 0;

/** Each spin has a wheel of its own; those after the last one have the last. */
export interface WheelRow {
  turn: number;
  cost: Stack;
  /** By place. One of three pictures shows how much it is. */
  rewards: (Stack & { show: number })[];
}

/** What was paid, and the spins that it brings. */
export interface SpinsRow {
  value: number;
  times: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/wheel': {
      /** By activity and turn. */
      Activity28Config: Rows<Rows<WheelRow>>;
      /** By activity and what was paid. */
      Activity28CountConfig: Rows<Rows<SpinsRow>>;
    };
  }
}
