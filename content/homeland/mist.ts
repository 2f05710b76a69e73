/*
 * Draws one bank of mist for each area after the first, with its signpost in front. Puffs are laid
 * out in map px, then everything is moved to the picture's own corner and divided by `SCALE`,
 * because the map enlarges the picture again. Each result pairs the picture with the anchor, the
 * foot of the sign in picture px.
 */
import { oval, type Picture, picture } from '../art/draw';
import { dice } from '../art/scenes/land';
import { line, round, solid } from '../rigs/ink';
import { areas, cornerOf, signs, toPixels } from './island';

/** The factor by which the mist is enlarged on the map. */
const SCALE = 2.35;
/**
 * Must leave room for the largest puff: its radius stays within 122 * 1.04 = 127 px, under the 135
 * px at the sides. Below, 127 * 0.58 + 14 = 88 px fits into 90.
 */
const EDGE = 90;

const sign = (x: number, y: number): string =>
  `<g transform="translate(${x} ${y}) scale(${0.92 / SCALE})">${[
    oval(4, 2, 34, 12, { fill: '#24402f', opacity: 0.25 }),
    line('M0 2 V-92', '#3a332a', 13),
    line('M0 2 V-92', '#a9714a', 8),
    solid('M-44 -92 H34 L52 -72 L34 -52 H-44 Z', '#d9a468'),
    line('M-28 -78 H22 M-28 -66 H12', '#7a4d33', 5),
    solid(round(0, -104, 9, 9), '#f2c75c'),
  ].join('')}</g>`;

/** The mist above the locked gardens of an area, with a sign in front of it. */
export const mists = areas.slice(1).map((gardens, i) => {
  // The first area is skipped, so i = 0 means the second area, `signs[0]` and the name
  // home_mist_2.
  const random = dice(31 + i);
  const post = toPixels(...signs[i]);
  const puffs = gardens.flatMap((garden) => {
    const [a, b] = cornerOf(garden);
    return [0, 3.3, 6.7, 10].flatMap((da) =>
      [0, 3.3, 6.7, 10].map((db) => {
        const [x, y] = toPixels(a + da, b + db);
        return { x, y: y - 14, r: 88 + 34 * random() };
      }),
    );
  });
  const xs = [post[0], ...puffs.map(({ x }) => x)];
  const ys = [post[1], ...puffs.map(({ y }) => y)];
  const [left, top] = [Math.min(...xs) - EDGE * 1.5, Math.min(...ys) - EDGE * 1.5];
  const width = Math.ceil((Math.max(...xs) + EDGE * 1.5 - left) / SCALE);
  const height = Math.ceil((Math.max(...ys) + EDGE - top) / SCALE);
  const anchor = [Math.round((post[0] - left) / SCALE), Math.round((post[1] - top) / SCALE)] as const;
  const layer = (down: number, grow: number, fill: string, opacity: number) =>
    puffs
      .map(({ x, y, r }) =>
        oval((x - left) / SCALE, (y - top + down) / SCALE, (r * grow) / SCALE, (r * grow * 0.58) / SCALE, {
          fill,
          opacity,
        }),
      )
      .join('');
  const drawing: Picture = picture(`home_mist_${i + 2}`, width, height, [
    layer(14, 1.04, '#b9d0da', 0.75),
    layer(0, 1, '#eef4f6', 0.97),
    layer(-16, 0.66, '#ffffff', 0.7),
    sign(...anchor),
  ]);
  return { drawing, anchor };
});
