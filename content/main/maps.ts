/*
 * Describes three landscapes as plain data and turns each into a map by passing it to land. That
 * happens on import and computes the trees, rocks and walkable cells at once, while a picture is
 * drawn only when it is first read. Another function derives a reduced version of a picture by
 * rewriting its size attributes.
 */
import type { Picture } from '../art/draw';
import { type Land, land, type SampleMap } from './land';

export type { SampleMap };

/**
 * Also the base of the other two landscapes, so a field added here reaches them too unless they
 * override it. The first number of a birth is a monster id, the others are px on the 1536 px map.
 */
const meadowLand: Land = {
  file: 'map_meadow',
  seed: 7,
  ground: ['#a8cf94', '#93c084', '#a4ca8c'],
  patch: '#b8d9a0',
  blades: '#6fa56a',
  flowers: ['#fff2c4', '#f3c0b4'],
  leaves: ['#7fbb78', '#6cab72', '#f3b6b6', '#8fc47c'],
  tree: 'round',
  road: ['#c9b98d', '#e3d6ac'],
  roads: ['M-40 1120 C300 1020 520 900 768 860 S1240 760 1580 880', 'M768 860 C720 620 760 360 700 -40'],
  water: ['#8fcbd0', '#6aaeb9'],
  shore: '#d8cfa4',
  pond: [1160, 424, 258, 158],
  births: [
    [1001, 560, 760],
    [1002, 920, 740],
    [1003, 680, 1060],
    [1001, 980, 1020],
    [1002, 460, 980],
    [1003, 1120, 900],
    [1001, 300, 1060],
    [1002, 700, 520],
  ],
};

/**
 * The spread has to come first so that the fields below win. Only the round trees are inherited.
 */
const mapleLand: Land = {
  ...meadowLand,
  file: 'map_maple',
  seed: 23,
  ground: ['#dcc38a', '#cfae74', '#d9bd84'],
  patch: '#e8d3a0',
  blades: '#a98a4c',
  flowers: ['#d9694a', '#f0b24a'],
  leaves: ['#d9694a', '#e58b4b', '#efb04f', '#c9543f'],
  road: ['#a98f68', '#cdb48a'],
  roads: ['M-40 420 C260 520 460 700 768 740 S1200 980 1580 940', 'M700 760 C640 980 760 1240 680 1580'],
  water: ['#7fb9c4', '#4f8fa3'],
  shore: '#b79e6e',
  pond: [420, 1180, 230, 140],
  births: [
    [1004, 620, 640],
    [1005, 960, 700],
    [1003, 760, 980],
    [1004, 1060, 1080],
    [1005, 540, 860],
    [1001, 1180, 800],
    [1004, 860, 500],
    [1005, 420, 700],
    [1003, 1240, 1180],
  ],
};

const snowLand: Land = {
  ...meadowLand,
  file: 'map_snow',
  seed: 41,
  ground: ['#e6eef4', '#d6e2ec', '#e2ebf2'],
  patch: '#f3f8fb',
  blades: '#b4c6d4',
  flowers: ['#ffffff', '#e7a7b4'],
  leaves: ['#7fa6a0', '#94b9b4', '#a9c8c8', '#6f9892'],
  tree: 'pine',
  road: ['#b7c3cd', '#cdd8e0'],
  roads: ['M-40 900 C340 980 560 820 768 780 S1180 560 1580 620', 'M768 780 C860 1000 760 1260 860 1580'],
  water: ['#c3e0ee', '#93bfd8'],
  shore: '#f7fbfd',
  pond: [1130, 1160, 250, 150],
  births: [
    [1006, 600, 700],
    [1002, 900, 640],
    [1007, 760, 1000],
    [1006, 1040, 860],
    [1007, 480, 900],
    [1002, 1200, 720],
    [1006, 820, 460],
    [1007, 360, 640],
    [1006, 620, 1180],
    [1007, 1260, 940],
  ],
};

/**
 * The names depend on the order of the array. The index that map also passes is ignored, as land
 * takes one parameter.
 */
export const [meadow, maple, snow] = [meadowLand, mapleLand, snowLand].map(land);

export const maps: SampleMap[] = [meadow, maple, snow];

/** The whole map as a small picture. */
export const small = ({ svg, name }: Picture, width = 600, height = width): Picture => ({
  name: `${name}_small`,
  width,
  height,
  svg: svg.replace(/width="\d+" height="\d+"/, `width="${width}" height="${height}"`),
});
