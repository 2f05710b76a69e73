import type { Stack } from '../../ui/rows';

/** Type of the activity. */
export const KNIVES = 27;
/** Items: knife and shop currency. The shop entry of the knife has the same id. */
export const [KNIFE, PLAQUE] = [115, 117];

/** Request codes. */
export enum Step {
  Throw,
  Pool,
}

export enum LevelType {
  Seven = 1,
  /** One large target. */
  Great = 2,
}

/** Radius of a target in px. Taps outside are ignored. */
export const RADIUS: Record<LevelType, number> = { [LevelType.Seven]: 84, [LevelType.Great]: 190 };
/** Animation event of a breaking target. */
export const BURSTS = 'e_burst';

/** Sources of knives. */
export enum Find {
  Boxes = 1,
  Fights = 2,
  Bosses = 3,
}

export interface EventRow {
  /** Amount that each throw adds to the pool. */
  diamondAward: number;
  /** Initial amount of the pool, and its maximum. */
  first: number;
  count: number;
  /** By `Find`: probability in 1/10000, and daily maximum. */
  extraRewards: Record<number, { weight: number; maxNum: number } | undefined>;
  /** Number of levels per row of the preview. The last one has a large target. */
  show: number;
}

/** A level: each target gives one of the rewards, a large target all of them. */
export interface LevelRow {
  index: number;
  type: LevelType;
  rewards: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/knives': {
      Activity27Config: Record<number, EventRow | undefined>;
      /** By activity. The levels are under key 1. */
      Activity27RewardConfig: Record<number, { 1: Record<number, LevelRow> } | undefined>;
    };
  }
}
