/*
 * Draws the pictures of the kite festival as vector shapes built from strings. One swallow is the
 * base of most of them: it is recoloured, scaled or mirrored for the large kite, the distant ones,
 * an item, the title and the entry. Shapes are painted in list order, so a later one covers an
 * earlier one. `kiteArt` at the end collects everything in two lists, and calls the functions that
 * draw the meadow, the cover and the title.
 */
import { box, brushed, circle, fade, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { plate } from '../art/entries';
import { form, GOLD, glint, pen } from '../art/forms';

const [RED, TEAL, CREAM] = ['#e2604a', '#3f9c93', '#fff6df'];

// ---- a kite in the shape of a swallow; its string starts at 100, 96

const WING = 'M100 62 C70 22 22 18 4 44 C26 44 34 56 32 72 C56 62 76 72 88 92 Z';
/**
 * Returns loose shapes instead of a picture, so that callers can wrap them in a group with their
 * own scale. The coordinates assume a width of 200 with the middle at x = 100. `wing` colours the
 * wings, tail and body, `mark` the discs and the diamond on the breast.
 */
const swallow = (wing: string, mark: string): string[] => {
  // The left wing with its disc, and the left half of the tail. Change the shape here and the
  // right side follows.
  const half = [
    form(WING, wing, 'M100 62 C70 52 30 44 4 44 L34 74 Z'),
    path('M84 60 C62 38 38 34 22 42 C40 44 46 54 46 64 C60 58 74 62 84 74 Z', { fill: CREAM, opacity: 0.9 }),
    circle(56, 50, 8, { fill: mark }),
    circle(56, 50, 3.5, { fill: GOLD }),
    form('M98 118 C84 140 76 158 62 172 C80 168 92 158 100 134 Z', wing, 'M98 130 L70 172 L100 134 Z'),
  ];
  // The mirrored copy maps x to 200 - x, so the disc at 56 appears again at 144. The body comes
  // after both halves because it hides the seam between them; breast, eyes and beak lie on top of
  // it.
  return [
    ...half,
    group('translate(200 0) scale(-1 1)', ...half),
    form(
      'M100 28 C114 28 120 42 116 56 C124 76 120 108 100 134 C80 108 76 76 84 56 C80 42 86 28 100 28 Z',
      wing,
      'M104 28 C120 36 126 90 100 134 C110 100 112 60 104 28 Z',
    ),
    path('M100 62 C112 74 112 98 100 118 C88 98 88 74 100 62 Z', { fill: CREAM }),
    path('M100 72 L107 86 L100 102 L93 86 Z', { fill: mark }),
    circle(92, 43, 5, { fill: '#fff' }),
    circle(108, 43, 5, { fill: '#fff' }),
    circle(93, 44, 2.4, { fill: '#2f2a24' }),
    circle(107, 44, 2.4, { fill: '#2f2a24' }),
    form('M95 50 L105 50 L100 57 Z', GOLD),
  ];
};

/**
 * Two curves of 24 units each, bending to opposite sides, lead from y = 168 down to 216. The sign
 * of `turn` decides which side comes first, so opposite signs make a symmetrical pair.
 */
const ribbon = (x: number, turn: number, color: string): string =>
  pen(`M${x} 168 q${turn} 12 0 24 q${-turn} 12 0 24`, color, 5);

/**
 * The ribbons come first so that the tail covers their upper ends. They hang at 64 and 136,
 * equally far from the middle.
 */
const kite = picture('kite_swallow', 200, 224, [
  ribbon(64, -12, '#f2b544'),
  ribbon(136, 12, '#f2b544'),
  ...swallow(RED, TEAL),
]);
/** A distant kite. */
const small = (name: string, wing: string, mark: string): Picture =>
  picture(name, 72, 72, group('translate(-2 -4) scale(0.38)', ...swallow(wing, mark)));

// ---- the meadow below the kites

const [WIDTH, HEIGHT] = [668, 240];
/**
 * The point x, y is the origin of the scaled shape, not its centre: the cloud reaches mostly to
 * the right, and its flat base lies 34 units lower before scaling. With y = 26 and size 1.3 the
 * base is at about 70.
 */
const puff = (x: number, y: number, size: number, opacity = 0.9): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path('M0 34 C-16 34 -18 14 0 12 C6 -6 34 -8 42 6 C56 -4 78 4 76 18 C92 18 92 34 78 34 Z', {
      fill: '#fff',
      opacity,
    }),
  );
/**
 * The origin is the foot of the trunk and everything grows upwards from it, so a tree can be
 * resized without leaving the ground. At y = 204 and size 0.9 the top of the crown is at about
 * 135.
 */
const tree = (x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    stroke('M0 0 C-2 -16 4 -24 0 -38 M0 -18 C8 -24 12 -28 14 -36', '#7a4f3a', 6),
    circle(-12, -44, 17, { fill: '#f7b2c4' }),
    circle(12, -50, 19, { fill: '#f9c5d2' }),
    circle(0, -62, 15, { fill: '#fbd6df' }),
    circle(22, -38, 11, { fill: '#f7b2c4' }),
  );

/**
 * Painted from far to near: sky, sun, clouds, hills, grass, trees and finally the two people.
 */
function meadow(): Picture {
  const sky = fade('#6fb8e0', '#b9e1ee', '#fdf3dc');
  const grass = fade('#a5cf7c', '#74ac5b');
  // The clip path rounds the two upper corners by 22 and leaves the lower ones square. The same
  // string opens a group that the last element of the list closes, so shapes which should be
  // clipped must stay between them.
  return picture('kite_meadow', WIDTH, HEIGHT, [
    sky.def,
    grass.def,
    `<clipPath id="kite0">${path(`M0 ${HEIGHT} V22 Q0 0 22 0 H${WIDTH - 22} Q${WIDTH} 0 ${WIDTH} 22 V${HEIGHT} Z`)}</clipPath><g clip-path="url(#kite0)">`,
    box(0, 0, WIDTH, HEIGHT, 0, { fill: sky.paint }),
    circle(586, 54, 25, { fill: '#fff3c8' }),
    puff(60, 26, 1.3),
    puff(270, 60, 0.9, 0.7),
    puff(500, 92, 1.1, 0.8),
    path('M0 176 C90 120 170 132 250 168 C330 120 430 118 520 160 C580 134 630 138 668 156 V240 H0 Z', {
      fill: '#9cc9c0',
      opacity: 0.8,
    }),
    path('M0 206 C120 164 260 176 360 202 C470 168 590 172 668 192 V240 H0 Z', { fill: grass.paint }),
    tree(56, 204, 0.9),
    tree(98, 212, 0.65),
    tree(604, 200, 1),
    tree(642, 210, 0.7),
    // Two people who hold the strings.
    ...[
      [300, RED],
      [336, TEAL],
    ].map(([x, color]) =>
      group(
        `translate(${x} 190)`,
        form('M-7 0 C-8 -16 8 -16 7 0 L9 18 H-9 Z', String(color)),
        circle(0, -17, 8, { fill: '#f8d9bd', stroke: '#3a332a', strokeWidth: 2.4 }),
        path('M-8 -18 C-8 -30 8 -30 8 -18 C4 -22 -4 -22 -8 -18 Z', { fill: '#3a332a' }),
        pen('M6 -6 L14 -16', '#3a332a', 3),
      ),
    ),
    '</g>',
  ]);
}

/**
 * Three faint boxes, shifted down by 7, 5 and 3, overlap into a shadow with a soft lower edge. The
 * picture is 104 high to make room for them: the panel ends at 94 and the lowest shadow at 101.
 */
const cover = (): Picture => {
  const ground = fade('#5fa9cf', '#2f6f9c');
  return picture(
    'kite_cover',
    96,
    104,
    [
      ground.def,
      ...[7, 5, 3].map((fall) => box(2, 2 + fall, 92, 92, 26, { fill: '#2a1c3a', opacity: 0.07 })),
      box(2, 2, 92, 92, 26, { fill: ground.paint, stroke: '#1f4a6b', strokeWidth: 2 }),
      box(5.5, 5.5, 85, 85, 22, { fill: 'none', stroke: '#fff', strokeWidth: 2, opacity: 0.45 }),
    ],
    [34, 34, 28, 28],
  );
};

// ---- the heights reached by a kite

const heights: [sky: [string, string], drawing: string][] = [
  [
    ['#cfe9d0', '#8fc48a'],
    [-40, -14, 12, 38].map((x) => pen(`M${60 + x} 4 q6 26 -2 ${44 + (x % 3) * 4}`, '#4f8f4a', 5)).join(''),
  ],
  [['#d9eef3', '#93bcdb'], form('M10 70 L40 22 L56 46 L76 16 L112 70 Z', '#7fa6bf', 'M76 16 L112 70 H80 Z')],
  [['#bfe0f2', '#5f9fce'], puff(14, 26, 1) + puff(48, 10, 0.7)],
  [
    ['#5a5aa8', '#2b2a63'],
    [
      [24, 20],
      [56, 40],
      [92, 16],
      [100, 52],
      [36, 56],
    ]
      .map(([x, y]) =>
        path(
          `M${x} ${y - 9} L${x + 3} ${y - 3} L${x + 9} ${y} L${x + 3} ${y + 3} L${x} ${y + 9} L${x - 3} ${y + 3} L${x - 9} ${y} L${x - 3} ${y - 3} Z`,
          { fill: '#ffe07a' },
        ),
      )
      .join(''),
  ],
];
/**
 * The position in `heights` gives the number in the name, from `kite_height_1` to `kite_height_4`,
 * so reordering the list gives the pictures to other heights.
 */
const layers = heights.map(([sky, drawing], i) => {
  const ground = fade(...sky);
  // The name also serves as the id of the clip path, which keeps the ids of the four layers
  // distinct.
  const name = `kite_height_${i + 1}`;
  return picture(name, 120, 72, [
    ground.def,
    `<clipPath id="${name}">${box(0, 0, 120, 72, 12)}</clipPath><g clip-path="url(#${name})">`,
    box(0, 0, 120, 72, 0, { fill: ground.paint }),
    drawing,
    '</g>',
  ]);
});

/** Picture of a layer whose row in the table names none. */
const anyLayer = picture('ui_zyxl_bm_zhiyuan', 120, 72, group('translate(22 -4) scale(0.38)', ...swallow(RED, TEAL)));

// ---- items

const thread = [
  form('M24 14 H64 V24 H24 Z', '#c08a50'),
  form('M24 64 H64 V74 H24 Z', '#c08a50'),
  form('M28 24 H60 V64 H28 Z', '#ef8a6c', 'M48 24 H60 V64 H48 Z'),
  pen('M28 32 L60 36 M28 42 L60 46 M28 52 L60 56', '#ffd98a', 4),
  pen('M60 56 C78 58 70 78 82 76', '#ef8a6c', 4),
];
/**
 * Two overlapping sheets; the paler one comes later and lies in front, with the glint on top.
 */
const foil = [
  form('M18 26 L52 12 L74 52 L40 70 Z', '#f2c14e', 'M52 12 L74 52 L40 70 L46 40 Z'),
  form('M14 44 L44 34 L62 70 L30 80 Z', '#ffe07a', 'M44 34 L62 70 L30 80 L38 56 Z'),
  glint('M24 50 L40 44', 4),
];
/**
 * Three strokes from dark to pale. Each runs to the right and curls back, the first one upwards
 * and the other two downwards.
 */
const wind = [
  pen('M10 34 H54 C72 34 72 12 56 12 C46 12 44 22 50 26', '#4f9fce', 8),
  pen('M6 50 H70 C86 50 84 74 68 74 C58 74 56 64 62 60', '#79bfe2', 8),
  pen('M16 66 H42 C52 66 52 80 42 80', '#a9d8ee', 7),
];

const title = (): Picture => {
  const face = fade('#e9f6fb', '#8cc3e0');
  // The second kite is mirrored by the negative x scale, then moved right by the full width of
  // 180. At a fifth of their size the kites take up about 0 to 40 and 140 to 180, so both overlap
  // the ends of the plaque, which spans 24 to 156.
  return picture('title_kite', 180, 56, [
    face.def,
    box(24, 10, 132, 36, 18, { fill: face.paint, stroke: '#2f6f9c', strokeWidth: 2.5 }),
    group('translate(0 8) scale(0.2)', ...swallow(RED, TEAL)),
    group('translate(180 8) scale(-0.2 0.2)', ...swallow(RED, TEAL)),
    brushed('乘风客', 90, 38, 27, { fill: '#1f4a6b' }),
  ]);
};

/** Pictures of the kite festival. */
export const kiteArt: Record<string, Picture[]> = {
  kites: [
    meadow(),
    cover(),
    kite,
    small('kite_far_1', TEAL, RED),
    small('kite_far_2', '#e7a33c', TEAL),
    anyLayer,
    ...layers,
  ],
  kiteThings: [
    picture('item_kite_thread', 88, 88, thread),
    picture('item_kite_foil', 88, 88, foil),
    picture('item_kite_wind', 88, 88, wind),
    picture('item_kite_title', 88, 88, [
      oval(44, 78, 26, 5, { fill: '#2a1c3a', opacity: 0.15 }),
      group('translate(2 2) scale(0.42)', ...swallow(RED, TEAL)),
    ]),
    title(),
    plate('entry_kite', ['#e2f3fb', '#8cc3e0'], group('translate(15 14) scale(0.33)', ...swallow(RED, TEAL))),
  ],
};
