/** The footprint of a building. */
export enum BuildingAreaType {
  OneGrid = 1,
  /** The anchor and the three cells above it. */
  FourGird = 2,
  /** Seven cells around the one above the anchor. */
  SevenGrid = 3,
}

export enum BuildingType {
  Camp = 1,
  Mine = 2,
  Altar = 3,
  /** Scenery that cannot be crossed. */
  Obstacle = 4,
  Abyss = 5,
  /** A camp in the tutorial. */
  GuideCamp = 6,
}

/** Effects of altars for the camp that holds them. Values are in percent. */
export enum AltarEffectType {
  AddMaxTroops = 1,
  AddMonsterMaxTroops = 2,
  AddTrainingSpeed = 3,
  /** Allows speeding up marches until the end. */
  ReduceMoveTime = 4,
}

export enum Stage {
  None = 0,
  Preparation = 1,
  Fight = 2,
  Over = 3,
}

export enum Relation {
  None = 0,
  Friend = 1,
  Enemy = 2,
  Myself = 3,
}

export enum IslandFollowStatus {
  None = 0,
  Following = 1,
  /** A leader with followers. */
  Followed = 2,
}

export enum IslandPlayerState {
  /** The player must refill his troops before the next fight. */
  Restore = 0,
  InQueue = 1,
  Move = 2,
  LoseCamp = 3,
}

export enum IslandFollowerState {
  InQueueOrRestore = 1,
  Move = 2,
  LoseCamp = 3,
}

export enum IslandCampType {
  None = 0,
}

/** Items of the island war. Ids below 0 are counters. */
export enum IslandItem {
  /** Item id of the credit's icon. */
  Credit = 183,
  SupplyBox = 184,
  /** The product of mines. */
  Ore = 186,
  /** Needed to follow another player. */
  FollowToken = 301,
  CreditCount = -28,
}

/** Id of the portrait of monsters (`FashionConfig`). */
export const GUARD_HEAD = 11310;

export const [MAP_COL, MAP_ROW] = [39, 35];

/** Ids in `GuideConfig` of the tutorial's start and of the tutorial itself, and the step from which the player acts. */
export const [StartGuideId, SceneGuideId, GuideStartStep] = [11090, 11091, 2];
