import { SeededRandom } from '../../src/core/random/SeededRandom';
import { type Arena, ownArena } from '../../src/modes/arena/arenas';
import type { ArenaLog } from '../../src/modes/arena/messages';
import type { Context, WorldContext } from '../core/Context';
import { dayOf } from '../core/days';
import { type Scores, scoresOf } from '../ladders';

declare module '../core/records' {
  interface Player {
    arenas: { [name in Arena['name']]?: ArenaState };
  }
}

export interface ArenaState {
  log: ArenaLog[];
  /** The newest fight for which the player can take revenge. */
  newest: number;
  /** Current opponents: player ids and robot numbers. */
  offered: string[];
  /** Time in seconds before which no other opponents can be paid for. */
  refreshtime: number;
  /** Opponent id → time in ms until which he cannot be challenged again. */
  resting: Record<string, number>;
  /** Time of the last attack by a bot. */
  visited: number;
  /** Number of fights on a day. */
  fought: { day: number; count: number };
}

export const newState = (): ArenaState => ({
  log: [],
  newest: 0,
  offered: [],
  refreshtime: 0,
  resting: {},
  visited: 0,
  fought: { day: 0, count: 0 },
});

/** Worlds that share this arena's ranking. */
export const worldsOf = ({ server, worldId }: WorldContext, arena: Arena): number[] =>
  arena === ownArena
    ? [worldId]
    : server.worlds
        .values()
        .map(({ id }) => id)
        .sort((a, b) => a - b);

/** Initial score of a player. */
const FIRST = 1000;
/** Points of bots for a level, and the most that luck adds to them. In the cross-server arena luck decides more. */
const STRENGTH = { arena: { level: 8, luck: 60 }, crossArena: { level: 5, luck: 300 } };

/** First score of a bot. Luck differs between the arenas, so they do not rank the same bots in the same order. */
function firstScore({ name }: Arena, level: number, id?: string): number {
  const { level: forLevel, luck } = STRENGTH[name];
  if (!id) return FIRST;
  const chance = new SeededRandom(luck + Number(id.slice(0, 12)) * 1000 + Number(id.slice(12)));
  return FIRST + forLevel * level + chance.nextVal(0, luck);
}

export const ladderOf = (context: WorldContext, arena: Arena): Scores =>
  scoresOf(context, arena.name, (level, id) => firstScore(arena, level, id), worldsOf(context, arena));

export const isOpenTo = ({ player }: Context, { system }: Arena): boolean => player.unlock.unlocked.includes(system);

export function countFight({ player, now }: Context, { name }: Arena): void {
  const { fought } = player.arenas[name]!;
  const day = dayOf(now);
  player.arenas[name]!.fought = { day, count: fought.day === day ? fought.count + 1 : 1 };
}

/** Number of today's fights in the arena of the player's own world. */
export function fightsToday({ player, now }: Context): number {
  const { day, count } = player.arenas.arena!.fought;
  return day === dayOf(now) ? count : 0;
}
