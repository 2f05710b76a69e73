import type { Arena } from '../../src/modes/arena/arenas';
import type { ArenaRanking } from '../../src/modes/arena/messages';
import type { Fighter } from '../../src/ui/people/SettlementPlayerIcon';
import type { Context, WorldContext } from '../core/Context';
import { dayOf } from '../core/days';
import { entryOf, payPlaces, weekOf } from '../ladders';
import { ladderOf, worldsOf } from './state';

declare module '../core/records' {
  interface World {
    /** Arena → week in which its scores were last moved closer together. */
    arenaWeeks?: { [name in Arena['name']]?: number };
  }
}

const [SHOWN, BEST] = [20, 3];
/** Part of the way back to the first score that each score moves every week. */
export const EASED = 0.1;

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
  beginWeek(context, arena);
}

/**
 * Moves all scores closer together on Mondays, so that new players can catch up. The last world that shares the ranking does this, after
 * all others have sent the rewards.
 */
function beginWeek(context: WorldContext, arena: Arena): void {
  const { server, worldId, now } = context;
  const today = dayOf(now);
  const worlds = worldsOf(context, arena);
  if (worlds.at(-1) !== worldId) return;
  const shared = worlds.map((id) => server.worlds.get(id)!);
  // The last world may be new.
  const known = Math.max(...shared.map(({ arenaWeeks }) => arenaWeeks?.[arena.name] ?? 0));
  if (known === weekOf(today) || !shared.every(({ placesPaid }) => placesPaid?.[arena.name] === today)) return;
  context.world.arenaWeeks = { ...context.world.arenaWeeks, [arena.name]: weekOf(today) };
  if (!known) return;
  for (const [id, score] of Object.entries(ladderOf(context, arena).ease(EASED))) {
    const player = server.players.get(id);
    // With this message, clients also ask for the new scores of the others.
    if (player) context.tell([player], arena.pushes.info, { score, loglist: player.arenas[arena.name]?.log ?? [] });
  }
}
