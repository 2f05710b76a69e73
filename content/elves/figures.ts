/*
 * Derives a figure name for each elf from its id, such as sp_yaoling_156101.
 */
import { kinds } from './kinds';

export const figures = kinds.map(({ id }) => `sp_yaoling_${id}`);
