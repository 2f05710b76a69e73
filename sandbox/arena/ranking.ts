import type { Arena } from '../../src/modes/arena/arenas';
import type { ArenaRanking } from '../../src/modes/arena/messages';
import type { Fighter } from '../../src/ui/people/SettlementPlayerIcon';
import type { Context, WorldContext } from '../core/Context';
import { entryOf, payPlaces } from '../ladders';
import { ladderOf } from './state';

const [SHOWN, BEST] = [20, 3];

export function rankingOf(context: Context, arena: Arena): ArenaRanking {
  const standings = ladderOf(context, arena).standings();
  const ranklist = standings.slice(0, SHOWN).flatMap(({ id, score }) => entryOf(context, id, { score }) ?? []);
  return {
    rank: standings.findIndex(({ id }) => id === context.player.id) + 1,
    ranklist,
    toplist: ranklist.slice(0, BEST) as Fighter[],
  };
}

/** Sends the rewards for ranks, every day and every Monday. */
export function payArena(context: WorldContext, arena: Arena, called: string): void {
  const { [arena.tables.day]: day, [arena.tables.week]: week } = context.tables;
  let places: Map<string, number> | undefined;
  const rankOf = (id: string): number | undefined => {
    places ??= new Map(
      ladderOf(context, arena)
        .standings()
        .map((one, i) => [one.id, i + 1]),
    );
    return places.get(id);
  };
  payPlaces(context, { ladder: arena.name, called, day, week, rankOf });
}
