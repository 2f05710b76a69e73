/**
 * Names the footprint figures, which decorations refers to by the same zero-based numbers.
 */
export const figures = ['sp_footprint_0', 'sp_footprint_1', 'sp_footprint_2'];
