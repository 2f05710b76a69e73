/**
 * An empty table, since this folder adds no texts.
 */
export const texts = {};
