import { font } from '../battle/fonts';

/** Bitmap fonts for gained and lost power. */
export const fonts = {
  font_num_zhanliUp_fnt: font('', 34, ['#f2ffdc', '#58b84a'], '#1f4f23'),
  font_num_zhanliDown_fnt: font('', 34, ['#ffe6dc', '#d2503c'], '#54140f'),
};
