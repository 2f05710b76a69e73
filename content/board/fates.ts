/*
 * Composes the pictures of the eight fate cards as lists of SVG fragments. Larger shapes such as
 * the fish and the bird are built once as constants, while the lotus parts are placed with at.
 * Within a list later fragments paint over earlier ones, and the lists stand in the same order as
 * the entries of fateWords in tables.ts.
 */
import { circle, group, path } from '../art/draw';
import { glint, pen } from '../art/forms';
import { round, shade, solid } from '../rigs/ink';
import { flower, leaf, pod } from './lotus';

/**
 * The translation stands before the scale, so x and y stay in card units whatever the size: at(60,
 * 96, 0.9, ...) puts the drawing's origin at exactly 60, 96.
 */
const at = (x: number, y: number, size: number, ...drawing: string[]): string =>
  group(`translate(${x} ${y}) scale(${size})`, ...drawing);

/**
 * Tail first, then the body over it, then fin, eye and sparkles. The pale patch and the belly
 * shade are handed to solid with the body instead of being layers of their own.
 */
const koi = [
  solid('M30 74 L8 92 C14 76 10 66 6 54 Z', '#f2a24e', '', 3),
  solid(
    'M24 66 C34 34 70 26 102 44 C112 50 114 56 110 62 C88 92 46 92 24 66 Z',
    '#ef7a4c',
    path('M46 42 C62 32 78 40 74 54 C60 66 46 58 46 42 Z', { fill: '#fff4e2' }) +
      shade('M20 70 Q66 86 114 58 V96 H20 Z', 0.14),
    3.4,
  ),
  solid('M56 38 C60 24 74 20 84 26 L80 40 Z', '#f2a24e', '', 3),
  circle(96, 52, 4, { fill: '#3a332a' }),
  glint('M20 24 V40 M12 32 H28 M100 86 V98 M94 92 H106', 5),
];

const cloud = solid(
  'M26 56 C8 56 8 32 28 34 C30 14 62 12 68 28 C84 18 104 28 98 44 C112 48 108 62 94 60 C70 66 44 64 26 56 Z',
  '#8fb3c4',
  shade('M10 50 Q60 64 112 48 V70 H10 Z', 0.14),
  3.4,
);

/**
 * The dark path retraces the outline's curve from 112 20 to 100 44, so the two must be changed
 * together. The red patch in fateDrawings likewise sits at the outline's start, 14 72.
 */
const crane = solid(
  'M14 72 C30 40 56 34 66 46 C76 22 100 14 112 20 C104 30 100 34 100 44 C92 44 88 50 86 58 C76 74 56 84 40 80 L28 100 L32 80 Z',
  '#ffffff',
  shade('M40 80 C60 82 78 72 86 58 L100 44 L112 60 V100 H40 Z', 0.1) +
    path('M112 20 C104 30 100 34 100 44 L92 40 C94 28 102 20 112 20 Z', { fill: '#3d4a52' }),
  3.4,
);

/** Drawings of the fate cards, in an area of 120 × 120. */
export const fateDrawings: string[][] = [
  koi,
  [at(60, 96, 0.9, leaf('#66b38c')), at(42, 78, 0.95, flower('#f7b4c6')), at(80, 74, 0.95, flower('#fbd3dc'))],
  [crane, path('M10 68 C6 70 4 76 8 78 L16 74 Z', { fill: '#d6402f' })],
  [
    ...[0, 1, 2].map((i) =>
      pen(
        `M${104 - 8 * i} ${38 + 24 * i} C84 ${24 + 24 * i} 70 ${52 + 24 * i} 46 ${38 + 24 * i}`,
        i % 2 ? '#8fd0c8' : '#4698a2',
        8,
      ),
    ),
    solid('M52 30 L52 90 L12 60 Z', '#f2b04e', shade('M12 60 H56 V94 Z', 0.14), 3.4),
  ],
  [cloud, pen('M36 72 L30 92 M56 76 L50 100 M76 74 L70 94 M94 70 L88 86', '#5f9fc0', 7)],
  [
    at(60, 92, 1, leaf('#66b38c')),
    at(60, 86, 1.35, flower('#f58fa9')),
    glint('M16 26 V42 M8 34 H24 M102 24 V38 M95 31 H109', 5),
  ],
  [at(38, 52, 0.8, ...pod), at(82, 50, 0.8, ...pod), at(60, 72, 1, ...pod)],
  [
    pen(
      'M22 34 C40 22 96 22 100 36 C102 48 46 44 34 52 C24 62 88 58 88 68 C86 80 46 74 46 84 C48 92 70 90 70 98',
      '#5fa9a0',
      9,
    ),
    pen('M30 30 C48 24 80 24 92 32', '#ffffff', 4, 0.8),
    solid(round(98, 82, 8, 6), '#f7b4c6', '', 2.6),
    solid(round(22, 74, 7, 5), '#8fcf9c', '', 2.6),
  ],
];
