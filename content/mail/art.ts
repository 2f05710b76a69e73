/*
 * Draws the paper of the mail window: two envelope pictures for the list and one large sheet for
 * an opened letter. Each is a gradient box under thinner frames. The last argument of picture is a
 * rectangle inside the decorated border, so new ornaments belong outside it.
 */
import { box, circle, fade, type Picture, path, picture, stroke } from '../art/draw';

/** The background of a letter in the list, with a closed or an open envelope. */
function envelope(name: string, light: string, dark: string, edge: string): Picture {
  const paper = fade(light, dark);
  return picture(
    name,
    120,
    116,
    [
      paper.def,
      box(2, 2, 116, 110, 14, { fill: paper.paint, stroke: edge, strokeWidth: 2.5 }),
      box(8, 8, 104, 98, 9, { fill: 'none', stroke: edge, strokeWidth: 1.5, opacity: 0.45 }),
    ],
    [24, 24, 72, 68],
  );
}

const sheet = fade('#fffdf4', '#f6e8c6');
/**
 * Each pair anchors a flourish whose stroke starts 40 px further left, so [86, 560] gives M46 560.
 * One sits at the lower left, the other at the upper right.
 */
const clouds = [
  [86, 560],
  [520, 64],
].map(([x, y]) =>
  stroke(`M${x - 40} ${y} h70 q16 0 16 -14 q0 -14 -16 -12 q-6 -18 -26 -14 q-16 4 -16 18 q-20 -4 -24 8`, '#d8bd86', 3, {
    opacity: 0.4,
  }),
);

export const mailArt: Picture[] = [
  envelope('ui_xj_bm_xin1', '#f6eedb', '#ebdfc2', '#d5c498'),
  envelope('ui_xj_bm_xin2', '#fffaf0', '#ffefc4', '#dba544'),
  picture(
    'ui_xj_bm_xinzhi',
    640,
    640,
    [
      sheet.def,
      box(4, 4, 632, 632, 18, { fill: sheet.paint, stroke: '#b98a3a', strokeWidth: 4 }),
      box(18, 18, 604, 604, 10, { fill: 'none', stroke: '#d8b56c', strokeWidth: 2 }),
      ...clouds,
      ...[18, 622].flatMap((x) => [18, 622].map((y) => circle(x, y, 7, { fill: '#dba544', stroke: '#b98a3a' }))),
      path('M300 4 h40 l-6 20 h-28 Z', { fill: '#c5523f' }),
    ],
    [150, 110, 200, 400],
  ),
];
