/**
 * Exports an empty table of texts keyed by number.
 */
export const texts: Record<number, string> = {};
