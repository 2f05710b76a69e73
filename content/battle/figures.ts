import { chapterFigures } from './chapters';
import { effectFiles } from './skills';

/** The figures and effects of fights. */
export const figures = [
  ...chapterFigures,
  ...effectFiles,
  'sp_skill_buff_burn',
  'sp_skill_buff_stun',
  'sp_skill_buff_poison',
  'sp_skill_buff_freeze',
  'sp_skill_hit_ice',
  'sp_skill_eye',
];
