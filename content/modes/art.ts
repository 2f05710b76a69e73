/*
 * Draws the scenery of the stairs on which players are ranked: a summit, a tile of sky with
 * floating islands that repeats below it, a marker for the player's own place and two signs for
 * won and lost fights. Gradients come in two halves, a definition that must stand among the parts
 * of a picture and a paint that refers to it. The summit fades out at its lower edge, so the sky
 * behind it shows through and no border is visible.
 */
import { box, brushed, circle, fade, glow, oval, type Picture, path, picture, veil } from '../art/draw';
import { gate, island, jadeHouse, pavilion } from '../art/scenes/houses';
import { blossom, cloud, crane } from '../art/scenes/land';

/**
 * The height is also the distance after which the tile repeats. The island at 813 thus appears at
 * 813 - 997 = -184 in the tile above.
 */
const [WIDTH, HEIGHT] = [720, 997];
/**
 * Begins and ends with the same colour, so that the lower edge of one tile meets the upper edge of
 * the next without a seam.
 */
const air = fade('#cfe8de', '#eef5e6', '#cfe8de');
/** The positions of players on the steps. The last one belongs to the next tile above. */
const STEPS = [
  [500, 560],
  [160, 300],
  [500, 49],
  [160, 813],
] as const;

/** The result of a fight in the log. */
const outcome = (name: string, word: string, light: string, dark: string): Picture =>
  picture(`chat_bm_${name}`, 72, 72, [
    circle(36, 36, 32, { fill: light, stroke: dark, strokeWidth: 4 }),
    circle(36, 36, 26, { fill: 'none', stroke: dark, strokeWidth: 1.5, opacity: 0.5 }),
    brushed(word, 36, 51, 40, { fill: dark }),
  ]);

/**
 * The summit is fully visible down to 840 - 70 = 770 and fades out over the last 70 units.
 */
const [SUMMIT, FADES] = [840, 70];
/**
 * Each of these is used by its paint, so its definition has to be listed in the summit's parts as
 * well. The mist is laid over the buildings' feet after they are drawn, and the clouds and islands
 * follow in front of it.
 */
const [dawn, sun, mist] = [fade('#ffe3a6', '#fbeecb', '#e3f0dc'), glow('#fff6d6', '#ffe9b0'), veil('#dcefe2', 0, 1)];
/**
 * Used only in the mask, where white keeps the picture and black hides it.
 */
const edge = fade('#ffffff', '#000000');
/** The three best players in front of the heavenly gate. The lower edge fits the sky below it. */
const summit = picture('stairs_summit', WIDTH, SUMMIT, [
  dawn.def,
  sun.def,
  mist.def,
  edge.def,
  `<mask id="stairs_fade">${box(0, 0, WIDTH, SUMMIT - FADES, 0, { fill: '#fff' })}${box(0, SUMMIT - FADES, WIDTH, FADES, 0, { fill: edge.paint })}</mask>`,
  `<g mask="url(#stairs_fade)">`,
  box(0, 0, WIDTH, SUMMIT, 0, { fill: dawn.paint }),
  circle(360, 150, 260, { fill: sun.paint }),
  cloud(90, 120, 0.8, 1, '#fff7e4'),
  cloud(640, 90, 0.7, 1, '#fff7e4'),
  crane(120, 70, 0.5),
  crane(600, 160, 0.4),
  pavilion(110, 300, 0.8, jadeHouse, 2),
  pavilion(610, 300, 0.8, jadeHouse, 2),
  gate(360, 262, 1.05, jadeHouse, '天门'),
  box(0, 284, WIDTH, 90, 0, { fill: mist.paint }),
  cloud(60, 330, 1.3, 1, '#ffffff'),
  cloud(360, 345, 1.5, 1, '#ffffff'),
  cloud(670, 330, 1.3, 1, '#ffffff'),
  island(360, 344, 0.84, '#f0cf7a', '#c8a873', blossom(-96, -4, 0.5)),
  island(122, 430, 0.7, '#d5dde0', '#a8b0b2'),
  island(598, 430, 0.7, '#e0a878', '#b58c6c'),
  '</g>',
]);

/** The player's own position. */
const ring = glow('#fff3b0', '#ffd25a');
/**
 * Flat ovals around one centre, so that the marker seems to lie on an island. The glow leaves 2
 * units free on every side of the picture.
 */
const own = picture('stairs_own', 220, 72, [
  ring.def,
  oval(110, 36, 108, 34, { fill: ring.paint }),
  oval(110, 36, 92, 26, { fill: 'none', stroke: '#ffe27a', strokeWidth: 5 }),
  oval(110, 36, 74, 19, { fill: 'none', stroke: '#ffffff', strokeWidth: 2, opacity: 0.8 }),
]);
/** Floating stones as a background that can be repeated vertically. */
export const modeArt: Picture[] = [
  summit,
  own,
  outcome('win', '胜', '#fdf0cf', '#c0702c'),
  outcome('lose', '负', '#e6e9ee', '#66748c'),
  picture('stairs_tile', WIDTH, HEIGHT, [
    air.def,
    box(0, 0, WIDTH, HEIGHT, 0, { fill: air.paint }),
    cloud(620, 250, 0.7, 1, '#ffffff'),
    cloud(60, 560, 0.8, 1, '#ffffff'),
    cloud(640, 800, 0.6, 1, '#ffffff'),
    path('M500 590 Q300 520 160 330 M160 330 Q330 240 500 80 M500 590 Q360 700 160 840', {
      stroke: '#ffffff',
      strokeWidth: 10,
      strokeDasharray: '4 26',
      strokeLinecap: 'round',
      fill: 'none',
      opacity: 0.9,
    }),
    ...STEPS.map(([x, y]) => island(x, y, 0.62, '#6fa98f', '#a79f8a')),
  ]),
];
