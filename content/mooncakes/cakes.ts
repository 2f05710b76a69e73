/*
 * Draws everything that is made in two festivals: mooncakes for autumn and bowls of rice balls for
 * winter, with their fillings, covered riddles, failed results, credits and small signs.
 * Descriptions of cakes and bowls go through cake() and bowl(), which return lists of SVG parts,
 * and the export wraps these into named pictures. Shape 4 is the large piece of each festival; it
 * has a special look and no covered picture. The shape numbers and filling ids become parts of the
 * picture names, so they cannot be changed freely.
 */
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture } from '../art/draw';
import { form, GOLD, GOLD_DARK, INK, JADE, PAPER, pen, RED, WOOD } from '../art/forms';
import { darker, lighter, round, shade, shine, solid } from '../rigs/ink';

/**
 * The size shared by all cakes, bowls, riddles and failures, so that one can take the place of
 * another without moving.
 */
export const [WIDE, HIGH] = [160, 140];
/**
 * The middle of a cake's upper face. It lies 8 units above the middle of the picture, which leaves
 * room below for the thickness and the shadow.
 */
const [X, Y] = [80, 62];
/** The thickness of a mooncake. */
const THICK = 20;

/** A wavy edge. */
function wavy(waves: number, radius: number, depth: number, flat = 0.84): string {
  // Eight points for each wave are joined by straight lines, so 18 waves make 144 points.
  const points = waves * 8;
  // Starts at the top and goes once around. The distance swings between radius and radius + depth,
  // with round crests and sharp notches. Math.abs makes the ends meet for odd numbers of waves
  // too, but the number must be whole. For wavy(5, 48, 16) the first point is 48 + 16 × 0.707 =
  // 59.3 away, and after flattening by 0.84 it lies at 80.0 12.2.
  return `M${Array.from({ length: points }, (_, i) => {
    const angle = (i / points) * Math.PI * 2 - Math.PI / 2;
    const far = radius + depth * Math.abs(Math.cos((angle * waves) / 2));
    return `${(X + Math.cos(angle) * far).toFixed(1)} ${(Y + Math.sin(angle) * far * flat).toFixed(1)}`;
  }).join(' L')} Z`;
}

/**
 * A square with cut corners and sides that bend inwards. Its radius must be above 14.3, or the
 * corners of 12 units would cross on the flattened sides.
 */
const square = (r: number): string => {
  // The height is flattened by 0.84, like the default in wavy(), so both kinds of cake are seen
  // from the same angle.
  const [w, h] = [r, r * 0.84];
  // Runs clockwise from the upper left corner. With r = 56 it starts at 36 14.96. The control
  // points lie 7 units inside the sides, which pulls the middle of each side in by half of that,
  // 3.5.
  return `M${X - w + 12} ${Y - h} Q${X} ${Y - h + 7} ${X + w - 12} ${Y - h} Q${X + w} ${Y - h} ${X + w} ${Y - h + 12} Q${X + w - 7} ${Y} ${X + w} ${Y + h - 12} Q${X + w} ${Y + h} ${X + w - 12} ${Y + h} Q${X} ${Y + h - 7} ${X - w + 12} ${Y + h} Q${X - w} ${Y + h} ${X - w} ${Y + h - 12} Q${X - w + 7} ${Y} ${X - w} ${Y - h + 12} Q${X - w} ${Y - h} ${X - w + 12} ${Y - h} Z`;
};

/**
 * What distinguishes one small mooncake from another; shadows, thickness and light are added by
 * cake().
 */
interface Cake {
  /**
   * Path of the outline, used twice: for the upper face and, moved down, for the side.
   */
  edge: string;
  /**
   * Path of the pattern's frame on the upper face. It has to fit inside the edge, with space for
   * the sign in it.
   */
  inner: string;
  /**
   * One character, since it is set at a fixed size in the middle.
   */
  sign: string;
  /**
   * The basic colour, from which the side, the lines and the letters are derived by darkening and
   * lightening.
   */
  crust: string;
}

/** By shape number. */
const cakes: Record<number, Cake> = {
  1: { edge: wavy(18, 54, 7), inner: round(X, Y, 42, 35), sign: '月', crust: '#e0a04a' },
  2: { edge: wavy(5, 48, 16), inner: round(X, Y, 33, 28), sign: '梅', crust: '#eab06a' },
  3: { edge: square(56), inner: square(43), sign: '福', crust: '#d99442' },
  5: { edge: wavy(8, 50, 13), inner: round(X, Y, 37, 31), sign: '莲', crust: '#bccb7c' },
  6: { edge: wavy(12, 53, 8), inner: wavy(6, 36, 6), sign: '秋', crust: '#d88a5c' },
};

/** A baked mooncake with a pattern. */
function cake({ edge, inner, sign, crust }: Cake): string[] {
  // Laid over the crust at little more than half strength, so the field inside the frame looks
  // only slightly paler.
  const light = lighter(crust, 0.35);
  // Painted from back to front. The darker outline, moved down by THICK, forms the side. The short
  // strokes on it come before the upper face, which hides their upper ends. The sign is painted
  // twice, first pale and 1.5 and 2.5 units aside, then dark, so that it looks pressed into the
  // crust.
  return [
    oval(X, Y + 62, 62, 12, { fill: '#2a1c3a', opacity: 0.2 }),
    group(`translate(0 ${THICK})`, solid(edge, darker(crust, 0.3), '', 4)),
    ...[-40, -24, -8, 8, 24, 40].map((x) => pen(`M${X + x} ${Y + 42} v16`, darker(crust, 0.45), 2.4, 0.5)),
    solid(
      edge,
      crust,
      shade(`M${X + 6} 0 H${WIDE} V${HIGH} H${X - 30} Q${X + 44} ${Y + 20} ${X + 6} 0 Z`, 0.12) +
        shine(
          `M${X - 50} ${Y + 6} Q${X - 48} ${Y - 40} ${X - 4} ${Y - 46} Q${X - 38} ${Y - 32} ${X - 42} ${Y + 6} Z`,
          0.6,
        ),
      4,
    ),
    path(inner, { fill: light, opacity: 0.55 }),
    path(inner, { fill: 'none', stroke: darker(crust, 0.35), strokeWidth: 3.4, opacity: 0.75 }),
    brushed(sign, X + 1.5, Y + 16.5, 46, { fill: '#fff2cf' }),
    brushed(sign, X, Y + 14, 46, { fill: darker(crust, 0.5) }),
  ];
}

/** The large mooncake of a day: a rabbit below the moon, with a ribbon. */
function largeCake(): string[] {
  const crust = '#e2a244';
  // Drawn around 82 64 at full size. The group below shrinks it to 0.72 and moves that point to 80
  // 62, the middle of the pale moon.
  const rabbit = [
    pen('M66 62 Q56 36 64 30 Q72 34 72 58 M80 60 Q80 32 90 32 Q94 40 84 62', darker(crust, 0.5), 4),
    pen('M62 74 Q60 58 76 58 Q92 58 92 72 Q106 78 102 90 Q80 98 62 88 Q56 82 62 74 M72 70 h1', darker(crust, 0.5), 4),
  ].join('');
  // The transforms work from right to left: the cake's middle goes to 0 0, is stretched there and
  // is then put in its new place. The side lands at 76 and the upper face at 58, which makes the
  // cake 18 units thick. The widest radius, 54 + 6 = 60, grows to 69.6, so the cake still fits
  // into the 160 units. The ribbon comes last and lies across its front.
  return [
    oval(X, Y + 62, 72, 13, { fill: '#2a1c3a', opacity: 0.22 }),
    group('translate(80 76) scale(1.16 1.04) translate(-80 -62)', solid(wavy(24, 54, 6), darker(crust, 0.3), '', 3.6)),
    group(
      'translate(80 58) scale(1.16 1.04) translate(-80 -62)',
      solid(
        wavy(24, 54, 6),
        crust,
        shade(`M${X + 6} 0 H${WIDE} V${HIGH} H${X - 30} Q${X + 44} ${Y + 20} ${X + 6} 0 Z`, 0.12) +
          shine(
            `M${X - 50} ${Y + 6} Q${X - 48} ${Y - 40} ${X - 4} ${Y - 46} Q${X - 38} ${Y - 32} ${X - 42} ${Y + 6} Z`,
            0.6,
          ),
        3.6,
      ),
      path(round(X, Y, 44, 37), { fill: '#fff0bd', stroke: darker(crust, 0.3), strokeWidth: 3 }),
      group('translate(80 62) scale(0.72) translate(-82 -64)', rabbit),
    ),
    form('M12 80 Q80 120 148 80 L146 94 Q80 134 14 94 Z', RED, 'M80 82 H160 V136 H80 Z'),
    form('M80 100 Q56 86 58 106 Q60 120 80 108 Q100 120 102 106 Q104 86 80 100 Z', '#e0705a'),
    circle(80, 105, 6, { fill: GOLD, stroke: INK, strokeWidth: 2.6 }),
  ];
}

/**
 * What distinguishes one bowl from another; bowl() adds the soup, the light and the front wall.
 */
interface Bowl {
  /**
   * Colour of the bowl, which also gives the foot, the rim and the letters their shades.
   */
  color: string;
  /**
   * One colour for each ball. The number of balls chooses the arrangement and must not exceed
   * five.
   */
  balls: readonly string[];
  /**
   * One character for the round label on the front.
   */
  sign: string;
}
/**
 * The order of writing has no effect on the pictures, because Object.entries returns whole-number
 * keys in ascending order. Number 4 has five balls where the others have three.
 */
const bowls: Record<number, Bowl> = {
  1: { color: '#6fa9c4', balls: ['#fffdf6', '#fffdf6', '#fffdf6'], sign: '雪' },
  2: { color: '#d9836f', balls: ['#fffdf6', '#f7c5cc', '#fffdf6'], sign: '梅' },
  3: { color: '#5fae98', balls: ['#fffdf6', '#d7ecc4', '#fffdf6'], sign: '竹' },
  5: { color: '#a98cc4', balls: ['#f7c5cc', '#fffdf6', '#e3d6f4'], sign: '春' },
  6: { color: '#dba544', balls: ['#ffe6a8', '#fffdf6', '#f9cfa4'], sign: '灯' },
  4: { color: RED, balls: ['#fffdf6', '#f7c5cc', '#fffdf6', '#ffe6a8', '#d7ecc4'], sign: '圆' },
};

/** Rice balls in sweet soup. */
function bowl({ color, balls, sign }: Bowl): string[] {
  // Up to three balls use the second arrangement, more use the first, which has five places. In
  // both, the balls nearest to the viewer come last and overlap those behind them. A sixth ball
  // would find no place, and reading its position would fail.
  const places: [number, number][] =
    balls.length > 3
      ? [
          [48, 44],
          [112, 44],
          [80, 36],
          [62, 58],
          [98, 58],
        ]
      : [
          [54, 46],
          [106, 46],
          [80, 56],
        ];
  // The order puts the balls into the bowl: first the body, the rim and the soup, then the balls,
  // then a front wall that covers their lower parts. The wall is slightly transparent, so they
  // still shimmer through. The label goes on top of it.
  return [
    oval(X, 128, 46, 9, { fill: '#2a1c3a', opacity: 0.2 }),
    form('M52 108 H108 L102 128 H58 Z', darker(color, 0.2)),
    form(
      'M12 52 H148 C148 96 118 116 80 116 C42 116 12 96 12 52 Z',
      color,
      'M96 50 H152 V120 H60 C104 108 116 84 96 50 Z',
      'M24 62 C28 88 42 102 56 106 C44 92 38 78 38 62 Z',
    ),
    solid(round(X, 52, 68, 19), lighter(color, 0.55), '', 4),
    oval(X, 54, 59, 14, { fill: '#f3dfae' }),
    ...balls.map((ball, i) => {
      // The place belongs to the position in the list, so the order of the colours decides where
      // each one appears.
      const [x, y] = places[i];
      // Shade and light are placed relative to the ball, always with the bright spot at the upper
      // left, so all balls seem lit from the same side.
      return solid(
        round(x, y, 20, 18),
        ball,
        shade(`M${x + 4} ${y - 20} h24 v44 h-44 Q${x + 18} ${y + 8} ${x + 4} ${y - 20} Z`, 0.1) +
          shine(round(x - 7, y - 7, 5, 4), 0.9),
        3.4,
      );
    }),
    path('M18 60 Q80 88 142 60 Q136 96 80 98 Q26 96 18 60 Z', { fill: color, opacity: 0.88 }),
    pen('M14 58 Q80 84 146 58', '#fffaf0', 3, 0.7),
    circle(X, 92, 17, { fill: '#fffaf0', opacity: 0.92 }),
    brushed(sign, X, 101, 25, { fill: darker(color, 0.35) }),
  ];
}

/** Hides an unknown precious piece: a closed box in autumn, a covered bowl in winter. */
const riddles: Record<1 | 2, string[]> = {
  1: [
    oval(X, 124, 60, 11, { fill: '#2a1c3a', opacity: 0.2 }),
    form('M22 58 H138 V112 Q80 128 22 112 Z', '#a8503c', 'M86 56 H142 V124 H86 Z'),
    form(
      'M14 44 Q80 22 146 44 V66 Q80 50 14 66 Z',
      '#c8674e',
      'M86 28 H150 V70 H86 Z',
      'M22 46 Q50 36 74 34 V42 Q46 44 22 54 Z',
    ),
    form('M70 32 H90 V122 H70 Z', GOLD),
    form('M80 32 Q54 8 50 26 Q50 40 80 32 Q110 40 110 26 Q106 8 80 32 Z', GOLD, 'M80 32 Q110 40 110 26 Z'),
    circle(80, 84, 20, { fill: PAPER, stroke: INK, strokeWidth: 3 }),
    brushed('？', 80, 97, 34, { fill: '#a8503c' }),
  ],
  2: [
    oval(X, 128, 46, 9, { fill: '#2a1c3a', opacity: 0.2 }),
    form('M52 108 H108 L102 128 H58 Z', '#6c7fae'),
    form(
      'M12 66 H148 C146 100 118 116 80 116 C42 116 14 100 12 66 Z',
      '#8498c8',
      'M96 64 H152 V120 H60 C104 108 116 90 96 64 Z',
    ),
    form(
      'M10 66 C14 30 46 20 80 20 C114 20 146 30 150 66 Q80 82 10 66 Z',
      '#a4b6dc',
      'M92 18 H152 V76 H92 Z',
      'M28 56 C34 38 52 30 70 29 C50 38 44 46 42 60 Z',
    ),
    form('M68 20 Q66 6 80 6 Q94 6 92 20 Z', GOLD),
    circle(80, 50, 17, { fill: PAPER, stroke: INK, strokeWidth: 3 }),
    brushed('？', 80, 61, 29, { fill: '#4f639c' }),
  ],
};

/** The results of a wrong guess. */
const failures: Record<1 | 2, string[]> = {
  1: [
    oval(X, 122, 60, 11, { fill: '#2a1c3a', opacity: 0.2 }),
    group(
      'rotate(-9 60 80)',
      solid(
        'M20 66 Q24 34 66 32 L58 52 L72 66 L56 84 L66 106 Q24 104 20 66 Z',
        '#8f7358',
        shade('M40 30 H80 V110 H50 Z', 0.15),
        4,
      ),
    ),
    group(
      'rotate(10 104 80)',
      solid(
        'M82 38 Q136 34 140 72 Q138 108 84 108 L74 88 L90 68 L74 56 Z',
        '#7d634b',
        shade('M110 30 H146 V112 H100 Z', 0.15),
        4,
      ),
    ),
    ...[
      [70, 112],
      [92, 118],
      [48, 114],
    ].map(([x, y]) => circle(x, y, 5, { fill: '#8f7358', stroke: INK, strokeWidth: 2.4 })),
    pen('M58 26 q-8 -8 0 -14 q8 -6 0 -12 M100 24 q-8 -8 0 -14 q8 -6 0 -10', '#9a93a0', 4, 0.7),
  ],
  2: [
    ...bowl({ color: '#8b93a0', balls: ['#cfc9bd', '#bdb6a8', '#cfc9bd'], sign: '散' }),
    pen('M58 24 q-8 -8 0 -14 q8 -6 0 -10 M100 24 q-8 -8 0 -14 q8 -6 0 -8', '#9a93a0', 4, 0.7),
  ],
};

/**
 * An open wooden bowl for an icon of 88 × 88. The color is that of the heap in it, and top holds
 * the pieces lying on the heap. The rim is drawn last and covers the line where heap and wood
 * meet.
 */
const wooden = (color: string, top: string): string[] => [
  form(
    'M8 44 H80 C78 68 62 80 44 80 C26 80 10 68 8 44 Z',
    WOOD,
    'M50 42 H84 V82 H30 C54 74 60 58 50 42 Z',
    'M16 50 Q20 66 32 72 Q24 62 24 50 Z',
  ),
  form('M10 44 C14 18 32 14 44 14 C58 14 74 20 78 44 Q44 54 10 44 Z', color, 'M50 12 H82 V50 H50 Z'),
  top,
  pen('M9 45 Q44 56 79 45', '#6d4424', 4),
];
/**
 * Returns one string and not a list, so that it can be joined with + to other shapes for the top
 * of a bowl.
 */
const dots = (color: string, r: number, places: [number, number][]): string =>
  places.map(([x, y]) => circle(x, y, r, { fill: color, stroke: INK, strokeWidth: 2.2 })).join('');
/**
 * A closed jar for ingredients that would not show as a heap. The lid gets the third colour, and
 * the letter on the label is a darker shade of the clay.
 */
const jar = (clay: string, label: string, inside: string): string[] => [
  form(
    'M24 26 H64 C80 40 80 70 64 80 H24 C8 70 8 40 24 26 Z',
    clay,
    'M50 24 H80 V82 H44 C64 70 64 40 50 24 Z',
    'M18 48 Q18 36 28 32 L30 38 Q24 42 24 54 Z',
  ),
  form('M22 12 H66 L68 28 H20 Z', inside, 'M48 10 H70 V30 H48 Z'),
  circle(44, 56, 14, { fill: PAPER, stroke: INK, strokeWidth: 2.4 }),
  brushed(label, 44, 64, 23, { fill: darker(clay, 0.4) }),
];

/**
 * The keys are the ids of the ingredients, and they also decide the festival: ids below 420 get
 * the prefix qxby, the others ttyy. Thus 405 becomes qxby_bm_xl405 and 427 becomes ttyy_bm_xl427.
 * A new ingredient needs an id on the right side of that border.
 */
const fillings: Record<number, string[]> = {
  401: wooden(
    '#e9e2a8',
    pen('M28 34 Q36 22 48 30 Q58 36 64 30', '#b8b062', 4) + form('M38 20 Q44 8 52 20 Q46 26 38 20 Z', '#8fce86'),
  ),
  402: wooden(
    '#a2503f',
    pen('M24 36 Q36 26 46 34 Q56 42 66 34', '#6f2e24', 4) +
      dots('#c46a55', 5, [
        [36, 22],
        [50, 20],
        [44, 29],
      ]),
  ),
  403: wooden(
    '#f6dfae',
    dots('#f29a2e', 10, [
      [30, 32],
      [56, 31],
      [43, 22],
    ]) + shine('M38 18 q4 -4 8 -3 q-4 3 -5 6 Z', 0.9),
  ),
  404: wooden(
    '#c99a62',
    dots('#f2dcae', 5.5, [
      [26, 36],
      [42, 38],
      [58, 36],
    ]) +
      dots('#8a5a33', 5.5, [
        [34, 26],
        [52, 25],
      ]) +
      dots('#9ec27c', 4.5, [
        [44, 18],
        [64, 30],
      ]),
  ),
  405: jar('#d9a441', '桂', RED),
  427: wooden(
    '#4a4550',
    dots('#7b7484', 3.6, [
      [26, 36],
      [36, 30],
      [48, 34],
      [60, 32],
      [42, 22],
      [54, 24],
    ]),
  ),
  428: wooden(
    '#e2b67c',
    form(
      'M24 34 Q24 24 34 26 Q42 28 48 22 Q60 18 60 28 Q58 38 46 36 Q34 44 24 34 Z',
      '#f0d2a0',
      'M44 20 H62 V44 H44 Z',
    ) + pen('M30 32 h2 M40 32 h2 M50 28 h2', GOLD_DARK, 3),
  ),
  429: wooden(
    '#e7a3ad',
    form('M32 34 Q26 18 44 16 Q62 18 56 34 Q44 42 32 34 Z', '#d8576c', 'M46 14 H62 V42 H46 Z') +
      pen('M38 30 Q36 22 45 23 Q52 25 48 31 Q44 34 42 29', '#8f2f42', 2.8),
  ),
  430: wooden(
    '#d9664a',
    dots('#c93a2c', 9, [
      [30, 32],
      [57, 31],
      [44, 21],
    ]) + pen('M44 12 q4 -8 10 -6', JADE, 3.4),
  ),
  431: jar('#b9756a', '酿', JADE),
};

/**
 * Keyed like riddles and failures, with 1 for autumn and 2 for winter: a moon for the first and a
 * lantern for the second. The key ends the picture's name, as in item_festival_1.
 */
const credits: Record<1 | 2, string[]> = {
  1: [
    circle(44, 44, 36, { fill: '#ffe9a8', stroke: INK, strokeWidth: 3 }),
    circle(44, 44, 28, { fill: '#fff8dc' }),
    pen(
      'M30 56 Q26 44 38 44 Q48 44 48 52 Q58 54 56 62 Q42 68 32 62 M34 44 Q28 30 34 26 M40 43 Q40 28 47 27',
      '#d3a54b',
      4,
    ),
  ],
  2: [
    pen('M44 2 V14 M44 74 V86', GOLD_DARK, 4),
    form(
      'M44 14 C72 14 82 30 82 44 C82 58 72 74 44 74 C16 74 6 58 6 44 C6 30 16 14 44 14 Z',
      RED,
      'M50 12 H86 V76 H50 Z',
      'M16 40 Q18 26 32 22 Q24 30 24 42 Z',
    ),
    pen('M30 17 Q18 44 30 71 M58 17 Q70 44 58 71 M44 15 V73', GOLD, 3),
    form('M28 8 H60 V17 H28 Z M28 71 H60 V80 H28 Z', GOLD),
  ],
};

/**
 * Three plates that differ only in the colour of the edge and the studs. Their names count from 1,
 * so the first is qxby_bm_ybdi01.
 */
const plates = ['#8a6a4a', '#b8743c', '#b0483a'].map((color, i) => {
  // Created anew for each plate, so every picture carries its own definition and can be shown
  // alone.
  const paper = fade('#fffaf0', '#f2e2bd');
  // The radius of 17 is half of the height of 34, which makes the ends fully round. The shadow is
  // the same shape 2 units lower. The studs sit 12 units from each end, at 12 and 144 - 12 = 132.
  return picture(`qxby_bm_ybdi0${i + 1}`, 144, 40, [
    paper.def,
    box(2, 4, 140, 34, 17, { fill: '#2a1c3a', opacity: 0.2 }),
    box(2, 2, 140, 34, 17, { fill: paper.paint, stroke: color, strokeWidth: 3 }),
    circle(12, 19, 4, { fill: color }),
    circle(132, 19, 4, { fill: color }),
  ]);
});

/**
 * Small signs of 36 × 36. Inside cake() and bowl() the name sign means the character of the piece
 * and hides this function.
 */
const sign = (name: string, svg: string): Picture => picture(name, 36, 36, svg);
/**
 * Used by the last picture alone, which therefore also carries its definition.
 */
const moonlight = glow('#fffaf0', '#ffe7a0');

/**
 * Fixes the common size, so that a riddle or a failure always matches the product it stands for.
 */
const drawn = (name: string, svg: string[]): Picture => picture(name, WIDE, HIGH, svg);

/** The products of the festival and their ingredients. */
export const cakeArt: Picture[] = [
  ...Object.entries(cakes).flatMap(([shape, one]) => [
    drawn(`qxby_bm_yb0${shape}`, cake(one)),
    drawn(`qxby_bm_yb0${shape}_2`, riddles[1]),
  ]),
  drawn('qxby_bm_yb04', largeCake()),
  ...Object.entries(bowls).map(([shape, one]) => drawn(`ttyy_bm_yx0${shape}`, bowl(one))),
  ...[1, 2, 3, 5, 6].map((shape) => drawn(`ttyy_bm_yx0${shape}_2`, riddles[2])),
  drawn('festival_failed_1', failures[1]),
  drawn('festival_failed_2', failures[2]),
  ...Object.entries(fillings).map(([id, svg]) =>
    picture(`${Number(id) < 420 ? 'qxby' : 'ttyy'}_bm_xl${id}`, 88, 88, svg),
  ),
  ...Object.entries(credits).map(([skin, svg]) => picture(`item_festival_${skin}`, 88, 88, svg)),
  ...plates,
  sign('qxby_bm_denyu', pen('M8 13 H28 M8 23 H28', '#8a5a33', 5)),
  sign('qxby_bm_dayu', pen('M10 8 L26 18 L10 28', '#c5523f', 5)),
  picture('festival_light', 200, 200, [moonlight.def, circle(100, 100, 100, { fill: moonlight.paint })]),
];
