import type { ShowInfo } from '../../role/looks/showInfo';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { RankEntry } from '../../ui/ranks/rows';

/** The map of the square. */
export const TEMPLE_MAP = 30_001;

/** The events of the temple, with the numbers used by the server. */
export enum TemplePart {
  MiniGames = 1,
  Tasks = 2,
  Firework = 3,
  Arena = 4,
  Guess = 5,
  FestivalFirework = 6,
  FestivalGift = 7,
}

export enum MiniGame {
  SynthTower = 1,
  BlockMaster = 2,
  GoldenMiner = 3,
  FlappyMan = 4,
  SearchTreasure = 5,
}

export interface PartStatus {
  id: TemplePart;
  /** End of the current state in ms. */
  endTime: number;
  /** 0 closed, 1 open; for guessing games also 2, result. */
  state: number;
  // biome-ignore lint/suspicious/noExplicitAny: each part has its own
  extra?: any;
}

/** Server data of a running mini game. Each game adds its own fields. */
export interface RunExtra {
  /** Id of the run; 0 for none. */
  sequenceId: number;
  level: number;
  state: number;
  // biome-ignore lint/suspicious/noExplicitAny: each game has its own
  [own: string]: any;
}

export interface PlayRecord {
  id: MiniGame;
  currentLevel: number;
  maxLevel?: number;
  /** Day of the last reward, for games with a reward per day. See `dayOf`. */
  rewardDay?: number;
  extra: RunExtra | null;
}

export interface MiniGamesInfo {
  gameInfo: { playData: PlayRecord[] };
  /** The player's rank and best value by game. */
  playerRank?: Record<number, { rank: number; value: number }>;
}

/** Progress report of a run. Each game adds its own member: `woodProgress?: { score: number }`. */
export interface GameProgress {
  gameId: MiniGame;
  level: number;
  sequenceId: number;
}

export interface TempleTask {
  id: number;
  count: number;
  /** Ids of the open quiz questions. */
  records?: number[];
}

export interface TasksInfo {
  taskInfos: TempleTask[];
  /** Number of gifts received today from characters on the square. */
  randomRewardCount: number;
  rewards?: RewardInfo;
}

/** The champion of the arena on the square. A robot has no `showInfo`. */
export interface ArenaInfo {
  buffId: number;
  playerId: string;
  showInfo?: ShowInfo;
  /** End of the champion's pause in ms. */
  nextFightTime: number;
}

/** A fight to bet on. */
export interface GuessExtra {
  robotId: number;
  /** 1: the left robot has won, 0: the right one, −1: unknown yet. */
  fightResult: number;
  /** Number of bets on the left and on the right robot. */
  count: [left: number, right: number];
}

export interface GuessInfo {
  /** 0 left, 1 right, −1 no bet. */
  side: number;
  guessId: number;
  round: number;
}

/** The reply to the end of a run, as shown by windows. */
export interface GameEnd {
  result: number;
  gameId: MiniGame;
  level: number;
  score: number;
  /** 0 if the player is not ranked. */
  rank: number;
  rewards?: RewardInfo;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    templeRank(fields: { gameId: MiniGame }): {
      rank: number;
      score: number;
      /** By rank. Entries with full appearance data also fill the podium. */
      rankList: RankEntry[];
    };
    templeGameStart(fields: { gameId: MiniGame; level: number; param: number }): {
      gameId: MiniGame;
      extra?: RunExtra;
      rewards?: RewardInfo;
    };
    /** `result` 1: the report was rejected, and the run has ended. */
    templeGameReport(fields: GameProgress): {
      result: number;
      rewards?: RewardInfo;
    };
    /** `force` 1 uses the server's own score. */
    templeGameEnd(fields: {
      gameId: MiniGame;
      level: number;
      score: number;
      sequenceId: number;
      force: 0 | 1;
    }): GameEnd;
    templeOperate(fields: {
      id: TemplePart;
      operate: number;
      value: number;
      param: number;
      strParam: string | null;
      // biome-ignore lint/suspicious/noExplicitAny: each part answers something else
    }): { result: number; rewards?: RewardInfo; extra?: any };
    templeGames(fields: object): object;
  }
  interface Pushes {
    templeParts: { allStatus: PartStatus[] };
    templePart: PartStatus;
    // biome-ignore lint/suspicious/noExplicitAny: each part has its own
    templeInfos: { allInfo: { id: TemplePart; info: any }[] };
    // biome-ignore lint/suspicious/noExplicitAny: each part has its own
    templeInfo: { id: TemplePart; info: any };
    /** The player has entered (1) or left (0) the temple square. */
    templeInGame: { inGame: number };
    templeFirework: { type: number; index: number };
    templeTask: { index: number; taskInfo: TempleTask; rewards?: RewardInfo };
    templeArena: ArenaInfo;
  }
}
