import { chapterFigures } from './chapters';
import { effectFiles } from './skills';

/** Who is met in fights, and what fights show. */
export const figures = [
  ...chapterFigures,
  ...effectFiles,
  'sp_ui_zhandoushengli',
  'sp_ui_zhandoushibai',
  'sp_ui_tiaozhanwancheng',
  'sp_skill_yanwu_1',
  'sp_skill_yanwu_2_1',
  'sp_skill_yanwu_2_2',
  'sp_skill_yanwu_normal',
  'sp_skill_shenqi_yanwu',
  'sp_skill_shenqi_dilie',
  'sp_skill_buff_changshengjue_1411',
  'sp_skill_buff_fh',
  'sp_skill_buff_hf',
  'sp_skill_buff_burn',
  'sp_skill_buff_stun',
  'sp_skill_buff_poison',
  'sp_skill_buff_freeze',
  'sp_skill_buff_156202_b',
  'sp_skill_hit_ice',
  'sp_skill_eye',
  'sp_pet_85401',
  'sp_bloodvessel_1',
  'sp_yaoling_100',
];
