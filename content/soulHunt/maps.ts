import { type Land, land, type SampleMap } from '../main/land';

/** A wood at dusk, where wild souls glow between the trees. */
const wood: Land = {
  file: 'map_soul_wood',
  seed: 58,
  ground: ['#5f8f93', '#4d7c86', '#5a8a90'],
  patch: '#74a5a2',
  blades: '#3f6b74',
  flowers: ['#f4e3a4', '#c9b5ee'],
  leaves: ['#4f8c8a', '#7a73b0', '#5a9a8c', '#8d7fc0'],
  tree: 'round',
  road: ['#8c9a92', '#b3bda8'],
  roads: ['M-40 980 C260 900 460 800 768 768 S1240 640 1580 700', 'M768 768 C800 1000 700 1240 760 1580'],
  water: ['#a8e0e2', '#5fa0b4'],
  shore: '#8fa79a',
  pond: [420, 420, 230, 140],
  births: [],
};

export const maps: SampleMap[] = [land(wood)];
