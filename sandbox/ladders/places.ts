import { peopleOf } from '../bots/people';
import type { WorldContext } from '../core/Context';

declare module '../core/records' {
  interface World {
    /** Ladder → rank → id of the holder. */
    places?: Record<string, Record<number, string>>;
  }
}

/** A ladder in which the winner takes the rank of the loser. */
export interface Places {
  /** Rank, starting with 1; undefined without one. */
  rankOf(id: string): number | undefined;
  /** Holder of a rank; undefined if a robot still holds it. */
  holderOf(rank: number): string | undefined;
  /** The winner takes a rank, and its former holder gets the winner's old one. */
  take(id: string, rank: number): void;
  /** Resets the ladder. */
  end(): void;
}

/** Creates a ladder. Initially bots hold the first ranks, sorted by level; those below `level` have none. */
export function placesOf(context: WorldContext, ladder: string, level = 0): Places {
  const { server, worldId } = context;
  const look = () => server.worlds.get(worldId)!.places?.[ladder];
  if (!look()) {
    const { world } = context;
    const people = peopleOf(server, world).filter((person) => person.level >= level);
    people.sort((a, b) => b.level - a.level);
    world.places ??= {};
    world.places[ladder] = Object.fromEntries(people.map(({ id }, i) => [i + 1, id]));
  }
  const rankOf = (id: string): number | undefined => {
    const [rank] = Object.entries(look()!).find(([, holder]) => holder === id) ?? [];
    return rank === undefined ? undefined : Number(rank);
  };
  return {
    rankOf,
    holderOf: (rank) => look()![rank],
    take(id, rank) {
      const before = rankOf(id);
      const beaten = look()![rank];
      if (before !== undefined && before <= rank) return;
      const places = context.world.places![ladder];
      places[rank] = id;
      if (before === undefined) return;
      if (beaten) places[before] = beaten;
      else delete places[before];
    },
    end: () => void delete context.world.places?.[ladder],
  };
}

/** Removes a player from all ladders. Robots take over his ranks. */
export function leavePlaces({ world }: WorldContext, id: string): void {
  for (const places of Object.values(world.places ?? {}))
    for (const rank of Object.keys(places).map(Number)) if (places[rank] === id) delete places[rank];
}
