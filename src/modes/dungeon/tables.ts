import type { Rows } from '../../core/config/rows';
import type { XY } from '../../core/random/MathUtils';
import type { Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';

/** Settings of all floors. */
export interface DungeonBase {
  /** Days of the week with limited hours, and opening and closing time in seconds since midnight. */
  dungeonMondayOpenTime: number[];
  dungeonDailyOpenTime: number[];
  /** Daily maximum of energy from fights. */
  activeMaxPerDay: number;
  boxMaxPerDay: number;
  bossAttackRewardTimePerDay: number;
  bossKillRewardTimePerDay: number;
  bossTrophyRewardTimePerDay: number;
  sinBoardRewardTimes: number;
  /** Minimum guilt for the wanted list, and maximum length of the list. */
  sinBoardThreshold: number;
  sinBoardNumber: number;
  /** Sin level from which a player carries a visible red mark. */
  sinJudge: number;
  /** Value at which the guilt stops falling, and its reduction per interval. */
  sinDescLimit: number;
  sinDescTime: readonly [seconds: number, amount: number];
  /** Item id → guilt that it removes. */
  sinWash: Record<number, number>;
  /** Seconds until a defeated player revives, and price of an immediate revival. */
  reviveTime: number;
  reviveCost: Stack;
  /** Healing per second in safe areas, in 1/10000. */
  hpRecover: readonly [seconds: number, share: number];
  /** Times at which boxes appear, in seconds since midnight. */
  boxRefreshTime: number[];
  boxOpenTime: number;
  /** Seconds between a boss's defeat and the next boss. */
  killRefresh: number;
  /** Damage bonus by duration of a boss fight: seconds → skill id. */
  bossKillAccelerate: (readonly [seconds: number, skill: number])[];
  autoCloseBattle: number;
  autoAttackBoss: object[];
  taskRefreshCost: Stack;
  taskNumber: number;
  slotCatTimePerWeek: number;
  /** Minutes without further questions after a refused duel. */
  rejectDuelTime: number;
  /** The maximum number of attempts for one soul, and per day. */
  onceLimitCatchTime: number;
  catchMaxPerDay?: number;
  /** Time limit for catching a soul, and remaining time for a warning, in seconds. */
  catchTime: number;
  catchCountdown: number;
}

export interface DungeonFloor {
  map: number;
  floorName: number;
  miniMapRes: string;
  bigMapRes: string;
  mapLabelPosition: (XY & { text: number })[];
  mapIconPosition: (XY & { res: string })[];
  effectPosition: (XY & { res: string })[];
  /** Special features of the floor. */
  sights?: { icon: string; name: number; desc: number }[];
  /** Position of the exit to other floors. */
  portal?: XY;
  /** Possible positions of boxes, and position of the boss. */
  boxPosition: XY[];
  boxRewards: Stack[];
  bossPosition: XY;
  bloodLineQuality: number;
  bossAttackRewards: Stack[];
  bossKillRewards: Stack[];
  /** Day of the week (1–7) → possible bosses. */
  bossRefresh: Record<number, number[]>;
}

/** The places where monsters of this kind appear. */
export interface DungeonMonster {
  position: XY[];
  petSoulID?: number;
  /** 3: soul boss. */
  type: number;
  /** Minimum player level for which a soul boss is suitable. */
  level?: number;
  bossFeature?: number;
  rewards?: Stack[];
}

export interface Sin {
  sinMin: number;
  /** Upper limit of the level; 0 for none. */
  sinMax: number;
  star: number;
  sinName: number;
  sinDesc: number;
}

export interface DungeonTask {
  star: number;
  target: number;
  num: number;
  title: number;
  rewards: Stack[];
}

export interface DungeonTables {
  DungeonBaseConfig: DungeonBase;
  DungeonFloorConfig: Rows<DungeonFloor>;
  DungeonMonsterTypeConfig: Record<number, Rows<DungeonMonster> | undefined>;
  DungeonRobotMoveConfig: Record<number, Rows<{ movePoint: XY[] }> | undefined>;
  DungeonSinRobotConfig: Rows<{
    star: number;
    /** Floor and patrol route. */
    floor?: number;
    path: number;
    robotLv: number;
    robotAttrs: Attributes;
    combatPower?: number;
  }>;
  DungeonSinConfig: Rows<Sin>;
  DungeonTaskConfig: Rows<DungeonTask>;
  DungeonBossRewardConfig: Record<number, Rows<{ damage: number; rewards: number }> | undefined>;
  DungeonBossTrophyConfig: Rows<{ item: number; rewards: (Stack & { weight: number })[] }>;
  DungeonBuffConfig: Record<number, Rows<{ attrs: Attributes }> | undefined>;
  DungeonRewardRecoverConfig: Rows<{ type: number; cost: Stack[]; rewards: Stack[] }>;
  DungeonSlotCatConfig: Rows<{ star: number }>;
}
