/*
 * Draws the pictures of the treasury: its hall, a plaque, the key, four seals and two entry icons.
 * Shapes are listed from back to front, because later ones cover earlier ones. A gradient's def
 * has to be in the same picture as the shapes that use its paint. The key's shapes are kept as a
 * list, so that the item and the shop entry share one drawing.
 */
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { plate } from '../art/entries';
import { form, GOLD, GOLD_DARK, glint, PAPER, pen, RED } from '../art/forms';
import { round } from '../rigs/ink';

/** An underground hall with pillars, torches and gold. */
function hall(): Picture {
  // Many coordinates below are written out for this size, such as 360 for the middle and 674 for
  // the right pillar. Changing the size alone would leave them behind.
  const [width, height] = [720, 1400];
  // Wall and ground are separate gradients, so the floor stands out from the wall behind it.
  const wall = fade('#241f3a', '#3d3358', '#5a4668', '#40304a');
  // Both torches share this glow, so its def is needed only once in the picture.
  const light = glow('#ffcf7a', '#ffb45a');
  const ground = fade('#6d5468', '#3c2d46');
  // x is the middle of the shaft, which is 92 wide. At 46 and 674 the two shafts therefore touch
  // the picture's edges exactly. The lighter strip on the left and the darker one on the right
  // make it look round.
  const pillar = (x: number): string =>
    group(
      `translate(${x} 0)`,
      box(-46, 0, 92, 1000, 0, { fill: '#54426b' }),
      box(-46, 0, 22, 1000, 0, { fill: '#6b5784' }),
      box(22, 0, 24, 1000, 0, { fill: '#41345a' }),
      box(-58, 950, 116, 34, 6, { fill: '#7a6590' }),
      path(
        'M-46 330 C-10 350 10 300 46 320 V350 C10 330 -10 380 -46 360 Z M-46 480 C-10 500 10 450 46 470 V500 C10 480 -10 530 -46 510 Z',
        {
          fill: GOLD,
          opacity: 0.75,
        },
      ),
    );
  // The origin lies between flame and holder: the flame rises to -46 and the holder reaches down
  // to 72. The halo comes first so that it stays behind both.
  const torch = (x: number, y: number): string =>
    group(
      `translate(${x} ${y})`,
      circle(0, 0, 150, { fill: light.paint, opacity: 0.5 }),
      path('M-16 24 H16 L8 72 H-8 Z', { fill: GOLD_DARK }),
      path('M0 -46 C26 -16 26 6 14 24 H-14 C-28 4 -16 -8 -12 -24 C-6 -16 -2 -26 0 -46 Z', { fill: '#f28a38' }),
      path('M0 -18 C14 0 12 12 6 24 H-8 C-16 10 -4 4 0 -18 Z', { fill: '#ffe08a' }),
    );
  // The coins are spread without random numbers, so the picture is the same in each build. They
  // sit 18 apart, and the remainder of i * 37 by 44 makes their heights look irregular: 20, -17
  // and -10 for the first three.
  const heap = (x: number, y: number, size: number): string =>
    group(
      `translate(${x} ${y}) scale(${size})`,
      path('M-150 40 Q-110 -30 -60 -16 Q-30 -70 20 -46 Q70 -60 96 -10 Q140 -10 160 40 Z', { fill: '#d99a34' }),
      path('M-120 40 Q-90 -8 -50 2 Q-24 -42 20 -24 Q60 -34 84 8 Q116 12 130 40 Z', { fill: '#f2c14e' }),
      ...Array.from({ length: 12 }, (_, i) =>
        oval(-100 + i * 18, 20 - ((i * 37) % 44), 12, 8, { fill: '#ffdf7e', stroke: '#b97f24', strokeWidth: 2 }),
      ),
      path('M-18 -36 L-2 -54 L14 -36 L-2 -18 Z', { fill: '#5fc0a4', stroke: '#286257', strokeWidth: 2.5 }),
      path('M56 -12 L68 -26 L80 -12 L68 2 Z', { fill: '#e5698c', stroke: '#8c2a4a', strokeWidth: 2.5 }),
    );
  // Odd rows of bricks are moved left by 85, half of the 170 from brick to brick, which gives a
  // masonry pattern. Five bricks still reach the right edge, since a moved row ends at 595 + 162 =
  // 757. The ground follows pillars and torches to cover the lower ends of the shafts, and the
  // heaps come last to lie on top of it.
  return picture('treasury_hall', width, height, [
    wall.def,
    light.def,
    ground.def,
    box(0, 0, width, height, 0, { fill: wall.paint }),
    ...Array.from({ length: 9 }, (_, row) =>
      Array.from({ length: 5 }, (_, i) =>
        box(i * 170 - (row % 2) * 85, 120 + row * 92, 162, 84, 6, { fill: '#ffffff', opacity: 0.035 }),
      ).join(''),
    ),
    path('M120 900 V480 Q120 260 360 260 Q600 260 600 480 V900 Z', { fill: '#1d1830', opacity: 0.5 }),
    stroke('M120 900 V480 Q120 260 360 260 Q600 260 600 480 V900', '#8d7596', 10),
    pillar(46),
    pillar(674),
    torch(46, 560),
    torch(674, 560),
    path('M0 930 Q360 880 720 930 V1400 H0 Z', { fill: ground.paint }),
    ...Array.from({ length: 5 }, (_, i) =>
      stroke(`M0 ${1000 + 84 * i} Q360 ${956 + 84 * i} 720 ${1000 + 84 * i}`, '#2c2136', 3),
    ),
    heap(70, 960, 0.9),
    heap(656, 956, 0.86),
  ]);
}

/**
 * The dark box is 4 lower than the board and drawn first, so it shows as a shadow below. The
 * turned squares sit 40 from either side, at the middle height of the board.
 */
const plaque = picture('treasury_plaque', 380, 128, [
  box(4, 8, 372, 118, 20, { fill: '#1a1428', opacity: 0.4 }),
  box(4, 4, 372, 116, 20, { fill: '#5b2c3a', stroke: GOLD, strokeWidth: 5 }),
  box(14, 14, 352, 96, 13, { fill: 'none', stroke: '#f6da92', strokeWidth: 2, opacity: 0.7 }),
  ...[40, 340].map((x) =>
    group(`translate(${x} 62) rotate(45)`, box(-9, -9, 18, 18, 3, { fill: '#5fc0a4', stroke: GOLD, strokeWidth: 3 })),
  ),
]);

/**
 * The shaft comes before the head, which covers its upper end. Gem and glint follow on top.
 */
const key = [
  form('M36 40 H52 V82 H36 Z M52 54 H70 V64 H52 Z M52 70 H66 V80 H52 Z', GOLD, 'M45 40 H54 V84 H45 Z'),
  form('M44 4 L56 14 L72 12 L70 28 L80 38 L62 46 H26 L8 38 L18 28 L16 12 L32 14 Z', GOLD, 'M46 4 H84 V48 H46 Z'),
  form(round(44, 28, 11), '#e0604d', 'M46 16 H58 V40 H46 Z'),
  glint('M38 25 Q39 21 43 20', 3),
];

/**
 * The position of a colour pair also picks the character and the number in the name: the third
 * pair gives 珍 and the ending 03. Another pair needs another character in the string, or its
 * lookup would give undefined.
 */
const seals = (
  [
    ['#ffb0a0', '#d8442f'],
    ['#ffd9a0', '#ea8b34'],
    ['#dcc2f6', '#8a5cc4'],
    ['#bcdcf2', '#4c7fa8'],
  ] as const
).map(([light, dark], i) => {
  // Made anew for each seal, since each has its own two colours.
  const shine = fade(light, dark);
  return picture(`tdbk_bm_jcd0${i + 1}`, 52, 52, [
    shine.def,
    path('M26 3 L49 26 L26 49 L3 26 Z', {
      fill: shine.paint,
      stroke: '#3a332a',
      strokeWidth: 3,
      strokeLinejoin: 'round',
    }),
    path('M26 10 L42 26 H10 Z', { fill: '#fff', opacity: 0.35 }),
    brushed('传绝珍佳'[i], 26, 34, 22, { fill: '#fffaf0' }),
  ]);
});

/**
 * Shrinks a drawing made for 88 by 88 to about 58 and moves it into the plate. A point at 88 88
 * lands near 77 75.
 */
const small = (...drawing: string[]): string => group('translate(19 17) scale(0.66)', ...drawing);

/** Pictures of the royal treasury. */
export const treasuryArt: Picture[] = [
  hall(),
  plaque,
  picture('item_king_key', 88, 88, key),
  ...seals,
  plate('entry_treasury_shop', ['#fff3d6', '#f3c667'], small(...key)),
  plate(
    'entry_treasury_odds',
    ['#f1e8f9', '#c9b2e2'],
    small(form('M14 10 H60 V78 H14 Z', PAPER, 'M44 8 H64 V80 H34 Z'), pen('M22 26 H52 M22 40 H52 M22 54 H42', RED, 5)),
  ),
];
