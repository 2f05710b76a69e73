/*
 * Keeps the line-ups of a player complete and valid. Automatic filling adds his best heroes to
 * free places and leaves chosen heroes in front, while setting and copying replace a line-up on
 * request. A copy is assembled first and then passes through `setLineup`, so both requests end in
 * the same checks before anything is stored.
 */
import { filled, isLineup, LINEUPS, PLACES, rivalIn } from '../../src/modes/doubleTower/lineup/rules';
import type { Context } from '../core/Context';
import { Refusal } from '../core/Feature';
import { ids, whole } from '../core/fields';
import { checkOpen, heroLevels, isOpen } from './state';

/** The player's heroes, best first. */
function bestHeroes(context: Context): number[] {
  const { DoubleTowerHeroConfig } = context.tables;
  const quality = (id: number): number => DoubleTowerHeroConfig?.[id]?.quality ?? 0;
  // Quality decides first and level only breaks ties: quality 5 at level 1 comes before quality 4
  // at level 90. Heroes without a table row count as quality 0.
  return [...heroLevels(context)]
    .sort(([a, levelOfA], [b, levelOfB]) => quality(b) - quality(a) || levelOfB - levelOfA)
    .map(([id]) => id);
}

/** Fills free places in all line-ups. Returns whether anything changed. */
export function fillLineups(context: Context): boolean {
  if (!isOpen(context)) return false;
  const { lineups } = context.player.doubleTower;
  const best = bestHeroes(context);
  let hasChanged = false;
  for (let index = 1; index <= LINEUPS; index++) {
    const before = lineups[index] ?? [];
    if (before.length >= PLACES) continue;
    lineups[index] = filled(context.tables, before, best);
    // The result counts as changed only if a line-up grew. A player without suitable heroes keeps
    // his gaps and causes no message.
    hasChanged ||= lineups[index].length > before.length;
  }
  return hasChanged;
}

export const lineupIndex = (index: unknown): number => whole(index, 1, LINEUPS);

export function setLineup(context: Context, index: unknown, heroes: unknown): { index: number; heroes: number[] } {
  checkOpen(context);
  const wanted = ids(heroes, PLACES);
  const owned = heroLevels(context);
  // All heroes are checked before the line-up is stored, so a refused request leaves the old one
  // in place.
  if (!isLineup(context.tables, wanted) || wanted.some((id) => !owned.has(id)))
    throw new Refusal('阵容中有不能出战的英灵');
  const at = lineupIndex(index);
  context.player.doubleTower.lineups[at] = wanted;
  return { index: at, heroes: wanted };
}

/** Copies the heroes of another line-up, as far as the player owns them. His own heroes keep the other places. */
export function copyLineup(context: Context, index: unknown, heroes: unknown): { index: number; heroes: number[] } {
  checkOpen(context);
  const owned = heroLevels(context);
  const wanted = filled(
    context.tables,
    [],
    ids(heroes, PLACES).filter((id) => owned.has(id)),
  );
  if (!wanted.length) throw new Refusal('你还没有这套阵容里的英灵');
  const at = lineupIndex(index);
  const before = context.player.doubleTower.lineups[at] ?? [];
  // Own heroes for whom `rivalIn` finds a rival among the copied ones are left out, so the copied
  // heroes take precedence.
  const others = before.filter((id) => rivalIn(context.tables, wanted, id) === undefined);
  return setLineup(context, at, filled(context.tables, wanted, others));
}
