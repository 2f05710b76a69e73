export const sounds = [
  'bgm_battle_mp3',
  'bgm_arena_mp3',
  'bgm_topCombat_mp3',
  'effect_dt_victory',
  'effect_dt_defeat',
  'effect_fire_hit_mp3',
  'blood_come_mp3',
];
