import type { Rows } from '../../core/config/rows';
import type { Condition, Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';

/** An attribute, its value, and the fishing level from which it counts. */
type AttrRule = readonly [type: number, value: number, level: number];

export interface FishRow {
  id: number;
  /** 1 to 10 have a place each, in which the player keeps one; from 101 on it is a relic (`TruckConfig`). */
  type: number;
  quality: number;
  isUnusual?: 1;
  /** Attributes of a fish of normal weight. */
  minAttrs: AttrRule[];
  /** Ordinary weight. */
  minKg: number;
  icon: string;
}

export interface FishTypeRow {
  id: number;
  name: number;
  icon: string;
  /** Picture of an empty place. */
  blackIcon: string;
  /** The attribute that its fish give most of. */
  attr: number;
}

export interface FishSceneRow {
  id: number;
  name: number;
  /** The fishing level that opens it. */
  cond: number;
  /** From this day of the world on. */
  openDay: number;
  isActivity?: 1;
  picture: string;
  banner: string;
  miniBanner: string;
  fishes: number[];
  relics: number[];
  /** The local server's: how often each quality bites, in comparison with the others. */
  odds?: Record<number, number>;
}

export interface FishLevelRow {
  id: number;
  /** Experience to the next level. */
  exp: number;
  /** How many attributes a rod can get at this level, the fewest first. */
  washCount: { count: number }[];
}

export interface BaitRow {
  id: number;
  type: number;
  /** 2: it is listed only while the player has some. */
  showType: number;
  desc?: number;
  /** A figure around the hook. */
  showEff?: string;
  /** The local server's: how much more often better fish bite, for each step of quality above 2. */
  luck?: number;
}

interface GearRow {
  id: number;
  desc: number;
  shopId: number;
  conditions?: Condition[];
  /** 1: owned while the privilege card `shopId` is active. */
  isPrivilege?: 1;
  /** A row of `AppearanceConfig`. */
  appearId: number;
}
export type RodRow = GearRow;
export interface RaftRow extends GearRow {
  attrs?: Attributes;
}

/** A grade of rod or raft. */
export interface GearGradeRow {
  /** Number of levels of the grade. */
  level: number;
  /** Experience from one level to the next. */
  exp: number;
  levelUpCost: Stack;
  gradeUpCost: Stack;
  /** Fishing attributes, by the ids of `fishAttrName`. */
  attrs: Attributes;
  /** Attributes of the grade, and of each of its levels. */
  fullLevelAttrs: Attributes;
  levelUpAttrs: Attributes;
}

/** A set of the hand-book. */
export interface FishSetRow {
  id: number;
  name: number;
  banner: string;
  fishes: number[];
  attrs?: Attributes;
  rewards?: Stack[];
  priority: number;
}

export interface WashAttrRow {
  name: number;
  desc: number;
  /** 2: a percentage in hundredths. */
  type: number;
  /** Washing a rod can bring it. */
  isWash?: 1;
  /** The local server's: how much each step of goodness is worth. */
  worth?: number;
}

export enum OrderKind {
  Type = 41,
  Fish = 42,
  Quality = 43,
}
export interface FishOrderRow {
  type: OrderKind;
  /** The type, the fish or the quality that is wanted. */
  fishType: number;
  count: number;
  star: number;
  name: number;
  desc: number;
  rewards: Stack[];
}

export interface ShipLogRow {
  id: number;
  scene: number;
  name: number;
  cost: Stack;
  /** Rewards by the experience that earns them; the highest one finishes the log. */
  rewards: Record<number, Stack[]>;
  banner: string;
  bannerName: string;
  bannerEff?: string;
}

export interface FishBaseRow {
  /** What the fishing card adds to all attributes of fish, in ten-thousandths. */
  privilegeAttr: number;
  /** What a fish of each quality counts for curios. */
  qualityCompare: Record<number, number | undefined>;
  initFishRodId: number;
  initFishRaftId: number;
  /** The fishing level that opens automatic fishing. */
  autoFish: number;
  /** The golden rod, and what it adds to each sale, in ten-thousandths. */
  priceAttr: [rod: number, more: number];
  /** What the event adds, in ten-thousandths. */
  actUp: number;
  /** Seconds of calm water and of the tide that follows. */
  fishTideCd: number;
  fishTideTime: number;
  washCost: Stack;
  /** Fishing attributes. Type 2 is a percentage in hundredths. */
  fishAttrName: Record<number, { name: number; type: number } | undefined>;
  fishBaitTypeName: Record<number, number | undefined>;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/fishing': {
      FishConfig: Rows<FishRow>;
      FishTypeConfig: Rows<FishTypeRow>;
      FishSceneConfig: Rows<FishSceneRow>;
      FishLevelConfig: Rows<FishLevelRow>;
      FishBaitConfig: Rows<BaitRow>;
      FishRodConfig: Rows<RodRow>;
      FishRaftConfig: Rows<RaftRow>;
      FishRodGradeConfig: Rows<GearGradeRow>;
      FishRaftGradeConfig: Rows<GearGradeRow>;
      FishFetterConfig: Rows<FishSetRow>;
      /** By fish. `id` is the skill in `SkillConfig`. */
      FishAttrsConfig: Rows<{ id: number }>;
      FishWashAttrDescConfig: Rows<WashAttrRow>;
      FishOrderConfig: Rows<FishOrderRow>;
      FishShipLogRewardConfig: Rows<ShipLogRow>;
      FishBaseConfig: FishBaseRow;
    };
  }
}

/** The tables that the rules read, as client and local server have them. */
export interface FishTables {
  FishConfig?: Rows<FishRow>;
  FishSceneConfig?: Rows<FishSceneRow>;
  FishLevelConfig?: Rows<FishLevelRow>;
  FishBaitConfig?: Rows<BaitRow>;
  FishRodConfig?: Rows<RodRow>;
  FishRaftConfig?: Rows<RaftRow>;
  FishRodGradeConfig?: Rows<GearGradeRow>;
  FishRaftGradeConfig?: Rows<GearGradeRow>;
  FishFetterConfig?: Rows<FishSetRow>;
  FishOrderConfig?: Rows<FishOrderRow>;
  FishWashAttrDescConfig?: Rows<WashAttrRow>;
  FishShipLogRewardConfig?: Rows<ShipLogRow>;
  FishBaseConfig?: FishBaseRow;
  FishAttrsConfig?: Rows<{ id: number }>;
}
