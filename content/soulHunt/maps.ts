/*
 * Describes the look of one woodland and passes it to the shared land builder.
 */
import { type Land, land, type SampleMap } from '../main/land';

/** A wood at dusk, where wild souls glow between the trees. */
const wood: Land = {
  file: 'map_soul_wood',
  seed: 58,
  ground: ['#7fb0a6', '#6a9f9c', '#78a9a4'],
  patch: '#93c0b0',
  blades: '#4f8583',
  flowers: ['#f4e3a4', '#c9b5ee'],
  leaves: ['#4f8c8a', '#7a73b0', '#5a9a8c', '#8d7fc0'],
  tree: 'round',
  trees: 24,
  road: ['#a9b79c', '#cdd3b0'],
  roads: ['M-40 980 C260 900 460 800 768 768 S1240 640 1580 700', 'M768 768 C800 1000 700 1240 760 1580'],
  water: ['#a8e0e2', '#5fa0b4'],
  shore: '#8fa79a',
  pond: [420, 420, 230, 140],
  births: [],
};

/**
 * The tables of the soul hunt take the scene's file name from the first entry, so this wood must
 * stay first.
 */
export const maps: SampleMap[] = [land(wood)];
