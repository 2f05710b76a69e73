export const sounds = ['effect_hit_1_mp3', 'effect_hit_crit_1_mp3'];
