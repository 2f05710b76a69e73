/** What moves in the festive scene. */
export const figures = ['sp_ui_login_1', 'sp_ui_login_2', 'sp_ui_login_3'];
