import type { ScoreRow } from '../../../activity/base/tables';
import type { Stack } from '../../../ui/rows';
import type { Recipe } from '../rules';

/** The kinds of the two events with the cauldron: pills of the best quality, and chests. */
export const [FESTIVAL, CHESTS] = [34, 37];
/** What the player asks of the one with the chests. */
export enum ChestStep {
  Reward = 0,
  Brew = 1,
  Open = 2,
}
/** Points for a chest, and how many are opened at once. */
export const [POINTS, MANY] = [10, 10];

/** Something that comes besides, up to a number. */
export interface Drop {
  id: number;
  maxNum: number;
}

export interface FestivalRecipe extends Recipe {
  /** The formula whose name it has. */
  id: number;
}

export interface FestivalBase {
  /** How many of ten thousand tries bring one of the drops. */
  dropRate: number;
  /** What every try leaves in the ashes. */
  dropTitle?: Stack;
  dropItems: Drop[];
  show: Stack[];
}

export interface ChestBase {
  /** For one chest, and for many. */
  costs: Stack[];
  /** What every try leaves in the ashes. */
  dropTitle?: Stack;
  /** How many of ten thousand tries give the herbs back, or bring one of the drops. */
  returnRate: number;
  dropRate: number;
  dropItem1MaxNum: Record<number, number>;
  /** Rarer ones. */
  dropItem2: Drop[];
  /** Goods of the chests that float around them. */
  curiosShow: Stack[];
  show: Stack[];
  showRate: number;
}

/** What a chest can hold; all rates together are certain. */
export interface ChestGoods {
  name: number;
  rate: number;
  order: number;
  rewards: Stack[];
}

type ByActivity<Row> = Record<number | string, Row | undefined>;
export interface EventTables {
  /** By pill: how many of it the event gives. */
  Activity34Config: ByActivity<Record<number, { count: number } | undefined>>;
  Activity34RewardConfig: ByActivity<Record<number, FestivalRecipe | undefined>>;
  Activity34BaseConfig: ByActivity<FestivalBase>;
  Activity37BaseConfig: ByActivity<ChestBase>;
  Activity37RewardConfig: ByActivity<Recipe>;
  Activity37ShowConfig: ByActivity<Record<number, ChestGoods | undefined>>;
}

export const commonDrops = ({ dropItem1MaxNum }: ChestBase): Drop[] =>
  Object.entries(dropItem1MaxNum).map(([id, maxNum]) => ({ id: Number(id), maxNum }));

/** What a score brings: once, and above the last of those again and again. */
export function rewardsAt(rows: { 1?: Record<number, ScoreRow>; 2?: Record<number, ScoreRow> }, score: number) {
  const [once, again] = [Object.values(rows[1] ?? {}), Object.values(rows[2] ?? {})];
  const top = (all: readonly ScoreRow[]): number => Math.max(0, ...all.map((row) => row.score));
  const [last, cycle] = [top(once), top(again)];
  const later = (row: ScoreRow): boolean => score - last >= row.score && (score - last - row.score) % cycle === 0;
  return (once.find((row) => row.score === score) ?? again.find(later))?.rewards;
}
