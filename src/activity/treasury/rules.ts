import { type Rows, records } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const TREASURY = 16;

/** The module that opens doors, so often at once, and what pays for it. */
export const OPEN = 0;
export const TIMES = [1, 10] as const;
export enum Payment {
  Keys,
  Jade,
}

/** Something that is so likely, in hundredths of a percent. */
export interface Tier {
  weight: number;
  /** One of them, all equally likely. */
  reward: Stack[];
  /** 1: marked as special wherever it is won. */
  spec?: number;
}

/** Keys that lie beside what was won, now and then. */
export interface ExtraRow {
  weight: number;
  /** No more than so many times. */
  maxNum: number;
  count: number;
}

export interface TreasuryRow {
  /** Of one door. */
  cost: Stack;
  /** In place of keys. */
  diamondCost?: Stack;
  /** How many times the doors open for a player. */
  count: number;
  showRewards: (Stack & { spec?: number })[];
  showRates: Rows<Tier>;
  extraRewards: Rows<ExtraRow>;
  /** 1: the shop has keys. */
  showShop?: number;
  /** What lies in treasure boxes while the event runs: in so many of ten thousand. Only local servers read it. */
  finds: { id: number; rate: number }[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/treasury': { Activity16Config: Rows<TreasuryRow> };
  }
}

/** The best first. */
export const tiersOf = (row: TreasuryRow): Tier[] => records(row.showRates);
