import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const GARDEN = 50;
/** What a land is watered with. */
export const WATER = 218;
export const LANDS = [1, 2, 3, 4, 5] as const;

/** The operations of the activity. */
export enum Step {
  Water = 0,
  /** All rewards of a land for levels that it has reached. */
  Levels = 1,
  /** The reward for so many harvests. */
  Harvest = 2,
}

export interface GardenRow {
  /** Of one watering. */
  cost: Stack;
  /** By land. */
  name: Record<number, number>;
  /** By level. */
  stage: Record<number, string>;
}

/** A level of a land; 0 is the bare soil, and brings nothing. */
export interface LandLevel {
  type: number;
  level: number;
  /** What grows there. */
  res: string;
  reward?: Stack;
}

/** What so many harvests bring. */
export interface HarvestRow {
  count: number;
  reward: Stack;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/garden': {
      /** For all gardens. */
      Activity50BaseConfig: GardenRow;
      /** By activity, land and level. */
      Activity50Config: Rows<Rows<Rows<LandLevel>>>;
      Activity50RewardConfig: Rows<Rows<HarvestRow>>;
      /** Of each group one task is shown at a time, in this order. */
      Activity50TaskConfig: Rows<Rows<{ group: number; sort: number; taskId: number }>>;
    };
  }
}
