/*
 * Draws the icons of the items that help a side during a run, each on a square of 88 units. Ten
 * items have a drawing of their own, while the tokens share one design that differs in wood and
 * sign. The exported list builds the picture names from the keys and positions, and things.ts
 * refers to those names as icons. Renaming a key or reordering the tokens therefore changes which
 * picture an item shows.
 */
import { type Picture, picture } from '../../art/draw';
import {
  brushed,
  circle,
  cord,
  type Drawing,
  form,
  GOLD,
  glint,
  JADE,
  oval,
  pen,
  RED,
  STEEL,
  WOOD,
} from '../../art/forms';

/**
 * The key plus the prefix tf_ is the picture's name, so `blade` becomes tf_blade. Pieces are
 * painted in order, and later ones cover earlier ones: the flame of the lamp comes after its
 * glass, and the lens of the mirror after its gold frame. Moving a piece up the list can hide it.
 */
const gear: Record<string, Drawing> = {
  blade: [
    form('M62 6 L74 8 L70 24 L38 62 L26 52 Z', STEEL, 'M74 8 L70 24 L38 62 L32 57 Z'),
    form('M16 46 L44 70 L38 78 L10 54 Z', GOLD),
    form('M20 62 L28 69 L16 82 L8 75 Z', WOOD),
    glint('M58 14 L36 44'),
  ],
  shell: [
    form('M10 56 C8 26 28 12 44 12 C60 12 80 26 78 56 Z', JADE, 'M60 16 C74 26 80 38 78 56 H54 Z'),
    pen('M44 14 V54 M26 24 L34 38 L28 54 M62 24 L54 38 L60 54 M34 38 H54', '#2f6f60', 3.4),
    form('M6 54 H82 V66 Q44 78 6 66 Z', '#e6cf98'),
    form('M18 68 L26 82 H12 Z M70 68 L76 82 H62 Z', '#8fbf9c'),
  ],
  brush: [
    cord('M70 10 L42 50', WOOD, 8),
    form(
      'M48 42 L36 60 C30 72 20 78 12 80 C16 70 18 60 26 52 L38 36 Z',
      '#33405a',
      'M36 60 C30 72 20 78 12 80 L40 48 Z',
    ),
    form('M66 44 L69 52 L78 53 L71 59 L73 68 L66 63 L58 68 L60 59 L53 53 L62 52 Z', GOLD),
  ],
  pot: [
    form(
      'M20 34 C6 44 8 78 30 80 H58 C80 78 82 44 68 34 Z',
      '#8fd0b4',
      'M58 80 C80 78 82 44 68 34 H56 C66 50 66 70 48 80 Z',
    ),
    form('M28 24 H60 L64 36 H24 Z', '#5fae98'),
    form('M40 10 C30 14 30 24 44 24 C58 24 58 14 48 10 L44 4 Z', '#f3a7b4'),
    form('M38 46 H50 V54 H58 V66 H50 V74 H38 V66 H30 V54 H38 Z', '#fff6de'),
  ],
  boots: [
    form(
      'M22 8 H46 L48 46 L74 58 C82 64 80 74 74 76 H20 C16 60 22 40 22 8 Z',
      '#5b6f9c',
      'M36 76 L40 46 L48 46 L74 58 C82 64 80 74 74 76 Z',
    ),
    form('M16 70 H80 V80 H16 Z', '#33405a'),
    form('M18 6 H50 V18 H18 Z', GOLD),
    pen('M54 30 Q70 26 82 14 M56 40 Q72 38 84 30', '#cfe3f4', 4),
  ],
  lamp: [
    pen('M44 4 V14', '#3a332a', 4),
    form('M30 14 H58 L62 24 H26 Z', GOLD),
    form(
      'M24 24 H64 C76 36 76 54 64 66 H24 C12 54 12 36 24 24 Z',
      '#ffdb82',
      'M56 24 H64 C76 36 76 54 64 66 H50 C62 52 62 38 56 24 Z',
    ),
    form('M44 32 C56 44 54 58 44 60 C34 58 32 44 44 32 Z', RED),
    form('M28 66 H60 L56 76 H32 Z', GOLD),
  ],
  pearl: [
    form('M14 62 C20 50 68 50 74 62 L66 80 H22 Z', '#5fa3cf', 'M52 54 C64 55 72 58 74 62 L66 80 H46 Z'),
    circle(44, 36, 29, { fill: '#3a332a' }),
    circle(44, 36, 26, { fill: '#dff1fb' }),
    oval(36, 27, 10, 7, { fill: '#ffffff' }),
    pen('M26 44 Q44 60 62 42', '#a9cde4', 4),
  ],
  mirror: [
    form('M38 58 H50 V82 H38 Z', WOOD),
    circle(44, 36, 32, { fill: '#3a332a' }),
    circle(44, 36, 29, { fill: GOLD }),
    circle(44, 36, 21, { fill: '#bfe4f2' }),
    glint('M32 38 L46 22'),
    glint('M38 46 L56 28', 5),
  ],
  bell: [
    form('M36 4 H52 V16 H36 Z', GOLD),
    form(
      'M44 12 C66 14 68 34 70 56 L80 68 H8 L18 56 C20 34 22 14 44 12 Z',
      '#d9a441',
      'M54 14 C66 20 68 38 70 56 L80 68 H52 C58 50 60 30 54 14 Z',
    ),
    pen('M22 50 H66 M24 40 H64', '#8c5c1a', 3.4),
    circle(44, 74, 8, { fill: '#8c5c1a' }),
  ],
  furnace: [
    form('M16 70 L10 84 H20 L26 72 Z M72 70 L78 84 H68 L62 72 Z', '#7a5a3a'),
    form(
      'M14 34 H74 C82 56 72 74 44 76 C16 74 6 56 14 34 Z',
      '#b9713f',
      'M60 34 H74 C82 56 72 74 44 76 C62 66 66 50 60 34 Z',
    ),
    form('M10 26 H78 V38 H10 Z', GOLD),
    form('M44 2 C60 12 56 26 52 28 H36 C32 24 32 12 44 2 Z', '#f2803c'),
    form('M34 50 H54 V64 H34 Z', '#ffcf6a'),
  ],
};

/** By people: the wood and the sign of its token. */
const tokens: [wood: string, sign: string][] = [
  ['#6fb07a', '花'],
  ['#d9664c', '火'],
  ['#4f8fc4', '水'],
  ['#7f6fc0', '月'],
  ['#a98a5a', '石'],
];
/**
 * The cord is painted first, so that the plate, which begins at y 14, covers its end at y 16.
 * Above the plate come a pale inner field and then the sign. The position in `tokens` gives the
 * number in the name: the first pair becomes tf_token_1, which the first race uses.
 */
const token = ([wood, sign]: (typeof tokens)[number]): Drawing => [
  pen('M44 4 V16', RED, 5),
  form('M24 14 H64 L72 26 V68 L44 82 L16 68 V26 Z', wood, 'M50 14 H64 L72 26 V68 L44 82 Z'),
  form('M28 26 H60 V60 L44 70 L28 60 Z', '#fff3d2'),
  brushed(sign, 44, 57, 30, { fill: '#4a3322' }),
];

/** What helps a whole side in a run. */
export const teamGearArt: Picture[] = [
  ...Object.entries(gear).map(([name, drawing]) => picture(`tf_${name}`, 88, 88, drawing)),
  ...tokens.map((one, i) => picture(`tf_token_${i + 1}`, 88, 88, token(one))),
];
