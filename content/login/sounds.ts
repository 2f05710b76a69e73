/**
 * Lists the names of the two pieces of background music.
 */
export const sounds = ['bgm_role_mp3', 'bgm_role_a_mp3'];
