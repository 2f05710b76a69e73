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
  /** Scenery that blocks the way. */
  Obstacle = 4,
  Abyss = 5,
  /** A camp in the tutorial. */
  GuideCamp = 6,
}

/** What an altar gives the camp that holds it. Values in percent. */
export enum AltarEffectType {
  AddMaxTroops = 1,
  AddMonsterMaxTroops = 2,
  AddTrainingSpeed = 3,
  /** Marches can be hastened even in their last seconds. */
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
  /** Has followers. */
  Followed = 2,
}

export enum IslandPlayerState {
  /** Cannot fight before his troops are refilled. */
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
  /** The icon of the credit. */
  Credit = 183,
  SupplyBox = 184,
  /** What mines produce. */
  Ore = 186,
  /** Needed to follow another player. */
  FollowToken = 301,
  CreditCount = -28,
}

/** The head of the monsters that guard buildings (`FashionConfig`). */
export const GUARD_HEAD = 11310;

export const [MAP_COL, MAP_ROW] = [39, 35];

/** Guides (`GuideConfig`) that lead to the tutorial and through it, and the step at which the player begins to act. */
export const [StartGuideId, SceneGuideId, GuideStartStep] = [11090, 11091, 2];
