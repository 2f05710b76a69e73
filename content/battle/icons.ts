/*
 * Builds the small pictures for fights and collects them in `battleIcons`. `web` draws the radar
 * chart, `buff` places centred symbols on a gradient plate, and `speed` draws a badge whose arrows
 * match its factor. The diamonds take their tones from `qualityTones`, so that list's length sets
 * how many exist.
 */
import { box, circle, fade, group, type Picture, path, picture, plainNumber, stroke } from '../art/draw';
import { qualityTones } from '../theme/palette';

const INK = '#3a332a';
/**
 * Spread after a fill to give a shape the ink outline. Keys written after the spread win, which is
 * how the arrows of `speed` get a width of 2 instead of 3.
 */
const line = { stroke: INK, strokeWidth: 3, strokeLinejoin: 'round' };

/** The icon of an effect on a fighter: a symbol on a coloured plate. */
const buff = (name: string, [light, deep]: [string, string], ...sign: string[]): Picture => {
  const face = fade(light, deep);
  return picture(`buff_${name}`, 64, 64, [
    face.def,
    box(3, 3, 58, 58, 15, { fill: face.paint, stroke: '#fffaf0', strokeWidth: 3 }),
    group('translate(32 32)', ...sign),
  ]);
};

/**
 * Drawn around the origin, like all signs given to `buff`, which moves them by 32 to the middle of
 * the plate. The tip at -32 thus touches the top edge of the picture.
 */
const flame = path(
  'M0 22 C-20 20 -18 0 -8 -9 C-8 -2 -3 -1 -3 -7 C-5 -18 3 -26 6 -32 C7 -22 20 -12 17 4 C16 16 10 22 0 22 Z',
  {
    fill: '#ef6a2c',
    ...line,
  },
);

/** Shows one arrow for each speed level. */
export const speed = (factor: number): Picture => {
  // Arrows are 15 wide and start at 48 - 7.5 × factor, which keeps the row centred on 48. With
  // factor 2 they start at 33 and 48, and the row ends at 63.
  const face = fade('#fff1c8', '#e9b84c');
  return picture(`speed_${factor}`, 96, 96, [
    face.def,
    circle(48, 51, 43, { fill: '#2a1c3a', opacity: 0.2 }),
    circle(48, 47, 43, { fill: face.paint, stroke: '#a2701d', strokeWidth: 3 }),
    circle(48, 47, 37, { fill: 'none', stroke: '#fffaf0', strokeWidth: 2, opacity: 0.8 }),
    ...Array.from({ length: factor }, (_, i) =>
      path(`M${48 - factor * 7.5 + i * 15} 22 l15 12 -15 12 Z`, { fill: '#c5523f', ...line, strokeWidth: 2 }),
    ),
    plainNumber(`×${factor}`, 48, 75, 19, INK),
  ]);
};

/** A radar chart with six axes and three rings. */
const web = (): Picture => {
  // Gives corner `i` at distance `r` from the centre (42, 42). Subtracting a quarter turn puts
  // corner 0 at the top: `corner(0, 39)` is "42.0 3.0". Corners `i` and `i + 3` are opposite, so
  // three strokes make all six axes.
  const corner = (i: number, r: number) => {
    const angle = (i * Math.PI) / 3 - Math.PI / 2;
    return `${(42 + r * Math.cos(angle)).toFixed(1)} ${(42 + r * Math.sin(angle)).toFixed(1)}`;
  };
  const ring = (r: number) => `M${[0, 1, 2, 3, 4, 5].map((i) => corner(i, r)).join(' L')} Z`;
  return picture('battle_bm_radarChartBg_1', 84, 84, [
    path(ring(39), { fill: '#16242a', opacity: 0.7, stroke: '#d6c49b', strokeWidth: 2 }),
    path(ring(26), { fill: 'none', stroke: '#d6c49b', strokeWidth: 1, opacity: 0.5 }),
    path(ring(13), { fill: 'none', stroke: '#d6c49b', strokeWidth: 1, opacity: 0.5 }),
    ...[0, 1, 2].map((i) => stroke(`M${corner(i, 39)} L${corner(i + 3, 39)}`, '#d6c49b', 1, { opacity: 0.5 })),
  ]);
};

/**
 * Diamonds are named from 1 in the order of `qualityTones`, and the middle tone is skipped.
 * `map(speed)` also passes an index, which `speed` ignores; a second parameter there would receive
 * it.
 */
export const battleIcons: Picture[] = [
  web(),
  ...qualityTones.map(([light, , dark], i) =>
    picture(`battle_bm_pinzhi_${i + 1}`, 32, 32, [
      path('M16 3 L29 16 L16 29 L3 16 Z', { fill: light, stroke: dark, strokeWidth: 4, strokeLinejoin: 'round' }),
    ]),
  ),
  buff('burn', ['#ffe2b0', '#f0a05a'], flame),
  buff(
    'stun',
    ['#fff3c4', '#e2b84c'],
    ...[0, 1, 2].map((i) =>
      path('M0 -13 L4 -4 L13 -4 L6 2 L9 11 L0 6 L-9 11 L-6 2 L-13 -4 L-4 -4 Z', {
        fill: '#fffaf0',
        ...line,
        transform: `translate(${(i - 1) * 15} ${i % 2 ? -8 : 8}) scale(0.95)`,
      }),
    ),
  ),
  buff(
    'poison',
    ['#dcf5c8', '#86c060'],
    circle(-7, 6, 12, { fill: '#5b9a4a', ...line }),
    circle(10, -9, 8, { fill: '#8fd06a', ...line }),
  ),
  buff(
    'freeze',
    ['#e4f6ff', '#8cc4ea'],
    ...[0, 60, 120].map((turn) =>
      stroke('M0 -22 V22 M-7 -16 L0 -10 L7 -16 M-7 16 L0 10 L7 16', '#ffffff', 5, { transform: `rotate(${turn})` }),
    ),
  ),
  buff('attack', ['#fbdcd5', '#e58672'], path('M0 -24 L18 -4 H8 V20 H-8 V-4 H-18 Z', { fill: '#c5523f', ...line })),
  buff(
    'eye',
    ['#fff3c4', '#e8b04c'],
    path('M-22 0 C-10 -15 10 -15 22 0 C10 15 -10 15 -22 0 Z', { fill: '#fffaf0', ...line }),
    circle(0, 0, 8, { fill: '#c5523f', ...line }),
  ),
  ...[1, 2, 3].map(speed),
];
