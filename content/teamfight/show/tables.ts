/*
 * Turns the effect rows into a table keyed by id.
 */
import { effectRows } from './effects';

export const tables = {
  TeamFightEffectConfig: Object.fromEntries(effectRows.map((row) => [row.id, row])),
};
