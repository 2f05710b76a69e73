/** Creatures of the farther grounds, and the lights in which people come, go, fight and lose their senses. */
export const figures = [
  ...['deer', 'panda', 'wolf', 'tiger'],
  ...['sp_ui_ruchang_1', 'sp_ui_ruchang_2', 'sp_ui_chuchang_1', 'sp_ui_chuchang_2'],
  ...['sp_ui_jingjuegucheng_pkz', 'sp_bf_last_stun', 'sp_ui_shouhun_zbzt', 'sp_ui_guanggaoniao'],
];
