import { peopleOf } from '../bots';
import type { WorldContext } from '../core/Context';

declare module '../core/records' {
  interface World {
    /** Ladder → player → score, for all who have fought there. */
    scores?: Record<string, Record<string, number>>;
  }
}

export interface Standing {
  id: string;
  score: number;
}

/** A ladder on which fights bring and cost points. */
export interface Scores {
  of(id: string): number;
  add(id: string, change: number): number;
  /** The best first. */
  standings(): readonly Standing[];
  /** Counted from 1; 0 for whoever has never fought there. */
  rankOf(id: string): number;
  /** So many others who stand about as high. */
  rivals(id: string, count: number): Standing[];
  /** Everybody begins anew. */
  end(): void;
}

const FIRST = 1000;
const FOR_A_LEVEL = 8;

/**
 * The people of the world stand on it from the start, those who have come further higher up. `first` says where, by their level.
 * Players of several worlds can share one; it is kept in the first of them.
 */
export function scoresOf(
  { server, worldId }: WorldContext,
  ladder: string,
  first = (level: number): number => FIRST + FOR_A_LEVEL * level,
  worlds: readonly number[] = [worldId],
): Scores {
  const home = server.worlds.get(worlds[0])!;
  const known = (): Record<string, number> => home.scores?.[ladder] ?? {};
  const change = (scores?: Record<string, number>): void => {
    server.worlds.lend(home.id);
    home.scores ??= {};
    if (scores) home.scores[ladder] = scores;
    else delete home.scores[ladder];
  };
  const people = worlds.flatMap((id) => peopleOf(server, server.worlds.get(id)!));
  const start = Object.fromEntries(people.map(({ id, level }) => [id, first(level)]));
  const of = (id: string): number => known()[id] ?? start[id] ?? first(0);
  const standings = (): Standing[] =>
    Object.entries({ ...start, ...known() })
      .map(([id, score]) => ({ id, score }))
      .sort((a, b) => b.score - a.score);
  return {
    of,
    add(id, gain) {
      const score = Math.max(0, of(id) + gain);
      change({ ...known(), [id]: score });
      return score;
    },
    standings,
    rankOf: (id) => standings().findIndex((one) => one.id === id) + 1,
    rivals(id, count) {
      const own = of(id);
      const near = standings().filter((one) => one.id !== id);
      return near.sort((a, b) => Math.abs(a.score - own) - Math.abs(b.score - own)).slice(0, count);
    },
    end: () => change(),
  };
}
