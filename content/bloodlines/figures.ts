/*
 * Derives one figure name per bloodline from its id, such as sp_bloodvessel_28031.
 */
import { kinds } from './kinds';

export const figures = kinds.map(({ id }) => `sp_bloodvessel_${id}`);
