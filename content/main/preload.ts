/**
 * Resources that are loaded while the progress bar is shown: the home map with its animals and the treasure box, and the first figure of
 * the role selection. Small pictures are included in the first sheet.
 */
export const preload = [
  ...['coin', 'diamond', 'key', 'token', 'flag', 'chest_gold'].map((item) => `item_${item}_png`),
  ...['money_key', 'head_frame', 'main_icon_baoxiangguai_pt', 'main_btn_dj_3010', 'kungfu_name_1'].map(
    (name) => `${name}_png`,
  ),
  ...[1, 2, 3, 4].map((kind) => `ui_mg_bm_${kind}_png`),
  ...['scene_hall_png', 'map_meadow_small_png', 'map_meadow/pk_preview'],
  ...[0, 1, 2].flatMap((y) => [0, 1, 2].map((x) => `map_meadow/image/${x}_${y}`)),
  ...['fox', 'rabbit', 'boar', 'box', 'sp_ui_open_light', 'sp_ui_ruchang_1'].map((figure) => `${figure}_skel`),
  ...['bone_action', 'lian_3040', 'wuqi_eff_304', 'equip_30401', 'equip_30402', 'equip_30402_b'].map(
    (part) => `sp_${part}_skel`,
  ),
  ...['equip_30403', 'equip_30403_b', 'equip_30403_h', 'equip_30409'].map((part) => `sp_${part}_skel`),
];
