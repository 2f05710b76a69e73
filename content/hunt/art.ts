/*
 * Draws the pictures of the hunt as SVG fragments and gathers them in one list: the palace
 * background, title, bubble, light, items, entry plates and a head frame. Small helpers draw a
 * bubble, branch, weed, fish or hall around a local origin, and the palace places them at various
 * sizes. Later fragments cover earlier ones, so the order in each list is the order of depth.
 * Gradients come as a definition and a paint that refers to it; both have to end up in the same
 * picture. Item drawings are kept as plain lists, so plates and the frame can reuse them.
 */
import { box, brushed, circle, fade, glow, group, type Picture, path, picture, stroke, veil } from '../art/draw';
import { plate } from '../art/entries';
import { cord, form, glint, oval, pen } from '../art/forms';
import { itemDrawing } from '../art/items';
import { frame } from '../art/people';
import { round } from '../rigs/ink';

/**
 * The fill has a quarter of the outline's opacity, 0.125 by default, so things behind stay
 * visible. The highlight sits up and to the left, scaled with the radius: for r = 10 it is 3.5
 * away on both axes and 2 wide in radius. The outline stays 2 wide at any size.
 */
const bubble = (x: number, y: number, r: number, opacity = 0.5): string =>
  circle(x, y, r, { fill: '#ffffff', opacity: opacity * 0.25 }) +
  circle(x, y, r, { fill: 'none', stroke: '#e6fbff', strokeWidth: 2, opacity }) +
  circle(x - r * 0.35, y - r * 0.35, r * 0.2, { fill: '#ffffff', opacity });

/**
 * The origin is the root, so turning tilts the branch about its foot and x, y say where it grows.
 * The line width scales as well: 13 becomes 16.9 at size 1.3, which makes near corals thicker than
 * distant ones.
 */
const branch = (x: number, y: number, size: number, color: string, turn = 0): string =>
  group(
    `translate(${x} ${y}) rotate(${turn}) scale(${size})`,
    stroke(
      'M0 0 C-4 -40 4 -70 -6 -120 M-2 -40 C-30 -60 -38 -80 -36 -110 M2 -56 C26 -70 36 -90 32 -124 M-30 -84 C-48 -92 -56 -104 -54 -122 M28 -92 C46 -98 54 -112 52 -130',
      color,
      13,
    ),
  );

/**
 * Two blades rise from y = 0 to -150 at most. Their feet span 0 to 44, so x is the left foot and
 * not the middle.
 */
const weed = (x: number, y: number, size: number, color: string): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path('M0 0 C-26 -50 20 -90 -8 -150 C30 -100 -6 -50 18 0 Z M26 0 C12 -40 44 -70 26 -112 C58 -72 32 -40 44 0 Z', {
      fill: color,
    }),
  );

/**
 * Looks to the right; a negative size mirrors it to look left. The absolute value for the height
 * keeps a mirrored fish from also turning upside down: -0.7 becomes scale(-0.7 0.7).
 */
const fish = (x: number, y: number, size: number, color: string): string =>
  group(
    `translate(${x} ${y}) scale(${size} ${Math.abs(size)})`,
    path('M-34 0 C-16 -18 14 -16 30 0 C14 16 -16 18 -34 0 Z M-28 0 L-52 -14 C-46 -4 -46 4 -52 14 Z', { fill: color }),
    circle(18, -3, 2.6, { fill: '#fffdf2' }),
  );

/** Distant roofs of the dragon's palace in the water. */
const hall = (x: number, y: number, size: number, color: string): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path(
      'M-120 0 V-60 H-150 C-130 -68 -116 -80 -108 -94 H108 C116 -80 130 -68 150 -60 H120 V0 Z M-76 -94 V-130 H-102 C-84 -138 -72 -150 -66 -164 H66 C72 -150 84 -138 102 -130 H76 V-94 Z M-34 -164 C-20 -176 -8 -190 0 -212 C8 -190 20 -176 34 -164 Z',
      { fill: color },
    ),
  );

/**
 * Paints from back to front: water, glow and rays first, then the distant halls, three layers of
 * sea floor that get darker towards the viewer, and finally plants, fish and bubbles. A ray is
 * given by x values at the top and at y = 860: [280, 330, 130, 290] runs from 280–360 down to
 * 130–290, since 30 is added to the second.
 */
function palace(): Picture {
  // The definitions of this and the next two gradients go first into the picture; without them the
  // paints would refer to nothing.
  const water = fade('#7fe0dc', '#2ba6b4', '#14688c', '#0f3f6b', '#0a2a4d');
  const sun = glow('#f2fffb', '#8ff0e6');
  const ray = veil('#e9fffa', 0.34, 0);
  return picture('hunt_palace', 720, 1280, [
    water.def,
    sun.def,
    ray.def,
    box(0, 0, 720, 1280, 0, { fill: water.paint }),
    circle(360, 10, 380, { fill: sun.paint, opacity: 0.8 }),
    ...[
      [150, 60, -60, 190],
      [280, 330, 130, 290],
      [420, 480, 470, 640],
      [560, 610, 690, 840],
    ].map(([a, b, c, d]) => path(`M${a} 0 H${b + 30} L${d} 860 H${c} Z`, { fill: ray.paint })),
    hall(360, 470, 1.35, '#2b8aa4'),
    hall(130, 500, 0.8, '#257c9a'),
    hall(600, 494, 0.74, '#257c9a'),
    path('M0 500 Q180 448 360 486 T720 470 V1280 H0 Z', { fill: '#13597f' }),
    path('M0 1060 Q200 1000 380 1040 T720 1010 V1280 H0 Z', { fill: '#0d3a60' }),
    path('M0 1190 Q240 1130 420 1170 T720 1150 V1280 H0 Z', { fill: '#0a2b4c' }),
    branch(30, 1130, 1.3, '#d0607c', -8),
    branch(694, 1110, 1.2, '#e08a5e', 10),
    branch(672, 480, 0.6, '#c46488', 6),
    branch(44, 500, 0.56, '#d98a6a', -6),
    weed(96, 1150, 1, '#1f7f78'),
    weed(596, 1140, 1.1, '#1c7272'),
    fish(110, 262, 0.8, '#f6b65c'),
    fish(160, 288, 0.5, '#f6b65c'),
    fish(610, 236, -0.7, '#f08a72'),
    ...[
      [70, 380, 9],
      [98, 340, 5],
      [650, 390, 8],
      [636, 350, 5],
      [350, 220, 6],
      [40, 900, 10],
      [690, 840, 9],
    ].map(([x, y, r]) => bubble(x, y, r)),
  ]);
}

/**
 * The words are drawn twice. The dark copy lies 2 lower with a stroke of 16, of which 8 stick out
 * around the letters as an outline; the bright copy must come second, or it would be covered.
 */
const title = picture('hunt_title', 420, 118, [
  path('M18 34 C60 22 360 22 402 34 L392 62 L402 90 C360 78 60 78 18 90 L28 62 Z', { fill: '#126a86' }),
  path('M30 42 C80 32 340 32 390 42 M30 82 C80 72 340 72 390 82', {
    fill: 'none',
    stroke: '#f2c765',
    strokeWidth: 3,
  }),
  brushed('龙宫探宝', 210, 94, 82, { fill: '#0c3350', stroke: '#0c3350', strokeWidth: 16, strokeLinejoin: 'round' }),
  brushed('龙宫探宝', 210, 92, 82, { fill: '#fff3cf' }),
]);

/** The bubble around an item above its shell. */
const float = picture('hunt_bubble', 104, 104, [
  (() => {
    // The function called on the spot keeps definition and paint in one fragment. Its local name
    // hides the picture of the same name declared below.
    const light = glow('#ffffff', '#bff2f4', 0.55);
    return light.def + circle(52, 52, 48, { fill: light.paint, opacity: 0.5 });
  })(),
  circle(52, 52, 48, { fill: 'none', stroke: '#eafdff', strokeWidth: 3, opacity: 0.85 }),
  stroke('M20 42 Q26 24 42 18', '#ffffff', 6, { opacity: 0.9 }),
]);

/**
 * The disc has radius 78 around the middle of a 160 square, which leaves a margin of 2, so its
 * edge isn't cut off.
 */
const light = picture('hunt_light', 160, 160, [
  (() => {
    const shine = glow('#fffbe0', '#ffd970');
    return shine.def + circle(80, 80, 78, { fill: shine.paint });
  })(),
  circle(80, 80, 60, { fill: 'none', stroke: '#fff2b8', strokeWidth: 5 }),
]);

/**
 * Drawn for an 88 by 88 square, like the two items below. It is used at full size for the item and
 * shrunk for the gifts plate and the bottom of the head frame, so an edit here changes all three.
 */
const pearl = [
  oval(44, 76, 26, 6, { fill: '#2a1c3a', opacity: 0.16 }),
  form(round(44, 42, 31), '#bfeaf2', 'M60 12 C84 34 78 72 40 74 H90 V12 Z'),
  pen('M22 48 C30 58 36 40 46 50 S62 44 66 50 M28 34 C34 40 40 28 48 36', '#4ba3bb', 3.6),
  glint('M24 34 Q28 20 40 17', 5.5),
];
/**
 * Also appears twice on the head frame, at 0.42 of its size in both upper corners.
 */
const coral = [
  cord(
    'M44 80 C42 60 46 50 42 18 M44 58 C28 50 24 38 24 24 M44 48 C58 42 64 32 62 16 M28 40 C16 36 14 30 14 22',
    '#ee6f6a',
    9,
  ),
  glint('M40 24 V40', 3),
];
/**
 * The sign is centred at x = 44, the middle of the base that spans 18 to 70. It comes last, so
 * that the base doesn't cover it.
 */
const seal = [
  form('M18 46 H70 V78 H18 Z', '#6fc0a4', 'M46 42 H76 V82 H46 Z'),
  form('M24 46 C18 20 36 12 44 22 C50 8 72 18 64 46 Z', '#8fd6bb', 'M50 10 H74 V50 H48 Z'),
  pen('M32 36 C36 28 44 36 50 30 M52 24 V28', '#286257', 3.4),
  brushed('龙', 44, 73, 24, { fill: '#286257' }),
];

/**
 * Read-only pairs, so the plates get a fresh copy through a spread. Trade and pools use this one;
 * gifts, tasks and double use the sand below.
 */
const sea = ['#dff6f7', '#8fd0dc'] as const;
const sand = ['#fff3d6', '#f0c67a'] as const;
/**
 * Fits an 88 square into about 58 by 58 on a plate. The middle of the drawing, 44, lands near 48
 * across and 47 down.
 */
const small = (...drawing: string[]): string => group('translate(19 18) scale(0.66)', ...drawing);

/** The sea floor with the dragon's treasures. */
export const huntArt: Picture[] = [
  palace(),
  title,
  float,
  light,
  picture('item_water_pearl', 88, 88, pearl),
  picture('item_coral', 88, 88, coral),
  picture('item_dragon_seal', 88, 88, seal),
  plate('entry_hunt_gifts', [...sand], small(...pearl)),
  plate('entry_hunt_trade', [...sea], small(...coral)),
  plate('entry_hunt_tasks', [...sand], small(itemDrawing('scroll'))),
  plate(
    'entry_hunt_pools',
    [...sea],
    small(
      form('M10 46 C4 14 28 10 44 10 C60 10 84 14 78 46 Q44 62 10 46 Z', '#a884d6', 'M52 6 H84 V56 H50 Z'),
      pen('M44 50 V16 M30 48 L22 20 M58 48 L66 20', '#5f4a8c', 3),
      form('M8 50 Q44 66 80 50 C78 72 60 78 44 78 C28 78 10 72 8 50 Z', '#c6abe8', 'M54 46 H84 V82 H46 Z'),
    ),
  ),
  plate(
    'entry_hunt_double',
    [...sand],
    small(
      form(
        'M44 8 C60 34 72 44 72 58 A28 28 0 1 1 16 58 C16 44 28 34 44 8 Z',
        '#cf5b46',
        'M50 4 H80 V90 H46 C66 76 64 44 50 4 Z',
      ),
      glint('M30 58 Q30 68 38 74', 5),
    ),
  ),
  frame(
    'head_frame_dragon',
    ['#aee6ea', '#2f93a8', '#14506b'],
    group('translate(47 92) scale(0.54)', ...pearl) +
      group('translate(-2 -2) scale(0.42)', ...coral) +
      group('translate(104 -2) scale(0.42)', ...coral),
  ),
];
