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
  /** Id of the building with its anchor in this cell. */
  buildingId?: number;
  /** Text id of the name, if the building has one of its own. */
  name?: number;
}

export interface IslandBuildingRow {
  id: number;
  type: BuildingType;
  selectFrame: BuildingAreaType;
  /** Text ids of type, short description and long description. */
  name: number;
  desc: number;
  longDesc: number;
  /** Points per minute for the camp that holds it. */
  score: number;
  /** Strength of each monster, and the number of monsters. */
  monsterHp: number;
  monsterCount: number;
  monsterIcon?: number;
  /** Picture and animation for each round. For camp buildings, the display level of the ship is appended. */
  imgRes: string[];
  spineRes?: string[];
  /** Pictures on the small map and in windows. */
  icon: string;
  uiShowRes: string;
  /** Sorting weight of this type in the selection of targets, in ascending order. */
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
  effectType?: AltarEffectType;
  /** In percent. */
  effectValue?: number;
}

export interface IslandBase {
  /** Capacity of the barracks, as a multiple of the player's maximum army. */
  trainingPowerMultiple: number;
  /** Minimum number of troops for a fight. */
  minAtkArmy: number;
  /** Troops that the barracks gain per minute: a fixed number, plus a share of the player's maximum army. */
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
  moveTime?: number;
  /** Id of a second type of supply box, which is sold in packs. */
  packBoxItem: number;
  /** Wood item → experience for the ship. */
  woodAddExp: Record<number, number>;
  /** Minimum amount of ore at which a red dot shows. */
  rewardPointPara: number;
  teamFollowLimit: number;
  /** Ids of the offered packs in `ShopConfig`. */
  islandBoxPack: number[];
  /** Reward for the tutorial. */
  guideReward: Stack;
  /** Protection time in s after a change of owner. */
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
  /** By id of the building. `produce`: ore per hour for each member of the camp. */
  IslandMineConfig: Rows<{ id: number; tier: number; produce: number }>;
  /** By level. The highest level has no row for the next one. */
  IslandSupplyShipConfig: Rows<{ id: number; exp: number; rewards: Stack }>;
  /** `rewards`: one item, alone or in a list. */
  IslandCooperationConfig: Rows<{ id: number; counts: number; rewards: Stack | Stack[] }>;
  IslandTaskRewardConfig: Rows<{ id: number; score: number; reward: Stack[] }>;
  /** By reward group (1: rounds 1 and 2, 2: round 3), floor and rank. */
  IslandCampRewardConfig: Rows<Rows<Rows<{ rank: number; reward: Stack[] }>>>;
  /** By reward group, floor and first rank of a range. `rankRangeShow`: the range as text. */
  IslandContributeRewardConfig: Rows<Rows<Rows<{ rankRange: number; rankRangeShow: string; reward: Stack[] }>>>;
  /** Weeks of the war. Times in ms. */
  IslandOpenConfig: Rows<{ id: number; startTime: number; endTime: number }>;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/island': IslandTables;
  }
}
