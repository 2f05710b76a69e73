import type { Arena } from '../../src/modes/arena/arenas';
import { type Person, peopleOf } from '../bots/people';
import type { Context } from '../core/Context';
import { meet } from './fights';
import { isOpenTo, ladderOf, worldsOf } from './state';

const HOUR = 3_600_000;
/** Interval between attacks by bots, and delay of the first one after the arena opened. */
const [EVERY, FIRST] = [4 * HOUR, HOUR / 6];
/** Maximum number of attacks to make up for after an absence. */
const MOST = 3;
const NEAR = 6;

/** Picks an attacker: a bot of similar rank and progress. */
function visitorOf(context: Context, arena: Arena): Person | undefined {
  const { server, player, random } = context;
  const ladder = ladderOf(context, arena);
  const own = ladder.of(player.id);
  const far = ({ id }: Person): number => Math.abs(ladder.of(id) - own);
  const people = worldsOf(context, arena).flatMap((id) => peopleOf(server, server.worlds.get(id)!));
  const strong = people.filter(({ level }) => level >= player.level);
  const near = (strong.length ? strong : people).toSorted((a, b) => far(a) - far(b)).slice(0, NEAR);
  return near[Math.floor(random() * near.length)];
}

export function visitNow(context: Context, arena: Arena): void {
  const visitor = visitorOf(context, arena);
  if (visitor) meet(context.of(visitor.record), arena, context.player, arena.fights.challenge);
}

/** Runs the attacks that are due. */
export function visit(context: Context, arena: Arena): void {
  const { player, now } = context;
  const state = player.arenas[arena.name]!;
  if (!isOpenTo(context, arena)) return;
  if (!state.visited) state.visited = now - EVERY + FIRST;
  const due = Math.min(MOST, Math.floor((now - state.visited) / EVERY));
  if (due < 1) return;
  state.visited = now;
  for (let i = 0; i < due; i++) visitNow(context, arena);
}
