/*
 * Draws equipment and weapons as lists of markup pieces, one list per kind, with the shared shapes
 * and colours taken from `forms`. Pieces are listed from back to front, so beads and clasps
 * usually come after the parts they sit on. Long weapons are drawn upright and then placed by a
 * group, whose transform applies from right to left. For the sword, (44, 43) moves to the origin,
 * is scaled by 0.86, turned 45 degrees and set down at (44, 45), so its tip at (44, -13) lands
 * near (78, 11).
 */
import { round, shade } from '../../rigs/ink';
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
  STEEL,
  WOOD,
} from '../forms';

/**
 * A round stud with a small highlight up and to the left. Both offsets and the highlight's radius
 * are shares of `r`, so it keeps its look at any size and stays inside the circle: its far edge is
 * about 0.81 of `r` from the centre. `bead(44, 50, 6, RED)` puts a highlight of radius 2.1 at
 * (42.2, 47.9). The empty third argument leaves that part of `form` unused. In a turned group the
 * highlight turns too; on the sword, at 45 degrees, it ends up almost straight above the centre.
 */
const bead = (x: number, y: number, r: number, color: string): string =>
  form(round(x, y, r), color, '', round(x - r * 0.3, y - r * 0.35, r * 0.35));

/** Equipment and weapons. */
export const gear: Record<string, Drawing> = {
  sword: [
    group(
      'translate(44 45) rotate(45) scale(0.86) translate(-44 -43)',
      cord('M44 88 C38 94 50 98 44 104', RED, 3),
      form('M37.500 2 L44 -13 L50.500 2 V54 H37.500 Z', STEEL, 'M44 -14 H54 V56 H44 Z', 'M39 4 H42 V52 H39 Z'),
      form('M40 60 H48 V82 H40 Z', '#2f6d61', 'M44 60 H50 V82 H44 Z'),
      pen('M40 66 L48 70 M40 73 L48 77', GOLD, 2.2),
      form('M26 54 C34 46 54 46 62 54 L58 63 C50 58 38 58 30 63 Z', GOLD, 'M26 58 H64 V66 H26 Z'),
      bead(44, 55, 3.6, JADE),
      bead(44, 85, 5.4, GOLD),
    ),
  ],
  bow: [
    group(
      'translate(46 42) rotate(45) scale(0.76) translate(-42 -42)',
      pen('M27 -8 V96', '#f6ecd6', 2.6),
      cord('M20 -4 Q26 -12 31 -4 C36 8 60 18 60 44 C60 70 36 80 31 92 Q26 100 20 92', WOOD, 6),
      cord('M58 34 Q61 44 58 54', RED, 8),
      cord('M4 44 H74', '#8a5a33', 2),
      form('M70 36 L88 44 L70 52 L75 44 Z', STEEL, 'M70 44 H90 V54 H70 Z'),
      form('M12 44 L4 36 H-8 L0 44 L-8 52 H4 Z', PAPER, 'M-8 44 H12 V54 H-8 Z'),
    ),
  ],
  staff: [
    group(
      'translate(44 44) rotate(40) scale(0.8) translate(-44 -42)',
      form('M40 28 H48 V100 H40 Z', WOOD, 'M44 28 H50 V100 H44 Z'),
      pen('M40 88 H48 M40 82 H48', GOLD, 4),
      cord('M31 18 C18 2 32 -14 44 -14 C56 -14 70 2 57 18', GOLD, 5),
      form('M34 24 C36 32 52 32 54 24 L50 36 H38 Z', GOLD, 'M44 22 H56 V38 H44 Z'),
      bead(44, 8, 11, JADE),
      cord('M48 36 C58 40 56 48 62 52', RED, 3),
    ),
  ],
  fan: [
    ...[-46, -23, 0, 23, 46].map((turn) => group(`rotate(${turn} 44 76)`, cord('M44 76 V44', '#8a5a33', 3))),
    filled(
      'M2 43 C16 14 72 14 86 43 L62 60 C54 50 34 50 26 60 Z',
      PAPER,
      shade('M44 0 H90 V70 H44 Z', 0.07),
      circle(62, 32, 5.5, { fill: RED }),
      group('translate(0 2)', pen('M14 46 L28 32 L36 42 L46 28 L58 46', '#4f9080', 5, 0.85)),
      pen('M23 24 L34 54 M44 19 V50 M65 24 L54 54', INK, 1.4, 0.35),
    ),
    bead(44, 76, 5, GOLD),
    cord('M44 82 V86', RED, 3),
  ],
  helmet: [
    filled('M44 16 C34 2 56 -6 68 6 C60 6 54 10 48 18 Z', RED, shade('M50 4 L70 4 L50 20 Z')),
    form(
      'M17 56 C12 28 28 15 44 15 C60 15 76 28 71 56 Z',
      '#8fa9bd',
      'M50 10 H80 V60 H56 C62 40 58 24 50 14 Z',
      'M24 46 C24 32 30 24 38 21 L40 25 C33 29 29 36 29 46 Z',
    ),
    form('M17 58 L30 56 L32 78 C22 78 16 70 17 58 Z', '#7b95ab'),
    form('M71 58 L58 56 L56 78 C66 78 72 70 71 58 Z', '#6c8499'),
    form('M12 50 Q44 34 76 50 L74 64 Q44 48 14 64 Z', GOLD, 'M50 30 H80 V70 H50 Z'),
    bead(44, 50, 6, RED),
    bead(44, 15, 4.5, GOLD),
  ],
  armour: [
    filled(
      'M26 14 Q44 28 62 14 L70 22 L66 42 L68 76 Q44 86 20 76 L22 42 L18 22 Z',
      '#6fa79a',
      ...[42, 53, 64, 75].map((y) => pen(`M16 ${y} ${'q5 7 10 0 '.repeat(6)}`, '#2f5f55', 2.2, 0.75)),
      shade('M52 0 H80 V90 H56 Z'),
    ),
    form('M26 14 L8 24 C4 34 8 42 14 46 L26 38 Z', GOLD, 'M6 34 H26 V50 H6 Z'),
    form('M62 14 L80 24 C84 34 80 42 74 46 L62 38 Z', GOLD, 'M60 32 H84 V50 H60 Z'),
    form('M20 56 Q44 66 68 56 V65 Q44 75 20 65 Z', RED, 'M50 50 H70 V74 H50 Z'),
    bead(44, 39, 9, GOLD),
    bead(44, 66, 5, JADE),
  ],
  trousers: [
    filled(
      'M24 14 H64 C66 34 74 58 76 76 L52 80 L44 42 L36 80 L12 76 C14 58 22 34 24 14 Z',
      '#5f86a6',
      shade('M54 10 H90 V90 H52 L44 42 C52 34 56 24 54 10 Z M40 44 L44 42 L36 80 H28 Z'),
      pen('M12 70 L37 75 M76 70 L51 75', PAPER, 6),
    ),
    pen('M44 24 V42 M30 30 C28 42 25 52 22 62', INK, 1.8, 0.4),
    form('M22 10 Q44 16 66 10 L67 22 Q44 28 21 22 Z', GOLD, 'M48 8 H70 V30 H48 Z'),
    cord('M42 22 C36 28 38 34 34 40 M46 22 C50 28 48 32 52 37', RED, 3),
    bead(44, 19, 4.5, JADE),
  ],
  robe: [
    filled(
      'M32 12 H56 L84 42 L70 58 L60 46 L66 78 Q44 84 22 78 L28 46 L18 58 L4 42 Z',
      '#8fb0d8',
      shade('M50 0 H90 V90 H56 Z'),
      pen('M4 44 L18 58 M84 44 L70 58 M20 77 Q44 83 68 77', PAPER, 8),
    ),
    filled('M33 12 L44 34 L55 12 Z', '#fffaf0'),
    pen('M32 13 L50 44 M56 13 L43 36', '#3f6290', 5),
    form('M27 46 Q44 52 61 46 L62 56 Q44 62 26 56 Z', GOLD, 'M48 40 H64 V62 H48 Z'),
    cord('M44 58 V70', RED, 3.5),
  ],
  boots: [
    filled(
      'M24 12 Q38 18 54 12 L52 42 C58 50 72 50 80 56 C84 62 80 70 74 70 H24 C20 50 26 34 24 12 Z',
      '#4b6f86',
      shade('M10 50 C40 60 60 58 90 58 V80 H10 Z'),
      pen('M22 18 Q38 24 56 18', PAPER, 9),
    ),
    pen('M36 56 C34 46 46 44 46 52 C46 56 41 56 41 53 M46 54 C52 52 56 58 64 58', GOLD, 3.2),
    form('M20 68 H78 C80 74 76 79 70 79 H24 C20 78 19 72 20 68 Z', '#fffaf0', 'M18 74 H82 V82 H18 Z'),
  ],
  gloves: [
    ...[
      [26, 20],
      [37, 12],
      [48, 11],
      [59, 18],
    ].map(([x, y]) => form(`M${x - 5.5} 44 V${y + 5} Q${x} ${y - 5} ${x + 5.5} ${y + 5} V44 Z`, '#b9855a')),
    form('M20 52 C8 46 4 36 10 32 C16 30 18 40 26 42 Z', '#b9855a'),
    form('M20 36 H65 C66 50 64 58 58 66 H30 C24 60 20 52 20 36 Z', '#c08d61', 'M48 30 H70 V70 H48 Z'),
    form('M28 60 Q44 66 60 60 L66 80 Q44 86 22 80 Z', GOLD, 'M48 54 H70 V88 H48 Z'),
    form('M42 36 L52 46 L42 56 L32 46 Z', RED, '', 'M42 38 L49 45 L42 45 Z'),
  ],
  ring: [
    circle(44, 56, 21, { fill: 'none', stroke: INK, strokeWidth: 14 }),
    circle(44, 56, 21, { fill: 'none', stroke: GOLD, strokeWidth: 8 }),
    pen('M44 77 A21 21 0 0 0 65 56', GOLD_DARK, 3, 0.6),
    pen('M24 50 A21 21 0 0 1 30 40', '#fff6d8', 3.5),
    form('M30 8 H58 L67 21 L44 42 L21 21 Z', '#7fcbe4', 'M44 21 H70 L44 44 Z', 'M30 8 H44 L36 21 H21 Z'),
    pen('M21 21 H67 M36 21 L44 42 L52 21', INK, 1.6, 0.45),
  ],
  necklace: [
    ...Array.from({ length: 11 }, (_, i) => {
      // Spreads 11 beads along an open arc, from 1.12 down to -0.12 times pi. As y grows
      // downwards, a positive sine lies below the centre, so the chain hangs: bead 0 is at the
      // upper left, (15.2, 10.2), bead 5 at the bottom, (44, 54), and bead 10 at the upper right,
      // (72.8, 10.2). The divisor is 10, one less than the number of beads, so that the last one
      // reaches the end of the arc. If the number changes, the divisor must change with it.
      const angle = Math.PI * (1.12 - (i / 10) * 1.24);
      // The arc belongs to an oval around (44, 22), 31 to the side and 32 down. `toFixed(1)` keeps
      // the markup short but returns text, and the leading plus makes it a number again, as `bead`
      // needs for its sums. `i % 5` is 0 for beads 0, 5 and 10, so both ends and the lowest are
      // gold and the rest pale. The jade ring is drawn afterwards and lies over the lowest bead.
      return bead(
        +(44 + 31 * Math.cos(angle)).toFixed(1),
        +(22 + 32 * Math.sin(angle)).toFixed(1),
        5,
        i % 5 ? PAPER : GOLD,
      );
    }),
    circle(44, 66, 10, { fill: 'none', stroke: INK, strokeWidth: 13 }),
    circle(44, 66, 10, { fill: 'none', stroke: JADE, strokeWidth: 7.5 }),
    pen('M35 62 A10 10 0 0 1 42 56', '#e4f6ee', 2.8),
  ],
  belt: [
    filled(
      'M4 32 Q44 50 84 32 L82 56 Q44 74 6 56 Z',
      '#a9503c',
      shade('M4 50 Q44 68 84 50 V80 H4 Z'),
      pen('M4 37 Q44 55 84 37 M4 53 Q44 71 84 53', GOLD, 2.6),
    ),
    ...[14, 74].map((x) => form(`M${x - 6} 42 L${x} 36 L${x + 6} 42 L${x} 56 Z`, JADE)),
    form('M28 36 Q44 28 60 36 V66 Q44 74 28 66 Z', GOLD, 'M46 28 H64 V76 H46 Z'),
    form(round(44, 51, 9), JADE, 'M44 40 H56 V62 H44 Z', round(41, 47, 2.6)),
  ],
  cape: [
    filled(
      'M28 16 Q44 26 60 16 C66 36 72 56 82 74 Q72 74 64 80 Q54 73 44 81 Q34 73 24 80 Q16 74 6 74 C16 56 22 36 28 16 Z',
      RED,
      shade('M54 10 H90 V90 H64 C64 60 60 36 54 18 Z M36 24 C34 46 30 62 24 82 H34 C38 60 40 44 40 24 Z', 0.16),
      pen('M4 71 Q16 70 24 76 Q34 69 44 77 Q54 69 64 76 Q72 70 84 71', GOLD, 3),
    ),
    form(
      'M24 20 C16 16 20 6 28 10 C30 4 40 4 44 9 C48 4 58 4 60 10 C68 6 72 16 64 20 C60 28 50 26 44 25 C38 26 28 28 24 20 Z',
      PAPER,
      'M20 18 H70 V30 H20 Z',
    ),
    bead(44, 26, 5, GOLD),
    glint('M26 40 C24 48 21 56 18 62', 3),
  ],
};
