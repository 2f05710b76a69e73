/*
 * Draws the pictures for red packets: three envelopes, a letter and a pair of guests, exported
 * together as `packetArt`. The helpers return drawing fragments, and envelope() layers them with
 * paper, flap and seal. Later fragments cover earlier ones, so the order of the parts decides what
 * stays visible.
 */
import { spiritDrawing } from '../art/companions';
import { box, brushed, circle, fade, group, type Picture, path, picture, stroke } from '../art/draw';

const GOLD = '#f2c766';
/**
 * Size of an envelope picture; the coordinates in envelope() are fixed numbers and don't follow a
 * change here.
 */
const [WIDTH, HEIGHT] = [420, 540];

/** A folded envelope with a seal; `inside` is painted on its front. */
function envelope(name: string, light: string, deep: string, word: string, ...inside: string[]): Picture {
  // The gradient has two parts: `def` has to be in the picture for `paint` to refer to it.
  const paper = fade(light, deep);
  // Shadow, paper, `inside`, flap and seal follow from back to front. The seal reaches down to y =
  // 268, so decorations belong below that.
  return picture(name, WIDTH, HEIGHT, [
    paper.def,
    box(18, 26, 384, 500, 30, { fill: '#3d1512', opacity: 0.35 }),
    box(18, 14, 384, 500, 30, { fill: paper.paint, stroke: GOLD, strokeWidth: 5 }),
    ...inside,
    path('M20 44 Q20 16 48 16 H372 Q400 16 400 44 V150 Q210 268 20 150 Z', {
      fill: deep,
      stroke: GOLD,
      strokeWidth: 4,
    }),
    stroke('M44 40 H376', GOLD, 2, { opacity: 0.6 }),
    circle(210, 206, 62, { fill: GOLD, stroke: '#b97a2a', strokeWidth: 5 }),
    circle(210, 206, 50, { fill: 'none', stroke: '#b97a2a', strokeWidth: 2 }),
    brushed(word, 210, 232, 72, { fill: '#a33a26' }),
  ]);
}

/**
 * Scaling applies to the line as well: at size 2 the stroke of 4 is drawn 8 wide.
 */
const cloud = (x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    stroke('M0 0 c-22 0 -22 -26 0 -26 c4 -22 38 -22 42 0 c22 -6 28 22 6 26 Z', GOLD, 4, { opacity: 0.8 }),
  );

/**
 * Five petals sit at distance r, turned by 72 degrees each, and the centre is painted last to
 * cover where they meet. The flower reaches 1.72 r from its middle, about 48 for r = 28.
 */
const blossom = (x: number, y: number, r: number): string =>
  [0, 72, 144, 216, 288]
    .map((turn) => group(`translate(${x} ${y}) rotate(${turn})`, circle(0, -r, r * 0.72, { fill: '#ffd9cf' })))
    .join('') + circle(x, y, r * 0.5, { fill: GOLD });

/**
 * Rows of x, y and radius, all below the seal.
 */
const stars = [
  [90, 330, 5],
  [150, 420, 4],
  [330, 350, 6],
  [280, 460, 4],
  [210, 320, 3],
] as const;

/**
 * Smaller boxes on top of larger ones leave a red border and a gold frame.
 */
const letter = picture('red_packet_letter', 560, 720, [
  box(8, 14, 544, 700, 26, { fill: '#3d1512', opacity: 0.3 }),
  box(8, 6, 544, 700, 26, { fill: '#cf5b46', stroke: GOLD, strokeWidth: 4 }),
  box(32, 30, 496, 652, 14, { fill: '#fffaf0' }),
  box(44, 42, 472, 628, 10, { fill: 'none', stroke: GOLD, strokeWidth: 2 }),
  stroke('M64 432 H496', '#e7d3a6', 2),
  ...[174, 214, 254, 294].map((y) => stroke(`M64 ${y} H496`, '#f1e6cb', 1.5)),
]);

/** Two guests of the festival. */
const guests = picture('red_packet_guests', 300, 420, [
  group('translate(10 20) scale(2)', spiritDrawing(24_004)),
  group('translate(90 200) scale(2)', spiritDrawing(24_006)),
]);

export const packetArt: Picture[] = [
  envelope(
    'red_packet_spring',
    '#e0624a',
    '#b93c2c',
    '福',
    blossom(92, 420, 22),
    blossom(320, 450, 28),
    blossom(250, 380, 14),
  ),
  envelope(
    'red_packet_feast',
    '#d9803e',
    '#b1542a',
    '聚',
    cloud(70, 400, 1.6),
    cloud(250, 470, 2),
    cloud(280, 370, 1.2),
  ),
  envelope(
    'red_packet_sky',
    '#5c6fb5',
    '#36457f',
    '云',
    ...stars.map(([x, y, r]) => circle(x, y, r, { fill: '#fff4d6' })),
    stroke('M70 470 Q200 400 350 440', GOLD, 3, { opacity: 0.7 }),
  ),
  letter,
  guests,
];
