import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** The number of this kind of activity. */
export const PASSWORDS = 30;
export const [NUM_LENGTH, MIN_NUMBER, MAX_NUMBER] = [5, 11111, 99999];

/** What the activity can be asked. */
export enum Step {
  /** How many have written the same as the player. */
  Counts = -1,
  Enter = 0,
  /** Who they are. */
  Same = 1,
  /** The numbers of past days, and who won. */
  Winners = 2,
  /** Who won yesterday. */
  Announce = 3,
}

export interface DayRow {
  index: number;
  isBigDay?: number;
  BigRewardTitle: number;
  BigRewardInfo?: number;
  bigRewardShow: string;
  BigRewardvalue: number;
  /** By tier, the highest first. */
  rewards: Stack[][];
  /** For all other passwords. */
  floorRewards: Stack[];
  task: number[];
  /** Those that ask for a payment. */
  rechargeTask: number[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/passwords': {
      /** By activity and day. */
      Activity30Config: Record<number, Record<number, DayRow> | undefined>;
      TaskConfig: Rows<{ textId: number; activeId: number; taskValue1: number }>;
    };
  }
}
