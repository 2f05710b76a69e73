/**
 * Lists the names of two sounds for the team fight.
 */
export const sounds = ['effect_tf_battleStart_mp3', 'effect_tf_setHero_mp3'];
