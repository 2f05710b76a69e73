import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** Type of the activity, and item needed for a draw. */
export const [PAGODA, TICKET] = [23, 105];
/** Numbers of draws. */
export const [ONCE, TEN] = [1, 10];

/** Request codes. */
export enum Step {
  /** Index: score of the milestone. */
  Claim,
  /** Draws. The index contains their number. */
  Draw,
}

export interface LayerRow {
  /** 1 is the lowest layer. */
  index: number;
  /** By reward key, unique across all layers. */
  rewards: Rows<Stack & { weight: number }>;
}

export interface PagodaRow {
  /** Appearance of the windows. */
  skin?: number;
  /** Price in jade for a missing ticket. Undefined: only tickets are accepted. */
  diamondCost?: number;
  /** Maximum number of wins by reward key. Missing ones have no limit. */
  itemCount?: Rows<number>;
  /** Probabilities in percent of moving up and of falling to the lowest layer. */
  rises?: number;
  falls?: number;
  /** Event items in treasure boxes, with probabilities in 1/10000. Used only by the local server. */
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
