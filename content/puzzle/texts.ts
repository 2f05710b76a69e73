/**
 * Gives the wording of one text, looked up by its numeric id.
 */
export const texts: Record<number, string> = { 30033801: '拼图' };
