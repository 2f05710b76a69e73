/*
 * Draws the tiles of the three rounds, the marks, flags, banners and frames of the camps, and the
 * signs and obstacles on the ground. The colours in rounds feed both tiles and obstacles, and
 * those in camps feed four pictures per camp, so a change there recolours the whole set. Claims,
 * selections and foam take their outline from hexagon, which keeps them in line with a tile's
 * surface. Names of camp pictures and obstacles end in index + 1, so reordering rounds or camps
 * changes what a name shows.
 */
import { circle, fade, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { blossom, boulder, cloud, pine } from '../art/scenes/land';
import { darker, INK, lighter, mix, round, shade, shine, solid } from '../rigs/ink';

/** A tile lies in an area of 180 × 192: the surface, and the edge below it. */
const [WIDE, HIGH, EDGE] = [180, 156, 36];
/**
 * Centre of the surface alone, 90,78; the edge below it doesn't count.
 */
const MIDDLE = [WIDE / 2, HIGH / 2] as const;

/** A hexagon around the middle of a tile, smaller by `inset` px. */
export const hexagon = (inset = 0): string => {
  const [x, y] = MIDDLE;
  // The inset is exact at the flat top and bottom: for 4, share is 1 - 4 / 78, about 0.949, so h
  // shrinks from 78 to 74 and r from 90 to about 85.4. A negative inset gives a hexagon larger
  // than the tile.
  const share = 1 - inset / (HIGH / 2);
  const [r, h] = [x * share, y * share];
  // Runs clockwise from the left corner. Without an inset the corners are 0,78, then 45,0, 135,0,
  // 180,78, 135,156 and 45,156.
  return `M${x - r} ${y} L${x - r / 2} ${y - h} H${x + r / 2} L${x + r} ${y} L${x + r / 2} ${y + h} H${x - r / 2} Z`;
};

/**
 * The first two colours are the ends of the fade on a tile's surface.
 */
interface Land {
  light: string;
  deep: string;
  /**
   * Start of the fade on the side, which ends in a darker shade of the same colour.
   */
  earth: string;
  /**
   * Colours the trees and is also mixed into the surface of the wooded tile.
   */
  leaf: string;
  /**
   * Colours the boulders and is also mixed into the surface of the stony tile.
   */
  rock: string;
}
/** The islands of the three rounds. */
export const rounds: readonly Land[] = [
  { light: '#bfdc8c', deep: '#a5cb74', earth: '#a8794c', leaf: '#4f9160', rock: '#95a096' },
  { light: '#eff8fb', deep: '#d3e8f1', earth: '#8fb4c8', leaf: '#7fb0b4', rock: '#a9bfcc' },
  { light: '#f6e2ae', deep: '#ebcf91', earth: '#bd8a55', leaf: '#8fa05a', rock: '#c49a70' },
];

/**
 * Parts are stacked in order: side, front face, surface, light rim, then the drawings passed in.
 * The surface has to follow the side, whose upper part it hides so that only the strip below it
 * shows. The leaf and rock of a land aren't read here.
 */
const tile = (name: string, { light, deep, earth }: Land, ...on: string[]): Picture => {
  const face = fade(light, deep);
  const side = fade(earth, darker(earth, 0.35));
  return picture(name, WIDE, HIGH + EDGE, [
    face.def,
    side.def,
    path(`M0 78 L45 156 H135 L180 78 V${78 + EDGE} L135 ${156 + EDGE} H45 L0 ${78 + EDGE} Z`, { fill: side.paint }),
    path(`M45 156 V${156 + EDGE} H135 V156 Z`, { fill: '#ffffff', opacity: 0.12 }),
    path(hexagon(), { fill: face.paint, stroke: darker(deep, 0.2), strokeWidth: 1.6 }),
    path('M2 78 L46 2 H134 L178 78', { fill: 'none', stroke: '#ffffff', strokeWidth: 2.4, opacity: 0.45 }),
    ...on,
  ]);
};

/**
 * Each blade starts at an absolute point and bends by a relative curve: two near 50,60, two near
 * 122,104 and one at 96,34.
 */
const tufts = (color: string): string =>
  stroke(
    'M50 60 q3 -9 0 -13 M55 60 q3 -6 7 -10 M122 104 q3 -9 0 -13 M127 104 q3 -6 7 -10 M96 34 q2 -6 0 -9',
    color,
    3,
    {
      opacity: 0.6,
    },
  );
const pebbles = (color: string): string =>
  oval(56, 100, 10, 6, { fill: color }) + oval(124, 52, 12, 7, { fill: color }) + oval(108, 118, 7, 4, { fill: color });

/** Dark ground with cracks from which light comes. */
const abyss = tile(
  'shenyuandikuai',
  { light: '#6d5f86', deep: '#54486c', earth: '#3f3553', leaf: '', rock: '' },
  stroke(
    'M30 70 L60 82 L74 62 L104 76 L122 54 M74 62 L70 40 M104 76 L112 110 L136 122 M112 110 L92 130',
    '#d59bff',
    3.4,
    {
      opacity: 0.85,
    },
  ),
);

/**
 * One row for each round, in the same order: plain, wooded and stony tile. A further round needs a
 * row here too, since names[i] would be undefined and destructuring it throws.
 */
const names = [
  ['caodi', 'shumu', 'shanshidikuai'],
  ['bingkuai', 'bingshan', ''],
  ['shadi', 'shulin', ''],
];
const tiles = rounds.flatMap((land, i) => {
  const [plain, wood, stones] = names[i];
  const mark = darker(land.deep, 0.28);
  // The spread keeps earth, so all tiles of a round have the same side and only the surface is
  // tinted.
  const dark = { ...land, light: mix(land.light, land.leaf, 0.3), deep: mix(land.deep, land.leaf, 0.35) };
  const grey = { ...land, light: mix(land.light, land.rock, 0.6), deep: mix(land.deep, land.rock, 0.6) };
  // The third tile is made only for rounds that name it.
  return [
    tile(plain, land, i === 0 ? tufts(mark) : pebbles(mix(land.deep, mark, 0.4))),
    tile(wood, dark),
    ...(stones ? [tile(stones, grey, pebbles(darker(land.rock, 0.1)))] : []),
  ];
});

// ---- camps

/** Colours of the camps: gold, green, blue, cyan, violet, orange, red, pink. */
export const camps = ['#f2b62c', '#35b25c', '#4a74f0', '#12b8cf', '#a45be0', '#f07f45', '#e0403c', '#ee6fb8'];
/**
 * Matched to camps by index. A camp without a sign would get the text "undefined" on its flag and
 * banner.
 */
const CAMP_SIGNS = ['日', '羽', '浪', '云', '星', '火', '山', '花'];

/**
 * As large as the surface, without the edge below. The line is centred at inset 7 and 5 wide, so
 * it spans 4.5 to 9.5 and stays within the fill, which starts at 4.
 */
const claimed = (color: string, i: number): Picture =>
  picture(`wdbh_zjm_bm_dik${i + 1}`, WIDE, HIGH, [
    path(hexagon(4), { fill: color, opacity: 0.36 }),
    path(hexagon(7), { fill: 'none', stroke: color, strokeWidth: 5, opacity: 0.8 }),
  ]);

/**
 * Starts at x = 14, the right side of the pole, so there is no gap between them. The sign at x =
 * 38 is in the middle of 14 and 62.
 */
const cloth = 'M14 8 C30 0 42 16 62 8 V44 C42 52 30 36 14 44 Z';
const flag = (color: string, i: number): Picture =>
  picture(`qi_${i + 1}`, 64, 88, [
    oval(12, 85, 10, 3, { fill: '#1c2a20', opacity: 0.25 }),
    solid('M9 6 H14 V86 H9 Z', '#8a5a34', '', 2),
    solid(
      cloth,
      color,
      shade('M14 34 C30 26 42 42 62 34 V60 H14 Z', 0.2) + shine('M14 8 C30 0 42 16 62 8 V16 C42 24 30 8 14 16 Z'),
      2.6,
    ),
    circle(11.5, 6, 5, { fill: '#ffd86b', stroke: INK, strokeWidth: 2 }),
    `<text x="38" y="34" font-size="22" font-family="Brush" text-anchor="middle" fill="#ffffff">${CAMP_SIGNS[i]}</text>`,
  ]);

/**
 * The shade covers x 32 to 56, the right half, like a fold down the middle. The crossbar follows
 * the cloth and hides its top edge at y = 10.
 */
const banner = (color: string, i: number): Picture =>
  picture(`wdbh_phb_banner_${i + 1}`, 64, 88, [
    solid('M8 10 H56 V66 L32 82 L8 66 Z', color, shade('M32 10 H56 V66 L32 82 Z', 0.14), 3),
    path('M14 16 H50 V63 L32 75 L14 63 Z', { fill: 'none', stroke: '#fff3c8', strokeWidth: 2, opacity: 0.8 }),
    solid('M2 5 H62 V13 H2 Z', '#a9713f', '', 2.4),
    `<text x="32" y="54" font-size="34" font-family="Brush" text-anchor="middle" fill="#ffffff">${CAMP_SIGNS[i]}</text>`,
  ]);

/** Frame of an avatar, with a tip that points to its position. */
const frame = (color: string, i: number): Picture =>
  picture(`wdbh_zjm_bm_tx${i + 1}`, 84, 96, [
    path('M34 80 L42 94 L50 80 Z', { fill: color, stroke: INK, strokeWidth: 2 }),
    path(`${round(42, 42, 39)} ${round(42, 42, 31)}`, { fill: color, fillRule: 'evenodd' }),
    circle(42, 42, 39.5, { fill: 'none', stroke: INK, strokeWidth: 2.6 }),
    circle(42, 42, 31, { fill: 'none', stroke: lighter(color, 0.6), strokeWidth: 2.4 }),
  ]);

// ---- marches

const arrow = (name: string, color: string): Picture =>
  picture(name, 33, 45, [
    path('M6 9 L22 22.5 L6 36 L13 22.5 Z', { fill: color, stroke: '#ffffff', strokeWidth: 2, strokeLinejoin: 'round' }),
  ]);

/**
 * Four soldiers 24 px apart. Those with an odd index stand 4 px lower and wear the other colour,
 * so the row doesn't look like copies of one figure.
 */
const troops = picture('wdbh_team', 110, 62, [
  oval(55, 56, 46, 6, { fill: '#1c2a20', opacity: 0.25 }),
  ...[14, 38, 62, 86].map((x, i) =>
    group(
      `translate(${x} ${i % 2 ? 4 : 0})`,
      stroke('M18 52 V4', '#8a5a34', 3),
      solid('M18 2 L14 12 H22 Z', '#e8eef0', '', 1.6),
      solid('M0 50 C-2 34 2 28 9 28 C16 28 20 34 18 50 Z', i % 2 ? '#b9513c' : '#4a7f8f', '', 2.2),
      solid(round(9, 20, 9, 9), '#f6d5ae', '', 2.2),
      solid('M-1 19 C0 6 18 6 19 19 Z', '#5d6b78', '', 2.2),
    ),
  ),
]);

// ---- signs

const chosen = [1, 2, 3].map((shape) =>
  picture(`ui_hdzb_zjm_bm_${shape}_dikxuanzhong`, WIDE, HIGH, [
    path(hexagon(4), { fill: '#fff6c0', opacity: 0.5 }),
    path(hexagon(7), { fill: 'none', stroke: '#ffffff', strokeWidth: 7 }),
    path(hexagon(7), { fill: 'none', stroke: '#ffb52e', strokeWidth: 3.4 }),
  ]),
);

/**
 * Top left corner of the 200 × 200 area; the others are turns of it about 100,100.
 */
const corner = 'M20 62 V20 H62';
/**
 * Each corner is stroked 15 wide in ink, then 9 wide in yellow, which leaves a dark rim of 3 px on
 * both sides. In the other order the ink would hide the yellow.
 */
const target = picture('wdbh_select', 200, 200, [
  ...[0, 90, 180, 270].map((turn) =>
    group(`rotate(${turn} 100 100)`, stroke(corner, INK, 15), stroke(corner, '#ffd24a', 9)),
  ),
]);

/**
 * The foam is larger than a tile. Grown by 13 its hexagon has r = 105 and h = 91; shifted by 16,26
 * it spans x 1 to 211 and y 13 to 195, just within 212 × 196. Growing it further needs a larger
 * picture and another shift.
 */
const signs: Picture[] = [
  target,
  picture('wdbh_target', 64, 64, [
    circle(32, 32, 26, { fill: '#e0403c', stroke: INK, strokeWidth: 3 }),
    circle(32, 32, 16, { fill: '#ffffff' }),
    circle(32, 32, 8, { fill: '#e0403c' }),
    stroke('M32 2 V14 M32 50 V62 M2 32 H14 M50 32 H62', INK, 4),
  ]),
  picture('wdbh_shield', 36, 40, [
    solid(
      'M18 3 L33 8 V20 C33 30 26 35 18 38 C10 35 3 30 3 20 V8 Z',
      '#6fc3f0',
      shine('M18 3 V38 C10 35 3 30 3 20 V8 Z', 0.4),
      2.6,
    ),
  ]),
  picture('wdbh_friend', 28, 28, [
    circle(14, 14, 12, { fill: '#53b96a', stroke: INK, strokeWidth: 2.2 }),
    stroke('M8 14 L12.5 19 L20 9', '#ffffff', 3.4),
  ]),
  ...[
    ['wdbh_zjm_bm_wo02', '#e8953a', '我'],
    ['wdbh_zjm_bm_meng', '#45a862', '盟'],
  ].map(([name, color, sign]) =>
    picture(name, 40, 40, [
      solid('M4 4 H36 V30 L20 37 L4 30 Z', color, shine('M4 4 H36 V12 H4 Z', 0.35), 2.4),
      `<text x="20" y="27" font-size="22" font-family="Brush" text-anchor="middle" fill="#ffffff">${sign}</text>`,
    ]),
  ),
  picture('wdbh_foam', 212, 196, [
    group(
      'translate(16 26)',
      path(hexagon(-13), { fill: '#e9fbfb', opacity: 0.5 }),
      path(hexagon(-5), { fill: '#ffffff', opacity: 0.55 }),
    ),
  ]),
  picture('wdbh_cloud', 360, 90, [cloud(180, 58, 1.05, 0.85)]),
  picture('wdbh_sea', 256, 256, [
    stroke(
      'M18 44 q14 -12 28 0 q14 12 28 0 M140 96 q14 -12 28 0 q14 12 28 0 M52 178 q12 -10 24 0 q12 10 24 0 M186 222 q12 -10 24 0 q12 10 24 0',
      '#ffffff',
      4,
      { opacity: 0.17 },
    ),
  ]),
];

// ---- obstacles

const blocks = rounds.flatMap(({ leaf, rock }, i) => [
  picture(`island_trees_${i + 1}`, 240, 200, [
    oval(120, 150, 84, 30, { fill: '#1c3a2c', opacity: 0.25 }),
    ...(i === 2
      ? [blossom(77, 150, 0.5, leaf), blossom(163, 146, 0.56, leaf, -1), blossom(119, 172, 0.6, lighter(leaf, 0.12))]
      : [
          pine(81, 150, 0.56, leaf),
          pine(161, 146, 0.6, darker(leaf, 0.1), undefined, -1),
          pine(119, 176, 0.62, lighter(leaf, 0.12)),
        ]),
  ]),
  picture(`island_rock_${i + 1}`, 190, 180, [
    oval(95, 142, 86, 28, { fill: '#1c2a3c', opacity: 0.25 }),
    boulder(10, 142, 92, 96, darker(rock, 0.08)),
    boulder(60, 150, 116, 130, rock),
    boulder(28, 162, 70, 56, lighter(rock, 0.16)),
  ]),
]);

/** The ground of the island, with the marks of the camps. */
export const ground: Picture[] = [
  ...tiles,
  abyss,
  ...camps.flatMap((color, i) => [claimed(color, i), flag(color, i), banner(color, i), frame(color, i)]),
  arrow('wdbh_route_self', '#ffc93a'),
  arrow('wdbh_route_friend', '#4fc46a'),
  arrow('wdbh_route_enemy', '#e5483f'),
  troops,
  ...chosen,
  ...signs,
  ...blocks,
];
