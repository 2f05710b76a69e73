import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { SignInRow } from '../base/signIn/rules';

/** A season is three activities at once: a draw, something on each day, and a shop that stays open longest. */
export const [DRAW, WEEK, EXCHANGE] = [46, 47, 48];
/** What a draw costs, and what the shop takes. */
export const [DEW, LETTER] = [202, 203];

/** Modules of the draw. */
export enum Step {
  Draw = 0,
  Select = 1,
  /** Not used: the tasks are rewarded like all others. */
  TaskReward = 2,
}

/** Quality → percent. 1 is the best one. */
export type Chances = Readonly<Record<number, number>>;

export interface DrawRow {
  cost: Stack;
  /** So many of these let the wheel turn. */
  timePuzzleItem: number;
  timePuzzleNeed: number;
  /** So many draws bring one of them. */
  baseCount: number;
  taskIds: number[];
  baseRewardWeight: Chances;
  highRewardWeight: Chances;
  /** Only local servers read it: among so many rewards of the wheel the player chooses. */
  choices: number;
  /** Only local servers read it: in how many of 10,000 boxes one lies. */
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
  /** 1: the one that everybody wants. */
  isHighReward?: number;
}

/** An entry of the season's main window. */
export interface ThemeRow {
  name: number;
  icon: string;
  /** The look of the season; pictures end with it. */
  theme: number;
  rewards: Stack[];
}

/** Something that the shop sells once so much was spent there. */
export interface GiftRow {
  count: number;
  shop: number;
}

export interface DayRow extends SignInRow {
  /** One that is worth waiting for. */
  show?: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/season': {
      Activity46Config: Rows<DrawRow>;
      /** By activity, quality and reward. */
      Activity46BaseRewardConfig: Rows<Rows<Rows<PrizeRow>>>;
      Activity46HighRewardConfig: Rows<Rows<HighPrizeRow>>;
      /** By activity and quality: 1 begins with what stands for it, 2 has all that it can bring. */
      Activity46SelectConfig: Rows<Rows<Rows<{ rewardIds: number[] }>>>;
      /** By quality: a part of the wheel, and its name. */
      Activity46ShowConfig: Rows<{ turntableBgImg: string; turntableNameImg: string }>;
      /** By the activity of the shop: 1 draw, 2 shop, 3 tasks, 4 packs. */
      Activity46ThemeConfig: Rows<Rows<ThemeRow>>;
      /** By activity and day. */
      Activity47Config: Rows<Rows<DayRow>>;
      Activity48GiftConfig: Rows<Rows<GiftRow>>;
    };
  }
}
