/*
 * Draws the pictures of the knife throwing event as SVG and collects them in knifeArt under two
 * keys. Pieces are listed from back to front, since a later piece covers an earlier one, and y
 * grows downwards. The pieces of the knife are shared by the thrown and the stuck knife, an item
 * icon and the title, so a change to them shows in all of these. In the same way HEAPS and jar
 * feed both the small icons of the pool and its large pictures.
 */
import { box, brushed, c, fade, glow, group, type Picture, path, picture } from '../art/draw';
import { circle, form, GOLD, glint, oval, pen, STEEL, WOOD } from '../art/forms';
import { boulder, cloud, dice, disc, HEIGHT, hill, mist, range, sky, WIDTH } from '../art/scenes/land';
import { round, shade, shine, solid } from '../rigs/ink';

/** Points up, with its tip at 0, 0. */
export const knife = [
  form('M0 0 C15 22 17 50 9 72 H-9 C-17 50 -15 22 0 0 Z', STEEL, 'M0 0 C22 20 22 52 9 74 H1 Z'),
  pen('M0 10 V64', '#8fa3b0', 2.4),
  form('M-15 70 H15 L12 80 H-12 Z', GOLD),
  form('M-6 80 H6 L5 104 H-5 Z', '#a63f35', 'M1 78 H9 V106 H0 Z'),
  form(round(0, 111, 8), GOLD),
  circle(0, 111, 3.2, { fill: '#3a332a' }),
  glint('M-6 26 Q-8 44 -5 58', 3),
];

/**
 * The shift by 24 and 5 puts the tip in the middle, just below the upper edge; the round end of
 * the handle reaches 119 + 5 = 124 of the 128. The stuck knife has the same canvas and shift, so
 * both line up when one replaces the other. It draws its own blade, cut off at y 19, and takes the
 * rest with slice(2), so the first two pieces of knife must stay the blade and its middle line.
 */
const thrown = picture('knife_thrown', 48, 128, group('translate(24 5)', ...knife));
/** The tip is in the wood. */
const stuck = picture(
  'knife_stuck',
  48,
  128,
  group(
    'translate(24 5)',
    oval(0, 19, 16, 5, { fill: '#3a2618' }),
    form('M-13 19 H13 C17 36 15 56 9 72 H-9 C-15 56 -17 36 -13 19 Z', STEEL, 'M0 10 C22 20 22 52 9 74 H1 Z'),
    pen('M0 26 V64', '#8fa3b0', 2.4),
    ...knife.slice(2),
  ),
);
/**
 * Starts at y 118, just inside the round end of the handle, so that no gap shows. It hangs down to
 * 150, too long for the canvas of the thrown knife, and is used only in the item icon, where
 * everything is scaled down.
 */
const tassel = pen(
  'M0 118 C-8 128 -2 138 -10 148 M0 118 C4 130 -2 138 4 150 M0 118 C12 126 8 138 16 146',
  '#cf5b46',
  4.5,
);

/**
 * The knife's tip is its origin, so translate says where the tip goes and rotate swings the handle
 * around it. For the first knife the tip is at 68 10, and the turn by 42 degrees brings the handle
 * to the lower left.
 */
const things = [
  picture('item_throwing_knife', 88, 88, [
    group('translate(68 10) rotate(42) scale(0.62)', ...knife, tassel),
    group('translate(30 6) rotate(8) scale(0.5)', ...knife),
  ]),
  picture('item_target_plaque', 88, 88, [
    pen('M44 6 V20', '#cf5b46', 5),
    form('M20 18 H68 L74 30 V74 L66 82 H22 L14 74 V30 Z', WOOD, 'M52 16 H80 V86 H44 Z'),
    circle(44, 50, 21, { fill: '#fdf3dc' }),
    circle(44, 50, 15, { fill: '#cf5b46' }),
    circle(44, 50, 9, { fill: '#fdf3dc' }),
    circle(44, 50, 4, { fill: '#cf5b46' }),
  ]),
  picture('item_archer_title', 88, 88, [
    form('M30 40 L22 82 L34 74 L44 84 L54 74 L66 82 L58 40 Z', '#5f8fb8', 'M46 40 H66 V84 H46 Z'),
    form(round(44, 34, 26), GOLD),
    circle(44, 34, 18, { fill: '#cf5b46' }),
    circle(44, 34, 11, { fill: '#fdf3dc' }),
    circle(44, 34, 5, { fill: '#cf5b46' }),
  ]),
];

/**
 * The negative y scale turns both knives over: the tips are at y 48, near the lower edge, and the
 * handles point up. The turns by -8 and 8 degrees lean the handles outwards, away from the
 * writing.
 */
const title = (): Picture => {
  // Both halves of the gradient are needed: def puts it into the picture, and paint lets the box
  // refer to it.
  const face = fade('#eaf4fb', '#a9cbe3');
  return picture('title_archer', 196, 56, [
    face.def,
    box(24, 10, 148, 36, 18, { fill: face.paint, stroke: c('blueDeep'), strokeWidth: 2.5 }),
    group('translate(22 48) rotate(-8) scale(0.34 -0.34)', ...knife),
    group('translate(174 48) rotate(8) scale(0.34 -0.34)', ...knife),
    brushed('百步穿杨', 98, 37, 26, { fill: c('blueDeep') }),
  ]);
};

// ---- the pool: a jar that fills up

const ingot = (x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    form(
      'M-30 -8 C-22 -2 -14 -2 -10 -6 C-8 -20 8 -20 10 -6 C14 -2 22 -2 30 -8 C28 10 18 16 0 16 C-18 16 -28 10 -30 -8 Z',
      GOLD,
      'M4 -20 H34 V18 H-4 Z',
    ),
    glint('M-20 2 Q-14 8 -6 9', 3),
  );
/**
 * Centres of the ingots for the three stages of the pool, with 1, 3 and 5 of them. Within a heap
 * the lower ones come first, so that the upper ones lie on top. Both sets of pool pictures take
 * their number from the place in this list, so another heap adds a picture to each set.
 */
const HEAPS = [
  [[0, -6]],
  [
    [-20, -4],
    [20, -4],
    [0, -20],
  ],
  [
    [-34, -2],
    [34, -2],
    [-16, -18],
    [18, -18],
    [0, -36],
  ],
] as const;
/**
 * Is drawn after the heap and hides its foot. An ingot at y -6 with size 0.86 reaches down to
 * about 8, behind the rim, which ends at 6, and the body, which starts at 0. So the gold seems to
 * be inside.
 */
const jar = [
  solid(
    'M-44 0 H44 C48 10 64 20 64 46 C64 76 40 92 0 92 C-40 92 -64 76 -64 46 C-64 20 -48 10 -44 0 Z',
    '#b5663f',
    shade('M20 0 H70 V96 H-10 C50 80 50 30 20 0 Z', 0.18) +
      shine(
        'M-52 44 C-52 30 -44 22 -40 16 L-30 16 C-36 26 -42 34 -42 48 C-42 58 -38 66 -32 70 C-46 66 -52 56 -52 44 Z',
        0.4,
      ),
    4,
  ),
  solid('M-50 -8 H50 V6 H-50 Z', '#cf8458', shade('M-50 0 H50 V8 H-50 Z', 0.16), 4),
  group(
    'translate(0 50)',
    path('M0 -26 L26 0 L0 26 L-26 0 Z', { fill: '#cf5b46', stroke: '#f6da92', strokeWidth: 3 }),
    brushed('赏', 0, 12, 32, { fill: '#f6da92' }),
  ),
];
/**
 * Numbers start at 1: the first heap becomes blty_icon_ybdj01. The zero is fixed text, so a tenth
 * heap would get three digits.
 */
const jars = HEAPS.map((heap, i) =>
  picture(
    `blty_icon_ybdj0${i + 1}`,
    160,
    160,
    group('translate(80 62)', ...heap.map(([x, y]) => ingot(x, y, 0.86)), ...jar),
  ),
);
/** The pictures of the heaps with a glow, for the window of the pool. */
const shown = HEAPS.map((heap, i) => {
  const light = glow('#ffe9a8', '#ffe9a8');
  // The twelve rays stand at 15, 45 and so on up to 345 degrees, half a step off, so that none
  // points straight up. Loose ingots at the foot come last, in front of the jar: none at the first
  // stage, two at the second, four at the third.
  return picture(`ybdj_bg0${i + 1}`, 480, 320, [
    light.def,
    circle(240, 170, 158, { fill: light.paint }),
    ...Array.from({ length: 12 }, (_, ray) =>
      group(
        `translate(240 170) rotate(${ray * 30 + 15})`,
        path('M-8 -96 L0 -156 L8 -96 Z', { fill: '#f6da92', opacity: 0.55 }),
      ),
    ),
    group('translate(240 142) scale(1.5)', ...heap.map(([x, y]) => ingot(x, y, 0.86)), ...jar),
    ...(i ? [ingot(80, 276, 0.9), ingot(400, 276, 0.9)] : []),
    ...(i > 1 ? [ingot(118, 290, 0.7), ingot(362, 290, 0.7)] : []),
  ]);
});

// ---- background: a yard with bamboo

function bamboo(x: number, width: number, color: string, seed: number): string {
  // Everything random about a stalk comes from this one source, first twelve draws for the knots,
  // then one for each bunch of leaves. One more draw in between would change all that follow.
  const random = dice(seed);
  const dark = '#2f6350';
  const knots = Array.from({ length: 12 }, (_, i) => 40 + i * 150 + random() * 30);
  // The side is 1 or -1. It moves the bunch to the right or left edge of the stalk and, through
  // the negative x scale, also mirrors it. At x 70 and width 16 a bunch on the left starts at 62.
  const leaf = (y: number, side: number, size: number): string =>
    group(
      `translate(${x + (side * width) / 2} ${y}) scale(${side * size} ${size})`,
      ...[-34, 4, 40].map((turn) =>
        group(
          `rotate(${turn})`,
          path('M0 0 C30 -16 74 -14 104 4 C70 14 30 14 0 0 Z', { fill: turn ? color : dark, opacity: 0.92 }),
        ),
      ),
    );
  // Only the upper seven knots can have leaves, and of these every second one: an even seed takes
  // knots 0, 2, 4 and 6, an odd one 1, 3 and 5. The second i counts what the filter left over, so
  // the bunches go left, right, left in turn.
  return [
    box(x - width / 2, -20, width, HEIGHT + 40, 6, { fill: color }),
    box(x, -20, width / 2, HEIGHT + 40, 6, { fill: dark, opacity: 0.28 }),
    ...knots.map((y) => box(x - width / 2 - 2, y, width + 4, 7, 3, { fill: dark, opacity: 0.55 })),
    ...knots.filter((_, i) => i < 7 && i % 2 === seed % 2).map((y, i) => leaf(y, i % 2 ? 1 : -1, 0.9 + random() * 0.5)),
  ].join('');
}

/**
 * Goes from far to near. The six thin stalks lie behind the mist and the hills, the four thick
 * ones come last and frame the yard. Seeds that follow each other differ in parity, so neighbours
 * have their leaves at different knots.
 */
const yard = (): Picture =>
  picture('knife_yard', WIDTH, HEIGHT, [
    sky('#a9d6d0', '#d6ebdd', '#f8f0d6', '#f2ddb2'),
    disc(690, 330, 96, '#fff4cf'),
    cloud(260, 330, 0.9),
    cloud(760, 470, 0.7),
    range(11, 900, 360, 5, '#a9cdbf', '#eef3e2'),
    mist(720, 260, '#f4f3e0'),
    ...[70, 196, 300, 676, 782, 884].map((x, i) => bamboo(x, 16 + (i % 3) * 4, '#7fae8a', i + 3)),
    mist(820, 320, '#f4f0d8', 0.7),
    hill(1160, '#8fb384', 26),
    hill(1290, '#c9b184', 16, 60),
    oval(480, 1470, 420, 70, { fill: '#b89a68', opacity: 0.35 }),
    boulder(70, 1330, 190, 90, '#a7a08c'),
    boulder(742, 1350, 150, 70, '#b3ab95'),
    ...[24, 130, 842, 930].map((x, i) => bamboo(x, 30, '#5f9a78', i + 20)),
  ]);

/** The wall behind the targets. */
const wall = (): Picture => {
  // Planks of 88 at a distance of 91 leave gaps of 3, through which the dark board behind them
  // shows. The last one ends at 26 + 6 * 91 + 88 = 660, within the board's edge at 666.
  const planks = Array.from({ length: 7 }, (_, i) =>
    box(26 + i * 91, 40, 88, 520, 4, { fill: i % 2 ? '#8d6243' : '#97694a' }),
  );
  // The two beams are drawn after the planks to hide their ends: the planks run from y 40 to 560,
  // the upper beam covers 18 to 52 and the lower one 548 to 582.
  return picture('knife_wall', 688, 600, [
    box(22, 36, 644, 528, 10, { fill: '#5c3d2a' }),
    ...planks,
    ...[130, 300, 470].map((y) => pen(`M40 ${y} Q200 ${y + 8} 340 ${y - 4} T648 ${y + 4}`, '#6d4830', 3, 0.5)),
    form('M4 18 H684 L676 52 H12 Z', '#a63f35', 'M4 38 H684 V56 H4 Z'),
    pen('M24 32 H664', '#e9b84c', 4),
    form('M8 548 H680 V582 H8 Z', '#7b5236', 'M8 566 H680 V584 H8 Z'),
    ...[30, 658].map((x) => form(round(x, 565, 8), GOLD)),
  ]);
};

export const knifeArt: Record<string, Picture[]> = {
  knifeYard: [yard()],
  knives: [...things, title(), thrown, stuck, ...jars, ...shown, wall()],
};
