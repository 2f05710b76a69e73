import type { Tables } from '../../../core/config/rows';
import { Attr } from '../constants';
import { formationBonuses, heroValue, levelWith } from '../heroes';
import type { FormationSkills, LineupHero } from '../messages';

// Rules of line-ups, also for the local server.

/** Number of line-ups, and the maximum number of heroes in each. */
export const [LINEUPS, PLACES] = [3, 10];

const groupOf = ({ DoubleTowerHeroConfig }: Tables, id: number): number => DoubleTowerHeroConfig?.[id]?.group ?? id;

/** The hero in a line-up that excludes another one, because both are versions of the same character. Undefined if there is none. */
export const rivalIn = (tables: Tables, heroes: readonly number[], id: number): number | undefined =>
  heroes.find((other) => groupOf(tables, other) === groupOf(tables, id));

/** Whether a line-up is valid: all heroes are different and can be used in this mode. */
export const isLineup = (tables: Tables, heroes: readonly number[]): boolean =>
  heroes.length > 0 &&
  heroes.length <= PLACES &&
  heroes.every((id) => tables.DoubleTowerHeroConfig?.[id]) &&
  new Set(heroes.map((id) => groupOf(tables, id))).size === heroes.length;

/** Replaces a hero with another one, or adds him at the end. */
export function exchanged(heroes: readonly number[], incoming: number, outgoing?: number): number[] {
  const isThere = outgoing !== undefined && heroes.includes(outgoing);
  return isThere ? heroes.map((id) => (id === outgoing ? incoming : id)) : [...heroes, incoming];
}

export function swapped(heroes: readonly number[], one: number, other: number): number[] {
  if (!heroes.includes(one) || !heroes.includes(other)) return [...heroes];
  return heroes.map((id) => (id === one ? other : id === other ? one : id));
}

/** Fills the empty places of a line-up with the first suitable heroes. */
export function filled(tables: Tables, heroes: readonly number[], more: readonly number[]): number[] {
  const full = [...heroes];
  for (const id of more)
    if (full.length < PLACES && tables.DoubleTowerHeroConfig?.[id] && rivalIn(tables, full, id) === undefined)
      full.push(id);
  return full;
}

// ---- strength

/** Type of board skills that have no effect in the double tower. */
const ELSEWHERE = 1;

/** Ids in `ValhallaFormationDTBuffConfig` of the buffs from the boards' skills. */
export const formationBuffs = ({ ValhallaFormationSkillConfig }: Tables, skills: FormationSkills = {}): number[] =>
  Object.entries(skills).flatMap(([group, step]) => {
    const row = ValhallaFormationSkillConfig?.[group]?.[step];
    return row && row.type !== ELSEWHERE ? row.skillId : [];
  });

/** HP that the heroes of a line-up add to their chariot. */
export function lineupHp(tables: Tables, heroes: readonly LineupHero[], skills?: FormationSkills): number {
  const bonuses = formationBonuses(tables, formationBuffs(tables, skills));
  return heroes.reduce(
    (sum, { id, level }) => sum + heroValue(tables, Attr.MaxHp, id, levelWith(tables, id, level, bonuses), 1, bonuses),
    0,
  );
}
