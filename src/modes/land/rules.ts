import type { Stack } from '../../ui/rows';
import type { LandTables } from './tables';

/** Item ids of the farm. */
export enum FarmItem {
  Haste = 6,
  Fertilizer = 27,
  GoodFertilizer = 28,
  DailySeed = 29,
  Seed = 30,
  GoodSeed = 31,
  /** Fertiliser for the plots of other players. */
  FriendFertilizer = 32,
  BuildingPoints = 33,
  Material = 34,
  Experience = 35,
  RareSeed = 100,
  Corn = 101,
  Cheese = 102,
  /** A costume for the mice. */
  GoldMouse = 103,
  Mouse = 104,
}
/** Crops that the mice of the privilege card steal until the player chooses others. */
export const STOLEN_CROPS: readonly number[] = [38, 39, 40, 2, 1, 4, 101];
export const SEEDS = [FarmItem.DailySeed, FarmItem.Seed, FarmItem.GoodSeed, FarmItem.RareSeed] as const;

export enum Building {
  Scarecrow = 1,
  Well = 2,
  House = 3,
}
export const BUILDINGS = [Building.Scarecrow, Building.Well, Building.House] as const;

/** Effects of buildings, as ids in `PlantBuildRow.attrs`. Rates are in 1/10000. */
export enum FarmAttr {
  /** Share of stolen goods that is returned. */
  Recovery = 1,
  /** More daily seeds. */
  DailySeeds = 2,
  Harvest = 3,
  /** Chance that a seed becomes a better crop. */
  Luck = 4,
}

export const BLOCKS = [0, 1, 2, 3, 4, 5] as const;
export const FIRST_MAGIC = 100;
export const MAGIC_BLOCKS = [100, 101, 102] as const;
export const ALL_BLOCKS: readonly number[] = [...BLOCKS, ...MAGIC_BLOCKS];
export const isMagic = (index: number): boolean => index >= FIRST_MAGIC;

export const MAX_TIRED = 100;
/** Longest absence in hours during which the privilege card steals and cooks. */
export const MOST_HOURS_AWAY = 12;
/** Time in ms that one `Haste` saves for a building. */
export const HASTE = 300_000;
const ALL = 10_000;

export interface LandPlayer {
  dbid: string;
  name: string;
  avatar?: number;
  avatarUrl?: string;
  avatarFrame?: number;
}

/** A plot. */
export interface LandBlock {
  index: number;
  /** Id of the crop; 0 for an empty plot. */
  rewardId: number;
  /** Remaining yield of a normal plot. */
  curCount: number;
  /** Time in ms at which the crop is ripe. During a robbery, its end. */
  finishTime: number;
  robber?: LandPlayer;
  /** Number of mice. */
  robCount?: number;
  ratSkin?: number;
  /** The original crop, if luck has replaced it by a better one. */
  oldRewardId?: number;
}

export interface Crop {
  growTime: number;
  stealTime: number;
  mouseMax: number;
  resources: readonly string[];
  /** Item that represents the crop, and its base yield. */
  item: number;
  count: number;
  exp: number;
  /** The goods for one unit of the yield. */
  goods: readonly Stack[];
}

/** The crop on a plot; undefined if the plot is empty or the crop is unknown. */
export function cropOf(
  tables: LandTables,
  { index, rewardId }: Pick<LandBlock, 'index' | 'rewardId'>,
): Crop | undefined {
  if (!isMagic(index)) {
    const row = tables.PlantConfig?.[rewardId];
    return row && { ...row, item: row.id, goods: row.rewards };
  }
  const row = tables.PlantMagicConfig?.[rewardId];
  return row && { ...row, item: row.reward.id, count: row.reward.count, goods: [{ id: row.reward.id, count: 1 }] };
}

export function isUnlocked({ PlantBaseConfig: base }: LandTables, index: number, level: number): boolean {
  const needed = isMagic(index) ? base?.magicFieldCond[index - FIRST_MAGIC] : base?.fieldCondition[index];
  return needed !== undefined && level >= needed;
}

export const isRipe = ({ rewardId, robber, finishTime }: LandBlock, now: number): boolean =>
  rewardId > 0 && (!!robber || now >= finishTime);

/** True while a magic plot pauses before its next crop. */
export const isResting = (tables: LandTables, block: LandBlock, now: number): boolean =>
  isMagic(block.index) &&
  block.rewardId > 0 &&
  !block.robber &&
  block.finishTime - now > (cropOf(tables, block)?.growTime ?? 0) * 1000;

/** Amount of the yield that a thief takes. */
export function thiefShare(tables: LandTables, block: Pick<LandBlock, 'index' | 'rewardId'>): number {
  const count = cropOf(tables, block)?.count ?? 0;
  if (isMagic(block.index)) return count;
  return Math.max(1, Math.floor((count * (tables.PlantBaseConfig?.stealCountRate ?? 0)) / ALL));
}

/** True if less than half of a normal plot's yield remains, so that it cannot be stolen. */
export const isSpared = (tables: LandTables, block: LandBlock): boolean =>
  !isMagic(block.index) && block.curCount < (cropOf(tables, block)?.count ?? 0) / 2;

/** Time in ms until which a ripe crop cannot be stolen. */
export const protectedUntil = ({ PlantBaseConfig: base }: LandTables, { finishTime }: LandBlock): number =>
  finishTime + (base?.protectTime ?? 0) * 1000;

/** Average yield of a normal plot, including the owner's bonus in 1/10000. */
export const yieldOf = ({ curCount }: Pick<LandBlock, 'curCount'>, bonus: number): number =>
  curCount * (1 + bonus / ALL);

/** Yield that the owner gets at least. */
export const harvestOf = (block: LandBlock, crop: Crop, bonus: number): number =>
  isMagic(block.index) ? crop.count : Math.floor(yieldOf(block, bonus));

export function buildingAttribute(tables: LandTables, levels: Record<number, number>, id: number): number {
  return BUILDINGS.reduce(
    (sum, type) => sum + (tables.PlantBuildConfig?.[type]?.[levels[type] ?? 0]?.attrs[id] ?? 0),
    0,
  );
}

/** Tiredness of the mice: its value at a time in ms. It decreases over time. */
export interface Tiredness {
  value: number;
  time: number;
}
export const tiredNow = ({ PlantBaseConfig: base }: LandTables, { value, time }: Tiredness, now: number): number =>
  Math.max(0, Math.min(MAX_TIRED, value - Math.floor(Math.max(0, now - time) / ((base?.mouseRest ?? 600) * 1000))));

/** Duration of a robbery in ms. */
export const robberyTime = (stealTime: number, mice: number, tired: number): number =>
  Math.floor((1000 * stealTime * (1 + tired / 100)) / mice);

/** Buildings whose level is too low for an upgrade of this one. */
export const holdingBack = (tables: LandTables, levels: Record<number, number>, type: Building): Building[] =>
  BUILDINGS.filter(
    (other) => (levels[type] ?? 0) - (levels[other] ?? 0) >= (tables.PlantBaseConfig?.buildLevelCondition ?? Infinity),
  );
