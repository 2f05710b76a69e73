/*
 * Draws the curios, their upgrade materials and the market's currencies as layers of SVG markup.
 * Each drawing is a list painted in order, so a part that lies in front must come later.
 * Coordinates refer to an area of 88 × 88 with y pointing down. The small helpers at the top
 * return strings that fit into such a list next to the imported ones. The two tables are filled
 * while the module loads, so the colours and helpers they use must be defined above them;
 * curios/art.ts then turns their keys into picture names.
 */
import {
  brushed,
  circle,
  cord,
  type Drawing,
  filled,
  form,
  GOLD,
  GOLD_DARK,
  glint,
  group,
  INK,
  JADE,
  oval,
  PAPER,
  pen,
  RED,
  STEEL,
  WOOD,
} from '../art/forms';
import { round, shade, shine } from '../rigs/ink';

/**
 * Used by the curios 130405, 130407 and 130702, so another value recolours all three. Their darker
 * parts, such as the base of 130405, have colours of their own that would not follow.
 */
const BRONZE = '#5f9f88';
/**
 * Used by 130303, 130405 and 130616. The thin line in the frame of the alcove in curios/art.ts has
 * the same value written out, and would keep the old colour if this one changed.
 */
const BRASS = '#d9a441';
/**
 * Colours the body of 130304. The lines and the foot of that curio are written as separate, darker
 * values and have to be matched by hand.
 */
const CLAY = '#cf8a5b';
/**
 * Shared by 130601 and 130705. The handle, spout and lid of 130601 use a lighter blue of their
 * own, which should still stand out from this one.
 */
const NIGHT = '#44508f';
const VIOLET = '#8a63b8';

/**
 * A small ball with a spot of light, given by its centre and radius. The spot is a second circle
 * with 0.35 of the radius, moved to the upper left by 0.3 of the radius across and 0.35 up. For
 * bead(10, 53, 5, GOLD) it lies at 8.5, 51.25 with a radius of 1.75. Since all offsets depend on
 * r, the spot keeps its relative place at any size, from the eyes with 2.5 to the ball with 8. The
 * empty string holds the place of the argument before the spot.
 */
const bead = (x: number, y: number, r: number, color: string): string =>
  form(round(x, y, r), color, '', round(x - r * 0.3, y - r * 0.35, r * 0.35));
/**
 * A short cord with a fringe below it, hanging from the point x, y. The cord takes 6 units and the
 * fringe 12, so the whole ends 18 below y. With y = 70, as in 130407, it ends at 88, the lower
 * edge of the area; a larger y would leave it. The fringe widens from 8 to 10 units, and the last
 * path covers its right half. Both parts are joined into one string, so a tassel counts as a
 * single layer and its cord lies below the fringe.
 */
const tassel = (x: number, y: number, color = RED): string =>
  cord(`M${x} ${y} V${y + 6}`, color, 2) +
  form(
    `M${x - 4} ${y + 6} H${x + 4} L${x + 5} ${y + 18} H${x - 5} Z`,
    color,
    `M${x} ${y} H${x + 8} V${y + 20} H${x} Z`,
  );
/**
 * A sparkle with four points at the distance r from its centre, above, below and on both sides.
 * The caller must leave r units free around the centre: star(44, 8, 8) in 130706 just touches the
 * upper edge at y = 0. Unlike a bead it is one plain filled path without a spot of light, which
 * keeps it readable at radii as small as 3.5. White is the default; most stars on dark curios pass
 * a pale yellow or blue instead.
 */
const star = (x: number, y: number, r: number, color = '#fff'): string => {
  // The four inner corners lie s units from the centre both across and down, which makes the star
  // slim. For r = 8 that is 2.24. The factor must stay below 0.5: there the inner corners would
  // lie on the straight lines between the points, and the star would become a plain diamond.
  const s = r * 0.28;
  // The outline starts at the top and goes round clockwise, with a point and an inner corner in
  // turn. For star(44, 42, 14) it begins at 44, 28, goes to 47.92, 38.08 and then to the right
  // point at 58, 42. Changing the order of these pairs would make the outline cross itself.
  return `<path d="M${x} ${y - r} L${x + s} ${y - s} L${x + r} ${y} L${x + s} ${y + s} L${x} ${y + r} L${x - s} ${y + s} L${x - r} ${y} L${x - s} ${y - s} Z" fill="${color}"/>`;
};
/**
 * A cloud outline whose flat base starts at x, y and runs 17 units to the right. After the first
 * point all coordinates are relative, so the shape moves as a whole with x and y. It has one bulge
 * on the left, a wide one on top and one on the right, and closes along the base. Because the
 * curves bulge out, it takes more room than its base: about 6 units to the left of x, 5 beyond the
 * right end and 16 upwards. In 130505, cloud(20, 82) has its base from 20 to 37 and its top near
 * 66.
 */
const cloud = (x: number, y: number, color = PAPER): string =>
  pen(`M${x} ${y} c-8 0 -8 -10 0 -10 c2 -8 14 -8 15 0 c8 -2 10 9 2 10 Z`, color, 3);

/** Drawings of curios in an area of 88 × 88. */
export const curioDrawings: Record<number, Drawing> = {
  130301: [
    cord('M44 52 V84', WOOD, 5),
    cord('M22 32 Q8 36 10 50 M66 32 Q80 36 78 50', RED, 2),
    form(round(44, 34, 27), RED, 'M44 4 H78 V66 H52 C66 50 66 20 44 4 Z'),
    form(round(42, 33, 19), PAPER, '', ''),
    brushed('福', 42, 42, 24, { fill: RED }),
    bead(10, 53, 5, GOLD),
    bead(78, 53, 5, GOLD),
  ],
  130302: [
    cord('M44 26 V82', '#8dae4f', 4),
    filled(
      'M4 22 C10 8 34 10 44 22 C54 34 78 36 84 22 C80 12 56 12 44 22 C32 32 8 34 4 22 Z',
      '#b9cf72',
      shade('M44 22 C54 34 78 36 84 22 V40 H44 Z'),
      shine('M8 20 C14 12 28 13 36 19 L34 22 C26 17 16 17 11 23 Z'),
    ),
    bead(44, 22, 5, GOLD),
    pen('M16 50 Q10 56 14 62 M72 46 Q80 52 76 60', JADE, 3, 0.7),
  ],
  130303: [
    form('M6 14 H82 V76 H6 Z', BRASS, 'M6 66 H82 V80 H6 Z M72 10 H90 V80 H72 Z'),
    filled('M14 22 H74 V68 H14 Z', '#6b3f2a'),
    pen('M24 22 V68 M36 22 V68 M48 22 V68 M60 22 V68', '#d8b98a', 2),
    ...[24, 36, 48, 60].flatMap((x, i) => [
      form(`M${x - 5} ${26 + (i % 2) * 3} h10 v6 h-10 Z`, RED),
      ...[0, 1, 2].map((j) => form(`M${x - 5} ${44 + j * 7 + ((i + 1) % 2) * 3} h10 v6 h-10 Z`, GOLD)),
    ]),
    pen('M14 38 H74', BRASS, 4),
  ],
  130304: [
    form(
      'M10 44 C6 28 20 18 34 22 C42 26 44 36 52 38 C62 40 72 34 80 24 C84 46 74 68 48 70 C26 72 14 60 10 44 Z',
      CLAY,
      'M20 60 C40 72 66 62 80 30 V80 H20 Z',
      'M16 36 C18 28 26 26 32 28 L30 33 C24 31 20 34 19 40 Z',
    ),
    form('M12 40 L0 44 L12 48 Z', GOLD),
    circle(22, 38, 3.4, { fill: INK }),
    pen('M40 50 Q52 60 64 48 M44 58 Q54 66 64 58', '#7f4527', 3),
    form('M36 70 L34 80 H52 L50 70 Z', '#a8683f'),
    circle(60, 34, 3, { fill: INK }),
  ],
  130305: [
    pen('M44 0 V10', GOLD_DARK, 4),
    form('M22 18 L44 6 L66 18 Z', GOLD, 'M44 6 L66 18 H44 Z'),
    form('M20 18 H68 V66 H20 Z', '#f7d98a', 'M56 18 H70 V66 H56 Z', 'M24 22 H32 V62 H24 Z'),
    pen('M36 18 V66 M52 18 V66', WOOD, 2.5),
    filled('M24 50 Q28 38 38 40 L42 32 L46 36 L43 46 L46 56 H42 L39 50 H31 L28 57 H24 Z', '#7f3a2c'),
    filled('M50 50 Q52 42 58 42 L60 36 L64 39 L62 46 L64 55 H60 L58 50 Z', '#7f3a2c'),
    form('M16 64 H72 V72 H16 Z', WOOD, 'M50 64 H74 V72 H50 Z'),
    ...[26, 44, 62].map((x) => cord(`M${x} 74 V84`, RED, 3)),
  ],
  130306: [
    cord('M44 56 V84', WOOD, 5),
    filled(
      'M44 6 C72 6 84 26 78 44 C72 58 56 62 44 62 C32 62 16 58 10 44 C4 26 16 6 44 6 Z',
      '#d9bd7c',
      shade('M50 4 H90 V66 H44 C66 56 70 28 50 4 Z'),
      pen('M44 60 V12 M44 60 L26 14 M44 60 L62 14 M44 60 L14 28 M44 60 L74 28', '#9b7c40', 2, 0.8),
      pen('M10 44 C16 56 32 60 44 60 C56 60 72 56 78 44', RED, 4),
    ),
    form('M36 54 H52 V64 H36 Z', RED),
  ],
  130401: [
    form(
      'M12 56 C12 36 24 30 26 20 C28 8 60 8 62 20 C64 30 76 36 76 56 C76 74 62 82 44 82 C26 82 12 74 12 56 Z',
      RED,
      'M58 6 H90 V86 H46 C66 76 70 40 58 6 Z',
      'M18 52 C18 44 24 38 28 34 L31 38 C27 42 23 48 23 56 Z',
    ),
    form('M28 26 C28 14 60 14 60 26 C60 40 28 40 28 26 Z', '#ffe3c4'),
    pen('M36 25 Q38 22 40 25 M48 25 Q50 22 52 25 M40 31 Q44 35 48 31', INK, 2.4),
    circle(34, 30, 3, { fill: '#f0a08a' }),
    circle(54, 30, 3, { fill: '#f0a08a' }),
    form(round(44, 58, 13), GOLD),
    brushed('稳', 44, 65, 18, { fill: '#7f3a2c' }),
  ],
  130402: [
    cord('M42 54 L36 86', '#e8d6a8', 4),
    filled(
      'M44 12 C52 4 62 10 58 18 C70 16 84 26 82 40 C74 36 70 38 66 42 C74 48 76 58 72 66 C64 56 58 54 50 56 C36 60 22 54 14 40 C10 30 8 20 12 12 C20 18 26 26 34 28 C38 24 38 18 44 12 Z',
      '#e9a23b',
      shade('M50 56 C64 52 66 30 84 30 V70 H44 Z'),
      shine('M14 18 C18 26 26 34 34 36 L32 41 C22 38 14 30 12 20 Z'),
      pen('M30 40 Q40 48 50 40 M56 26 Q64 28 70 36 M48 48 Q56 48 64 56', '#a9621b', 2.4),
    ),
    circle(50, 15, 2.6, { fill: INK }),
    form('M56 14 L66 12 L58 20 Z', '#f6c966'),
  ],
  130403: [
    pen('M20 30 C20 4 68 4 68 30', INK, 9),
    pen('M20 30 C20 4 68 4 68 30', GOLD, 4.5),
    form(
      'M10 40 C4 28 18 22 26 28 C34 20 54 20 62 28 C70 22 84 28 78 40 C84 52 76 62 66 60 C60 68 28 68 22 60 C12 62 4 52 10 40 Z',
      STEEL,
      'M56 20 H90 V70 H40 C62 62 64 36 56 20 Z',
      'M14 40 C14 34 20 32 26 34 L25 39 C21 38 18 40 18 44 Z',
    ),
    brushed('长命', 44, 52, 22, { fill: '#54717f' }),
    ...[26, 44, 62].map((x) => `${pen(`M${x} 62 V70`, INK, 2)}${bead(x, 75, 5, GOLD)}`),
  ],
  130404: [
    form(
      'M20 26 H68 C84 38 86 62 70 80 H18 C2 62 4 38 20 26 Z',
      '#4f7fa8',
      'M58 24 H90 V84 H44 C66 76 70 44 58 24 Z',
      'M12 52 C12 42 18 36 24 32 L27 36 C21 41 17 47 17 54 Z',
    ),
    form('M16 18 H72 V28 H16 Z', '#35597a'),
    form(round(44, 14, 11), GOLD, 'M46 2 H60 V26 H46 Z'),
    filled('M40 10 H48 V18 H40 Z', '#8a5f1c'),
    form(round(44, 54, 15), PAPER),
    brushed('满', 44, 62, 21, { fill: RED }),
  ],
  130405: [
    form('M34 46 C30 30 58 30 56 46 L70 74 H22 Z', BRONZE, 'M50 30 H76 V80 H46 Z', 'M34 50 L28 68 H33 L38 50 Z'),
    form(round(45, 26, 11), BRONZE, 'M48 14 H60 V40 H48 Z'),
    form('M36 18 C38 8 52 8 54 18 Z', '#3f7563'),
    pen('M41 26 H43 M48 26 H50 M43 31 H48', INK, 2.4),
    cord('M58 48 C70 46 72 38 72 32', BRONZE, 6),
    form('M60 24 H84 L80 33 H64 Z', BRASS),
    filled(
      'M72 4 C80 12 78 22 72 22 C66 22 64 12 72 4 Z',
      '#f5a33b',
      shine('M72 12 C76 16 74 22 72 22 C69 22 69 16 72 12 Z', 0.8),
    ),
    form('M16 72 H76 V82 H16 Z', '#3f7563'),
  ],
  130406: [
    group(
      'rotate(-38 44 44)',
      form(
        'M-2 34 C10 28 74 28 92 34 L90 56 C74 62 10 62 0 56 Z',
        '#7a4630',
        'M-4 48 H94 V64 H-4 Z',
        'M4 36 H84 V39 H4 Z',
      ),
      pen('M4 40 H56 M4 45 H70 M4 50 H86', '#f0dfb8', 1.8),
      pen('M56 40 Q64 34 62 28 M70 45 Q80 42 78 36', '#f0dfb8', 1.8),
      form('M8 32 H14 V58 H8 Z', GOLD),
      ...[28, 40, 52, 64].map((x) => circle(x, 54, 1.8, { fill: PAPER })),
    ),
    pen('M14 14 L20 20 M8 26 H14', '#9fc6dd', 3),
  ],
  130407: [
    cord('M44 58 V78', BRONZE, 7),
    tassel(44, 70),
    form(round(44, 34, 30), BRONZE, 'M50 2 H80 V66 H50 C66 50 66 20 50 2 Z'),
    form(round(44, 34, 21), '#cfe8ea', 'M44 56 C60 52 66 40 64 28 L70 60 Z'),
    pen('M34 30 L40 33 M54 30 L48 33 M36 42 Q44 36 52 42', '#4d7280', 3, 0.8),
    glint('M29 34 C30 26 35 21 40 19'),
    ...[0, 72, 144, 216, 288].map((turn) => group(`rotate(${turn} 44 34)`, circle(44, 9, 2.6, { fill: GOLD }))),
  ],
  130408: [
    form(
      'M44 6 C70 6 80 26 76 48 C72 70 58 82 44 82 C30 82 16 70 12 48 C8 26 18 6 44 6 Z',
      '#c9a56b',
      'M52 4 H90 V86 H44 C66 72 70 30 52 4 Z',
      'M18 40 C18 24 28 16 36 14 L37 19 C29 22 23 30 23 42 Z',
    ),
    pen('M44 8 V80 M44 28 L16 22 M44 28 L72 22 M44 52 L13 54 M44 52 L75 54', '#87643a', 2.6),
    brushed('今', 30, 47, 17, { fill: '#6e2f22' }),
    brushed('日', 59, 47, 17, { fill: '#6e2f22' }),
    brushed('吉', 44, 74, 17, { fill: '#6e2f22' }),
  ],
  130501: [
    form(
      'M8 30 C14 18 74 18 80 30 L82 70 C70 80 18 80 6 70 Z',
      '#4a4f63',
      'M60 16 H92 V82 H50 Z',
      'M14 32 C24 24 40 24 50 24 V28 C36 28 26 30 18 36 Z',
    ),
    filled(
      'M16 46 C24 36 64 36 72 46 C74 62 62 68 44 68 C26 68 14 62 16 46 Z',
      '#20263c',
      pen('M18 60 L30 44 L38 54 L50 40 L70 62', '#7fb3a4', 3),
      pen('M20 64 Q30 58 40 64 T60 64', '#a9d3de', 2.4),
    ),
    group('rotate(32 66 20)', form('M62 -6 H70 V30 H62 Z', WOOD), form('M62 30 H70 L66 44 Z', INK)),
  ],
  130502: [
    form('M8 34 H80 V76 H8 Z', '#5b4a84', 'M58 34 H84 V80 H58 Z M8 66 H80 V80 H8 Z'),
    form('M12 20 H76 L80 34 H8 Z', '#7a67ab', 'M54 18 H84 V36 H58 Z'),
    form('M36 16 H52 V62 L44 68 L36 62 Z', '#f2d469'),
    brushed('封', 44, 46, 17, { fill: RED }),
    filled('M16 2 L26 2 L20 10 L28 10 L14 24 L17 14 L10 14 Z', '#ffe26b'),
    filled('M70 0 L78 0 L74 7 L81 7 L68 20 L71 11 L65 11 Z', '#ffe26b'),
    pen('M16 44 L24 54 L20 60 L28 70 M66 42 L60 52 L68 58 L62 70', '#cdbcf5', 2.4),
  ],
  130503: [
    form('M32 30 H56 V66 H32 Z', '#8fd0d6', 'M48 28 H60 V70 H48 Z', 'M35 34 H40 V62 H35 Z'),
    pen('M32 36 Q36 46 40 36 T48 36 T56 36', '#d9f3f2', 4),
    pen('M44 30 V24', INK, 2.6),
    filled(
      'M44 2 C54 12 52 25 44 25 C36 25 34 12 44 2 Z',
      '#6fb7e8',
      shine('M44 12 C48 17 47 24 44 24 C41 24 40 17 44 12 Z', 0.85),
    ),
    filled(
      'M8 62 C16 58 72 58 80 62 C80 76 64 84 44 84 C24 84 8 76 8 62 Z',
      '#f3c9c0',
      shade('M50 58 H84 V86 H44 Z'),
      pen('M44 82 V64 M44 82 L26 64 M44 82 L62 64 M44 82 L14 66 M44 82 L74 66', '#c98b80', 2),
    ),
  ],
  130504: [
    pen('M32 14 C32 2 56 2 56 14', INK, 8),
    pen('M32 14 C32 2 56 2 56 14', RED, 4),
    form(
      'M44 12 C66 12 72 30 72 50 L80 64 H8 L16 50 C16 30 22 12 44 12 Z',
      GOLD,
      'M54 10 H90 V66 H52 C66 50 64 26 54 10 Z',
      'M22 46 C22 32 28 22 36 19 L38 24 C31 28 27 36 27 48 Z',
    ),
    bead(44, 72, 8, RED),
    circle(44, 46, 7, { fill: '#8a5f1c' }),
    ...[
      [33, 36],
      [40, 31],
      [48, 31],
      [55, 36],
    ].map(([x, y]) => circle(x, y, 3.4, { fill: '#8a5f1c' })),
  ],
  130505: [
    form(
      'M26 14 H48 V40 C58 42 74 44 80 56 C84 64 78 70 70 70 H22 C16 70 16 62 18 54 C22 42 26 32 26 14 Z',
      '#7aa7d6',
      'M18 58 H84 V72 H18 Z M42 14 H52 V42 H42 Z',
      'M29 20 H34 V36 H29 Z',
    ),
    form('M70 56 C84 50 88 40 80 36 C78 44 70 46 62 44 Z', GOLD),
    form('M22 10 H52 V20 H22 Z', PAPER),
    cloud(20, 82, '#fff'),
    cloud(50, 84, '#fff'),
    pen('M34 50 Q42 44 50 50 T64 54', PAPER, 3),
  ],
  130506: [
    filled(
      'M78 4 C84 34 66 64 30 72 L16 86 L10 82 L22 66 C22 34 46 8 78 4 Z',
      '#f2b63a',
      shade('M78 4 C84 34 66 64 30 72 L24 66 Z'),
      shine('M30 56 C34 38 48 22 62 14 L64 18 C52 26 40 40 36 56 Z'),
      pen('M22 68 L70 14 M40 48 L38 34 M50 36 L48 24 M40 50 L56 50 M52 36 L68 34', '#b5611b', 2.4),
    ),
    form(round(70, 16, 6), RED),
    ...[
      [14, 22],
      [24, 12],
      [72, 70],
    ].map(([x, y]) => star(x, y, 8, '#f7cf63')),
  ],
  130507: [
    form('M16 66 H72 L64 82 H24 Z', '#7a4630', 'M48 66 H76 V84 H48 Z'),
    pen('M22 62 Q44 74 66 62', GOLD, 5),
    form(
      round(44, 38, 29),
      '#9fd8cf',
      'M56 8 C84 40 56 72 28 62 C52 84 90 50 74 18 Z',
      'M20 32 C22 22 30 15 38 14 L39 19 C32 21 26 26 25 34 Z',
    ),
    pen('M28 44 C28 30 48 28 50 40 C50 48 40 48 40 42 M46 54 C58 54 64 44 60 34', '#fff', 3.4, 0.9),
  ],
  130508: [
    cord('M18 4 V84', WOOD, 5),
    bead(18, 6, 6, GOLD),
    filled(
      'M20 14 C38 8 48 24 82 14 C74 26 76 34 84 44 C56 52 44 36 20 48 Z',
      JADE,
      shade('M52 10 H90 V54 H50 C60 40 58 24 52 10 Z'),
      pen('M30 30 C38 20 48 28 44 34 C40 38 36 34 38 31 M54 34 C60 26 70 28 68 34', PAPER, 3),
    ),
    filled('M20 50 C30 44 40 58 58 52 C52 60 52 64 58 72 C42 74 32 62 20 70 Z', '#4a8f9f'),
  ],
  130601: [
    pen('M60 34 C84 30 84 62 62 62', INK, 9),
    pen('M60 34 C84 30 84 62 62 62', '#6c79b8', 4.5),
    form('M22 42 L4 30 L10 26 L26 34 Z', '#6c79b8'),
    form(
      'M20 48 C20 28 64 28 64 48 C66 68 56 78 42 78 C28 78 18 68 20 48 Z',
      NIGHT,
      'M50 30 H74 V82 H40 C58 72 58 44 50 30 Z',
      'M24 50 C24 42 30 38 34 36 L36 41 C32 43 29 47 29 52 Z',
    ),
    filled('M48 46 A11 11 0 1 0 50 62 A9 9 0 1 1 48 46 Z', '#ffe9a0'),
    form('M28 32 C32 24 52 24 56 32 Z', '#6c79b8'),
    bead(42, 20, 5, '#ffe9a0'),
    star(54, 44, 5),
  ],
  130602: [
    ...[0, 1, 2, 3].map((i) => {
      // The storeys are built from the bottom up: y is 66, 50, 34 and 18, and half is 26, 21, 16
      // and 11. Each step of 16 is chosen against the heights below: a roof reaches up to y - 6,
      // while the walls of the next storey end at y - 4, so they overlap by 2 and leave no gap.
      // The lowest walls end at 78, where the base begins. A fifth storey would not fit, as its
      // walls would be 2 units wide, narrower than the door, and its roof would start above the
      // area.
      const [y, half] = [66 - i * 16, 26 - i * 5];
      // Walls, door and roof are joined in this order, so the roof covers the upper 2 units of the
      // walls and the door, which starts at y + 3, stays visible below it. The walls are 5 units
      // narrower than half on each side, and the eaves reach 6 units beyond it. For the lowest
      // storey the walls go from 23 to 65 and the eaves from 12 to 76. The top roof ends at y =
      // 12, and the golden tip drawn afterwards reaches down to 14, so the two are connected.
      return (
        form(
          `M${44 - half + 5} ${y} H${44 + half - 5} V${y + 12} H${44 - half + 5} Z`,
          '#f6e7c2',
          `M48 ${y} H80 V${y + 12} H48 Z`,
        ) +
        filled(`M${41} ${y + 3} h6 v9 h-6 Z`, '#7a4630') +
        form(
          `M${44 - half - 6} ${y + 2} Q${44 - half} ${y} ${44 - half + 4} ${y - 6} H${44 + half - 4} Q${44 + half} ${y} ${44 + half + 6} ${y + 2} Z`,
          JADE,
          `M50 ${y - 8} H84 V${y + 4} H50 Z`,
        )
      );
    }),
    form('M41 0 H47 L45 14 H43 Z', GOLD),
    form('M14 78 H74 V84 H14 Z', STEEL),
  ],
  130603: [
    cord('M44 46 C42 60 46 70 42 82', '#b98b5a', 8),
    filled(
      'M4 42 C4 16 30 6 48 8 C72 10 86 26 84 42 C70 52 18 52 4 42 Z',
      '#9c5fb0',
      shade('M4 42 C30 48 60 48 84 42 V60 H4 Z'),
      shine('M14 32 C18 20 30 15 42 15 L42 20 C32 20 24 25 20 34 Z'),
      pen('M12 38 C18 22 34 18 48 18 M26 40 C32 30 42 28 56 28 M72 36 C72 26 66 20 60 18', '#e8c6f0', 3),
    ),
    filled('M52 66 C54 54 72 54 76 64 C70 70 58 70 52 66 Z', '#b57cc6'),
    star(16, 68, 7, '#f3d2ff'),
  ],
  130604: [
    pen('M44 0 V16', RED, 3.5),
    form('M30 14 C36 20 52 20 58 14 L60 24 H28 Z', RED),
    form(
      'M28 22 H60 C78 34 82 54 66 68 H22 C6 54 10 34 28 22 Z',
      '#e79aa8',
      'M56 20 H90 V72 H46 C64 62 66 36 56 20 Z',
      'M16 46 C17 37 22 32 27 29 L30 33 C25 37 21 42 21 48 Z',
    ),
    ...[0, 72, 144, 216, 288].map((turn) => group(`rotate(${turn} 44 46)`, oval(44, 37, 5, 7.5, { fill: '#fff3f0' }))),
    circle(44, 46, 4.5, { fill: GOLD }),
    tassel(34, 66, GOLD),
    tassel(54, 66, GOLD),
  ],
  130606: [
    form(round(44, 44, 36), '#f6d98a', 'M44 4 H84 V84 H44 C64 66 64 22 44 4 Z'),
    form('M34 40 C24 30 22 10 30 8 C38 8 40 28 40 38 Z', PAPER),
    form('M48 38 C48 26 54 8 62 10 C68 14 62 32 54 42 Z', PAPER),
    cord('M31 16 Q32 28 36 36', '#f0ab98', 3),
    form('M26 80 C18 62 30 54 44 54 C62 54 72 64 66 80 Z', PAPER, 'M52 52 H76 V82 H58 C64 72 60 60 52 52 Z'),
    form(round(44, 48, 16), PAPER, 'M48 30 H64 V66 H50 C58 58 58 40 48 30 Z'),
    bead(38, 46, 2.5, RED),
    bead(50, 46, 2.5, RED),
    cord('M41 54 Q44 57 47 54', INK, 2),
    bead(68, 74, 6, PAPER),
  ],
  130605: [
    form(round(44, 46, 38), '#6b3f2a', 'M54 4 C90 30 80 74 44 84 C86 92 100 30 54 4 Z'),
    form(round(44, 46, 30), '#8fcbd0', 'M14 50 Q28 42 44 50 T74 50 V80 H14 Z'),
    pen('M16 52 Q24 46 32 52 T48 52 T64 52 T74 50', '#fff', 3),
    filled('M28 46 L38 28 L46 40 L52 32 L60 46 Z', '#5d9a76'),
    ...[0, 90, 180, 270].map((turn) => group(`rotate(${turn} 44 46)`, circle(44, 12, 2.6, { fill: GOLD }))),
    group('rotate(40 44 46)', form('M44 22 L49 46 H39 Z', RED), form('M44 70 L49 46 H39 Z', PAPER)),
    bead(44, 46, 4, GOLD),
  ],
  130607: [
    filled(
      'M24 46 C18 34 26 28 32 30 C30 18 42 8 50 16 C60 12 68 22 62 32 C70 36 68 44 64 46 Z',
      JADE,
      shade('M50 10 H76 V50 H48 Z'),
      shine('M30 38 C30 32 34 32 38 34 L37 38 Z'),
    ),
    circle(40, 26, 2.6, { fill: INK }),
    circle(52, 24, 2.6, { fill: INK }),
    pen('M42 34 Q47 38 54 32', INK, 2.6),
    form('M12 44 H76 V70 H12 Z', '#79c0ab', 'M54 44 H80 V74 H54 Z', 'M16 48 H40 V52 H16 Z'),
    form('M12 70 H76 V82 H12 Z', RED, 'M54 70 H80 V84 H54 Z'),
    brushed('镇岳', 44, 65, 20, { fill: '#24564c' }),
  ],
  130616: [
    pen('M22 28 C22 0 66 0 66 28', INK, 8),
    pen('M22 28 C22 0 66 0 66 28', BRASS, 4),
    form('M44 10 C54 10 60 24 60 34 H28 C28 24 34 10 44 10 Z', '#fdf0d2', 'M48 8 H64 V36 H48 Z'),
    circle(40, 22, 3, { fill: '#e98f55' }),
    circle(49, 27, 2.4, { fill: '#e98f55' }),
    form(
      'M10 34 H78 C80 58 68 72 44 72 C20 72 8 58 10 34 Z',
      BRASS,
      'M56 32 H90 V76 H44 C62 66 64 48 56 32 Z',
      'M16 42 H32 V46 H17 Z',
    ),
    filled(
      'M30 44 H58 L54 60 H34 Z',
      '#5a2a1c',
      pen('M36 58 Q36 48 41 46 Q41 54 46 50 Q48 46 50 50 Q54 54 50 60', '#ff9a3d', 4),
    ),
    form('M22 70 L16 84 H28 L32 72 Z M66 70 L72 84 H60 L56 72 Z', GOLD_DARK),
  ],
  130617: [
    cord('M16 8 H72', WOOD, 5),
    bead(14, 8, 5, GOLD),
    bead(74, 8, 5, GOLD),
    form('M22 12 H66 V66 L55 58 L44 72 L33 58 L22 66 Z', '#4b3a6b', 'M48 12 H68 V72 H48 Z', 'M25 16 H30 V54 H25 Z'),
    filled('M30 32 L40 34 L38 41 C34 42 31 38 30 32 Z', '#ffd54a'),
    filled('M58 32 L48 34 L50 41 C54 42 57 38 58 32 Z', '#ffd54a'),
    pen('M32 22 L38 28 M56 22 L50 28 M34 49 L38 52 L41 48 L44 52 L47 48 L50 52 L54 49', '#f3c0d8', 3),
    tassel(44, 68, VIOLET),
  ],
  130701: [
    form(
      'M44 6 C64 6 80 34 78 54 C76 74 62 82 44 82 C26 82 12 74 10 54 C8 34 24 6 44 6 Z',
      '#343c6e',
      'M54 6 H90 V86 H44 C68 74 70 34 54 6 Z',
      'M18 46 C19 32 27 21 35 17 L37 22 C30 28 24 37 23 48 Z',
    ),
    pen('M24 60 C26 40 50 34 58 44 C64 54 50 62 44 54 C40 46 50 44 51 49', '#b7a6f0', 4.5),
    pen('M22 66 C40 78 66 66 66 46', '#6fc4d8', 3.5, 0.9),
    star(34, 34, 6),
    star(60, 30, 4, '#ffe9a0'),
    star(32, 50, 3.5, '#ffe9a0'),
  ],
  130702: [
    form('M36 4 H52 V14 H36 Z', GOLD_DARK),
    form(
      'M44 10 C66 10 70 28 70 44 C70 56 74 62 80 70 H8 C14 62 18 56 18 44 C18 28 22 10 44 10 Z',
      BRONZE,
      'M52 8 H92 V72 H50 C66 56 64 26 52 8 Z',
      'M24 42 C24 28 30 19 37 17 L39 22 C32 26 29 33 29 44 Z',
    ),
    pen('M20 36 H68 M16 56 H72', GOLD, 4),
    ...[30, 44, 58].map((x) => bead(x, 46, 4, GOLD)),
    bead(44, 76, 7, GOLD),
    pen('M2 40 Q-2 50 4 58 M86 40 Q90 50 84 58', GOLD, 3.5),
  ],
  130703: [
    form('M40 0 H48 V12 H40 Z', '#5a8a3e'),
    form(round(44, 24, 15), '#f0b85a', 'M48 6 H62 V42 H48 Z', round(38, 19, 3.5)),
    form(
      'M34 34 H54 C76 38 80 56 74 68 C68 80 58 84 44 84 C30 84 20 80 14 68 C8 56 12 38 34 34 Z',
      '#f0b85a',
      'M60 34 H90 V88 H50 C72 74 70 48 60 34 Z',
    ),
    filled(
      'M24 62 A20 17 0 0 1 64 62 A20 17 0 0 1 24 62 Z',
      '#bfe5ec',
      `<path d="M22 70 L34 52 L42 62 L50 50 L66 70 V82 H22 Z" fill="#5d9a76"/>`,
      `<path d="M22 72 H66 V84 H22 Z" fill="#6fb7d8"/>`,
    ),
    circle(55, 52, 3.6, { fill: RED }),
    cord('M30 35 Q44 42 58 35', RED, 4),
  ],
  130704: [
    filled(
      'M14 70 L6 46 L22 20 L46 6 L70 18 L84 48 L72 76 L40 84 Z',
      '#e98f7a',
      `<path d="M0 58 L90 34 V54 L0 78 Z" fill="#f3c85c"/>`,
      `<path d="M0 78 L90 54 V96 H0 Z" fill="#6cb89c"/>`,
      `<path d="M0 0 H90 V18 L0 40 Z" fill="#8d77c9"/>`,
      shade('M46 6 L70 18 L84 48 L72 76 L52 82 L58 46 Z', 0.2),
      shine('M22 20 L46 6 L50 16 L28 30 Z', 0.4),
    ),
    pen('M22 20 L34 40 L28 66 L40 84 M34 40 L58 46 L70 18 M58 46 L72 76', INK, 2, 0.45),
    star(28, 52, 7),
    star(64, 34, 5),
  ],
  130705: [
    cord('M8 82 C30 60 52 24 74 8', WOOD, 5),
    form('M6 84 L4 76 L20 60 L26 66 L12 82 Z', NIGHT),
    pen('M74 8 C84 24 70 34 74 50', '#9fd0e8', 2.4),
    form(
      'M74 48 L79 59 L90 60 L82 68 L84 80 L74 74 L64 80 L66 68 L58 60 L69 59 Z',
      '#ffd95e',
      'M74 48 L90 60 L84 80 L74 74 Z',
    ),
    star(30, 22, 8, '#ffe9a0'),
    star(48, 10, 5, '#bfe0ff'),
    star(16, 40, 5, '#bfe0ff'),
    bead(34, 60, 5, GOLD),
  ],
  130706: [
    form(
      'M44 26 C32 14 14 14 4 20 V70 C16 64 32 66 44 76 C56 66 72 64 84 70 V20 C74 14 56 14 44 26 Z',
      GOLD,
      'M44 26 H90 V80 H44 Z',
    ),
    form('M44 28 C34 18 18 18 10 22 V62 C20 58 34 60 44 68 Z', '#fffaf0'),
    form('M44 28 C54 18 70 18 78 22 V62 C68 58 54 60 44 68 Z', '#fff4da', 'M44 28 C50 24 54 22 58 20 V60 L44 68 Z'),
    star(26, 38, 7, '#b7a6f0'),
    star(62, 42, 9, '#8fd0d6'),
    star(44, 8, 8, '#ffd95e'),
    pen('M30 8 L34 14 M58 8 L54 14', '#ffd95e', 3),
  ],
  130609: [
    form(
      'M10 36 H78 C78 56 64 66 52 67 V74 H64 V82 H24 V74 H36 V67 C24 66 10 56 10 36 Z',
      '#9fd8cf',
      'M54 34 H90 V84 H46 C64 66 62 48 54 34 Z',
      'M17 42 H26 C27 50 31 55 36 58 L32 61 C23 57 18 50 17 42 Z',
    ),
    form('M10 36 C20 26 68 26 78 36 C68 46 20 46 10 36 Z', '#e8fbf4'),
    ...[
      [30, 18, 1],
      [46, 8, 1.2],
      [60, 20, 0.9],
    ].map(([x, y, size]) =>
      group(
        `translate(${x} ${y}) scale(${size})`,
        filled(
          'M0 -9 C7 0 6 9 0 9 C-6 9 -7 0 0 -9 Z',
          '#6fc4d8',
          shine('M-2 0 C-2 4 0 6 2 6 L0 7 C-4 7 -4 3 -2 0 Z', 0.8),
        ),
      ),
    ),
    pen('M22 52 Q44 62 66 52', GOLD, 3),
  ],
  130615: [
    group(
      'rotate(-18 30 24)',
      form(round(30, 12, 9), GOLD),
      circle(30, 12, 3.4, { fill: INK }),
      form('M27 20 H33 V44 H27 Z', GOLD),
    ),
    group(
      'rotate(14 56 24)',
      form(round(56, 12, 9), STEEL),
      circle(56, 12, 3.4, { fill: INK }),
      form('M53 20 H59 V44 H53 Z', STEEL),
    ),
    form('M8 40 H80 V80 H8 Z', '#b5533f', 'M58 40 H84 V84 H58 Z M8 70 H80 V84 H8 Z', 'M13 45 H42 V49 H13 Z'),
    pen('M8 56 H80', GOLD, 5),
    form('M34 48 H54 V60 Q54 68 44 70 Q34 68 34 60 Z', GOLD, 'M44 46 H58 V72 H44 Z'),
    circle(44, 56, 3.4, { fill: INK }),
    pen('M44 58 V64', INK, 3),
  ],
};

/**
 * A pot with a lid, in two colours chosen by the caller. The lid ends at y = 30, exactly where the
 * body begins, so neither can be moved alone. The third argument is finished markup in the same
 * coordinates and is painted last, on top of the body; to look like a label it should stay between
 * y = 30 and 78, as the sign of balm does with its baseline at 65. This constant must stay above
 * thingDrawings, which calls it while the module loads and would otherwise fail on a constant that
 * is not yet initialised.
 */
const jar = (body: string, lid: string, inside: string): Drawing => [
  form(
    'M18 30 H70 C80 44 80 64 68 78 H20 C8 64 8 44 18 30 Z',
    body,
    'M56 28 H90 V82 H46 C64 72 66 46 56 28 Z',
    'M15 54 C15 46 19 40 24 36 L27 40 C23 44 20 49 20 56 Z',
  ),
  form('M14 18 H74 V30 H14 Z', lid, 'M54 18 H78 V32 H54 Z'),
  inside,
];

/** A piece of something, in the colours of its quality. */
export const pieceDrawing = ([light, middle, dark]: readonly string[]): Drawing => [
  filled(
    'M14 16 H34 C30 2 54 2 50 16 H74 V38 C88 34 88 58 74 54 V78 H14 V54 C26 58 26 34 14 38 Z',
    middle,
    shade('M56 12 H92 V82 H48 C66 66 66 32 56 12 Z'),
    shine('M19 21 H36 V26 H24 V34 H19 Z', 0.5),
  ),
  pen('M34 60 L44 40 L56 60 Z', light, 4),
  circle(45, 54, 3, { fill: dark }),
];

/** Upgrade materials of curios, and currencies of the market. */
export const thingDrawings: Record<string, Drawing> = {
  sand: [
    form(
      'M20 34 C8 50 6 70 18 80 H70 C82 70 80 50 68 34 Z',
      '#d79b52',
      'M56 32 H90 V84 H44 C66 74 66 50 56 32 Z',
      'M15 60 C15 50 19 44 24 40 L28 43 C23 48 20 54 20 62 Z',
    ),
    filled(
      'M18 34 C24 14 64 14 70 34 C56 40 32 40 18 34 Z',
      '#8fe0cf',
      shine('M26 28 C30 22 38 20 44 20 L44 24 C38 24 34 26 31 31 Z', 0.7),
    ),
    star(36, 22, 7),
    star(56, 26, 5),
    form(round(44, 60, 12), RED),
    brushed('宝', 44, 67, 17, { fill: '#ffe9a0' }),
  ],
  token: [
    pen('M44 0 V12', RED, 4),
    form('M26 8 H62 L74 22 V62 L44 84 L14 62 V22 Z', GOLD, 'M44 8 H80 V88 H44 Z', 'M19 26 L29 14 H34 L24 28 V56 H19 Z'),
    form('M31 20 H57 L64 28 V56 L44 70 L24 56 V28 Z', '#6a3fa0'),
    brushed('鉴', 44, 54, 27, { fill: '#ffe9a0' }),
  ],
  balm: jar('#f2ead6', JADE, brushed('温', 44, 65, 24, { fill: '#4f9080' })),
  dew: [
    form(
      'M36 6 H52 V26 L70 58 C76 72 66 82 44 82 C22 82 12 72 18 58 L36 26 Z',
      '#d6eef2',
      'M50 6 H92 V86 H48 C66 70 58 40 50 26 Z',
    ),
    filled(
      'M26 46 H62 L70 60 C74 72 66 80 44 80 C22 80 14 72 18 60 Z',
      '#f7c95f',
      shine('M26 56 C22 64 24 70 30 73 L26 75 C18 70 20 60 24 54 Z', 0.7),
    ),
    form('M32 2 H56 V10 H32 Z', WOOD),
    star(44, 60, 9),
  ],
  marrow: [
    form(
      'M44 2 L56 30 L86 34 L63 54 L70 84 L44 68 L18 84 L25 54 L2 34 L32 30 Z',
      '#8f7be0',
      'M44 2 L56 30 L86 34 L63 54 L70 84 L44 68 Z',
      'M44 10 L36 32 L14 36 L36 38 L44 22 Z',
    ),
    pen('M44 2 V68 M2 34 L63 54 M86 34 L25 54', INK, 1.8, 0.3),
    star(44, 42, 14, '#fff7d0'),
  ],
};
