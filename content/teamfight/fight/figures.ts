/*
 * Hands the figure names of the looks on as `figures`.
 */
import { effectFigures } from './looks';

export const figures = effectFigures;
