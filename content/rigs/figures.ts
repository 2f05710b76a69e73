/** Figures that every part of the game counts on. */
export const figures = [
  'sp_ui_dianji',
  'sp_ui_yunwuzhuanchang',
  'hero',
  'heroine',
  'fox',
  'rabbit',
  'boar',
  'tiger',
  'panda',
  'turtle',
  'qilin',
  'box',
];
