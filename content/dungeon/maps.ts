/*
 * Builds both floors as the module loads. Their order matters, because other modules take floor
 * numbers and names from the position.
 */
import { cave, soulWell } from './cave';

const shine = ['#7fe3e6', '#a5b8ff', '#8ef0c0'];

/** The two floors of the dungeon. */
export const maps = [
  cave({ file: 'map_cave', seed: 17, ground: ['#4d5672', '#5a6580', '#535d78'], rock: '#7d86a3', shine }),
  cave({
    file: 'map_abyss',
    seed: 71,
    ground: ['#4f4564', '#5d4f70', '#574a69'],
    rock: '#8a7a9c',
    shine: ['#f0a0d8', '#c9a2ff', '#ffc08a'],
    heart: soulWell,
  }),
];
