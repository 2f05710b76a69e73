import { tables } from './tables';

/** The light of each enchantment. */
export const figures = tables.FormationBaseConfig.formationEnchantType.map((attr) => `sp_ui_faxiang_fl_${attr}`);
