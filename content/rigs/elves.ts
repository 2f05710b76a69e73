/*
 * Expands a compact table of colours and hats into looks for the floater figure, keyed by figure
 * name. The position in the table makes the name: race 1, entry 2 gives 156001 + 200 + 2, so
 * sp_yaoling_156203. Moving a row therefore gives its looks to another figure.
 */
import type { FloaterLooks } from './floater';

type Hat = FloaterLooks['hat'];
/**
 * Read by position, so the order of the values matters. Without the last value, wings is undefined
 * and no wing is drawn.
 */
type Look = [color: string, belly: string, hat: Hat, trim: string, wings?: boolean];

/** By race, the best quality first. */
const people: Look[][] = [
  [
    ['#f8c6d4', '#fffafa', 'lotus', '#e0708f', true],
    ['#a4d8a0', '#f2fbdc', 'leaf', '#4f9a4c', true],
    ['#d2e6a0', '#fbfde4', 'leaf', '#86b04a'],
    ['#f2dcc0', '#fffaf0', 'bell', '#c9624a'],
  ],
  [
    ['#f58a5c', '#ffe9b8', 'flame', '#f2c14e', true],
    ['#f8c07a', '#fff4d4', 'flame', '#d9583c'],
    ['#f6ece0', '#fffdf8', 'flame', '#f0a33c'],
    ['#b87a4c', '#f6dfb4', 'horns', '#f2c98a'],
  ],
  [
    ['#6fa4dc', '#e4f4ff', 'horns', '#f2d98a', true],
    ['#a8cfe0', '#f4fcff', 'bell', '#5b8fb4'],
    ['#b8e6dc', '#f6fffb', 'leaf', '#6fb8a4'],
    ['#c4dcf6', '#fbfdff', 'none', '#8fb4e0', true],
  ],
  [
    ['#a79ce0', '#f4f0ff', 'moon', '#f6d878', true],
    ['#7f8fd0', '#eef2ff', 'moon', '#fff0b4'],
    ['#d8d69a', '#fffee0', 'bell', '#f0b43c', true],
    ['#c9bde6', '#fbf8ff', 'moon', '#b49ad8'],
  ],
  [
    ['#8fd0b4', '#f0fff6', 'horns', '#e2b44a', true],
    ['#e6bf5c', '#fff6d4', 'bell', '#b8792a'],
    ['#b4b0a6', '#f0ece2', 'horns', '#8a857a'],
    ['#d89a72', '#fbe6d0', 'lotus', '#b8684a'],
  ],
];
/**
 * One eye colour for each race, in the same order as the outer list of people.
 */
const EYES = ['#5a3d4a', '#8c3427', '#2f5677', '#453a78', '#4a4030'];

/** By the names of their figures. They are shown much larger than other floating figures. */
export const elves: Record<string, FloaterLooks> = Object.fromEntries(
  people.flatMap((looks, race) =>
    looks.map(([color, belly, hat, trim, wings], i): [string, FloaterLooks] => [
      `sp_yaoling_${156_001 + (race + 1) * 100 + i}`,
      { color, belly, hat, trim, wings, iris: EYES[race], size: 0.45 },
    ]),
  ),
);
