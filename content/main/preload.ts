/** What the loading bar stands for: the home ground, its creatures and the box, and the first figure that a new player is offered. */
export const preload = [
  ...['scene_hall_png', 'map_meadow_small_png', 'map_meadow/pk_preview'],
  ...[0, 1, 2].flatMap((y) => [0, 1, 2].map((x) => `map_meadow/image/${x}_${y}`)),
  ...['fox', 'rabbit', 'boar', 'box', 'sp_ui_open_light', 'sp_ui_ruchang_1'].map((figure) => `${figure}_skel`),
  ...['bone_action', 'lian_3040', 'wuqi_eff_304', 'equip_30401', 'equip_30402', 'equip_30402_b'].map(
    (part) => `sp_${part}_skel`,
  ),
  ...['equip_30403', 'equip_30403_b', 'equip_30403_h', 'equip_30409'].map((part) => `sp_${part}_skel`),
];
