/** The light around rewards that wait to be taken, and the flash of a window that opens. */
export const figures = ['sp_ui_kelingqu', 'sp_ui_wuhun_txklg_normal', 'sp_ui_chuangkou'];
