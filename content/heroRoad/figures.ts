/*
 * Lists each figure the roads use once; things without `res` drop out.
 */
import { roads } from './roads';

export const figures = [...new Set(roads.flatMap(({ things }) => things.flatMap(({ res }) => res ?? [])))];
