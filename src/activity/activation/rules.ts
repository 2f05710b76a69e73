import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** A step: required points, free rewards, and rewards for owners of the pass. */
export interface PassStep {
  param: number;
  rewards: Stack[];
  eRewards: Stack[];
}

export interface PassType {
  rechargeId: number;
  /** Length of the pass period in days, after which it must be bought again. */
  day: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/activation': {
      /** By activity, then by stage, then by step. */
      Activity7Config: Rows<Rows<Rows<PassStep>>>;
      Activity7TypeConfig: Rows<Rows<PassType>>;
    };
  }
}

export const ACTIVATION = 7;
const DAY = 86_400_000;

/** Claimed rewards of a step: 1 the free ones, 3 all. */
export const taken = (record = 0): { received: boolean; eReceived: boolean } => ({
  received: record >= 1,
  eReceived: record >= 3,
});

/** End of the current pass period in ms. */
export function periodEnd(start: number, now: number, days: number): number {
  const length = days * DAY;
  return start + (Math.floor((now - start) / length) + 1) * length;
}

/** Steps with claimable rewards. A side without rewards has nothing to claim. */
export const openSteps = (
  steps: readonly PassStep[],
  points: number,
  records: Readonly<Record<number, number>>,
  isBought: boolean,
): PassStep[] =>
  steps.filter(({ param, rewards, eRewards }) => {
    const { received, eReceived } = taken(records[param]);
    const isFreeOpen = !received && rewards.length > 0;
    return param <= points && (isFreeOpen || (isBought && !eReceived && eRewards.length > 0));
  });
