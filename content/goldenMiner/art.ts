/*
 * Draws the pictures of the miner game as SVG: treasures, tools, shop items, the sea, the shop and
 * the banner. Small helpers make repeated shapes, larger pictures are composed from them, and the
 * exported record groups the results under the names of their sets. The banner reuses the finished
 * sea picture and the figures from rigs.ts, so both must exist before the record is built. Within
 * a picture, later shapes cover earlier ones.
 */
import { box, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { minerRigs } from './rigs';

/**
 * The same ink and outline as in rigs.ts, so that still pictures and moving figures match.
 */
const INK = '#173a52';
/**
 * Spread into the options of a shape. Whatever follows the spread wins, so a thinner outline is
 * written as ...edge, strokeWidth: 3.
 */
const edge = { stroke: INK, strokeWidth: 4, strokeLinejoin: 'round' } as const;

// ---- treasures

const gem =
  path('M10 14 H32 L40 24 L21 41 L2 24 Z', { fill: '#8ae8ff', ...edge, strokeWidth: 3 }) +
  path('M10 14 L15 24 L21 41 M32 14 L27 24 L21 41 M2 24 H40 M15 24 L21 14 L27 24', {
    fill: 'none',
    stroke: '#fff',
    strokeWidth: 2,
    opacity: 0.8,
  });
/**
 * The gem (42 by 42) and the rubbish (70 by 34) are drawn at the very sizes that tables.ts gives
 * the gem and the bone, while the stone and the bag are only close to theirs.
 */
const treasures = [
  picture('hdmz_treasure_stone', 74, 72, [
    path('M6 52 L12 22 L34 5 L60 12 L70 40 L58 66 L20 68 Z', { fill: '#8798a2', ...edge }),
    path('M34 5 L40 30 L70 40 M40 30 L20 68', { fill: 'none', stroke: '#6b7d88', strokeWidth: 4 }),
    path('M14 30 L30 14', { stroke: '#c3d0d6', strokeWidth: 5, fill: 'none', strokeLinecap: 'round' }),
  ]),
  picture('hdmz_treasure_gem', 42, 42, gem),
  picture('hdmz_treasure_rubbish', 70, 34, [
    path('M14 17 C10 4 24 2 26 11 H46 C48 2 62 4 56 17 C62 30 48 32 46 23 H26 C24 32 10 30 14 17 Z', {
      fill: '#f2ead6',
      ...edge,
    }),
  ]),
  picture('hdmz_treasure_bag', 70, 70, [
    path('M24 22 C4 38 4 64 35 65 C66 64 66 38 46 22 Z', { fill: '#d0654a', ...edge }),
    path('M20 8 Q35 16 50 8 L46 22 H24 Z', { fill: '#f08a64', ...edge }),
    stroke('M22 23 H48', '#ffd75e', 6),
    circle(35, 46, 9, { fill: '#ffd75e', ...edge, strokeWidth: 3 }),
  ]),
];

// ---- the sea

const weed = (x: number, y: number, size: number, color: string): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    stroke('M0 0 C-16 -40 18 -70 0 -120 M20 0 C36 -30 8 -60 26 -92 M-20 0 C-34 -24 -10 -50 -26 -78', color, 14),
  );
/**
 * Grows upwards from its root at (x, y), so y belongs on the sea floor. With size 0.9 and y 1410
 * the highest tip is near 1410 - 94 * 0.9 = 1325. The scale also applies to the line width, 17 *
 * 0.9 = 15.3.
 */
const coral = (x: number, y: number, size: number, color: string): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    stroke('M0 0 V-60 M0 -26 L-30 -56 V-78 M0 -40 L30 -66 V-92 M0 -60 L-12 -94', color, 17),
  );
/**
 * The highlight sits up and to the left in proportion to the radius: for a bubble at (90, 700)
 * with r 14 it is at (85.8, 695.8) with radius 3.5.
 */
const bubble = (x: number, y: number, r: number): string =>
  circle(x, y, r, { fill: '#ffffff', opacity: 0.16 }) +
  circle(x - r * 0.3, y - r * 0.3, r * 0.25, { fill: '#fff', opacity: 0.5 });

/**
 * A fade has two halves: def has to be put into the picture that uses paint, as the paint refers
 * to it.
 */
const sea = fade('#3aa7c9', '#1c7ba6', '#135683', '#0d3a61');
const sky = fade('#9fdcf0', '#e4f6f2');
/**
 * Painted from back to front: sky, sun, water, light beams, two layers of sea floor, then plants
 * and bubbles. The sky reaches down to 440, past the waves around 410, so no gap opens under a
 * trough.
 */
const ground = picture('hdmz_bg', 720, 1600, [
  sky.def + sea.def,
  box(0, 0, 720, 440, 0, { fill: sky.paint }),
  circle(590, 230, 44, { fill: '#fff4c4' }),
  path(
    'M0 410 C60 392 120 428 180 410 C240 392 300 428 360 410 C420 392 480 428 540 410 C600 392 660 428 720 410 V1600 H0 Z',
    { fill: sea.paint },
  ),
  path('M0 410 C60 392 120 428 180 410 C240 392 300 428 360 410 C420 392 480 428 540 410 C600 392 660 428 720 410', {
    fill: 'none',
    stroke: '#dff8ff',
    strokeWidth: 7,
    opacity: 0.8,
  }),
  path('M130 420 L40 1200 H220 L230 420 Z M430 420 L440 1300 H620 L500 420 Z', { fill: '#ffffff', opacity: 0.06 }),
  path('M0 1330 C160 1270 260 1360 420 1310 C560 1270 640 1330 720 1300 V1600 H0 Z', { fill: '#2a6a86' }),
  path('M0 1400 C180 1350 340 1430 520 1380 C620 1356 680 1390 720 1380 V1600 H0 Z', { fill: '#d8c08a' }),
  weed(60, 1400, 1.3, '#2f8a6a'),
  weed(660, 1390, 1.5, '#3a9c74'),
  coral(180, 1410, 0.9, '#e8857a'),
  coral(560, 1400, 1.1, '#f0a060'),
  ...[
    [90, 700, 14],
    [640, 900, 18],
    [330, 1180, 10],
    [520, 640, 9],
    [200, 1000, 12],
  ].map(([x, y, r]) => bubble(x, y, r)),
]);

const night = fade('#174a70', '#0d2f50');
/**
 * Same size and same plants as the sea, but larger and darker, with its own fade as the only
 * backdrop.
 */
const shop = picture('hdmz_shop', 720, 1600, [
  night.def,
  box(0, 0, 720, 1600, 0, { fill: night.paint }),
  path(
    'M0 0 H720 V300 C640 250 600 320 520 270 C440 230 400 300 320 262 C220 220 160 300 90 262 C50 240 20 280 0 290 Z',
    { fill: '#2a6a86', opacity: 0.7 },
  ),
  weed(50, 1500, 2, '#1f6a5c'),
  weed(680, 1490, 2.2, '#26786a'),
  coral(150, 1510, 1.5, '#c9685f'),
  coral(590, 1500, 1.4, '#d98a50'),
  bubble(110, 600, 20),
  bubble(640, 480, 14),
]);

// ---- tools and items

const cracker =
  path('M28 34 H68 V84 H28 Z', { fill: '#d94f3c', ...edge }) +
  stroke('M28 46 H68 M28 72 H68', '#ffd75e', 6) +
  stroke('M48 34 C48 18 62 22 66 10', INK, 4) +
  circle(68, 9, 6, { fill: '#ffb03a' });
/**
 * Each key becomes a picture name, hdmz_item_ plus the key, and tables.ts names its icons by the
 * same keys, so rename them in both places. The clover is a single leaf turned four times around
 * (48, 46), the point where the stalk begins.
 */
const items: Record<string, string> = {
  bomb: cracker,
  polish:
    circle(48, 54, 28, { fill: '#e8f6ff', ...edge }) +
    circle(39, 45, 8, { fill: '#fff' }) +
    group('translate(56 8) scale(.8)', gem),
  book:
    path('M18 22 H70 Q78 22 78 30 V80 H26 Q18 80 18 72 Z', { fill: '#5f8fb4', ...edge }) +
    box(30, 34, 34, 18, 3, { fill: '#f6eedc' }) +
    stroke('M26 70 H76', '#f6eedc', 5),
  clover:
    [0, 90, 180, 270]
      .map((turn) =>
        path('M48 46 C34 40 30 20 42 18 C46 18 48 22 48 26 C48 22 50 18 54 18 C66 20 62 40 48 46 Z', {
          fill: '#6cc26a',
          ...edge,
          transform: `rotate(${turn} 48 46)`,
        }),
      )
      .join('') + stroke('M48 50 C50 70 58 78 64 84', '#3f8a4a', 6),
  drink:
    circle(48, 50, 30, { fill: '#f0b43c', ...edge }) +
    path('M36 38 C40 28 52 26 58 32', { stroke: '#fff', strokeWidth: 6, fill: 'none', strokeLinecap: 'round' }) +
    stroke('M36 56 L46 64 L62 44', INK, 6),
};

const light = glow('#fff0b0', '#ffd05a');
/**
 * The rim is 6 wide and centred on the edge of the box, so it covers 3 on either side. The box
 * starts at 5, hence the rim starts at 2 and is not cut off by the picture's border.
 */
const plate = (name: string, inner: string, rim: string): Picture =>
  picture(
    name,
    150,
    140,
    box(5, 5, 140, 130, 26, { fill: inner, stroke: rim, strokeWidth: 6 }) +
      box(16, 14, 118, 40, 18, { fill: '#fff', opacity: 0.12 }),
  );

/**
 * A motionless figure: the drawings of its parts laid over each other in their order, without
 * poses or the parts' own offsets. The tadpole's tail, for instance, loses its x of -4. The name
 * must be a key of minerRigs, otherwise the call throws.
 */
const still = (name: string): string =>
  minerRigs[name]()
    .parts.map(({ svg }) => svg)
    .join('');

/**
 * The knot and the hook draw the same line twice, first wide in ink and then narrower in colour.
 * Widths of 9 and 5 leave an outline of 2 on each side. The banner strips the outer svg tag from
 * the sea so that its content, fades included, can sit in a scaled group; the waterline lands at
 * 410 * 0.92 - 300 = 77 of 220. The first and last strings of the banner open and close the
 * clipped group, so new pieces go between them.
 */
export const art: Record<string, Picture[]> = {
  minerField: [
    ...treasures,
    picture(
      'hdmz_rope',
      10,
      60,
      box(2, 0, 6, 60, 0, { fill: '#e8cf9a' }) +
        stroke('M2 6 L8 12 M2 21 L8 27 M2 36 L8 42 M2 51 L8 57', '#a07a42', 2.5),
      [0, 10, 10, 40],
    ),
    picture('hdmz_knot', 40, 46, [
      ...[9, 17, 25].map((x) => stroke(`M${x} 8 Q${x + 6} 18 ${x} 30`, INK, 9)),
      ...[9, 17, 25].map((x) => stroke(`M${x} 8 Q${x + 6} 18 ${x} 30`, '#e8cf9a', 5)),
      stroke('M20 32 V44', INK, 10),
      stroke('M20 32 V44', '#e8cf9a', 6),
      circle(20, 31, 7, { fill: '#d8b878', stroke: INK, strokeWidth: 3 }),
    ]),
    picture('hdmz_hook', 60, 60, [
      circle(30, 9, 7, { fill: 'none', stroke: '#c9d6dc', strokeWidth: 5 }),
      stroke('M30 16 V28 M30 28 C10 28 4 40 10 54 M30 28 C50 28 56 40 50 54 M30 28 V50', INK, 11),
      stroke('M30 16 V28 M30 28 C10 28 4 40 10 54 M30 28 C50 28 56 40 50 54 M30 28 V50', '#d8e4ea', 6),
    ]),
    picture(
      'hdmz_clock',
      40,
      40,
      circle(20, 20, 17, { fill: '#fff8e4', ...edge }) + stroke('M20 9 V20 L28 24', INK, 4),
    ),
    picture(
      'hdmz_bomb_btn',
      96,
      96,
      circle(48, 48, 44, { fill: '#fff3dc', stroke: '#d0872a', strokeWidth: 5 }) +
        group('translate(6 4) scale(.86)', cracker),
    ),
  ],
  minerItems: [
    ...Object.entries(items).map(([name, svg]) => picture(`hdmz_item_${name}`, 96, 96, svg)),
    plate('hdmz_bm_iconBg_1', '#3f8fb0', '#ffe08a'),
    plate('hdmz_bm_iconBg_2', '#26607f', '#7fb4c8'),
    picture('hdmz_glow', 186, 176, light.def + oval(93, 88, 92, 86, { fill: light.paint })),
    picture(
      'hdmz_shelf',
      120,
      40,
      box(2, 2, 116, 30, 12, { fill: '#e0946a', stroke: '#8a4a36', strokeWidth: 4 }) +
        stroke('M16 11 H104', '#ffc9a4', 4),
      [30, 10, 60, 16],
    ),
  ],
  minerSea: [ground],
  minerShop: [shop],
  minerBanner: [
    picture('hdmz_banner', 540, 220, [
      `<clipPath id="s"><rect width="540" height="220" rx="20"/></clipPath><g clip-path="url(#s)">`,
      group('translate(-60 -300) scale(.92)', ground.svg.replace(/^<svg[^>]*>|<\/svg>$/g, '')),
      group('translate(150 140)', still('sp_ui_shuimu')),
      group('translate(420 150) scale(.8)', still('sp_ui_shuimu')),
      group('translate(290 160)', still('sp_ui_kedou')),
      group('translate(470 60) scale(1.3)', gem),
      '</g>',
    ]),
  ],
};
