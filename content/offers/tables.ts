/*
 * Passes on the tables of the chain offers unchanged.
 */
import { chainTables } from './chains';

export const tables = chainTables;
