/*
 * Builds the lotus parts used on the fate cards. leaf and flower return one string for a given
 * colour, while pod is a ready list of fragments to be spread into a group. They are drawn around
 * 0, 0, so a caller has only to move and scale them.
 */
import { circle, oval, path } from '../art/draw';
import { pen } from '../art/forms';
import { darker, lighter, round, shade, shine, solid } from '../rigs/ink';

/** A floating leaf with its centre at 0, 0. */
export function leaf(color: string): string {
  const veins = Array.from({ length: 9 }, (_, i) => {
    // Nine angles 40° apart. For i = 0 the angle is 0.70, and the vein ends at 38.3, 14.2 on an
    // ellipse of 50 by 22.
    const angle = ((i + 0.5) / 9) * 2 * Math.PI + 0.35;
    return `M0 0 L${(50 * Math.cos(angle)).toFixed(1)} ${(22 * Math.sin(angle)).toFixed(1)}`;
  }).join(' ');
  // The outline starts at the centre and closes back to it from 43 -19, which leaves the narrow
  // notch on the right.
  return solid(
    'M0 0 L50 -13 C62 2 54 26 0 27 C-40 27 -58 14 -58 0 C-58 -16 -34 -27 0 -27 C20 -27 34 -24 43 -19 Z',
    color,
    path(round(0, 10, 62, 24), { fill: darker(color, 0.2), opacity: 0.25 }) +
      pen(veins, darker(color, 0.22), 2.6, 0.55) +
      shine('M-48 -4 C-42 -16 -22 -22 -2 -22 L-2 -17 C-20 -17 -34 -12 -40 0 Z', 0.45),
    3.2,
  );
}

/**
 * The petal points up and turns about 0, 0, close to its foot. flower draws the outermost turns
 * first and 0 last, so the upright petal ends on top of its ring.
 */
const sepal = (turn: number, long: number, wide: number, color: string): string =>
  `<g transform="rotate(${turn})">${solid(
    `M0 4 C${-wide} ${-long * 0.3} ${-wide * 0.8} ${-long * 0.75} 0 ${-long} C${wide * 0.8} ${-long * 0.75} ${wide} ${-long * 0.3} 0 4 Z`,
    color,
    shade(`M0 4 C${wide * 0.3} ${-long * 0.3} ${wide * 0.3} ${-long * 0.7} 0 ${-long} H${wide} V4 Z`, 0.08),
    3,
  )}</g>`;

/** An open flower with its foot at 0, 0. */
export const flower = (color: string): string =>
  [-78, 78, -50, 50, -24, 24, 0].map((turn) => sepal(turn, 50, 17, color)).join('') +
  [-52, 52, -26, 26, 0].map((turn) => sepal(turn, 34, 13, lighter(color, 0.45))).join('');

/** The seed head of a withered flower. */
export const pod: string[] = [
  solid('M-5 20 L-3 40 L5 40 L5 20 Z', '#5f9a63', '', 3),
  solid(
    'M-33 -14 C-28 12 -14 26 0 26 C14 26 28 12 33 -14 Z',
    '#86bf6d',
    shade('M6 -14 H40 V30 H-4 C10 20 14 0 6 -14 Z', 0.16),
    3,
  ),
  solid(round(0, -14, 33, 15), '#b7dd8c', '', 3),
  ...[
    [-18, -15],
    [-6, -21],
    [8, -21],
    [19, -14],
    [-6, -9],
    [8, -8],
  ].map(([x, y]) => oval(x, y + 1, 5.4, 4.2, { fill: '#4f7f4a' }) + circle(x, y - 1, 3.6, { fill: '#f6f3cf' })),
];
