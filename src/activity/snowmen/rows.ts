import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { PassLevel } from '../base/passes/rules';

export const SNOWMEN = 54;

/** Types of parts in tab order. Slot 0 of a drawing is the common body. */
export enum PartType {
  Eyes = 1,
  Nose,
  Mouth,
  Hat,
  Scarf,
  Clothes,
}
export const PART_TYPES = [1, 2, 3, 4, 5, 6] as const;

/** A snowman whose parts the player must find out. */
export interface SnowmanRow {
  id: number;
  name: number;
  /** Required parts, one per type. */
  requiredBody: number[];
  /** Number of correct parts for each star, with the reward. */
  condition: number[];
  rewards: Stack[];
  /** Number of stars that unlocks it. */
  unlockCondition: number;
  tipText: number;
}

export interface PartRow {
  id: number;
  /** Item that represents the part. */
  itemId: number;
  style: number;
  picture: string;
  silhouette: string;
  sort: number;
}

/** A part in a draw pool. */
export interface PoolRow {
  id: number;
  weight: number;
}

export interface StageRow {
  totalStars: number;
  reward: Stack;
  /** Above 0: special reward, shown in advance. */
  showType: number;
}

/** If `type` is above 0, `id` is a part. */
export interface PassReward extends Stack {
  type?: number;
}

export interface EventRow {
  /** Price of a draw by pool. */
  lotteryCost: Stack[];
  /** Replacement rewards of a complete pool, all with the same probability. */
  spareRewards?: Stack[][];
  /** Event items in treasure boxes, with probabilities in 1/10000. Used only by the local server. */
  finds?: { id: number; rate: number }[];
  /** Number of rewarded likes per day. */
  times: number;
  likeReward: Stack;
  /** Minimum number of likes per day below which a red dot is shown. */
  limitedTimes: number;
  payId: number;
  advancedPayId: number;
  buyExp: Stack;
  buyLevel: number;
  /** Rewards shown in the offer, if not all of the levels. */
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
