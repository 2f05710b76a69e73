/**
 * Gives the Chinese wording of a text by its numeric id.
 */
export const texts: Record<number, string> = {
  30036137: '灵阵',
};
