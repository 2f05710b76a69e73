import { type Hero, qualityOf, type ValhallaTables } from '../heroes/rules';
import type { BoardTables, Task } from './rules';

// Errands that heroes are sent on.

/** What a hero adds to the chance, in ten-thousandths. */
export function helpOf(tables: BoardTables & ValhallaTables, hero: number, level: number): number {
  const base = tables.ValhallaFormationBaseConfig;
  const byQuality = base?.taskQuality[qualityOf(tables, hero)];
  return byQuality === undefined ? 0 : byQuality + level * (base?.taskLevel ?? 0);
}

/** The best card of each kind: it stands for the kind when somebody is sent. */
export function errandHeroes(heroes: readonly Hero[]): Map<number, Hero> {
  const best = new Map<number, Hero>();
  for (const hero of heroes) if (hero.level > (best.get(hero.id)?.level ?? 0)) best.set(hero.id, hero);
  return best;
}

export const isBusy = (tasks: readonly Task[], hero: number): boolean =>
  tasks.some(({ members, claimed }) => !claimed && members.includes(hero));
