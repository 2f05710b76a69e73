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

/** Sends the rewards for ranks, every day and every Monday, to the players of all worlds that share the ranking. */
export function payArena(context: WorldContext, arena: Arena, called: string): void {
  const { server, worldId, now } = context;
  if (server.worlds.get(worldId)!.placesPaid?.[arena.name] === dayOf(now)) return;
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
  const worlds = worldsOf(context, arena);
  for (const id of worlds) payPlaces(context.in(id), { ladder: arena.name, called, day, week, rankOf });
  beginWeek(context, arena, worlds);
}

/** Moves all scores closer together on Mondays, so that new players can catch up. */
function beginWeek(context: WorldContext, arena: Arena, worlds: readonly number[]): void {
  const { server, now } = context;
  const week = weekOf(dayOf(now));
  const known = Math.max(...worlds.map((id) => server.worlds.get(id)!.arenaWeeks?.[arena.name] ?? 0));
  if (known === week) return;
  context.world.arenaWeeks = { ...context.world.arenaWeeks, [arena.name]: week };
  if (!known) return;
  for (const [id, score] of Object.entries(ladderOf(context, arena).ease(EASED))) {
    const player = server.players.get(id);
    // With this message, clients also ask for the new scores of the others.
    if (player) context.tell([player], arena.pushes.info, { score, loglist: player.arenas[arena.name]?.log ?? [] });
  }
}
