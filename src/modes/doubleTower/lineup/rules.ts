import type { Tables } from '../../../core/config/rows';
import { Attr } from '../constants';
import { formationBonuses, heroValue, levelWith } from '../heroes';
import type { FormationSkills, LineupHero } from '../messages';

// Line-ups of the double tower. Also used by the local server.

/** Number of line-ups, and the most heroes in one. */
export const [LINEUPS, PLACES] = [3, 10];

const groupOf = ({ DoubleTowerHeroConfig }: Tables, id: number): number => DoubleTowerHeroConfig?.[id]?.group ?? id;

/** The hero of a line-up who excludes another one, because both are the same person; undefined for none. */
export const rivalIn = (tables: Tables, heroes: readonly number[], id: number): number | undefined =>
  heroes.find((other) => groupOf(tables, other) === groupOf(tables, id));

/** Whether a line-up consists of different heroes who can fight here. */
export const isLineup = (tables: Tables, heroes: readonly number[]): boolean =>
  heroes.length > 0 &&
  heroes.length <= PLACES &&
  heroes.every((id) => tables.DoubleTowerHeroConfig?.[id]) &&
  new Set(heroes.map((id) => groupOf(tables, id))).size === heroes.length;

/** Puts a hero in the place of another one, or at the end. */
export function exchanged(heroes: readonly number[], incoming: number, outgoing?: number): number[] {
  const isThere = outgoing !== undefined && heroes.includes(outgoing);
  return isThere ? heroes.map((id) => (id === outgoing ? incoming : id)) : [...heroes, incoming];
}

export function swapped(heroes: readonly number[], one: number, other: number): number[] {
  if (!heroes.includes(one) || !heroes.includes(other)) return [...heroes];
  return heroes.map((id) => (id === one ? other : id === other ? one : id));
}

/** Fills the free places of a line-up with the first heroes that fit. */
export function filled(tables: Tables, heroes: readonly number[], more: readonly number[]): number[] {
  const full = [...heroes];
  for (const id of more)
    if (full.length < PLACES && tables.DoubleTowerHeroConfig?.[id] && rivalIn(tables, full, id) === undefined)
      full.push(id);
  return full;
}

// ---- strength

/** Type of board skills that act outside the double tower. */
const ELSEWHERE = 1;

/** The buffs that the skills of the boards give here: ids of `ValhallaFormationDTBuffConfig`. */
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
