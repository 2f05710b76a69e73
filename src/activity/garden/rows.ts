import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const GARDEN = 50;
/** Item for watering. */
export const WATER = 218;
export const LANDS = [1, 2, 3, 4, 5] as const;

/** Request codes. */
export enum Step {
  Water = 0,
  /** Claims all level rewards of a plot. */
  Levels = 1,
  /** Claims a reward for a number of harvests. */
  Harvest = 2,
}

export interface GardenRow {
  /** Per watering. */
  cost: Stack;
  /** By plot. */
  name: Record<number, number>;
  /** By level. */
  stage: Record<number, string>;
}

/** A level of a field. Level 0 is bare soil without a reward. */
export interface LandLevel {
  type: number;
  level: number;
  /** Picture of the plant. */
  res: string;
  reward?: Stack;
}

/** Reward for a number of harvests. */
export interface HarvestRow {
  count: number;
  reward: Stack;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/garden': {
      /** Settings of all these events. */
      Activity50BaseConfig: GardenRow;
      /** By activity, then by plot, then by level. */
      Activity50Config: Rows<Rows<Rows<LandLevel>>>;
      Activity50RewardConfig: Rows<Rows<HarvestRow>>;
      /** Only one task per group is shown at a time, in this order. */
      Activity50TaskConfig: Rows<Rows<{ group: number; sort: number; taskId: number }>>;
    };
  }
}
