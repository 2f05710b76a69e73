import type { IslandLine } from '../../social/chat/messages';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { RankEntry } from '../../ui/ranks/rows';
import type { Stack } from '../../ui/rows';
import type { IslandFollowStatus, Stage } from './constants';

/** Buildings and cells have ids made of column and row (`cellId`). 0: no building. All times are server times in ms. */
export interface MoveInfo {
  srcBuilding: number;
  toBuilding: number;
  departureTime: number;
  arriveTime: number;
  /** When the march was hastened. Each time halved the rest. */
  useTimes?: number[];
}

/** Somebody on the island. */
export interface IslandPerson {
  dbid: string;
  name: string;
  avatar: number;
  avatarUrl?: string;
  avatarFrame?: number;
  camp: number;
  troops: number;
  /** Without altars. */
  maxTroops: number;
}

export interface MovePlayer extends IslandPerson {
  moveInfo: MoveInfo;
}

/** What everybody sees of a building. */
export interface BuildingRecord {
  id: number;
  /** 0: nobody holds it. */
  camp: number;
  /** Strength of its monsters together. */
  monsterHp: number;
  /** Number of fights there. */
  battlePairs: number;
  /** Until then it cannot be attacked. Keeps its value afterwards, since it also decides whose the ground around it is. */
  atkTime: number;
  /** Ship level of its camp. */
  shipLv: number;
}

/** Somebody in a building. */
export interface QueuedPlayer extends IslandPerson {
  level: number;
  serverId?: number;
}

export interface BattleSide {
  /** Absent for a monster. */
  player?: QueuedPlayer;
  monsterId?: number;
  camp: number;
  /** Strength before and after the fight. */
  startTroops: number;
  endTroops: number;
  maxTroops: number;
}

/** The attacker is on the left. */
export interface BattleInfo {
  left: BattleSide;
  right: BattleSide;
  endTime: number;
}

/** Queues, monsters and fights of a building. */
export interface BuildingDetail {
  id: number;
  camp: number;
  players: Record<string, QueuedPlayer>;
  /** Number of a monster → its strength. */
  monsters: Record<number, number>;
  battleInfos: BattleInfo[];
}

export interface IslandResult {
  winCamp: number;
  /** The best camps, at most three. */
  topCamp: number[];
  winCampScore: number;
  bestPlayer?: { avatar: number; avatarFrame: number; name: string; credit: number };
  selfCredit: number;
  selfCampScore: number;
  /** 1: the player's camp advances. */
  upgrade?: 0 | 1;
}

export interface Follower {
  playerId: string;
  /** Where he is, and where he is going. */
  buildId: number;
  targetBuildId: number;
  battleEndTime: number;
}

/** A request to follow the player. */
export interface Approval {
  player: IslandFriend;
  isRead?: 0 | 1;
}

export interface IslandFriend {
  dbid: string;
  name: string;
  avatar: number;
  avatarUrl?: string;
  avatarFrame?: number;
  level: number;
  power: number;
}

/** What the server knows of the player's team. */
export interface FollowRecord {
  status: IslandFollowStatus;
  followerInfoList?: Follower[] | null;
  approvalList?: Approval[];
}

export interface IslandInfo {
  camp: number;
  /** Camps of the match. Their order decides their colours. */
  campServerNames?: Record<number, string>;
  creditRewardsRecord?: number[];
  cooperationCount?: number;
  /** Without altars. */
  maxTroops: number;
  building: number;
  moveInfo?: MoveInfo | null;
  /** 1: cannot fight before his troops are refilled. */
  restore: 0 | 1;
  troops: number;
  resumeStartTime?: number;
  barracksTroops: number;
  startPower: number;
  round?: number;
  floor?: number;
  result?: IslandResult | null;
  matchId: number;
  /** Ore that was left over in an earlier match. */
  remainMines: number;
  roomMaxTroops: number;
  followInfo?: FollowRecord;
  stage: Stage;
  endTime?: number;
}

/** The camp's barracks: troops at `resumeStartTime`, from which on they refill. */
export interface Barracks {
  resumeStartTime: number;
  poolValue: number;
}

export interface WoodRecord {
  assist: number;
  woodId: number;
  playerName: string;
  exp: number;
}

export interface CampInfo {
  /** Mine → ore that waits. */
  mines: Record<number, number>;
  /** Wood that has not been built into the ship yet. */
  record: WoodRecord[];
  exp: number;
  lv: number;
  /** Level rewards that wait. */
  rewardCount: number;
  targets: number[];
  rebornBuild: number;
  commanders: IslandFriend[];
}

export interface IslandCampRank {
  camp: number;
  credit: number;
  score: number;
}

export interface IslandPlayerRank extends RankEntry {
  camp: number;
  credit: number;
}

export interface PlayerReport {
  /** 0: won. */
  result: 0 | 1;
  buildingId: number;
  myCredit: number;
  myTroops: number;
  /** Absent for a monster. */
  enemyAvatar?: { avatar: number; name: string };
  enemyConsume: number;
  enemyTroops: number;
}

/** A building that changed hands. `result` 1: the player's camp lost it. */
export interface BuildingReport {
  result: 0 | 1;
  id: number;
  time: number;
}

declare module '../../net/protocol/messages' {
  /** Refusals are errors with a text, unless the reply has room for them. */
  interface Requests {
    /** Enters the map. */
    islandEnter(fields: object): {
      movePlayers: Record<string, MovePlayer>;
      buildings: Record<number, BuildingRecord>;
      building: number;
    };
    islandLeave(fields: object): object;
    /** `path`: cells without the first; the last one is the target. */
    islandMove(fields: { path: number[] }): object;
    islandHaste(fields: object): object;
    islandBuilding(fields: { id: number }): { detailInfo: BuildingDetail };
    islandPlayers(fields: object): { topList: object[]; players: IslandPlayerRank[] };
    islandCamps(fields: object): { campInfos: IslandCampRank[] };
    islandCamp(fields: object): { info: CampInfo };
    islandWood(fields: { item: Stack }): { record: WoodRecord };
    islandMines(fields: object): { rewards: RewardInfo };
    islandTarget(fields: { target: number; index: number }): object;
    islandBuildShip(fields: object): { lv: number; exp: number; addExp: number };
    islandCredit(fields: object): { records: number[]; rewards: RewardInfo };
    islandReplenish(fields: { count: number }): Barracks & { realCount: number };
    islandSupply(fields: { count: number; boxId: number }): Barracks;
    islandFights(fields: object): { reports: PlayerReport[] };
    islandHistory(fields: object): { reports: BuildingReport[] };
    islandAttack(fields: { targetId: string | null; monsterId: number | null; isAuto: boolean }): object;
    islandPool(fields: object): Barracks;
    /** Building that the player attacks automatically. 0: none. */
    islandTrack(fields: { id: number }): object;
    islandShipRewards(fields: object): { rewards: RewardInfo };
    islandReborn(fields: { id: number }): object;
    islandTeam(fields: object): { captain?: IslandFriend; followers?: IslandFriend[] };
    islandTeams(fields: { playerIds: string[] }): object;
    islandLeaders(fields: object): { list: { player: IslandFriend; followCount: number }[] };
    /** `failResult` 1: the team is full; 2: he is in a team. */
    islandFollow(fields: { targetId: string }): { failResult?: 0 | 1 | 2 };
    /** 1: agreed; 2: he is no longer available. */
    islandAccept(fields: { targetId: string }): { result: 1 | 2 };
    islandLeaveTeam(fields: object): object;
    islandDismiss(fields: { targetId: string }): object;
    islandOrderAttack(fields: { targetId: string; buildId: number }): object;
    islandOrderMove(fields: { path: number[]; targetId: string }): object;
    /** Returns to the camp without troops. */
    islandReturn(fields: object): { homeId: number };
    islandLeftover(fields: object): { count: number };
  }
  interface Pushes {
    islandDetail: { detailInfo: BuildingDetail };
    islandCooperation: { count: number };
    islandInfo: IslandInfo;
    islandMarch: { movePlayer: MovePlayer };
    islandTroops: { troops: number };
    islandChanged: { building: BuildingRecord };
    islandCampLost: { camp: number };
    islandChatLine: { info: IslandLine; cross?: boolean };
    islandChatLines: { list: IslandLine[]; crossList: IslandLine[] };
    /** `shipId`: where the player starts again; `name`: the winner, empty for a monster. */
    islandDefeat: { shipId: number; name: string };
    islandFollowers: { status: IslandFollowStatus; followerInfoList: Follower[] };
    islandApplicant: { newApproval: Approval };
    islandReplenished: Barracks & { troops: number };
    islandRank: { rank: number };
    islandTargets: { targets: number[] };
  }
}
