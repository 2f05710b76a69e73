import type { Hero, ValhallaTables } from '../heroes/rules';
import { elementOf, qualityOf } from '../heroes/rules';
import type { BoardTables, Task, TaskRow } from './rules';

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

/** Whether those who go are what an errand asks for. */
export function suits(
  tables: ValhallaTables,
  { conditions: { type = [], quality = 0, level = 0 } }: Pick<TaskRow, 'conditions'>,
  heroes: readonly Pick<Hero, 'id' | 'level'>[],
): boolean {
  return (
    type.every((element) => !element || heroes.some(({ id }) => elementOf(tables, id) === element)) &&
    (!quality || heroes.some(({ id }) => qualityOf(tables, id) >= quality)) &&
    (!level || heroes.some((hero) => hero.level >= level))
  );
}

export const chanceOf = (
  tables: BoardTables & ValhallaTables,
  { baseSuccess }: Pick<TaskRow, 'baseSuccess'>,
  heroes: readonly Pick<Hero, 'id' | 'level'>[],
): number => heroes.reduce((sum, { id, level }) => sum + helpOf(tables, id, level), baseSuccess);
