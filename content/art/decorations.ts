/*
 * Draws the titles, chat bubbles, dye pots, footprints and suit badges as pictures. Most come from
 * a list mapped through a drawing function, where the position in the list becomes the number in
 * the picture's name. Reordering a list therefore gives existing names another look.
 */
import { dyeColors } from '../rigs/looks';
import { qualityTones } from '../theme/palette';
import { box, brushed, circle, fade, group, type Picture, path, picture } from './draw';

/**
 * The position also picks the quality: the first title uses tones 2, the sixth tones 7.
 */
const WORDS = ['初入江湖', '仗剑天涯', '逍遥散人', '一剑霜寒', '名动九州', '桃花坞主'];

/** A title on a plaque between two clouds in the colour of its quality. */
const title = (words: string, i: number): Picture => {
  const [light, middle, dark] = qualityTones[i + 2];
  // The gradient works only if `face.def` is in the same picture as the shape painted with it.
  const face = fade(light, middle);
  // The left cloud. The mirrored copy maps x to 180 - x, so its start at 18 lands at 162.
  const curl = 'M18 40 C2 40 2 20 16 20 C18 10 32 12 32 22 L32 40 Z';
  return picture(`title_${i + 1}`, 180, 56, [
    face.def,
    path(curl, { fill: middle, stroke: dark, strokeWidth: 2 }),
    group('translate(180 0) scale(-1 1)', path(curl, { fill: middle, stroke: dark, strokeWidth: 2 })),
    box(24, 10, 132, 36, 10, { fill: face.paint, stroke: dark, strokeWidth: 2.5 }),
    box(28, 14, 124, 28, 7, { fill: 'none', stroke: '#fff', strokeWidth: 1.2, opacity: 0.6 }),
    brushed(words, 90, 37, 25, { fill: '#3a332a' }),
  ]);
};

/**
 * Paper, edge and bead colours. Bubble 0 gets no beads, so its third colour is not used. The beads
 * lie in corners outside the stretched part, which spans x 26 to 46 and y 24 to 40, and thus keep
 * their shape.
 */
const BUBBLES = [
  ['#ffffff', '#d6c49b', '#d6c49b'],
  ['#e3f2eb', '#3e8e7e', '#dba544'],
  ['#fdeae2', '#c5523f', '#f0ab98'],
  ['#2c3b52', '#7fa3d2', '#f2c14e'],
];

/** A speech bubble with a bead in two of its corners. */
const bubble = ([paper, edge, bead]: string[], i: number): Picture =>
  picture(
    `chat_bubble_${i}`,
    72,
    64,
    [
      box(4, 4, 64, 56, 18, { fill: paper, stroke: edge, strokeWidth: 3 }),
      ...(i ? [circle(12, 12, 6, { fill: bead, stroke: edge, strokeWidth: 2 })] : []),
      ...(i ? [circle(60, 52, 6, { fill: bead, stroke: edge, strokeWidth: 2 })] : []),
    ],
    [26, 24, 20, 16],
  );

/** A pot of dye, normal and selected. */
const dye = (color: string, i: number): Picture[] =>
  ['', '_2'].map((ending) =>
    picture(`dye_${i}${ending}`, 56, 56, [
      circle(28, 28, 25, { fill: ending ? '#f2c14e' : '#fffaf0', stroke: '#3a332a', strokeWidth: 2.5 }),
      circle(28, 28, 18, { fill: color, stroke: '#3a332a', strokeWidth: 2 }),
      path('M18 24 Q22 15 32 16', { fill: 'none', stroke: '#fff', strokeWidth: 3, strokeLinecap: 'round' }),
    ]),
  );

/** The light behind the selected dye. */
const dyeLight = picture('dye_light', 64, 64, [circle(32, 32, 31, { fill: '#fff' })]);

/**
 * Petals are spread evenly over the full turn, so 5, 8 and 6 petals stand 72, 45 and 60 degrees
 * apart.
 */
const PRINTS = [
  { color: '#f3b9c4', petals: 5 },
  { color: '#8fd0ba', petals: 8 },
  { color: '#a4c8e2', petals: 6 },
];

/** A flower that appears as a footprint. */
const footprint = ({ color, petals }: (typeof PRINTS)[number], i: number): Picture =>
  picture(`footprint_${i}`, 80, 80, [
    ...Array.from({ length: petals }, (_, turn) =>
      group(
        `rotate(${(turn * 360) / petals} 40 40)`,
        path('M40 40 C24 30 26 10 40 5 C54 10 56 30 40 40 Z', { fill: color, stroke: '#3a332a', strokeWidth: 2.5 }),
      ),
    ),
    circle(40, 40, 9, { fill: '#ffe08a', stroke: '#3a332a', strokeWidth: 2.5 }),
  ]);

/** The badge of a stage of all suits: a knot of silk. */
const badge = (i: number): Picture => {
  // Takes every second quality: badges 0 to 4 use tones 0, 2, 4, 6 and 8, so the palette needs at
  // least nine entries.
  const [light, middle, dark] = qualityTones[2 * i];
  const face = fade(light, middle);
  return picture(`stars_${i}`, 64, 64, [
    face.def,
    path('M20 36 L12 60 L24 54 L32 62 L40 54 L52 60 L44 36 Z', { fill: dark }),
    circle(32, 26, 22, { fill: face.paint, stroke: dark, strokeWidth: 3 }),
    brushed('衣', 32, 36, 28, { fill: dark }),
  ]);
};

/** Decorations for the player's name and messages. */
export const decorations: Picture[] = [
  ...WORDS.map(title),
  ...BUBBLES.map(bubble),
  ...dyeColors.flatMap(dye),
  dyeLight,
  ...PRINTS.map(footprint),
  ...[0, 1, 2, 3, 4].map(badge),
];
