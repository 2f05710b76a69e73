import { landscapes } from './landscapes';

/** The buds of the garden. The number is that of the season. */
export const figures = landscapes.map((_, i) => `sp_ui_huazhaoqingdian_${i + 1}`);
