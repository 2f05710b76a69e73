import type { FightRecord } from '../../battle/record/types';
import type { XY } from '../../core/random/MathUtils';
import type { PlayerDetail } from '../../role/others/detail';
import type { RivalLine } from '../../social/chat/messages';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { CrossRivalBoxStatus, RivalKind } from './constants';

/** Times are in ms of the server and shares in ten-thousandths, unless stated otherwise. */
export interface CampInfo {
  camp: number;
  score: number;
  /** Flags, and cores in all its lines. */
  flag: number;
  core: number;
  coreRate: number;
  /** Time until which its flags are protected. */
  flagReborn: number;
  /** Added by the client: position in the list by camp id, and rank by score. */
  index?: number;
  rank?: number;
}

export interface RivalEventInfo {
  matchId: number;
  stage: number;
  endTime: number;
  /** The player's own camp. */
  camp: number;
  /** Camp and line of the map on which the player stays; -1 for none. */
  mapId: number;
  line: number;
  stayTime: number;
  lineCount: number;
  campInfoMap: Record<number, CampInfo>;
  invasionCd: number;
  score: number;
  defKill: number;
  /** Counted by `activeId` of the tasks. */
  taskProgress: Record<number, number>;
  taskRecord: number[];
  /** By kind of effect: the end, or the charges of `RivalEffect.Explode`. */
  effects: Record<number, number>;
  /** End of the waiting time by item, in seconds. */
  itemCd: Record<number, number>;
  chats: RivalLine[];
}

/** State of players and defenders on a map; `MapEntityStatus`. */
type Status = 0 | 1 | 2;

export interface MapPlayer {
  id: string;
  name: string;
  avatar: number;
  level: number;
  power: number;
  kungfuId: number;
  camp: number;
  serverId: number;
  x: number;
  y: number;
  bloodPer: number;
  /** Additional speed. */
  speedUp: number;
  sinLv: number;
  status: Status;
  targetId: string;
  /** Number of explosion charges. */
  explode: number;
  protectTime: number;
  notHide?: boolean;
}

export interface CoreDefender {
  name: string;
  avatar: number;
  level: number;
  bloodPer: number;
  targetId: string;
}

export interface CoreInfo {
  id: number;
  hp: number;
  score: number;
  rebornTime: number;
  defenders: CoreDefender[];
}

export interface FlagInfo {
  hp: number;
  count: number;
  rebornTime: number;
}

/** An attack on the flag. `time` is the end of the current cycle, `atkTime` its length. */
export interface FlagAttack {
  playerId: string;
  time: number;
  atkTime: number;
}
export interface CoreAttack extends FlagAttack {
  core: number;
}
/** Start (`type` 0) or end of an attack. At the end, `subType` 1: interrupted by a fight, 2: can continue immediately. */
interface Operation {
  type: number;
  subType: number;
}

export interface BoxInfo {
  /** 100 × type + index. */
  id: number;
  status: CrossRivalBoxStatus;
  playerId: string;
  /** Time at which the box opens. If the status is `break`: the remaining time. */
  time: number;
  collectTime: number;
  /** The collector is hidden. */
  isHide: boolean;
}

export interface RobotInfo {
  /** `ROBOT_IDS` + index of its home point. */
  id: number;
  name: string;
  avatar: number;
  lv: number;
  bloodPer: number;
  targetId: string;
}

/** Changes of a map. Missing lists are empty. */
export interface MapNews {
  collects?: BoxInfo[];
  cores?: Omit<CoreInfo, 'defenders'>[];
  coreOperates?: (CoreAttack & Operation)[];
  /** `id`: 100 × core + position of the defender. */
  defenders?: { id: string; bloodPer: number; targetId: string }[];
  wanders?: Pick<RobotInfo, 'id' | 'bloodPer' | 'targetId'>[];
  addWanders?: RobotInfo[];
  flagUpdate?: FlagInfo;
  flagOperates?: (FlagAttack & Operation)[];
}

/** Data of the map that the player enters. The herbs and robots follow as `MapNews`. */
export interface RoomRecord {
  selfInfo: MapPlayer;
  players: MapPlayer[];
  visiblePlayers: string[];
  coreInfo: CoreInfo[];
  coreAtkInfo: CoreAttack[];
  flagInfo: FlagInfo;
  flagAtkInfo: FlagAttack[];
  stayTime: number;
  invasionCd: number;
  /** Time until which no further transfer is allowed. */
  transmitCd: number;
  /** Score of the current stay. */
  score: number;
  totalKill: number;
  mutiKill: number;
  reborntime: number;
  campBuffLv: number;
}

/** Data for the transfer map. */
export interface MapOverview {
  coreInfo: Omit<CoreInfo, 'defenders'>[];
  flagInfo: FlagInfo;
  enemy: XY[];
  friend: XY[];
  wander: XY[];
}

export interface RivalRankEntry {
  dbid: string;
  serverId: number;
  camp: number;
  score: number;
  level: number;
  avatar: number;
  avatarUrl: string;
  avatarFrame: number;
  title: number;
  name: string;
  kungfuId: number;
  power: number;
}
export type CampRankEntry = Pick<CampInfo, 'camp' | 'score' | 'flag'>;

export interface MapSettlement {
  score: number;
  totalKill: number;
  mutiKill: number;
}

export interface FightEnd {
  enemyName: string;
  raidType: RivalKind;
  isWin: number;
  rewards: Stack[];
  scoreInc: number;
  /** 0 if the player was attacked. */
  attacker: number;
}

type Done = { result: number };
type BoxReply = Done & { collect?: BoxInfo };
type AttackReply = Done & { time: number; atkTime: number };

declare module '../../net/protocol/messages' {
  interface Requests {
    rivalMapInfo(fields: { campId: number; line: number }): MapOverview;
    /** `reEnter` 1 leads back to the map where the player still stays. */
    rivalMapEnter(fields: { campId: number; line: number; x: number; y: number; reEnter: number }): RoomRecord;
    rivalMapLeave(fields: object): object;
    /** `nodes`: points of the path, from the first turn to the end. */
    rivalMove(fields: { pos: XY; dest: XY; nodes: XY[] }): object;
    rivalFly(fields: XY): Done & { time: number };
    /** The player counts are sorted by line. */
    rivalLineCounts(fields: { camp: number }): { camp: number; count: number[]; coreScore: number[] };
    rivalBoxOpen(fields: { collectId: number }): BoxReply;
    rivalBoxRob(fields: { collectId: number }): BoxReply;
    rivalBoxCancel(fields: { collectId: number }): BoxReply;
    rivalEntranceOpened(fields: object): object;
    rivalEntranceClosed(fields: object): object;
    rivalChat(fields: { content: string }): object;
    rivalPlayerRank(fields: object): { list: RivalRankEntry[] };
    rivalCampRank(fields: object): { list: CampRankEntry[] };
    rivalDefenceRank(fields: object): { list: RivalRankEntry[] };
    rivalTaskReward(fields: { type: number }): { rewardInfo: RewardInfo; taskIds: number[] };
    rivalCamps(fields: object): { campInfoMap: Record<number, CampInfo> };
    rivalDefenderDetail(fields: { id: number }): PlayerDetail;
    rivalWandersDetail(fields: { id: number }): PlayerDetail;
    rivalPlayerDetail(fields: { id: string }): PlayerDetail;
    rivalFight(fields: { raidType: number; targetId: string }): Done;
    rivalFightEnd(fields: object): object;
    /** `type` 0: revival at a chosen position, 1: where the player was defeated. */
    rivalRevive(fields: { type: number; x: number; y: number }): Done;
    rivalItem(fields: { itemId: number }): Done & { effects: Record<number, number>; itemCD: number };
    rivalCoreAttack(fields: { core: number }): AttackReply;
    rivalCoreCancel(fields: { core: number }): Done;
    rivalFlagAttack(fields: object): AttackReply;
    rivalFlagCancel(fields: object): Done;
  }
  interface Pushes {
    rivalEvent: RivalEventInfo;
    rivalChat: { info: RivalLine };
    rivalFinal: { camps: CampRankEntry[] };
    rivalEntered: { mapPlayer: MapPlayer };
    rivalLeft: { id: string };
    rivalMoved: { id: string; nodes: XY[] };
    /** `nodes`: the path after the flight, if the player walks on. */
    rivalFlew: { id: string; x: number; y: number; nodes?: XY[] };
    rivalStatus: { id: string; status: Status; targetId: string; protectTime: number };
    rivalUnseen: { id: string };
    rivalSpeed: { id: string; value: number };
    rivalHp: { id: string; bloodper: number; type: number };
    rivalMapEnd: MapSettlement;
    rivalCollected: { type: number; score: number };
    rivalMapNews: MapNews;
    rivalSin: { id: string; sinLv: number };
    rivalPerson: Pick<
      MapPlayer,
      'id' | 'sinLv' | 'bloodPer' | 'speedUp' | 'status' | 'targetId' | 'explode' | 'protectTime'
    >;
    rivalCampBuff: { buffLv: number };
    rivalExplode: { id: string; explode: number };
    rivalFight: { fightInfo: { fightResult: FightRecord } };
    rivalFightEnd: FightEnd;
    rivalReborn: { rebornTime: number };
    rivalAssist: { name: string; raidType: RivalKind; addScore: number };
    rivalCoreScore: { assist: number; addScore: number };
    rivalCoreDamage: { damage: number; addScore: number; isCrit: boolean };
    rivalFlagRobbed: { camp: number; flag: number };
    rivalFlagDamage: { damage: number; isCrit: boolean };
  }
}
