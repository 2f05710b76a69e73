/** Who walks on the home ground, the treasure box, and the lights of the main screen. */
export const figures = [
  ...['hero', 'heroine', 'fox', 'rabbit', 'boar', 'sp_monster_boss_1', 'box'],
  ...['sp_ui_shengji', 'sp_ui_zhuangbei'],
];
