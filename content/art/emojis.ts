/*
 * Composes twelve faces from a few shared pieces of SVG and puts each on two heads, a round one
 * and a frog's. The faces have no background and use the coordinates of a 96 × 96 picture with the
 * middle at x = 48, so the same string fits both heads. The head is drawn first and the face last,
 * or it would be covered.
 */
import { circle, fade, group, oval, type Picture, path, picture, stroke } from './draw';

const INK = '#4a3527';
const PINK = '#f08a7c';
const BLUE = '#7fc3e6';

/**
 * Open eyes at x 36 and 60. A larger y lowers them to make room for slanted brows.
 */
const dots = (y = 42): string => circle(36, y, 4.6, { fill: INK }) + circle(60, y, 4.6, { fill: INK });
/**
 * Closed eyes. A negative bend arches upwards as in laughter, a positive one sags. The arc reaches
 * half the bend, so -9 rises 4.5.
 */
const arcs = (bend: number): string => stroke(`M29 43 q7 ${bend} 14 0 M53 43 q7 ${bend} 14 0`, INK, 4.4);
const cheeks = oval(27, 56, 6.5, 4, { fill: PINK, opacity: 0.6 }) + oval(69, 56, 6.5, 4, { fill: PINK, opacity: 0.6 });
const smile = stroke('M38 58 q10 10 20 0', INK, 4.2);
const tear = (x: number): string => path(`M${x} 48 q7 11 0 15 q-7 -4 0 -15`, { fill: BLUE });
/**
 * The shape is drawn around 0, 0 and scaled before it is moved, so x and y stay the position in
 * the face, such as the eye centres 36 and 60.
 */
const heart = (x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path('M0 6 C-13 -3 -8 -14 0 -7 C8 -14 13 -3 0 6 Z', { fill: '#dc4a54' }),
  );

/** Faces of the emojis 1 to 12. Emojis 13 to 24 have the same ones. Mini games show number 15 for a miss, and 20 for a shock. */
const FACES = [
  dots() + cheeks + smile,
  arcs(-9) + cheeks + path('M36 55 H60 Q58 71 48 71 Q38 71 36 55 Z', { fill: '#a33c3a' }),
  stroke('M30 38 l11 5 l-11 5 M66 38 l-11 5 l11 5', INK, 4.2) + cheeks + stroke('M37 62 q5 -7 11 0 q6 7 11 0', INK, 4),
  heart(36, 42, 0.95) + heart(60, 42, 0.95) + smile,
  stroke('M28 34 L42 40 M68 34 L54 40', INK, 4.4) + dots(47) + stroke('M39 65 q9 -7 18 0', INK, 4.2),
  path('M26 36 H46 V44 Q36 52 27 44 Z M50 36 H70 L69 44 Q60 52 50 44 Z', { fill: INK }) +
    stroke('M24 37 H72', INK, 4) +
    stroke('M40 61 q10 6 18 -3', INK, 4.2),
  arcs(7) + stroke('M42 62 h12', INK, 4.2) + group('translate(70 22)', stroke('M-6 -6 H6 L-6 6 H6', '#6f8fb0', 4)),
  circle(36, 42, 7.5, { fill: '#fff', stroke: INK, strokeWidth: 3 }) +
    circle(60, 42, 7.5, { fill: '#fff', stroke: INK, strokeWidth: 3 }) +
    circle(36, 42, 2.4, { fill: INK }) +
    circle(60, 42, 2.4, { fill: INK }) +
    oval(48, 65, 6, 8, { fill: '#a33c3a' }),
  dots() + cheeks + smile + path('M70 16 q9 13 0 18 q-9 -5 0 -18', { fill: BLUE }),
  arcs(7) + tear(34) + tear(63) + stroke('M40 66 q8 -8 16 0', INK, 4.2),
  stroke('M29 43 h14', INK, 4.4) + circle(60, 42, 4.6, { fill: INK }) + smile + oval(52, 68, 6, 7, { fill: PINK }),
  stroke('M29 42 q7 -7 14 0', INK, 4.4) + circle(60, 42, 4.6, { fill: INK }) + smile + cheeks,
];

/**
 * Created once, so all pictures of a set share its id; each still includes the definition, being
 * an SVG of its own.
 */
const skin = fade('#ffe79a', '#f7bf4e');
const jade = fade('#d8f3b9', '#8ecb7d');
/**
 * Drawn twice per frog: with its outline behind the head, then without it on top to hide the
 * head's outline across the eye. The second pass replaces the exact text stroke-width="4", so
 * another width here must be changed there too.
 */
const eye = (x: number): string => circle(x, 16, 13, { fill: jade.paint, stroke: '#3f6b3c', strokeWidth: 4 });

const shine = oval(38, 22, 15, 7, { fill: '#fff7d2', opacity: 0.65 });

/** Two sets with the same faces: round ones and frogs. */
export const emojis: Picture[] = [
  ...FACES.map((face, i) =>
    picture(`emoji_${i + 1}`, 96, 96, [
      skin.def,
      circle(48, 48, 41, { fill: skin.paint, stroke: '#8a5a26', strokeWidth: 4 }),
      shine,
      face,
    ]),
  ),
  ...FACES.map((face, i) =>
    picture(`emoji_${FACES.length + i + 1}`, 96, 96, [
      jade.def,
      eye(26),
      eye(70),
      oval(48, 52, 42, 38, { fill: jade.paint, stroke: '#3f6b3c', strokeWidth: 4 }),
      eye(26).replace('stroke-width="4"', 'stroke-width="0"'),
      eye(70).replace('stroke-width="4"', 'stroke-width="0"'),
      face,
    ]),
  ),
];
