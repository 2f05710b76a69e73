import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

export const SUIT_DRAW = 40;
/** What a draw costs, and what lies beside it in the purse. */
export const [THREAD, JADE] = [158, 1];

/** What the client can ask for; the index is the pool. */
export enum Step {
  /** The parameter says how many: see `Times`. */
  Draw,
  Boxes,
}

/** One draw or many at once; the place of its cost in the pool. */
export enum Times {
  Once,
  Many,
}
export const DRAWS = { [Times.Once]: 1, [Times.Many]: 10 };

/** Something that a pool can bring. */
export interface PoolItem extends Stack {
  /** 1: only this event has it. */
  limit?: number;
}

/** Draws about a pair of suits. */
export interface PoolRow {
  type: number;
  activityId: number;
  banner: string;
  /** 1 marks the pool with a picture. */
  tag?: number;
  /** 1: together with another game. */
  isLinkage?: number;
  cost: Stack[];
  fashionId: number[];
  /** By rank; the first is the best. */
  rewardShow: Rows<PoolItem[]>;
  /** How likely a rank is, in hundredths of a percent. */
  weightShow: Record<number, number>;
  name: Record<number, number>;
  bgm?: string;
  artFont?: string;
  bg?: string;
  titleColor?: number;
  proBg?: string;
  giftBanner?: string;
  icon?: string;
  /** What lies in treasure boxes while the event runs: in so many of ten thousand. Only local servers read it. */
  finds?: { id: number; rate: number }[];
}

/** What so many draws bring besides. */
export interface BoxRow {
  type: number;
  score: number;
  isGreat: number;
  rewards: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    /** By activity and pool. */
    'activity/suitDraw': {
      Activity40Config: Rows<Rows<PoolRow>>;
      Activity40ScoreConfig: Rows<Rows<Rows<BoxRow>>>;
      /** By suit and level: what that many stars bring. */
      FashionDressLevelConfig: Rows<Rows<{ desc?: number }>>;
    };
  }
}
