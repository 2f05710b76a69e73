import { font } from '../../battle/fonts';

/** Damage that strength of spirit does, and how many may fight. */
export const fonts = {
  font_autochess_magic_fnt: font('', 46, ['#ffffff', '#c9a4f2'], '#43245e'),
  font_num_autochess_b_fnt: font('／', 34, ['#ffffff', '#bfe0f2'], '#27475e'),
  font_num_autochess_g_fnt: font('／', 34, ['#f6ffdc', '#8fd46a'], '#1f4f23'),
};
