/*
 * Draws the pictures for heroes: heads, cards, skills, materials, stands and the halls behind
 * them. Heads and cards are made for each entry of kinds, from the same figure parts at different
 * scales. The helpers return either a finished picture or a string of shapes to place in one.
 * Within a picture, shapes are listed from back to front, and gradients must be included through
 * their def. The list heroArt is filled in two steps, the second at the end of the module.
 */
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture } from '../art/draw';
import { type Drawing, form, glint, INK } from '../art/forms';
import { figureFor } from '../rigs';
import { figureOf, kinds } from './kinds';

/**
 * Side of the square pictures for heads, skills and items. In a head the feet are placed at 150,
 * far below this edge, so only the upper part of the hero is in view.
 */
const SIZE = 88;
/**
 * Shared by the fronts and the back of the cards, so that both sides fit each other.
 */
const [WIDE, HIGH] = [176, 212];

/** By element: the light, medium and dark colour of a hero's background. */
const HALLS: [light: string, middle: string, deep: string][] = [
  ['#fff6dc', '#ecc978', '#9a6a2c'],
  ['#f2fadc', '#a8d49a', '#3f7f4a'],
  ['#eefaff', '#9fcfe8', '#2f6f9a'],
  ['#fff0d2', '#f4a882', '#a8402c'],
  ['#f8efdc', '#d2b48a', '#6f5336'],
];
/**
 * One colour for each pair of skill characters. Ten characters need five colours: index 3 takes
 * the second colour and the name hero_skill_22.
 */
const SKILL_COLORS = ['#c9963c', '#5b9a4a', '#4c8fc4', '#d9583c', '#a87f4a'];

/** A hero with the feet at x and y. */
const hero = (id: number, x: number, y: number, scale: number): string =>
  group(
    `translate(${x} ${y}) scale(${scale})`,
    ...figureFor(figureOf(id))
      .parts.filter(({ name, hidden }) => !hidden && name !== 'shade')
      .map(({ svg }) => svg),
  );

/** Background of the card of a legendary hero, in front of which his figure moves. */
const LEGEND_HALL: (typeof HALLS)[number] = ['#ffffff', '#a9d0f2', '#3f6ea8'];

/**
 * Draws a card's hall and puts the person in front of it. Heroes of quality 9 get the legend
 * style, with a wider glow and a ring of rays. The card hero_legend passes no person and stays an
 * empty background. Colours are picked by element - 1, as elements count from 1.
 */
function card(name: string, [light, middle, deep]: (typeof HALLS)[number], isLegend: boolean, person = ''): Picture {
  // Only the light and the middle colour make up the air; the deep one is kept for pillars, floor
  // and shadow.
  const air = fade(light, middle);
  // A white light behind the hero, which runs out into the card's own light colour.
  const shine = glow('#ffffff', light, 0);
  // Twelve rays turned by 30 degrees each close the full circle. Their centre at 88 is half of
  // WIDE written as a number, so it must follow a change of the width. The pillars leave 12 free
  // on both sides. The shadow at 190 is at the height of the hero's feet, and the person comes
  // last to stand in front of it all.
  return picture(name, WIDE, HIGH, [
    air.def,
    shine.def,
    box(0, 0, WIDE, HIGH, 14, { fill: air.paint }),
    circle(WIDE / 2, 84, isLegend ? 92 : 72, { fill: shine.paint }),
    ...(isLegend
      ? Array.from({ length: 12 }, (_, i) =>
          path('M-5 -70 L0 -104 L5 -70 Z', {
            fill: '#fffaf0',
            opacity: 0.8,
            transform: `translate(88 92) rotate(${i * 30})`,
          }),
        )
      : []),
    // The pillars of the hall.
    ...[12, WIDE - 30].map((x) => box(x, 20, 18, HIGH, 4, { fill: deep, opacity: 0.22 })),
    path(`M0 186 Q88 170 ${WIDE} 186 V198 Q${WIDE} ${HIGH} ${WIDE - 14} ${HIGH} H14 Q0 ${HIGH} 0 198 Z`, {
      fill: deep,
      opacity: 0.5,
    }),
    oval(WIDE / 2, 190, 50, 8, { fill: deep, opacity: 0.4 }),
    person,
  ]);
}

/**
 * Draws the character twice: a dark copy moved by 2 to the right and down comes first and serves
 * as the shadow of the light one.
 */
const skill = (name: string, word: string, color: string): Picture => {
  // The upper colour is the same for all skills, so only the second one tells the pairs apart.
  const air = fade('#fff6dc', color);
  return picture(name, SIZE, SIZE, [
    air.def,
    box(2, 2, SIZE - 4, SIZE - 4, 14, { fill: air.paint, stroke: '#2a2f3a', strokeWidth: 3 }),
    brushed(word, 46, 64, 52, { fill: '#2a2f3a', opacity: 0.5 }),
    brushed(word, 44, 62, 52, { fill: '#fffaf0' }),
  ]);
};

/**
 * The three souls share this shape and differ only in colour. The shade draws the edges between
 * the facets.
 */
const crystal = (color: string, shade: string): Drawing => [
  form('M44 6 L70 34 L58 80 H30 L18 34 Z', color, 'M50 6 L76 34 L62 82 H46 L54 36 Z'),
  path('M18 34 H70 M44 6 L36 34 L44 80 L54 34 Z', { fill: 'none', stroke: shade, strokeWidth: 2.5, opacity: 0.7 }),
  glint('M28 30 L40 16'),
];
/**
 * x and y mark the foot of the flame, which rises 38 * size above it. The candle can therefore
 * pass 34, the height of its own top edge, and the flame stands right on it.
 */
const flame = (x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path('M0 0 C-16 -6 -10 -24 0 -38 C10 -24 16 -6 0 0 Z', { fill: '#f6a04c', stroke: INK, strokeWidth: 2.5 }),
    path('M0 -3 C-7 -8 -4 -16 0 -23 C4 -16 7 -8 0 -3 Z', { fill: '#fff3c4' }),
  );

/**
 * Each key becomes part of a picture name, soul_dim for example item_soul_dim, so renaming a key
 * renames the picture. Sticks with an outline are drawn as two strokes on the same path: in
 * keepsake_2 a dark one of 13 under a coloured one of 7 leaves an edge of 3 on either side. The
 * holes of keepsake_4 follow its stick, which rises 40 over a width of 48, hence the division by
 * 1.2.
 */
const things: Record<string, Drawing> = {
  soul_dim: crystal('#a9c4cf', '#5f7f90'),
  soul_bright: crystal('#f2dc8a', '#b08a2c'),
  soul_pure: crystal('#f59a7c', '#a83f2c'),
  call_incense: [
    form('M14 56 H74 L66 80 H22 Z', '#6fa89a', 'M44 56 H78 L70 82 H44 Z'),
    ...[30, 44, 58].map((x) => path(`M${x} 56 V${28 + Math.abs(x - 44) / 2}`, { stroke: '#a8502c', strokeWidth: 5 })),
    path('M44 24 C32 16 54 12 42 2 M30 30 C22 22 36 20 28 12', { fill: 'none', stroke: '#b9b0c8', strokeWidth: 4 }),
  ],
  call_candle: [
    form('M30 34 H58 V76 H30 Z', '#d9604a', 'M46 34 H62 V80 H46 Z'),
    form('M18 74 H70 L62 84 H26 Z', '#e9b84c'),
    flame(44, 34, 0.8),
  ],
  call_lantern: [
    path('M44 2 V14', { stroke: INK, strokeWidth: 5 }),
    form('M26 14 H62 L72 28 V60 L62 74 H26 L16 60 V28 Z', '#f2c14e', 'M46 14 H66 L76 28 V60 L66 76 H46 Z'),
    box(27, 26, 34, 38, 6, { fill: '#fffaf0' }),
    flame(44, 60, 0.8),
    path('M44 74 V86', { stroke: '#c5523f', strokeWidth: 5 }),
  ],
  hero_seal: [
    form('M22 34 H66 V78 H22 Z', '#d9523f', 'M48 34 H70 V82 H48 Z'),
    form('M32 10 H56 V34 H32 Z', '#f2c765'),
    brushed('灵', 44, 68, 32, { fill: '#fffaf0' }),
  ],
  hero_pact: [
    form('M18 12 H70 V76 H18 Z', '#fbf0d4', 'M50 12 H74 V80 H50 Z'),
    path('M28 28 H60 M28 40 H60 M28 52 H46', { stroke: '#8a6a4a', strokeWidth: 4 }),
    circle(58, 64, 12, { fill: '#d9523f', stroke: INK, strokeWidth: 3 }),
  ],
  hero_invitation: [
    form('M8 22 H80 V72 H8 Z', '#fbf0d4', 'M46 22 H84 V76 H30 Z'),
    path('M8 22 L44 52 L80 22', { fill: 'none', stroke: INK, strokeWidth: 4 }),
    circle(44, 52, 13, { fill: '#d9523f', stroke: INK, strokeWidth: 3 }),
    brushed('请', 44, 59, 18, { fill: '#fffaf0' }),
  ],
  hero_sand: [
    form(
      'M20 8 H68 V16 C68 34 52 38 52 44 C52 50 68 54 68 72 V80 H20 V72 C20 54 36 50 36 44 C36 38 20 34 20 16 Z',
      '#cfe6f2',
    ),
    path('M28 24 H60 C56 32 46 36 44 42 C42 36 32 32 28 24 Z M26 74 C30 62 40 58 44 54 C48 58 58 62 62 74 Z', {
      fill: '#f0b43c',
    }),
  ],
  keepsake_1: [
    path('M44 8 C30 8 30 28 44 28 C58 28 58 8 44 8 Z', { fill: 'none', stroke: '#b08a2c', strokeWidth: 5 }),
    form('M34 30 H54 V42 H34 Z', '#8a6a4a'),
    form('M32 42 H56 L62 82 H26 Z', '#b86a5c', 'M46 42 H60 L66 84 H50 Z'),
  ],
  keepsake_2: [
    path('M14 76 L62 22', { stroke: INK, strokeWidth: 13 }),
    path('M14 76 L62 22', { stroke: '#a8703c', strokeWidth: 7 }),
    circle(66, 20, 12, { fill: '#8fc7d6', stroke: INK, strokeWidth: 3 }),
  ],
  keepsake_3: [
    form('M16 58 Q44 46 72 58 Q66 82 44 82 Q22 82 16 58 Z', '#c98a4c'),
    path('M44 62 C40 50 50 46 44 38', { fill: 'none', stroke: '#fbf0d4', strokeWidth: 5 }),
    flame(44, 38, 0.7),
  ],
  keepsake_4: [
    path('M16 70 L64 30', { stroke: INK, strokeWidth: 20 }),
    path('M16 70 L64 30', { stroke: '#a9c46c', strokeWidth: 13 }),
    ...[30, 42, 54].map((x) => circle(x, 70 - (x - 16) / 1.2, 3, { fill: INK })),
    form('M62 32 C60 16 70 8 80 6 C82 20 76 30 62 32 Z', '#6fae6a'),
    form('M60 34 C72 32 80 38 84 48 C72 52 62 46 60 34 Z', '#6fae6a'),
  ],
  keepsake_5: [
    form('M10 30 H78 V76 H10 Z', '#f6e7c2', 'M48 30 H82 V80 H32 Z'),
    box(32, 36, 22, 34, 3, { fill: '#d9523f' }),
    brushed('家', 43, 59, 16, { fill: '#fffaf0' }),
    form('M56 40 C54 22 64 8 80 6 C82 22 74 36 56 40 Z', '#e3ebee'),
    path('M56 40 L76 12', { stroke: INK, strokeWidth: 2 }),
  ],
};

/** Pictures of heroes, their skills and their materials. */
export const heroArt: Picture[] = [
  ...kinds.flatMap(({ id, element, quality }) => [
    picture(`head_${id}`, SIZE, SIZE, hero(id, 43, 150, 0.47)),
    card(`hk_icon_bsx_${id}`, HALLS[element - 1], quality === 9, hero(id, WIDE / 2 - 4, 190, 0.58)),
  ]),
  card('hero_legend', LEGEND_HALL, true),
  ...Object.entries(things).map(([name, shapes]) => picture(`item_${name}`, SIZE, SIZE, shapes)),
  ...[...'断鸣春藤冰潮燎志墙撼'].map((word, i) =>
    skill(`hero_skill_${Math.floor(i / 2) + 1}${(i % 2) + 1}`, word, SKILL_COLORS[Math.floor(i / 2)]),
  ),
];

/**
 * The shapes in hall() repeat these sizes as plain numbers, such as 360 for the middle and 1100
 * for the lower edge, so both must change together.
 */
const [GROUND, TALL] = [720, 1100];
/**
 * x is the middle of the column. Only the width is scaled: thin columns look further away, while
 * the tops and bases of all columns stay at the same height.
 */
const column = (x: number, size: number, color: string, edge: string): string =>
  group(
    `translate(${x} 0) scale(${size} 1)`,
    box(-22, 90, 44, 640, 0, { fill: color }),
    box(-34, 60, 68, 34, 8, { fill: edge }),
    box(-34, 720, 68, 40, 8, { fill: edge }),
  );

/** The hall at a different time of day for each pool. */
function hall(name: string, sky: string[], stone: string, edge: string, floor: string, light: string): Picture {
  // Exactly three colours are read, though the type allows a list of any length. A shorter list
  // would pass undefined here.
  const air = fade(sky[0], sky[1], sky[2]);
  // The same light also colours the rings around the glow and the ellipses on the floor.
  const shine = glow(light, light, 0);
  // The rings grow from 150 to 206 and 262 while their opacity falls from 0.5 to 0.37 and 0.24.
  // Columns are listed in pairs from the thin inner ones to the wide outer ones, so nearer columns
  // cover those further away. The outermost stand on the edges at 0 and 720 and show only one
  // half. The floor comes after them and hides the lower part of their bases.
  return picture(name, GROUND, TALL, [
    air.def,
    shine.def,
    box(0, 0, GROUND, TALL, 0, { fill: air.paint }),
    circle(360, 360, 330, { fill: shine.paint, opacity: 0.75 }),
    ...[0, 1, 2].map((i) =>
      circle(360, 360, 150 + i * 56, { fill: 'none', stroke: light, strokeWidth: 3, opacity: 0.5 - i * 0.13 }),
    ),
    ...[
      [210, 0.55],
      [510, 0.55],
      [110, 0.85],
      [610, 0.85],
      [0, 1.3],
      [720, 1.3],
    ].map(([x, size]) => column(x, size, stone, edge)),
    path('M0 740 Q360 690 720 740 V1100 H0 Z', { fill: floor }),
    oval(360, 800, 290, 54, { fill: light, opacity: 0.25 }),
    oval(360, 800, 220, 38, { fill: 'none', stroke: light, strokeWidth: 4, opacity: 0.6 }),
  ]);
}

/**
 * Kept apart from heroArt as large backgrounds. Each call passes three colours for the sky, then
 * those of stone, edge, floor and light.
 */
export const heroHalls: Picture[] = [
  hall('hkzh_bg01', ['#8fc4c0', '#cfe8d8', '#f4efd6'], '#7fa8a0', '#5f8a84', '#6f978c', '#fffbe0'),
  hall('hkzh_bg02', ['#b0633c', '#eba65c', '#fbe0a0'], '#a8683c', '#84492a', '#8a5230', '#fff0b8'),
  hall('hkzh_bg03', ['#1f2350', '#47508f', '#8f86c4'], '#343a70', '#262a58', '#2a2f5c', '#dfe4ff'),
  hall('hero_hall', ['#d9c49a', '#efe0bc', '#f9f1da'], '#cbb086', '#b09468', '#bfa477', '#fffaf0'),
];

/** The stand of a hero, in the colour of his quality. */
const stand = (name: string, edge: string, middle: string): Picture =>
  picture(name, 128, 44, [
    oval(64, 26, 62, 17, { fill: '#7a6444', opacity: 0.45 }),
    oval(64, 20, 60, 17, { fill: edge }),
    oval(64, 17, 50, 12, { fill: middle, stroke: '#fffaf0', strokeWidth: 2, strokeOpacity: 0.8 }),
  ]);

/**
 * The quality becomes the end of the picture name, so 9 gives hero_stand_9. Only the qualities
 * listed here get a stand of their own; the plain hero_stand has neutral colours.
 */
const STANDS: [quality: number, edge: string, middle: string][] = [
  [3, '#5f86c4', '#a9c4ec'],
  [4, '#9a72c4', '#c9abe6'],
  [5, '#c9a43c', '#f2dc8a'],
  [6, '#e2853c', '#f8c088'],
  [7, '#d9523f', '#f5a293'],
  [9, '#7f86dc', '#e4e8ff'],
];
/** The back of a card. */
function back(): Picture {
  // The only gradient on the back, darker than those of the fronts.
  const air = fade('#5f7f8f', '#2f4658');
  // The inner frame keeps 10 free on each side. The character is set 22 below the middle because
  // its y marks the line it stands on, not its centre.
  return picture('hero_card_back', WIDE, HIGH, [
    air.def,
    box(0, 0, WIDE, HIGH, 14, { fill: air.paint }),
    box(10, 10, WIDE - 20, HIGH - 20, 10, { fill: 'none', stroke: '#e9c878', strokeWidth: 3 }),
    circle(WIDE / 2, HIGH / 2, 44, { fill: 'none', stroke: '#e9c878', strokeWidth: 4 }),
    brushed('英', WIDE / 2, HIGH / 2 + 22, 62, { fill: '#f6e3b4' }),
  ]);
}

/** A placeholder for any hero. */
const anybody = (): Picture =>
  picture('ylxq_icon_renyi', SIZE, SIZE, [
    path('M12 88 C12 62 28 54 44 54 C60 54 76 62 76 88 Z', { fill: '#8a4a44', opacity: 0.75 }),
    circle(44, 32, 20, { fill: '#8a4a44', opacity: 0.75 }),
    brushed('任', 44, 60, 40, { fill: '#fffaf0' }),
  ]);

// These are added here because stand and STANDS are constants declared after heroArt; using them
// in its first list would throw while the module loads. The module has run to its end before
// importers use the list, so they see these nine pictures as well.
heroArt.push(
  back(),
  anybody(),
  stand('hero_stand', '#f2ead0', '#fffaf0'),
  ...STANDS.map(([quality, edge, middle]) => stand(`hero_stand_${quality}`, edge, middle)),
);
