import { peopleOf } from '../bots/people';
import type { WorldContext } from '../core/Context';
import { DAY } from '../core/days';
import type { Server } from '../core/Server';

export interface Standing {
  id: string;
  score: number;
}

type Ladder = Record<string, number>;

/** A ranking by points, which change with each fight. */
export interface Scores {
  of(id: string): number;
  add(id: string, change: number): number;
  /** Sorted by score, best first. With equal scores, players stand before bots, and who has reached the score first before others. */
  standings(): readonly Standing[];
  /** Rank, starting with 1; 0 for players who never fought. */
  rankOf(id: string): number;
  /** Random players with a similar score. */
  rivals(id: string, count: number): Standing[];
  /** Resets the ranking. */
  end(): void;
  /** Moves each score towards its initial value, by this share of the difference. Returns the new scores. */
  ease(part: number): Readonly<Ladder>;
  /** Resets the ranking for a new season, in which these players keep half of their points. */
  halve(ids: readonly string[]): void;
}

const FIRST = 1000;
const FOR_A_LEVEL = 8;
/**
 * Rankings of events have the start time at the end of their name. After `EVENT_AGE` ms, only what is needed for players who have not
 * returned yet is kept.
 */
const [EVENT, EVENT_AGE] = [/-(\d{12,})$/, 60 * DAY];

/** Scores by player. Each ranking is a separate record, so that a new score writes little data. */
const storeOf = (server: Server) => server.stores.of<Ladder>('scores');

/** Reduces an old ranking to the scores that decide the ranks of players who get their reward at their next login. */
function reduce(server: Server, name: string, started: number): void {
  const store = storeOf(server);
  const scores = store.get(name)!;
  const waits = (id: string) =>
    Object.values(server.players.get(id)?.activities ?? {}).some(({ startTime }) => startTime === started);
  const lowest = Math.min(...Object.keys(scores).flatMap((id) => (waits(id) ? scores[id] : [])));
  store.lend(name);
  for (const [id, score] of Object.entries(scores)) if (score < lowest) delete scores[id];
  if (!Object.keys(scores).length) store.remove(name);
}

function begin(server: Server, name: string): Ladder {
  const store = storeOf(server);
  const started = Number(EVENT.exec(name)?.[1]);
  for (const other of store.ids()) {
    const start = Number(EVENT.exec(other)?.[1]);
    if (start < started - EVENT_AGE) reduce(server, other, start);
  }
  return store.add(name, {});
}

/**
 * Creates a ranking. Bots are on it from the start; `first` returns their score by level and id. Several worlds can share a ranking, which is
 * stored in the first of them.
 */
export function scoresOf(
  { server, worldId }: WorldContext,
  ladder: string,
  first: (level: number, id?: string) => number = (level) => FIRST + FOR_A_LEVEL * level,
  worlds: readonly number[] = [worldId],
): Scores {
  const name = `${worlds[0]}-${ladder}`;
  const store = storeOf(server);
  const people = worlds.flatMap((id) => peopleOf(server, server.worlds.get(id)!));
  const firstOf = (id: string): number => {
    const person = people.find((one) => one.id === id);
    return first(person?.level ?? 0, person?.id);
  };
  const of = (id: string): number => store.get(name)?.[id] ?? firstOf(id);
  const standings = (): Standing[] => {
    const bots: Ladder = Object.fromEntries(people.map(({ id, level }) => [id, first(level, id)]));
    const isBot = ({ id }: Standing): number => Number(id in bots);
    // Stored scores are in the order in which they were reached.
    return Object.entries({ ...bots, ...store.get(name) })
      .map(([id, score]) => ({ id, score }))
      .sort((a, b) => b.score - a.score || isBot(a) - isBot(b));
  };
  return {
    of,
    add(id, gain) {
      const score = Math.max(0, of(id) + gain);
      const scores = store.get(name) ?? begin(server, name);
      store.lend(name);
      if (scores[id] !== score) delete scores[id];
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
    ease(part) {
      const scores = store.get(name);
      if (!scores) return {};
      store.lend(name);
      // Two scores can become equal. Their order in the record then decides, so the scores are added again from best to worst.
      for (const [id, score] of Object.entries(scores).sort(([, a], [, b]) => b - a)) {
        delete scores[id];
        scores[id] = score - Math.round((score - firstOf(id)) * part);
      }
      return scores;
    },
    end: () => store.remove(name),
    halve(ids) {
      const kept = ids.map((id) => [id, Math.floor(of(id) / 2)] as const).filter(([, score]) => score);
      store.remove(name);
      store.add(name, Object.fromEntries(kept));
    },
  };
}

/** Removes a player from all rankings. */
export function leaveScores(server: Server, id: string): void {
  const store = storeOf(server);
  for (const name of store.ids()) {
    store.lend(name);
    delete store.get(name)![id];
  }
}
