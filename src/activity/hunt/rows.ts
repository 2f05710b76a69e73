import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const HUNT = 41;
/** Items: price of a draw, price of a new board, shop currencies. */
export const [PEARL, COIN, CORAL, SEAL] = [159, 2, 160, 161];

/** Request codes. */
export enum Step {
  /** Index: number of draws, see `Times`. */
  Draw,
  Refresh,
}

/** Index of the price. */
export enum Times {
  Once,
  Many,
}
export const DRAWS = { [Times.Once]: 1, [Times.Many]: 5 };

/** Possible content of a shell. */
export interface PoolItem extends Stack {
  /** 1: available only in this event. */
  limit?: number;
}

/** By pool; the first one is the best. */
export interface HuntRow {
  rewardShow: Rows<PoolItem[]>;
  /** Probability of the pool in 1/10000. */
  rewardRateShow: Record<number, number>;
  name: Record<number, number>;
  /** Number of shells per pool on a board. */
  rewardPool: Record<number, number>;
  cost: Stack[];
  /** By number of changes today. Null is free. */
  refreshCost: (Stack | null)[];
  /** Entries of the two shops, by their keys in `ActivityShopConfig`. */
  giftId: number[];
  shopId: number[];
  taskIds: number[];
  /** Event items in treasure boxes, with probabilities in 1/10000. Used only by the local server. */
  finds?: { id: number; rate: number }[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/hunt': {
      Activity41Config: Rows<HuntRow>;
      /** Probability of double rewards in 1/10000, by the tier of the equipped bloodline. */
      Activity41DoubleConfig: Rows<{ rate: number }>;
    };
  }
}
