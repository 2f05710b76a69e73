import type { Battle } from '../step';
import type { DoubleTowerBaseEntity } from '../units/DoubleTowerBaseEntity';
import type { DoubleTowerHeroEntity } from '../units/DoubleTowerHeroEntity';

/** Returns the hero with an entity id. */
export const heroOf = (battle: Battle, id: unknown): DoubleTowerHeroEntity | undefined =>
  ([1, 2] as const).flatMap((camp) => battle.entities.GetCampHeroes(camp)).find((hero) => hero.Id === id);

/** Returns the entities that still exist. */
export const living = (battle: Battle, ids: readonly number[]): DoubleTowerBaseEntity[] =>
  ids.flatMap((id) => {
    const entity = battle.entities.GetEntityById(id);
    return entity && !entity.IsDie ? [entity] : [];
  });

/** Adds the trigger's first argument to the targets if it is a list of ids. */
export const withListed = (targets: readonly number[], listed: unknown): number[] =>
  Array.isArray(listed) ? [...new Set([...targets, ...(listed as number[])])] : [...targets];

/** Selects different random entries. */
export function draw<Value>(battle: Battle, values: readonly Value[], count: number): Value[] {
  const left = [...values];
  const drawn: Value[] = [];
  while (drawn.length < count && left.length) drawn.push(...left.splice(battle.data.Random(0, left.length), 1));
  return drawn;
}
