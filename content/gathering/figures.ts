/*
 * Lists the effect names of the bowls without building any.
 */
import { bowls } from './bowl';

export const figures = Object.keys(bowls);
