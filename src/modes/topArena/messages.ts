import type { FightRecord } from '../../battle/record/types';
import type { PlayerDetail } from '../../role/others/detail';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { RankEntry } from '../../ui/ranks/rows';
import type { Stack } from '../../ui/rows';
import type { ChallengeInfo, LadderLog } from '../base/ladder';
import type { TilePlayer } from '../base/PlayerTile';

/** Phase of the season, controlled by the server. */
export enum Stage {
  /** No season. */
  Closed = 0,
  Audition = 1,
  /** A round was drawn; players can prepare. */
  Preparation = 2,
  Guessing = 3,
  /** Before a fight, and during it. */
  Waiting = 4,
  Fighting = 5,
  /** Champions' day. */
  Show = 6,
}

export interface SeasonInfo {
  stage: Stage;
  /** Round of the tournament, starting with 0. */
  round: number;
  /** Number of finished fights in each room. */
  step: number;
  matchId: number;
  season: number;
  startTime: number;
  endTime: number;
}

/** The player's data of the season. */
export interface SeasonPlayer {
  /** Last round that he reached; −1 if he did not qualify. */
  round: number;
  /** 1: owns the season pass. */
  pass?: number;
  /** Day of the pass → claimed rewards as a bit mask: 1 free, 2 paid. */
  passRecord?: Record<number, number>;
  /** Time from which his strength is fixed; 0 if it is not. */
  lockTime?: number;
}

/** A participant. For robots the server sends only their number. */
export type Entrant = TilePlayer;

/** A fight of the audition. 1: the ladder has changed, and there was none. */
export type AuditionFight =
  | {
      result: 0;
      challengeInfo: ChallengeInfo;
      enemyid: string;
      fightResult: FightRecord;
      rank: number;
      rankChange: number;
      rewards: Stack[];
    }
  | { result: 1; challengeInfo: ChallengeInfo };

/** A room with eight participants and one winner. */
export interface RoomInfo {
  /** Starts with 0. */
  roomId: number;
  step: number;
  /** Position 0 to 7 → participant. Positions can be empty. */
  playerMap: Record<number, Entrant>;
  /** Player id → fights won in this room. */
  winCount: Record<string, number>;
  /** Ten times the position of the first player plus that of the second → record of their fight. */
  playBacks: Record<number, string>;
}

export interface MatchInfo {
  round: number;
  roomInfo: RoomInfo;
}

/** Bets in a room. */
export interface GuessInfo {
  /** Player id → total bets on him. */
  roomGuess: Record<string, number>;
  /** Player → stake of the current user. */
  playerGuess?: Record<string, number>;
}

export interface GuessLog {
  cost: number;
  /** Arena coins. */
  reward: number;
  isWin: boolean;
  baseInfo: Entrant;
}

export enum Ranking {
  /** Highest total bets. */
  Hot = 1,
  /** Most won tournament fights. */
  Battle = 2,
  /** Highest winnings from bets. */
  Bet = 3,
}

export interface SeasonRanking {
  type: Ranking;
  /** 0 for players without a rank. */
  rank: number;
  value: number;
  rankList: (RankEntry & { value: number })[];
}

export interface Champions {
  /** The best player of each ranking, by its number. */
  showMap: Record<number, Entrant & { stage?: number }>;
  /** 1: the player has honoured the champions. */
  worship: number;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    topArenaChallenges(fields: object): { challengeInfo?: ChallengeInfo };
    /** Buys new opponents. */
    topArenaRefresh(fields: object): { challengeInfo?: ChallengeInfo };
    topArenaSweep(fields: { count: number }): { rewardInfo: RewardInfo };
    topArenaLog(fields: object): { loglist: LadderLog[] };
    /** `index` is the challenged rank, `enemyid` its holder when the player saw it. */
    topArenaFight(fields: { type: number; enemyid: string; index: number }): AuditionFight;
    topArenaReplay(fields: { recordId: string }): { result: 0; fightResult: FightRecord } | { result: 1 };
    /** The player's room in this round, or another one if he has none. */
    topArenaMatch(fields: object): MatchInfo;
    /** With `roomId` -1, the server chooses the room. */
    topArenaRoom(fields: { round: number; roomId: number }): { roomInfo: RoomInfo };
    topArenaRoomGuess(fields: { round: number; roomId: number }): {
      guessInfo: GuessInfo;
      winner?: string;
      /** Undefined: unchanged. */
      playerMap?: Record<number, Entrant>;
    };
    topArenaGuess(fields: { roomId: number; playerId: string; count: number }): {
      result: number;
      guessInfo?: GuessInfo;
    };
    /** Undefined during the round, and if the player has no bets in it. */
    topArenaGuessLog(fields: { round: number }): { logs?: GuessLog[] };
    topArenaRank(fields: { type: Ranking }): SeasonRanking;
    topArenaChampions(fields: object): Champions;
    topArenaWorship(fields: object): { result: number; worship?: number };
    topArenaDetail(fields: { playerId: string; serverId: number }): PlayerDetail;
    topArenaLock(fields: object): { lockTime: number };
    /** Claims all available rewards of the pass. */
    topArenaPass(fields: object): { rewardInfo: RewardInfo; passRecord: Record<number, number> };
  }
  interface Pushes {
    topArena: { info: SeasonInfo; playerInfo: SeasonPlayer };
    topArenaRank: { rank: number };
    topArenaChallenges: { challengeInfo?: ChallengeInfo };
    topArenaLog: { loginfo: LadderLog };
  }
}
