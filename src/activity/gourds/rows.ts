import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const GOURDS = 52;
/** Items: shop currency, and price of a draw. */
export const [COIN, BELL] = [232, 233];

/** Gourd colours. Golden is the default selection. */
export const COLORS = [1, 2, 3, 4, 5] as const;
export const FIRST_COLOR = 4;

/** Text id of the best combination; the others follow. */
export const BEST = 20074017; // 五福同堂

/** Request codes. */
export enum Step {
  Select = 0,
  Draw = 1,
  Reward = 2,
}

/** Keys of the counters for draws and for claimed draw rewards. */
export const [DRAWS, CLAIMED] = [1, 2];

/** Selectable multipliers. */
export const MULTIPLES = [1, 2, 5] as const;

export interface GourdEvent {
  /** Item needed for a draw. */
  consume: number;
  /** Number of draws without the best combination after which it is guaranteed. That draw cannot have a multiplier. */
  guaranteedTimes: number;
  /** Number of draws per reward, and how often it can be claimed. */
  times: number;
  triggerTimes?: number;
  rewards: Stack[];
  taskIds: number[];
  /** Event items in treasure boxes, with probabilities in 1/10000. Used only by the local server. */
  finds?: { id: number; rate: number }[];
}

/** A combination with its rewards. */
export interface Arrangement {
  /** Combination from 1 to 7. */
  type: number;
  spine: string;
  /** Coins per gourd of the player's colour. */
  display?: number;
  /** Prize class from 1 (best) to 5. */
  prize: number;
  image: string;
  bottomImage: string;
  /** Probability in 1/10000. */
  showRate: number;
  rewards: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    /** All by activity. */
    'activity/gourds': {
      Activity52Config: Rows<GourdEvent>;
      /** By group, then by entry. */
      Activity52ArrangeConfig: Rows<Rows<Rows<Arrangement>>>;
    };
  }
}
