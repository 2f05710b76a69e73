/*
 * Passes on rivalLands from the ground module, unchanged, as maps.
 */
import { rivalLands } from './ground';

export const maps = rivalLands;
