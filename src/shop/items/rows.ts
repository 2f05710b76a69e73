import type { AssetsRow, Condition, Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';
import type { LimitType } from '../shop/rows';

/** Regenerating item. */
export interface RefreshRow {
  id: number;
  countMax: number;
  /** Seconds to regenerate one. */
  time: number;
}

/** Hidden shop page with the recipes of the bag. */
export const RECIPES = -2;

export interface RecipeRow {
  id: number;
  tab: number;
  /** The first one is the material. */
  cost: Stack[];
  rewards: Stack[];
  showConds?: Condition[];
}

/** Way of using an item. */
export enum UseKind {
  ChoiceBox = 101,
  DropBox = 102,
  Pill = 103,
  ArtifactBox = 104,
  Suit = 105,
  SpecialArtifactBox = 106,
  HomelandPack = 107,
  FestiveWords = 108,
}

export interface UseRow {
  type: UseKind;
  /** Content. The player chooses by index, starting with 0. */
  rewards?: Stack[];
  /** By index; higher values are listed later. */
  priority?: number[];
  /** By index: weights of a random box. */
  weights?: number[];
  /** Maximum number of uses per period. */
  limit?: number;
  limitType?: LimitType;
  /** The item under which uses are counted, if several items share a limit. */
  countsAs?: number;
  conditions?: Condition[];
  /** Permanent attributes. */
  attrs?: Attributes;
}

const FIVE_MINUTES = 300;
/** The amount in a homeland pack: what a workshop makes in that many seconds. The bonus is in 1/10,000. */
export const packCount = (perFiveMinutes: number, seconds: number, bonus = 0): number =>
  Math.floor((Math.floor((seconds * perFiveMinutes) / FIVE_MINUTES) * (10_000 + bonus)) / 10_000);

export interface ItemTables {
  AssetsConfig: Record<number | string, AssetsRow | undefined>;
  AssetsUseConfig: Record<number, UseRow | undefined>;
  AssetsRefreshConfig: Record<number | string, RefreshRow | undefined>;
  ShopConfig: Record<number, RecipeRow>;
  AlchemyBaseConfig: { expPillDailyCount: number; energyPillDailyCount: number };
  AlchemyElixirConfig: Record<number, { subType: number } | undefined>;
}
