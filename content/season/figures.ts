/** The bud of the garden; the number is the look of the season. */
export const figures = ['sp_ui_huazhaoqingdian_1'];
