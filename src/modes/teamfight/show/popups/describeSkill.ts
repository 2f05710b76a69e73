/*
 * Finds the hero window's class by name and borrows its description of skills; no skill, class or
 * text gives an empty string.
 */
import { classOf } from '../../../../ui/windows';

interface Describes {
  GetElfBattleSkillDesc(skill: number, level: number, star: number, color?: string): string;
}

/** Effect of a skill at each level. */
export const describeSkill = (skill: number | undefined, level: number, star: number, color?: string): string =>
  (skill && classOf<Describes>('TeamFightHeroInfoPanel')?.GetElfBattleSkillDesc(skill, level, star, color)) || '';
