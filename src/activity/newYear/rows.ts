import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { LoopRankRow } from '../loop/rows';

/** The festival with its drum, and the beast that comes with it. */
export const [FESTIVAL, BEAST] = [43, 44];
/** What the festival is paid and counted in. */
export const [POINTS, CRACKER, MERIT, DRUMSTICK, COUPON] = [153, 176, 177, 178, 179];

/** What the client can ask of the festival. */
export enum Step {
  /** The index says how many: see `Times`. */
  Draw,
  /** Finished tasks, and what draws have brought besides. */
  Tasks,
  /** All that the points of today have reached. */
  Daily,
  /** The index is the score of the box. */
  Box,
}

/** What he can ask of the beast. */
export enum Raid {
  /** The index says how many: see `Times`. */
  Attack,
  Ranking,
}

/** One or many at once; the place of the cost in the table. */
export enum Times {
  Once,
  Many,
}
export const DRAWS: Record<number, number> = { [Times.Once]: 1, [Times.Many]: 10 };

/** Where the festival counts. */
export enum Count {
  /** Which draw the next one is, since the last great prize. */
  Draw = 1,
  /** How often the prize was won that comes only so often. */
  Limited = 3,
  /** The points of today, and which of their gifts are taken. */
  Points = 10,
  Taken = 11,
}
/** Where the beast's wounds are counted. */
export const WOUNDS = 1;

/** Something that a draw can bring. */
export interface Prize extends Stack {
  /** So often at most; 0: always. */
  limit?: number;
}

export interface FestivalRow {
  /** One draw, and many. */
  cost: Stack[];
  /** Around the drum, in their order. */
  rewardPoolShow: Stack[];
  /** The great prizes. */
  rewardPoolShow1: Prize[];
  /** At the latest the draw of this number brings a great prize. */
  rewardPoolCount: number;
  /** By rank; the first has the great prizes. */
  rewardShow: Rows<Prize[]>;
  /** How likely a rank is, in hundredths of a percent. */
  weightShow: Record<number, number>;
  name: Record<number, number>;
  triggerTimes: number;
  /** What every few draws bring, and how many that are. */
  loopRewards: Stack[];
  loopTimes: number;
  /** What stands in the window of packs, and in the shop. */
  giftIds: number[];
  shopIds: number[];
  /** What lies in treasure boxes meanwhile: in so many of ten thousand. Only local servers read it. */
  finds?: { id: number; rate: number }[];
}

export interface TaskRow {
  taskId: number;
  score: number;
  rewards: Stack[];
}

/** What the points of a day bring. */
export interface DailyRow {
  id: number;
  score: number;
  reward: Stack;
}

export interface RaidRow {
  /** Beasts beyond this level are like that one. */
  indexMax: number;
  /** One firecracker, and many. */
  atkCost: Stack[];
}

export interface BeastRow {
  bloodMax: number;
  /** For whoever drives it away. */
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
      /** And by level. */
      Activity44MonsterConfig: Rows<Rows<BeastRow>>;
      Activity44RankConfig: Rows<Rows<LoopRankRow>>;
    };
  }
}

/** What the windows of the fair have in common: the page that explains it, and what the player reads before and after it. */
export const [HELP, NOT_RUNNING] = [107, 30033573];
