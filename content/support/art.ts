import type { Picture } from '../art/draw';
import { poster } from '../offers/art';

/** Lanterns rise for the guild. */
export const supportArt: Picture[] = [
  poster('guild_blessing', 'scene_palace', 300, ['lantern', 'lantern', 'lantern'], [560, 280]),
];
