import type { FightRecord } from '../../battle/record/types';
import type { PlayerDetail } from '../../role/others/detail';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { RankEntry } from '../../ui/ranks/rows';
import type { Stack } from '../../ui/rows';
import type { ChallengeInfo, LadderLog } from '../base/ladder';
import type { TilePlayer } from '../base/PlayerTile';

/** What the season has come to. The server moves it on. */
export enum Stage {
  /** Between two seasons. */
  Closed = 0,
  Audition = 1,
  /** A round is drawn: players prepare themselves for its fights. */
  Preparation = 2,
  Guessing = 3,
  /** Before a fight of the round, and while one goes on. */
  Waiting = 4,
  Fighting = 5,
  /** The champions are celebrated. */
  Show = 6,
}

export interface SeasonInfo {
  stage: Stage;
  /** Of the race, from 0. */
  round: number;
  /** Fights that are over in each room of the round. */
  step: number;
  matchId: number;
  season: number;
  startTime: number;
  endTime: number;
}

/** What the season has become for the player. */
export interface SeasonPlayer {
  /** The last round that he has reached; -1 when he did not qualify. */
  round: number;
  /** 1: he has bought the pass of the season. */
  pass?: number;
  /** Day of the pass → what he has taken of it: 1 and 2, added. */
  passRecord?: Record<number, number>;
  /** Since when he fights with the strength that he had then; 0 while it is his own. */
  lockTime?: number;
}

/** Somebody of the arena. Of a robot the server only says the number. */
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

/** Eight who fight until one is left. */
export interface RoomInfo {
  /** From 0. */
  roomId: number;
  step: number;
  /** Place 0 to 7 → who stands there; some may be empty. */
  playerMap: Record<number, Entrant>;
  /** Player → fights that he has won here. */
  winCount: Record<string, number>;
  /** Ten times the place of one and that of the other → the record of their fight. */
  playBacks: Record<number, string>;
}

export interface MatchInfo {
  round: number;
  roomInfo: RoomInfo;
}

/** What has been staked in a room. */
export interface GuessInfo {
  /** Player → what everybody together has put on him. */
  roomGuess: Record<string, number>;
  /** Player → what the player himself has. */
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
  /** Most was staked on them. */
  Hot = 1,
  /** They have won most fights of the race. */
  Battle = 2,
  /** Their guesses have brought them most. */
  Bet = 3,
}

export interface SeasonRanking {
  type: Ranking;
  /** 0 for who is not on it. */
  rank: number;
  value: number;
  rankList: (RankEntry & { value: number })[];
}

export interface Champions {
  /** The first of each ranking, by its number. */
  showMap: Record<number, Entrant & { stage?: number }>;
  /** 1: the player has paid his respects. */
  worship: number;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    topArenaChallenges(fields: object): { challengeInfo: ChallengeInfo };
    /** Pays for other opponents. */
    topArenaRefresh(fields: object): { challengeInfo: ChallengeInfo };
    topArenaSweep(fields: { count: number }): { rewardInfo: RewardInfo };
    topArenaLog(fields: object): { loglist: LadderLog[] };
    /** `index` is the place that he wants, and `enemyid` who held it when he saw it. */
    topArenaFight(fields: { type: number; enemyid: string; index: number }): AuditionFight;
    topArenaReplay(fields: { recordId: string }): { result: 0; fightResult: FightRecord } | { result: 1 };
    /** The player's room of this round; that of others when he has none. */
    topArenaMatch(fields: object): MatchInfo;
    /** Room -1 leaves the choice to the server. */
    topArenaRoom(fields: { round: number; roomId: number }): { roomInfo: RoomInfo };
    topArenaRoomGuess(fields: { round: number; roomId: number }): {
      guessInfo: GuessInfo;
      winner?: string;
      playerMap: Record<number, Entrant>;
    };
    topArenaGuess(fields: { roomId: number; playerId: string; count: number }): {
      result: number;
      guessInfo?: GuessInfo;
    };
    /** Nothing while the round runs, and for who has staked nothing in it. */
    topArenaGuessLog(fields: { round: number }): { logs?: GuessLog[] };
    topArenaRank(fields: { type: Ranking }): SeasonRanking;
    topArenaChampions(fields: object): Champions;
    topArenaWorship(fields: object): { result: number; worship?: number };
    topArenaDetail(fields: { playerId: string; serverId: number }): PlayerDetail;
    topArenaLock(fields: object): { lockTime: number };
    /** Takes all of the pass that is due. */
    topArenaPass(fields: object): { rewardInfo: RewardInfo; passRecord: Record<number, number> };
  }
  interface Pushes {
    topArena: { info: SeasonInfo; playerInfo: SeasonPlayer };
    topArenaRank: { rank: number };
    topArenaChallenges: { challengeInfo: ChallengeInfo };
    topArenaLog: { loginfo: LadderLog };
  }
}
