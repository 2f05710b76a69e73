import type { Stack } from '../../ui/rows';

/** The number of this kind of activity. */
export const KNIVES = 27;
/** What is thrown, and what its shop takes. The entry that sells knives has the number of the item. */
export const [KNIFE, PLAQUE] = [115, 117];

/** What the activity can be asked. */
export enum Step {
  Throw,
  Pool,
}

export enum LevelType {
  Seven = 1,
  /** One great target. */
  Great = 2,
}

/** Of a target, from its middle to the bark. A tap beside it is no throw. */
export const RADIUS: Record<LevelType, number> = { [LevelType.Seven]: 84, [LevelType.Great]: 190 };
/** What its figure tells when it falls to pieces. */
export const BURSTS = 'e_burst';

/** How knives can be found elsewhere. */
export enum Find {
  Boxes = 1,
  Fights = 2,
  Bosses = 3,
}

export interface EventRow {
  /** What each throw adds to the pool. */
  diamondAward: number;
  /** What the pool begins with after somebody has won it, and how much it holds at most. */
  first: number;
  count: number;
  /** By `Find`: the chance of 10,000 each time, and how many a day. */
  extraRewards: Record<number, { weight: number; maxNum: number } | undefined>;
  /** So many levels stand in one row of the preview; the last of them is a great one. */
  show: number;
}

/** Behind each target of a level lies one of its rewards. The great target has them all. */
export interface LevelRow {
  index: number;
  type: LevelType;
  rewards: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/knives': {
      Activity27Config: Record<number, EventRow | undefined>;
      /** By activity; the levels stand under 1. */
      Activity27RewardConfig: Record<number, { 1: Record<number, LevelRow> } | undefined>;
    };
  }
}
