/**
 * Lists the name of a single figure for import elsewhere.
 */
export const figures = ['sp_ui_xinshoulibaolingshou'];
