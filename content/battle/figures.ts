import { chapterFigures } from './chapters';

/** Who is met in fights, and what fights show. */
export const figures = [
  ...chapterFigures,
  'victory',
  'defeat',
  'sp_skill_hit_normal_1001',
  'sp_skill_hit_crit_1001',
  'sp_skill_yanwu_1',
  'sp_skill_fly_normal_1001',
  'sp_skill_buff_fh',
  'sp_skill_buff_burn',
  'sp_pet_1',
];
