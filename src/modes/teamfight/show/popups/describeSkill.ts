import { classOf } from '../../../../ui/windows';

interface Describes {
  GetElfBattleSkillDesc(skill: number, level: number, star: number, color?: string): string;
}

/** What a skill does at each level, as the book of elves tells it. */
export const describeSkill = (skill: number | undefined, level: number, star: number, color?: string): string =>
  (skill && classOf<Describes>('TeamFightHeroInfoPanel')?.GetElfBattleSkillDesc(skill, level, star, color)) || '';
