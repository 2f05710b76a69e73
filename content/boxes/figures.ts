/** The boxes by level, and the boxes with a chosen reward. */
export const figures = ['bx1', 'bx2', 'bx3', 'bx4', '101', '201', '301', '401'].map(
  (look) => `sp_ui_qiyunbaoxia_${look}`,
);
