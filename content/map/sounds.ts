/** The background music of the home map, played in order. */
export const sounds = [1, 2, 3, 4, 5, 6].map((n) => `mapBgm00${n}_mp3`);
