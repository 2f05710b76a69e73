import { type Rows, records } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const TREASURY = 16;

/** Request code for opening doors, and the numbers that can be opened at once. */
export const OPEN = 0;
export const TIMES = [1, 10] as const;
export enum Payment {
  Keys,
  Jade,
}

/** Rewards with their probability in 1/10000. */
export interface Tier {
  weight: number;
  /** Possible rewards, all with the same probability. */
  reward: Stack[];
  /** 1: marked as special in reward windows. */
  spec?: number;
}

/** Keys that are sometimes added to the rewards. */
export interface ExtraRow {
  weight: number;
  /** Maximum number of wins. */
  maxNum: number;
  /** Number of keys; 0 if only the server knows it. */
  count: number;
}

export interface TreasuryRow {
  /** Per door. */
  cost: Stack;
  /** Alternative price without keys. */
  diamondCost?: Stack;
  /** Maximum number of doors per player. */
  count: number;
  showRewards: (Stack & { spec?: number })[];
  showRates: Rows<Tier>;
  extraRewards: Rows<ExtraRow>;
  /** 1: the shop has keys. */
  showShop?: number;
  /** Event items in treasure boxes, with probabilities in 1/10000. Used only by the local server. */
  finds: { id: number; rate: number }[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/treasury': { Activity16Config: Rows<TreasuryRow> };
  }
}

/** Best first. */
export const tiersOf = (row: TreasuryRow): Tier[] => records(row.showRates);
