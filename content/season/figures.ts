import { landscapes } from './landscapes';

/** The bud of the garden; the number is the look of the season. */
export const figures = landscapes.map((_, i) => `sp_ui_huazhaoqingdian_${i + 1}`);
