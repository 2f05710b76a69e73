/** Resources of the home map that are loaded after the progress bar is full: more icons, portraits, and effects of figures. */
export const next = [
  'entry_chat_png',
  'head_1_png',
  'guide_hand_png',
  ...['sp_bone_action_nv', 'sp_ui_ruchang_2', 'sp_skill_yanwu_a', 'sp_skill_yanwu_1', 'sp_show_smoke'].map(
    (figure) => `${figure}_skel`,
  ),
];
