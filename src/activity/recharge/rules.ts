import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** So much must be paid for it: in yuan, abroad in cents. */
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
      /** By activity and step. */
      Activity2Config: Rows<Rows<TotalRow>>;
      Activity3Config: Rows<Rows<DayRow>>;
      Activity2RewardConfig: Rows<{ reward: Stack; banner: string[] }>;
      Activity3RewardConfig: Rows<{ reward: Stack }>;
    };
  }
}

export const [TOTAL, DAYS] = [2, 3];

/** What the server is asked for: a step, or the gift of the day. */
export const [STEP, DAILY] = [0, 1];

/** Days stand two in a row; one with more than two things has a row of its own. */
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
