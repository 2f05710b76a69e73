import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** The number of this kind of activity. */
export const PASSWORDS = 30;
export const [NUM_LENGTH, MIN_NUMBER, MAX_NUMBER] = [5, 11111, 99999];

/** Request codes. */
export enum Step {
  /** Requests the number of participants with the same passwords. */
  Counts = -1,
  Enter = 0,
  /** Requests the participants with the same password. */
  Same = 1,
  /** Requests the drawn numbers and winners of past days. */
  Winners = 2,
  /** Requests yesterday's winner. */
  Announce = 3,
}

export interface DayRow {
  index: number;
  isBigDay?: number;
  BigRewardTitle: number;
  BigRewardInfo?: number;
  bigRewardShow: string;
  BigRewardvalue: number;
  /** By prize class, best first. */
  rewards: Stack[][];
  /** Rewards for all passwords without a prize. */
  floorRewards: Stack[];
  task: number[];
  /** Tasks that require a payment. */
  rechargeTask: number[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/passwords': {
      /** By activity, then by day. */
      Activity30Config: Record<number, Record<number, DayRow> | undefined>;
      TaskConfig: Rows<{ textId: number; activeId: number; taskValue1: number }>;
    };
  }
}
