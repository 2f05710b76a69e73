import { peopleOf } from '../bots';
import type { WorldContext } from '../core/Context';
import { DAY } from '../core/days';
import type { Server } from '../core/Server';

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
/** Ladders of events end with the time at which the event began. They are deleted when a later event begins so many ms afterwards. */
const [EVENT, EVENT_AGE] = [/-(\d{12,})$/, 60 * DAY];

type Ladder = Record<string, number>;

/** Player → score, for all who have fought there. Each ladder is a record, so that a new score is all that is written. */
const storeOf = (server: Server) => server.stores.of<Ladder>('scores');

function begin(server: Server, name: string): Ladder {
  const store = storeOf(server);
  const started = Number(EVENT.exec(name)?.[1]);
  for (const other of store.ids()) if (Number(EVENT.exec(other)?.[1]) < started - EVENT_AGE) store.remove(other);
  return store.add(name, {});
}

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
  const name = `${worlds[0]}-${ladder}`;
  const store = storeOf(server);
  const people = worlds.flatMap((id) => peopleOf(server, server.worlds.get(id)!));
  const of = (id: string): number => store.get(name)?.[id] ?? first(people.find((one) => one.id === id)?.level ?? 0);
  const standings = (): Standing[] =>
    Object.entries({ ...Object.fromEntries(people.map(({ id, level }) => [id, first(level)])), ...store.get(name) })
      .map(([id, score]) => ({ id, score }))
      .sort((a, b) => b.score - a.score);
  return {
    of,
    add(id, gain) {
      const score = Math.max(0, of(id) + gain);
      const scores = store.get(name) ?? begin(server, name);
      store.lend(name);
      scores[id] = score;
      return score;
    },
    standings,
    rankOf: (id) => standings().findIndex((one) => one.id === id) + 1,
    rivals(id, count) {
      const own = of(id);
      const near = standings().filter((one) => one.id !== id);
      return near.sort((a, b) => Math.abs(a.score - own) - Math.abs(b.score - own)).slice(0, count);
    },
    end: () => store.remove(name),
  };
}
