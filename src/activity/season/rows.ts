import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { SignInRow } from '../base/signIn/rules';

/** A season consists of three activities: draws, daily rewards, and a shop that stays open longest. */
export const [DRAW, WEEK, EXCHANGE] = [46, 47, 48] as const;
/** Items: price of a draw, and shop currency. */
export const [DEW, LETTER, PETAL] = [202, 203, 204];

/** Modules of the draw. */
export enum Step {
  Draw = 0,
  Select = 1,
  /** Not used: tasks are rewarded with the general request. */
  TaskReward = 2,
}

/** Quality → percent. 1 is the best. */
export type Chances = Readonly<Record<number, number>>;

export interface DrawRow {
  cost: Stack;
  /** Petal item, and number of petals that start the wheel. */
  timePuzzleItem: number;
  timePuzzleNeed: number;
  /** Number of draws per petal. */
  baseCount: number;
  taskIds: number[];
  baseRewardWeight: Chances;
  highRewardWeight: Chances;
  /** Number of rewards offered by the wheel. */
  choices: number;
  /** Event items in treasure boxes, with probabilities in 1/10000. Used only by the local server. */
  finds: { id: number; rate: number }[];
}

export interface PrizeRow {
  reward: Stack;
  weight: number;
}

/** A reward of the wheel. */
export interface HighPrizeRow extends PrizeRow {
  id: number;
  quality: number;
  /** 1: main reward. */
  isHighReward?: number;
}

/** A button in the season's main window. */
export interface ThemeRow {
  name: number;
  icon: string;
  /** Theme of the season; suffix of the picture names. */
  theme: number;
  rewards: Stack[];
}

/** Goods that are unlocked by spending an amount in the shop. */
export interface GiftRow {
  count: number;
  shop: number;
}

export interface DayRow extends SignInRow {
  /** Above 0: special reward, shown in advance. */
  show?: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/season': {
      Activity46Config: Rows<DrawRow>;
      /** By activity, then by quality, then by reward. */
      Activity46BaseRewardConfig: Rows<Rows<Rows<PrizeRow>>>;
      Activity46HighRewardConfig: Rows<Rows<HighPrizeRow>>;
      /** By activity, then by quality: 1 lists the representative reward first, 2 all possible ones. */
      Activity46SelectConfig: Rows<Rows<Rows<{ rewardIds: number[] }>>>;
      /** By quality: sector picture and name. */
      Activity46ShowConfig: Rows<{ turntableBgImg: string; turntableNameImg: string }>;
      /** By activity of the shop: 1 draws, 2 shop, 3 tasks, 4 packs. */
      Activity46ThemeConfig: Rows<Rows<ThemeRow>>;
      /** By activity, then by day. */
      Activity47Config: Rows<Rows<DayRow>>;
      Activity48GiftConfig: Rows<Rows<GiftRow>>;
    };
  }
}
