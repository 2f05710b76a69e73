import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';
import type { BuildingType } from './HomelandConst';

type Point = readonly [x: number, y: number];

export interface HomeBuildingRow {
  id: number;
  type: BuildingType;
  /** Decorations: tab of the drawer. Function buildings: `BuildingSubType`. */
  subType: number;
  /** 0: not shown in any list. */
  isShow: number;
  qualityId: number;
  /** The types of tiles on which it can be placed. */
  placeType: number[];
  /** Size of its footprint in tiles. */
  area: Point;
  /** The home level from which it is available. */
  homelandLevel: number;
  /** The price of the first copy. For decorations, it consists of pieces. */
  consumes: Stack[];
  /** The piece needed for an upgrade. */
  levelUpPiece: number;
  /** Other materials for a star. `HomelandBuildingLevelConfig.levelUpCounts` contains their numbers. */
  levelUpIds: number[];
  icon: string;
  /** Scale of the picture on cards. */
  scale: number;
  spine?: string;
  /** The point of the picture that is placed on the centre of the footprint. */
  anchor: Point;
  uiOffset: Point;
  attrs: Attributes;
  attrsUp: Attributes;
  /** `BuildingAttr` → value, and its increase per star. */
  buildingAttrs: Attributes;
  buildingAttrsUp: Attributes;
  /** Text id of the description how to get it, with a placeholder for `homelandLevel`. */
  text?: number;
  /** 1: has clues. */
  clue?: number;
  /** 1: its pieces can be drawn. */
  drawPieces?: number;
}

export interface HomeBuildingLevelRow {
  /** The number of copies that can be placed. */
  buildCounts: number;
  /** Pieces for the next star. */
  levelUpPieceCount: number;
  levelUpCounts: number[];
}

export interface HomeResourceRow {
  id: number;
  /** The production in five minutes. */
  material: Stack;
  materialMax: number;
  /** The price of the next level; undefined at the last one. */
  consumes?: Stack[];
  /** Duration of the upgrade in seconds. */
  levelUpTime: number;
}

export interface HomeLevelRow {
  level: number;
  /** The prosperity required for the next level. */
  exp: number;
  /** Building → level that the next home level needs. */
  conditions?: Record<number, number>;
  attrs: Attributes;
  buildingLevelMax: number;
  /** Price of another blessing, and the weight of each blessing. */
  buffCost: Stack[];
  buff: Record<number, number>;
}

/** A level of geomancy, practicality or beauty. `value` must be exceeded to reach the next one. */
interface StepRow {
  id: number;
  value: number;
}

export interface HomeBaseRow {
  /** The task that starts the tour. */
  taskId: number;
  /** Limits for the covered share of the tiles, in 1/10000: empty, filling, full and overfull. */
  loadWeight: number[];
  /** The minimum stock at which the income is shown, in 1/10000 of the maximum. */
  incomeShow: number;
  /** `BuildingAttr` → name. */
  attrName: Record<number, number>;
  /** Quality → piece that replaces any of that quality. */
  qualityPiece: Record<number, number>;
  /** The home level that unlocks clues. */
  beautyCondition: number;
  beautyWishQuality: number;
  praiseCountMax: number;
  /** The reward for the first like of a day. */
  praiseRewards?: Stack;
  statueFreeCount: number;
  statuePayCount: number;
  /** The minimum quality of a blessing that can be kept for another day. */
  buff_quality: number;
  messageBoardCount: number;
  messageBoardWords: number;
  messageBoardLevel: number;
  exchangeCount: number;
  exchangeQuality: number;
  /** The ticket for a draw. */
  drawPay: number;
  drawContinuous: number;
  drawFreeCount: number;
  /** The maximum distance in px at which a stroke counts as passing through a point. */
  drawLuckOffset: number;
  /** The weights of the pools of pieces, and of the item pool. */
  drawPieceShow: Record<number, number>;
  drawItemShow: number;
  drawItem: Stack[];
}

export interface HomelandTables {
  HomelandBuildingConfig: Rows<HomeBuildingRow>;
  /** By quality, then by star. */
  HomelandBuildingLevelConfig: Rows<Rows<HomeBuildingLevelRow>>;
  /** By building, then by level. */
  HomelandBuildngResourceConfig: Rows<Rows<HomeResourceRow>>;
  HomelandLevelConfig: Rows<HomeLevelRow>;
  /** By blessing, then by home level. `cost` is the price for keeping it. */
  HomelandBuffConfig: Rows<Rows<{ cost: Stack[]; attrs: Attributes }>>;
  HomelandStatueConfig: Rows<StepRow & { cost: Stack; rewards: Stack[] }>;
  HomelandPracticalityConfig: Rows<StepRow & { materialUp?: Record<number, number> }>;
  HomelandBeautyConfig: Rows<StepRow>;
  /** By building, then by step, starting with 1. */
  HomelandBeautyClueConfig: Rows<Rows<{ cost: Stack; rewards: Stack[]; icon: string }>>;
  HomelandBondConfig: Rows<{
    id: number;
    name: number;
    buildings: number[];
    attrs: Attributes;
    rewards: Stack[];
    priority: number;
  }>;
  /** By area level. `stage` is the stage of the ascent required to unlock it. */
  HomelandAreaConfig: Rows<{ id: number; stage: number }>;
  /** By map, then by area level: the picture that covers the area until it is unlocked. */
  HomelandBilldboardShowConfig: Rows<Rows<{ resource: string; anchor: Point }>>;
  /** Tabs of the drawer. */
  HomelandBuildingSubConfig: Rows<{ id: number; name: number }>;
  HomelandDrawRewardConfig: Rows<{ name: number; quality: number }>;
  /** By month: the points of the lucky figure. */
  HomelandDrawLuckConfig: Rows<{ anchor: Point[] }>;
  HomelandBaseConfig: HomeBaseRow;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/homeland': HomelandTables & {
      /** `rewardTime`: seconds by which the advert shortens the upgrade. */
      AdvertisementConfig?: Record<number, { rewardTime?: number } | undefined>;
    };
  }
}
