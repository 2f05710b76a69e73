/** The mould in autumn and the pot in winter. */
export const figures = ['sp_festival_mould_1', 'sp_festival_mould_2'];
