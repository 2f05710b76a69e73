/*
 * Draws the homeland's interface pictures as SVG and gathers them in one exported list: grid
 * tiles, cards, signs, round buttons, road pieces, plan backdrops and the chat banner. Small
 * factories fix the frame, size and name prefix of a family, while their calls supply colours and
 * inner shapes. Some scenes reuse the building drawings from the shapes module at a reduced scale.
 * The pictures are built once, while the module loads, so a constant helper has to stand above the
 * first call to it. Within a picture, later parts cover earlier ones.
 */
import { box, brushed, circle, fade, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { darker, INK, lighter, line, mix, round, shine, solid } from '../rigs/ink';
import { around, block, roof, stand } from './iso';
import * as draw from './shapes';

/**
 * The corners stay one pixel inside the 64 × 32 frame, which leaves some room for a stroke. The
 * white tile has its own, smaller diamond because its stroke is wider.
 */
const DIAMOND = 'M32 1 L63 16 L32 31 L1 16 Z';

/** Tiles of the building grid: their outline, and their surface, which is tinted. */
const tiles = [
  picture(
    'homeland_bm_mapborder',
    64,
    32,
    path(DIAMOND, { fill: '#fff', fillOpacity: 0.1, stroke: '#fff', strokeWidth: 1.2 }),
  ),
  picture(
    'homeland_bm_mapborder_white',
    64,
    32,
    path('M32 2 L61 16 L32 30 L3 16 Z', { fill: '#fff', stroke: '#fff', strokeWidth: 2, fillOpacity: 0.82 }),
  ),
  picture('homeland_bm_mapborder_green', 64, 32, path(DIAMOND, { fill: '#65ff82' })),
  picture('homeland_bm_mapborder_red', 64, 32, path(DIAMOND, { fill: '#ed4848' })),
];

/** Stars in the colours of the star levels, starting with an empty one. */
const STARS = [
  '#6d7a80',
  '#f4c542',
  '#f39a3a',
  '#ec6a4a',
  '#e0588f',
  '#a668d8',
  '#5f83e6',
  '#3fb0cf',
  '#49bd84',
  '#fff3b8',
];
/**
 * The path visits ten corners, outer and inner by turns, starting at the top tip. The shine shares
 * its corners on the upper left, so both paths have to change together.
 */
const star = (color: string): string =>
  solid(
    'M22 4 L27.6 15.6 L40 17.4 L31 26.2 L33.2 38.6 L22 32.6 L10.8 38.6 L13 26.2 L4 17.4 L16.4 15.6 Z',
    color,
    shine('M22 4 L16.4 15.6 L4 17.4 L20 22 Z', 0.45),
    2.6,
  );

/**
 * Light, middle and dark tone by quality. The keys end up in the picture names, and apart from 0
 * they are the same as QUALITIES in the growth tables, so a new quality needs an entry here too.
 */
const TONES: Readonly<Record<number, readonly [string, string, string]>> = {
  0: ['#eef0e6', '#c9d3c6', '#8a9a8c'],
  2: ['#e4f5d8', '#aad492', '#5f9a58'],
  3: ['#dcefff', '#97c5ea', '#4a86b8'],
  4: ['#efe2ff', '#c0a0ec', '#7c58b0'],
  6: ['#fff0d0', '#f5bf6a', '#c07a2c'],
  7: ['#ffe2da', '#f2917c', '#b8483c'],
};

/** A card with a window for the picture. */
function card(name: string, tones: readonly [string, string, string], more = ''): Picture {
  // The dark tone serves both the border and the strip at the bottom; the middle one ends the
  // gradient and colours the hill in the window.
  const [light, middle, dark] = tones;
  // A gradient has two halves: `def` must be placed in the picture, and `paint` refers to it.
  // Without the first, the fill has nothing to point to.
  const ground = fade(light, middle);
  // The shadow comes first and reaches 146 × 184, just inside the frame. `more` comes last, so
  // additions lie over the window and the strip.
  return picture(name, 148, 186, [
    ground.def,
    box(4, 6, 142, 178, 18, { fill: '#2a1c3a', opacity: 0.2 }),
    box(3, 3, 142, 178, 18, { fill: ground.paint, stroke: dark, strokeWidth: 3 }),
    box(9, 9, 130, 132, 13, { fill: '#fff', opacity: 0.42 }),
    path('M9 118 Q74 96 139 118 V128 Q139 141 126 141 H22 Q9 141 9 128 Z', { fill: middle, opacity: 0.6 }),
    path('M3 146 H145 V163 Q145 181 127 181 H21 Q3 181 3 163 Z', { fill: dark, opacity: 0.85 }),
    more,
  ]);
}

/**
 * Object.entries turns the numeric keys into strings, hence the comparison with '0'. That quality
 * gets only the first card and the other five get three each, so this makes 1 + 5 × 3 = 16 cards.
 */
const cards = Object.entries(TONES).flatMap(([quality, tones]) => [
  card(`hzg_zjm_bm_kp_${quality}`, tones),
  ...(quality === '0'
    ? []
    : [
        card(`hzg_fwxs_bm_xsdi_${quality}`, tones),
        card(
          `hzg_fwxs_bm_sjdi_${quality}`,
          tones,
          stroke('M30 40 q44 -24 88 0 M30 100 q44 24 88 0', tones[2], 3, { opacity: 0.35 }),
        ),
      ]),
]);

/**
 * Here `sign` is finished SVG drawn over the disc, not the function of that name further down. The
 * disc reaches 18 + 1.25 = 19.25 px from the centre, so it fits the 40 px frame.
 */
const label = (name: string, color: string, sign: string): Picture =>
  picture(name, 40, 40, [circle(20, 20, 18, { fill: color, stroke: '#fff', strokeWidth: 2.5 }), sign]);
/**
 * In the waves, `q5 -5 10 0` bends upwards over ten units and `t10 0` mirrors its control point,
 * so the next ten bend downwards. Each line thus runs from x 10 to x 30 and is centred.
 */
const labels = [
  label('hzg_jzlb_bm_ludibiaoqian', '#7bb05e', stroke('M12 26 Q20 10 28 26', '#fff', 3.6)),
  label(
    'hzg_jzlb_bm_shuishangbiaoqian',
    '#4a9fc4',
    stroke('M10 18 q5 -5 10 0 t10 0 M10 26 q5 -5 10 0 t10 0', '#fff', 3.2),
  ),
];

/** Occupancy of the home: a small house in one of four colours. */
const loads = Object.entries({ green: '#5fbf6a', yellow: '#f0c542', orange: '#f0913c', red: '#e2584a' }).map(
  ([name, color]) =>
    picture(`hzg_zjm_bm_fh_${name}`, 44, 44, [
      circle(22, 22, 20, { fill: '#fff8e6', stroke: INK, strokeWidth: 2.4 }),
      path('M10 22 L22 11 L34 22 V33 H10 Z', { fill: color, stroke: INK, strokeWidth: 2.2, strokeLinejoin: 'round' }),
      box(19, 25, 6, 8, 1, { fill: '#fff8e6' }),
    ]),
);

/**
 * The tail ends at 32,66, right on the flat shadow around 32,65. Moving one without the other
 * makes the bubble float.
 */
const bubble = picture('home_bubble', 64, 68, [
  oval(32, 65, 9, 3, { fill: '#24402f', opacity: 0.25 }),
  solid(
    'M32 66 L22 55 Q3 52 3 29 Q3 3 32 3 Q61 3 61 29 Q61 52 42 55 Z',
    '#fffaf0',
    shine('M8 28 Q9 9 30 8 Q14 14 14 30 Z', 0.8),
    2.6,
  ),
]);

/**
 * The suffix keeps these names apart from the larger picture that is called just `home_sign`.
 */
const sign = (name: string, ...parts: string[]): Picture => picture(`home_sign_${name}`, 44, 44, parts);
const signs = [
  sign(
    'bless',
    solid('M22 38 C4 26 8 8 22 16 C36 8 40 26 22 38 Z', '#f28aa2', '', 2.4),
    line('M22 18 V34', '#c25470', 2),
  ),
  sign(
    'tribute',
    solid('M8 26 H36 L32 38 H12 Z', '#d9a441', '', 2.4),
    line('M16 24 V10 M22 24 V6 M28 24 V10', '#d9533f', 3),
    circle(22, 5, 2.4, { fill: '#ffd27a' }),
  ),
  sign('letter', solid('M5 11 H39 V34 H5 Z', '#fff', '', 2.4), line('M6 12 L22 25 L38 12', INK, 2.4)),
  sign('area', solid('M22 5 L38 24 H28 V38 H16 V24 H6 Z', '#5fbf6a', '', 2.4)),
];

/**
 * The tip points to the right, at 80,42. The disc is centred on x 38 rather than on the middle of
 * the frame at 42, so turning the picture about its middle also moves the disc, by a radius of 4
 * px.
 */
const pointer = picture('home_pointer', 84, 84, [
  solid('M80 42 L64 28 Q58 10 38 8 Q8 10 8 42 Q8 74 38 76 Q58 74 64 56 Z', '#3e8e7e', '', 2.8),
  circle(38, 42, 26, { fill: '#fff8e6', stroke: INK, strokeWidth: 2.4 }),
]);
/**
 * The arrow repeats the path and colour of the `area` sign above; change both to keep them alike.
 */
const pointed = [
  picture('hzg_zjm_icon_fdan_ksh', 44, 44, [
    solid('M8 20 H36 L33 38 H11 Z', '#c98f58', '', 2.4),
    solid(round(16, 16, 6, 6), '#7fc39a', '', 2),
    solid(round(27, 15, 7, 7), '#f2a3b6', '', 2),
  ]),
  picture('hzg_zjm_icon_fdan_xdtjs', 44, 44, solid('M22 5 L38 24 H28 V38 H16 V24 H6 Z', '#5fbf6a', '', 2.4)),
];

/** Buttons around a building that is being placed. */
const knob = (name: string, color: string, ...parts: string[]): Picture => {
  const ground = fade(lighter(color, 0.28), color);
  // The shadow has the radius of the button but lies 4 px lower, ending at 39 + 32 = 71 in a frame
  // of 72. The symbol follows the highlight, so the gloss never dulls it.
  return picture(`home_op_${name}`, 72, 72, [
    ground.def,
    circle(36, 39, 32, { fill: '#2a1c3a', opacity: 0.24 }),
    circle(36, 35, 32, { fill: ground.paint, stroke: darker(color, 0.45), strokeWidth: 3 }),
    path('M12 28 Q18 10 38 9 Q22 14 18 30 Z', { fill: '#fff', opacity: 0.45 }),
    ...parts,
  ]);
};
const WHITE = '#fffdf4';
const knobs = [
  knob('cancel', '#d9655a', stroke('M25 24 L47 46 M47 24 L25 46', WHITE, 7)),
  knob('ok', '#57b06a', stroke('M22 36 L32 46 L50 25', WHITE, 7.5)),
  knob(
    'flip',
    '#5d97c9',
    stroke('M22 30 Q36 14 50 30 M22 42 Q36 58 50 42', WHITE, 6),
    path('M52 20 V34 H39 Z M20 52 V38 H33 Z', { fill: WHITE }),
  ),
  knob(
    'store',
    '#c99a4e',
    path('M20 32 H52 L49 50 H23 Z', { fill: WHITE }),
    stroke('M36 14 V30 M29 23 L36 31 L43 23', WHITE, 5.5),
  ),
];

/** Round buttons with a small scene. */
const entry = (name: string, tones: readonly [string, string], ...scene: string[]): Picture => {
  const ground = fade(...tones);
  // Ids are shared by a whole document. With the name in it, several buttons can be inlined on one
  // page without taking each other's clip path.
  const id = `home_${name}`;
  // The scene is clipped at a radius of 41, and the light ring drawn afterwards covers 39.75 to
  // 44.25, hiding the cut edge. Scenes may therefore run past the circle, but the rings must stay
  // behind them in this list.
  return picture(`home_btn_${name}`, 96, 96, [
    ground.def,
    `<clipPath id="${id}">${circle(48, 46, 41)}</clipPath>`,
    circle(48, 51, 43, { fill: '#2a1c3a', opacity: 0.22 }),
    circle(48, 46, 43, { fill: ground.paint }),
    `<g clip-path="url(#${id})">${scene.join('')}</g>`,
    circle(48, 46, 42, { fill: 'none', stroke: '#fff4d2', strokeWidth: 4.5 }),
    circle(48, 46, 44.5, { fill: 'none', stroke: '#7a5a3c', strokeWidth: 2 }),
  ]);
};
/**
 * The shift is written before the scale, so it is not scaled itself: with 48, 66 and 0.5, the
 * point 10,0 of the drawing lands on 53,66.
 */
const at = (x: number, y: number, size: number, svg: string): string =>
  group(`translate(${x} ${y}) scale(${size})`, svg);
/**
 * Wider than the button, from x -12 to 108, so it relies on the clipping in `entry`.
 */
const lawn = oval(48, 82, 60, 24, { fill: '#a5cf82' });
/**
 * Order matters inside the scenes too: the dots of `share` hide the line ends, and the brush of
 * `paint` is a line of width 8 under one of 4.6, which leaves an outline of 1.7 on both sides.
 */
const entries = [
  entry('build', ['#bfe6ea', '#eaf6e0'], lawn, at(48, 66, 0.5, draw.house(1.5, 34, '#3e8e7e'))),
  entry(
    'arrange',
    ['#d5efc4', '#8fc27c'],
    at(48, 52, 0.62, block(around(1.05), 0, 10, '#d9c088')),
    at(48, 44, 0.5, draw.tree(1, '#f5b4c1')),
    at(22, 62, 0.5, draw.lantern()),
  ),
  entry(
    'view',
    ['#8ecbe0', '#fdeccb'],
    path('M0 80 L30 42 L52 66 L70 50 L100 84 V100 H0 Z', { fill: '#6aa58a' }),
    circle(66, 30, 11, { fill: '#ffd98a' }),
    oval(48, 92, 60, 22, { fill: '#a5cf82' }),
  ),
  entry(
    'shop',
    ['#ffe3b0', '#f3a56a'],
    lawn,
    at(48, 70, 0.62, block(around(1), 0, 26, '#fbeed2') + roof(around(1.2), 24, 26, '#d9604a')),
    at(30, 76, 0.5, draw.lantern()),
  ),
  entry(
    'clue',
    ['#e8d7b0', '#b99668'],
    solid('M22 24 H70 V70 H22 Z', '#f7e9c6', '', 2.6),
    line('M30 58 L40 40 L50 50 L60 32', '#9a6a48', 3.6),
    solid(round(60, 60, 12, 12), '#bfe6ea', '', 3),
    line('M69 69 L80 80', INK, 7),
  ),
  entry(
    'trade',
    ['#cfe4ff', '#8fb2e0'],
    stroke('M24 38 H66 M58 28 L68 38 L58 48', '#fff', 7),
    stroke('M72 60 H30 M38 50 L28 60 L38 70', '#ffe08a', 7),
  ),
  entry(
    'paint',
    ['#fbe0ea', '#d99ac0'],
    solid('M22 26 H74 V68 H22 Z', '#fffaf0', '', 2.6),
    at(46, 62, 0.3, draw.tree(1, '#f5b4c1')),
    line('M78 22 L56 56', INK, 8),
    line('M78 22 L56 56', '#4f9a8a', 4.6),
  ),
  entry(
    'rank',
    ['#fff0c0', '#f0b850'],
    solid('M32 22 H64 V38 Q62 58 48 60 Q34 58 32 38 Z', '#f6c94f', '', 3),
    line('M32 28 Q18 28 22 42 Q26 48 35 46 M64 28 Q78 28 74 42 Q70 48 61 46', INK, 4),
    solid('M42 60 H54 L58 74 H38 Z', '#d99a3a', '', 3),
  ),
  entry(
    'share',
    ['#c8efe0', '#6fbfa8'],
    stroke('M32 48 L64 30 M32 48 L64 66', '#fff', 6),
    ...[
      [30, 48],
      [66, 29],
      [66, 67],
    ].map(([x, y]) => solid(round(x, y, 10, 10), '#fff6d8', '', 3)),
  ),
  entry(
    'copy',
    ['#dcd3f5', '#9d8ad0'],
    solid('M26 24 H58 V64 H26 Z', '#fff', '', 2.8),
    solid('M40 34 H72 V74 H40 Z', '#fff6d8', '', 2.8),
    line('M47 46 H65 M47 55 H65 M47 64 H59', '#8a76c0', 3),
  ),
  entry(
    'invite',
    ['#ffe0cf', '#f0977a'],
    solid('M20 32 H76 V70 H20 Z', '#fffaf0', '', 2.8),
    line('M21 33 L48 55 L75 33', INK, 3),
    solid('M48 66 C38 59 39 50 48 54 C57 50 58 59 48 66 Z', '#e0586a', '', 2),
  ),
];

const badge = picture('home_badge', 74, 74, [
  circle(37, 40, 33, { fill: '#2a1c3a', opacity: 0.2 }),
  circle(37, 37, 33, { fill: '#3e8e7e', stroke: '#f2cf7a', strokeWidth: 4 }),
  path('M14 36 Q37 8 60 36 L54 40 H20 Z', { fill: mix('#3e8e7e', '#ffffff', 0.2) }),
]);

/** The path between home levels, and the land next to it. */
const road = (name: string, color: string, ...more: string[]): Picture =>
  picture(name, 40, 220, [
    path('M8 0 Q2 55 9 110 Q14 165 8 220 H32 Q38 165 31 110 Q26 55 32 0 Z', {
      fill: color,
      stroke: darker(color, 0.2),
      strokeWidth: 2.4,
    }),
    ...more,
  ]);
/**
 * The road has the same position and slope at its top and bottom, so copies join in a smooth
 * curve. The steps are 44 px apart, and five of them fill the height of 220: after the one at 206,
 * the next copy continues at 220 + 30 = 250.
 */
const roads = [
  road('home_road', '#ded3b4'),
  road(
    'home_road_walked',
    '#f5d36e',
    ...[30, 74, 118, 162, 206].map((y, i) => oval(i % 2 ? 24 : 16, y, 4, 6, { fill: '#c99332' })),
  ),
  picture('home_road_scene', 584, 440, [
    box(0, 0, 584, 440, 0, { fill: '#cfe6c0' }),
    oval(60, 120, 150, 62, { fill: '#bfdcab' }),
    oval(520, 330, 170, 70, { fill: '#bfdcab' }),
    at(56, 214, 0.42, draw.tree(1, '#f5b4c1')),
    at(112, 226, 0.34, draw.fir(1, '#4f8f66')),
    at(534, 216, 0.46, draw.pond(0.92)),
    at(500, 436, 0.4, draw.fir(1, '#4f8f66')),
    at(556, 430, 0.36, draw.tree(1, '#f2cf6a', -1)),
    at(60, 424, 0.5, draw.rocks('#a9b3b0')),
  ]),
];

/** Background below a building in the plans. */
const stage = (name: string, sky: string, low: string, land: string, ...more: string[]): Picture => {
  const air = fade(sky, low);
  // The clipping group opens in the second string and closes in the last one. Additions have to go
  // between them, or they ignore the rounded corners and can leave the SVG unbalanced.
  return picture(name, 236, 320, [
    air.def,
    `<clipPath id="${name}">${box(0, 0, 236, 320, 20)}</clipPath><g clip-path="url(#${name})">`,
    box(0, 0, 236, 320, 0, { fill: air.paint }),
    path('M0 190 L56 120 L104 178 L160 104 L236 196 V320 H0 Z', { fill: mix(land, '#ffffff', 0.45), opacity: 0.7 }),
    oval(118, 300, 190, 104, { fill: land }),
    ...more,
    '</g>',
  ]);
};
const stages = [
  stage('hzg_fwxs_bm_jzludi', '#bfe4ea', '#f4f3dc', '#a5cf82'),
  stage(
    'hzg_fwxs_bm_jzshuishang',
    '#bfe4ea',
    '#eaf6f0',
    '#7fc4dc',
    stroke('M34 286 q12 -8 24 0 t24 0 M142 296 q12 -8 24 0 t24 0', '#fff', 4, { opacity: 0.7 }),
  ),
];

/**
 * The inner translation puts the lantern's origin in the middle of the 64 px width, near the
 * bottom.
 */
const signpost = picture('home_sign', 64, 76, stand(0, 0, 0, 1, group('translate(32 62)', draw.lantern())));

/** Invitation card for the chat. */
const banner = (() => {
  // The function runs at once and merely keeps the gradient local to the banner.
  const sky = fade('#8ed0dc', '#dff2df');
  // The top of the lawn is at 178 - 78 = 100, so the house, tree and lantern, placed at 118 to
  // 134, stand on grass. Their origins are at x 228 or further right.
  return picture('chat_banner_homeland', 460, 160, [
    sky.def,
    `<clipPath id="homeBanner">${box(0, 0, 460, 160, 14)}</clipPath><g clip-path="url(#homeBanner)">`,
    box(0, 0, 460, 160, 0, { fill: sky.paint }),
    oval(230, 178, 330, 78, { fill: '#a5cf82' }),
    at(330, 118, 0.66, draw.house(1.7, 34, '#3e8e7e', 2)),
    at(228, 128, 0.62, draw.tree(1, '#f5b4c1')),
    at(418, 134, 0.62, draw.lantern()),
    '</g>',
  ]);
})();

/** Icons for any building of a quality. */
const anyNames = Object.entries({
  sjyouxiu: ['优秀', '#5f9a58'],
  sjjingliang: ['精良', '#4a86b8'],
  sjxiyou: ['史诗', '#7c58b0'],
  sjshishi: ['神话', '#c07a2c'],
  sjchuanshuo: ['至尊', '#b8483c'],
}).map(([name, [word, color]]) =>
  picture(
    `hzg_fwxs_txt_${name}`,
    104,
    104,
    [['任意', 46] as const, [word, 92] as const].flatMap(([said, y]) => [
      brushed(said, 52, y, 42, { fill: '#fff', stroke: '#fff', strokeWidth: 7, strokeLinejoin: 'round' }),
      brushed(said, 52, y, 42, { fill: color }),
    ]),
  ),
);

/**
 * A picture defined above can be used elsewhere only if it is listed here. Stars are named by
 * their position in STARS, from 0 for the empty one to 9, so reordering the colours changes what
 * each star level looks like.
 */
export const parts: Picture[] = [
  ...anyNames,
  banner,
  ...tiles,
  ...STARS.map((color, i) => picture(`hzg_zjm_bm_star_${i}`, 44, 44, star(color))),
  ...cards,
  ...labels,
  ...loads,
  ...signs,
  ...pointed,
  ...knobs,
  ...entries,
  bubble,
  pointer,
  badge,
  signpost,
  ...roads,
  ...stages,
];
