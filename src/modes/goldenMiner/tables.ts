import type { Rows } from '../../core/config/rows';

export enum GoldenMinerMineItemType {
  stone = 1,
  golden = 2,
  diamond = 3,
  bone = 4,
  /** A sea bomb. */
  bomb = 5,
  /** An item that moves back and forth. */
  mouse = 6,
  mouseDiam = 7,
  /** A bag with money or an item. */
  pack = 8,
}

/** Items with special rules. */
export enum GoldenMinerPorpType {
  /** Destroys the item on the hook. */
  bomb = 1,
  diamondWorth = 2,
  stoneWorth = 3,
  /** Increases the value of bags. */
  lucky = 4,
  /** Increases the speed of the rope. */
  strong = 5,
}

export interface MineRow {
  type: GoldenMinerMineItemType;
  width: number;
  height: number;
  worth: number;
  /** Reduction of the rope's speed in px/s. */
  weight: number;
  /**
   * Contents of a bag: an item, or money with an id of 0. `weight2` replaces `weight` if the player has the lucky
   * item.
   */
  param?: { id: number; weight: number; weight2: number }[];
}

export interface MinePlace {
  id: number;
  x: number;
  y: number;
  /** Position at which a moving item turns around. */
  endX?: number;
  endY?: number;
}

export interface MinerLevelRow {
  mines: MinePlace[];
  shop: { id: number; weight: number; cost: [low: number, high: number] }[];
  shopCount: number;
  bagWorth: { weight: number; min: number; max: number }[];
  /** Required score, and time in seconds. */
  score: number;
  time: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/goldenMiner': {
      GoldenMinerBaseConfig: { ropMaxLen: number; mouseSpeed: number; bombRange: number; bombMaxCount: number };
      GoldenMinerLevelConfig: Rows<MinerLevelRow>;
      GoldenMinerMineConfig: Rows<MineRow>;
      /** `param`: increase by each item in 1/10000. */
      GoldenMinerItemConfig: Rows<{ param: number; icon: string; name: number; desc: number }>;
    };
  }
}
