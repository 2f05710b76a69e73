/*
 * Builds the still pictures of the battle scene from SVG shapes: water, bridge, shadows, missiles,
 * star badges and the coloured screen edges. Small helpers return markup text, and `picture` binds
 * that text to a name and a size. The results leave in two lists, `scenery` and `ground`, so
 * whoever needs all of them has to take both. Scattered details come from remainders of an index,
 * so repeated builds give the same drawing.
 */
import { box, brushed, circle, fade, glow, oval, type Picture, path, picture, stroke } from '../art/draw';
import { INK, line, shade, solid } from '../rigs/ink';

const range = (count: number): number[] => Array.from({ length: count }, (_, i) => i);

/** Dark teal water with a lighter road between the ships, and reeds at its edges. */
function water(): Picture {
  const deep = fade('#15414f', '#1f6470', '#2a7a80', '#1f6470', '#143c4a');
  const road = glow('#5fb7ae', '#2a7a80');
  return picture('doubleTower_water', 960, 1700, [
    deep.def,
    road.def,
    box(0, 0, 960, 1700, 0, { fill: deep.paint }),
    oval(480, 780, 420, 560, { fill: road.paint, opacity: 0.7 }),
    ...range(46).map((i) => {
      // Multiplying by 397 and 211 before the remainder spreads neighbouring ripples far apart: i
      // = 1 lands at (337, 241) and i = 2 at (734, 452). Some start left of the edge, down to x =
      // -60.
      const [x, y] = [((i * 397) % 1000) - 60, 30 + ((i * 211) % 1660)];
      const width = 50 + ((i * 37) % 70);
      return stroke(`M${x} ${y} q${width / 4} -9 ${width / 2} 0 t${width / 2} 0`, '#9fe0d4', 4, {
        opacity: 0.14 + (i % 4) * 0.05,
      });
    }),
    ...[130, 830].flatMap((x, side) =>
      range(9).map((i) => {
        const y = 480 + i * 82 + (side ? 30 : 0);
        // Plants are pushed away from the middle of the water, by 0 to 45. For i = 2 the offset is
        // 58 % 46 = 12, giving x = 118 on the left and 842 on the right.
        const at = x + (side ? 1 : -1) * ((i * 29) % 46);
        return (
          oval(at, y, 34, 12, { fill: '#0f3540', opacity: 0.4 }) +
          (i % 3 === 1
            ? oval(at, y - 3, 30, 11, { fill: '#4f9a68' }) + circle(at + 6, y - 9, 8, { fill: '#f3a0ba' })
            : [-14, -4, 6, 15]
                .map((dx, k) =>
                  stroke(`M${at + dx} ${y} q${dx / 3} -26 ${dx} -${38 + k * 5}`, k % 2 ? '#5f9e68' : '#3f7f5c', 6),
                )
                .join(''))
        );
      }),
    ),
  ]);
}

const BRIDGE = { width: 104, length: 560, plank: 20 };

/** Planks from one point of a bridge to another one. */
export const planks = (from: number, to: number): string =>
  range(Math.ceil((to - from) / BRIDGE.plank))
    .map((step) => {
      // Planks are numbered from the start of the bridge, not of the piece, so a piece drawn alone
      // keeps the shifts and colours it has in the whole bridge. `planks(200, 300)` draws numbers
      // 10 to 14, the first at y = 200. `to` must not pass 560, or the height below becomes zero
      // or negative.
      const i = Math.round(from / BRIDGE.plank) + step;
      const shift = (i * 7) % 5;
      const y = i * BRIDGE.plank;
      return box(8 + shift, y, 88 - shift, Math.min(17, BRIDGE.length - y), 4, {
        fill: ['#c58d56', '#b87f4a', '#cf9a62'][i % 3],
        stroke: INK,
        strokeWidth: 2.4,
      });
    })
    .join('');
export const rope = (x: number): string =>
  stroke(`M${x} 0 V${BRIDGE.length}`, INK, 10) +
  stroke(`M${x} 0 V${BRIDGE.length}`, '#e7cf9c', 5, { strokeDasharray: '12 5', strokeLinecap: 'butt' });
export const underBridge = (): string => box(6, 0, 92, BRIDGE.length, 0, { fill: '#0d2f3a', opacity: 0.35 });

const bridge = (): Picture =>
  picture('doubleTower_bridge', BRIDGE.width, BRIDGE.length, [
    underBridge(),
    planks(0, BRIDGE.length),
    rope(7),
    rope(97),
  ]);

/**
 * The name doubles as the gradient's id, so it must be unique and fit for `url(#...)`. The shape
 * reaches past the picture by 120 at the sides and 220 above and below, which leaves the middle of
 * a side edge faint, while the corners reach an opacity of about 0.55.
 */
const edge = (name: string, color: string): Picture => {
  const light = glow(color, color, 0);
  return picture(name, 360, 640, [
    `<radialGradient id="${name}"><stop offset="0.55" stop-color="${color}" stop-opacity="0"/><stop offset="1" stop-color="${color}" stop-opacity="0.85"/></radialGradient>`,
    light.def,
    path('M-120 -220 H480 V860 H-120 Z', { fill: `url(#${name})` }),
  ]);
};

/** Stars of heroes on the chariot. */
const star = (color: string, count: number): Picture =>
  picture(
    `common_star_quality_${count + 1}`,
    48,
    48,
    solid(
      'M24 4 L30 17 L44 18 L34 28 L37 42 L24 35 L11 42 L14 28 L4 18 L18 17 Z',
      color,
      shade('M24 0 H50 V50 H24 Z', 0.12),
      3.4,
    ) +
      brushed(`${count}`, 24, 33, 22, { fill: '#ffffff', stroke: INK, strokeWidth: 3 }) +
      brushed(`${count}`, 24, 33, 22, { fill: '#ffffff' }),
  );

export const scenery: Picture[] = [
  ...['#6cc06a', '#4c9fe8', '#a670e0', '#f2ac34'].map((color, i) => star(color, i + 1)),
  bridge(),
  picture('dt_soldier_shadow', 100, 34, oval(50, 17, 34, 12, { fill: '#1a0f14', opacity: 0.34 })),
  picture(
    'doubleTower_bm_arrow',
    48,
    52,
    solid('M24 48 L4 24 H15 V5 H33 V24 H44 Z', '#ffd24a', shade('M24 0 H50 V52 H24 Z', 0.14), 4),
  ),
  picture(
    'doubleTower_txt_miss',
    96,
    50,
    brushed('闪避', 48, 38, 40, { fill: '#35506a', stroke: '#35506a', strokeWidth: 8 }) +
      brushed('闪避', 48, 38, 40, { fill: '#ffffff' }),
  ),
  picture(
    'dt_arrow',
    56,
    20,
    line('M4 10 H42', INK, 7) +
      line('M5 10 H42', '#c58d56', 3.4) +
      solid('M40 3 L54 10 L40 17 Z', '#eaf2f6', '', 2.6) +
      line('M4 4 L12 10 L4 16', '#e2694f', 4),
  ),
  picture(
    'dt_stone',
    34,
    34,
    solid('M6 18 L10 6 L22 4 L30 14 L27 27 L14 30 Z', '#a8a296', shade('M18 0 H36 V36 H18 Z', 0.18), 3),
  ),
  picture(
    'dt_spark',
    34,
    34,
    circle(17, 17, 15, { fill: '#8fe3ff', opacity: 0.45 }) +
      solid('M17 3 L21 13 L31 17 L21 21 L17 31 L13 21 L3 17 L13 13 Z', '#fdfcff', '', 2.4),
  ),
  edge('doubleTower_alarm', '#d8321e'),
  edge('doubleTower_heavyHit', '#ffe2c4'),
];
/** A pattern that drifts over the water. */
const waves = picture(
  'doubleTower_waves',
  320,
  320,
  range(7).map((i) => {
    // The rightmost wave starts at x = 214 (i = 2) and is 56 long, so it ends at 270. Nothing
    // touches the border of 320, and repeated tiles show no cut lines.
    const [x, y] = [20 + ((i * 97) % 210), 24 + i * 44];
    return (
      stroke(`M${x} ${y} q14 -8 28 0 t28 0`, '#d6fff4', 4, { opacity: 0.22 }) +
      (i % 3 ? '' : circle(x + 70, y + 8, 3, { fill: '#eafffa', opacity: 0.4 }))
    );
  }),
);

export const ground = [water(), waves];
