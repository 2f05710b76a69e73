/**
 * Lists figure names; the two columns are keys of flyerRigs.
 */
export const figures = ['sp_yujianchengfeng_column_blue', 'sp_yujianchengfeng_column_red', 'sp_bf_last_stun'];
