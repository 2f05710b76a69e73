/*
 * Draws the pictures of the gourd event: gourds in five colours, names of patterns, list rows,
 * items and the plates of the entries. Single drawings are made first as constants and then
 * gathered into two sets, the garden and the rest. Several are used twice: the bell and the coin
 * serve as items and, scaled down, on their entry plates, and one helper places gourds at any
 * size. Names and rows follow the patterns and tones, so a new pattern or prize class brings its
 * own pictures.
 */
import { box, type Picture, path, picture } from '../art/draw';
import { plate } from '../art/entries';
import { brushed, circle, form, GOLD, GOLD_DARK, glint, group, pen } from '../art/forms';
import { itemDrawing } from '../art/items';
import { round, shade, shine, solid } from '../rigs/ink';
import { garden, tuft, vine } from './garden';
import { gourd } from './gourd';
import { patterns, tones } from './patterns';

const COLORS = [1, 2, 3, 4, 5];
/**
 * The point (x, y) is where the gourd's own origin lands, as the scale applies before the move. In
 * the full pictures of 120 by 172 it is (58, 168), near the middle of the bottom edge.
 */
const small = (number: number, x: number, y: number, size: number): string =>
  group(`translate(${x} ${y}) scale(${size})`, gourd(number));

/**
 * Kept as a list of shapes for a picture of 88 by 88, so that the entry plate can spread it into a
 * group. There the scale of 0.66 makes it about 58 wide.
 */
const bell = [
  pen('M44 6 C54 6 54 18 44 18 C34 18 34 6 44 6 Z', GOLD_DARK, 5),
  form(
    'M44 16 C62 16 66 32 68 50 C69 60 74 64 80 68 H8 C14 64 19 60 20 50 C22 32 26 16 44 16 Z',
    GOLD,
    'M52 14 C74 20 70 56 84 70 H48 C58 50 56 30 52 14 Z',
    'M28 52 C29 38 32 28 39 24 L41 30 C36 34 34 42 34 54 Z',
  ),
  solid('M8 66 H80 V75 H8 Z', '#f6d48a', '', 3),
  form(round(44, 80, 7), '#c9483a'),
  brushed('福', 45, 58, 30, { fill: '#a4552a' }),
];

/** A round coin in the shape of a gourd's belly, with a square hole. */
const coin = [
  form(
    round(44, 46, 34),
    '#e9b84c',
    'M52 12 C84 26 82 72 48 82 H90 V12 Z',
    'M18 44 C20 28 30 20 42 18 L43 24 C34 26 26 32 24 46 Z',
  ),
  circle(44, 46, 26, { fill: 'none', stroke: '#a9741f', strokeWidth: 3 }),
  solid('M35 37 H53 V55 H35 Z', '#fdf3dc', '', 3),
  brushed('福', 44, 34, 16, { fill: '#8a5a1c' }),
  brushed('禄', 44, 71, 16, { fill: '#8a5a1c' }),
  glint('M62 26 Q68 32 70 40', 3.5),
];

/**
 * The gourds stand over the two ends of the box, which runs from 22 to 158, and are painted before
 * the letters.
 */
const title = picture('title_gourds', 180, 56, [
  box(22, 10, 136, 36, 18, { fill: '#e2f0cf', stroke: '#4f7d3c', strokeWidth: 2.5 }),
  small(5, 22, 50, 0.3),
  small(4, 160, 50, 0.3),
  brushed('福禄双全', 91, 37, 25, { fill: '#3f6017' }),
]);

/** Size of a name by prize class. The better ones are drawn larger, with more detail; the list shows all at the same size. */
const WORD_SIZES = [0, 2.4, 2.1, 1.75, 1.68, 1.53];

/**
 * Pictures are numbered by the position of the pattern, from 1, so reordering the patterns gives
 * each name another picture. The class selects the size: class 1 makes 528 by 158, class 5 makes
 * 337 by 101. Classes count from 1, hence the unused 0 at the head of WORD_SIZES; a new class
 * needs a size there too.
 */
const words = patterns.map(({ name, prize }, i) => {
  const [, color] = tones[prize];
  const size = WORD_SIZES[prize];
  // Extra options override the fill. The letters are drawn twice, first in cream with a thick
  // outline and then in colour on top, which leaves a pale border around each stroke.
  const letters = (more = {}): string => brushed(name, 110, 50, 50, { fill: color, ...more });
  return picture(`gourd_word_${i + 1}`, Math.round(220 * size), Math.round(66 * size), [
    group(
      `scale(${size})`,
      letters({ fill: '#fffaf0', stroke: '#fffaf0', strokeWidth: 9, strokeLinejoin: 'round' }),
      letters(),
    ),
  ]);
});

/**
 * One background for each prize class, with the first tone as edge and the third as ground; the
 * second is the colour of the names.
 */
const rows = Object.entries(tones).map(([prize, [edge, , ground]]) =>
  picture(
    `gourd_row_${prize}`,
    64,
    64,
    [
      box(2, 2, 60, 60, 16, { fill: ground, stroke: edge, strokeWidth: 3 }),
      path('M12 6 H52 Q58 6 58 12 Q32 18 6 12 Q6 6 12 6 Z', { fill: '#fff', opacity: 0.4 }),
    ],
    [24, 24, 16, 16],
  ),
);

/** The stand of the chosen gourd. */
const stand = picture('gourd_stand', 132, 132, [
  circle(66, 68, 60, { fill: '#2a1c3a', opacity: 0.14 }),
  solid(
    round(66, 64, 60),
    '#fbf0d2',
    shade('M66 4 C140 20 130 120 60 126 H140 V0 Z', 0.08) +
      shine('M14 60 C18 34 36 18 56 14 L58 22 C40 26 26 40 22 62 Z', 0.8),
    3.5,
  ),
  circle(66, 64, 51, { fill: 'none', stroke: '#ecb94e', strokeWidth: 4 }),
]);

const leaf = picture(
  'gourd_leaf',
  30,
  30,
  form('M4 26 C0 10 12 2 28 2 C28 18 20 30 4 26 Z', '#8dbb62', 'M6 25 L27 3 C28 18 20 30 6 25 Z'),
);

/**
 * Scroll and gift take the same move and scale as the bell does on its plate, so the entries look
 * alike; the coin sits 1 higher.
 */
const scroll = group('translate(19 18) scale(0.66)', itemDrawing('scroll'));
const gift = group('translate(19 18) scale(0.66)', itemDrawing('gift'));

/** Pictures of the gourd event. */
export const gourdArt: Record<string, Picture[]> = {
  gourdGarden: [garden()],
  gourds: [
    vine(),
    tuft,
    leaf,
    stand,
    ...COLORS.map((number) => picture(`gourd_${number}`, 120, 172, small(number, 58, 168, 1))),
    ...words,
    ...rows,
    title,
    picture('item_gourd_bell', 88, 88, bell),
    picture('item_gourd_coin', 88, 88, coin),
    picture('item_gourd_title', 88, 88, [small(5, 30, 80, 0.42), small(4, 58, 82, 0.42)]),
    plate('entry_gourd', ['#eef6d8', '#b3d48a'], small(4, 47, 80, 0.42)),
    plate('entry_gourd_tasks', ['#fff3d6', '#f3c667'], scroll),
    plate('entry_gourd_gifts', ['#fdeae2', '#f0ab98'], gift),
    plate('entry_gourd_bell', ['#fff3d6', '#f3c667'], group('translate(19 18) scale(0.66)', ...bell)),
    plate('entry_gourd_shop', ['#e3f2eb', '#8fc7b8'], group('translate(19 17) scale(0.66)', ...coin)),
    plate(
      'entry_gourd_patterns',
      ['#f1e8f9', '#c9b2e2'],
      small(5, 30, 76, 0.3) + small(2, 50, 72, 0.3) + small(5, 68, 76, 0.3),
    ),
  ],
};
