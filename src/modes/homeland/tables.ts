import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';
import type { BuildingType } from './HomelandConst';

type Point = readonly [x: number, y: number];

export interface HomeBuildingRow {
  id: number;
  type: BuildingType;
  /** Of decorations: the tab of the drawer. Of function buildings: `BuildingSubType`. */
  subType: number;
  /** 0: shown in no list. */
  isShow: number;
  qualityId: number;
  /** The types of tiles on which it can be placed. */
  placeType: number[];
  /** Tiles that it covers. */
  area: Point;
  /** The home level from which it is available. */
  homelandLevel: number;
  /** What it costs to get it, for decorations pieces. */
  consumes: Stack[];
  /** The piece needed for an upgrade. */
  levelUpPiece: number;
  /** Other materials for a star. `HomelandBuildingLevelConfig.levelUpCounts` contains their numbers. */
  levelUpIds: number[];
  icon: string;
  /** Size on cards. */
  scale: number;
  spine?: string;
  /** The point of the picture that stands on the middle of the footprint. */
  anchor: Point;
  uiOffset: Point;
  attrs: Attributes;
  attrsUp: Attributes;
  /** `BuildingAttr` → value, and its increase per star. */
  buildingAttrs: Attributes;
  buildingAttrsUp: Attributes;
  /** Says how to get it; filled with `homelandLevel`. */
  text?: number;
  /** 1: has clues. */
  clue?: number;
  /** 1: its pieces can be drawn. */
  drawPieces?: number;
}

export interface HomeBuildingLevelRow {
  /** Copies that may be placed. */
  buildCounts: number;
  /** Pieces for the next star. */
  levelUpPieceCount: number;
  levelUpCounts: number[];
}

export interface HomeResourceRow {
  id: number;
  /** What it produces in five minutes. */
  material: Stack;
  materialMax: number;
  /** For the next level; without them this is the last one. */
  consumes?: Stack[];
  /** In seconds. */
  levelUpTime: number;
}

export interface HomeLevelRow {
  level: number;
  /** Prosperity that is needed for the next level. */
  exp: number;
  conditions?: { type: number; value: number; cond: number; [more: string]: unknown }[];
  attrs: Attributes;
  buildingLevelMax: number;
  /** Price of another blessing, and the weight of each blessing. */
  buffCost: Stack[];
  buff: Record<number, number>;
}

/** A step of geomancy, practicality or beauty; `value` is needed to pass it. */
interface StepRow {
  id: number;
  value: number;
}

export interface HomeBaseRow {
  /** The task that starts the tour. */
  taskId: number;
  /** Shares of the tiles that count as empty, filling, full and overfull, in 1/10000. */
  loadWeight: number[];
  /** The minimum stock at which the income is shown, in 1/10000 of the maximum. */
  incomeShow: number;
  /** `BuildingAttr` → name. */
  attrName: Record<number, number>;
  /** Quality → piece that replaces any of that quality. */
  qualityPiece: Record<number, number>;
  /** Home level from which there are clues. */
  beautyCondition: number;
  beautyWishQuality: number;
  praiseCountMax: number;
  /** For the first like of a day. */
  praiseRewards?: Stack;
  statueFreeCount: number;
  statuePayCount: number;
  /** The least blessing that can be kept for another day. */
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
  /** How near a stroke must pass, in px. */
  drawLuckOffset: number;
  /** Weights of the pools of pieces, and of the pool of items. */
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
  /** By blessing, then by home level: what it costs to keep it. */
  HomelandBuffConfig: Rows<Rows<{ cost: Stack[]; attrs: Attributes }>>;
  HomelandStatueConfig: Rows<StepRow & { cost: Stack; rewards: Stack[] }>;
  HomelandPracticalityConfig: Rows<StepRow & { materialUp?: Record<number, number> }>;
  HomelandBeautyConfig: Rows<StepRow>;
  /** By building, then by step from 1. */
  HomelandBeautyClueConfig: Rows<Rows<{ cost: Stack; rewards: Stack[]; icon: string }>>;
  HomelandBondConfig: Rows<{
    id: number;
    name: number;
    buildings: number[];
    attrs: Attributes;
    rewards: Stack[];
    priority: number;
  }>;
  /** By area level: the realm from which it can be unlocked. */
  HomelandAreaConfig: Rows<{ id: number; stage: number }>;
  /** By map, then by area level: what covers the area until then. */
  HomelandBilldboardShowConfig: Rows<Rows<{ resource: string; anchor: Point }>>;
  /** Tabs of the drawer. */
  HomelandBuildingSubConfig: Rows<{ id: number; name: number }>;
  HomelandDrawRewardConfig: Rows<{ name: number; quality: number }>;
  /** By month: the points of its lucky figure. */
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
