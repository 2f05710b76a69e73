/** Kung-fu types, chosen and not. */
export const pictures = [1, 2, 3, 4, 5, 6, 7, 8].flatMap((type) => [`ui_mg_bm_${type}`, `ui_mg_bm_${type}_s`]);
