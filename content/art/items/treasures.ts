import { lighter, round, shade, shine } from '../../rigs/ink';
import { circle, type Drawing, filled, form, GOLD, GOLD_DARK, glint, INK, PAPER, pen } from '../forms';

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

/** Gems, money and chests. */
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
  chest_wood: chest('#b9824c', '#9aa3a8'),
  chest_silver: chest('#7fa6bf', '#eef3f4'),
  chest_gold: chest('#d9604b', GOLD),
  chest_jade: chest('#4f9f8d', GOLD),
};
