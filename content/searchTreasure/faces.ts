/*
 * Draws the symbols for the blocks as SVG text on a grid of 88. Six are built here from shape
 * helpers, with their parts joined in painting order, and the other ten reuse item drawings. The
 * list at the end fixes their order, on which art.ts relies for card names and for the banner.
 */
import { circle, cord, filled, form, GOLD, INK, PAPER, pen, RED, WOOD } from '../art/forms';
import { itemDrawing } from '../art/items';
import { round, shade, shine } from '../rigs/ink';

/**
 * The highlight is joined last, so it lies over the glaze and the blue pattern.
 */
const vase = [
  filled(
    'M35 8 H53 L50 24 C72 32 76 56 60 72 V80 H28 V72 C12 56 16 32 38 24 Z',
    '#f6f9fb',
    shade('M54 6 H84 V84 H56 C66 60 62 40 50 26 Z', 0.14),
    pen('M22 40 Q33 32 44 40 T66 40 M24 64 Q34 70 44 64 T64 64', '#3f78b8', 4),
    circle(44, 52, 7, { fill: '#3f78b8' }),
    pen('M38 17 H50 M30 76 H58', '#3f78b8', 4),
  ),
  shine('M27 38 C23 46 24 54 28 60 L32 57 C29 50 30 44 33 40 Z', 0.9),
].join('');

/**
 * The two arcs of radius 9 run from x 35 to 53 and back, which centres the inner circle on 44 42
 * like the outer one. The cord comes first, so the ring covers its ends.
 */
const jade = [
  cord('M44 6 V20 M44 66 V80', RED, 4),
  form(`${round(44, 42, 27)} M35 42 a9 9 0 1 0 18 0 a9 9 0 1 0 -18 0 Z`, '#7cc7a4', 'M44 0 H84 V84 H30 Q66 66 44 15 Z'),
  pen('M26 34 Q30 24 40 22 M62 50 Q58 60 48 62', '#ffffff', 4, 0.7),
  pen('M38 84 L44 74 L50 84 M44 74 V86', RED, 4),
].join('');

/**
 * The neck comes first, so the body hides its foot, and the strings come last because they cross
 * both.
 */
const lute = [
  form('M40 34 H48 V6 Q44 2 40 6 Z', WOOD),
  pen('M34 10 H54 M34 18 H54', INK, 5),
  filled(
    'M44 28 C52 34 70 48 66 64 C62 82 26 82 22 64 C18 48 36 34 44 28 Z',
    '#d88b4a',
    shade('M46 20 H84 V84 H48 C62 68 60 46 46 30 Z', 0.16),
    pen('M34 66 H54', '#6a3d24', 5),
  ),
  pen('M41 14 V64 M47 14 V64', PAPER, 1.8),
].join('');

/**
 * The red beads sit 2 above the three points of the outline and cover them; move both together.
 */
const crown = [
  filled(
    'M12 26 L28 42 L44 14 L60 42 L76 26 L70 70 H18 Z',
    GOLD,
    shade('M46 10 H84 V74 H54 Z', 0.14),
    pen('M18 61 H70', '#a9741f', 4),
  ),
  ...[
    [12, 24],
    [44, 12],
    [76, 24],
  ].map(([x, y]) => form(round(x, y, 6), RED)),
  form('M44 42 L51 50 L44 58 L37 50 Z', '#5fa7d0'),
].join('');

const shell = [
  filled(
    'M44 76 C34 74 32 66 34 64 C10 54 6 34 16 24 Q24 10 44 10 Q64 10 72 24 C82 34 78 54 54 64 C56 66 54 74 44 76 Z',
    '#8fd3df',
    shade('M50 6 H84 V80 H50 C64 50 62 30 50 6 Z', 0.14),
    pen('M44 66 V14 M40 64 L26 18 M48 64 L62 18 M36 62 L13 36 M52 62 L75 36', '#3d8fa3', 3),
  ),
].join('');

/**
 * The side branches start on the trunk at x 44, so the separate strokes join without gaps.
 */
const coral = [
  cord(
    'M44 78 V44 M44 60 Q22 56 20 30 M44 50 Q66 48 68 24 M44 46 V12 M21 42 L10 34 M67 36 L78 34 M44 28 L56 16',
    '#ef6f62',
    9,
  ),
  pen('M43 70 V20 M24 38 Q26 50 36 55 M66 30 Q64 40 54 45', '#ffb3a6', 2.6),
].join('');

/** The treasures on the blocks. Their outlines differ, so they can be told apart without colours. */
export const faces: readonly string[] = [
  itemDrawing('sword'),
  itemDrawing('fan'),
  itemDrawing('pill'),
  itemDrawing('ingot'),
  vase,
  itemDrawing('peach'),
  itemDrawing('key'),
  shell,
  itemDrawing('lantern'),
  itemDrawing('scroll'),
  jade,
  coral,
  itemDrawing('drum'),
  lute,
  itemDrawing('feather'),
  crown,
];
