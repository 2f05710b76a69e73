import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** Activity type of the fishing event. */
export const VORTEX = 33;
/** Item ids: event currency, drift bottle, net, and reward for handling bottles. */
export const [SHELL, BOTTLE, NET, PEARL] = [119, 214, 215, 216];

/** Edition of the event. */
export enum VortexFishActivityType {
  Vortex = 1,
  FishKing = 2,
  DriftBottle = 3,
}

/** Module numbers of `activityOperate`. */
export enum Step {
  Winners,
  Game,
  Ranking,
  Throw,
  Salvage,
  Applaud,
  Comment,
  Return,
}

export interface VortexRow {
  type: VortexFishActivityType;
  /** Event scene, a row of `FishSceneConfig`. */
  sceneId: number;
  /** Picture set, 1 by default. */
  theme?: number;
  showRewards: Stack[];
  showGreatReward: number;
  /** Cursor speed in px/s by maximum shark health in 1/10000, in ascending order. */
  speed?: [health: number, speed: number][];
  /** Widths of the best and the good zone, in 1/10000 of the track. */
  length?: [best: number, good: number];
  /** Damage by `Grade`, in 1/10000 of the shark's health. */
  attackRate?: number[];
  /** The fish that counts for the ranking. */
  kingId?: number;
  /** Shop ids of paid gifts. */
  giftIds?: number[];
  /** Only for the local server: rewards by mini game. A wrong shell gives half. */
  gameRewards?: Record<number, Stack[]>;
}

export interface VortexRankRow {
  rankMin: number;
  rankMax?: number;
  rewards: Stack[];
  rankShow?: string;
}

export interface BottleRules {
  /** Maximum length of a comment and of a message. */
  bottleCommentNum: number;
  bottleWordsNum: number;
  /** Number of likes per day that are rewarded. */
  bottlePriseDailyMax: number;
  /** Shop id of the net. */
  netShopId: number;
  /** Reward range for throwing back a caught bottle, and for throwing an own one. */
  bottleRewards: [least: number, most: number];
  emptyBottleRewards: [least: number, most: number];
  priseRewards: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/vortex': {
      Activity33Config: Rows<VortexRow>;
      /** By activity. */
      Activity33RankConfig: Rows<Rows<VortexRankRow>>;
      Activity33BaseConfig: BottleRules;
      /** Story bottles: text ids of the author and the message. */
      Activity33TextConfig: Rows<{ npc: number; id: number }>;
    };
  }
}
