import { worn } from './tables';

/** Figures that are used everywhere, and replacements for missing parts of an avatar. */
export const figures = [
  'sp_ui_dianji',
  'sp_ui_yunwuzhuanchang',
  'sp_bone_action',
  'sp_bone_action_nv',
  'sp_lian_3040',
  'sp_equip_30113_b',
  'sp_equip_hand_001',
  'sp_equip_shovel_001',
  'sp_wuqi_eff_304',
  ...worn,
];
