import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { PassLevel } from '../base/passes/rules';

export const SNOWMEN = 54;

/** What a snowman consists of, in the order of the tabs. Slot 0 of a drawing is the body that they all have. */
export enum PartType {
  Eyes = 1,
  Nose,
  Mouth,
  Hat,
  Scarf,
  Clothes,
}
export const PART_TYPES = [1, 2, 3, 4, 5, 6] as const;

/** A snowman that wants to be found out. */
export interface SnowmanRow {
  id: number;
  name: number;
  /** The parts that it wants, one of a type. */
  requiredBody: number[];
  /** So many of them bring the first star, the second, and so on; each with its reward. */
  condition: number[];
  rewards: Stack[];
  /** All stars that must be gathered before. */
  unlockCondition: number;
  tipText: number;
}

export interface PartRow {
  id: number;
  /** The item that stands for it. */
  itemId: number;
  style: number;
  picture: string;
  silhouette: string;
  sort: number;
}

/** A part that a pool can bring. */
export interface PoolRow {
  id: number;
  weight: number;
}

export interface StageRow {
  totalStars: number;
  reward: Stack;
  /** Above 0: in sight before the player gets there. */
  showType: number;
}

/** With a type above 0 the id is that of a part. */
export interface PassReward extends Stack {
  type?: number;
}

export interface EventRow {
  /** Of one draw, by pool. */
  lotteryCost: Stack[];
  /** What a draw brings when the player has all parts of the pool, each as likely as the others. */
  spareRewards?: Stack[][];
  /** What lies in treasure boxes while the event runs: in so many of ten thousand. Only local servers read it. */
  finds?: { id: number; rate: number }[];
  /** So many likes a day bring something. */
  times: number;
  likeReward: Stack;
  /** While the player has given fewer today, a dot reminds him. */
  limitedTimes: number;
  payId: number;
  advancedPayId: number;
  buyExp: Stack;
  buyLevel: number;
  /** What the offer of the bought sides shows, where that is not all that their levels bring. */
  show_1?: Stack[];
  show_2?: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    /** All by activity. */
    'activity/snowmen': {
      Activity54Config: Rows<EventRow>;
      Activity54BattlepassConfig: Rows<Rows<PassLevel>>;
      /** The credit of each task. */
      Activity54TaskConfig: Rows<Rows<{ score: number }>>;
      Activity54AppearanceConfig: Rows<Rows<SnowmanRow>>;
      Activity54BodyConfig: Rows<Rows<PartRow>>;
      /** By pool, 1 and 2. */
      Activity54BodyLotteryConfig: Rows<Rows<Rows<PoolRow>>>;
      Activity54StageRewardsConfig: Rows<Rows<StageRow>>;
    };
  }
}
