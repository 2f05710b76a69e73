/*
 * Chooses whom a player can challenge and describes them for the client. `offer` draws people and
 * robots with a score close to his and stores only their ids, while `opponentsOf` looks up names
 * and scores anew for each reply. Both work on the player's stored state, and `opponentsOf` calls
 * `offer` itself when the stored list cannot be used.
 */
import type { Arena } from '../../src/modes/arena/arenas';
import type { Opponent, Opponents } from '../../src/modes/arena/messages';
import { anybody } from '../bots/people';
import type { Context } from '../core/Context';
import { entryOf } from '../ladders';
import { ladderOf } from './state';

/** Number of bots and robots offered, and number of candidates with a similar score for each. */
const [PEOPLE, ROBOTS] = [4, 1];
const [NEAR_PEOPLE, NEAR_ROBOTS] = [20, 4];

/**
 * Draws without repeats from a copy, and gives fewer than `count` if the list is too short.
 */
function some<One>({ random }: Context, from: readonly One[], count: number): One[] {
  const left = [...from];
  const chosen: One[] = [];
  while (chosen.length < count && left.length) chosen.push(...left.splice(Math.floor(random() * left.length), 1));
  return chosen;
}

/** Draws new opponents for the player. Skips those that cannot be challenged yet and, if there are enough others, the current ones. */
export function offer(context: Context, arena: Arena): void {
  const { player, now } = context;
  const state = player.arenas[arena.name]!;
  const ladder = ladderOf(context, arena);
  const own = ladder.of(player.id);
  // Has to come before `choose`, which takes any entry here as a rest that still lasts.
  state.resting = Object.fromEntries(Object.entries(state.resting).filter(([, until]) => until > now));
  const choose = (ids: readonly string[], count: number): string[] => {
    const ready = ids.filter((id) => !state.resting[id]);
    const others = ready.filter((id) => !state.offered.includes(id));
    // With 20 candidates, one resting and four others on offer now, 15 remain for 4 places. If
    // only 3 remained, the current ones would be allowed again.
    return some(context, others.length < count ? ready : others, count);
  };
  const people = ladder.rivals(player.id, NEAR_PEOPLE).map(({ id }) => id);
  const robots = Object.entries(context.tables[arena.tables.robots] ?? {})
    .map(([id, row]) => ({ id, far: Math.abs((row?.score ?? 0) - own) }))
    .sort((a, b) => a.far - b.far)
    .slice(0, NEAR_ROBOTS)
    .map(({ id }) => id);
  state.offered = [...choose(people, PEOPLE), ...choose(robots, ROBOTS)];
}

/** The player's current opponents with up-to-date data. */
export function opponentsOf(context: Context, arena: Arena): Opponents {
  const { server, player } = context;
  const { offered, resting, refreshtime } = player.arenas[arena.name]!;
  const robots = context.tables[arena.tables.robots] ?? {};
  const isThere = (id: string): boolean => Object.hasOwn(robots, id) || !!anybody(server, id);
  // One id that no longer exists is enough to draw the whole list again.
  if (!offered.length || !offered.every(isThere)) offer(context, arena);
  const ladder = ladderOf(context, arena);
  // Reads the state again, because `offer` may have replaced the array.
  const challengelist = player.arenas[arena.name]!.offered.map(
    (dbid): Opponent => ({
      ...(entryOf(context, dbid, { score: ladder.of(dbid) }) ?? { dbid }),
      ...(resting[dbid] && { nextChallengeTime: resting[dbid] }),
    }),
  );
  return { challengelist, refreshtime };
}
