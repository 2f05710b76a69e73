import type { Rows } from '../../core/config/rows';
import type { XY } from '../../core/random/MathUtils';
import type { Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';

/** What holds for all floors. */
export interface DungeonBase {
  /** On these days of the week it opens and closes at these seconds of the day. */
  dungeonMondayOpenTime: number[];
  dungeonDailyOpenTime: number[];
  /** So much energy can be won in a day. */
  activeMaxPerDay: number;
  boxMaxPerDay: number;
  bossAttackRewardTimePerDay: number;
  bossKillRewardTimePerDay: number;
  bossTrophyRewardTimePerDay: number;
  sinBoardRewardTimes: number;
  /** From this value on somebody is hunted, and so many of them are listed. */
  sinBoardThreshold: number;
  sinBoardNumber: number;
  /** From this level on everybody sees it. */
  sinJudge: number;
  /** The value at which it rests, and how it falls: every so many seconds, by how much. */
  sinDescLimit: number;
  sinDescTime: readonly [seconds: number, amount: number];
  /** What washes it away: item → how much. */
  sinWash: Record<number, number>;
  /** Somebody beaten in a fight lies for so many seconds; these pay for rising at once. */
  reviveTime: number;
  reviveCost: Stack;
  /** What a second in a safe place heals, in ten-thousandths. */
  hpRecover: readonly [seconds: number, share: number];
  /** Seconds of the day at which new boxes lie on the ground. */
  boxRefreshTime: number[];
  boxOpenTime: number;
  /** The next boss comes so many seconds after the last one has fallen. */
  killRefresh: number;
  /** The longer somebody fights, the stronger he gets: seconds → skill. */
  bossKillAccelerate: (readonly [seconds: number, skill: number])[];
  autoCloseBattle: number;
  autoAttackBoss: object[];
  taskRefreshCost: Stack;
  taskNumber: number;
  slotCatTimePerWeek: number;
  /** Minutes without further questions after a refused duel. */
  rejectDuelTime: number;
  /** Souls: tries with one of them, and in a day. */
  onceLimitCatchTime: number;
  catchMaxPerDay: number;
  /** Seconds for all tries with one, and those at the end of which the player is warned. */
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
  /** For what one goes there. */
  sights?: { icon: string; name: number; desc: number }[];
  /** Where one leaves for another floor. */
  portal: XY;
  /** Where boxes can lie, and where the boss stands. */
  boxPosition: XY[];
  boxRewards: Stack[];
  bossPosition: XY;
  bloodLineQuality: number;
  bossAttackRewards: Stack[];
  bossKillRewards: Stack[];
  /** Day of the week, from 1 → the bosses that can come. */
  bossRefresh: Record<number, number[]>;
}

/** Monsters of a kind live at these places. */
export interface DungeonMonster {
  position: XY[];
  petSoulID?: number;
  /** 3: the boss among the souls. */
  type: number;
  /** For whom the boss among the souls is not too strong. */
  level?: number;
  bossFeature?: number;
  rewards?: Stack[];
}

export interface Sin {
  id: number;
  sinMin: number;
  /** 0: no end. */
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
    /** The floor and the round that he walks. */
    floor: number;
    path: number;
    robotLv: number;
    robotAttrs: Attributes;
    combatPower: number;
  }>;
  DungeonSinConfig: Rows<Sin>;
  DungeonTaskConfig: Rows<DungeonTask>;
  DungeonBossRewardConfig: Record<number, Rows<{ damage: number; rewards: number }> | undefined>;
  DungeonBossTrophyConfig: Rows<{ item: number; rewards: (Stack & { weight: number })[] }>;
  DungeonBuffConfig: Record<number, Rows<{ attrs: Attributes }> | undefined>;
  DungeonRewardRecoverConfig: Rows<{ type: number; cost: Stack[]; rewards: Stack[] }>;
  DungeonSlotCatConfig: Rows<{ star: number }>;
}
