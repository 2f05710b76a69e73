import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** What so many points bring: to everybody, and to who has bought the pass. */
export interface PassStep {
  param: number;
  rewards: Stack[];
  eRewards: Stack[];
}

/** The pass is sold anew after so many days. */
export interface PassType {
  rechargeId: number;
  day: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/activation': {
      /** By activity, stage and step. */
      Activity7Config: Rows<Rows<Rows<PassStep>>>;
      Activity7TypeConfig: Rows<Rows<PassType>>;
    };
  }
}

export const ACTIVATION = 7;
const DAY = 86_400_000;

/** What was taken of a step: 1 what is free, 3 all. */
export const taken = (record = 0): { received: boolean; eReceived: boolean } => ({
  received: record >= 1,
  eReceived: record >= 3,
});

/** When the period ends in which somebody plays now. */
export function periodEnd(start: number, now: number, days: number): number {
  const length = days * DAY;
  return start + (Math.floor((now - start) / length) + 1) * length;
}

/** What can be taken now. */
export const openSteps = (
  steps: readonly PassStep[],
  points: number,
  records: Readonly<Record<number, number>>,
  isBought: boolean,
): PassStep[] =>
  steps.filter(({ param }) => {
    const { received, eReceived } = taken(records[param]);
    return param <= points && (!received || (isBought && !eReceived));
  });
