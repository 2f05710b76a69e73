import type { Rows } from '../../../core/config/rows';
import type { Stack } from '../../../ui/rows';

/** Weight out of 10,000. */
interface Share {
  /** Price in coins. */
  id: number;
  weight: number;
}

/** A rank: required score and rewards. */
export interface DanRow {
  id: number;
  name: number;
  icon: string;
  score: number;
  firstRewards: Stack[];
  rewards: Stack[];
  /** Maximum multiplier of a run. */
  multipleNum: number;
}

/** A level of the shop. */
export interface ShopLevelRow {
  id: number;
  /** Experience for the next level; 0 at the last. */
  exp: number;
  /** Number of offers. */
  refreshNum: number;
  /** Maximum number of heroes on the board. */
  population: number;
  totalCostWeight: Share[];
}

/** Reward of a stage, and strength of its generated opponents. */
export interface StageRow {
  id: number;
  rewards: Stack[];
  /** Change of score if the run ends after this number of won stages. */
  score: number;
  /** Total price and number of the opponent's heroes. */
  worth: number;
  heroes: number;
}

/** Columns of heroes and equipment used by the run. */
export interface FighterRow {
  cost: number;
  iconRes?: string;
  /** Weight in the shop; 0 is never offered. */
  weight?: number;
}

export interface RunBase {
  /** Maximum number of heroes by price in a line-up. */
  deckCardLimit: Record<number, number>;
  enterCost: Stack;
  buyExpCost: number;
  buyExpAdd: number;
  shopRefreshCost: number;
  /** The least and the most seconds of looking for an opponent. */
  matchingTime: [least: number, most: number];
  tipsLibrary: number[];
  maxStage: number;
  initialLife: number;
  startCoins: number;
}

export interface RunTables {
  TeamFightBaseConfig?: RunBase;
  TeamFightShopConfig?: Rows<ShopLevelRow>;
  TeamFightScoreConfig?: Rows<DanRow>;
  TeamFightStageConfig?: Rows<StageRow>;
  /** Reward for ranks starting with this one. */
  TeamFightRankConfig?: Rows<{ rankRange: number; reward: Stack[]; rankRangeShow: string }>;
  TeamFightHeroConfig?: Rows<Rows<FighterRow>>;
  TeamFightEquipConfig?: Rows<Rows<FighterRow>>;
}

declare module '../../../core/config/rows' {
  interface TableColumns {
    // The columns used in fights are declared in the fight folder.
    'modes/teamfight/run': Omit<RunTables, 'TeamFightHeroConfig' | 'TeamFightEquipConfig'>;
  }
}
