import { System } from '../../src/core/ids';
import type { LadderLog } from '../../src/modes/base/ladder';
import { type GuessLog, type SeasonPlayer, Stage } from '../../src/modes/topArena/messages';
import { courseOf, type Moment } from '../../src/modes/topArena/rounds';
import type { MatchRow } from '../../src/modes/topArena/tables';
import type { PlayerDetail } from '../../src/role/others/detail';
import type { Context, WorldContext } from '../core/Context';
import type { Side } from '../fights/contenders';

/** Eight places of a round, and what has become of those who stand there. */
export interface Room {
  /** Empty for a place that nobody has won. */
  players: string[];
  wins: number[];
  step: number;
  /** The fights that were fought, by the key of their places. */
  fights: number[];
}

export interface Bet {
  round: number;
  room: number;
  by: string;
  on: string;
  count: number;
}

export interface Season {
  matchId: number;
  /** The last moment of its course that has come. */
  moment: number;
  /** By round. */
  rooms: Room[][];
  /** Stakes of players. */
  bets: Bet[];
  /** When somebody tries for a player's place in the audition. */
  nextVisit: number;
}

/** What a player has of the season. */
export interface Own {
  matchId: number;
  logs: LadderLog[];
  pass: number;
  passRecord: NonNullable<SeasonPlayer['passRecord']>;
  /** How he fights from some moment on, and what others see of him. */
  lock?: { time: number; side: Side; detail: PlayerDetail };
  worship: number;
  /** By round. */
  guesses: Record<number, GuessLog[]>;
}

declare module '../core/records' {
  interface World {
    topArena?: Season;
  }
  interface Player {
    topArena: Own;
  }
}

export const newOwn = (matchId = 0): Own => ({
  matchId,
  logs: [],
  pass: 0,
  passRecord: {},
  worship: 0,
  guesses: {},
});

/** To look at. Who changes it takes it from `context.world`. */
export const seasonOf = ({ server, worldId }: WorldContext): Season | undefined => server.worlds.get(worldId)!.topArena;

export const matchOf = (context: WorldContext): MatchRow | undefined =>
  context.tables.TopArenaOpenConfig?.[seasonOf(context)?.matchId ?? 0];

export function courseNow(context: WorldContext): Moment[] {
  const match = matchOf(context);
  return match ? courseOf(match, context.tables.TopArenaBaseConfig!) : [];
}

/** What the season has come to; nothing before the first one. */
export const momentNow = (context: WorldContext): Moment | undefined =>
  courseNow(context)[seasonOf(context)?.moment ?? -1];

/** The last round in which somebody stands; -1 for none. */
export const roundOf = (context: WorldContext, id: string): number =>
  (seasonOf(context)?.rooms ?? []).findLastIndex((rooms) => rooms.some(({ players }) => players.includes(id)));

export const roomOf = (context: WorldContext, round: number, id: string): number =>
  (seasonOf(context)?.rooms[round] ?? []).findIndex(({ players }) => players.includes(id));

export const isIn = ({ player }: Pick<Context, 'player'>): boolean => player.unlock.unlocked.includes(System.TopArena);

/** Whether the player takes part in a season that runs. What is sold for it is of no use otherwise. */
export const isSeasonOn = (context: Context): boolean =>
  isIn(context) && (momentNow(context)?.stage ?? Stage.Closed) !== Stage.Closed;

/** The fights of the race that somebody has won in this season. */
export const winsOf = (context: WorldContext, id: string): number =>
  (seasonOf(context)?.rooms ?? []).flat().reduce((sum, { players, wins }) => sum + (wins[players.indexOf(id)] ?? 0), 0);
