import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const SUIT_DRAW = 40;
/** Items: price of a draw, and jade. */
export const [THREAD, JADE] = [158, 1];

/** Request codes. Index: the pool. */
export enum Step {
  /** Parameter: number of draws, see `Times`. */
  Draw,
  Boxes,
  /** Parameter: the id of the outfit. */
  Wish,
}

/** Single or multiple draw; also the index of the price. */
export enum Times {
  Once,
  Many,
}
export const DRAWS = { [Times.Once]: 1, [Times.Many]: 10 };

/** An item in a draw pool. */
export interface PoolItem extends Stack {
  /** 1: available only in this event. */
  limit?: number;
}

/** A pool with a pair of outfits. */
export interface PoolRow {
  type: number;
  activityId: number;
  banner: string;
  /** 1 marks the pool that supplies the event's picture. */
  tag?: number;
  /** 1: crossover event. */
  isLinkage?: number;
  cost: Stack[];
  fashionId: number[];
  /** By rank; the first one is the best. */
  rewardShow: Rows<PoolItem[]>;
  /** Probability of a rank in 1/10000. */
  weightShow: Record<number, number>;
  name: Record<number, number>;
  bgm?: string;
  artFont?: string;
  bg?: string;
  titleColor?: number;
  proBg?: string;
  giftBanner?: string;
  icon?: string;
  /** 1: the player can choose which outfit of the best rank comes first. */
  canWish?: number;
  /** Event items in treasure boxes, with probabilities in 1/10000. Used only by the local server. */
  finds?: { id: number; rate: number }[];
}

/** Additional reward for a number of draws. */
export interface BoxRow {
  type: number;
  score: number;
  isGreat: number;
  rewards: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    /** By activity, then by pool. */
    'activity/suitDraw': {
      Activity40Config: Rows<Rows<PoolRow>>;
      Activity40ScoreConfig: Rows<Rows<Rows<BoxRow>>>;
      /** Effects of star levels, by outfit, then by level. */
      FashionDressLevelConfig: Rows<Rows<{ desc?: number }>>;
    };
  }
}
