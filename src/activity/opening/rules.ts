import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { PackOffer } from '../../ui/shop/packs';

export const OPENING = 5;
/** Item that represents the points. They are stored in `record`, not in the bag. */
export const POINTS = 51;

/** Request codes. */
export enum Step {
  Exchange = 0,
  /** Claims a reward for total points. */
  Claim = 1,
}

/** An exchange of points for goods, with a limit. */
export interface ExchangeRow {
  index: number;
  cost: number;
  count: number;
  rewards: Stack[];
}

/** A pack that is available from a certain server day on. */
export interface DayGift extends PackOffer {
  day: number;
}

export interface ScoreRow {
  score: number;
  rewards: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    /** All by activity. */
    'activity/opening': {
      Activity5Config: Rows<Rows<ExchangeRow>>;
      /** By position, starting with 1. */
      Activity5RewardConfig: Rows<Rows<ScoreRow>>;
      /** Points per task. */
      Activity5ScoreConfig: Rows<Rows<{ taskId: number; score: number }>>;
      Activity5GiftConfig: Rows<Rows<DayGift>>;
    };
  }
}
