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

/** The people of the world stand on it from the start, those who have come further higher up. `first` says where, by their level. */
export function scoresOf(
  context: WorldContext,
  ladder: string,
  first = (level: number): number => FIRST + FOR_A_LEVEL * level,
): Scores {
  const { server, worldId } = context;
  const known = (): Record<string, number> => server.worlds.get(worldId)!.scores?.[ladder] ?? {};
  const world = server.worlds.get(worldId)!;
  const start = Object.fromEntries(peopleOf(server, world).map(({ id, level }) => [id, first(level)]));
  const of = (id: string): number => known()[id] ?? start[id] ?? first(0);
  const standings = (): Standing[] =>
    Object.entries({ ...start, ...known() })
      .map(([id, score]) => ({ id, score }))
      .sort((a, b) => b.score - a.score);
  return {
    of,
    add(id, change) {
      const score = Math.max(0, of(id) + change);
      const { world } = context;
      world.scores ??= {};
      world.scores[ladder] = { ...known(), [id]: score };
      return score;
    },
    standings,
    rankOf: (id) => standings().findIndex((one) => one.id === id) + 1,
    rivals(id, count) {
      const own = of(id);
      const near = standings().filter((one) => one.id !== id);
      return near.sort((a, b) => Math.abs(a.score - own) - Math.abs(b.score - own)).slice(0, count);
    },
    end() {
      if (known()) delete context.world.scores?.[ladder];
    },
  };
}
