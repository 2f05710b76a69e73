import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** Fields shared by normal and magic crops. Times are in seconds. */
interface GrowingRow {
  growTime: number;
  /** Pictures of the three stages. */
  resources: string[];
  /** Duration of a robbery with one mouse. */
  stealTime: number;
  /** Maximum number of mice on a plot. */
  mouseMax: number;
}

export interface PlantRow extends GrowingRow {
  /** Also the id of the item that represents the crop. */
  id: number;
  /** Base yield. */
  count: number;
  /** The goods for one unit of the yield. */
  rewards: Stack[];
  /** Id of the crop that can replace it by luck. */
  better?: number;
  /** Farm experience for a harvest. */
  exp: number;
}

export interface MagicPlantRow extends GrowingRow {
  reward: Stack;
  exp: number;
  /** Probability relative to the other magic crops. */
  weight: number;
}

export interface PlantBaseRow {
  /** Land level that unlocks each normal plot. */
  fieldCondition: number[];
  /** Land level that unlocks each magic plot. */
  magicFieldCond: number[];
  /** Share of the growing time after which the second stage begins, in 1/10000. */
  sproutTimeRate: number;
  /** Time in seconds for which a ripe crop cannot be stolen. */
  protectTime: number;
  /** Time in seconds for which an owner is skipped after a refused robbery. */
  stealCd: number;
  /** A thief's share of a normal plot, in 1/10000. */
  stealCountRate: number;
  /** Fertiliser → growing time in seconds that one item saves. */
  plantFoodId: Record<number, number>;
  /** Minimum remaining growing time in seconds for the use of fertiliser. */
  feedingMinTime: number;
  /** Maximum difference between the levels of a building and of the lowest one. */
  buildLevelCondition: number;
  /** Names of the buildings by their type. */
  buildName: number[];
  /** Type 2: the value is in 1/10000. */
  buildAttrName: Record<number, { name: number; type: number }>;
  /** Pause of a magic plot between two crops in seconds. */
  magicFieldCd: number;
  /** Cooldown in seconds for refreshing the neighbours. */
  neighborCd: number;
  /** Time in seconds for which an enemy stays in the list. */
  enemyTime: number;
  /** Items that are refilled every day, with their number. */
  dailyItems?: Record<number, number>;
  /** Number of thieves that can be driven away per day. */
  driveAwayCount: number;
  /** Tiredness per mouse and robbery, and time in seconds in which it decreases by 1. */
  mouseTired: number;
  mouseRest?: number;
  /** Tiredness removed by one cheese. */
  cheese: number;
  /** The buns that a steamer can produce, with their rewards, cooking time in seconds and weight. */
  buns: Rows<{ rewards: Stack[]; time: number; weight: number }>;
}

export interface PlantThiefRow {
  id: number;
  icon: string;
  picture: string;
  isShowTag?: number;
  /** 1: only in mainland China, 2: only elsewhere. */
  area?: number;
  tiredShow: { id: number; res: string; langId: number }[];
}

export interface PlantBuildRow {
  consumes: Stack[];
  levelUpTime: number;
  attrs: Record<number, number>;
}

export interface LandTables {
  PlantBaseConfig?: PlantBaseRow;
  PlantConfig?: Rows<PlantRow>;
  PlantMagicConfig?: Rows<MagicPlantRow>;
  PlantThiefConfig?: Rows<PlantThiefRow>;
  /** Building type → level → row. */
  PlantBuildConfig?: Rows<Rows<PlantBuildRow>>;
  PlantLevelConfig?: Rows<{ exp: number; pPlantFoodAdCount: number }>;
  /** Seed → crop → its weight. */
  PlantSeedConfig?: Rows<{ crops: Record<number, number> }>;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/land': LandTables;
  }
}
