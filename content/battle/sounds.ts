/**
 * Lists the names of three sounds for use elsewhere.
 */
export const sounds = ['effect_dt_victory', 'effect_dt_defeat', 'effect_fire_hit_mp3'];
