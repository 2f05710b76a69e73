/*
 * Draws the pictures around the fights of a run as vector shapes: two full scenes, banners of
 * elves, rank badges, and small icons and words. Helpers return pieces of SVG, and picture() joins
 * them under the name by which they are looked up. Pieces are painted in list order, so
 * backgrounds come first and whatever must stay visible comes last. The road and its terraces
 * share the positions in `flags`, and the badges follow the order of the ranks.
 */
import { brushed, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../../art/draw';
import { form, GOLD, glint, INK, pen, RED } from '../../art/forms';
import { lamp, pavilion, redHouse } from '../../art/scenes/houses';
import {
  blossom,
  boulder,
  cloud,
  crane,
  disc,
  HEIGHT,
  hill,
  mist,
  pine,
  range,
  sky,
  WIDTH,
} from '../../art/scenes/land';
import { colors, word } from '../../battle/words';
import { kinds } from '../../elves/kinds';
import { figureFor } from '../../rigs';

/**
 * Side of the item pictures. Their paths are drawn in these units, so a new value would change the
 * canvas but not the shapes.
 */
const SIZE = 88;

/**
 * Makes a still picture from an animated figure by joining the svg of its visible parts in their
 * order. The part `shade` is left out, and the banner draws its own shadow instead. The figure's
 * origin lands on x, y, and a size of 168 means natural scale.
 */
const elf = (id: number, x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size / 168})`,
    ...figureFor(`sp_yaoling_${id}`)
      .parts.filter(({ name, hidden }) => !hidden && name !== 'shade')
      .map(({ svg }) => svg),
  );

// ---- the road

/** The positions of the flags, from the first stage to the last. */
const flags = [
  [295, 1040],
  [505, 1080],
  [715, 1026],
  [579, 892],
  [371, 870],
  [285, 710],
  [475, 672],
  [661, 640],
] as const;
/**
 * Each position in `flags` is also an end point of a curve here, for example 295 1040 and 505
 * 1080. Moving a flag means changing both, or its terrace leaves the road. The scene strokes this
 * path four times, from the widest line to the dashes, to build edge, surface and footprints.
 */
const WAY =
  'M250 1720 C180 1500 250 1300 230 1180 C214 1090 250 1044 295 1040 C370 1032 420 1092 505 1080 C590 1068 640 1052 715 1026 C810 990 700 900 579 892 C500 886 450 872 371 870 C210 866 200 720 285 710 C350 702 400 680 475 672 C540 664 600 656 661 640 C730 620 760 590 748 540';

/**
 * Stacks a shadow, a side, a top and a ring. The small vertical offsets make the thickness: for y
 * = 1040 the top lies at 1038, the side at 1043 and the shadow at 1048.
 */
const terrace = (x: number, y: number): string =>
  oval(x, y + 8, 62, 22, { fill: '#2f5c4e', opacity: 0.3 }) +
  oval(x, y + 3, 56, 19, { fill: '#b7a583' }) +
  oval(x, y - 2, 56, 18, { fill: '#efe3c4' }) +
  oval(x, y - 2, 44, 13, { fill: 'none', stroke: '#cdb98f', strokeWidth: 3 });

/** The mountain of the elves, with a pavilion at the top. */
const road = picture('team_road', WIDTH, HEIGHT, [
  sky('#8fc7df', '#c6e6e6', '#f7f1da', '#e9e4bf'),
  disc(300, 330, 74, '#fff6da', 0.7),
  range(17, 620, 300, 5, '#a9d0cf', '#e4efe2'),
  mist(430, 240, '#f2f7ea', 0.8),
  cloud(170, 470, 1.2, 0.85),
  cloud(560, 420, 0.9, 0.8),
  hill(560, '#8cc49a', 46, 60),
  pavilion(760, 560, 0.86, redHouse, 2),
  pine(560, 590, 0.5, '#3f8a68'),
  blossom(880, 640, 0.62, '#f5b8c0'),
  hill(770, '#79b88a', 40, -40),
  pine(150, 830, 0.72, '#357d5e'),
  blossom(830, 860, 0.76, '#f7c4a0', -1),
  hill(960, '#68ab7c', 44, 30),
  pine(880, 1120, 0.9, '#2f7357'),
  boulder(90, 1010, 120, 84, '#8fa49a'),
  hill(1180, '#579a6d', 40, -60),
  stroke(WAY, '#3f7a58', 62, { opacity: 0.32 }),
  stroke(WAY, '#d8c79c', 50),
  stroke(WAY, '#f1e6c6', 36),
  stroke(WAY, '#d8c79c', 4, { strokeDasharray: '3 26' }),
  ...flags.map(([x, y]) => terrace(x, y)),
  lamp(165, 1180, 0.7),
  lamp(846, 985, 0.6),
  blossom(640, 1330, 0.9, '#f5b8c0'),
  boulder(420, 1420, 160, 100, '#7d9388'),
  crane(660, 300, 0.7),
  mist(1420, 300, '#f4f6e4', 0.5),
]);

/**
 * Three clouds on a wide strip, with no sky painted behind them.
 */
const clouds = picture('dffs_bm_cloud', 960, 120, [
  cloud(170, 70, 0.9, 0.62),
  cloud(520, 52, 0.7, 0.5),
  cloud(800, 78, 0.8, 0.6),
]);

/** A stall with lanterns, the background of the shop. */
const market = picture('team_market', WIDTH, HEIGHT, [
  sky('#27465c', '#3d6b74', '#7f9d84', '#d9c38f'),
  disc(700, 300, 60, '#fff1c4', 0.6),
  range(29, 760, 340, 5, '#5d8288', '#9db39a'),
  mist(520, 300, '#b9c6a4', 0.5),
  pavilion(250, 690, 1.1, redHouse, 2),
  pavilion(760, 720, 0.9, redHouse, 1),
  hill(720, '#587f62', 30),
  ...[90, 290, 480, 670, 870].map((x, i) => lamp(x, 420 + (i % 2) * 50, 0.9, 1)),
  hill(1100, '#46694f', 36, -40),
  mist(1150, 500, '#f0e2ba', 0.4),
]);

/** Great pictures of elves while an opponent is looked for. */
const banner = (id: number, i: number): Picture => {
  // Light and deep colour, chosen by the banner's position and not by the elf. There are five
  // pairs, so a sixth banner would fail when it reads its colours.
  const tones = [
    ['#f7dfe6', '#b65f86'],
    ['#ffe6bf', '#c9552f'],
    ['#e2f5ff', '#2f78ac'],
    ['#e3defa', '#5b4a9c'],
    ['#f5ead2', '#8c6a3c'],
  ][i];
  // The gradient has two halves: `def` must be placed in the picture, or `paint` has nothing to
  // refer to.
  const air = glow(tones[0], tones[1], 0.05);
  // Names count from 1, so the first banner ends in lh01. The elf comes last to stand in front of
  // the disc, with its origin at y 426, just above the centre of the shadow at 430. Size 380
  // enlarges it about 2.26 times.
  return picture(`dffspp_bm_lh0${i + 1}`, 620, 480, [
    air.def,
    circle(310, 240, 236, { fill: air.paint }),
    ...[230, 206].map((r) =>
      circle(310, 240, r, { fill: 'none', stroke: tones[1], strokeWidth: 4, opacity: 0.4, strokeDasharray: '60 18' }),
    ),
    oval(310, 430, 150, 22, { fill: '#1f2a33', opacity: 0.35 }),
    elf(id, 310, 426, 380),
  ]);
};

// ---- flags and badges

const flag = (name: string, cloth: string, deep: string): Picture =>
  picture(name, 110, 150, [
    oval(55, 138, 30, 9, { fill: '#1f2a33', opacity: 0.28 }),
    form('M25 20 H33 V138 H25 Z', '#a9713f'),
    circle(29, 16, 8, { fill: GOLD, stroke: INK, strokeWidth: 3 }),
    form('M33 26 H102 L90 60 L102 94 H33 Z', cloth, 'M33 74 H95 L102 94 H33 Z'),
    stroke('M41 34 H88 M41 86 H88', deep, 3, { opacity: 0.6 }),
  ]);

const unknown = picture('team_unknown', 60, 60, [
  circle(30, 30, 26, { fill: '#1f2a33', opacity: 0.28 }),
  brushed('？', 30, 42, 34, { fill: '#fffaf0' }),
]);

/**
 * The second path retraces the right edge of the outline and returns inside it. If the outline
 * changes, this path has to follow.
 */
const heart = picture('dffs_bm_hp', 68, 64, [
  form(
    'M34 59 C6 41 4 18 18 11 C28 6 34 16 34 22 C34 16 40 6 50 11 C64 18 62 41 34 59 Z',
    RED,
    'M50 11 C64 18 62 41 34 59 C50 42 56 28 50 11 Z',
  ),
  glint('M14 28 Q13 19 20 16'),
]);

/** Ranks: the metal, its depth, the stone and how many points the star has. */
const badges: [light: string, deep: string, stone: string, points: number, sign: string][] = [
  ['#dcecc4', '#7fae5f', '#5b9a4a', 5, '叶'],
  ['#c9f0dc', '#3f9f7c', '#2f7f66', 6, '竹'],
  ['#ffeaa8', '#d69a2c', '#b8741f', 6, '穗'],
  ['#d8ecff', '#5f97cc', '#3a6fa8', 7, '松'],
  ['#e6dcff', '#8a66c4', '#5f3f9c', 8, '星'],
  ['#ffd9b8', '#d8543c', '#a5301f', 9, '元'],
];

/**
 * Builds a star with a gem in the middle. The rows of `badges` run in the same order as danNames,
 * so a badge and its name share an index.
 */
const badge = ([light, deep, stone, points, sign]: (typeof badges)[number], i: number): Picture => {
  // Both gradients share the deep colour: the metal fades into it and the gem starts from it.
  const metal = fade(light, deep);
  const gem = fade(deep, stone);
  // Gives corner k of the star as an x y pair. A star with n points has 2n corners, which
  // alternate between tip and notch.
  const ray = (k: number) => {
    // Subtracting a quarter turn puts corner 0 at the top. With 5 points, each corner is 36
    // degrees further on.
    const angle = (k * Math.PI) / points - Math.PI / 2;
    // Even corners are tips at radius 57, odd ones notches at 42. The tip plus half the outline,
    // 1.75, still fits in the 60 units from the centre to the edge.
    const far = k % 2 ? 42 : 57;
    // With 5 points, corner 0 is 60.0 3.0 and corner 1 is 84.7 26.0.
    return `${(60 + far * Math.cos(angle)).toFixed(1)} ${(60 + far * Math.sin(angle)).toFixed(1)}`;
  };
  // The pale disc has radius 35, less than the 42 of the notches, so a band of metal stays visible
  // around it. The definitions of both gradients go in before the shapes that use them.
  return picture(`team_dan_${i + 1}`, 120, 120, [
    metal.def,
    gem.def,
    path(`M${Array.from({ length: 2 * points }, (_, k) => ray(k)).join(' L')} Z`, {
      fill: metal.paint,
      stroke: INK,
      strokeWidth: 3.5,
      strokeLinejoin: 'round',
    }),
    circle(60, 60, 35, { fill: '#fff6de', stroke: INK, strokeWidth: 2.5 }),
    circle(60, 60, 30, { fill: gem.paint }),
    oval(52, 47, 16, 9, { fill: '#ffffff', opacity: 0.25 }),
    brushed(sign, 60, 75, 40, { fill: '#fff8e6' }),
  ]);
};

// ---- items

const coin = picture('item_team_coin', SIZE, SIZE, [
  form(
    'M44 8 C66 8 80 28 78 48 C76 68 60 80 44 80 C28 80 12 68 10 48 C8 28 22 8 44 8 Z',
    '#f4e6c8',
    'M44 8 C66 8 80 28 78 48 C76 68 60 80 44 80 C62 62 64 30 44 8 Z',
  ),
  form('M40 14 C34 30 34 58 40 74 H48 C54 58 54 30 48 14 Z', '#8fbfa8'),
  pen('M36 26 L26 24 M35 38 L22 38 M36 50 L25 53 M52 26 L62 24 M53 38 L66 38 M52 50 L63 53', '#a9741f', 3.4),
  glint('M22 32 Q26 20 34 16'),
]);

/**
 * The ribbons run over the lid, and the star is painted last because it overlaps the front of the
 * box.
 */
const learning = picture('item_team_exp', SIZE, SIZE, [
  form('M12 26 H76 V74 H12 Z', '#b9713f', 'M12 58 H76 V74 H12 Z'),
  form('M6 14 H82 L76 34 H12 Z', '#5fae98', 'M44 14 H82 L76 34 H44 Z'),
  pen('M24 14 L26 34 M44 14 V34 M64 14 L62 34', '#fff3dc', 4),
  form('M44 38 L50 50 L63 52 L53 61 L56 73 L44 67 L32 73 L35 61 L25 52 L38 50 Z', GOLD),
]);

/** The lock of the shop, closed or open. */
const lock = (name: string, isClosed: boolean): Picture =>
  picture(name, 72, 72, [
    circle(36, 36, 33, { fill: isClosed ? '#f0d9a4' : '#fffaf0', stroke: '#a9741f', strokeWidth: 3 }),
    stroke(isClosed ? 'M26 34 V26 a10 10 0 0 1 20 0 V34' : 'M26 34 V22 a10 10 0 0 1 20 -2', INK, 6),
    form('M19 33 H53 V55 H19 Z', isClosed ? GOLD : '#cdd8d2'),
    circle(36, 43, 4, { fill: INK }),
  ]);

const gear = picture('ylshop_bt_zb', 64, 64, [
  form('M30 6 H38 L41 40 H27 Z', '#d5e2e8', 'M34 6 H38 L41 40 H34 Z'),
  form('M18 40 H50 V46 H18 Z', GOLD),
  form('M30 46 H38 V60 H30 Z', '#a9713f'),
]);

/**
 * Picks the fourth elf by position, so a new order of `kinds` changes this icon. At size 58 the
 * figure shrinks to about a third and stands at y 60 of 64.
 */
const spirit = picture('ylshop_bt_yl', 64, 64, [elf(kinds[3].id, 32, 60, 58)]);

const smallFlag = picture('team_flag_small', 54, 50, [
  form('M10 4 H15 V48 H10 Z', '#a9713f'),
  form('M15 6 H48 L41 18 L48 31 H15 Z', RED, 'M15 23 H44 L48 31 H15 Z'),
]);

/**
 * `sky` is renamed because the function that paints the sky already has that name here.
 */
const { gold, sky: blue } = colors;
/**
 * Takes the place of an entry of `colors` for the words of defeat, which get this pale grey.
 */
const bone = ['#f4f4ee', '#a9aaa0', '#3a3a36'] as const;

/** All elves that fight on the board are included here. */
export const teamRunArt: Picture[] = [
  clouds,
  flag('dffs_bm_guanqia_1', '#a8b3ac', '#7d8a82'),
  flag('dffs_bm_guanqia_2', '#d9664c', '#8c3427'),
  unknown,
  heart,
  ...badges.map(badge),
  coin,
  learning,
  lock('ylshop_bt_lock', true),
  lock('ylshop_bt_unlock', false),
  gear,
  spirit,
  smallFlag,
  word('shtj_bm_shengli', '胜', gold, 44),
  word('shtj_bm_shibai', '败', bone, 44),
  word('shtj_bm_shengli_blue', '胜', blue, 44),
  word('shtj_bm_shengli_red', '胜', gold, 44),
  word('shtj_bm_shibai_blue', '败', bone, 44),
  word('shtj_bm_shibai_red', '败', bone, 44),
];
/**
 * The two full-size scenes are exported apart from the small pictures.
 */
export const teamRunScenes: Picture[] = [road, market];
/**
 * The index counts only the elves left by the filter, so names and colours run without gaps. No
 * more than five elves may have quality 7, as the banner has five colour pairs.
 */
export const teamRunBanners: Picture[] = kinds.filter(({ quality }) => quality === 7).map(({ id }, i) => banner(id, i));
