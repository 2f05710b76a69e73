import { round, shade, shine } from '../../rigs/ink';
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
  WOOD,
} from '../forms';

/** A book bound with thread, its title on a slip of paper. */
const book = (cover: string, title: string): Drawing => [
  group(
    'rotate(-7 44 44)',
    form('M22 16 H74 V80 H22 Z', '#f6ead0', 'M70 10 H80 V84 H20 V76 H70 Z'),
    pen('M71 20 V78 M24 77 H70', '#b9a67e', 1.6),
    filled('M14 10 H66 Q69 10 69 13 V70 Q69 73 66 73 H14 Z', cover, shade('M14 60 H72 V76 H14 Z M14 8 H24 V76 H14 Z')),
    pen('M24 10 V73 M14 20 H24 M14 34 H24 M14 48 H24 M14 62 H24', PAPER, 2, 0.9),
    filled('M42 17 H60 V56 H42 Z', PAPER),
    brushed(title[0], 51, 34, 17, { fill: INK }),
    brushed(title[1], 51, 52, 17, { fill: INK }),
  ),
];

/** Food, books, bags and gifts. */
export const goods: Record<string, Drawing> = {
  pill: [
    filled(
      'M37 22 C28 28 29 38 35 42 C18 46 12 56 14 66 C17 80 31 84 44 84 C57 84 71 80 74 66 C76 56 70 46 53 42 C59 38 60 28 51 22 Z',
      '#e2924c',
      shade('M54 14 H90 V90 H40 C64 80 66 58 48 44 C56 36 54 28 48 20 Z'),
      shine(
        'M22 62 C22 54 28 50 34 50 L35 55 C30 56 27 60 27 66 Z M35 30 C35 27 37 26 39 26 L40 29 C38 30 38 32 38 34 Z',
        0.6,
      ),
    ),
    form('M38 8 H50 V22 H38 Z', '#6b8f4c', 'M44 4 H54 V24 H44 Z'),
    cord('M33 42 Q44 47 55 42', RED, 5),
    cord('M54 43 C64 46 60 56 68 60 M54 43 C60 50 54 56 58 64', RED, 2.6),
  ],
  elixir: [
    pen('M44 4 V12 M14 14 L20 20 M74 14 L68 20 M4 42 H11 M77 42 H84', GOLD, 4),
    form(
      round(44, 45, 26),
      '#f0bd55',
      'M70 20 C76 60 50 74 22 66 C28 82 60 84 72 64 C80 50 76 30 70 20 Z',
      round(34, 33, 6, 5),
    ),
    pen('M28 50 C28 38 46 36 46 48 C46 56 36 55 37 49 M46 50 C54 44 62 50 60 58', GOLD_DARK, 3.4),
    form('M14 70 Q44 82 74 70 L66 82 Q44 88 22 82 Z', JADE, 'M44 70 H76 V90 H44 Z'),
  ],
  scroll: [
    filled('M20 18 H68 V70 H20 Z', PAPER, shade('M20 16 H68 V25 H20 Z', 0.12), shade('M58 16 H70 V72 H58 Z', 0.07)),
    pen('M56 32 V56 M47 32 V60 M38 32 V50', '#5b5347', 3.4),
    filled('M25 48 H35 V60 H25 Z', RED),
    ...[17, 71].map(
      (y) =>
        form(`M6 ${y - 4} H82 V${y + 4} H6 Z`, GOLD) +
        form(
          `M14 ${y - 7} H74 V${y + 7} H14 Z`,
          '#4f9080',
          `M14 ${y} H74 V${y + 8} H14 Z`,
          `M18 ${y - 5} H70 V${y - 3} H18 Z`,
        ),
    ),
  ],
  book: book('#4f86a5', '心法'),
  manual: book('#b9513c', '武经'),
  key: [
    group(
      'translate(44 44) rotate(42) scale(0.86) translate(-46 -40)',
      form('M40 34 H48 V92 H40 Z', GOLD, 'M44 30 H50 V94 H44 Z'),
      form('M48 70 H60 V76 H55 V80 H60 V88 H48 Z', GOLD, 'M48 80 H62 V90 H48 Z'),
      form(
        'M44 -12 C52 -12 54 -6 60 -4 C70 0 70 12 64 16 C66 26 58 32 50 30 L44 36 L38 30 C30 32 22 26 24 16 C18 12 18 0 28 -4 C34 -6 36 -12 44 -12 Z',
        GOLD,
        'M44 -14 H74 V40 H44 C58 30 60 4 44 -14 Z',
      ),
      form(round(44, 11, 8.5), JADE, '', round(41, 8, 2.6)),
    ),
  ],
  herb: [
    cord('M44 84 C44 72 40 62 42 50', '#a9713f', 7),
    cord('M45 70 C54 68 60 60 62 54', '#a9713f', 5),
    form(
      'M42 58 C40 44 52 34 66 36 C80 38 84 50 76 56 C68 62 48 62 42 58 Z',
      '#d9784c',
      'M40 52 C54 60 70 56 84 48 V66 H40 Z',
    ),
    pen('M50 50 C56 44 68 44 73 49', '#f7d9a4', 3.4),
    form(
      'M8 44 C4 26 20 10 42 12 C62 14 70 28 62 38 C52 50 18 54 8 44 Z',
      '#c9553c',
      'M4 38 C26 48 54 42 68 24 V60 H4 Z',
    ),
    pen('M17 37 C18 26 32 20 48 25 M26 40 C30 32 42 30 52 33', '#f7d9a4', 3.6),
  ],
  fish: [
    form('M46 30 C48 18 58 14 66 18 C62 24 62 30 60 36 Z', '#f3c9a8'),
    filled(
      'M6 50 C10 32 34 24 54 36 C64 40 70 34 84 26 C80 38 80 48 86 62 C74 62 66 58 58 56 C40 72 12 68 6 50 Z',
      '#fffaf0',
      `<path d="M24 20 H50 C52 38 44 46 36 44 C28 42 24 34 24 20 Z M56 66 C50 54 58 44 66 46 C74 44 80 34 86 24 L90 64 Z" fill="#e06a48"/>`,
      shade('M0 54 C24 66 48 58 66 50 L90 60 V80 H0 Z', 0.14),
    ),
    circle(19, 45, 3.8, { fill: INK }),
    circle(20, 43.6, 1.3, { fill: '#fff' }),
    pen('M32 38 C36 46 35 54 31 60', INK, 2.2, 0.7),
    form('M38 60 C44 60 50 64 50 74 C42 74 36 70 34 64 Z', '#f3c9a8'),
  ],
  egg: [
    filled(
      'M44 8 C60 8 72 32 72 52 C72 70 60 80 44 80 C28 80 16 70 16 52 C16 32 28 8 44 8 Z',
      '#fdf1d8',
      pen(
        'M10 56 C18 44 30 46 30 54 C30 60 23 60 24 55 M30 56 C38 46 52 46 52 55 C52 61 45 61 46 56 M52 57 C58 50 68 48 78 54',
        '#4f9f8d',
        4.5,
      ),
      circle(36, 28, 4, { fill: GOLD }),
      circle(53, 32, 3, { fill: GOLD }),
      circle(44, 70, 3.4, { fill: GOLD }),
      shade('M60 0 C68 40 60 70 28 78 V90 H90 V0 Z'),
    ),
    glint('M26 40 C27 32 30 26 34 22', 4.5),
  ],
  feather: [
    filled(
      'M16 74 C10 40 34 10 76 6 C78 20 74 26 68 30 C72 32 72 36 64 42 C66 46 62 50 54 54 C54 60 40 68 24 70 Z',
      '#e2674a',
      `<path d="M30 66 C26 40 44 20 74 10 L80 30 C60 30 60 60 30 66 Z" fill="#f0a548"/>`,
      oval(57, 25, 10, 8, { fill: '#4f9f8d', transform: 'rotate(-40 57 25)' }),
      oval(58, 24, 4.5, 3.6, { fill: PAPER, transform: 'rotate(-40 58 24)' }),
    ),
    pen('M10 84 C22 56 40 36 50 30', INK, 3.4),
  ],
  ticket: [
    filled(
      'M6 26 H82 V38 Q75 44 82 50 V64 H6 V50 Q13 44 6 38 Z',
      '#e9a04e',
      shade('M0 54 H90 V70 H0 Z'),
      pen('M12 32 H76 M12 58 H76', '#fbe3b4', 2),
    ),
    pen('M28 32 V58', INK, 2.4, 0.7),
    brushed('演武', 54, 53, 25, { fill: '#6d3a14' }),
    circle(18, 45, 4.6, { fill: RED }),
  ],
  token: [
    cord('M44 12 C36 2 52 2 44 12', RED, 3),
    filled('M28 16 L44 8 L60 16 L64 26 L68 30 V62 L58 78 H30 L20 62 V30 L24 26 Z', GOLD, shade('M46 0 H80 V90 H46 Z')),
    filled(
      'M31 24 L44 17 L57 24 L60 32 V60 L54 70 H34 L28 60 V32 Z',
      '#4b8f7f',
      shine('M28 20 H44 L36 70 H28 Z', 0.14),
    ),
    brushed('令', 44, 57, 33, { fill: '#fff3d2' }),
  ],
  flag: [
    cord('M20 10 V84', WOOD, 4.5),
    form('M20 -2 L27 9 H13 Z', GOLD),
    filled(
      'M22 12 C42 8 54 22 84 18 L70 34 L82 52 C56 58 44 44 22 50 Z',
      RED,
      shade('M20 40 C44 34 58 48 90 42 V66 H20 Z M48 0 C54 20 52 40 46 60 H56 C62 40 62 20 58 0 Z', 0.13),
      pen('M22 15 C42 11 54 25 84 21 M22 47 C44 41 56 55 82 49', '#f6d48a', 3.4),
    ),
    brushed('战', 43, 42, 27, { fill: '#fff3d2' }),
  ],
  drum: [
    form('M20 70 L12 84 M68 70 L76 84', 'none'),
    filled(
      'M10 32 C6 44 6 56 12 66 Q44 88 76 66 C82 56 82 44 78 32 Z',
      RED,
      shade('M54 20 H90 V90 H54 Z'),
      pen('M8 62 Q44 84 80 62', GOLD, 5),
    ),
    form('M10 32 A34 15 0 1 1 78 32 A34 15 0 1 1 10 32 Z', PAPER, 'M10 32 Q44 44 78 32 V50 H10 Z'),
    ...[15, 30, 44, 58, 73].map((x, i) =>
      circle(x, [45, 51, 53, 51, 45][i], 3.2, { fill: GOLD, stroke: INK, strokeWidth: 1.6 }),
    ),
    cord('M56 20 L80 4', WOOD, 3.5),
    form(round(54, 22, 5.5), '#f3d9a0'),
  ],
  lantern: [
    cord('M44 2 V12', GOLD, 2.5),
    cord('M44 70 V84 M37 70 V80 M51 70 V80', GOLD, 2.4),
    filled(
      'M30 18 H58 C80 24 80 58 58 64 H30 C8 58 8 24 30 18 Z',
      '#e2553c',
      shade('M56 10 H90 V70 H50 C66 50 66 32 56 10 Z'),
      pen('M34 16 C24 30 24 52 34 66 M54 16 C64 30 64 52 54 66', '#f6b48a', 2.6, 0.8),
      oval(44, 42, 11, 15, { fill: '#ffd98a', opacity: 0.55 }),
    ),
    form('M28 10 H60 L62 19 H26 Z', GOLD, 'M44 8 H64 V20 H44 Z'),
    form('M26 63 H62 L60 72 H28 Z', GOLD, 'M44 60 H64 V74 H44 Z'),
  ],
  peach: [
    form('M40 70 C24 70 8 76 4 66 C14 58 30 60 42 68 Z', '#6fae62'),
    form('M48 70 C64 70 80 76 84 66 C74 58 58 60 46 68 Z', '#5f9a54'),
    filled(
      'M45 8 C50 18 76 22 76 46 C76 64 62 76 44 76 C26 76 12 64 12 46 C12 24 34 20 45 8 Z',
      '#fbd3b4',
      `<path d="M45 4 C46 20 20 24 18 50 C8 40 10 8 45 4 Z M45 4 C64 16 82 24 76 56 C66 30 46 30 45 4 Z" fill="#ee7d76" opacity="0.75"/>`,
      shade('M70 28 C74 56 56 70 24 70 V80 H84 V28 Z', 0.1),
    ),
    pen('M45 12 C38 28 34 46 42 66', '#d9655c', 3),
    glint('M22 44 C22 37 26 33 30 31', 4.5),
  ],
  cake: [
    form(
      `M78 46 ${Array.from({ length: 12 }, (_, i) => {
        const angle = ((i + 1) * Math.PI) / 6;
        return `A9.5 9.5 0 0 1 ${(44 + 34 * Math.cos(angle)).toFixed(1)} ${(46 + 34 * Math.sin(angle)).toFixed(1)}`;
      }).join(' ')} Z`,
      '#e0a250',
      'M84 20 C84 66 40 84 6 66 V92 H92 V20 Z',
    ),
    circle(44, 45, 26, { fill: '#eebb6c', stroke: '#a4671f', strokeWidth: 3 }),
    brushed('福', 44, 58, 36, { fill: '#a4671f' }),
  ],
  envelope: [
    filled('M6 20 H82 V72 H6 Z', PAPER, shade('M0 62 H90 V76 H0 Z', 0.1)),
    pen('M8 70 L34 46 M80 70 L54 46', INK, 2.4, 0.55),
    filled('M6 20 H82 L50 50 Q44 55 38 50 Z', '#fffaf0', shade('M0 14 H90 V25 H0 Z', 0.08)),
    form(round(44, 50, 10.5), RED, 'M44 36 H60 V64 H44 Z', round(40, 46, 2.6)),
    pen('M39 50 L43 54 L50 46', '#ffe3c4', 3),
  ],
  talisman: [
    group(
      'translate(44 44) rotate(6) scale(0.92) translate(-44 -44)',
      filled(
        'M22 2 H66 V86 H22 Z',
        '#f6cf66',
        shade('M56 0 H70 V90 H56 Z', 0.12),
        pen('M27 7 H61 V81 H27 Z', '#b9432e', 1.8),
      ),
      brushed('敕', 44, 36, 31, { fill: '#b9432e' }),
      pen('M44 42 C32 46 56 50 44 54 C32 58 56 62 44 66 V76 M33 72 L38 68 M55 72 L50 68', '#b9432e', 3.4),
    ),
  ],
  gift: [
    filled('M12 38 H76 V80 H12 Z', '#d9604b', shade('M48 30 H80 V84 H48 Z M12 38 H76 V45 H12 Z')),
    form('M37 38 H51 V80 H37 Z', GOLD, 'M44 36 H54 V84 H44 Z'),
    form('M44 26 C30 28 18 22 22 12 C28 2 42 10 44 26 Z', GOLD, 'M22 18 C32 20 40 22 46 30 H20 Z'),
    form('M44 26 C58 28 70 22 66 12 C60 2 46 10 44 26 Z', GOLD, 'M66 18 C56 20 48 22 42 30 H70 Z'),
    form('M6 25 H82 V41 H6 Z', '#e9765f', 'M50 20 H86 V44 H50 Z'),
    form('M36 25 H52 V41 H36 Z', GOLD, 'M44 20 H54 V44 H44 Z'),
  ],
  food: [
    pen('M30 22 C24 16 34 12 28 4 M46 18 C40 12 50 8 44 0 M62 22 C56 16 66 12 60 4', '#d3c5a6', 4),
    form('M14 42 C14 26 24 22 32 26 C36 18 54 18 58 26 C66 22 76 28 74 42 Z', '#fffaf0', 'M54 14 H80 V46 H54 Z'),
    filled(
      'M6 42 H82 C82 62 68 74 58 76 V82 H30 V76 C20 74 6 62 6 42 Z',
      '#6f9fc0',
      shade('M52 36 H90 V90 H52 Z'),
      pen(
        'M4 52 C12 46 20 46 20 52 M24 56 C32 48 42 48 42 55 M46 56 C54 48 64 48 64 54 M68 52 C74 46 82 48 84 50',
        '#f3f8fb',
        3,
      ),
    ),
  ],
  speed: [
    pen('M2 34 H12 M0 46 H10 M2 58 H12', JADE, 4.5),
    filled(
      'M24 14 H68 C68 34 54 38 51 45 C54 52 68 56 68 76 H24 C24 56 38 52 41 45 C38 38 24 34 24 14 Z',
      '#e6f4f3',
      shade('M54 10 H74 V80 H54 Z', 0.1),
      `<path d="M28 28 H64 C60 36 50 40 46 46 C42 40 32 36 28 28 Z M46 46 V60 L64 70 V78 H28 V70 L46 60" fill="#e9b04c"/>`,
    ),
    form('M18 6 H74 V17 H18 Z', '#c5523f', 'M46 4 H78 V20 H46 Z'),
    form('M18 73 H74 V84 H18 Z', '#c5523f', 'M46 70 H78 V88 H46 Z'),
    glint('M33 22 C34 26 36 29 39 32', 3),
  ],
};
