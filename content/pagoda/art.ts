/*
 * Draws the art of the pagoda: its floors, spire and rock as separate pictures, the landscapes
 * behind it, banners, reward boxes, and the icons of its items. Colours for two times of day are
 * kept as data, and the same functions draw a view and a banner for each. A small version of the
 * whole tower is drawn by one function and reused on banners, entries and titles. Shapes are
 * listed from back to front, and the numbers in picture names come from list positions.
 */
import { box, brushed, circle, glow, group, type Picture, path, picture, stroke } from '../art/draw';
import { plate } from '../art/entries';
import { cord, form, GOLD, glint, JADE, RED, WOOD } from '../art/forms';
import { itemDrawing } from '../art/items';
import { lamp, roof } from '../art/scenes/houses';
import { blossom, cloud, crane, disc, drift, hill, mist, pine, range, sky } from '../art/scenes/land';

/** The width of the wall on each floor, starting with the lowest, and the height of a floor. */
const WALLS = [456, 404, 352, 300, 248];
/**
 * The wall starts 12 above the eaves, so that the roof, which is drawn last, covers its upper edge
 * without a gap.
 */
const [HEIGHT, EAVES, TILES] = [132, 46, '#2f7d74'];

/** A floor with its roof. The boxes are placed between its posts. */
const storey = (wall: number, layer: number): Picture => {
  const half = wall / 2;
  // Wider than the wall to make room for the roof, whose size is given as half + 88 from the
  // middle: that leaves 7 units on each side. The lowest floor is 456 + 190 = 646 wide.
  const width = wall + 190;
  // Two posts on each side, measured from the middle. The lowest floor has them at 128 and 220,
  // the fifth at 48 and 116. The space between the two shrinks by 6 with each floor, from 92 to
  // 68, so that the middle doesn't become too narrow on the small floors. The boxes depend on
  // these positions.
  const posts = [-1, 1].flatMap((side) => [side * (half - 8), side * (half - 100 + 6 * layer)]);
  // The group moves the origin to the middle of the picture, which is why walls and posts can use
  // mirrored coordinates. Each post is a wide stroke with a narrow darker one 4 to the right as
  // its shaded side.
  return picture(`pagoda_layer_${layer + 1}`, width, HEIGHT, [
    group(
      `translate(${width / 2} 0)`,
      box(-half, EAVES - 12, wall, HEIGHT - EAVES + 12, 0, { fill: '#6e3230' }),
      box(-half, EAVES - 12, wall, 26, 0, { fill: '#2a1c3a', opacity: 0.35 }),
      stroke(posts.map((x) => `M${x} ${EAVES - 8} V${HEIGHT}`).join(' '), '#c8553f', 13, { strokeLinecap: 'butt' }),
      stroke(posts.map((x) => `M${x + 4} ${EAVES - 8} V${HEIGHT}`).join(' '), '#9c3b30', 4, { strokeLinecap: 'butt' }),
      box(-half - 14, HEIGHT - 10, wall + 28, 10, 3, { fill: '#e8c37a' }),
      box(-half - 14, HEIGHT - 4, wall + 28, 4, 0, { fill: '#b98a45' }),
      roof(EAVES, half + 88, 42, TILES),
    ),
  ]);
};

/**
 * The rings get narrower towards the top, 40, 34, 28 and 22 wide, and each moves in by 3 to stay
 * centred on 60.
 */
const spire = picture('pagoda_spire', 120, 96, [
  path('M54 96 L58 40 H62 L66 96 Z', { fill: '#d9a13a' }),
  ...[86, 72, 60, 50].map((y, i) => box(60 - 20 + 3 * i, y, 40 - 6 * i, 7, 3, { fill: '#f0c45c' })),
  circle(60, 32, 12, { fill: '#f7d982' }),
  circle(56, 28, 4, { fill: '#fffbe6' }),
  path('M56 22 L60 2 L64 22 Z', { fill: '#f0c45c' }),
]);

/** The rock below the tower. */
const foot = picture('pagoda_foot', 640, 60, [
  path('M70 0 H570 L610 26 H30 Z', { fill: '#e3d3ae' }),
  path('M30 26 H610 L620 38 H20 Z', { fill: '#bda67a' }),
  path('M20 38 H620 L640 60 H0 Z', { fill: '#cdb88c' }),
  path('M270 0 H370 L392 60 H248 Z', { fill: '#f2e6c8' }),
  stroke('M264 16 H376 M258 32 H382 M253 47 H387', '#bda67a', 3),
]);

/**
 * The colours of one landscape, from the sky down to the plants in front. far, near and haze
 * colour the mountain ranges, and land also fills the ground strip of the banner.
 */
interface Hour {
  air: string[];
  sun: string;
  haze: string;
  far: string;
  near: string;
  land: string;
  needles: string;
  flower: string;
}
/**
 * The position gives the number of the view and the banner. The banner also uses it for the
 * lettering, dark on the first sky and light on any later one, so a bright sky added here would
 * need a change there.
 */
const hours: Hour[] = [
  {
    air: ['#8fc7d6', '#c9e6df', '#f9f0d4', '#f5dfb4'],
    sun: '#fff4cf',
    haze: '#f1f3df',
    far: '#a9cfc9',
    near: '#74ab9d',
    land: '#4f8f78',
    needles: '#2f7566',
    flower: '#f5bcb8',
  },
  {
    air: ['#1c2750', '#39407c', '#7b5a90', '#d98f8c'],
    sun: '#fff0c8',
    haze: '#8f7ba6',
    far: '#676394',
    near: '#474f80',
    land: '#323c68',
    needles: '#26345e',
    flower: '#d988a6',
  },
];

/**
 * The scene is drawn in larger coordinates and shifted, so the part from 120 to 840 across and 210
 * to 1490 down is visible. The sun at (700, 470) thus appears at (580, 260). The mist lies over
 * the near range but behind the hill, which separates the two.
 */
const view = ({ air, sun, haze, far, near, land, needles, flower }: Hour, i: number): Picture =>
  picture(`pagoda_view_${i + 1}`, 720, 1280, [
    group(
      'translate(-120 -210)',
      sky(...air),
      disc(700, 470, 90, sun),
      range(11, 980, 380, 5, far, haze),
      cloud(250, 560, 0.9, 0.85),
      cloud(760, 700, 0.8, 0.85),
      crane(270, 420, 0.7),
      range(29, 1180, 340, 4, near, haze),
      mist(960, 280, haze, 0.75),
      hill(1180, land, 36),
      pine(190, 1220, 0.9, needles),
      blossom(800, 1230, 0.9, flower),
      drift(7, 26, flower, 300),
    ),
  ]);

/**
 * The clip gives the banner round corners. Its group is opened in the first string and closed in
 * the last, so anything added has to go between them. The id contains the index because both
 * banners can stand in one page, where equal ids would clash. The ground is drawn after the tower
 * and covers its lowest edge, from 118 to 124.
 */
const banner = (hour: Hour, i: number): Picture =>
  picture(`pagoda_banner_${i + 1}`, 584, 130, [
    `<clipPath id="pagodaBanner${i}">${box(0, 0, 584, 130, 16)}</clipPath><g clip-path="url(#pagodaBanner${i})">`,
    group(
      'translate(-180 -470)',
      sky(...hour.air),
      disc(640, 530, 50, hour.sun),
      range(11, 640, 120, 7, hour.far, hour.haze),
    ),
    tower(392, 124, 0.42),
    box(0, 118, 584, 12, 0, { fill: hour.land }),
    brushed('登高有喜', 168, 84, 60, { fill: i ? '#ffe9b0' : '#2c5a52' }),
    '</g>',
  ]);

/** The whole tower, small. */
function tower(x: number, y: number, size: number): string {
  // Three floors, each 32 narrower than the one below: 124, 92 and 60 wide.
  const floors = [0, 1, 2].map((i) => {
    const half = 62 - 16 * i;
    // Upwards is negative, so the floors stand at 0, -66 and -132. Walls are 40 high, and the
    // remaining 26 leave room for the roof between two floors. This name hides the picture of the
    // rock within the function.
    const foot = -66 * i;
    return (
      box(-half, foot - 40, half * 2, 40, 0, { fill: '#fbe7c6' }) +
      stroke(
        `M${-half + 5} ${foot} V${foot - 38} M0 ${foot} V${foot - 38} M${half - 5} ${foot} V${foot - 38}`,
        RED,
        9,
      ) +
      roof(foot - 38, half * 1.55, 34, TILES)
    );
  });
  // The point (x, y) is the middle of the base, and the tip is 236 * size above it. At 0.42 on the
  // banner that is about 99, so a tower standing at 124 ends at 25, inside the height of 130.
  return group(`translate(${x} ${y}) scale(${size})`, ...floors, path('M-5 -200 L0 -236 L5 -200 Z', { fill: GOLD }));
}

/** Two lots with a tassel. */
const ticket = [
  form('M22 8 L36 4 L48 66 L34 70 Z', '#f0dcae', 'M32 4 L36 4 L48 66 L42 68 Z'),
  form('M46 4 H62 V68 H46 Z', '#f7e8c2', 'M56 4 H62 V68 H56 Z'),
  brushed('登', 54, 28, 15, { fill: RED }),
  brushed('塔', 54, 46, 15, { fill: RED }),
  form('M24 56 H66 V66 H24 Z', RED, 'M50 56 H66 V66 H50 Z'),
  cord('M58 66 C62 70 60 74 62 76', GOLD, 3),
  form('M56 74 H68 L70 86 H54 Z', RED),
  glint('M51 10 V20'),
];

/**
 * Box numbers 1 to 4, from plain to precious. The fifth box is drawn separately, from the gold
 * chest with a glow behind it and a diamond on top.
 */
const BOXES = ['chest_wood', 'chest_silver', 'chest_jade', 'chest_gold'];
/**
 * The first glow belongs to the fifth box, the second to pagoda_glow. There a circle with a radius
 * of 210 is flattened by 0.21 to about 44 above and below the middle, which just fits the height
 * of 90.
 */
const [light, shine] = [glow('#fff3b8', '#ffd25a'), glow('#ffe9a0', '#ffb84a')];

/** A pagoda. Boxes on higher floors contain better rewards. */
export const pagodaArt: Record<string, Picture[]> = {
  pagoda: [
    ...WALLS.map(storey),
    spire,
    foot,
    ...hours.map(view),
    ...hours.map(banner),
    ...BOXES.map((kind, i) => picture(`pagoda_box_${i + 1}`, 88, 88, itemDrawing(kind))),
    picture('pagoda_box_5', 88, 88, [
      light.def,
      circle(44, 44, 44, { fill: light.paint }),
      group('translate(9 12) scale(0.8)', itemDrawing('chest_gold')),
      group('translate(28 -4) scale(0.36)', itemDrawing('diamond')),
    ]),
    picture('pagoda_glow', 420, 90, [
      shine.def,
      group('translate(210 45) scale(1 0.21)', circle(0, 0, 210, { fill: shine.paint, opacity: 0.85 })),
    ]),
    picture(
      'pagoda_lit',
      88,
      88,
      box(3, 3, 82, 82, 16, { fill: '#fff3b8', opacity: 0.35, stroke: '#ffe07a', strokeWidth: 6 }),
    ),
    picture('dbt_bm_dl01', 96, 96, lamp(48, 48, 0.66, 1)),
    picture('dbt_bm_dl02', 96, 96, lamp(48, 48, 0.66) + box(28, 32, 40, 32, 13, { fill: '#2a1c3a', opacity: 0.35 })),
    picture('pagoda_title', 96, 380, [
      box(10, 8, 76, 364, 14, { fill: '#2c5a52', stroke: '#e9b84c', strokeWidth: 4 }),
      ...[...'玲珑宝塔'].map((word, i) => brushed(word, 48, 82 + i * 86, 70, { fill: '#ffe9b0' })),
    ]),
  ],
  pagodaThings: [
    picture('item_pagoda_lot', 88, 88, ticket),
    plate('entry_pagoda', ['#fdf0cf', '#f0c48a'], tower(48, 82, 0.3)),
    plate('entry_pagoda_gifts', ['#eaf5da', '#a9d184'], group('translate(16 14) scale(0.72)', ...ticket)),
    picture('title_pagoda', 180, 56, [
      box(22, 10, 136, 36, 18, { fill: '#d8efe6', stroke: JADE, strokeWidth: 2.5 }),
      tower(26, 50, 0.2),
      tower(154, 50, 0.2),
      brushed('独登绝顶', 90, 37, 25, { fill: '#24584e' }),
    ]),
    picture('item_pagoda_title', 88, 88, [
      form('M10 30 H78 V62 H10 Z', '#d8efe6', 'M60 30 H78 V62 H60 Z'),
      form('M6 24 H16 V68 H6 Z M72 24 H82 V68 H72 Z', WOOD),
      brushed('绝顶', 44, 56, 26, { fill: '#24584e' }),
    ]),
  ],
};
