import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** What normal and magic crops have in common. Times are in seconds. */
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
  /** The crop that it becomes by luck. */
  better?: number;
  /** Land experience for a harvest. */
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
  /** Seconds during which a ripe crop cannot be stolen. */
  protectTime: number;
  /** Seconds during which an owner is left alone after a refused robbery. */
  stealCd: number;
  /** A thief's share of a normal plot, in 1/10000. */
  stealCountRate: number;
  /** Fertiliser → seconds that one item saves. */
  plantFoodId: Record<number, number>;
  /** Crops with fewer seconds left cannot be fertilised. */
  feedingMinTime: number;
  /** How many levels a building can be ahead of the lowest one. */
  buildLevelCondition: number;
  /** Names of the buildings by their type. */
  buildName: number[];
  /** Type 2: the value is in 1/10000. */
  buildAttrName: Record<number, { name: number; type: number }>;
  /** Seconds that a magic plot rests before its next crop grows. */
  magicFieldCd: number;
  /** Seconds until the list of neighbours can be refreshed again. */
  neighborCd: number;
  /** Seconds that an enemy stays on the list. */
  enemyTime: number;
  /** Items whose stock is filled up every day. */
  dailyItems: Record<number, number>;
  /** Number of thieves that can be driven away per day. */
  driveAwayCount: number;
  /** Tiredness per mouse and robbery, and seconds in which one point disappears. */
  mouseTired: number;
  mouseRest: number;
  /** Tiredness that one cheese takes away. */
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
