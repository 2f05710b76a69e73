/*
 * Draws the scenery, signs and small icons of the tower game as SVG pictures. Helpers return
 * markup strings, which the pictures then stack in list order, so later parts cover earlier ones.
 * The cell size and BOARD fix where the tiles, the wooden rim and the road go. The banner reuses
 * the finished city picture and the defenders' portraits, so the city has to be declared before
 * it. Everything leaves through one record of picture groups.
 */
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { itemDrawing } from '../art/items';
import { pavilion, redHouse } from '../art/scenes/houses';
import { INK, shade, solid } from '../rigs/ink';
import { portrait } from './rigs';

// The map of 960 × 1320 pixels lies in the middle of the ground, 190 pixels below its top.
const TOP = 190;
/**
 * The size of one cell. Ten widths make the 960 pixels of the map, and fourteen heights come to
 * 1319.78, just under its 1320.
 */
const [WIDTH, HEIGHT] = [96, 94.27];
/**
 * Two free columns remain on each side: x is 192 and the right edge 768, out of 960. The top lies
 * four rows down the map, at 190 + 377.08 = 567.08.
 */
const BOARD = { x: 2 * WIDTH, y: TOP + 4 * HEIGHT, width: 6 * WIDTH, height: 6 * HEIGHT };

/**
 * A fade comes in two halves: def declares the gradient and paint refers to it. This one and the
 * meadow colour both the ground and the banner, so both pictures list their defs.
 */
const sky = fade('#bfe8f2', '#fdf0cf');
const meadow = fade('#b5d982', '#93c56d', '#7fb060');
const road = fade('#efd9a4', '#d8b67a');

/**
 * The foot of the trunk is at 0, 0 and the crown reaches up to -110. Scaling therefore leaves the
 * tree standing at x, y, and a size of 1.2 makes it 132 pixels tall.
 */
const tree = (x: number, y: number, size: number, color = '#5e9e5a'): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    oval(0, 4, 40, 10, { fill: '#3e6a42', opacity: 0.35 }),
    solid('M-7 0 V-30 H7 V0 Z', '#9a6a42', '', 3),
    solid(
      'M0 -110 C34 -112 50 -72 36 -48 C30 -22 -30 -22 -36 -48 C-50 -72 -34 -112 0 -110 Z',
      color,
      shade('M6 -120 H60 V0 H0 C24 -30 26 -70 6 -120 Z', 0.14),
      3.4,
    ),
  );

/**
 * Rests on y = 0 like the tree, so x and y name the middle of its lower edge at whatever size.
 */
const bush = (x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    solid(
      'M-42 0 C-50 -26 -26 -36 -18 -30 C-10 -48 18 -46 20 -28 C38 -34 48 -14 42 0 Z',
      '#74b062',
      shade('M4 -50 H60 V6 H0 Z', 0.12),
      3,
    ),
    circle(-16, -14, 4, { fill: '#fff3b0' }),
    circle(14, -18, 4, { fill: '#f7b3b0' }),
  );

/**
 * One tile for each of the 6 × 6 cells, counted row by row. Index 8 gives column 2, row 1; their
 * sum is odd, so it takes the darker green.
 */
const tiles = Array.from({ length: 36 }, (_, i) => {
  const [x, y] = [i % 6, Math.floor(i / 6)];
  // Each tile is inset by 2 pixels on every side, leaving a gap of 4 between neighbours where the
  // board shows through.
  return box(BOARD.x + x * WIDTH + 2, BOARD.y + y * HEIGHT + 2, WIDTH - 4, HEIGHT - 4, 14, {
    fill: (x + y) % 2 ? '#dff0b4' : '#eef7cb',
  });
});

/** The land before the city by day. Monsters come out of the cave at its lower end. */
const ground = picture('tower_ground_bg', 960, 1700, [
  sky.def,
  meadow.def,
  road.def,
  box(0, 0, 960, 1700, 0, { fill: sky.paint }),
  path('M0 300 Q160 170 330 270 Q500 140 660 250 Q820 170 960 280 V700 H0 Z', { fill: '#a9cfa4' }),
  pavilion(170, 470, 1.15),
  pavilion(480, 480, 1.5, redHouse, 3),
  pavilion(800, 470, 1.15),
  box(0, 470, 960, 1230, 0, { fill: meadow.paint }),
  path(
    `M330 ${BOARD.y + BOARD.height - 20} H630 C640 1260 720 1380 700 1700 H260 C240 1380 320 1260 330 ${BOARD.y + BOARD.height - 20} Z`,
    { fill: road.paint },
  ),
  ...[
    [420, 1210],
    [540, 1290],
    [400, 1390],
    [570, 1440],
  ].map(([x, y]) => oval(x, y, 26, 9, { fill: '#c9a468', opacity: 0.7 })),
  box(BOARD.x - 16, BOARD.y - 8, BOARD.width + 32, BOARD.height + 30, 26, { fill: '#5b7f3f', opacity: 0.45 }),
  box(BOARD.x - 14, BOARD.y - 12, BOARD.width + 28, BOARD.height + 26, 24, {
    fill: '#c79a5c',
    stroke: '#6f4c2b',
    strokeWidth: 5,
  }),
  box(BOARD.x - 4, BOARD.y - 3, BOARD.width + 8, BOARD.height + 7, 16, { fill: '#c4dd93' }),
  ...tiles,
  tree(120, 700, 1, '#6aa85a'),
  tree(60, 860, 1.2),
  tree(130, 1090, 1.1, '#6aa85a'),
  tree(850, 740, 1.1),
  tree(905, 930, 1.2, '#6aa85a'),
  tree(840, 1110, 1),
  bush(250, 1230, 1),
  bush(730, 1250, 1.1),
  bush(180, 1400, 1.2),
  bush(800, 1430, 1.1),
  group(
    'translate(480 1640)',
    solid(
      'M-300 80 C-290 -90 -150 -150 0 -150 C150 -150 290 -90 300 80 Z',
      '#8b8aa0',
      shade('M40 -160 H320 V90 H20 Z', 0.16),
      4,
    ),
    path('M-170 80 C-170 -40 -90 -90 0 -90 C90 -90 170 -40 170 80 Z', { fill: '#2b2740' }),
    circle(-60, -10, 9, { fill: '#ffd86b' }),
    circle(-30, -10, 9, { fill: '#ffd86b' }),
    circle(50, 10, 7, { fill: '#ff9a86' }),
    circle(74, 10, 7, { fill: '#ff9a86' }),
  ),
]);

const brick = fade('#f1dfbd', '#d9bd8c');
/**
 * Eight columns of three stones, counted down each column first. Index 4 is row 1 of column 1 and
 * lands at 182, 118.
 */
const stones = Array.from({ length: 24 }, (_, i) => {
  const row = i % 3;
  // The middle row is shifted by 52 pixels against the other two, as in a brick bond. Its last
  // stone runs from 914 to 972 and is cut off by the picture's edge at 960.
  const x = Math.floor(i / 3) * 122 + (row % 2 ? 60 : 8);
  return box(x, 92 + row * 26, 58, 16, 5, { fill: '#c5a472', opacity: 0.55 });
});
/**
 * Only x moves, because the heights are already those of the city picture: the foot at 190 matches
 * the bottom of the wall. The two turrets at 240 and 720 stand equally far from the gate at 480.
 */
const turret = (x: number): string =>
  group(
    `translate(${x} 0)`,
    solid('M-56 190 V70 H56 V190 Z', '#ead3a6', shade('M14 60 H60 V200 H8 Z', 0.12), 4),
    solid('M-66 76 V50 H-46 V60 H-24 V50 H-4 V60 H4 V50 H24 V60 H46 V50 H66 V76 Q0 90 -66 76 Z', '#f6e6c2', '', 4),
    path('M-14 190 V150 Q0 134 14 150 V190 Z', { fill: '#7d5537' }),
    stroke('M-40 110 H-22 M24 128 H42 M-42 150 H-26', '#c5a472', 6),
  );

/** The wall with two towers, in the row above the board. */
const city = picture('tower_city', 960, 200, [
  brick.def,
  box(0, 180, 960, 18, 0, { fill: '#4f7039', opacity: 0.35 }),
  box(-10, 84, 980, 106, 0, { fill: brick.paint, stroke: INK, strokeWidth: 4 }),
  ...stones,
  ...Array.from({ length: 14 }, (_, i) =>
    box(i * 72 - 10, 62, 42, 30, 5, { fill: '#f6e6c2', stroke: INK, strokeWidth: 4 }),
  ),
  box(-10, 86, 980, 10, 0, { fill: '#f6e6c2' }),
  group(
    'translate(480 0)',
    solid('M-70 190 V96 Q0 30 70 96 V190 Z', '#e2c594', '', 4),
    solid('M-48 190 V116 Q0 66 48 116 V190 Z', '#8a4b35', stroke('M0 80 V190 M-48 150 H48', '#5e2f24', 4), 4),
    circle(-10, 150, 5, { fill: '#f0c04a' }),
    circle(10, 150, 5, { fill: '#f0c04a' }),
  ),
  turret(240),
  turret(720),
]);

const frame = fade('#fdf3dc', '#e9cf9c');
/**
 * The closing four numbers fit a rectangle 36 pixels in from every side: 36 + 48 + 36 = 120 across
 * and 36 + 12 + 36 = 84 down. The rounded corners and the pale highlight, which ends at y = 32,
 * stay outside it.
 */
const plate = picture(
  'tower_plate',
  120,
  84,
  [
    frame.def,
    box(2, 5, 116, 77, 24, { fill: '#2a1c3a', opacity: 0.35 }),
    box(2, 2, 116, 75, 24, { fill: frame.paint, stroke: '#6f4c2b', strokeWidth: 4 }),
    box(9, 8, 102, 24, 12, { fill: '#fff', opacity: 0.4 }),
  ],
  [36, 36, 48, 12],
);

/**
 * The same path is stroked twice, 13 wide in ink and then 7 wide in colour, which leaves an
 * outline of 3 pixels on each side. The order matters, and a change to one path has to be made in
 * both.
 */
const arrows = (color: string): string =>
  stroke('M12 24 H46 M36 12 L48 24 L36 36 M52 44 H18 M28 32 L16 44 L28 56', INK, 13) +
  stroke('M12 24 H46 M36 12 L48 24 L36 36 M52 44 H18 M28 32 L16 44 L28 56', color, 7);

/**
 * The width follows the text: four characters give 4 × 104 + 40 = 456 pixels, with the middle at
 * 228. The edge layer goes first; half of its 22-pixel stroke lies outside the letters and remains
 * visible once the fill covers the rest.
 */
const word = (name: string, said: string, fill: string, edge: string): Picture =>
  picture(name, said.length * 104 + 40, 140, [
    brushed(said, (said.length * 104 + 40) / 2, 106, 100, {
      fill: edge,
      stroke: edge,
      strokeWidth: 22,
      strokeLinejoin: 'round',
    }),
    brushed(said, (said.length * 104 + 40) / 2, 106, 100, { fill }),
  ]);

const light = glow('#fff7b0', '#ffd34a', 0);

/**
 * The raw string opens a clipped group that the later '</g>' closes, so everything between them is
 * cut to the rounded corners, while the border after it is not. The city's outer svg tags are
 * stripped so that its contents, with their own gradient, can sit in a scaled group: 960 × 200
 * becomes 480 × 172. The portraits stand 104 pixels apart, every second one 22 pixels higher.
 */
const banner = picture('tower_banner', 600, 300, [
  sky.def,
  meadow.def,
  '<clipPath id="towerBanner"><rect width="600" height="300" rx="22"/></clipPath><g clip-path="url(#towerBanner)">',
  box(0, 0, 600, 300, 0, { fill: sky.paint }),
  path('M0 120 Q130 50 260 110 Q420 30 600 120 V300 H0 Z', { fill: '#a9cfa4' }),
  box(0, 190, 600, 110, 0, { fill: meadow.paint }),
  group('translate(60 30) scale(0.5 0.86)', city.svg.replace(/<\/?svg[^>]*>/g, '')),
  ...['archer', 'sword', 'thunder', 'pot', 'lamp'].map((kind, i) =>
    group(`translate(${92 + i * 104} ${i % 2 ? 262 : 284}) scale(1.05)`, portrait(kind, [2, 4, 3, 2, 1][i])),
  ),
  tree(40, 250, 0.8),
  tree(565, 260, 0.9, '#6aa85a'),
  '</g>',
  box(3, 3, 594, 294, 20, { fill: 'none', stroke: '#6f4c2b', strokeWidth: 6 }),
]);

/**
 * The large ground has a group to itself, apart from the smaller pictures. The heart is drawn on a
 * grid twice its final size and halved to fit 44 pixels.
 */
export const art: Record<string, Picture[]> = {
  towerGround: [ground],
  tower: [
    city,
    plate,
    banner,
    picture('tower_swap', 64, 68, arrows('#7fd0a0')),
    picture(
      'bwzg_icon_xing',
      44,
      44,
      group(
        'scale(0.5)',
        solid(
          'M44 80 C2 48 10 10 30 12 Q42 14 44 26 Q46 14 58 12 C78 10 86 48 44 80 Z',
          '#e8584a',
          shade('M50 0 H90 V90 H40 Q70 50 50 0 Z', 0.14),
          6,
        ),
      ),
    ),
    word('tower_coming', '妖怪来袭', '#ffe9a8', '#a8332f'),
    picture('tower_light', 110, 110, [light.def, circle(55, 55, 54, { fill: light.paint })]),
    picture('tower_arrow', 64, 72, [
      path('M20 4 H44 V34 H60 L32 68 L4 34 H20 Z', {
        fill: '#ff6a4a',
        stroke: '#fff3dc',
        strokeWidth: 5,
        strokeLinejoin: 'round',
      }),
    ]),
    picture('ui_buff_0_1', 88, 88, itemDrawing('exp')),
    picture('ui_buff_0_9', 88, 88, itemDrawing('speed')),
    picture('ui_sl_icon_liechang', 88, 88, [
      circle(44, 44, 38, { fill: '#ecb94e', stroke: INK, strokeWidth: 3.5 }),
      circle(44, 44, 28, { fill: '#fffaf0' }),
      stroke('M44 24 V44 L58 53', INK, 6),
      circle(44, 44, 4.5, { fill: '#cf5b46' }),
    ]),
  ],
};
