/*
 * Names the figures of all pets and the three eggs.
 */
import { kinds } from './kinds';

export const figures = [...kinds.map(({ id }) => `sp_pet_${id}`), ...[1, 2, 3].map((egg) => `sp_ui_pet_egg${egg}`)];
