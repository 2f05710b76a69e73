/*
 * Draws the small pictures of fishing as vector shapes: relics, baits, rods, rafts, item icons and
 * the marks on cells and windows. Drawings are kept in records by id or name, and `named` turns
 * each record into pictures by putting a prefix before the key. Within a drawing later shapes
 * cover earlier ones, so the order of the entries matters. The results leave in two lists,
 * `things` for the items and `marks` for labels, stars, baskets and the order sheet, while `gear`
 * is also exported as bare drawings.
 */
import { type Picture, path, picture, stroke } from '../art/draw';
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
  JADE,
  oval,
  PAPER,
  pen,
  RED,
  WOOD,
} from '../art/forms';
import { darker, INK, lighter, round, solid } from '../rigs/ink';

/** Pictures of the relics by item id. */
const relics: Record<number, Drawing> = {
  5401: [
    form(
      'M26 8 H50 V44 C60 48 78 50 80 62 V74 H24 C22 50 24 30 26 8 Z',
      '#8a6248',
      'M24 62 H80 V74 H24 Z',
      'M31 14 H38 V40 H31 Z',
    ),
    form('M22 6 H54 V17 H22 Z', '#b08a68'),
    pen('M44 46 L54 40 M50 50 L60 46', PAPER, 3.4),
    form('M66 50 C62 42 68 36 72 40 C78 38 80 46 76 52 Z', '#7fc6a0'),
  ],
  5402: [
    form(
      'M36 6 H54 L52 24 C70 32 74 54 62 78 H28 C14 54 18 32 38 24 Z',
      '#cfe9e2',
      'M54 26 C74 36 72 62 62 78 H48 C60 62 64 42 54 26 Z',
      'M30 36 C26 44 26 54 30 62 L34 60 C32 52 32 44 35 38 Z',
    ),
    pen('M26 50 C34 42 40 56 46 48 C52 40 58 54 66 46 M30 64 C38 60 50 68 60 62', '#3a7fa8', 3.6),
    path('M48 6 L55 5 L54 14 Z', { fill: INK }),
  ],
  5403: [
    cord('M44 62 V82', '#a9741f', 8),
    solid(
      round(44, 36, 29),
      '#c08a3e',
      circle(44, 36, 21, { fill: '#d8eef0' }) +
        path('M28 44 C36 22 52 20 62 26 C48 28 40 38 36 52 Z', { fill: '#fff', opacity: 0.8 }),
      3,
    ),
    circle(44, 36, 21, { fill: 'none', stroke: GOLD_DARK, strokeWidth: 2.5 }),
    form('M50 28 C42 28 38 36 42 43 C46 49 54 48 57 44 C48 44 45 36 50 28 Z', '#fff2b0'),
  ],
  5404: [
    cord('M20 12 C28 30 40 40 68 78', RED, 4),
    ...[
      [29, 27],
      [39, 40],
      [50, 53],
      [61, 66],
    ].map(([x, y]) =>
      filled(
        round(x, y, 14, 13),
        '#9aa85a',
        oval(x - 4, y - 5, 6, 3, { fill: '#fff', opacity: 0.5 }),
        path(`M${x - 4} ${y - 4} h8 v8 h-8 Z`, { fill: INK }),
      ),
    ),
  ],
  5405: [
    form(
      'M6 56 C10 44 24 46 30 40 L58 22 C66 14 78 14 82 22 C84 32 76 38 70 40 L44 58 C36 66 12 72 6 56 Z',
      '#5c4038',
      'M8 62 C30 62 56 46 82 24 C82 40 60 50 44 60 C30 68 14 70 8 62 Z',
      '',
    ),
    form('M40 36 C36 24 40 14 46 10 C48 20 50 26 52 28 Z', '#6d4c42'),
    pen('M22 54 C34 50 50 38 62 30', '#a9806a', 3),
    stroke('M26 30 C22 22 30 18 26 8 M62 62 C58 56 66 52 62 44', '#ffd98a', 3.4, { opacity: 0.9 }),
  ],
  5406: [
    form('M10 34 C10 16 78 16 78 34 V42 H10 Z', '#e5b64c', '', 'M18 30 C22 22 40 20 52 22 V26 C40 24 26 26 18 30 Z'),
    form('M10 42 H78 V74 H10 Z', '#c98a2c', 'M10 64 H78 V74 H10 Z'),
    pen('M26 22 V74 M62 22 V74', '#8c5a18', 4),
    filled(round(44, 46, 10), '#8b98a0', path('M42 44 h4 v8 h-4 Z', { fill: INK })),
    circle(18, 52, 3.4, { fill: RED }),
    circle(70, 52, 3.4, { fill: JADE }),
  ],
};

/**
 * The worm is drawn around its own origin, then scaled and moved, so x and y place that origin
 * whatever the size. For bait 5501, at 40, 46 with size 1.5, the eye at 16, -13 lands at 64, 26.5.
 * A larger size therefore needs a check that the head still fits into the picture. The stripes
 * take a darker tone of the same colour, so one colour is enough for a new worm.
 */
const worm = (x: number, y: number, color: string, size = 1): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    cord('M-18 14 C-22 -6 -2 -10 0 2 C2 16 20 12 16 -12', color, 10),
    stroke('M-18 6 l7 3 M-3 -3 l4 -6 M4 10 l6 -5 M12 2 l7 1', darker(color), 2.5),
    circle(16, -13, 2.4, { fill: INK }),
  );
/**
 * Only the colour varies. The rim is fixed at y 54 and the bottom at y 80, so whatever is put into
 * the bowl has to be placed to suit them. In bait 5502 the balls are drawn after the bowl, and the
 * lower two, centred at y 46 with radius 13, reach down to 59 and overlap the rim by 5.
 */
const bowl = (color: string): string =>
  form(
    'M12 54 H76 C74 70 60 80 44 80 C28 80 14 70 12 54 Z',
    color,
    'M22 72 C36 78 60 76 74 60 C72 78 40 88 22 72 Z',
    'M18 58 H28 C28 64 30 68 34 72 C24 70 20 64 18 58 Z',
  );

/**
 * The keys are item ids and end up in picture names such as bait_5501. In 5502 the dots get their
 * height from `42 - (i % 2) * 12`, which gives 42, 30 and 42, so the middle one sits on the upper
 * ball. In 5504 and 5505 the translucent circles come first, because they are a glow behind the
 * bait and would veil it if drawn later. The sparkles of 5504 reach 8 px from their centre, with
 * inner corners 2 px from it on both axes.
 */
const baits: Record<number, Drawing> = {
  5501: [worm(40, 46, '#d98a7c', 1.5)],
  5502: [
    bowl('#7fa9c8'),
    ...[
      [28, 46, 13],
      [60, 46, 13],
      [44, 34, 14],
    ].map(([x, y, r]) => form(round(x, y, r), '#fffaf0', `M${x - r} ${y + 4} H${x + r} V${y + r} H${x - r} Z`)),
    ...[32, 44, 56].map((x, i) => circle(x, 42 - (i % 2) * 12, 2.6, { fill: '#f0a53c' })),
  ],
  5503: [
    form(
      'M26 24 H62 V34 C72 42 74 72 62 80 H26 C14 72 16 42 26 34 Z',
      '#ffc24a',
      'M60 34 C74 46 72 74 62 80 H50 C62 68 64 46 60 34 Z',
      'M26 42 C22 50 22 60 26 68 L30 66 C28 58 28 50 31 44 Z',
    ),
    form('M22 12 H66 V26 H22 Z', '#c2563e'),
    form('M66 34 C76 34 80 42 76 50 C70 46 68 42 66 34 Z', '#ffe08a'),
    filled(round(44, 56, 12), PAPER, brushed('蜜', 44, 63, 20, { fill: '#a5561c' })),
  ],
  5504: [
    circle(44, 46, 38, { fill: '#a6ffd8', opacity: 0.35 }),
    circle(44, 46, 26, { fill: '#d6ffee', opacity: 0.5 }),
    worm(42, 48, '#5fe0a8', 1.25),
    ...[
      [16, 22],
      [72, 30],
      [66, 72],
    ].map(([x, y]) =>
      path(
        `M${x} ${y - 8} L${x + 2} ${y - 2} L${x + 8} ${y} L${x + 2} ${y + 2} L${x} ${y + 8} L${x - 2} ${y + 2} L${x - 8} ${y} L${x - 2} ${y - 2} Z`,
        { fill: '#fff' },
      ),
    ),
  ],
  5505: [
    circle(44, 44, 40, { fill: '#ffd98a', opacity: 0.4 }),
    form(
      'M44 8 C60 26 74 40 70 58 C66 76 54 82 44 82 C34 82 22 76 18 58 C14 40 28 26 44 8 Z',
      '#8a5cd0',
      'M50 18 C78 44 72 70 56 80 C62 60 60 38 50 18 Z',
      'M30 44 C24 54 26 62 30 68 L34 64 C32 58 32 52 35 46 Z',
    ),
    pen('M32 58 C36 44 54 48 52 60 C50 68 40 66 42 58', '#ffe08a', 4.4),
  ],
};

/**
 * The rods share one shape and differ in three colours; the rings on the pole are a darker tone of
 * `pole`. The coordinates depend on each other: the pole runs from 14, 78 to 80, 8 and the middle
 * of each ring lies on that line, so moving the pole means moving the rings too. The fishing line
 * hangs from the tip at 80, 8 down to 80, 54. It comes first so that the pole covers its upper
 * end, and the float, which starts at y 50, comes last to cover its lower end.
 */
const rodOf = (pole: string, grip: string, line: string): Drawing => [
  stroke('M80 8 C84 30 82 44 80 54', '#fff', 2),
  cord('M14 78 L80 8', pole, 6),
  pen('M32 52 L39 59 M48 35 L55 42 M62 20 L69 27', darker(pole, 0.35), 3),
  cord('M10 82 L28 62', grip, 9),
  filled(round(38, 62, 8), line, circle(38, 62, 3, { fill: INK })),
  form('M80 50 C86 54 86 64 80 68 C74 64 74 54 80 50 Z', RED, 'M74 60 H86 C86 64 84 66 80 68 C76 66 74 64 74 60 Z'),
];
/**
 * Comes first in rafts 6201 and 6205, so that the hull covers the middle of the wave and leaves
 * its ends in view; 6209 does without it. In 6201 the four logs follow at heights 40, 49, 58 and
 * 67, each 3 px further right than the one before, which makes the raft look slanted.
 */
const waves = (): string => stroke('M4 74 C14 66 22 66 30 74 C38 82 48 82 56 74 C64 66 74 66 84 74', '#6fc3cf', 5);

/** Rods and rafts by their items, 88 × 88. */
export const gear: Record<number, Drawing> = {
  5901: rodOf('#86b45c', '#5f7f3e', '#d9c08a'),
  5902: rodOf('#9a72c4', '#6a4696', '#e6c6f4'),
  5903: rodOf('#f2bc44', '#c2473a', '#fff0b0'),
  5904: rodOf('#5fc0e0', '#2f6f9c', '#eafcff'),
  5905: rodOf('#e2553c', '#7a2430', '#ffd27a'),
  5906: rodOf('#eef1f4', '#4a5468', '#bfe4ff'),
  5907: rodOf('#3fa58c', '#1f5a66', '#c8ffe6'),
  5908: rodOf('#f0a24a', '#8a3a2c', '#fff0a0'),
  6201: [
    waves(),
    ...[0, 1, 2, 3].map((i) => cord(`M${8 + i * 3} ${40 + i * 9} H${72 + i * 3}`, i % 2 ? '#a7b866' : '#c2cd80', 7)),
    cord('M22 34 L32 72 M60 34 L70 72', WOOD, 3.4),
    form('M62 10 H74 V28 H62 Z', '#ffcf6a'),
    pen('M68 28 V38 M68 4 V10', INK, 3),
  ],
  6205: [
    waves(),
    form(
      'M6 42 C20 60 68 60 82 42 C78 70 62 76 44 76 C26 76 10 70 6 42 Z',
      '#f29ab4',
      'M10 56 C30 72 60 72 80 54 C74 72 60 76 44 76 C26 76 14 70 10 56 Z',
    ),
    form('M44 54 C34 42 36 26 44 14 C52 26 54 42 44 54 Z', '#ffd0dc'),
    form('M30 54 C14 46 14 32 16 22 C28 28 36 40 36 54 Z M58 54 C74 46 74 32 72 22 C60 28 52 40 52 54 Z', '#ffb3c6'),
  ],
  6209: [
    form(
      'M8 58 C2 48 14 40 20 46 C22 34 40 32 44 44 C52 34 68 38 66 48 C78 44 86 54 80 62 C70 72 18 72 8 58 Z',
      '#e6f4ff',
      'M8 60 C30 66 60 66 82 58 C74 72 18 72 8 60 Z',
    ),
    form('M18 40 C30 50 58 50 76 30 C74 50 60 58 44 58 C30 58 20 52 18 40 Z', '#a5744f'),
    cord('M44 46 V12', WOOD, 3.6),
    form('M47 12 C62 16 64 32 47 40 Z', '#ffe9a8'),
  ],
};

/** Pictures of other fishing items by name. */
const needs: Record<string, Drawing> = {
  fish_zest: [
    form(
      'M44 8 C52 26 74 34 74 54 C74 72 60 81 44 81 C28 81 14 72 14 54 C14 34 36 26 44 8 Z',
      '#63c1cf',
      'M20 66 C36 74 60 72 74 52 C74 74 58 81 44 81 C32 81 24 76 20 66 Z',
      'M26 48 C24 56 26 64 32 68 L35 64 C31 60 30 54 32 47 Z',
    ),
    form('M32 56 C40 46 54 48 62 56 C54 64 40 66 32 56 Z M34 56 L24 49 V63 Z', '#fff7dc'),
    circle(55, 55, 2.6, { fill: INK }),
  ],
  fish_scale: [
    ...[
      [30, 52],
      [58, 52],
      [44, 32],
    ].map(([x, y]) =>
      form(
        `M${x - 18} ${y - 14} C${x - 8} ${y - 20} ${x + 8} ${y - 20} ${x + 18} ${y - 14} C${x + 20} ${y + 6} ${x + 10} ${y + 20} ${x} ${y + 24} C${x - 10} ${y + 20} ${x - 20} ${y + 6} ${x - 18} ${y - 14} Z`,
        y < 40 ? '#ffe08a' : GOLD,
        `M${x} ${y + 24} C${x + 14} ${y + 16} ${x + 20} ${y} ${x + 18} ${y - 14} C${x + 10} ${y} ${x + 6} ${y + 12} ${x} ${y + 24} Z`,
        '',
      ),
    ),
    path('M40 30 h8 v8 h-8 Z', { fill: INK }),
  ],
  fish_pearl: [
    form(
      'M8 52 C10 26 30 14 44 14 C58 14 78 26 80 52 C66 62 22 62 8 52 Z',
      '#f2a8b4',
      '',
      'M20 40 C24 28 34 22 42 21 V26 C34 28 28 34 25 42 Z',
    ),
    pen('M26 22 L36 52 M44 15 V54 M62 22 L52 52', '#c76f82', 3),
    form('M8 54 C22 64 66 64 80 54 C78 74 60 80 44 80 C28 80 10 74 8 54 Z', '#dc8496'),
    solid(
      round(44, 54, 15),
      '#bff2ff',
      circle(39, 49, 5, { fill: '#fff' }) +
        path('M34 64 C46 66 56 58 58 50 V72 H34 Z', { fill: '#5fc0dc', opacity: 0.6 }),
      3,
    ),
  ],
  fish_ticket: [
    group(
      'rotate(-12 44 44)',
      form('M20 6 H68 V78 L56 72 L44 78 L32 72 L20 78 Z', PAPER, 'M58 6 H68 V78 L58 73 Z'),
      form('M20 6 H68 V20 H20 Z', JADE),
      brushed('换', 44, 57, 34, { fill: '#b9432f' }),
    ),
  ],
  fish_page: [
    group(
      'rotate(7 44 44)',
      form(
        'M16 10 H66 C72 16 70 22 72 28 L68 40 L73 52 L69 66 L72 78 H22 L18 64 L22 50 L16 36 Z',
        '#f3e2b8',
        'M60 10 H66 C72 16 70 22 72 28 L68 40 L73 52 L69 66 L72 78 H60 Z',
      ),
      pen('M26 22 H50 M27 31 H44', '#a08a5c', 3.4),
      stroke('M26 62 C34 54 40 66 48 58 C54 52 60 62 64 58', '#4f8fa8', 3.6),
      form('M34 50 C42 40 54 42 60 48 C54 54 42 56 34 50 Z M36 50 L28 44 V56 Z', '#cf7a5a'),
    ),
  ],
  fish_dew: [
    form(
      'M34 24 H54 V36 C70 44 74 78 58 81 H30 C14 78 18 44 34 36 Z',
      '#a6e4dc',
      'M54 38 C74 48 72 78 58 81 H46 C60 70 62 50 54 38 Z',
      'M28 50 C24 58 25 66 29 71 L33 69 C30 62 31 56 34 51 Z',
    ),
    form('M32 12 H56 V26 H32 Z', WOOD),
    form('M44 46 C50 54 54 58 54 64 C54 70 50 73 44 73 C38 73 34 70 34 64 C34 58 38 54 44 46 Z', '#fff'),
    glint('M62 10 C68 14 70 18 70 24'),
  ],
};

/**
 * The key becomes part of the picture's name, so it has to match what the tables ask for:
 * `fish_zest` with the prefix `item_` gives item_fish_zest, the icon of ENERGY. The size is the
 * same for every entry, so drawings must keep to a grid of 88 × 88. Keys that are whole numbers
 * come out in ascending order, wherever they stand in the record.
 */
const named = (prefix: string, drawn: Record<string, Drawing>): Picture[] =>
  Object.entries(drawn).map(([name, drawing]) => picture(`${prefix}${name}`, 88, 88, drawing));

// ---- marks on cells and windows

const word = (name: string, said: string, width: number, ground: string): Picture =>
  picture(name, width, 40, [
    path(`M8 3 H${width - 2} L${width - 10} 20 L${width - 2} 37 H8 L2 20 Z`, {
      fill: ground,
      stroke: '#fff',
      strokeWidth: 2,
    }),
    brushed(said, width / 2 - 1, 29, 25, { fill: '#fff' }),
  ]);

/**
 * Both stars share this outline and differ in colour alone, so they can replace each other in the
 * same place without a shift. The tips stay 2 px inside the picture, which leaves room for the
 * outer half of the edge, and round joins keep the sharp corners from growing spikes.
 */
const star = (name: string, fill: string, edge: string): Picture =>
  picture(name, 30, 30, [
    path('M15 2 L19 11 L28 12 L21 18 L23 28 L15 23 L7 28 L9 18 L2 12 L11 11 Z', {
      fill,
      stroke: edge,
      strokeWidth: 2,
      strokeLinejoin: 'round',
    }),
  ]);

/** Orders for a quality show a basket in its colour. */
const basketOf = (name: string, color: string): Picture =>
  picture(name, 88, 88, [
    pen('M20 42 C20 4 68 4 68 42', INK, 8),
    pen('M20 42 C20 4 68 4 68 42', WOOD, 4),
    form(
      'M28 42 C22 26 30 18 40 16 C44 26 44 34 42 42 Z M48 42 C48 30 54 22 64 22 C68 32 64 38 62 42 Z',
      lighter(color, 0.25),
    ),
    form(
      'M10 40 H78 C76 64 70 80 60 80 H28 C18 80 12 64 10 40 Z',
      color,
      'M16 62 H73 C70 74 66 80 60 80 H28 C22 80 18 74 16 62 Z',
    ),
    pen('M14 54 H74 M18 67 H70 M32 42 L36 79 M56 42 L52 79', darker(color, 0.35), 2.8),
  ]);

/**
 * The prefixes keep the four groups apart, since names must not clash within one list. A new icon
 * for an item goes into `needs` under its icon name without `item_`. Pictures that repeat a shape
 * choose its colour by position: in fish_scale the scale at y 32 passes the test `y < 40` and gets
 * the lighter gold, the two at y 52 do not.
 */
export const things: Picture[] = [
  ...named('fish_', relics),
  ...named('bait_', baits),
  ...named('gear_', gear),
  ...named('item_', needs),
];

/**
 * The width of a label is set by hand and must grow with its text: two characters take 72 or 76
 * px, three 96 or 98, and four 124. The ribbon follows from that width. At 76 its right corners
 * lie at x 74 and the notch at 66, while the left point stays at x 2. The baskets differ only in
 * colour, from which their leaves and weave are made lighter and darker.
 */
export const marks: Picture[] = [
  word('dy_txt_schd', '初见', 76, '#4f9f8a'),
  word('dy_txt_xjl', '新纪录', 96, '#d8683a'),
  word('common_bm_shiyongzhong', '使用中', 98, '#4f9f8a'),
  word('ui_ghye_bm_beiyong', '备用', 72, '#c58a34'),
  word('fish_mark_got', '已领取', 98, '#8c8474'),
  word('fish_mark_top', '已满阶', 98, '#d99a2c'),
  word('fish_mark_here', '在此垂钓', 124, '#4f9f8a'),
  star('ui_mrdd_bm_star2', '#ffc93c', '#b57a14'),
  star('ui_mrdd_bm_star1', '#d9cdb0', '#a89a7c'),
  basketOf('icon_5001', '#7fae74'),
  basketOf('icon_5002', '#5f9ac8'),
  basketOf('icon_5003', '#a078cc'),
  picture('dy_bm_dingdanBg', 96, 96, [
    path('M8 6 H88 V84 L78 90 L68 84 L58 90 L48 84 L38 90 L28 84 L18 90 L8 84 Z', {
      fill: '#fbf0d4',
      stroke: '#c9a86a',
      strokeWidth: 3,
    }),
    circle(48, 10, 6, { fill: '#c5523f' }),
  ]),
];
