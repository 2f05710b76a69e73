import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { LoopRankRow } from '../loop/rows';

/** The types of the fair and of the event with the beast. */
export const [FESTIVAL, BEAST] = [43, 44];
/** Items of the event: points, firecrackers, ranking points, drumsticks and coupons. */
export const [POINTS, CRACKER, MERIT, DRUMSTICK, COUPON] = [153, 176, 177, 178, 179];

/** Request codes of the fair. */
export enum Step {
  /** Index: number of draws, see `Times`. */
  Draw,
  /** Claims finished tasks and additional draw rewards. */
  Tasks,
  /** Claims all rewards for today's points. */
  Daily,
  /** The index is the score of the box. */
  Box,
}

/** Request codes of the boss. */
export enum Raid {
  /** The index says how many: see `Times`. */
  Attack,
  Ranking,
}

/** Single or multiple; also the index of the price. */
export enum Times {
  Once,
  Many,
}
export const DRAWS: Record<number, number> = { [Times.Once]: 1, [Times.Many]: 10 };

/** Keys of the event's counters. */
export enum Count {
  /** The number of the next draw since the last great prize. */
  Draw = 1,
  /** Number of times the limited prize was won. */
  Limited = 3,
  /** Today's points, and the claimed rewards for them. */
  Points = 10,
  Taken = 11,
}
/** Key of the boss's damage. */
export const WOUNDS = 1;

/** A possible prize. */
export interface Prize extends Stack {
  /** Maximum number of wins; 0 for no limit. */
  limit?: number;
}

export interface FestivalRow {
  /** Prices of a single and of a multiple draw. */
  cost: Stack[];
  /** Cells around the drum, in order. */
  rewardPoolShow: Stack[];
  /** The great prizes. */
  rewardPoolShow1: Prize[];
  /** The number of draws after which a great prize is guaranteed. */
  rewardPoolCount: number;
  /** By rank. The first one contains the grand prizes. */
  rewardShow: Rows<Prize[]>;
  /** Probability of a rank in 1/10000. */
  weightShow: Record<number, number>;
  name: Record<number, number>;
  triggerTimes: number;
  /** Repeating reward, and number of draws for it. */
  loopRewards: Stack[];
  loopTimes: number;
  /** Entries of the pack window and of the shop. */
  giftIds: number[];
  shopIds: number[];
  /** Event items in treasure boxes, with probabilities in 1/10000. Used only by the local server. */
  finds?: { id: number; rate: number }[];
}

export interface TaskRow {
  taskId: number;
  score: number;
  rewards: Stack[];
}

/** Reward for daily points. */
export interface DailyRow {
  id: number;
  score: number;
  reward: Stack;
}

export interface RaidRow {
  /** Highest level in the table. Later bosses equal this one. */
  indexMax: number;
  /** Prices of a single and of several firecrackers. */
  atkCost: Stack[];
}

export interface BeastRow {
  bloodMax: number;
  /** Reward for driving the boss away. */
  rewards: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    /** By activity. */
    'activity/newYear': {
      Activity43Config: Rows<FestivalRow>;
      Activity43TaskConfig: Rows<Rows<TaskRow>>;
      Activity43TaskRewardConfig: Rows<Rows<DailyRow>>;
      Activity44Config: Rows<RaidRow>;
      /** By activity, then by level. */
      Activity44MonsterConfig: Rows<Rows<BeastRow>>;
      Activity44RankConfig: Rows<Rows<LoopRankRow>>;
    };
  }
}

/** Shared by the event's windows: help page, and message outside the event. */
export const HELP = 107;
export const NOT_RUNNING = 30033573; // 活动不在开放时间
