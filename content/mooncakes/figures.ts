/** What comes down on the dough in autumn, and what boils in winter. */
export const figures = ['sp_festival_mould_1', 'sp_festival_mould_2'];
