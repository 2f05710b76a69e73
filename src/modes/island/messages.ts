import type { IslandLine } from '../../social/chat/messages';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { RankEntry } from '../../ui/ranks/rows';
import type { Stack } from '../../ui/rows';
import type { IslandFollowStatus, Stage } from './constants';

/** The ids of buildings and cells consist of column and row (`cellId`). 0: no building. All times are in ms of the server. */
export interface MoveInfo {
  srcBuilding: number;
  toBuilding: number;
  departureTime: number;
  arriveTime: number;
  /** Times at which the march was accelerated. Each one halved the remaining time. */
  useTimes: number[];
}

/** A player on the island. */
export interface IslandPerson {
  dbid: string;
  name: string;
  avatar: number;
  avatarUrl?: string;
  avatarFrame?: number;
  camp: number;
  troops: number;
  /** Maximum without the bonus of altars. */
  maxTroops: number;
}

export interface MovePlayer extends IslandPerson {
  moveInfo: MoveInfo;
}

/** Public data of a building. */
export interface BuildingRecord {
  id: number;
  /** 0: does not belong to a camp. */
  camp: number;
  /** Total strength of its monsters. */
  monsterHp: number;
  /** Number of fights there. */
  battlePairs: number;
  /** Time until which it cannot be attacked. The value is kept afterwards, because it also decides which camp gets the ground around it. */
  atkTime: number;
  /** Level of the camp's ship. */
  shipLv: number;
}

/** A player in a building. */
export interface QueuedPlayer extends IslandPerson {
  level: number;
  serverId?: number;
}

export interface BattleSide {
  /** Undefined for monsters. */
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
  /** Index of a monster → its strength. */
  monsters: Record<number, number>;
  battleInfos: BattleInfo[];
}

export interface IslandResult {
  winCamp: number;
  /** Ids of the best camps, at most three. */
  topCamp: number[];
  winCampScore: number;
  bestPlayer?: { avatar: number; avatarFrame: number; name: string; credit: number };
  selfCredit: number;
  selfCampScore: number;
  /** 1: the player's camp reaches the next round. */
  upgrade?: 0 | 1;
}

export interface Follower {
  playerId: string;
  /** Current and target building. */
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
  power: number;
}

/** The player's team. Missing members are unchanged. */
export interface FollowRecord {
  status?: IslandFollowStatus;
  followerInfoList?: Follower[] | null;
  approvalList?: Approval[];
}

export interface IslandInfo {
  camp: number;
  /** Camps of the match. Their order determines their colours. */
  campServerNames: Record<number, string>;
  creditRewardsRecord: number[];
  cooperationCount: number;
  /** Maximum without the bonus of altars. */
  maxTroops: number;
  building: number;
  moveInfo?: MoveInfo | null;
  /** 1: the player must refill his troops before the next fight. */
  restore: 0 | 1;
  troops: number;
  resumeStartTime: number;
  barracksTroops: number;
  startPower: number;
  round: number;
  floor: number;
  result?: IslandResult | null;
  matchId: number;
  /** Unclaimed ore of an earlier match. */
  remainMines: number;
  roomMaxTroops: number;
  /** Members that are missing have not changed. */
  followInfo?: FollowRecord;
  stage: Stage;
  endTime: number;
}

/** The player's barracks. `poolValue` is the number of troops at `resumeStartTime`. It has increased since then; see `poolAt`. */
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
  /** Mine → amount of ore that can be collected. */
  mines: Record<number, number>;
  /** Donated wood that was not used for the ship yet. */
  record: WoodRecord[];
  exp: number;
  lv: number;
  /** Number of unclaimed level rewards. */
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
  /** 0: victory. */
  result: 0 | 1;
  buildingId: number;
  myCredit: number;
  myTroops: number;
  /** Undefined for monsters. */
  enemyAvatar?: { avatar: number; name: string };
  enemyConsume: number;
  enemyTroops: number;
}

/** A change of owner of a building. `result` 1: lost by the player's camp. */
export interface BuildingReport {
  result: 0 | 1;
  id: number;
  time: number;
}

declare module '../../net/protocol/messages' {
  /** A refusal is an error with a text, unless the reply has a field for it. */
  interface Requests {
    /** Enters the map. */
    islandEnter(fields: object): {
      movePlayers: Record<string, MovePlayer>;
      buildings: Record<number, BuildingRecord>;
      building: number;
    };
    islandLeave(fields: object): object;
    /** `path`: the cells after the first one, up to the target. */
    islandMove(fields: { path: number[] }): object;
    islandHaste(fields: object): object;
    islandBuilding(fields: { id: number }): { detailInfo: BuildingDetail };
    islandPlayers(fields: object): { topList: IslandPlayerRank[]; players: IslandPlayerRank[] };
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
    /** Sets the building that the player attacks automatically; 0 for none. */
    islandTrack(fields: { id: number }): object;
    islandShipRewards(fields: object): { rewards: RewardInfo };
    islandReborn(fields: { id: number }): object;
    islandTeam(fields: object): { captain?: IslandFriend; followers: IslandFriend[] };
    islandTeams(fields: { playerIds: string[] }): object;
    islandLeaders(fields: object): { list: { player: IslandFriend; followCount: number }[] };
    /** `failResult` 1: the team is full, 2: the leader is in another team. */
    islandFollow(fields: { targetId: string }): { failResult?: 0 | 1 | 2 };
    /** 1: accepted, 2: the player is no longer available. */
    islandAccept(fields: { targetId: string }): { result: 1 | 2 };
    islandLeaveTeam(fields: object): object;
    islandDismiss(fields: { targetId: string }): object;
    islandOrderAttack(fields: { targetId: string; buildId: number }): object;
    islandOrderMove(fields: { path: number[]; targetId: string }): object;
    /** Returns to the camp and loses all troops. */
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
    /** `shipId`: building where the player starts again. `name`: the winner; empty for a monster. */
    islandDefeat: { shipId: number; name: string };
    islandFollowers: { status: IslandFollowStatus; followerInfoList: Follower[] };
    islandApplicant: { newApproval: Approval };
    islandReplenished: Barracks & { troops: number };
    islandRank: { rank: number };
    islandTargets: { targets: number[] };
  }
}
