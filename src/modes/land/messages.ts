import type { FightReply } from '../../battle/fight/courses';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { LandBlock, LandPlayer, Tiredness } from './rules';

/** A running robbery by the player's mice. */
export interface Steal {
  playerinfo: LandPlayer;
  index: number;
  /** Number of mice. */
  count: number;
  /** End of the robbery in ms. */
  finishtime: number;
  rewardId: number;
  ratSkin: number;
}

export enum LandLog {
  Harvest = 1,
  /** A thief has stolen from the player. */
  Stolen = 2,
  /** The player has stolen from a neighbour. */
  Loot = 3,
}
export interface LandLogEntry {
  type: LandLog;
  /** Time in seconds. */
  time: number;
  playerinfo?: LandPlayer;
  rewardId: number;
  blockId: number;
  count: number;
}

export interface LandFighter extends LandPlayer {
  lv: number;
  power: number;
}
export interface LandFightEntry {
  /** The player and his opponent. */
  playerInfos: [LandFighter, LandFighter];
  /** Time in ms. */
  time: number;
  isWin: boolean;
}

/** A neighbour or enemy. `timeList` contains the times in ms at which his crops can be stolen. */
export interface Target {
  playerinfo: LandPlayer;
  timeList?: number[];
}
export interface Neighbors {
  neighbors: Target[];
  refreshtime: number;
}
export interface Enemy extends Target {
  /** Time in ms at which it expires; 0 for a permanent one. */
  expiretime: number;
}

/** A steamer. `reward` is the kind of buns; 0 if it is idle. Times are in ms. */
export interface Steamer {
  finishTime: number;
  reward: number;
  time: number;
}

/** Building → end of its upgrade in ms. */
export type BuildingTimes = Record<number, number>;
export type BuildingLevels = Record<number, number>;
interface Buildings {
  buildUpgrade: BuildingTimes;
  buildLv: BuildingLevels;
}

export interface MouseInfo {
  tired: Tiredness;
  ratSkin: number;
  /** Number of thieves that can still be driven away today. */
  driveAway: number;
}

export interface LandInfo extends Buildings, MouseInfo {
  lv: number;
  /** Without it, the number of items 35 counts. */
  exp?: number;
  blockInfo: LandBlock[];
  roblist: Steal[];
  loglist: LandLogEntry[];
  fightLoglist: LandFightEntry[];
  neighbors: Neighbors;
  enemys: Enemy[];
  cookInfo: Steamer[];
  cacheOffline: Stack[];
  cacheRecover: Stack[];
}

type Farm = { result: 0; dbid: string; lv: number; buildLv: BuildingLevels; blockInfo: LandBlock[] } | { result: 1 };
type Done<More = object> = ({ result: 0 } & More) | { result: 1 };

declare module '../../net/protocol/messages' {
  interface Requests {
    /** `count` 0 recalls the mice. Results: 1 not possible, 2 another thief was faster, 9 still protected. */
    landRob(fields: {
      dbid: string;
      index: number;
      count: number;
      cache: boolean;
    }): { result: 0; robInfo?: Steal | null } | { result: 1 | 2 | 9 };
    landNeighborRefresh(fields: object): Done<Neighbors>;
    landDetail(fields: { dbid: string }): Farm;
    landDetailAuto(fields: { dbid: string }): Farm;
    landBuildSpeedUp(fields: { index: number; ad: number; count: number }): Done<Buildings>;
    landCook(fields: { index: number }): { cookFinishTime: number; cookReward: number; cookTime: number };
    landCookReward(fields: { index: number; cache: boolean }): { rewards: Stack[] };
    landPlant(fields: { itemId: number; index: number }): Done<{ block: LandBlock }>;
    landHarvest(fields: object): { rewardInfo: RewardInfo; blocks: LandBlock[] };
    landSpeedUp(fields: { dbid: string; index: number; itemId: number; count: number }): Done<{ block: LandBlock }>;
    /** Completes robberies and magic crops that are due. */
    landCheck(fields: object): object;
    landBuild(fields: { index: number }): Done<Buildings>;
    landBuildHelp(fields: { index: number }): object;
    landFight(fields: { index: number; dbid: string }): FightReply;
    landFightHelp(fields: { index: number; dbid: string }): object;
    landDriveAway(fields: { index: number; dbid: string }): Done;
    landRatSkin(fields: { id: number }): Done<{ ratSkin: number }>;
    landCheese(fields: object): Done;
    /** Claims goods that were collected automatically or returned after thefts. */
    landOfflineReward(fields: object): { rewardInfo: RewardInfo };
    landNeighbors(fields: object): { neighbors: Neighbors; enemys: Enemy[] };
    /** Stores the settings for automatic actions during the player's absence. */
    /** `spareGuild`: members of the player's guild are not robbed. */
    landAutoRecord(fields: { steal: boolean; cook: boolean; filter: number[]; spareGuild: boolean }): object;
    landCacheReward(fields: object): { cacheOffline: Stack[]; cacheRecover: Stack[] };
  }
  interface Pushes {
    land: LandInfo;
    /** Without `block`, the client fetches the farm. */
    landBlock: { dbid: string; block?: LandBlock };
    landLevel: { level: number; exp: number };
    landLog: { log: LandLogEntry };
    landEnemies: { enemys: Enemy[] };
    landFightLog: { log: LandFightEntry };
    /** A robbery has ended. */
    landRobResult: { dbid: string; index: number; rewards: Stack[]; cache?: boolean };
    landBuildings: Buildings;
    landCache: { cacheOffline: Stack[]; cacheRecover: Stack[] };
    landMice: MouseInfo;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    Land_Block_Update: [index: number, isShown: boolean];
    /** Time in ms since the last event. */
    Land_Global_Time_Update: [elapsed: number];
  }
}
