/**
 * Builds sound asset names by wrapping short names in a shared prefix and an _mp3 suffix.
 */
export const sounds = [
  ...['shell', 'hideMove', 'hideSuccess', 'sharkAttack', 'sharkDie'].map((name) => `activity_game_${name}_mp3`),
  ...['activity33_gain', 'activity33_bung', 'hdmz_drop'].map((name) => `${name}_mp3`),
];
