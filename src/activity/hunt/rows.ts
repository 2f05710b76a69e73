import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const HUNT = 41;
/** What a draw costs, what a new board costs, and what the pedlar takes. */
export const [PEARL, COIN, CORAL, SEAL] = [159, 2, 160, 161];

/** What the client can ask for. */
export enum Step {
  /** The index says how many: see `Times`. */
  Draw,
  Refresh,
}

/** The place of the price. */
export enum Times {
  Once,
  Many,
}
export const DRAWS = { [Times.Once]: 1, [Times.Many]: 5 };

/** Something that a shell can hold. */
export interface PoolItem extends Stack {
  /** 1: only this event has it. */
  limit?: number;
}

/** By pool; the first is the best. */
export interface HuntRow {
  rewardShow: Rows<PoolItem[]>;
  /** How likely a draw finds something of it, in hundredths of a percent. */
  rewardRateShow: Record<number, number>;
  name: Record<number, number>;
  /** So many shells of a board are of it. */
  rewardPool: Record<number, number>;
  cost: Stack[];
  /** By how often the board was changed today. Place 0 stands for nothing. */
  refreshCost: (Stack | null)[];
  /** What its two shops sell. */
  giftId: number[];
  shopId: number[];
  taskIds: number[];
  /** What lies in treasure boxes while the event runs: in so many of ten thousand. Only local servers read it. */
  finds?: { id: number; rate: number }[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/hunt': {
      Activity41Config: Rows<HuntRow>;
      /** By the tier of the worn bloodline: how likely a find comes twice, in ten-thousandths. */
      Activity41DoubleConfig: Rows<{ rate: number }>;
    };
  }
}
