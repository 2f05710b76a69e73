import type { Rows } from '../../core/config/rows';
import type { Condition, Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';

/** An attribute, its value, and the fishing level from which it counts. */
type AttrRule = readonly [type: number, value: number, level: number];

export interface FishRow {
  id: number;
  /** 1 to 10: fish, of which the player keeps one per type. From 101: relics (`TruckConfig`). */
  type: number;
  quality: number;
  isUnusual?: 1;
  /** Attributes of a fish of normal weight. */
  minAttrs: AttrRule[];
  /** Normal weight in kg. */
  minKg: number;
  icon: string;
}

export interface FishTypeRow {
  id: number;
  name: number;
  icon: string;
  /** Picture of an empty slot. */
  blackIcon: string;
  /** Main attribute of the type's fish. */
  attr: number;
}

export interface FishSceneRow {
  id: number;
  name: number;
  /** Fishing level that unlocks the scene. */
  cond: number;
  /** Day since the opening of the server that unlocks the scene. */
  openDay: number;
  isActivity?: 1;
  picture: string;
  banner: string;
  miniBanner: string;
  fishes: number[];
  relics: number[];
  /** Relative probability of each quality. Used by the local server only. */
  odds?: Record<number, number>;
}

export interface FishLevelRow {
  id: number;
  /** Experience to the next level. */
  exp: number;
  /** Possible numbers of rod attributes at this level, lowest first. */
  washCount: { count: number }[];
}

export interface BaitRow {
  id: number;
  type: number;
  /** 2: listed only while the player owns some. */
  showType: number;
  desc?: number;
  /** Skeleton shown around the hook. */
  showEff?: string;
  /** Increase of the probability for each quality above 2. Used by the local server only. */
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
  /** 1 if washing a rod can give the attribute. */
  isWash?: 1;
  /** Value per quality level of the attribute. Used by the local server only. */
  worth?: number;
}

export enum OrderKind {
  Type = 41,
  Fish = 42,
  Quality = 43,
}
export interface FishOrderRow {
  type: OrderKind;
  /** The wanted type, fish or quality. */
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
  /** Bonus of the fishing card to all attributes of fish, in 1/10000. */
  privilegeAttr: number;
  /** Fish quality → value for curios. */
  qualityCompare: Record<number, number | undefined>;
  initFishRodId: number;
  initFishRaftId: number;
  /** Fishing level that unlocks automatic fishing. */
  autoFish: number;
  /** Id of the golden rod, and its bonus to sales in 1/10000. */
  priceAttr: [rod: number, more: number];
  /** Price bonus during the event, in 1/10000. */
  actUp: number;
  /** Durations of the calm phase and of the following tide in seconds. */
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
      /** Skills of fish. `id` refers to `SkillConfig`. */
      FishAttrsConfig: Rows<{ id: number }>;
      FishWashAttrDescConfig: Rows<WashAttrRow>;
      FishOrderConfig: Rows<FishOrderRow>;
      FishShipLogRewardConfig: Rows<ShipLogRow>;
      FishBaseConfig: FishBaseRow;
    };
  }
}

/** Tables used by the shared rules. */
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
