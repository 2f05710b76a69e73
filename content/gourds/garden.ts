import { box, circle, fade, glow, group, type Picture, path, picture } from '../art/draw';
import { cord, form, oval, pen } from '../art/forms';
import { shade, solid } from '../rigs/ink';
import { gourd } from './gourd';

/** Tall screens show more above and below. */
const [WIDTH, HEIGHT, ABOVE] = [720, 1530, 170];
const BAMBOO = '#c9b06a';

const leaf = (x: number, y: number, turn: number, size: number, color = '#7fb35c'): string =>
  group(
    `translate(${x} ${y}) rotate(${turn}) scale(${size})`,
    solid(
      'M0 0 C-34 -8 -44 -34 -30 -52 C-18 -46 -12 -52 0 -70 C12 -52 18 -46 30 -52 C44 -34 34 -8 0 0 Z',
      color,
      '',
      3,
    ),
    pen('M0 -4 V-54 M0 -20 L-20 -36 M0 -20 L20 -36', '#4f7d3c', 2.4, 0.6),
  );

/** A bamboo pole between two points. */
const pole = (x: number, y: number, length: number, isUpright: boolean): string => {
  const drawing =
    solid(`M0 -9 H${length} V9 H0 Z`, BAMBOO, shade(`M0 3 H${length} V10 H0 Z`, 0.16), 3.4) +
    Array.from({ length: Math.floor(length / 96) }, (_, i) => pen(`M${60 + i * 96} -9 q4 9 0 18`, '#8a7236', 3.4)).join(
      '',
    );
  return group(`translate(${x} ${y})${isUpright ? ' rotate(90)' : ''}`, drawing);
};

/** The garden behind the trellis on a summer evening. */
export function garden(): Picture {
  const sky = fade('#8fc9d6', '#cfe6d6', '#fbe6b6');
  const grass = fade('#a5cf7d', '#6fa65a');
  const sun = glow('#fffbe6', '#ffe9a8');
  const cloud = (x: number, y: number, size: number): string =>
    group(
      `translate(${x} ${y}) scale(${size})`,
      path('M0 40 C-26 40 -28 10 -2 10 C0 -16 44 -20 54 2 C70 -18 112 -10 110 14 C140 8 146 40 118 40 Z', {
        fill: '#fffdf4',
        opacity: 0.75,
      }),
    );
  const fence = Array.from({ length: 13 }, (_, i) =>
    solid(`M${i * 60 - 14} 626 l10 -12 l10 12 V706 H${i * 60 - 14} Z`, '#d8b57c', '', 3),
  );
  const tuft = (x: number, y: number, size: number): string =>
    group(
      `translate(${x} ${y}) scale(${size})`,
      path(
        'M0 0 C-6 -20 -16 -28 -24 -32 C-18 -18 -14 -8 -10 0 Z M2 0 C0 -26 6 -40 12 -48 C14 -28 12 -12 10 0 Z M8 0 C16 -16 26 -22 34 -24 C28 -12 22 -4 18 0 Z',
        {
          fill: '#5b9148',
        },
      ),
    );
  return picture('gourd_garden', WIDTH, HEIGHT, [
    sky.def,
    grass.def,
    sun.def,
    box(0, 0, WIDTH, HEIGHT, 0, { fill: sky.paint }),
    group(
      `translate(0 ${ABOVE})`,
      circle(560, 420, 210, { fill: sun.paint, opacity: 0.9 }),
      circle(560, 420, 58, { fill: '#fff6cf' }),
      cloud(60, 330, 1.1),
      cloud(300, 430, 0.8),
      path('M0 560 Q110 450 230 540 T460 520 T720 560 V760 H0 Z', { fill: '#9cc6b0' }),
      path('M0 610 Q150 530 330 596 T720 580 V760 H0 Z', { fill: '#86b888' }),
      // The hut of the gardener.
      solid('M64 560 H196 V640 H64 Z', '#f3e3c0', shade('M150 556 H200 V644 H150 Z', 0.1), 3.4),
      solid('M40 566 Q96 540 128 490 Q160 540 220 566 Q130 552 40 566 Z', '#b98a50', '', 3.6),
      solid('M112 588 H148 V640 H112 Z', '#a9713f', '', 3),
      ...fence,
      pen('M-10 652 H730', '#3a332a', 13),
      pen('M-10 652 H730', '#e2c48c', 8),
      path('M0 694 Q180 672 360 690 T720 682 V1360 H0 Z', { fill: grass.paint }),
      path('M0 850 Q200 800 420 850 T720 820 V1360 H0 Z', { fill: '#ffffff', opacity: 0.12 }),
      ...[
        [40, 730, 1],
        [676, 726, 1.1],
        [300, 716, 0.7],
        [470, 740, 0.8],
        [150, 880, 1.2],
        [600, 890, 1.1],
        [360, 930, 0.9],
      ].map(([x, y, size]) => tuft(x, y, size)),
      ...[
        [90, 800],
        [640, 800],
        [250, 900],
        [520, 930],
      ].map(([x, y]) => circle(x, y, 7, { fill: '#fff6d8' }) + circle(x, y, 3, { fill: '#f0b84a' })),
    ),
  ]);
}

/** The vine on its trellis. It shakes when the bell rings. */
export function vine(): Picture {
  const hanging: [x: number, y: number, size: number, number: number][] = [
    [92, 282, 0.62, 1],
    [206, 232, 0.5, 5],
    [330, 268, 0.6, 4],
    [452, 236, 0.5, 2],
    [562, 286, 0.64, 3],
  ];
  return picture('gourd_vine', 688, 300, [
    pole(0, 34, 688, false),
    pole(0, 92, 688, false),
    ...[70, 250, 430, 610].map((x) => pole(x, 0, 118, true)),
    cord('M-10 60 C80 20 120 120 210 80 S350 20 420 84 S590 110 700 46', '#6f9a4c', 7),
    ...hanging.map(
      ([x, y, size, number]) =>
        pen(`M${x} ${y - 150 * size} C${x - 6} ${y - 190 * size} ${x + 10} 110 ${x} 88`, '#3a332a', 8) +
        pen(`M${x} ${y - 150 * size} C${x - 6} ${y - 190 * size} ${x + 10} 110 ${x} 88`, '#7d9a52', 4) +
        group(`translate(${x} ${y}) scale(${size})`, gourd(number)),
    ),
    ...[
      [20, 100, -20, 0.9],
      [60, 64, 18, 0.8],
      [140, 118, -150, 0.85],
      [160, 76, 10, 0.95],
      [262, 116, 160, 0.85],
      [282, 66, -14, 0.8],
      [384, 118, -170, 0.9],
      [396, 74, 20, 0.85],
      [508, 124, 150, 0.85],
      [520, 84, -10, 0.95],
      [630, 120, -160, 0.9],
      [660, 74, 12, 0.85],
    ].map(([x, y, turn, size], i) => leaf(x, y, turn, size, i % 3 ? '#7fb35c' : '#97c56c')),
    pen('M108 84 c10 24 -14 26 -8 10 M480 92 c12 22 -14 28 -8 10 M596 80 c-12 20 14 26 8 8', '#6f9a4c', 4),
  ]);
}

/** The grass into which a gourd falls. */
export const tuft = picture('gourd_tuft', 128, 44, [
  oval(64, 36, 58, 7, { fill: '#2a1c3a', opacity: 0.16 }),
  form(
    'M8 40 C10 26 4 16 0 12 C14 16 22 26 26 34 C28 18 24 8 22 2 C34 12 40 24 42 34 C46 20 46 12 52 4 C56 16 58 26 58 34 C64 20 70 10 78 4 C76 18 76 26 74 34 C82 22 90 14 102 8 C98 20 94 30 92 36 C104 26 116 20 128 18 C120 26 118 34 116 40 Q62 48 8 40 Z',
    '#7fb35c',
  ),
]);
