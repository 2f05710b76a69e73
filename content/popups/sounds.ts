/** What the shared windows play. */
export const sounds = ['effect_getRewards_mp3'];
