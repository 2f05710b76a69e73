import type { MapEntityStatus } from '../../battle/entity/MapEntityStatus';
import type { FightRecord } from '../../battle/record/types';
import type { XY } from '../../core/random/MathUtils';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { RankEntry } from '../../ui/ranks/rows';
import type { Stack } from '../../ui/rows';

/** Daily counters. */
export enum Daily {
  Boxes = 1,
  BossFights = 2,
  BossKills = 3,
  Trophies = 4,
  Bounties = 5,
  Catches = 6,
}

/** Missed attempts that can be recovered the next day. */
export enum Recover {
  Monsters = 1,
  Bounties = 2,
  Bosses = 3,
  Boxes = 4,
}

export enum TaskState {
  Offered = 0,
  Taken = 10,
  Done = 30,
}

export enum BoxState {
  Closed = 0,
  Opening = 1,
  Interrupted = 2,
  Opened = 3,
}

export interface BountyTask {
  id: number;
  status: TaskState;
  progress: number;
}

/** The player's dungeon data. Times in ms. */
export interface DungeonInfo {
  pkValue: number;
  /** 0: no reduction. */
  nextPkValueReduceTime: number;
  jailFreeTime: number;
  /** Item id → amount received today. */
  dailyFightReward: Record<number, number>;
  /** Trophy id → number of unopened boxes. */
  bossBoxes: Record<number, number>;
  records: Partial<Record<Daily, number>>;
  /** `times`: attempts that can still be recovered; undefined if this was done. `remain`: rewards that are still doubled. */
  recovers: Partial<Record<Recover, { times?: number; remain: number }>>;
  /** This week's star game: finished rounds, and the digits of the current one by reel. */
  stars: { rounds: number; digits: Record<number, number> };
}

export interface DungeonMonsterState {
  uid: number;
  status: MapEntityStatus;
  /** 1: defeated and can be caught. */
  catchable?: number;
  /** Ids of the players who have already tried. */
  catchList?: string[];
}

export interface DungeonBoxState extends XY {
  id: number;
  status: BoxState;
  playerId: string;
  name: string;
  /** The time in ms when the box will open. For an interrupted box: the digging time that was left, in ms. */
  time: number;
  openTime: number;
}

export interface DungeonRobotState extends XY {
  id: number;
  status: MapEntityStatus;
  pathId: number;
  pathIndex: number;
  time: number;
  level: number;
  power: number;
  bloodPer: number;
}

/** A player's attempt to catch a soul. */
export interface DungeonCatchState {
  uid: number;
  playerId: string;
  /** 0 in progress, 1 given up, 2 caught. */
  status: number;
}

export interface DungeonBossState extends XY {
  id: number;
  /** In 1/10000. */
  hp: number;
  rankList: { name: string; damage: number }[];
  /** Time of his appearance in ms. */
  since: number;
}

/** The boss among the souls; times in ms. */
export interface PetSoulBossState {
  curPetSoulId: number;
  lastPetSoulId: number;
  refreshTime: number;
  noticeTime: number;
  recordTime: number;
}

export interface FloorChange {
  monsters?: DungeonMonsterState[];
  boxes?: DungeonBoxState[];
  robots?: DungeonRobotState[];
  catches?: DungeonCatchState[];
}

/** Complete state of a floor. */
export interface FloorState extends Required<FloorChange> {
  bossInfo?: DungeonBossState;
  /** The player's own share in the fight against the boss. */
  bossDamage: number;
  bossRank: number;
  petSoulBoss?: PetSoulBossState;
}

/** A player in the dungeon's lists. */
export type DungeonPerson = RankEntry;

export interface WantedPerson extends DungeonPerson {
  pkValue: number;
}

export interface WantedInfo {
  wantedList: WantedPerson[];
  /** Caught players and who caught them, possibly a monster. */
  executedList: (WantedPerson & { killer: string; monsterId: number })[];
}

export interface BossRanking {
  bossRank: number;
  bossDamage: number;
  ranklist: (DungeonPerson & { damage: number })[];
}

/** A fight with its two sides, to be shown. */
export interface DungeonFight {
  fightResult: FightRecord;
  bloodlineOffset?: number;
  /** Player ids have 24 characters, robot ids fewer. */
  attacker: string;
  defender: string;
  attackerInfo?: object;
  defenderInfo?: object;
}

/** Result and rewards of a fight. */
export interface DungeonResult {
  raidType: number;
  isWin: number;
  /** Whether the player was the attacker. */
  attacker: boolean;
  fightRewards: Stack[];
  /** Additional rewards through recovered attempts. */
  doubleRewards?: Stack[];
  fightDailyReward?: Record<number, number>;
  jailFreeTime?: number;
  bossResult?: { damage: number };
  /** The task for which the monster counted, in its state at that time, because the tasks change at midnight. */
  normalResult?: { taskIndex: number; task?: BountyTask };
  pvpResult?: {
    pkValue: number;
    enemySinId: number;
    sinInc: number;
    otherBaseInfo: DungeonPerson;
    wantedRewards: Stack[];
  };
  duelResult?: { otherBaseInfo: DungeonPerson };
  robotResult?: { robotId: number; level: number; pkValue: number; sinInc: number; wantedRewards: Stack[] };
}

export interface BossSettlement {
  bossId: number;
  killerName: string;
  killerRank: number;
  killerDamage: number;
  rank: number;
  /** Id of the trophy; 0 for none. */
  rewardId: number;
  /** 1: the player received a reward for the kill. */
  killReward: number;
  rewardInfo?: RewardInfo;
}

export interface DuelCard {
  /** 0 requested, 1 refused, 2 finished. */
  state: number;
  attackerId: string;
  defenderId: string;
  /** In ms. */
  timeout: number;
  /** The attacker. Only for the defender. */
  otherInfo?: DungeonPerson;
}

/** An attempt to catch a soul: number of throws so far, and deadline in ms. */
export interface CatchEntry {
  uid: number;
  catchCount: number;
  loyalty: number;
  time: number;
}

/** Result of a throw. 3: caught. Lower values show how close it was. */
export interface CatchResult extends Pick<CatchEntry, 'catchCount' | 'loyalty'> {
  result: number;
  /** The soul, or its replacement if the player already owns it. */
  rewards: Stack[];
  /** Skips the animation. */
  jump: boolean;
}

interface Here {
  mapId: number;
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** A throw has ended. Without a result: the player must leave the soul, or the number of remaining attempts has changed. */
    DUNGEON_CATCH_INFO_UPDATE: [result?: CatchResult];
  }
}

declare module '../../net/protocol/messages' {
  interface Requests {
    dungeonStart(fields: Here & { type: number; targetId: string }): { result: number };
    /** `won`: the kind of the fight, if the player has won it. */
    dungeonFinishFight(fields: Here): { won?: number };
    dungeonTransfer(fields: Here): object;
    dungeonDuel(fields: { launch: boolean; targetId: string }): { result: number };
    dungeonAcceptDuel(fields: { accept: boolean; remember: boolean }): object;
    dungeonOpenBox(fields: Here & { boxId: number }): { result: number; box?: DungeonBoxState };
    dungeonRobBox(fields: Here & { boxId: number }): { result: number };
    dungeonCancelBox(fields: Here & { boxId: number }): object;
    dungeonBossReward(fields: { id: number }): { rewardInfo: RewardInfo };
    dungeonBossRank(fields: { floor: number }): BossRanking;
    dungeonWanted(fields: object): WantedInfo;
    dungeonTaskRefresh(fields: { index: number; taskId: number }): object;
    dungeonTaskReceive(fields: { index: number; taskId: number }): object;
    /** `id` is the number of the reel. The reply contains its digit and, after the last reel, the reward of the round. */
    dungeonStarDraw(fields: { id: number }): { id: number; value: number; rewardInfo?: RewardInfo };
    dungeonRecover(fields: { id: number }): { rewardInfo?: RewardInfo };
    dungeonUseItem(fields: { id: number; count: number }): { pkValue: number; nextPKValueReduceTime: number };
    dungeonReborn(fields: object): object;
    dungeonStartHealing(fields: XY): { time: number };
    dungeonStopHealing(fields: object): object;
    dungeonEnterCatch(fields: Here & { uid: number }): { result: number };
    dungeonStartCatch(fields: Here & { itemId: number }): { result: number; thrown?: Omit<CatchResult, 'jump'> };
    dungeonLeaveCatch(fields: Here & { uid: number }): object;
    dungeonFloorRank(fields: { floor: number }): { ranklist: DungeonPerson[] };
  }
  interface Pushes {
    dungeonInfo: DungeonInfo;
    /** 0: closed. */
    dungeonStatus: { status: number };
    dungeonFloor: { floor: number; floorInfo: FloorState };
    dungeonFloorChange: FloorChange;
    dungeonBoss: { floor: number; bossInfo: DungeonBossState; bossDamage: number; bossRank: number };
    dungeonBossSettle: BossSettlement;
    /** Current boss by floor, and time of the next ones in seconds. */
    dungeonBosses: { bosses: Record<number, number>; nextTime: number };
    /** Without a floor: on the current one. */
    dungeonBossDead: { floor?: number };
    dungeonBossHp: Pick<DungeonBossState, 'hp' | 'rankList'> & { bossDamage: number; bossRank: number };
    dungeonFight: { fightInfo: DungeonFight };
    dungeonFightEnd: DungeonResult;
    /** In ms; 0: the player is alive. */
    dungeonReborn: { time: number };
    dungeonDuel: DuelCard;
    dungeonTasks: { tasks: BountyTask[] };
    dungeonBox: { box: DungeonBoxState };
    dungeonBoxReward: { rewardInfo: RewardInfo };
    dungeonCatch: CatchEntry;
    dungeonCatchEnd: { uid: number };
    dungeonSoulBoss: { petSoulBoss: PetSoulBossState };
  }
}
