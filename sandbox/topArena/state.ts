import { System } from '../../src/core/ids';
import type { LadderLog } from '../../src/modes/base/ladder';
import { type GuessLog, type SeasonPlayer, Stage } from '../../src/modes/topArena/messages';
import { courseOf, type Moment } from '../../src/modes/topArena/rounds';
import type { MatchRow } from '../../src/modes/topArena/tables';
import type { PlayerDetail } from '../../src/role/others/detail';
import type { Context, WorldContext } from '../core/Context';
import type { Side } from '../fights/contenders';

/** Eight participants of a round with their results. */
export interface Room {
  /** Participant ids; "" for an empty place. */
  players: string[];
  wins: number[];
  step: number;
  /** The finished fights, by the key of their positions. */
  fights: number[];
  /** How likely each participant was to win when the bets began. */
  chances?: number[];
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
  /** Index of the last processed moment. */
  moment: number;
  /** Rooms by round. */
  rooms: Room[][];
  /** Stakes of players. */
  bets: Bet[];
  /** Time of the next bot attack on a player's rank in the audition. */
  nextVisit: number;
}

/** A player's data of the season. */
export interface Own {
  matchId: number;
  logs: LadderLog[];
  pass: number;
  passRecord: NonNullable<SeasonPlayer['passRecord']>;
  /** Fixed strength and appearance, and the time from which they apply. */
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

/** The current season, read-only. Use `context.world` to change it. */
export const seasonOf = ({ server, worldId }: WorldContext): Season | undefined => server.worlds.get(worldId)!.topArena;

export const matchOf = (context: WorldContext): MatchRow | undefined =>
  context.tables.TopArenaOpenConfig?.[seasonOf(context)?.matchId ?? 0];

export function courseNow(context: WorldContext): Moment[] {
  const match = matchOf(context);
  return match ? courseOf(match, context.tables.TopArenaBaseConfig!) : [];
}

/** Delay in ms after which a moment counts as missed. Its fights normally take about a minute. */
const LATE = 120_000;

/** Whether the season is behind, because no participant was online. */
export function isBehind(context: WorldContext): boolean {
  const next = courseNow(context)[(seasonOf(context)?.moment ?? 0) + 1];
  return !!next && next.at + LATE <= context.now;
}

/** The current moment of the season; undefined before the first one. */
export const momentNow = (context: WorldContext): Moment | undefined =>
  courseNow(context)[seasonOf(context)?.moment ?? -1];

/** Last round that a participant reached; −1 for none. */
export const roundOf = (context: WorldContext, id: string): number =>
  (seasonOf(context)?.rooms ?? []).findLastIndex((rooms) => rooms.some(({ players }) => players.includes(id)));

export const roomOf = (context: WorldContext, round: number, id: string): number =>
  (seasonOf(context)?.rooms[round] ?? []).findIndex(({ players }) => players.includes(id));

export const isIn = ({ player }: Pick<Context, 'player'>): boolean => player.unlock.unlocked.includes(System.TopArena);

/** Whether the player takes part in the current season. Otherwise its offers are useless for him. */
export const isSeasonOn = (context: Context): boolean =>
  isIn(context) && !isBehind(context) && (momentNow(context)?.stage ?? Stage.Closed) !== Stage.Closed;

/** Number of tournament fights won by a participant this season. */
export const winsOf = (context: WorldContext, id: string): number =>
  (seasonOf(context)?.rooms ?? []).flat().reduce((sum, { players, wins }) => sum + (wins[players.indexOf(id)] ?? 0), 0);
