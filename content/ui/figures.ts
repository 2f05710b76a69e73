/** The light around rewards that wait to be taken. */
export const figures = ['sp_ui_kelingqu', 'sp_ui_wuhun_txklg_normal'];
