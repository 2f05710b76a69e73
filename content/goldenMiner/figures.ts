/*
 * Takes the figure names from minerRigs, so new rigs join by themselves.
 */
import { minerRigs } from './rigs';

export const figures = Object.keys(minerRigs);
