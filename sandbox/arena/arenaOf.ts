/*
 * Builds the feature for one arena from its `Arena` description, whose names for requests, fights,
 * pushes and tables select the handlers and data. The handlers pass the work on to the modules for
 * fights, opponents, ranking and visits, which share the player's state stored under the arena's
 * name. `prepare` has to run first for a player, because the other handlers read that state
 * without checking that it exists.
 */
import type { Arena } from '../../src/modes/arena/arenas';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { take } from '../items/counts';
import { avenge, challenge } from './fights';
import { offer, opponentsOf } from './opponents';
import { payArena, rankingOf } from './ranking';
import { isOpenTo, ladderOf, newState } from './state';
import { visit, visitNow } from './visits';

/** Minimum time in seconds between two paid changes of opponents. */
const PAUSE = 30;

/** Creates an arena: fights for a score, with rewards by rank. `called` is its name in mails. */
export function arenaOf(arena: Arena, called: string): Feature {
  const { requests, fights, pushes, tables } = arena;
  const changeOpponents = (context: Context) => {
    const { player, now } = context;
    const cost = context.tables[tables.base]?.arenaRefreshCost;
    const state = player.arenas[arena.name]!;
    // `refreshtime` is in seconds, `now` in ms: a change at second 1000 stores 1030, and the next
    // is refused until 1,030,000 ms. Checking before `take` means that a refusal costs nothing.
    if (!isOpenTo(context, arena) || !cost || state.refreshtime * 1000 > now) throw new Refusal('现在不能更换对手');
    take(context, [cost]);
    offer(context, arena);
    state.refreshtime = Math.floor(now / 1000) + PAUSE;
    return opponentsOf(context, arena);
  };
  return {
    prepare(player) {
      player.arenas ??= {};
      // Stored values come last and win, so the defaults only fill in fields that a stored record
      // lacks.
      player.arenas[arena.name] = { ...newState(), ...player.arenas[arena.name] };
    },
    entered(context) {
      const { player, push } = context;
      push(pushes.info, {
        score: ladderOf(context, arena).of(player.id),
        loglist: player.arenas[arena.name]!.log,
      });
    },
    tick: (context) => visit(context, arena),
    seasons: (context) => payArena(context, arena, called),
    fights: {
      [fights.challenge]: (context, fields) => challenge(context, arena, fields),
      [fights.revenge]: (context, fields) => avenge(context, arena, fields),
    },
    /** GM command: lets a bot attack the player now. */
    gm: { [`${arena.name}Visit`]: (context) => visitNow(context, arena) },
    requests: {
      [requests.opponents]: (context: Context) => opponentsOf(context, arena),
      [requests.refresh]: changeOpponents,
      [requests.ranking]: (context: Context) => rankingOf(context, arena),
    },
  };
}
