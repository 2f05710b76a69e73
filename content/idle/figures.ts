/** Missiles and hit effects of the small fights on maps. */
export const figures = [
  'sp_skill_hit_blade_1',
  'sp_skill_hit_crit_1',
  'sp_skill_hit_ground_1',
  'sp_skill_hit_arrow_1',
  'sp_skill_hit_jade_1',
  'sp_skill_fly_arrow',
  'sp_skill_fly_leaf',
];
