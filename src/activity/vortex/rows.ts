import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** The number of this kind of activity. */
export const VORTEX = 33;
/** What its shop takes, a bottle to write in, the net that gets one out of the sea, and what bottles bring. */
export const [SHELL, BOTTLE, NET, PEARL] = [119, 214, 215, 216];

/** What happens on the water of the event. */
export enum VortexFishActivityType {
  Vortex = 1,
  FishKing = 2,
  DriftBottle = 3,
}

/** What the activity can be asked. */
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
  /** Its water, a row of `FishSceneConfig`. */
  sceneId: number;
  /** A set of pictures; from 2 on its number stands behind their names. */
  theme?: number;
  showRewards: Stack[];
  showGreatReward: number;
  /** Of the shark: [health up to which it holds, pixels a second], the lowest first. */
  speed?: [health: number, speed: number][];
  /** How wide the best zone and the good one are, in ten-thousandths of the track. */
  length?: [best: number, good: number];
  /** What a hit in the best zone, in the good one and beside them takes, in ten-thousandths of its health. */
  attackRate?: number[];
  /** The king that everybody is after. */
  kingId?: number;
  /** Special offers for those who fish. */
  giftIds?: number[];
  /** The local server's: what a game brings, by its number; for a shell that hides nothing, half of it. */
  gameRewards?: Record<number, Stack[]>;
}

export interface VortexRankRow {
  rankMin: number;
  rankMax?: number;
  rewards: Stack[];
  rankShow?: string;
}

export interface BottleRules {
  /** Most characters of a comment, and of what lies in a bottle. */
  bottleCommentNum: number;
  bottleWordsNum: number;
  /** So many applauds a day bring something. */
  bottlePriseDailyMax: number;
  /** The entry of the shop that sells nets. */
  netShopId: number;
  /** How much throwing a bottle back brings, and throwing one of one's own. */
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
      /** Bottles that tell a story: who wrote them, and what. */
      Activity33TextConfig: Rows<{ npc: number; id: number }>;
    };
  }
}
