/*
 * Collects the maps of the temple; so far just the square.
 */
import { squareMap } from './square';

export const maps = [squareMap];
