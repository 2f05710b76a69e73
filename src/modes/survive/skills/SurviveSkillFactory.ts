/*
 * Finds the class for a skill id, falling back to SurviveSkill.
 */
import { SurviveSkill } from './SurviveSkill';
import { skillClasses } from './skills';

export const SurviveSkillFactory = {
  getSurviveSkill: (id: number): typeof SurviveSkill => skillClasses[id] ?? SurviveSkill,
};
