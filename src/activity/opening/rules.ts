import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { PackOffer } from '../../ui/shop/packs';

export const OPENING = 5;
/** The item that stands for the points of the celebration. They lie in its record, not in the bag. */
export const POINTS = 51;

/** What the server is asked for. */
export enum Step {
  Exchange = 0,
  /** What so many points bring. */
  Claim = 1,
}

/** Points for goods, so many times. */
export interface ExchangeRow {
  index: number;
  cost: number;
  count: number;
  rewards: Stack[];
}

/** A pack that is sold from a day of the world on. */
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
      /** By place, from 1. */
      Activity5RewardConfig: Rows<Rows<ScoreRow>>;
      /** What a task brings. */
      Activity5ScoreConfig: Rows<Rows<{ taskId: number; score: number }>>;
      Activity5GiftConfig: Rows<Rows<DayGift>>;
    };
  }
}
