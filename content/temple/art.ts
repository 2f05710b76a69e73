/*
 * Draws the pictures of the temple: items, round buttons, seals for its entrances, the parts of
 * the betting bar, the banners of its games and a night sky. Small helpers return either a
 * finished picture with a name or a piece of markup to place inside one, and the lists further
 * down combine them. Shapes are painted in order, so shadows and outlines come before what lies on
 * top of them. Two imported functions are called `round`: the one from the rigs is `ball` here and
 * gives the outline of a circle, while `round` itself makes a button. All of it ends up in one
 * exported object with four groups.
 */
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { plate } from '../art/entries';
import { type Drawing, form, GOLD, GOLD_DARK, glint, pen, RED } from '../art/forms';
import { itemDrawing } from '../art/items';
import { lamp, nightHouse, pavilion } from '../art/scenes/houses';
import { cloud } from '../art/scenes/land';
import { type Ground, lilac, rose, sky, sun } from '../art/signs';
import { round, sign } from '../art/ui';
import { small } from '../main/maps';
import { round as ball, mix } from '../rigs/ink';
import { squareMap } from './square';

// ---- small things

const flower: Drawing = [
  ...Array.from({ length: 5 }, (_, i) =>
    group(
      `rotate(${72 * i} 44 44)`,
      form('M44 42 C28 30 30 8 44 6 C58 8 60 30 44 42 Z', '#f7a86a', 'M46 6 C60 10 60 30 45 42 Z'),
    ),
  ),
  form(ball(44, 44, 11), '#fff0b8'),
  pen('M40 44 q4 -6 8 0', GOLD_DARK, 3),
  glint('M32 18 Q34 12 39 11'),
];

/** A slip of paper with the word "guess", the symbol of bets. */
const betSlip: Drawing = [
  form('M18 6 H70 V82 H18 Z', '#fbe6b4', 'M44 6 H70 V82 H44 Z'),
  pen('M26 15 H62 M26 73 H62', RED, 4),
  brushed('猜', 44, 59, 42, { fill: '#8c3427' }),
];

/**
 * The same sword twice. The first copy is mirrored within the 88 px of an item: x becomes 88 - x,
 * so a point at 10 moves to 78. The shift is needed because the mirroring alone would move the
 * sword out of the picture, to negative x.
 */
const arenaSign: Drawing = [group('translate(88 0) scale(-1 1)', itemDrawing('sword')), itemDrawing('sword')];

/**
 * The outline is mixed from the colour of the cloth and a dark violet, so a new flag needs just
 * one colour. The white stroke follows the wave of the upper edge as a fold in the light.
 */
const flag = (name: string, color: string): Picture =>
  picture(name, 64, 72, [
    stroke('M14 8 V66', '#8a5a33', 6),
    circle(14, 7, 6, { fill: GOLD }),
    path('M17 12 C30 4 40 20 58 12 V42 C40 50 30 34 17 42 Z', {
      fill: color,
      stroke: mix(color, '#2a1c3a', 0.45),
      strokeWidth: 3,
    }),
    path('M24 17 C32 14 40 23 50 20', {
      fill: 'none',
      stroke: '#ffffff',
      strokeWidth: 4,
      opacity: 0.5,
      strokeLinecap: 'round',
    }),
  ]);

/**
 * One half of the bar with the bets: round on the outside, straight on the inside. A single full bar is round on both
 * ends.
 */
function share(name: string, light: string, dark: string, roundSide: 'left' | 'right' | 'both'): Picture {
  const paint = fade(light, dark);
  // The radius is half of the height, which makes a round end an exact semicircle. Change both
  // together.
  const [width, height, r] = [60, 34, 17];
  // The outline is put together from three strings and runs clockwise from the top left. With a
  // round left side it starts after the curve, at x = 17.
  const left = roundSide === 'right' ? `M0 0` : `M${r} 0`;
  // The top edge and the right end. The arc goes from (43, 0) to (43, 34), exactly two radii down,
  // and bulges outwards to x = 60. A straight end simply goes to the corner and down.
  const right = roundSide === 'left' ? `H${width} V${height}` : `H${width - r} A${r} ${r} 0 0 1 ${width - r} ${height}`;
  // The bottom edge and the left end, back to the start. For 'left' the whole path is M17 0 H60
  // V34 H17, then an arc up to (17, 0).
  const back = roundSide === 'right' ? 'H0 Z' : `H${r} A${r} ${r} 0 0 1 ${r} 0 Z`;
  // The last list fits an inner rectangle that leaves 20 px on the left and right. This is more
  // than the radius of 17, so the round ends lie completely outside it.
  return picture(
    name,
    width,
    height,
    [
      paint.def,
      path(`${left} ${right} ${back}`, { fill: paint.paint }),
      box(12, 5, width - 24, 6, 3, { fill: '#fff', opacity: 0.35 }),
    ],
    [20, 10, 20, 14],
  );
}

/** Stamp for a won or lost bet. */
const verdict = (name: string, word: string, color: string): Picture =>
  picture(name, 200, 96, [
    group(
      'rotate(-6 100 48)',
      box(10, 14, 180, 68, 12, { fill: '#fffaf0', opacity: 0.85 }),
      box(10, 14, 180, 68, 12, { fill: 'none', stroke: color, strokeWidth: 5 }),
      box(18, 22, 164, 52, 8, { fill: 'none', stroke: color, strokeWidth: 2 }),
      brushed(word, 100, 66, 48, { fill: color }),
    ),
  ]);

/**
 * A speech bubble with two lines of text, drawn around the origin. The red stroke is added last so
 * that it crosses out everything below it.
 */
const speech = (crossed: boolean): string =>
  sign('M-15 -11 H15 V8 H2 L-6 15 V8 H-15 Z', 3.6) +
  sign('M-8 -4 H8 M-8 2 H3', 3) +
  (crossed ? sign('M-18 16 L18 -17', 5, '#c5523f') : '');

/** Background of a wish that moves across the screen. */
const wish = picture(
  'temple_bm_bulletBg',
  96,
  60,
  [
    box(3, 5, 90, 50, 25, { fill: '#2a2148', opacity: 0.74 }),
    box(3, 5, 90, 50, 25, { fill: 'none', stroke: '#f3cf8a', strokeWidth: 2.5, opacity: 0.9 }),
    circle(30, 12, 2, { fill: '#fff6da' }),
    circle(72, 47, 2, { fill: '#fff6da' }),
  ],
  [30, 24, 36, 12],
);

/** A dragon made of lanterns that guards a red packet. */
const dragon = picture('temple_dragon', 150, 116, [
  oval(74, 104, 60, 10, { fill: '#5a3f6e', opacity: 0.3 }),
  ...[
    [24, 84, 15, '#f0a24a'],
    [44, 92, 18, '#ec6a45'],
    [68, 90, 20, '#f0a24a'],
    [90, 76, 21, '#ec6a45'],
  ].map(
    ([x, y, r, color]) =>
      form(ball(x as number, y as number, r as number), color as string) +
      stroke(
        `M${(x as number) - (r as number) * 0.5} ${(y as number) - (r as number) * 0.2} q${(r as number) * 0.5} ${-(r as number) * 0.5} ${r as number} 0`,
        '#ffe9ae',
        4,
        { opacity: 0.8 },
      ),
  ),
  stroke('M8 78 q-4 -14 6 -20', '#f0c04a', 7),
  stroke('M98 32 q-10 -18 -20 -20 M118 28 q2 -16 14 -22', '#b3474b', 7),
  form(
    'M84 42 C84 22 104 16 122 24 C142 28 146 42 138 52 C140 64 122 70 108 66 C92 66 84 56 84 42 Z',
    '#f3b94e',
    'M108 68 C130 70 146 58 140 40 C138 54 126 62 108 68 Z',
  ),
  circle(108, 40, 6, { fill: '#3a332a' }),
  circle(110, 38, 2, { fill: '#ffffff' }),
  stroke('M118 56 q10 2 17 -5', '#8a4a2a', 4),
  stroke('M136 44 q10 -4 12 -12', '#b3474b', 4),
]);

// ---- the list of games

const [WIDE, HIGH] = [600, 168];
/**
 * The name is also the id of the clip path, so it has to be unique and usable inside `url(#...)`.
 * The opening and closing tags of the clipped group are separate strings in the list: whatever
 * stands between them is cut off at the rounded corners. The title and the golden border follow
 * after the group and are not clipped.
 */
function banner(name: string, word: string, air: Ground, ...drawing: string[]): Picture {
  const paint = fade(...air);
  // The glow ends in the first colour of the air, so the edge of its circle blends into the upper
  // background. The clouds take the second colour in the same way.
  const light = glow('#fff6da', air[0]);
  return picture(name, WIDE, HIGH, [
    paint.def,
    light.def,
    `<clipPath id="${name}">${box(0, 0, WIDE, HIGH, 20)}</clipPath>`,
    `<g clip-path="url(#${name})">`,
    box(0, 0, WIDE, HIGH, 0, { fill: paint.paint }),
    circle(430, 84, 190, { fill: light.paint, opacity: 0.7 }),
    cloud(80, 160, 1.1, 0.5, '#ffffff', air[1]),
    cloud(560, 168, 1.2, 0.55, '#ffffff', air[1]),
    ...drawing,
    '</g>',
    brushed(word, 150, 92, 52, { fill: '#4a2f5a', stroke: '#4a2f5a', strokeWidth: 8, strokeLinejoin: 'round' }),
    brushed(word, 150, 92, 52, { fill: '#fffaf0' }),
    box(1.5, 1.5, WIDE - 3, HIGH - 3, 19, { fill: 'none', stroke: '#e3b25c', strokeWidth: 3 }),
  ]);
}

/**
 * Scales a drawing around its own origin and then moves it, so x and y are not affected by the
 * size. An item of 88 px at (500, 62) with size 0.6 reaches from 500 to 552.8.
 */
const at = (x: number, y: number, size: number, ...drawing: string[]): string =>
  group(`translate(${x} ${y}) scale(${size})`, ...drawing);

/**
 * Edge colours of the tiles. There are six tiles and five colours, so the last tile takes the
 * first colour again.
 */
const colors = ['#e58a6a', '#7fb3d8', '#8fc58a', '#e9c25c', '#b79ad8'];
/**
 * A darker box 6 px lower shows below the face as the thickness of the tile, which makes it 64 px
 * high in total. `inside` has to be placed by the caller in coordinates of the banner, not of the
 * tile.
 */
const tile = (x: number, y: number, color: string, inside = ''): string =>
  box(x, y + 6, 58, 58, 10, { fill: mix(color, '#2a1c3a', 0.45) }) +
  box(x, y, 58, 58, 10, { fill: '#fffaf0', stroke: color, strokeWidth: 4 }) +
  inside;

/**
 * The tentacles come first and begin at y = 2, just above the lower edge of the body at y = 4, so
 * the body hides where they are attached.
 */
const jellyfish = (x: number, y: number, size: number): string =>
  at(
    x,
    y,
    size,
    stroke('M-16 2 q-5 12 0 24 M-5 2 q-4 12 0 26 M6 2 q4 12 0 26 M16 2 q5 12 0 24', '#e9a02e', 5),
    path('M-28 4 Q-28 -28 0 -28 Q28 -28 28 4 Z', { fill: '#ffd65c', stroke: '#8a5a1c', strokeWidth: 3 }),
  );

/**
 * The drawings keep to the right, from about x = 280, because the title is written around x = 150.
 * They may run over the edge: the wall of the first banner reaches x = 630 and is cut at 600. The
 * last banner, with words that promise more to come, has no game number in its name.
 */
const banners: Picture[] = [
  banner(
    'temple_game_1',
    '合灵守城',
    ['#9fc6ee', '#4f6fae'],
    ...Array.from({ length: 7 }, (_, i) => box(300 + i * 46, 96, 34, 26, 4, { fill: '#d8dbe6' })),
    box(290, 118, 340, 60, 0, { fill: '#c1c6d8' }),
    stroke('M300 140 H620 M330 118 V140 M400 118 V140 M470 118 V140 M540 118 V140', '#9aa1bb', 3),
    ...[0, 1, 2].map((i) => at(320 + 84 * i, 34, 0.8, itemDrawing(['bow', 'staff', 'sword'][i]))),
  ),
  banner(
    'temple_game_2',
    '红叶木棋',
    ['#f3d3a0', '#b77f46'],
    ...[
      [0, 1],
      [1, 1],
      [1, 0],
      [2, 1],
      [3, 0],
      [3, 1],
      [4, 1],
    ].map(([x, y], i) => {
      // Three kinds of wood in turn. With this order of blocks, no two that touch have the same
      // colour, so a new block should be inserted with care.
      const color = ['#c98a4e', '#dca468', '#b5723c'][i % 3];
      // Blocks of 46 px stand in a grid of 50 px, which leaves gaps of 4 px. The block [3, 0]
      // starts at x = 470, y = 42, and its grain begins 8 px further right and 16 px lower.
      return (
        box(320 + 50 * x, 42 + 50 * y, 46, 46, 7, { fill: color, stroke: '#7d4d28', strokeWidth: 3 }) +
        stroke(`M${328 + 50 * x} ${58 + 50 * y} q14 6 30 0`, '#f0cf9a', 3, { opacity: 0.8 })
      );
    }),
  ),
  banner(
    'temple_game_3',
    '海底觅藏',
    ['#a9e0ee', '#2f7fae'],
    path('M280 168 V60 q28 -14 56 0 t56 0 t56 0 t56 0 t56 0 t56 0 V168 Z', { fill: '#2f8db8', opacity: 0.6 }),
    stroke('M400 -6 V62', '#5a4030', 5),
    stroke('M386 80 q-6 -18 14 -18 q20 0 14 18', '#d5e2e8', 7),
    jellyfish(400, 112, 1),
    jellyfish(318, 124, 0.7),
    at(500, 62, 0.6, itemDrawing('gem_blue')),
  ),
  banner(
    'temple_game_4',
    '御剑乘风',
    ['#c9eee0', '#5fae98'],
    box(352, -10, 40, 70, 8, { fill: '#6fa64e', stroke: '#44702e', strokeWidth: 4 }),
    box(352, 128, 40, 60, 8, { fill: '#6fa64e', stroke: '#44702e', strokeWidth: 4 }),
    box(510, -10, 40, 40, 8, { fill: '#6fa64e', stroke: '#44702e', strokeWidth: 4 }),
    box(510, 102, 40, 80, 8, { fill: '#6fa64e', stroke: '#44702e', strokeWidth: 4 }),
    at(412, 46, 0.85, itemDrawing('feather')),
    stroke('M386 96 h-40 M392 110 h-30', '#ffffff', 5, { opacity: 0.8 }),
  ),
  banner(
    'temple_game_5',
    '灵匣寻宝',
    ['#d9c2f2', '#7a5aae'],
    ...(['gem_red', 'lantern', 'gem_green', 'coin', 'peach', 'gem_purple'] as const).map((kind, i) => {
      // Four tiles form the lower row at x = 330, 392, 454 and 516. The other two lie above the
      // gaps, at 362 and 424. They reach down to y = 96, over the lower row that begins at 80, and
      // are drawn later, so they look stacked on top.
      const [x, y] = [330 + 62 * (i % 4) + (i > 3 ? 32 : 0), i > 3 ? 32 : 80];
      // At 0.48 an item is about 42 px wide, so an offset of 8 px centres it on the face of 58 px.
      return tile(x, y, colors[i % colors.length], at(x + 8, y + 8, 0.48, itemDrawing(kind)));
    }),
  ),
  banner(
    'yy_bm_banner_jqqd',
    '敬请期待',
    ['#c9b2c9', '#5d4a78'],
    pavilion(440, 150, 0.8, nightHouse, 2),
    lamp(340, 70, 0.7, 1),
    lamp(540, 70, 0.7, 1),
  ),
];

/** A rocket among sparks. */
const rocket = (color: string): string =>
  stroke('M1 8 V22', '#8a5a33', 4) +
  path('M-8 10 L0 -18 L10 10 Z', { fill: color, stroke: '#5a3430', strokeWidth: 2.5, strokeLinejoin: 'round' }) +
  stroke('M-15 -11 l-5 -5 M-17 2 h-6 M16 -13 l5 -5 M18 0 h6', '#e9a02e', 3.5);

/**
 * Accepts a single string as well as a list of shapes, and turns both into the arguments of one
 * group. An item of 88 px shrinks to about 58 px on the plate.
 */
const seal = (name: string, ground: Ground, drawing: string | Drawing): Picture =>
  plate(name, ground, group('translate(19 18) scale(0.66)', ...(Array.isArray(drawing) ? drawing : [drawing])));

/**
 * Kept outside the picture because the sky needs both halves of the same gradient, the def and the
 * paint.
 */
const night = fade('#43366f', '#7a4f90', '#c9788f', '#f0b08a');

/**
 * The betting bar consists of a blue part that is round on the left and a red part that is round
 * on the right. The names ending in _2 are the same colours with two round ends, for a bar that
 * only one side fills. Each pair has to keep the same colours, or the bar would change its look
 * when one side has everything.
 */
const templeArt: Picture[] = [
  picture('item_lantern_flower', 88, 88, flower),
  picture('item_bet_slip', 88, 88, betSlip),
  seal('zjm_bm_yuce', sky, betSlip),
  seal('zjm_bm_ckjg', lilac, itemDrawing('scroll')),
  seal('zjm_bm_gl', rose, arenaSign),
  seal('entry_temple', sun, [
    pavilion(44, 82, 0.5, { roof: '#6a4f92', wall: '#fbe6cf', post: '#b3474b', light: '#ffe08a' }, 2),
  ]),
  flag('zjm_bm_qizhi1', '#d9583c'),
  flag('zjm_bm_qizhi2', '#3f86c4'),
  verdict('zjm_bm_yccg', '猜对了', '#c5523f'),
  verdict('zjm_bm_ycsb', '猜错了', '#6d7390'),
  share('zjm_bm_jindut2', '#7fbdf0', '#3f7cc0', 'left'),
  share('zjm_bm_jindut3', '#f5917a', '#c94a38', 'right'),
  share('zjm_bm_jindut2_2', '#7fbdf0', '#3f7cc0', 'both'),
  share('zjm_bm_jindut3_2', '#f5917a', '#c94a38', 'both'),
  round('temple_bt_danmu_1', speech(false)),
  round('temple_bt_danmu_2', speech(true)),
  round('btn_temple_fire', rocket('#d9583c')),
  round('btn_temple_gold', rocket('#f0c046')),
  seal('entry_temple_games', lilac, itemDrawing('chest_jade')),
  seal('entry_temple_ranks', sun, itemDrawing('flag')),
  picture(
    'temple_plate',
    96,
    46,
    [
      box(2, 4, 92, 40, 12, { fill: '#3a2438', opacity: 0.3 }),
      box(2, 2, 92, 38, 12, { fill: '#8a4450', stroke: GOLD, strokeWidth: 3 }),
    ],
    [20, 16, 56, 12],
  ),
  wish,
  dragon,
  picture('temple_color', 60, 60, circle(30, 30, 24, { fill: '#ffffff' })),
  picture('temple_color_ring', 60, 60, [
    circle(30, 30, 27, { fill: 'none', stroke: '#fffaf0', strokeWidth: 5 }),
    circle(30, 30, 27, { fill: 'none', stroke: GOLD_DARK, strokeWidth: 2 }),
  ]),
  picture('temple_fist', 60, 44, [
    box(2, 4, 56, 36, 18, { fill: RED, stroke: '#fff3d6', strokeWidth: 3 }),
    brushed('押', 30, 33, 28, { fill: '#fff8e6' }),
  ]),
];

/** Sky shown while the map of the square loads. */
const templeSky: Picture[] = [
  picture('temple_sky', 720, 1280, [
    night.def,
    box(0, 0, 720, 1280, 0, { fill: night.paint }),
    circle(150, 210, 48, { fill: '#fff3d2' }),
    ...[
      [120, 420, 1.2],
      [600, 560, 1.4],
      [160, 800, 1.8],
      [620, 980, 2],
      [240, 1200, 2.4],
    ].map(([x, y, size]) => cloud(x, y, size, 0.6, '#f3c1c0', '#d99ab0')),
  ]),
];

/**
 * The map is not drawn here: its picture comes from the square and passes through `small`, so
 * changes to the square show up in this group too. It is wrapped in a list to match the other
 * three groups.
 */
export const art = { templeArt, templeSky, templeMap: [small(squareMap.picture)], templeGames: banners };
