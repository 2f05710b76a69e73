import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { AltarEffectType, BuildingAreaType, BuildingType } from './constants';

/** A cell of the map. Cells without a row are sea. */
export interface MapCell {
  /** Column and row. */
  x: number;
  y: number;
  /** Index in `TileRes`. */
  tileResType: number;
  /** The building whose anchor is here. */
  buildingId?: number;
  /** Text id of the building's own name. */
  name?: number;
}

export interface IslandBuildingRow {
  id: number;
  type: BuildingType;
  selectFrame: BuildingAreaType;
  /** Text ids: kind of building, short and long description. */
  name: number;
  desc: number;
  longDesc: number;
  /** Points per minute for the camp that holds it. */
  score: number;
  /** Strength of each of its monsters, and their number. */
  monsterHp: number;
  monsterCount: number;
  monsterIcon?: number;
  /** Picture and skeleton for each round. Those of camp buildings are followed by the display level of the ship. */
  imgRes: string[];
  spineRes?: string[];
  /** Pictures on the small map and in windows. */
  icon: string;
  uiShowRes: string;
  /** Place among the kinds of buildings from which commanders choose a target. The lowest comes first. */
  linePara?: number;
  /** 1: listed in the legend of the small map. */
  ifLegend?: 0 | 1;
}

export interface AltarRow {
  id: number;
  icon: string;
  /** Text ids. */
  effectName: number;
  effectDesc: number;
  effectType: AltarEffectType;
  /** In percent. */
  effectValue: number;
}

export interface IslandBase {
  /** Size of the barracks in full loads of the player. */
  trainingPowerMultiple: number;
  /** Minimum number of troops that can fight. */
  minAtkArmy: number;
  /** Troops that the barracks gain per minute, and the part of a full load that is added. */
  baseArmyPowerRecover: number;
  extraArmyPowerRecover: number;
  speedUpCost: Stack;
  /** Minimum remaining time of a march in seconds for a speed-up. */
  speedLeastTime: number;
  /** Ship levels from which its picture changes. */
  shipShowLevel: number[];
  /** Duration of a fight in s. */
  fightShowTime: number;
  /** Time for each cell of a march in s. */
  moveTime: number;
  /** A supply box from packs, besides the usual one. */
  packBoxItem: number;
  /** Wood item → experience for the ship. */
  woodAddExp: Record<number, number>;
  /** Waiting ore from which a red dot shows. */
  rewardPointPara: number;
  teamFollowLimit: number;
  /** Packs on offer (`ShopConfig`). */
  islandBoxPack: number[];
  /** Reward for the tutorial. */
  guideReward: Stack;
  /** How long a building is safe after a capture, in s. */
  safeTime: number;
}

export interface IslandTables {
  IslandBaseConfig: IslandBase;
  /** By column and row. */
  IslandMapConfig: Rows<Rows<MapCell>>;
  IslandTutorialMapConfig: Rows<Rows<MapCell & { camp?: number }>>;
  IslandBuildingConfig: Rows<IslandBuildingRow>;
  /** By id of the building. */
  IslandAltarConfig: Rows<AltarRow>;
  /** By id of the building. `produce`: ore per hour for everybody in the camp. */
  IslandMineConfig: Rows<{ id: number; tier: number; produce: number }>;
  /** By level. Without a row it is the highest. */
  IslandSupplyShipConfig: Rows<{ id: number; exp: number; rewards: Stack }>;
  IslandCooperationConfig: Rows<{ id: number; counts: number; rewards: Stack[] }>;
  IslandTaskRewardConfig: Rows<{ id: number; score: number; reward: Stack[] }>;
  /** By reward group (1: rounds 1 and 2, 2: round 3), floor and place. */
  IslandCampRewardConfig: Rows<Rows<Rows<{ rank: number; reward: Stack[] }>>>;
  /** The same by first place of a range. `rankRangeShow`: the range as text. */
  IslandContributeRewardConfig: Rows<Rows<Rows<{ rankRange: number; rankRangeShow: string; reward: Stack[] }>>>;
  /** Weeks of the war. Times in ms. */
  IslandOpenConfig: Rows<{ id: number; startTime: number; endTime: number }>;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/island': IslandTables;
  }
}
