/** Pictures that end with the look of the season. */
export const pictures = ['crhd_rk_bg1_1', 'crhd_sgbh_bg1_1'];
