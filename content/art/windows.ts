/*
 * Draws the parts windows are made of: frames, sheets, covers, a repeating pattern, a page, tabs
 * and ribbons. Each builder layers boxes from back to front, and most pass a middle area that
 * stays clear of corners and ornaments. Where `shadow` is used, the picture is 8 units higher than
 * wide, because the lowest shadow box falls 7 below its start.
 */
import { box, c, circle, fade, group, type Picture, path, picture } from './draw';

/**
 * `paper` holds the gradient of the surface, `edge` the outermost outline, and `line` the fine
 * inner line, including the corner ornaments of a frame.
 */
interface Sheet {
  paper: [top: string, bottom: string];
  edge: string;
  line: string;
}

const PAGE: [string, string] = ['#fdf8ec', '#f5ebd5'];
const JADE: [string, string] = ['#4b9585', '#2c6559'];
const DARK_JADE = '#1d463d';
const GOLD = '#e2bd6a';

/** The soft shadow below a box. */
const shadow = (width: number, height: number, radius: number): string =>
  [7, 5, 3].map((fall) => box(2, 2 + fall, width, height, radius, { fill: '#2a1c3a', opacity: 0.07 })).join('');

/** A frame with a fine line of gold, hollow corners, and a bead in each. */
function frame(name: string, rim: [string, string], { paper, edge, line }: Sheet): Picture {
  const [outer, inner] = [fade(...rim), fade(...paper)];
  // One corner is drawn at the top left and turned three times around 64 64, the centre of the 128
  // by 128 frame rather than of the higher picture. Its lines run up to 64 on both sides, so the
  // four copies meet and form a closed line. The arc bends inwards and leaves space for the bead
  // at 21.5 21.5.
  const corner = [0, 90, 180, 270].map((turn) =>
    group(
      `rotate(${turn} 64 64)`,
      path('M64 17.500 H34 A15 15 0 0 1 17.500 34 V64', { fill: 'none', stroke: line, strokeWidth: 1.6 }),
      path('M21.500 17 L26 21.500 L21.500 26 L17 21.500 Z', { fill: line }),
    ),
  );
  // The middle area spans 48 to 80 both ways. The corner arcs end at 34, so just straight lines
  // cross it. Below it remain 56 units instead of 48, which include the shadow.
  return picture(
    name,
    128,
    136,
    [
      outer.def,
      inner.def,
      shadow(124, 124, 24),
      box(2, 2, 124, 124, 24, { fill: outer.paint, stroke: edge, strokeWidth: 2 }),
      box(4, 4, 120, 120, 22, { fill: 'none', stroke: '#fff', strokeWidth: 1.5, opacity: 0.28 }),
      box(10, 10, 108, 108, 17, { fill: inner.paint, stroke: line, strokeWidth: 2.5 }),
      ...corner,
    ],
    [48, 48, 32, 32],
  );
}

/** A smaller sheet for content above or inside a window. */
function sheet(name: string, { paper, edge, line }: Sheet): Picture {
  const ground = fade(...paper);
  return picture(
    name,
    96,
    104,
    [
      ground.def,
      shadow(92, 92, 18),
      box(3, 3, 90, 90, 18, { fill: ground.paint, stroke: edge, strokeWidth: 2 }),
      box(8, 8, 80, 80, 13, { fill: 'none', stroke: line, strokeWidth: 1.5, opacity: 0.8 }),
    ],
    [34, 34, 28, 28],
  );
}

/** The backgrounds of window pages: full screen for large windows, with round corners for small ones. */
function covers(): Picture[] {
  const wide = fade('#43897b', '#2a5f55');
  const small = fade(...JADE);
  return [
    picture('panel_ground', 32, 96, [wide.def, box(0, 0, 32, 96, 0, { fill: wide.paint })], [8, 8, 16, 80]),
    picture(
      'panel_cover',
      96,
      104,
      [
        small.def,
        shadow(92, 92, 24),
        box(2, 2, 92, 92, 24, { fill: small.paint, stroke: DARK_JADE, strokeWidth: 2 }),
        box(4, 4, 88, 88, 22, { fill: 'none', stroke: '#fff', strokeWidth: 1.5, opacity: 0.3 }),
      ],
      [34, 34, 28, 28],
    ),
  ];
}

/** A wave pattern for jade backgrounds that can be repeated in both directions. */
function waves(): Picture {
  const wave = (x: number, y: number): string =>
    [24, 17, 10].map((r) => circle(x, y, r, { fill: '#2f6a5e', stroke: '#6fb0a0', strokeWidth: 1.6 })).join('');
  // Odd rows are shifted by half a wave, and each row covers part of the one above. The pattern
  // repeats after 48 across and 24 down, exactly the size of the picture: the disc cut off at x 0
  // continues in the one at 48.
  const rows = [0, 12, 24, 36, 48].map((y, row) => (row % 2 ? [0, 48] : [-24, 24, 72]).map((x) => wave(x, y)).join(''));
  // The opacity belongs to the whole group. On single discs it would let the covered ones show
  // through.
  return picture('pattern_waves', 48, 24, [`<g opacity="0.3">${rows.join('')}</g>`]);
}

function page(): Picture {
  const paper = fade(...PAGE);
  return picture(
    'panel_page',
    96,
    96,
    [
      paper.def,
      box(1, 1, 94, 94, 20, { fill: DARK_JADE, opacity: 0.5 }),
      box(3, 3, 90, 90, 18, { fill: paper.paint, stroke: GOLD, strokeWidth: 3 }),
      box(8.5, 8.5, 79, 79, 13, { fill: 'none', stroke: '#d9bd80', strokeWidth: 1.4, opacity: 0.8 }),
    ],
    [32, 32, 32, 32],
  );
}

function tab(name: string, selected: boolean): Picture {
  const face = selected ? fade('#fffdf6', '#f3e3bd') : fade('#2f6b5f', '#3a7c6f');
  const edge = selected ? { stroke: c('gold'), strokeWidth: 3.5 } : { stroke: '#6fb0a0', strokeWidth: 2 };
  return picture(
    name,
    80,
    64,
    [
      face.def,
      box(2, 6, 76, 57, 18, { fill: '#12322b', opacity: 0.35 }),
      box(2, 2, 76, 57, 18, { fill: face.paint, ...edge }),
      selected ? box(5.5, 5.5, 69, 50, 14.5, { fill: 'none', stroke: '#fff', strokeWidth: 1.5, opacity: 0.8 }) : '',
    ],
    [28, 26, 24, 14],
  );
}

export function ribbon(name: string, from: string, to: string, edge: string): Picture {
  const fill = fade(from, to);
  // Draws the left tail; `flip` places it or mirrors it. The right one maps x to 175 - x, so it
  // spans 145 to 175 against 1 to 31 on the left. Both are drawn before the band, which hides
  // their inner ends.
  const tail = (flip: string) =>
    group(
      flip,
      path('M0 16 H30 V54 H0 L11 35 Z', { fill: to, stroke: edge, strokeWidth: 2, strokeLinejoin: 'round' }),
      path('M16 48 L30 54 V48 Z', { fill: edge }),
      path('M0 16 H30 V54 H0 L11 35 Z', { fill: '#2a1c3a', opacity: 0.16 }),
    );
  return picture(
    name,
    176,
    60,
    [
      fill.def,
      tail('translate(1 0)'),
      tail('translate(175 0) scale(-1 1)'),
      path('M18 12 Q18 4 26 4 H150 Q158 4 158 12 V40 Q158 48 150 48 H26 Q18 48 18 40 Z', {
        fill: fill.paint,
        stroke: edge,
        strokeWidth: 2,
      }),
      path('M30 9 H146 A8 8 0 0 0 153 16 V36 A8 8 0 0 0 146 43 H30 A8 8 0 0 0 23 36 V16 A8 8 0 0 0 30 9 Z', {
        fill: 'none',
        stroke: '#fff',
        strokeWidth: 1.5,
        opacity: 0.6,
      }),
    ],
    [48, 0, 80, 60],
  );
}

/** The parts of windows. */
export const windows: Picture[] = [
  frame('panel_window', JADE, { paper: PAGE, edge: DARK_JADE, line: '#d3ae62' }),
  frame('panel_night', ['#35565a', '#243c44'], { paper: ['#35565a', '#243c44'], edge: '#16282e', line: '#c9a65c' }),
  ...covers(),
  waves(),
  page(),
  sheet('panel_dark', { paper: ['#3b4a50', '#2a363c'], edge: '#1d262b', line: '#7f9a94' }),
  sheet('panel_tips', { paper: ['#fffdf6', '#f8f0dd'], edge: '#b99a5a', line: '#ead9ae' }),
  tab('tab_selected', true),
  tab('tab_normal', false),
  ribbon('ribbon_gold', '#f3ca74', '#d59c37', '#9d6a1a'),
  ribbon('ribbon_jade', '#66ae9c', '#37806f', '#235950'),
  ribbon('ribbon_red', '#dd7a66', '#b84836', '#7e2d20'),
];
