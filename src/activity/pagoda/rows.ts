import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** The kind of activity, and what a draw is paid with. */
export const [PAGODA, TICKET] = [23, 105];
/** How many draws there can be at once. */
export const [ONCE, TEN] = [1, 10];

/** What the client can ask for. */
export enum Step {
  /** The index is the score of the milestone. */
  Claim,
  /** The index says how many draws. */
  Draw,
}

export interface LayerRow {
  /** 1 is the lowest. */
  index: number;
  /** By a key that no other layer has. */
  rewards: Rows<Stack & { weight: number }>;
}

export interface PagodaRow {
  /** The look of its windows. */
  skin?: number;
  /** What a draw costs in jade when tickets are short. Without it only tickets count. */
  diamondCost?: number;
  /** How often a reward can be had, by its key. What is absent has no end. */
  itemCount?: Rows<number>;
  /** After a draw the player goes up, or back to the lowest layer: so likely, in hundredths. */
  rises: number;
  falls: number;
  /** What lies in treasure boxes meanwhile: in so many of ten thousand. Only local servers read it. */
  finds?: { id: number; rate: number }[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    /** By activity. */
    'activity/pagoda': {
      Activity23Config: Rows<Rows<LayerRow>>;
      Activity23TypeConfig: Rows<PagodaRow>;
    };
  }
}
