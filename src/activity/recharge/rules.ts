import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** Required payment in yuan, or in cents outside mainland China. */
export interface TotalRow {
  index: number;
  value: number;
  rewards: Stack[];
}

export interface DayRow {
  day: number;
  rewards: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/recharge': {
      /** By activity, then by step. */
      Activity2Config: Rows<Rows<TotalRow>>;
      Activity3Config: Rows<Rows<DayRow>>;
      Activity2RewardConfig: Rows<{ reward: Stack; banner: string[] }>;
      Activity3RewardConfig: Rows<{ reward: Stack }>;
    };
  }
}

export const [TOTAL, DAYS] = [2, 3] as const;

/** Request codes: claim a step, claim the daily gift. */
export const [STEP, DAILY] = [0, 1];

/** Puts two days into each row. Days with more than two rewards get their own. */
export function inRows<Day extends DayRow>(days: readonly Day[]): Day[][] {
  const rows: Day[][] = [];
  const isLong = ({ rewards }: Day): boolean => rewards.length > 2;
  for (const day of days) {
    const row = rows.at(-1);
    if (row?.length === 1 && !isLong(row[0]) && !isLong(day)) row.push(day);
    else rows.push([day]);
  }
  return rows;
}
