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
  /** The newest fight for which there is a revenge. */
  newest: number;
  /** Whom he can challenge now: players, and robots by their number. */
  offered: string[];
  /** In seconds: no others can be paid for before. */
  refreshtime: number;
  /** Opponent → until when he does not fight this player again, in ms. */
  resting: Record<string, number>;
  /** When somebody whom nobody plays came to fight him last. */
  visited: number;
  /** How often he has fought on a day. */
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

/** All worlds fight for the same places in the arena that is theirs together. */
export const worldsOf = ({ server, worldId }: WorldContext, arena: Arena): number[] =>
  arena === ownArena
    ? [worldId]
    : server.worlds
        .values()
        .map(({ id }) => id)
        .sort((a, b) => a - b);

export const ladderOf = (context: WorldContext, arena: Arena): Scores =>
  scoresOf(context, arena.name, undefined, worldsOf(context, arena));

export const isOpenTo = ({ player }: Context, { system }: Arena): boolean => player.unlock.unlocked.includes(system);

export function countFight({ player, now }: Context, { name }: Arena): void {
  const { fought } = player.arenas[name]!;
  const day = dayOf(now);
  player.arenas[name]!.fought = { day, count: fought.day === day ? fought.count + 1 : 1 };
}

/** In the arena of his own world. */
export function fightsToday({ player, now }: Context): number {
  const { day, count } = player.arenas.arena!.fought;
  return day === dayOf(now) ? count : 0;
}
