/*
 * Draws the pictures of the barracks: a sea that can repeat sideways, the deck in front of it, a
 * soldier, a flag button and the head of a guard. Helpers place a shape by its foot or waterline,
 * and the pictures stack their parts from back to front. The sea and its waves share one width,
 * which the seamless edge depends on.
 */
import { box, circle, fade, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { cloud } from '../art/scenes/land';
import { INK, round, shade, shine, solid } from '../rigs/ink';
import { button } from './buttons';

// ---- the sea passes by. The left edge continues the right one.

const [WIDE, HIGH] = [988, 860];

/**
 * One wave is a crest by q and a trough by t, which mirrors the control point. It ends at the
 * height where it began, so a whole number of waves meets itself at the picture's edges. With
 * count 8 a wave is 988 / 8 = 123.5 long. A quadratic curve reaches half the height of its control
 * point, so high 10 lifts the water by 5.
 */
const swell = (y: number, high: number, count: number, color: string): string => {
  const length = WIDE / count;
  const crests = Array.from({ length: count }, () => `q${length / 4} ${-high} ${length / 2} 0 t${length / 2} 0`);
  return path(`M0 ${y} ${crests.join(' ')} V${HIGH} H0 Z`, { fill: color });
};

/**
 * The origin is the middle of the beach, at the waterline.
 */
const isle = (x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path('M-120 0 Q-96 -44 -60 -38 Q-40 -96 -4 -78 Q28 -112 54 -52 Q94 -48 122 0 Z', { fill: '#79b8a4' }),
    path('M-4 -78 Q28 -112 54 -52 Q94 -48 122 0 H30 Q44 -40 -4 -78 Z', { fill: '#5f9f94' }),
    path('M-130 2 Q0 -12 132 2 Q0 12 -130 2 Z', { fill: '#f6e6b8' }),
  );

const sky = fade('#58b4e0', '#a9dcec', '#e9f4e2');
/**
 * Clouds and isles have to stay clear of the left and right edges, or the seam would cut them. The
 * larger isle ends at x 690 + 132 * 1.25 = 855 of 988. The waves grow higher and longer towards
 * the front, and the first one covers the feet of the isles.
 */
const sea = picture('wdbh_barracks_sea', WIDE, HIGH, [
  sky.def,
  box(0, 0, WIDE, HIGH, 0, { fill: sky.paint }),
  cloud(190, 170, 1.1, 0.9),
  cloud(560, 110, 0.8, 0.75),
  cloud(790, 230, 1, 0.85),
  isle(250, 392, 0.9),
  isle(690, 390, 1.25),
  swell(392, 10, 8, '#62bcc8'),
  swell(440, 14, 6, '#4aaabf'),
  swell(510, 18, 5, '#3896b2'),
  swell(610, 22, 4, '#2b84a2'),
]);

// ---- the deck

const planks = Array.from({ length: 9 }, (_, i) => {
  // Nine boards of 36 fill the deck from y 236 to 560, the lower edge of the picture. The
  // remainders shift the two joints from board to board: board 2 has them at x 120 and 610, board
  // 4 at 160 and 550.
  const y = 236 + i * 36;
  return (
    stroke(`M0 ${y} H720`, '#a9713f', 3) +
    stroke(`M${80 + ((i * 170) % 300)} ${y} v36 M${430 + ((i * 90) % 240)} ${y} v36`, '#a9713f', 3)
  );
}).join('');
/**
 * The last post ends at x 18 + 7 * 96 + 22 = 712, just inside the width of 720.
 */
const posts = Array.from({ length: 8 }, (_, i) => solid(`M${18 + i * 96} 176 h22 v64 h-22 Z`, '#b9763f', '', 3.4)).join(
  '',
);
/**
 * x and y give the middle of the foot, and the tent rises from there, so scaling keeps it on the
 * ground.
 */
const tent = (x: number, y: number, size: number, color: string): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    oval(0, 4, 130, 16, { fill: '#3a2418', opacity: 0.25 }),
    solid('M0 -160 L124 0 H-124 Z', color, shade('M0 -160 L124 0 H40 Z', 0.14), 4.4),
    solid('M0 -116 L44 0 H-44 Z', '#6a3f2a', '', 4),
    stroke('M0 -160 V-196', INK, 5),
    solid('M2 -196 L48 -182 L2 -168 Z', '#e5553f', '', 3.4),
  );
const barrel = (x: number, y: number): string =>
  solid(
    `M${x - 24} ${y - 62} Q${x - 34} ${y - 30} ${x - 24} ${y} H${x + 24} Q${x + 34} ${y - 30} ${x + 24} ${y - 62} Z`,
    '#c98a4e',
    shine(`M${x - 24} ${y - 62} h12 v62 h-12 Z`, 0.3) +
      stroke(`M${x - 30} ${y - 44} h60 M${x - 30} ${y - 18} h60`, '#7a8a94', 6),
    4,
  );
/**
 * The rail comes after the posts and hides their tops. The barrel with the larger y is drawn last
 * because it stands nearer.
 */
const deck = picture('wdbh_barracks_deck', 720, 560, [
  path('M0 226 H720 V560 H0 Z', { fill: '#d9a066' }),
  planks,
  posts,
  solid('M-8 160 H728 V186 H-8 Z', '#d08a4a', shine('M-8 162 H728 V170 H-8 Z', 0.4), 4),
  stroke('M0 236 H720', INK, 4),
  tent(560, 262, 1.15, '#f2d9a0'),
  tent(350, 254, 0.9, '#b9dbe2'),
  barrel(676, 292),
  barrel(632, 306),
]);

// ---- soldiers

const soldier = picture('wdbh_troop', 48, 66, [
  oval(24, 62, 17, 4, { fill: '#3a2418', opacity: 0.3 }),
  stroke('M42 60 V8', INK, 5),
  stroke('M42 60 V8', '#b9763f', 2.6),
  solid('M38 12 L42 0 L46 12 Z', '#e6eef2', '', 2),
  solid('M12 60 V42 C12 32 36 32 36 42 V60 H27 V54 H21 V60 Z', '#3f9f8c', shade('M26 30 H40 V62 H26 Z', 0.14), 2.8),
  solid('M11 46 H37 V51 H11 Z', '#ecb94e', '', 2),
  solid(round(24, 25, 13, 12), '#fbdcb8', '', 2.8),
  solid('M9 23 C9 4 39 4 39 23 Q24 17 9 23 Z', '#5a6f8c', shine('M14 18 C14 10 20 8 24 8 V14 Z', 0.4), 2.8),
  solid('M24 8 C18 0 30 -2 30 2 Z', '#e5553f', '', 2),
  circle(19, 27, 1.8, { fill: INK }),
  circle(29, 27, 1.8, { fill: INK }),
]);

/**
 * The pole is drawn once more after the flag, so that it covers the edge of the cloth.
 */
const army = button(
  'wdbh_barracks_army',
  ['#fde3d8', '#ef9f86'],
  solid('M22 4 V86', INK, '', 5) +
    solid('M24 6 H80 L68 26 L80 46 H24 Z', '#e5553f', shine('M24 6 H80 L76 14 H24 Z', 0.4), 4) +
    stroke('M22 4 V86', '#8a5a34', 6),
);

/** The head of the monsters that guard buildings: stone, with light in its eyes. */
const dusk = fade('#8d7fc4', '#4d4478');
/**
 * The face is symmetrical about x 64, which is where the shaded halves begin. The eyes lie 17 to
 * either side, at 47 and 81, each a faint wide disc under a small bright one.
 */
const guard = picture('head_island_guard', 128, 128, [
  dusk.def,
  box(2, 2, 124, 124, 26, { fill: dusk.paint }),
  circle(92, 34, 30, { fill: '#ffffff', opacity: 0.18 }),
  solid(
    'M18 124 C18 100 36 92 64 92 C92 92 110 100 110 124 Z',
    '#6d7681',
    shade('M64 92 C92 92 110 100 110 124 H64 Z'),
    4,
  ),
  solid('M30 34 L12 8 L46 20 Z M98 34 L116 8 L82 20 Z', '#e8d9b0', '', 4),
  solid(
    'M26 58 C22 26 42 14 64 14 C86 14 106 26 102 58 L96 88 L78 102 H50 L32 88 Z',
    '#9aa5ad',
    shade('M64 14 C86 14 106 26 102 58 L96 88 L78 102 H64 Z') +
      shine('M32 50 C32 32 44 22 58 20 L54 30 C44 32 38 40 38 50 Z'),
    4,
  ),
  solid('M58 12 H70 L67 46 H61 Z', '#d9a23c', '', 3),
  solid('M34 54 L58 62 L54 74 L38 70 Z M94 54 L70 62 L74 74 L90 70 Z', '#2c2a44', '', 3),
  ...[47, 81].flatMap((x) => [
    circle(x, 66, 7, { fill: '#7df0e0', opacity: 0.45 }),
    circle(x, 66, 4, { fill: '#d8fff6' }),
  ]),
  solid(
    'M48 84 H80 L76 92 H52 Z',
    '#2c2a44',
    path('M54 84 L58 92 L62 84 Z M66 84 L70 92 L74 84 Z', { fill: '#e8d9b0' }),
    3,
  ),
  stroke('M86 30 L80 42 L88 50', '#6d7681', 3),
]);

export const barracks: Picture[] = [sea, deck, soldier, army, guard];
