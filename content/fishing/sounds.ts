/**
 * Full names of the fishing sounds, where fish_dayu becomes fish_dayu_mp3.
 */
export const sounds = ['fish_paogan', 'fish_shougan', 'fish_xiaoyu', 'fish_dayu', 'fish_jinyulou'].map(
  (name) => `${name}_mp3`,
);
