/** The music of the home ground, one piece after the other. */
export const sounds = [1, 2, 3, 4, 5, 6].map((n) => `mapBgm00${n}_mp3`);
