import { font } from '../../battle/fonts';

/** Numbers for magic damage, and for the allowed number of fighters. */
export const fonts = {
  font_autochess_magic_fnt: font('', 46, ['#ffffff', '#c9a4f2'], '#43245e'),
  font_num_autochess_b_fnt: font('／', 34, ['#ffffff', '#bfe0f2'], '#27475e'),
  font_num_autochess_g_fnt: font('／', 34, ['#f6ffdc', '#8fd46a'], '#1f4f23'),
};
