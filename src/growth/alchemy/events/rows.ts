import type { Stack } from '../../../ui/rows';
import type { Recipe } from '../rules';

/** The kinds of the two events with the cauldron: pills of the best quality, and chests. */
export const [FESTIVAL, CHESTS] = [34, 37];
/** Request codes of the event with chests. */
export enum ChestStep {
  Reward = 0,
  Brew = 1,
  Open = 2,
}
/** Points for each chest, and the number of chests opened at once. */
export const [POINTS, MANY] = [10, 10];

/** An additional reward with a limit. */
export interface Drop {
  id: number;
  maxNum: number;
}

export interface FestivalRecipe extends Recipe {
  /** Formula that supplies its name. */
  id: number;
}

export interface FestivalBase {
  /** Probability in 1/10000 of an additional item. */
  dropRate: number;
  /** Item that every attempt gives. */
  dropTitle?: Stack;
  dropItems: Drop[];
  show: Stack[];
}

export interface ChestBase {
  /** Prices of one chest and of several. */
  costs: Stack[];
  /** Item that every attempt yields in addition. */
  dropTitle?: Stack;
  /** Probabilities in 1/10000 of returned herbs and of an additional item. */
  returnRate: number;
  dropRate: number;
  dropItem1MaxNum: Record<number, number>;
  /** Rarer additional items. */
  dropItem2: Drop[];
  /** Possible contents displayed around the chests. */
  curiosShow: Stack[];
  show: Stack[];
  showRate: number;
}

/** Possible content of a chest. All probabilities add up to 100 %. */
export interface ChestGoods {
  name: number;
  rate: number;
  order: number;
  rewards: Stack[];
}

type ByActivity<Row> = Record<number | string, Row | undefined>;
export interface EventTables {
  /** By pill: maximum number in the event. */
  Activity34Config: ByActivity<Record<number, { count: number } | undefined>>;
  Activity34RewardConfig: ByActivity<Record<number, FestivalRecipe | undefined>>;
  Activity34BaseConfig: ByActivity<FestivalBase>;
  Activity37BaseConfig: ByActivity<ChestBase>;
  Activity37RewardConfig: ByActivity<Recipe>;
  Activity37ShowConfig: ByActivity<Record<number, ChestGoods | undefined>>;
}

export const commonDrops = ({ dropItem1MaxNum }: ChestBase): Drop[] =>
  Object.entries(dropItem1MaxNum).map(([id, maxNum]) => ({ id: Number(id), maxNum }));
