import type { Fighter } from '../../ui/people/SettlementPlayerIcon';
import type { Ranking } from '../../ui/ranks/RankBoard';
import type { RankEntry } from '../../ui/ranks/rows';

/** Somebody who can be challenged. Of a robot only its number in the tables is told. */
export interface Opponent extends Partial<RankEntry> {
  dbid: string;
  /** Before this time, in ms, he does not fight again. */
  nextChallengeTime?: number;
}

export interface Opponents {
  challengelist: Opponent[];
  /** Before this time, in seconds, no others can be paid for. */
  refreshtime: number;
}

export enum Revenge {
  Open = 0,
  Won = 1,
  /** There is none, since this was that of the other one. */
  Theirs = 2,
  Lost = 3,
}

/** A fight between the player and somebody else. */
export interface ArenaLog extends RankEntry {
  /** Where players of several servers meet. */
  serverName?: string;
  /** 0: there is no revenge for it. */
  uid: number;
  /** What it did to the player's score; below 0 he has lost. */
  score: number;
  /** In seconds. */
  logtime: number;
  revenge: Revenge;
}

export interface ArenaInfo {
  score: number;
  loglist: ArenaLog[];
}

export type ArenaRanking = Ranking<RankEntry> & { rank: number };

/** Why there was no fight. The answer brings the list as it is now. */
export enum ArenaRefusal {
  /** He is not among the opponents any more. */
  Gone = 1,
  /** He does not fight again yet. */
  Resting = 2,
  /** The revenge was taken already. */
  Settled = 3,
}

/** What the answer to a fight carries beside the fight. */
export interface ArenaReply {
  /** The opponent, or for a revenge the fight that it was for. */
  enemyid: string;
  score: number;
  scorechange: number;
  enemyscore: number;
  rank: number;
  rankList?: RankEntry[];
  topList?: Fighter[];
}

declare module '../../net/protocol/messages' {
  interface Requests {
    arenaOpponents(fields: object): Opponents;
    arenaRefresh(fields: object): Opponents;
    arenaRanking(fields: object): ArenaRanking;
    crossArenaOpponents(fields: object): Opponents;
    crossArenaRefresh(fields: object): Opponents;
    crossArenaRanking(fields: object): ArenaRanking;
  }
  interface Pushes {
    arenaInfo: ArenaInfo;
    arenaChange: Partial<ArenaInfo>;
    arenaLog: { loginfo: ArenaLog };
    /** What has changed of somebody whom the player sees in a list. */
    arenaPlayer: Opponent;
    crossArenaInfo: ArenaInfo;
    crossArenaChange: Partial<ArenaInfo>;
    crossArenaLog: { loginfo: ArenaLog };
    crossArenaPlayer: Opponent;
  }
}
