/*
 * Draws the pictures of links, skills and board items, and exports them in one list. Links and
 * skills are painted on a hexagon plate, while the items are bare drawings that become pictures
 * only when the list is built. Shapes and skill icons are taken from their own modules, so an
 * addition there gets its picture without a change here. Other tables refer to the pictures by
 * name, so the names built here must stay equal to theirs.
 */
import { box, brushed, circle, fade, group, type Picture, path, picture } from '../art/draw';
import { type Drawing, form, glint, INK } from '../art/forms';
import { SHAPES } from './links';
import { icons } from './skills';

/**
 * The canvas of every picture. Many coordinates below are literals that assume 88 with the centre
 * at 44, so changing this alone would shift the drawings off centre.
 */
const SIZE = 88;
const MIDDLE = SIZE / 2;
/**
 * Corners lie at multiples of 60 degrees from the x axis, so the plate is flat at the top and
 * bottom, and side 0 of a link meets the middle of an edge. With radius 38 the first corner is
 * M82.0 44.0; the other five follow as L commands.
 */
const hexagon = (radius: number): string =>
  `${[0, 1, 2, 3, 4, 5]
    .map((i) => {
      const angle = (i * Math.PI) / 3;
      const [x, y] = [MIDDLE + radius * Math.cos(angle), MIDDLE + radius * Math.sin(angle)];
      return `${i ? 'L' : 'M'}${x.toFixed(1)} ${y.toFixed(1)}`;
    })
    .join(' ')} Z`;

/** A stone plate with lines towards its open sides. */
function link(shape: number, sides: readonly number[]): Picture {
  const stone = fade('#fffaf0', '#d9e6dc');
  // Draws a line from the centre straight up and turns it clockwise by 60 degrees for each side,
  // as SHAPES counts them: side 2 is turned by 120 degrees and points to the lower right. The line
  // ends 32 from the centre, just inside the plate's edge, and its round cap carries it over the
  // rim.
  const vein = (side: number, color: string, width: number): string =>
    path('M44 44 V12', {
      stroke: color,
      strokeWidth: width,
      strokeLinecap: 'round',
      transform: `rotate(${side * 60} ${MIDDLE} ${MIDDLE})`,
    });
  // Later parts cover earlier ones. All dark veins come before all green ones, so the dark stroke
  // leaves an outline of 3 on both sides of the green and does not cut across another vein at the
  // centre.
  return picture(`link_${shape}`, SIZE, SIZE, [
    stone.def,
    path(hexagon(38), { fill: stone.paint, stroke: INK, strokeWidth: 3.5, strokeLinejoin: 'round' }),
    path(hexagon(31), { fill: 'none', stroke: '#a9bfb2', strokeWidth: 2 }),
    ...sides.map((side) => vein(side, INK, 14)),
    ...sides.map((side) => vein(side, '#3fa98c', 8)),
    circle(MIDDLE, MIDDLE, 13, { fill: '#f4c95a', stroke: INK, strokeWidth: 3 }),
    circle(MIDDLE - 4, MIDDLE - 4, 3.5, { fill: '#fffaf0' }),
  ]);
}

/**
 * In the order of the elements, which count from 1.
 */
const COLORS = ['#c9963c', '#5b9a4a', '#4c8fc4', '#d9583c', '#a87f4a'];

/** The sign of a skill on a plate in the colour of its element. */
function skill(name: string, element: number, sign: string): Picture {
  const air = fade('#fff6dc', COLORS[element - 1]);
  // The sign is brushed twice: a half-transparent dark copy, moved by 1.5 and 2, serves as the
  // shadow and has to come before the light one.
  return picture(name, SIZE, SIZE, [
    air.def,
    path(hexagon(41), { fill: air.paint, stroke: '#2a2f3a', strokeWidth: 3, strokeLinejoin: 'round' }),
    brushed(sign, 45.5, 62, 48, { fill: '#2a2f3a', opacity: 0.5 }),
    brushed(sign, 44, 60, 48, { fill: '#fffaf0' }),
  ]);
}

const charm = (color: string, sign: string): Drawing => [
  form('M24 8 H64 V74 L54 80 L44 74 L34 80 L24 74 Z', color, 'M44 8 H64 V74 L54 80 L44 74 Z'),
  box(30, 15, 28, 50, 3, { fill: 'none', stroke: '#fff3c4', strokeWidth: 2 }),
  brushed(sign, 44, 50, 26, { fill: '#fffaf0' }),
];

/**
 * The keys are used as picture names unchanged. In each form, the second path follows the
 * right-hand part of the first, so a changed outline needs both paths changed.
 */
const things: Record<string, Drawing> = {
  item_board_dew: [
    form(
      'M44 8 C60 32 70 44 70 56 C70 72 58 80 44 80 C30 80 18 72 18 56 C18 44 28 32 44 8 Z',
      '#7fd0b8',
      'M44 8 C60 32 70 44 70 56 C70 72 58 80 44 80 C58 66 58 40 44 8 Z',
    ),
    path('M32 56 H56 M44 44 V68', { stroke: '#fffaf0', strokeWidth: 4, strokeLinecap: 'round' }),
    glint('M27 58 C27 50 32 44 36 38'),
  ],
  item_board_sand: [
    form(
      'M26 30 C14 46 14 76 30 80 H58 C74 76 74 46 62 30 Z',
      '#e9dcb8',
      'M50 30 H62 C74 46 74 76 58 80 H46 C62 70 60 46 50 30 Z',
    ),
    form('M24 18 L34 24 L44 16 L54 24 L64 18 L60 32 H28 Z', '#c98a4a', 'M50 21 L54 24 L64 18 L60 32 H50 Z'),
    ...[
      [34, 52],
      [46, 60],
      [54, 48],
      [38, 68],
    ].map(([x, y]) => circle(x, y, 3.5, { fill: '#8fb8a4' })),
  ],
  item_board_ink: [
    form('M20 46 H68 L62 78 H26 Z', '#4a5568', 'M50 46 H68 L62 78 H48 Z'),
    path('M24 46 Q44 36 64 46 Q44 56 24 46 Z', { fill: '#1f2937', stroke: INK, strokeWidth: 3 }),
    group(
      'rotate(28 56 24)',
      form('M52 4 H60 V34 H52 Z', '#d9a860', 'M57 4 H60 V34 H57 Z'),
      path('M52 34 H60 L56 48 Z', { fill: '#fffaf0', stroke: INK, strokeWidth: 2.5 }),
    ),
  ],
  item_board_servant: [
    form('M26 44 H62 L68 78 H20 Z', '#5f9a8a', 'M48 44 H62 L68 78 H50 Z'),
    circle(44, 28, 19, { fill: '#fbe8c8', stroke: INK, strokeWidth: 3.5 }),
    circle(37, 29, 3, { fill: INK }),
    circle(51, 29, 3, { fill: INK }),
    path('M26 18 Q44 2 62 18 Z', { fill: '#d9583c', stroke: INK, strokeWidth: 3 }),
    circle(44, 60, 7, { fill: '#f4c95a', stroke: INK, strokeWidth: 2.5 }),
  ],
  item_board_casket: [
    form('M14 40 H74 V76 H14 Z', '#a8683c', 'M52 40 H74 V76 H52 Z'),
    form('M14 40 L22 20 H66 L74 40 Z', '#c98a4a', 'M50 20 H66 L74 40 H54 Z'),
    path('M44 48 L54 54 V64 L44 70 L34 64 V54 Z', { fill: '#3fa98c', stroke: INK, strokeWidth: 3 }),
    path('M44 59 V51 M44 59 L51 63 M44 59 L37 63', { stroke: '#fffaf0', strokeWidth: 3, strokeLinecap: 'round' }),
  ],
  item_board_seal: charm('#7a6fc4', '定'),
  item_board_pulse: charm('#d9583c', '强'),
  item_board_gather: charm('#3f9a8a', '聚'),
};

/**
 * Object.entries gives the shapes as strings, so they are turned back into numbers for link. The
 * 14 shapes, 5 times 11 skill icons and 8 items make 77 pictures.
 */
export const linkArt: Picture[] = [
  ...Object.entries(SHAPES).map(([shape, sides]) => link(Number(shape), sides)),
  ...icons.map(({ name, element, sign }) => skill(name, element, sign)),
  ...Object.entries(things).map(([name, drawing]) => picture(name, SIZE, SIZE, drawing)),
];
