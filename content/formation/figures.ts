import { tables } from './tables';

/** The visual effects of the enchantments. */
export const figures = tables.FormationBaseConfig.formationEnchantType.map((attr) => `sp_ui_faxiang_fl_${attr}`);
