import type { Rows } from '../../core/config/rows';

export enum GoldenMinerMineItemType {
  stone = 1,
  golden = 2,
  diamond = 3,
  bone = 4,
  /** A sea bomb that lies in the field. */
  bomb = 5,
  /** Moves to and fro. */
  mouse = 6,
  mouseDiam = 7,
  /** A bag with money or an item. */
  pack = 8,
}

/** Items with a rule of their own. */
export enum GoldenMinerPorpType {
  /** Frees the hook from what it has caught. */
  bomb = 1,
  diamondWorth = 2,
  stoneWorth = 3,
  /** Better bags. */
  lucky = 4,
  /** A faster rope. */
  strong = 5,
}

export interface MineRow {
  type: GoldenMinerMineItemType;
  width: number;
  height: number;
  worth: number;
  /** Pixels per second by which it slows down the rope. */
  weight: number;
  /** Contents of a bag: an item, or money with an id of 0. `weight2` counts with the lucky item. */
  param?: { id: number; weight: number; weight2: number }[];
}

export interface MinePlace {
  id: number;
  x: number;
  y: number;
  /** The other end of the way of what moves. */
  endX?: number;
  endY?: number;
}

export interface MinerLevelRow {
  mines: MinePlace[];
  shop: { id: number; weight: number; cost: [low: number, high: number] }[];
  shopCount: number;
  bagWorth: { weight: number; min: number; max: number }[];
  /** Score that must be reached, and time in s. */
  score: number;
  time: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/goldenMiner': {
      GoldenMinerBaseConfig: { ropMaxLen: number; mouseSpeed: number; bombRange: number; bombMaxCount: number };
      GoldenMinerLevelConfig: Rows<MinerLevelRow>;
      GoldenMinerMineConfig: Rows<MineRow>;
      /** `param`: what each one adds, in ten-thousandths. */
      GoldenMinerItemConfig: Rows<{ param: number; icon: string; name: number; desc: number }>;
    };
  }
}
