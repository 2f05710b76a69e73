import type { Rows } from '../../../core/config/rows';
import type { Stack } from '../../../ui/rows';

/** How often something comes, of 10,000. */
interface Share {
  /** The price in coins. */
  id: number;
  weight: number;
}

/** A rank: from which score on, and what it brings. */
export interface DanRow {
  id: number;
  name: number;
  icon: string;
  score: number;
  firstRewards: Stack[];
  rewards: Stack[];
  /** So many times a run can count at most. */
  multipleNum: number;
}

/** A level of the shop. */
export interface ShopLevelRow {
  id: number;
  /** Experience to the next one; 0 at the last. */
  exp: number;
  /** So many offers come at a time. */
  refreshNum: number;
  /** So many heroes may fight. */
  population: number;
  totalCostWeight: Share[];
}

/** What a won stage brings, and how strong somebody is whom the game makes up for it. */
export interface StageRow {
  id: number;
  rewards: Stack[];
  /** What the score gains or loses when the run ends after so many won stages. */
  score: number;
  /** Coins that his heroes are worth, and how many there are. */
  worth: number;
  heroes: number;
}

/** What of a hero or a thing matters in a run. */
export interface FighterRow {
  cost: number;
  iconRes?: string;
  /** How often a thing is offered; 0 is never. */
  weight?: number;
}

export interface RunBase {
  /** How many heroes of a price a line-up may have. */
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
  /** The places of a season from a first one on. */
  TeamFightRankConfig?: Rows<{ rankRange: number; reward: Stack[]; rankRangeShow: string }>;
  TeamFightHeroConfig?: Rows<Rows<FighterRow>>;
  TeamFightEquipConfig?: Rows<Rows<FighterRow>>;
  TeamFightTabChangeLangConfig?: Rows<{ name: number }>;
}

declare module '../../../core/config/rows' {
  interface TableColumns {
    // What heroes and things can do in a fight, and so all their columns, is said beside it.
    'modes/teamfight/run': Omit<RunTables, 'TeamFightHeroConfig' | 'TeamFightEquipConfig'>;
  }
}
