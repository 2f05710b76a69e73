import type { AssetsRow, Condition, Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';
import type { LimitType } from '../shop/rows';

/** An item that comes back with time. */
export interface RefreshRow {
  id: number;
  countMax: number;
  /** Seconds for one. */
  time: number;
}

/** The page of the shop that no shop shows: the bag makes its entries out of materials. */
export const RECIPES = -2;

export interface RecipeRow {
  id: number;
  tab: number;
  /** The first one is the material. */
  cost: Stack[];
  rewards: Stack[];
  showConds: Condition[];
}

/** How an item is used. */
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
  /** What is in it. The player picks by their places, counted from 0. */
  rewards?: Stack[];
  /** By place: the higher, the further down it stands. */
  priority?: number[];
  /** By place: how likely a random box holds it. */
  weights?: number[];
  /** How often it can be used in its period. */
  limit?: number;
  limitType?: LimitType;
  /** The item under which its uses are counted, where several share one limit. */
  countsAs?: number;
  conditions?: Condition[];
  /** What it adds to the player for good. */
  attrs?: Attributes;
}

export interface ItemTables {
  AssetsConfig: Record<number | string, AssetsRow | undefined>;
  AssetsUseConfig: Record<number, UseRow | undefined>;
  AssetsRefreshConfig: Record<number | string, RefreshRow | undefined>;
  ShopConfig: Record<number, RecipeRow>;
  AlchemyBaseConfig: { expPillDailyCount: number; energyPillDailyCount: number };
  AlchemyElixirConfig: Record<number, { subType: number } | undefined>;
}
