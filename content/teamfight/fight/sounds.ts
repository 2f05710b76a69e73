/**
 * Lists the one hit sound of the fight, which each hero row also names.
 */
export const sounds = ['effect_hit_1_mp3'];
