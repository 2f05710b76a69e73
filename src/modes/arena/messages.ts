import type { Fighter } from '../../ui/people/SettlementPlayerIcon';
import type { Ranking } from '../../ui/ranks/RankBoard';
import type { RankEntry } from '../../ui/ranks/rows';

/** A possible opponent. For bots the server sends only their id in the tables. */
export interface Opponent extends Partial<RankEntry> {
  dbid: string;
  /** Time in ms before which he cannot be challenged again. */
  nextChallengeTime?: number;
}

export interface Opponents {
  challengelist: Opponent[];
  /** Time in seconds before which no new opponents can be bought. */
  refreshtime: number;
}

export enum Revenge {
  Open = 0,
  Won = 1,
  /** No revenge possible: this fight was the opponent's revenge. */
  Theirs = 2,
  Lost = 3,
}

/** A fight between the player and another one. */
export interface ArenaLog extends RankEntry {
  /** Only in the cross-server arena. */
  serverName?: string;
  /** 0: no revenge possible. */
  uid: number;
  /** Change of the player's score; negative after a defeat. */
  score: number;
  /** In seconds. */
  logtime: number;
  revenge: Revenge;
}

export interface ArenaInfo {
  score: number;
  loglist: ArenaLog[];
}

export type ArenaRanking = Ranking<RankEntry> & { rank: number; ranklist: RankEntry[] };

/** Reasons why a fight is refused. The reply contains the current list. */
export enum ArenaRefusal {
  /** No longer among the opponents. */
  Gone = 1,
  /** The opponent cannot be challenged again yet. */
  Resting = 2,
  /** Revenge was already taken. */
  Settled = 3,
}

declare module '../../battle/fight/courses' {
  /** After a revenge, `enemyid` is the id of the original fight. */
  interface FightReply {
    score?: number;
    scorechange?: number;
    enemyscore?: number;
    rankList?: RankEntry[];
    topList?: Fighter[];
    /** The current opponents, and after a refusal the past fights. */
    challengelist?: Opponent[];
    loglist?: ArenaLog[];
  }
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
    arenaLog: { loginfo?: ArenaLog };
    /** Update of an opponent that the player has in a list. */
    arenaPlayer: Opponent;
    crossArenaInfo: ArenaInfo;
    crossArenaChange: Partial<ArenaInfo>;
    crossArenaLog: { loginfo?: ArenaLog };
    crossArenaPlayer: Opponent;
  }
}
