/*
 * Draws the board of the team fight, its bars, signs and backdrop as vector pictures. Small
 * functions take a name and colours and return a picture, so that variants such as green and red
 * share one shape. Shapes are painted in the order of their list, so a later one covers an earlier
 * one. A gradient has two halves: its def stands in the same picture as the shapes that use its
 * paint. Two exported lists collect the results, with the large backdrop apart from the rest.
 */
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../../art/draw';
import { INK } from '../../art/forms';
import { cloud, disc, HEIGHT, mist, range, sky, WIDTH } from '../../art/scenes/land';
import { speed } from '../../battle/icons';
import { type Colors, colors, word } from '../../battle/words';

/** Half of the width and height of a tile. */
const [WIDE, HIGH] = [56, 48.5];

/**
 * A flat-topped hexagon around the centre of a tile, drawn `size` px inside the full outline. The
 * options come after the line join, so a caller can override it.
 */
const hexagon = (size: number, more: Parameters<typeof path>[1]): string => {
  const [x, y] = [WIDE, HIGH];
  // The factor 0.87 is about half the root of 3, the ratio of half height to half width in a
  // regular hexagon (48.5 / 56). It keeps nested outlines parallel: size 11 gives 45 and 38.9.
  const [r, h] = [WIDE - size, HIGH - size * 0.87];
  return path(
    `M${x - r} ${y} L${x - r / 2} ${y - h} L${x + r / 2} ${y - h} L${x + r} ${y} L${x + r / 2} ${y + h} L${x - r / 2} ${y + h} Z`,
    { strokeLinejoin: 'round', ...more },
  );
};

/**
 * Three nested hexagons: a dark shadow moved down by 2, the translucent face with its rim, and a
 * thin light line inside. The shadow must come first, or it would darken the face.
 */
const tile = (name: string, light: string, deep: string, rim: string): Picture => {
  const face = fade(light, deep);
  return picture(name, 2 * WIDE, 2 * HIGH, [
    face.def,
    hexagon(3, { fill: '#20384a', opacity: 0.22, stroke: '#20384a', strokeWidth: 3, transform: 'translate(0 2)' }),
    hexagon(5, { fill: face.paint, opacity: 0.72, stroke: rim, strokeWidth: 3 }),
    hexagon(11, { fill: 'none', stroke: '#fffaf0', strokeWidth: 1.6, opacity: 0.55 }),
  ]);
};

/** The tile on which a dragged fighter would be placed. */
const chosen = (): Picture => {
  const shine = glow('#fffdf0', '#ffe08a', 0.45);
  // It has the size of a tile, so it fits exactly over one. At the flat edges its outline reaches
  // from 42.5 to 47.5 px from the centre and hides the rim of the tile, which lies between 42.7
  // and 45.7.
  return picture('autochess_bm_grid_choose', 2 * WIDE, 2 * HIGH, [
    shine.def,
    hexagon(4, { fill: shine.paint, stroke: '#f0b43c', strokeWidth: 5 }),
    hexagon(12, { fill: 'none', stroke: '#ffffff', strokeWidth: 2.4 }),
  ]);
};

/** The sky behind the floating board. */
const heaven = picture('autochess_bg', WIDTH, HEIGHT, [
  sky('#5fa3cf', '#9fd0e6', '#d8eef0', '#f8efd6', '#f3dcc0'),
  disc(250, 130, 60, '#fff6da', 0.6),
  range(11, 700, 330, 5, '#a8cbd8', '#dcecea'),
  mist(470, 320, '#f2f7ee', 0.85),
  range(31, 1480, 380, 4, '#9cbfc4', '#eee6d2'),
  mist(1180, 420, '#fbf4e2', 0.9),
  cloud(120, 620, 1.6, 0.75),
  cloud(830, 760, 1.9, 0.7),
  cloud(170, 1420, 2.2, 0.9),
  cloud(740, 1520, 2.6, 0.95),
]);

/**
 * Canvas, position and cloud grow by the same factor, so the cloud keeps its place in the picture.
 * Size 1.2 gives 408 by 132 px with the cloud at 204, 79.2.
 */
const drifting = (name: string, size: number): Picture =>
  picture(name, 340 * size, 110 * size, [cloud(170 * size, 66 * size, size, 0.95)]);

/**
 * The order matters here: the hull comes after the mast and hides its foot, and the cloud comes
 * last and covers the keel, so that the ship seems to float. Only the sails and their stripes
 * change colour.
 */
const ship = (name: string, sail: string, stripe: string): Picture =>
  picture(name, 180, 170, [
    stroke('M92 122 V14', '#7a5636', 6),
    path('M98 20 C150 34 160 78 148 106 L98 108 Z', { fill: sail, stroke: INK, strokeWidth: 3 }),
    path('M98 48 C130 54 148 58 154 62 M98 78 C126 82 144 84 153 86', {
      fill: 'none',
      stroke: stripe,
      strokeWidth: 6,
    }),
    path('M86 30 C52 42 36 76 34 104 L86 108 Z', { fill: sail, stroke: INK, strokeWidth: 3 }),
    path('M84 60 C64 64 50 72 44 80', { fill: 'none', stroke: stripe, strokeWidth: 6 }),
    path('M92 12 L66 4 L92 0 Z', { fill: '#c5523f' }),
    path('M14 112 Q92 130 168 108 C164 138 146 152 118 154 H62 C36 152 20 138 14 112 Z', {
      fill: '#a9713f',
      stroke: INK,
      strokeWidth: 3,
    }),
    path('M18 122 Q92 140 164 119', { fill: 'none', stroke: '#f2c98a', strokeWidth: 4 }),
    group('translate(92 150) scale(0.52 0.4)', cloud(0, 0, 1, 1)),
  ]);

/**
 * The last four numbers fit an inner rectangle, 8 by 4 px from the point 4, 3. It leaves margins
 * of 4 px at the sides and 3 px above and below, which contain the rounded corners of 2 px. Keep
 * them in step with the size and the radius.
 */
const bar = (name: string, light: string, deep: string): Picture => {
  const face = fade(light, deep);
  return picture(name, 16, 10, [face.def, box(0, 0, 16, 10, 2, { fill: face.paint })], [4, 3, 8, 4]);
};

/** The icon of an effect above a fighter's health bar, 26 px wide. */
const state = (name: string, color: string, letter: string): Picture =>
  picture(`autochess_state_${name}`, 30, 30, [
    circle(15, 15, 13, { fill: color, stroke: '#fffaf0', strokeWidth: 2 }),
    brushed(letter, 15, 21.5, 18, { fill: '#fffaf0' }),
  ]);

/** The level of a fighter in this run: one to three stars in bronze, silver and gold. */
const stars = (level: number, color: string): Picture =>
  picture(
    `ylshop_bm_star_${level}`,
    66,
    26,
    Array.from({ length: level }, (_, i) => {
      // Centres the row on x = 33, with 20 px between stars: one star stands at 33, two at 23 and
      // 43, three at 13, 33 and 53. A fourth would not fit into the width of 66.
      const x = 33 + (i - (level - 1) / 2) * 20;
      const points = Array.from({ length: 10 }, (_, k) => {
        // Ten corners in steps of 36 degrees. The quarter turn subtracted makes the first one
        // point straight up, because y grows downwards.
        const angle = (k * Math.PI) / 5 - Math.PI / 2;
        // Even corners are the tips, odd ones the notches between them.
        const far = k % 2 ? 5 : 11;
        return `${(x + far * Math.cos(angle)).toFixed(1)} ${(13 + far * Math.sin(angle)).toFixed(1)}`;
      });
      return path(`M${points.join(' L')} Z`, { fill: color, stroke: INK, strokeWidth: 2.4, strokeLinejoin: 'round' });
    }),
  );

/** The round frame of an elf, by quality. */
const frame = (quality: number, light: string, deep: string): Picture => {
  const metal = fade(light, deep);
  // The three studs are one diamond turned around the centre, to the top, the right and the left.
  // The bottom stays free.
  return picture(`ui_yl_frame_${quality}`, 100, 100, [
    metal.def,
    circle(50, 50, 47, { fill: metal.paint, stroke: INK, strokeWidth: 3 }),
    circle(50, 50, 39, { fill: '#fff8ea', stroke: '#fffaf0', strokeWidth: 2 }),
    ...[0, 90, 270].map((turn) =>
      path('M50 1 L56 8 L50 15 L44 8 Z', {
        fill: '#fffaf0',
        stroke: INK,
        strokeWidth: 1.6,
        transform: `rotate(${turn} 50 50)`,
      }),
    ),
  ]);
};

/** The track that shows the order of actions. The portraits move from left to right, and act when they reach the gong. */
const runway = picture('autochess_bm_runway', 620, 64, [
  box(2, 16, 616, 36, 18, { fill: '#20303c', opacity: 0.72 }),
  box(8, 22, 604, 24, 12, { fill: '#f6e9c8', opacity: 0.2 }),
  ...Array.from({ length: 22 }, (_, i) =>
    path(`M${38 + i * 24} 28 l8 6 -8 6`, { fill: 'none', stroke: '#f6da92', strokeWidth: 3, opacity: 0.16 + i * 0.02 }),
  ),
  circle(588, 34, 26, { fill: '#dba544', stroke: INK, strokeWidth: 3 }),
  circle(588, 34, 18, { fill: '#f6da92', stroke: '#a2701d', strokeWidth: 2.5 }),
  brushed('动', 588, 43, 26, { fill: '#8c3427' }),
]);

/**
 * A disc with a pointer below, whose tip is at x = 32, y = 74. The pointer is drawn first, so the
 * disc covers its upper edge. The pale centre leaves a coloured ring 5 px wide.
 */
const holder = (name: string, color: string): Picture =>
  picture(name, 64, 76, [
    path('M32 74 L20 58 H44 Z', { fill: color, stroke: INK, strokeWidth: 2.5, strokeLinejoin: 'round' }),
    circle(32, 31, 29, { fill: color, stroke: INK, strokeWidth: 2.5 }),
    circle(32, 31, 24, { fill: '#fff8ea' }),
  ]);

/**
 * The colour `sky` gets another name, because `sky` is already the imported function that paints
 * the backdrop.
 */
const { fire, gold, sky: blue, plum, jade } = colors;
const bone: Colors = ['#ffffff', '#e9d9b8', '#4a3a2a'];

/**
 * The shackle is drawn twice along the same path, dark and 9 px wide, then light and 4 px wide,
 * which leaves an outline of 2.5 px on both sides. The body follows and hides its open ends.
 */
const lock = picture('autochess_bm_lock', 44, 48, [
  path('M12 24 V16 a10 10 0 0 1 20 0 V24', { fill: 'none', stroke: INK, strokeWidth: 9 }),
  path('M12 24 V16 a10 10 0 0 1 20 0 V24', { fill: 'none', stroke: '#e9d9b8', strokeWidth: 4 }),
  box(5, 22, 34, 23, 6, { fill: '#e0a23c', stroke: INK, strokeWidth: 3 }),
  circle(22, 32, 3.6, { fill: INK }),
]);

/** The board of the team fight, and the pictures above the fighters. */
export const teamFightArt: Picture[] = [
  ...[1, 2].map((factor) => ({ ...speed(factor), name: `battle_btn_${factor}speed` })),
  tile('autochess_bm_grid_b', '#eaf7ff', '#a9d3ec', '#5f9fc8'),
  tile('autochess_bm_grid_g', '#f0ffe6', '#a5d99a', '#4f9f5c'),
  tile('autochess_bm_grid_r', '#ffeae2', '#eeb09c', '#c5695a'),
  chosen(),
  lock,
  runway,
  holder('autochess_bm_runner_g', '#6fb86a'),
  holder('autochess_bm_runner_r', '#d9665a'),
  bar('autochess_bm_progressbar_g', '#b6ee8a', '#4fa84a'),
  bar('autochess_bm_progressbar_r', '#ffb09a', '#d2483a'),
  bar('autochess_bm_progressbar_shield', '#ffffff', '#cfe3ee'),
  bar('autochess_bm_progressbar_energy', '#bfe8ff', '#3f8fd8'),
  state('chaofeng', '#c5523f', '嘲'),
  state('xuanyun', '#c99a2c', '晕'),
  state('chihuan', '#4c8fc4', '缓'),
  state('zhongshang', '#7a4a6a', '伤'),
  state('zhuoshao', '#e2702c', '灼'),
  word('autochess_txt_chuji_w', '出击', fire, 34),
  word('autochess_txt_shanbi', '闪避', blue, 38),
  word('autochess_txt_mianyi', '免疫', jade, 38),
  word('autochess_txt_zhansha', '斩杀', fire, 42),
  word('autochess_txt_baoji_0', '暴击', gold, 34),
  word('autochess_txt_baoji_1', '暴击', fire, 34),
  word('autochess_txt_baoji_2', '暴击', plum, 34),
  word('autochess_txt_baoji_3', '暴击', bone, 34),
  stars(1, '#d8a070'),
  stars(2, '#dfe8ee'),
  stars(3, '#ffd05a'),
  frame(4, '#d2b4ee', '#8459b8'),
  frame(6, '#ffd29a', '#d2732c'),
  frame(7, '#ffb4a2', '#c8402f'),
  drifting('autochess_cloud_1', 1.7),
  drifting('autochess_cloud_2', 1.2),
  ship('autochess_ship_1', '#fdf3dc', '#d9664c'),
  ship('autochess_ship_2', '#e6f4ee', '#4f9f8d'),
  picture('autochess_bm_shade', 90, 26, [oval(45, 13, 43, 11, { fill: '#1f2a33', opacity: 0.3 })]),
];

/**
 * A list of its own for the one picture that fills the whole scene, WIDTH by HEIGHT.
 */
export const teamFightGround: Picture[] = [heaven];
