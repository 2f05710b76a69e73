import { type Hero, qualityOf, type ValhallaTables } from '../heroes/rules';
import type { BoardTables, Task } from './rules';

// Errands: tasks that heroes perform for rewards.

/** A hero's contribution to the probability of success, in 1/10000. */
export function helpOf(tables: BoardTables & ValhallaTables, hero: number, level: number): number {
  const base = tables.ValhallaFormationBaseConfig;
  const byQuality = base?.taskQuality?.[qualityOf(tables, hero)];
  return byQuality === undefined ? 0 : byQuality + level * (base?.taskLevel ?? 0);
}

/** The best card of each hero kind. It represents its kind on errands. */
export function errandHeroes(heroes: readonly Hero[]): Map<number, Hero> {
  const best = new Map<number, Hero>();
  for (const hero of heroes) if (hero.level > (best.get(hero.id)?.level ?? 0)) best.set(hero.id, hero);
  return best;
}

export const isBusy = (tasks: readonly Task[], hero: number): boolean =>
  tasks.some(({ members, claimed }) => !claimed && members.includes(hero));
