/*
 * Derives the figure names from `blockRigs`, so additions follow.
 */
import { blockRigs } from './rigs';

export const figures = Object.keys(blockRigs);
