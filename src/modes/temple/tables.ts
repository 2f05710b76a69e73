import type { XY } from '../../core/random/MathUtils';
import type { Condition } from '../../core/unlock/measures';
import type { Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';
import type { MiniGame } from './messages';

/** A stake for the bet on a fight. The second reward is for those who bet on the side with fewer bets and win. */
export interface GuessOption {
  id: number;
  item: Stack;
  snapReward: Stack;
}

export interface TempleBase {
  /** Daily opening hours in seconds since midnight. */
  celebrateTime: [from: number, to: number];
  visibleNPCNum: number;
  /** Maximum number of gifts from people on the square, per day. */
  npcRewardsTime: number;
  /** One of these gifts is chosen at random. */
  npcRewards: Stack[][];
  /** Rewards for a correct and for a wrong answer. */
  quizRewards: [right: Stack[], wrong: Stack[]];
  /** Text ids for the speech bubbles of passing characters. */
  manNormalTalk: number[];
  fightPosition: XY;
  fightMasterReward: Stack[];
  /** Duration in seconds of the fight at the end of the betting period. */
  guessFightTime: number;
  guessOptions: GuessOption[];
  freeFireworkNum: number;
  extraFireworkCost: Stack;
  festivalFreeFireworkNum: number;
  festivalFireworkCost: Stack[];
  fireworkMaxCharNum: number;
  /** Default wishes. */
  fireworkTexts?: number[];
  weekFireworkRes: string;
  festivalFireworkRes: string;
  festivalGiftNum: number;
  /** Positions of the red packets. Type 1 is mirrored. */
  festivalGiftPoint: (XY & { type: number })[];
  festivalGiftContent: Stack[];
  miniMapName: number;
  miniMapRes: string;
  bigMapRes: string;
  mapLabelPosition: (XY & { label: number })[];
}

/** Action required by a task. Values from 100 on are mini games. */
export enum TaskContent {
  Gift = 1,
  Quiz = 2,
  Firework = 3,
  Arena = 4,
  Bet = 5,
  Game = 100,
}

export interface TaskRow {
  id: number;
  icon: string;
  name: number;
  /** Number of repetitions; −1 without a limit. */
  times: number;
  content: TaskContent;
  rewards: Stack[];
}

/** The first option is the correct one. */
export interface QuestionRow {
  id: number;
  question: number;
  option: number[];
  hint?: number;
  explain: number;
}

export interface GuessRobotRow {
  robotPair: [left: number, right: number];
  appearance: [left: number, right: number];
}

export interface GameRoomRow {
  id: MiniGame;
  name: number;
  conditions?: Condition[];
  gameBanner: string;
  /** Target position of the player, and position of the entrance. */
  guidePoint: XY;
  roomPoint: XY;
  gameEnterEffect: string;
  isEffectMirror?: boolean;
}

interface Placed {
  id: number;
  point: XY;
}

export interface GameRankRow {
  rankMin: number;
  rankMax?: number;
  rewards: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/temple': {
      TempleBaseConfig: TempleBase;
      TempleTaskConfig: Rows<TaskRow>;
      TempleQuestionConfig: Rows<QuestionRow>;
      TempleGuessRobotConfig: Rows<GuessRobotRow>;
      TempleGameRoomConfig: Rows<GameRoomRow>;
      /** Paths of the characters. */
      TempleManConfig: Rows<Rows<{ point: XY; isBirth?: number }>>;
      TempleFireWorkPointConfig: Rows<Placed>;
      TempleAutoFireWorkPointConfig: Rows<Placed>;
      TempleEffectPointConfig: Rows<Placed & { effect: string }>;
      /** Game → band of ranks → rewards. */
      TempleRankRewardConfig: Rows<Rows<GameRankRow>>;
      RobotAttrsConfig: Rows<{ robotAttrs?: Attributes }>;
    };
  }
}
