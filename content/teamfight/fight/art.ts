/*
 * Draws the icons of the team fight items as vector shapes and turns them into pictures. An entry
 * of `drawings` is a list of shapes from back to front, and its key with the prefix `tf_` becomes
 * the name of the picture, so `blade` gives `tf_blade`. The badges of the races are not written
 * out: `token` builds them from the symbol and the colour of a race, and they are spread into the
 * same record. `teamThings` then converts the whole record in one pass, so a new entry needs no
 * further registration here.
 */
import { brushed, circle, oval, type Picture, path, picture } from '../../art/draw';
import { cord, type Drawing, form, GOLD, GOLD_DARK, glint, INK, pen } from '../../art/forms';
import { RACES } from '../../elves/kinds';

/**
 * Width and height of the pictures. The coordinates below are absolute numbers within this square,
 * so a change here does not adapt them.
 */
const SIZE = 88;
/**
 * In the order of `RACES`: `token` uses one index for both lists. A further race needs a colour at
 * the same position, or its badge and symbol get an undefined fill.
 */
const RACE_COLORS = ['#5b9a4a', '#d9583c', '#4c8fc4', '#6f62b8', '#a87f4a'];

/** A wooden badge with the symbol of a race. The wearer counts as a member of it. */
const token = (race: number): Drawing => [
  pen('M44 20 V4', '#c5523f', 5),
  form('M26 14 H62 L70 24 V70 L58 82 H30 L18 70 V24 Z', RACE_COLORS[race], 'M50 14 H74 V84 H48 L60 70 V26 Z'),
  path('M30 22 H58 L62 27 V67 L55 74 H33 L26 67 V27 Z', { fill: '#fff6dc', stroke: INK, strokeWidth: 2 }),
  brushed(RACES[race][0], 44, 60, 30, { fill: RACE_COLORS[race] }),
  circle(44, 20, 3.5, { fill: INK }),
];

/**
 * The keys become parts of picture names, so renaming one renames its picture, and a repeated key
 * would replace the earlier drawing. The badges are numbered from 1 while `RACES` is indexed from
 * 0: index 0 gives `token_1`. In a `form`, the third argument is a second outline along the right
 * or lower right, which may reach past the first. Some shapes depend on each other: in `mirror`,
 * the half disc runs from y 13 to 55 because the glass has its centre at 34 and a radius of 21, so
 * both must be changed together.
 */
const drawings: Record<string, Drawing> = {
  blade: [
    form('M70 8 L80 18 L40 62 L26 62 L26 48 Z', '#dfe8ee', 'M80 18 L40 62 L30 62 L74 14 Z'),
    form('M18 50 L38 70 L32 76 L12 56 Z', GOLD, 'M30 62 L38 70 L32 76 L24 68 Z'),
    form('M20 66 L24 70 L12 82 L6 76 Z', '#8a5436', 'M22 70 L24 72 L12 84 L9 80 Z'),
    glint('M38 46 L66 16'),
  ],
  shell: [
    form(
      'M44 10 C68 10 80 30 78 54 C70 76 56 80 44 80 C32 80 18 76 10 54 C8 30 20 10 44 10 Z',
      '#5f9f8d',
      'M56 8 C84 20 84 60 62 82 C70 56 70 30 56 8 Z',
    ),
    path(
      'M44 22 L60 32 V52 L44 62 L28 52 V32 Z M44 22 V11 M60 32 L74 26 M60 52 L74 60 M44 62 V79 M28 52 L14 60 M28 32 L14 26',
      {
        fill: 'none',
        stroke: INK,
        strokeWidth: 3,
      },
    ),
    path('M44 26 L56 34 V50 L44 58 L32 50 V34 Z', { fill: '#9fd0b8' }),
    glint('M22 30 L32 18'),
  ],
  brush: [
    form('M60 6 L82 28 L44 66 L22 44 Z', '#6f62b8', 'M72 18 L82 28 L44 66 L34 56 Z'),
    form('M22 44 L44 66 L36 72 L16 52 Z', GOLD, 'M34 58 L44 66 L36 72 L28 64 Z'),
    form('M16 52 L36 72 Q26 82 6 82 Q6 64 16 52 Z', '#3a3550', 'M28 64 L36 72 Q26 82 10 82 Q24 76 28 64 Z'),
    path('M58 22 Q59.500 29 66 30 Q59.500 32 58 38 Q56.500 32 50 30 Q56.500 29 58 22 Z', { fill: '#fff3b8' }),
    circle(42, 46, 3, { fill: '#fff3b8' }),
  ],
  pot: [
    cord('M62 38 C82 34 82 58 62 60', '#4aa56c', 6),
    form(
      'M22 34 H66 C72 62 62 80 44 80 C26 80 16 62 22 34 Z',
      '#4aa56c',
      'M54 34 H68 C74 64 60 82 46 80 C58 66 60 50 54 34 Z',
    ),
    form('M26 26 H62 V36 H26 Z', '#8fce9c', 'M50 26 H62 V36 H50 Z'),
    form('M36 14 H52 V26 H36 Z', GOLD, 'M46 14 H52 V26 H46 Z'),
    path('M44 42 Q56 52 44 68 Q32 52 44 42 Z', { fill: '#fff6dc', stroke: INK, strokeWidth: 2 }),
    glint('M28 44 Q28 54 31 62'),
  ],
  boots: [
    form('M30 8 H60 V48 Q76 52 80 68 V78 H26 V40 Z', '#4a4468', 'M48 8 H60 V48 Q76 52 80 68 V78 H56 Q60 40 48 8 Z'),
    form('M26 8 H64 V20 H26 Z', GOLD, 'M50 8 H64 V20 H50 Z'),
    pen('M24 76 H80', GOLD_DARK, 5),
    pen('M18 30 H6 M18 44 H10 M18 58 H4', '#8f86c4', 4),
    glint('M36 26 V44'),
  ],
  ...Object.fromEntries(RACES.map((_, race) => [`token_${race + 1}`, token(race)])),
  lamp: [
    pen('M44 4 V14', INK, 4),
    form('M28 12 H60 L66 22 H22 Z', GOLD, 'M48 12 H60 L66 22 H50 Z'),
    form('M24 22 H64 L70 62 H18 Z', '#f7d98a', 'M52 22 H64 L70 62 H54 Z'),
    path('M44 30 C56 42 54 54 44 56 C34 54 32 42 44 30 Z', { fill: '#e2853c', stroke: INK, strokeWidth: 2 }),
    form('M16 62 H72 L64 74 H24 Z', GOLD, 'M50 62 H72 L64 74 H50 Z'),
    pen('M44 74 V84', '#c5523f', 5),
    glint('M30 30 L28 50'),
  ],
  pearl: [
    oval(44, 76, 30, 6, { fill: INK, opacity: 0.2 }),
    form(
      'M44 10 C64 10 76 24 76 42 C76 60 64 74 44 74 C24 74 12 60 12 42 C12 24 24 10 44 10 Z',
      '#d8e6f2',
      'M60 12 C84 28 80 66 48 74 C68 58 70 32 60 12 Z',
    ),
    path('M26 44 Q36 34 46 42 T64 40 M28 56 Q38 48 48 54 T60 54', {
      fill: 'none',
      stroke: '#8fb4d0',
      strokeWidth: 3.5,
    }),
    circle(32, 28, 6, { fill: '#fff' }),
  ],
  mirror: [
    form('M38 56 H50 L54 82 H34 Z', '#8a5436', 'M46 56 H50 L54 82 H46 Z'),
    circle(44, 34, 30, { fill: GOLD, stroke: INK, strokeWidth: 3 }),
    circle(44, 34, 21, { fill: '#bfe3ee', stroke: INK, strokeWidth: 2.5 }),
    path('M44 13 A21 21 0 0 1 44 55 Q52 34 44 13 Z', { fill: '#6f9fc0' }),
    glint('M32 36 L40 24'),
  ],
  bell: [
    pen('M44 12 V4', '#7b3f8f', 5),
    form(
      'M44 10 C62 10 66 32 68 50 L78 64 H10 L20 50 C22 32 26 10 44 10 Z',
      '#5a4a78',
      'M54 12 C78 24 72 46 80 64 H54 C62 44 60 26 54 12 Z',
    ),
    path('M20 50 H68', { stroke: GOLD, strokeWidth: 5 }),
    circle(44, 72, 8, { fill: GOLD, stroke: INK, strokeWidth: 3 }),
    path('M36 26 L44 34 L52 26 M36 42 L52 42', { fill: 'none', stroke: '#e7c8ff', strokeWidth: 3 }),
    glint('M28 30 Q26 38 25 44'),
  ],
  furnace: [
    pen('M22 66 L16 82 M66 66 L72 82', INK, 8),
    form(
      'M16 38 H72 C78 60 66 74 44 74 C22 74 10 60 16 38 Z',
      '#a8623c',
      'M58 38 H74 C80 62 64 76 46 74 C62 62 62 50 58 38 Z',
    ),
    form('M12 30 H76 V40 H12 Z', GOLD, 'M54 30 H76 V40 H54 Z'),
    path('M30 28 Q26 14 38 6 Q38 16 46 14 Q58 18 56 28 Z', { fill: '#f08a3c', stroke: INK, strokeWidth: 3 }),
    path('M38 28 Q38 20 44 18 Q50 22 48 28 Z', { fill: '#ffe9a8' }),
    circle(44, 56, 9, { fill: '#ffd27a', stroke: INK, strokeWidth: 3 }),
  ],
};

/** Items that help in team fights. */
export const teamThings: Picture[] = Object.entries(drawings).map(([name, shapes]) =>
  picture(`tf_${name}`, SIZE, SIZE, shapes),
);
