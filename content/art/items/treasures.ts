/*
 * Builds the drawings of precious items as lists of SVG fragments on an 88 by 88 square, the size
 * index.ts gives the pictures. A fragment covers those before it, so each list runs from back to
 * front. Makers such as `gem` and `chest` take colours, so one shape serves several items, while
 * the other entries are drawn in place. index.ts merges this record with two more and names each
 * picture `item_` plus its key; coin, diamond, ingot and exp also become half-size `money_`
 * pictures, so those keys must exist. made.ts picks drawings by position among the keys, so adding
 * or moving one changes its choices.
 */
import { lighter, round, shade, shine } from '../../rigs/ink';
import {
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
  PAPER,
  pen,
  RED,
  WOOD,
} from '../forms';

/** An octagonal gem. */
const gem = (color: string): Drawing => [
  filled(
    'M28 10 H60 L78 28 V60 L60 78 H28 L10 60 V28 Z',
    color,
    shine('M28 10 H60 L54 24 H34 Z M10 28 L28 10 L34 24 L24 34 Z', 0.45),
    shade('M78 28 V60 L60 78 H28 L34 64 H54 L64 54 V34 Z', 0.3),
  ),
  `<path d="M34 24 H54 L64 34 V54 L54 64 H34 L24 54 V34 Z" fill="${lighter(color, 0.22)}"/>`,
  pen(
    'M34 24 H54 L64 34 V54 L54 64 H34 L24 54 V34 Z M28 10 L34 24 M60 10 L54 24 M78 28 L64 34 M78 60 L64 54 M60 78 L54 64 M28 78 L34 64 M10 60 L24 54 M10 28 L24 34',
    INK,
    1.7,
    0.4,
  ),
  glint('M32 42 L42 32 M33 51 L36 48', 4),
];

/**
 * A chest from the front, painted as lid, body, lock. The body starts at y 42 and the lid ends at
 * y 44, so the two overlap by 2 units and leave no gap. The lock plate spans y 36 to 62, across
 * that seam, and has to come after both. Each vertical band is drawn twice on the same line, first
 * 13 wide in ink and then 8 wide in `band`, which leaves an ink edge of 2.5 on either side;
 * swapping the two would hide the band. The bands sit at x 23 and 65, both 21 from the middle at
 * 44.
 */
const chest = (wood: string, band: string): Drawing => [
  filled(
    'M10 44 V34 C10 18 24 10 44 10 C64 10 78 18 78 34 V44 Z',
    wood,
    shade('M56 0 H90 V50 H60 Z'),
    shine('M16 30 C18 20 28 16 40 16 V21 C30 21 22 24 21 32 Z', 0.4),
    pen('M23 12 V46 M65 12 V46', INK, 13),
    pen('M23 8 V48 M65 8 V48', band, 8),
  ),
  filled(
    'M8 42 H80 V72 Q80 78 74 78 H14 Q8 78 8 72 Z',
    wood,
    shade('M4 42 H84 V49 H4 Z M56 40 H90 V82 H60 Z'),
    pen('M23 40 V80 M65 40 V80', INK, 13),
    pen('M23 38 V82 M65 38 V82', band, 8),
    pen('M8 78 H80', band, 6),
  ),
  form('M34 36 H54 V50 Q54 60 44 62 Q34 60 34 50 Z', band, 'M44 34 H58 V64 H44 Z'),
  circle(44, 46, 3.6, { fill: INK }),
  pen('M44 48 V54', INK, 3.2),
];

/** A large pearl with a star inside, on a golden stand. */
const pearl = (color: string, deep: string): Drawing => [
  form(
    round(44, 40, 30),
    color,
    'M66 14 C80 52 50 74 18 58 C26 82 66 82 76 52 C80 38 76 24 66 14 Z',
    round(33, 29, 8, 6),
  ),
  pen('M44 26 L48 38 L60 42 L48 46 L44 58 L40 46 L28 42 L40 38 Z', deep, 3, 0.8),
  form('M18 64 H70 L64 82 H24 Z', GOLD, 'M46 62 H74 V84 H42 Z'),
];

/** A heap of powder on a dish. */
const powder = (color: string): Drawing => [
  filled(
    'M12 58 C22 34 34 16 44 16 C54 16 66 34 76 58 Z',
    color,
    shade('M50 12 C56 30 58 44 54 60 H82 V12 Z', 0.16),
    shine('M38 24 C30 32 24 44 21 54 L29 54 C30 44 34 34 42 26 Z', 0.35),
  ),
  pen('M36 44 H37 M48 34 H49 M56 50 H57 M44 52 H45 M62 46 H63', INK, 3.4, 0.35),
  form('M4 56 H84 C82 70 70 78 58 80 H30 C18 78 6 70 4 56 Z', JADE, 'M52 54 H88 V84 H44 C54 76 56 66 52 54 Z'),
];

/** A crystal that points up. */
const prism = (x: number, top: number, width: number, foot: number): string =>
  filled(
    `M${x - width} ${top + width} L${x} ${top} L${x + width} ${top + width} V${foot} H${x - width} Z`,
    '#6db4ea',
    shine(
      `M${x - width} ${top + width} L${x} ${top} L${x - width * 0.2} ${top + width * 1.3} V${foot} H${x - width} Z`,
      0.45,
    ),
    shade(`M${x + width * 0.4} ${top + width} L${x + width} ${top} V${foot} H${x + width * 0.4} Z`, 0.22),
  );

/** Gems, money, chests and precious materials. */
export const treasures: Record<string, Drawing> = {
  gem_red: gem('#d9523f'),
  gem_blue: gem('#4a8fd0'),
  gem_green: gem('#4aa56c'),
  gem_purple: gem('#9764c4'),
  gem_yellow: gem('#eab63e'),
  gem_white: gem('#d3dde3'),
  diamond: [
    filled(
      'M24 14 H64 L82 36 L44 80 L6 36 Z',
      '#6cc7e6',
      shine('M24 14 H44 L30 36 H6 Z', 0.55),
      shine('M44 14 L58 36 H30 Z', 0.28),
      shade('M58 36 H82 L44 80 Z', 0.26),
    ),
    pen('M6 36 H82 M24 14 L30 36 L44 80 L58 36 L64 14 M30 36 L44 14 L58 36', INK, 1.7, 0.45),
    glint('M22 28 L27 21', 4),
    `<path d="M70 2 L73 10 L81 13 L73 16 L70 24 L67 16 L59 13 L67 10 Z" fill="#fff" stroke="${INK}" stroke-width="2" stroke-linejoin="round"/>`,
  ],
  ore: [
    filled(
      'M6 66 L14 40 L34 22 L58 26 L78 46 L84 68 L70 78 H18 Z',
      '#8d8fa0',
      shine('M14 40 L34 22 L42 42 L24 54 Z', 0.25),
      shade('M58 26 L84 50 V80 H46 L56 52 Z', 0.22),
    ),
    pen('M34 22 L42 42 L24 54 L14 40 M42 42 L56 52 L58 26 M56 52 L50 78 M24 54 L22 76', INK, 1.7, 0.4),
    ...[
      [38, 44, 15],
      [58, 60, 12],
      [24, 66, 9],
    ].map(([x, y, r]) =>
      form(
        `M${x - r} ${y} L${x} ${y - r * 1.3} L${x + r} ${y} L${x} ${y + r} Z`,
        GOLD,
        `M${x} ${y - r * 2} H${x + r} V${y + r} H${x} Z`,
      ),
    ),
  ],
  coin: [
    form(round(44, 48, 33), GOLD_DARK),
    form(
      round(44, 43, 33),
      GOLD,
      'M70 14 C88 50 50 76 16 64 C30 88 84 80 80 30 Z',
      'M18 40 C18 26 30 18 40 18 L41 23 C32 24 24 30 23 41 Z',
    ),
    circle(44, 43, 25, { fill: 'none', stroke: GOLD_DARK, strokeWidth: 2.6 }),
    filled('M35 34 H53 V52 H35 Z', '#8a5f1c'),
    pen('M44 23 V28 M41 28 H47 M44 58 V63 M41 58 H47 M24 43 H30 M58 43 H64', GOLD_DARK, 3.2),
  ],
  ingot: [
    form(
      'M4 36 C14 28 22 34 26 44 H62 C66 34 74 28 84 36 C86 54 76 72 64 74 H24 C12 72 2 54 4 36 Z',
      GOLD,
      'M56 28 H90 V80 H48 C64 70 66 50 56 28 Z M4 62 H84 V80 H4 Z',
      'M10 42 C12 38 17 38 20 44 L22 52 L17 54 Z',
    ),
    form(
      'M20 42 C20 20 68 20 68 42 C68 52 20 52 20 42 Z',
      '#ffd97c',
      'M20 42 C36 50 54 50 68 40 V56 H20 Z',
      'M29 36 C32 29 40 28 46 28 L46 32 C40 32 35 34 33 38 Z',
    ),
  ],
  exp: [
    form(round(44, 44, 35), '#4f9f8d', '', ''),
    filled('M44 9 A35 35 0 0 1 44 79 A17.500 17.500 0 0 1 44 44 A17.500 17.500 0 0 0 44 9 Z', PAPER),
    form(round(44, 26, 6), PAPER),
    form(round(44, 62, 6), '#4f9f8d'),
    glint('M17 40 C18 30 23 23 30 19', 4.5),
  ],
  shard: [
    filled(
      'M34 4 L54 20 L50 70 L32 80 L20 30 Z',
      '#a47fd8',
      shine('M34 4 L20 30 L32 80 L38 32 Z', 0.4),
      shade('M38 32 L54 20 L50 70 L32 80 Z', 0.2),
    ),
    filled('M62 34 L76 46 L70 74 L54 78 L52 52 Z', '#b998e4', shine('M62 34 L52 52 L54 78 L62 54 Z', 0.4)),
    filled('M14 52 L24 62 L22 78 L10 74 Z', '#b998e4', shine('M14 52 L10 74 L16 64 Z', 0.4)),
    pen('M34 4 L38 32 L32 80 M20 30 L38 32 L54 20 M62 34 L62 54 L54 78 M52 52 L62 54 L76 46', INK, 1.7, 0.4),
    glint('M29 22 L33 14', 3.4),
  ],
  /** Icy silk on a spool. */
  silk: [
    filled(
      'M20 24 H68 C72 36 72 54 68 66 H20 C16 54 16 36 20 24 Z',
      '#d8ebf8',
      shine('M22 22 H36 C32 36 32 54 36 68 H22 Z', 0.75),
      shade('M56 20 H76 V70 H54 C60 54 60 38 56 20 Z', 0.14),
      pen('M14 34 L74 27 M14 43 L74 36 M14 52 L74 45 M14 61 L74 54', '#86b3d3', 2.4),
    ),
    cord('M70 56 C84 58 84 70 76 74 C70 78 74 84 82 82', '#d8ebf8', 3),
    ...[8, 64].map((y) =>
      form(
        `M18 ${y} H70 Q76 ${y} 76 ${y + 8} Q76 ${y + 16} 70 ${y + 16} H18 Q12 ${y + 16} 12 ${y + 8} Q12 ${y} 18 ${y} Z`,
        WOOD,
        `M8 ${y + 10} H80 V${y + 18} H8 Z`,
      ),
    ),
  ],
  /** A pot that runs over with purple dye, and a drop. */
  dye: [
    form('M12 42 H76 C80 62 68 80 44 80 C20 80 8 62 12 42 Z', PAPER, 'M56 40 H82 V84 H36 C56 76 62 60 56 40 Z'),
    form(round(44, 42, 33, 11), '#a55fcb', 'M44 42 H80 V56 H44 Z', round(30, 39, 8, 2.6)),
    filled('M18 46 C22 50 28 52 36 53 V62 C36 69 27 69 27 62 V60 C27 56 18 58 18 50 Z', '#a55fcb'),
    form(
      'M44 2 C52 13 56 18 56 24 A12 12 0 0 1 32 24 C32 18 36 13 44 2 Z',
      '#a55fcb',
      'M48 4 H60 V38 H42 C52 32 52 20 48 4 Z',
      round(38, 24, 2.6, 4),
    ),
  ],
  /** A red knot, the sign of a fated bond. */
  knot: [
    group(
      'translate(5 4) scale(0.89)',
      cord('M44 4 V14', RED, 4),
      ...['M22 36 C4 30 6 14 24 22', 'M66 36 C84 30 82 14 64 22'].map((loop) => cord(loop, RED, 5)),
      form('M44 10 L70 36 L44 62 L18 36 Z', RED, 'M44 62 L70 36 L60 26 L34 52 Z'),
      pen('M31 23 L57 49 M24 30 L50 56 M38 16 L64 42 M57 23 L31 49 M64 30 L38 56 M50 16 L24 42', '#8e2f22', 2.2, 0.75),
      form(round(44, 36, 7), GOLD),
      cord('M44 62 V68', RED, 4),
      filled('M36 66 H52 L55 86 H33 Z', RED, pen('M40 70 L39 88 M44 70 V88 M48 70 L49 88', '#8e2f22', 2)),
      form('M35 64 H53 V70 H35 Z', GOLD),
    ),
  ],
  /** A ring of lilac jade on a cord. */
  pendant: [
    group(
      'translate(5 4) scale(0.89)',
      cord('M44 18 C36 10 38 2 44 2 C50 2 52 10 44 18', RED, 4),
      filled(
        `${round(44, 44, 28)} ${round(44, 44, 9)}`,
        '#b895e2',
        shade('M62 14 C78 52 48 70 20 58 V80 H80 V14 Z', 0.16),
        shine('M22 44 C22 32 30 24 40 22 L41 28 C33 30 28 36 28 44 Z', 0.6),
      ),
      form(round(44, 44, 9), '#5d4775'),
      pen('M44 24 V30 M44 58 V64 M24 44 H30 M58 44 H64', '#7d5aa8', 3.2),
      cord('M44 72 V78', RED, 4),
      form(round(44, 80, 5), GOLD),
    ),
  ],
  crystal: [
    prism(24, 34, 10, 74),
    prism(64, 28, 10, 74),
    prism(44, 4, 14, 76),
    form(
      'M6 72 C14 62 26 66 32 68 C40 62 52 64 56 68 C66 62 78 64 82 72 L76 82 H12 Z',
      '#8d8fa0',
      'M48 62 H86 V86 H40 Z',
    ),
    glint('M37 24 V40', 4),
  ],
  /** The five elements around their essence. */
  essence: [
    pen('M44 12 A32 32 0 1 1 43.900 12', GOLD, 4),
    form(round(44, 44, 17), '#fff1c9', 'M52 28 H64 V64 H30 C50 60 56 46 52 28 Z', round(38, 38, 5, 4)),
    ...['#d3dde3', '#4aa56c', '#4a8fd0', '#d9523f', '#eab63e'].map((color, i) => {
      // Five discs share a full turn, so each step is 72 degrees. Since y grows downwards in SVG,
      // subtracting a quarter turn puts the first disc at the top and the rest follow clockwise,
      // in the order of the colours above. The number 5 here has to match the length of that
      // colour list, or the discs would be spaced unevenly.
      const angle = (i * 2 * Math.PI) / 5 - Math.PI / 2;
      // The discs sit 32 from the centre (44, 44), the same radius as the golden ring drawn first,
      // so the ring appears to run through them. Rounding keeps the coordinates whole: the first
      // disc lands on (44, 12), the second on (74.4, 34.1), which becomes (74, 34), and the third
      // on (62.8, 69.9), which becomes (63, 70). With a disc radius of 10, the topmost one reaches
      // up to y 2 and stays inside the picture; a larger ring or larger discs would soon be cut
      // off.
      return form(round(Math.round(44 + 32 * Math.cos(angle)), Math.round(44 + 32 * Math.sin(angle)), 10), color);
    }),
  ],
  pearl_violet: pearl('#b184dc', '#6d4799'),
  pearl_blue: pearl('#7cb6e8', '#39699c'),
  powder_red: powder('#d9523f'),
  powder_violet: powder('#9b84d4'),
  chest_wood: chest('#b9824c', '#9aa3a8'),
  chest_silver: chest('#7fa6bf', '#eef3f4'),
  chest_gold: chest('#d9604b', GOLD),
  chest_jade: chest('#4f9f8d', GOLD),
};
