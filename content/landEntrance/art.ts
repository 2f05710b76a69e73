/*
 * Paints the background of the land entrance and one wooden board for each entry in `words`. Each
 * small function draws one place around its own origin and shifts it to the given point, so a
 * place can be moved by changing a single call in `landscape`. The drawings are strings of shapes
 * that get joined, and a later shape covers an earlier one, so the order of arguments is the order
 * of painting. `art` gathers the results once, when the module loads.
 */
import { box, brushed, c, circle, fade, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { gate, island, jadeHouse, lamp, pavilion, redHouse } from '../art/scenes/houses';
import { cloud, crane, peak, pine } from '../art/scenes/land';
import { words } from './places';

/**
 * The sky, the lower edge of the ground and the picture itself follow these sizes. The places,
 * trees and the road have fixed coordinates, so a new size would not move them.
 */
const [WIDTH, HEIGHT] = [1288, 1600];
/**
 * GRASS is also the default colour of `meadow`. Places with their own mood pass another colour
 * instead.
 */
const [GRASS, ROCK, WATER] = ['#8fc27c', '#a58d78', '#7fc3d6'];

/** A round meadow with a soft edge, as wide as `r` on both sides. */
const meadow = (x: number, y: number, r: number, color = GRASS): string =>
  oval(x, y + r * 0.1, r, r * 0.42, { fill: '#4f7f62', opacity: 0.35 }) +
  oval(x, y, r, r * 0.4, { fill: color }) +
  oval(x - r * 0.1, y - r * 0.06, r * 0.84, r * 0.3, { fill: '#fff', opacity: 0.12 });

/** Fields with young plants. */
const fields = (x: number, y: number): string =>
  group(
    `translate(${x} ${y})`,
    meadow(0, 20, 250),
    ...[-110, 0, 110].flatMap((dx) =>
      [-36, 26].map((dy) =>
        group(
          `translate(${dx + dy * 0.5} ${dy}) skewX(-18)`,
          box(-46, -20, 92, 40, 10, { fill: '#8a5f43' }),
          box(-40, -16, 80, 30, 8, { fill: '#a5744f' }),
          ...[-26, 0, 26].map((at) =>
            stroke(
              `M${at} 6 C${at - 2} -6 ${at - 12} -10 ${at - 14} -20 M${at} 6 C${at + 2} -8 ${at + 10} -12 ${at + 13} -24`,
              '#4f9a57',
              6,
            ),
          ),
        ),
      ),
    ),
    pavilion(150, -66, 0.62, jadeHouse, 1),
  );

/**
 * The house comes first so that the pot stands in front of it. The bright oval is 33 wide in each
 * direction and the dark one below it 42, which leaves a dark rim around the brew. The steam is
 * last and half transparent, rising from the rim.
 */
const cauldron = (x: number, y: number): string =>
  group(
    `translate(${x} ${y})`,
    meadow(0, 24, 170, '#a9c98c'),
    pavilion(46, -6, 0.74, redHouse, 1),
    path('M-100 -30 C-104 20 -20 20 -24 -30 Z', { fill: '#5b6b74' }),
    oval(-62, -30, 42, 11, { fill: '#3e4a53' }),
    oval(-62, -31, 33, 7, { fill: '#ffb45a' }),
    stroke('M-92 4 L-100 26 M-32 4 L-24 26 M-62 10 V30', '#3e4a53', 9),
    stroke('M-70 -46 C-86 -70 -50 -82 -66 -112 M-52 -48 C-42 -74 -66 -88 -46 -122', '#fff', 9, { opacity: 0.55 }),
  );

/**
 * Spreading `redHouse` makes a new palette with another roof, so the shared palette stays as it is
 * for `cauldron`.
 */
const wardrobe = (x: number, y: number): string =>
  island(
    x,
    y,
    1.1,
    GRASS,
    ROCK,
    pavilion(0, -8, 0.78, { ...redHouse, roof: '#c56a8a' }, 2),
    lamp(-96, -56, 0.5, 0.5),
    lamp(96, -56, 0.5, 0.5),
  );

/** A shaft through the clouds, built of the same stones as the mine itself. */
const mine = (x: number, y: number): string => {
  // A stone is centred on its point. Stones are 62 wide but stand 66 apart, and the borders of 5
  // fill the gap of 4 between neighbours. A new size needs new distances in the rows below.
  const stone = (dx: number, dy: number, color = '#d3d5df', edge = '#8487a3'): string =>
    group(
      `translate(${dx} ${dy})`,
      box(-31, -31, 62, 62, 13, { fill: color, stroke: edge, strokeWidth: 5 }),
      stroke('M-14 8 C-14 -10 12 -12 12 2 C12 12 -2 10 -2 2', edge, 5, { opacity: 0.7 }),
    );
  // The posts come first, then the golden clamps, which are centred on them: 98 + 24 and 112 + 10
  // both give 122. The stones leave a hole in the middle of the second row, where the small cloud
  // sits. The large cloud is last because it hides the feet of the posts.
  return group(
    `translate(${x} ${y})`,
    box(-132, -232, 20, 290, 6, { fill: '#c9d3e6' }),
    box(112, -232, 20, 290, 6, { fill: '#c9d3e6' }),
    ...[-196, -60].flatMap((dy) => [-146, 98].map((dx) => box(dx, dy, 48, 16, 5, { fill: '#e0b04c' }))),
    ...[-66, 0, 66].map((dx) => stone(dx, -182)),
    stone(-66, -116),
    stone(66, -116, '#a5d8c0', '#4f9f84'),
    stone(-66, -50),
    cloud(0, -104, 0.34),
    cloud(30, 34, 0.8),
  );
};

/**
 * The flowers take their colour by position, so both lists need the same length. Each flower is 3
 * higher than the one before: -14, -17, -20.
 */
const homeland = (x: number, y: number): string =>
  island(
    x,
    y,
    1.16,
    '#a3d18a',
    '#b59a80',
    pavilion(-14, -10, 0.66, jadeHouse, 1),
    pine(78, -4, 0.5, '#4f9a6a'),
    oval(-76, -4, 34, 9, { fill: WATER }),
    ...[-108, -96, 104].map((at, i) => circle(at, -14 - i * 3, 8, { fill: ['#f4a7b8', '#fff0c0', '#f4a7b8'][i] })),
  );

/**
 * The gate gets a copy of the red palette with a golden roof, and the small cloud is painted after
 * it to drift across its left side.
 */
const glory = (x: number, y: number): string =>
  island(
    x,
    y,
    1.14,
    '#cfd9b0',
    '#a3948c',
    gate(0, -6, 0.5, { ...redHouse, roof: '#d0a13c' }, '荣'),
    cloud(-70, 10, 0.34),
  );

/**
 * The light water lies 6 higher than the dark oval and is slightly smaller, so a dark edge of 10
 * shows at the bottom, like a bank. The jetty narrows from 42 to 36 towards its far end to look
 * distant. The rod starts there, and its line drops from (128, -60) to the red float.
 */
const pond = (x: number, y: number): string =>
  group(
    `translate(${x} ${y})`,
    meadow(0, 10, 256, '#a8cf96'),
    oval(0, 10, 214, 76, { fill: '#5aa7c0' }),
    oval(0, 4, 210, 72, { fill: WATER }),
    stroke('M-120 -6 H-60 M20 30 H96 M-30 46 H10 M70 -20 H120', '#fff', 5, { opacity: 0.5 }),
    path('M-40 70 L-14 -12 H22 L2 70 Z', { fill: '#b98a5c' }),
    stroke('M-34 52 H8 M-28 32 H12 M-22 12 H16', '#8a5f3c', 4),
    stroke('M8 -14 C60 -120 110 -110 128 -60 M128 -60 V-4', '#6a4d3c', 5),
    circle(128, -2, 7, { fill: '#c5523f' }),
  );

/** A misty forest where souls live. */
const wood = (x: number, y: number): string =>
  group(
    `translate(${x} ${y})`,
    meadow(0, 30, 236, '#8fb6b4'),
    pine(-150, 24, 0.94, '#5f8fa0'),
    pine(140, 30, 1.02, '#6b86ab', '#5a4a5c', -1),
    pine(10, -24, 0.8, '#7aa3ae'),
    ...[
      [-70, -60],
      [64, -96],
      [90, 0],
      [-20, 20],
    ].map(
      ([at, high]) =>
        circle(at, high, 26, { fill: '#dff7ff', opacity: 0.28 }) + circle(at, high, 10, { fill: '#f4feff' }),
    ),
    cloud(-60, 66, 0.8, 0.75),
    cloud(120, 84, 0.6, 0.7),
  );

/**
 * The pool is painted after the falling water and covers its lower end, so the stream seems to
 * flow into it.
 */
const spring = (x: number, y: number): string =>
  group(
    `translate(${x} ${y})`,
    meadow(0, 10, 100, '#a8cf96'),
    path('M-60 8 C-64 -30 -34 -44 -16 -30 C-6 -54 34 -50 34 -24 C58 -26 66 -6 58 10 Z', { fill: '#a9a3ad' }),
    path('M-12 -26 C-4 -34 12 -34 18 -24 L24 16 C10 24 -8 24 -20 16 Z', { fill: '#d5f1f7' }),
    oval(2, 18, 46, 12, { fill: WATER }),
  );

/**
 * The leaves hide the tip of the trunk. The three fruits climb by 18 each, to -76, -94 and -112,
 * which puts one into each ball of leaves.
 */
const sapling = (x: number, y: number): string =>
  group(
    `translate(${x} ${y})`,
    meadow(0, 6, 96, '#b5d79a'),
    stroke('M0 4 C4 -30 -8 -44 2 -76', '#8a5f3c', 12),
    ...[
      [-26, -70, 30],
      [26, -84, 32],
      [0, -112, 34],
    ].map(([cx, cy, r]) => circle(cx, cy, r, { fill: '#7fc07a' })),
    ...[-30, 22, 4].map((cx, i) => circle(cx, -76 - i * 18, 7, { fill: '#ffe08a' })),
  );

/**
 * Both fades must hand their `def` to the picture, since `paint` refers to it. The layers go from
 * far to near: sky, sun, peaks, ground, road, clouds, cranes, places and finally the pines at the
 * edges. The ground has to follow the peaks to cover their feet. Where a list is mapped, the index
 * varies the shapes: peaks alternate between 330 and 420 in height, and every second pine gets -1
 * as its last argument.
 */
export function landscape(): Picture {
  const air = fade('#bfe3ee', '#e4f1e6', '#f8eccd', '#cfe5c0', '#9ccb98');
  const ground = fade('#b9dba2', '#8fc490', '#74b083');
  return picture('land_entrance_bg', WIDTH, HEIGHT, [
    air.def,
    ground.def,
    box(0, 0, WIDTH, HEIGHT, 0, { fill: air.paint }),
    circle(1050, 170, 64, { fill: '#fff6d6' }),
    circle(1050, 170, 108, { fill: '#fff6d6', opacity: 0.35 }),
    ...[90, 330, 620, 880, 1180].map((x, i) => peak(x, 700, 380, 330 + (i % 2) * 90, '#8fb9c4', '#e6efd9')),
    path(`M0 690 C240 620 420 720 700 660 S1100 640 ${WIDTH} 690 V${HEIGHT} H0 Z`, { fill: ground.paint }),
    path('M700 690 C560 800 820 900 640 1040 S700 1340 560 1600 H700 C860 1340 760 1180 800 1060 S700 820 770 690 Z', {
      fill: '#f0e0b4',
    }),
    ...[
      [120, 250],
      [720, 190],
      [930, 520],
      [380, 480],
    ].map(([x, y], i) => cloud(x, y, 0.8 - i * 0.08, 0.9)),
    crane(640, 420, 0.6),
    crane(560, 470, 0.4),
    wardrobe(176, 380),
    homeland(520, 350),
    glory(880, 400),
    mine(180, 790),
    cauldron(520, 790),
    pond(980, 800),
    spring(1158, 560),
    sapling(640, 1190),
    fields(280, 1140),
    wood(990, 1180),
    ...[
      [60, 980],
      [1240, 980],
      [640, 1440],
      [60, 1420],
      [1180, 1480],
    ].map(([x, y], i) => pine(x, y, 0.55 + (i % 3) * 0.08, '#4d9468', '#6a4d3c', i % 2 ? -1 : 1)),
  ]);
}

/** A wooden board with the name of a place. */
const board = (name: string, word: string): Picture =>
  picture(name, 168, 64, [
    stroke('M34 2 V16 M134 2 V16', c('goldDeep'), 5),
    box(4, 12, 160, 48, 12, { fill: '#7d4f2e' }),
    box(8, 14, 152, 40, 10, { fill: '#b5794a' }),
    stroke('M18 26 H150 M18 44 H150', '#9a6238', 2, { opacity: 0.6 }),
    brushed(word, 84, 47, 36, { fill: '#5a3720', stroke: '#5a3720', strokeWidth: 5 }),
    brushed(word, 84, 47, 36, { fill: '#fff4d2' }),
  ]);

/**
 * The background comes first, then the boards, named after the keys of `words`. A new key there
 * yields a board here without further changes, but its place must still be drawn in `landscape`.
 */
export const art: Record<string, Picture[]> = {
  landEntrance: [landscape(), ...Object.entries(words).map(([name, word]) => board(name, word))],
};
