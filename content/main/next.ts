const realmButtons = [1, 2, 3, 4].flatMap((way) => [0, 1].map((gender) => `main_btn_dj_30${way}${gender}`));

/**
 * Resources of the home map that are loaded after the progress bar is full: the first tutorial, the chat line, buttons that depend on the
 * player's character, and effects of figures. Small pictures are included in a sheet of their own.
 */
export const next = [
  ...['guide_hand', 'guide_hole', 'head_5', 'entry_chat', 'chat_txt_world', 'chat_txt_union', 'common_bm_new'].map(
    (name) => `${name}_png`,
  ),
  ...[...realmButtons, 'main_icon_baoxiangguai_pt2'].map((name) => `${name}_png`),
  ...['sp_bone_action_nv', 'sp_ui_ruchang_2', 'sp_skill_yanwu_a', 'sp_skill_yanwu_1', 'sp_show_smoke'].map(
    (figure) => `${figure}_skel`,
  ),
];
