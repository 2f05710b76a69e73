/** What the home ground shows besides the things behind the bar: more entries, and the effects of those who come and walk. */
export const next = [
  'entry_chat_png',
  ...['sp_bone_action_nv', 'sp_ui_ruchang_2', 'sp_skill_yanwu_a', 'sp_skill_yanwu_1', 'sp_show_smoke'].map(
    (figure) => `${figure}_skel`,
  ),
];
