export const sounds = [
  'effect_dash_1_2_mp3',
  'effect_hit_1_mp3',
  'effect_hit_crit_1_mp3',
  'effect_itme_drop_mp3',
  'effect_itemPickup_mp3',
];
