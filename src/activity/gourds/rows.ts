import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const GOURDS = 52;
/** What the shop takes, and what a draw costs. */
export const [COIN, BELL] = [232, 233];

/** The five gourds, as they are numbered. Who has not chosen one has the golden one. */
export const COLORS = [1, 2, 3, 4, 5] as const;
export const FIRST_COLOR = 4;

/** The name of the best pattern; those of the others follow. */
export const BEST = 20074017;

/** The operations of the activity. */
export enum Step {
  Select = 0,
  Draw = 1,
  Reward = 2,
}

/** Where the server counts draws, and the rewards for them that were taken. */
export const [DRAWS, CLAIMED] = [1, 2];

/** So many draws in one. */
export const MULTIPLES = [1, 2, 5] as const;

export interface GourdEvent {
  /** The item that a draw costs. */
  consume: number;
  /** After so many draws without the best pattern the next one has it. Then only a single draw is possible. */
  guaranteedTimes: number;
  /** So many draws bring the rewards, so often. */
  times: number;
  triggerTimes?: number;
  rewards: Stack[];
  taskIds: number[];
  /** What lies in treasure boxes while the event runs: in so many of ten thousand. Only local servers read it. */
  finds?: { id: number; rate: number }[];
}

/** A pattern, and what it brings. */
export interface Arrangement {
  /** The pattern, from 1 to 7. */
  type: number;
  spine: string;
  /** So many coins come from each gourd of the player's own colour. */
  display?: number;
  /** From 1, the best, to 5. */
  prize: number;
  image: string;
  bottomImage: string;
  /** How likely it is, in hundredths of a percent. */
  showRate: number;
  rewards: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    /** All by activity. */
    'activity/gourds': {
      Activity52Config: Rows<GourdEvent>;
      /** By group and entry. */
      Activity52ArrangeConfig: Rows<Rows<Rows<Arrangement>>>;
    };
  }
}
