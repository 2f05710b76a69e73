/*
 * Draws the pictures of a survival game as SVG: monsters and bosses, three evening meadows with
 * ground and plants, skill icons, and parts of the screen. The shapes are strings built from a few
 * shared helpers and styles, and picture gives them a name and a size. Many names are put together
 * from record keys or positions, so renaming a key or moving an entry also renames pictures. The
 * export sorts the pictures into named groups, one of them for the plants of each evening.
 */
import { box, brushed, circle, fade, glow, oval, type Picture, path, picture, stroke } from '../art/draw';
import { head } from '../art/people';

const INK = '#3a2f2a';
/**
 * The common outline of the creatures. Where it is spread before another strokeWidth, the later
 * value wins, as in the thinner rim of the eyes.
 */
const edge = { stroke: INK, strokeWidth: 4.5, strokeLinejoin: 'round' } as const;
const solid = (d: string, fill: string): string => path(d, { fill, ...edge });
/**
 * The white is a little narrower than high, and the pupil takes 0.42 of the size: an eye of size 7
 * gets a pupil with a radius of about 2.9.
 */
const eye = (x: number, y: number, size = 7): string =>
  oval(x, y, size * 0.85, size, { fill: '#fff', ...edge, strokeWidth: 3 }) +
  circle(x - 1.5, y + 1, size * 0.42, { fill: INK });
/**
 * Its height is a fifth of its width, so it looks flat on the ground: a radius of 34 across gives
 * 6.8 down. It comes first in each creature, so that the body covers it.
 */
const shadow = (x: number, y: number, wide: number): string =>
  oval(x, y, wide, wide * 0.2, { fill: '#1d2b22', opacity: 0.28 });

// ---- monsters: garden pests that come out at dusk. They look to the right.

const monsters: Record<string, string> = {
  /** A drop of dew that has become greedy. */
  survive_mon_1: [
    shadow(50, 92, 34),
    solid('M50 14 C62 38 86 50 86 70 C86 88 70 94 50 94 C30 94 14 88 14 70 C14 50 38 38 50 14 Z', '#7cc8e8'),
    path('M26 62 C28 52 36 46 42 40', {
      stroke: '#fff',
      strokeWidth: 6,
      fill: 'none',
      strokeLinecap: 'round',
      opacity: 0.8,
    }),
    eye(52, 66),
    eye(72, 66),
    stroke('M56 80 Q64 85 72 80', INK, 3.5),
  ].join(''),
  survive_mon_2: [
    shadow(50, 93, 30),
    solid('M36 52 H66 C70 72 70 92 62 94 H40 C32 92 32 72 36 52 Z', '#f3e3c4'),
    solid('M8 54 C10 22 32 8 52 8 C74 8 94 24 94 54 C70 62 32 62 8 54 Z', '#d9583c'),
    circle(34, 32, 8, { fill: '#ffe6c0' }),
    circle(62, 24, 6, { fill: '#ffe6c0' }),
    circle(76, 44, 6, { fill: '#ffe6c0' }),
    eye(50, 70, 6),
    eye(64, 70, 6),
  ].join(''),
  survive_mon_3: [
    shadow(50, 90, 38),
    stroke('M26 86 L20 94 M46 88 L44 96 M66 88 L68 96', INK, 5),
    solid('M12 70 C12 38 32 26 52 26 C72 26 84 42 84 70 C84 86 70 90 48 90 C26 90 12 86 12 70 Z', '#5a8a3c'),
    stroke('M44 28 C40 50 40 70 44 88', INK, 4),
    circle(28, 58, 7, { fill: '#2f5424' }),
    circle(60, 48, 7, { fill: '#2f5424' }),
    solid('M74 56 C88 54 96 62 96 72 C96 84 86 88 76 86 C72 76 72 66 74 56 Z', '#3f3a52'),
    eye(86, 68, 5),
    stroke('M88 56 Q94 42 100 42', INK, 4),
  ].join(''),
  survive_mon_4: [
    shadow(50, 93, 40),
    solid(
      'M8 78 L2 62 L14 60 L10 42 L26 44 L26 26 L42 32 L48 16 L58 30 L72 22 L74 38 L86 42 L80 56 C84 90 60 94 40 94 C24 94 10 92 8 78 Z',
      '#7a5a48',
    ),
    solid('M58 56 C78 50 98 68 100 78 C98 90 78 94 60 92 Z', '#f0cfa4'),
    circle(99, 77, 5, { fill: INK }),
    eye(78, 70, 5),
  ].join(''),
  survive_mon_5: [
    shadow(50, 94, 22),
    oval(40, 34, 13, 26, { fill: '#e8f6ff', opacity: 0.85, ...edge, transform: 'rotate(-24 40 34)' }),
    oval(62, 32, 13, 26, { fill: '#e8f6ff', opacity: 0.85, ...edge, transform: 'rotate(14 62 32)' }),
    solid('M10 62 C18 42 66 38 80 54 C92 66 80 80 60 80 C36 82 18 78 10 62 Z', '#f4b93c'),
    path('M32 48 L36 80 M50 45 L54 81', { stroke: INK, strokeWidth: 8 }),
    eye(74, 60, 6),
    stroke('M10 62 L2 60', INK, 5),
  ].join(''),
  survive_mon_6: [
    shadow(50, 94, 34),
    solid('M44 94 C40 80 40 66 46 54 H58 C64 66 62 82 60 94 Z', '#5f8a4a'),
    solid(
      'M50 6 L58 18 L72 12 L72 28 L88 30 L80 42 L92 54 L76 58 L74 72 L58 66 L48 76 L40 64 L24 68 L26 54 L10 48 L24 38 L16 24 L34 26 L36 12 Z',
      '#a05ab4',
    ),
    eye(46, 42, 7),
    eye(64, 42, 7),
    stroke('M46 58 L52 54 L58 59 L64 54', INK, 4),
  ].join(''),
};

/**
 * Drawn on a square of 160 units, while the monsters above use 100. A drawing has to be in the
 * right record, because that alone decides the size of its picture.
 */
const bosses: Record<string, string> = {
  /** The mole who owns the meadow. */
  survive_boss_1: [
    shadow(80, 150, 62),
    solid('M20 150 C10 90 34 34 84 32 C132 32 150 92 144 150 Z', '#6b5660'),
    solid('M84 84 C110 74 146 86 154 98 C146 114 110 120 88 112 Z', '#e6c3b0'),
    circle(154, 98, 9, { fill: '#e86a7a', ...edge }),
    eye(92, 70, 9),
    eye(118, 70, 9),
    stroke('M80 56 L100 62 M130 54 L112 62', INK, 6),
    solid('M48 30 L58 2 L78 22 L94 0 L106 24 L128 10 L126 38 C100 26 74 24 48 30 Z', '#f4c242'),
    solid('M6 150 C4 126 30 118 42 134 L40 152 Z', '#e6c3b0'),
  ].join(''),
  survive_boss_2: [
    shadow(80, 150, 66),
    solid('M60 86 H106 C116 110 116 148 102 152 H64 C50 148 52 110 60 86 Z', '#f3e3c4'),
    solid('M4 90 C4 34 44 6 82 6 C122 6 158 36 158 90 C116 106 46 106 4 90 Z', '#8a3f9c'),
    ...[
      [42, 48, 13],
      [88, 30, 11],
      [126, 60, 12],
      [76, 72, 9],
    ].map(([x, y, r]) => circle(x, y, r, { fill: '#f2c8ff' })),
    eye(78, 116, 8),
    eye(98, 116, 8),
    stroke('M74 134 Q88 144 102 134', INK, 5),
  ].join(''),
  survive_boss_3: [
    shadow(82, 152, 60),
    stroke('M40 128 L22 150 M72 136 L66 154 M104 136 L112 154', INK, 8),
    solid(
      'M12 108 C12 56 46 34 82 34 C116 34 136 62 136 104 C136 130 112 140 76 140 C40 140 12 132 12 108 Z',
      '#b23c34',
    ),
    stroke('M70 36 C62 70 62 108 68 138', INK, 6),
    ...[
      [38, 82],
      [98, 66],
      [44, 112],
      [104, 106],
    ].map(([x, y]) => circle(x, y, 10, { fill: INK })),
    solid('M118 76 C142 70 160 86 158 104 C156 122 140 130 122 126 Z', '#3f3a52'),
    eye(142, 94, 8),
    solid('M150 84 C158 58 146 36 130 26 C144 44 142 64 134 80 Z', '#3f3a52'),
  ].join(''),
};

/**
 * Both records are merged by name, so a boss with the name of a monster would replace it.
 */
const heads = Object.entries({ ...monsters, ...bosses }).map(([name, svg]) => {
  // A boss left in the other record would get a picture of 100 and lose everything beyond that,
  // such as a snout at x = 154.
  const size = name in bosses ? 160 : 100;
  return picture(name, size, size * 1.0, svg);
});

// ---- the meadow in three evenings

interface Evening {
  /**
   * The base of the ground tile; the plants don't use it.
   */
  grass: string;
  /**
   * Stripes and some of the blades on the ground, and the highlights on the bush.
   */
  light: string;
  /**
   * The remaining blades on the ground, and every other stalk of the tall grass.
   */
  dark: string;
  /**
   * The bush, the flower stems and the other stalks of the tall grass.
   */
  leaf: string;
  /**
   * Only the first group of flowers takes this color; the two others have fixed ones.
   */
  flower: string;
}
/**
 * The keys become parts of names: gc_dusk leads to the picture gc_dusk_ground, the pictures
 * gc_dusk_thing_1 to gc_dusk_thing_8 and the group gc_duskThings.
 */
const evenings: Record<string, Evening> = {
  gc_dusk: { grass: '#6f8d52', light: '#7f9b5a', dark: '#62804a', leaf: '#4f7a45', flower: '#f3c6d2' },
  gc_autumn: { grass: '#a88c4e', light: '#b89a58', dark: '#997e46', leaf: '#b5622f', flower: '#ffe2a0' },
  gc_moon: { grass: '#4c6f72', light: '#5a7e7f', dark: '#426367', leaf: '#34585f', flower: '#c8e6ff' },
};

/**
 * Returns a function that gives the same series of numbers for the same seed, so the ground looks
 * alike in every build. The seed must be from 1 to 2147483646: with 0 the series would stay at 0.
 */
const seeded = (seed: number) => (): number => {
  // The parameter itself holds the state between calls. The product stays below 2 to the power of
  // 53, so it is exact. Seed 7 becomes 117649 and then 1977326743.
  seed = (seed * 16807) % 2147483647;
  // Scales the state to a number between 0 and 1; for seed 7 the first two are about 0.00005 and
  // 0.92.
  return seed / 2147483647;
};

const TILE = 512;
/** Mown stripes with blades of grass. Repeats in both directions. */
function ground(name: string, { grass, light, dark }: Evening): Picture {
  // The seed is the same for each evening, so the blades stand in the same places and only the
  // colors differ.
  const random = seeded(7);
  const marks = Array.from({ length: 90 }, () => {
    // The margins keep whole blades inside the tile, since a blade across the edge would be cut
    // off where the tile repeats. The first pair of numbers gives about x = 20 and y = 458.
    const [x, y] = [20 + random() * (TILE - 40), 16 + random() * (TILE - 32)];
    // Two short strokes lean apart like a tuft. The color takes a third number from the series, so
    // one more or one fewer call here would move all the later blades.
    return stroke(`M${x} ${y} l-4 -10 M${x + 4} ${y} l2 -12`, random() < 0.5 ? light : dark, 3, { opacity: 0.8 });
  });
  // The light stripes cover the first and third quarter of the tile. The last quarter is plain, so
  // the next tile starts with a light one and the pattern goes on without a break.
  return picture(`${name}_ground`, TILE, TILE, [
    box(0, 0, TILE, TILE, 0, { fill: grass }),
    box(0, 0, TILE / 4, TILE, 0, { fill: light, opacity: 0.28 }),
    box(TILE / 2, 0, TILE / 4, TILE, 0, { fill: light, opacity: 0.28 }),
    ...marks,
  ]);
}

/**
 * Draws eight things on a canvas of 140 by 116. They stand at a height of roughly 90 to 106, and
 * the large ones have a flat shadow painted first.
 */
const things = (name: string, { leaf, flower, dark, light }: Evening): Picture[] => {
  // The stem starts at the centre of the flower and is drawn before it, so its upper half is
  // hidden behind the petals.
  const flowers = (color: string): string =>
    [
      [30, 60],
      [70, 40],
      [104, 74],
      [58, 90],
    ]
      .map(
        ([x, y]) =>
          stroke(`M${x} ${y} v16`, leaf, 4) + circle(x, y, 8, { fill: color }) + circle(x, y, 3, { fill: '#fff7d0' }),
      )
      .join('');
  const bush = (size: number): string =>
    oval(70, 100, 60 * size, 12, { fill: '#1d2b22', opacity: 0.2 }) +
    path('M14 96 C2 72 26 54 38 60 C42 34 78 28 90 50 C112 42 138 66 126 96 C100 106 40 106 14 96 Z', { fill: leaf }) +
    path('M28 84 C26 70 40 64 48 70 M76 60 C90 56 102 66 104 76', {
      stroke: light,
      strokeWidth: 6,
      fill: 'none',
      strokeLinecap: 'round',
      opacity: 0.7,
    });
  // The second path repeats the right part of the outline, from 58 62 to 116 92, in a darker grey,
  // which makes two stones out of one shape. Both paths must be changed together.
  const stones =
    oval(66, 96, 52, 11, { fill: '#1d2b22', opacity: 0.2 }) +
    path('M16 92 C16 66 40 56 58 62 C74 40 112 60 116 92 C90 102 40 102 16 92 Z', { fill: '#9a9a92' }) +
    path('M58 62 C74 40 112 60 116 92 C100 96 76 98 66 96 Z', { fill: '#84857f' });
  const hay =
    oval(70, 102, 58, 12, { fill: '#1d2b22', opacity: 0.2 }) +
    path('M14 100 C20 60 48 28 70 28 C94 28 122 60 128 100 C96 110 44 110 14 100 Z', { fill: '#dcb65c' }) +
    stroke('M34 92 L54 50 M58 96 L70 44 M84 96 L82 50 M108 92 L94 56', '#b98e3c', 4);
  // The cut surface reaches from x = 28 to 104, exactly the upper corners of the trunk, and so
  // hides its straight top edge.
  const stump =
    oval(66, 96, 46, 11, { fill: '#1d2b22', opacity: 0.2 }) +
    path('M28 56 C26 80 20 96 14 98 H118 C108 92 104 76 104 56 Z', { fill: '#8a6248' }) +
    oval(66, 56, 38, 15, { fill: '#d9b285' }) +
    oval(66, 56, 20, 8, { fill: 'none', stroke: '#a87c54', strokeWidth: 4 });
  // The stalks start 11 apart, but their tips are 14 apart, so the tuft opens like a fan: feet
  // from 24 to 112, tips from 14 to 126. The tips take turns at the heights 44, 56 and 68.
  const tall = Array.from({ length: 9 }, (_, i) =>
    stroke(`M${24 + i * 11} 100 Q${20 + i * 12} 70 ${14 + i * 14} ${44 + (i % 3) * 12}`, i % 2 ? leaf : dark, 6),
  ).join('');
  // The position in this list becomes the number in the picture name, so new things belong at the
  // end. The last entry puts tall grass in front of flowers.
  const drawn = [flowers(flower), bush(1), stones, flowers('#fff3c4'), tall, hay, stump, flowers('#cfd8ff') + tall];
  return drawn.map((svg, i) => picture(`${name}_thing_${i + 1}`, 140, 116, svg));
};

// ---- skills

const plate = (from: string, to: string, sign: string): string => {
  // The plate is centred at 46 in a picture of 92. Its radius of 43 and half of the rim make 45,
  // which leaves 1 unit free on each side. The def goes in with the circle, so every icon carries
  // its own gradient.
  const ground = fade(from, to);
  return ground.def + circle(46, 46, 43, { fill: ground.paint, stroke: '#fff6dc', strokeWidth: 4 }) + sign;
};
/**
 * One color for each of the four kinds of skill. The small badges below have the same order: fire,
 * ice, spark and body.
 */
const fire = (sign: string): string => plate('#f09a4a', '#b3401f', sign);
const ice = (sign: string): string => plate('#8ed0ee', '#2f6ea8', sign);
const spark = (sign: string): string => plate('#b78be6', '#5b3a9a', sign);
const body = (sign: string): string => plate('#a4c672', '#4a7a3c', sign);
/**
 * Spread into a new object where a sign also needs a transform, so that the shared style stays
 * unchanged.
 */
const white = { fill: '#fffbe8' };
const thick = (d: string, color = '#fffbe8', width = 7): string => stroke(d, color, width);
/**
 * Drawn for a plate of 92 with its tip at x = 46. Smaller copies need a move as well as a scale:
 * in icon 126, 0.8 * 46 - 6 puts the tip at about 31 and frees the right side for the arrow.
 */
const flame = 'M46 14 C60 32 68 42 66 56 C64 70 54 76 46 76 C36 76 26 70 26 56 C26 46 34 42 36 32 C42 38 44 30 46 14 Z';
/**
 * A closed bolt on the same square as the flame, so it can be moved and scaled in the same way.
 */
const zigzag = 'M52 14 L28 50 H44 L36 78 L66 40 H48 Z';

/**
 * The keys go into the picture names, as in survive_skill_104. Signs that repeat around the centre
 * are one path turned about 46 46, in steps of 120 or 60 degrees. The yellow arrow in 125, 126 and
 * 127 is added to a smaller sign of the same kind.
 */
const icons: Record<string, string> = {
  104: fire(
    circle(46, 46, 25, { fill: 'none', stroke: '#fffbe8', strokeWidth: 5 }) +
      circle(46, 20, 9, white) +
      circle(24, 58, 9, white) +
      circle(68, 58, 9, white),
  ),
  105: fire(
    [0, 120, 240]
      .map((turn) =>
        path('M46 46 C48 26 62 16 78 22 C66 28 62 38 60 48 Z', { ...white, transform: `rotate(${turn} 46 46)` }),
      )
      .join(''),
  ),
  108: spark(circle(46, 46, 13, white) + thick('M46 20 C72 20 74 58 56 70 C36 80 14 62 20 40')),
  111: ice(path('M74 46 L50 58 L18 52 L26 46 L18 40 L50 34 Z', white)),
  114: ice(
    [0, 60, 120, 180, 240, 300]
      .map((turn) =>
        path('M46 44 C56 34 54 20 46 12 C38 20 36 34 46 44 Z', { ...white, transform: `rotate(${turn} 46 46)` }),
      )
      .join(''),
  ),
  115: ice(
    circle(46, 46, 28, { fill: 'none', stroke: '#fffbe8', strokeWidth: 5 }) +
      thick('M46 26 V66 M29 36 L63 56 M29 56 L63 36', '#fffbe8', 5),
  ),
  116: fire(path(flame, white)),
  119: spark(
    circle(46, 48, 29, { fill: 'none', stroke: '#fffbe8', strokeWidth: 5 }) +
      path(zigzag, { ...white, transform: 'translate(14 12) scale(.7)' }),
  ),
  121: fire(path('M14 46 C30 30 50 26 78 28 C68 36 74 42 80 46 C72 52 68 58 76 66 C50 66 30 60 14 46 Z', white)),
  122: fire(
    path(flame, { ...white, transform: 'translate(4 6) scale(.62)' }) +
      path(flame, { ...white, transform: 'translate(30 22) scale(.68)' }),
  ),
  123: fire(
    path('M60 36 L72 50 L66 68 L46 72 L34 60 L40 42 Z', white) +
      thick('M38 36 L20 16 M50 30 L40 14 M30 48 L14 36', '#fffbe8', 5),
  ),
  124: spark(path(zigzag, white)),
  125: spark(
    path(zigzag, { ...white, transform: 'translate(-6 12) scale(.8)' }) +
      thick('M68 64 V28 M56 40 L68 27 L80 40', '#ffe27a', 6),
  ),
  126: fire(
    path(flame, { ...white, transform: 'translate(-6 12) scale(.8)' }) +
      thick('M68 64 V28 M56 40 L68 27 L80 40', '#ffe27a', 6),
  ),
  127: ice(
    thick('M34 24 V68 M15 35 L53 57 M15 57 L53 35', '#fffbe8', 5) +
      thick('M70 64 V28 M60 39 L70 27 L80 39', '#ffe27a', 6),
  ),
  131: body(path('M24 22 H44 V52 C60 54 72 60 72 70 H24 Z', white) + thick('M8 34 H18 M6 48 H18', '#fffbe8', 5)),
  132: body(path('M46 74 C8 50 18 20 36 22 C42 22 46 28 46 32 C46 28 52 22 58 22 C76 20 84 50 46 74 Z', white)),
  133: body(path('M20 18 V46 C20 82 72 82 72 46 V18 H56 V46 C56 60 36 60 36 46 V18 Z', white)),
  134: body(circle(46, 46, 27, { fill: 'none', stroke: '#fffbe8', strokeWidth: 6 }) + thick('M46 30 V47 L58 54')),
  135: body(path('M46 14 L54 36 L78 38 L60 54 L66 76 L46 64 L26 76 L32 54 L14 38 L38 36 Z', white)),
  151: ice(thick('M46 16 V76 M20 31 L72 61 M20 61 L72 31')),
  154: spark(thick('M20 62 L20 34 M38 70 V26 M56 66 V30 M72 58 V40', '#fffbe8', 8)),
};

/**
 * All four signs are built on each pass and the index picks one, so colors and signs must have the
 * same number and order. The scales of 0.42 and 0.44 fit signs made for 92 units into a badge of
 * 44.
 */
const kinds = ['#e2693a', '#4f9fd6', '#8f63cf', '#6aa050'].map((color, i) =>
  picture(`survive_kind_${i + 1}`, 44, 44, [
    circle(22, 22, 19, { fill: color, stroke: '#fff6dc', strokeWidth: 3 }),
    [
      path(flame, { fill: '#fff', transform: 'translate(3 2) scale(.42)' }),
      stroke('M22 10 V34 M12 16 L32 28 M12 28 L32 16', '#fff', 3.5),
      path(zigzag, { fill: '#fff', transform: 'translate(2 2) scale(.44)' }),
      path('M22 33 C6 22 10 10 17 11 C20 11 22 13 22 15 C22 13 24 11 27 11 C34 10 38 22 22 33 Z', { fill: '#fff' }),
    ][i],
  ]),
);

/**
 * A frame of three layers: a shadow moved down by 3, the paper with its rim, and a fine inner
 * line. The last argument marks a middle of 40 by 40, so the borders of 40 hold the round corners
 * completely.
 */
const card = (name: string, top: string, low: string, line: string): Picture => {
  const paper = fade(top, low);
  return picture(
    name,
    120,
    120,
    paper.def +
      box(4, 6, 112, 112, 24, { fill: '#1b1e26', opacity: 0.35 }) +
      box(4, 3, 112, 110, 24, { fill: paper.paint, stroke: line, strokeWidth: 5 }) +
      box(12, 11, 96, 94, 17, { fill: 'none', stroke: line, strokeWidth: 2, opacity: 0.4 }),
    [40, 40, 40, 40],
  );
};

// ---- the screen

const drop = (name: string, light: string, deep: string, size: number): Picture =>
  picture(name, size, size, [
    circle(size / 2, size / 2, size / 2, { fill: light, opacity: 0.25 }),
    path(
      `M${size / 2} ${size * 0.16} L${size * 0.76} ${size / 2} L${size / 2} ${size * 0.84} L${size * 0.24} ${size / 2} Z`,
      {
        fill: light,
        stroke: deep,
        strokeWidth: 3,
        strokeLinejoin: 'round',
      },
    ),
    path(`M${size / 2} ${size * 0.24} L${size * 0.36} ${size / 2} H${size / 2} Z`, { fill: '#fff', opacity: 0.7 }),
  ]);

/**
 * Draws the text twice, first with a thick outline in the rim color and then plain on top, so that
 * the rim shows around each character.
 */
const title = (name: string, text: string, size: number, fill: string, rim: string): Picture => {
  // The width follows from the number of characters, with 60 to spare for the outline. Four
  // characters at size 104 give 4 * 104 * 1.04 + 60, about 493. This suits characters as wide as
  // they are high; narrow letters would leave empty space.
  const width = text.length * size * 1.04 + 60;
  // The height is 1.5 times the size, and the text is placed at 1.1 of it, which leaves room for
  // the outline above and below.
  return picture(name, width, size * 1.5, [
    brushed(text, width / 2, size * 1.1, size, {
      fill: rim,
      stroke: rim,
      strokeWidth: size * 0.2,
      strokeLinejoin: 'round',
    }),
    brushed(text, width / 2, size * 1.1, size, { fill }),
  ]);
};

/**
 * Made outside the export because both its def and its paint are needed there, side by side in
 * survive_mark_glow.
 */
const light = glow('#ffe9a0', '#ffb84a');
const dusk = glow('#4a2a50', '#2a1c3c', 0.42);

/**
 * The groups of plants get their names from the evenings, so a new evening adds a group here and a
 * picture to surviveGrounds without further changes. In surviveRoles the number in the name comes
 * from the position, so the order of the three figures matters.
 */
export const art: Record<string, Picture[]> = {
  surviveRoles: ['hero', 'heroine', 'scholar'].map((figure, i) =>
    head(`survivor_${i + 1}`, figure, ['#e8c0a0', '#7f9b5a']),
  ),
  surviveField: [
    ...heads,
    drop('survive_drop_1', '#8ff0c0', '#2f8a6a', 34),
    drop('survive_drop_2', '#8fd0ff', '#2f6ab0', 40),
    drop('survive_drop_3', '#ffd86a', '#b06a1c', 50),
  ],
  ...Object.fromEntries(Object.entries(evenings).map(([name, evening]) => [`${name}Things`, things(name, evening)])),
  surviveGrounds: Object.entries(evenings).map(([name, evening]) => ground(name, evening)),
  surviveSkills: [
    ...Object.entries(icons).map(([id, svg]) => picture(`survive_skill_${id}`, 92, 92, svg)),
    ...kinds,
    picture(
      'survive_skill_plate',
      120,
      120,
      circle(60, 60, 55, { fill: '#2b2a36', opacity: 0.55 }) +
        circle(60, 60, 54, { fill: 'none', stroke: '#f3dca4', strokeWidth: 4 }),
    ),
    card('gc_bm_jndi1', '#fdf6e2', '#efe0bd', '#c9a565'),
    card('gc_bm_jndi2', '#eef8ea', '#cfe6c4', '#6aa05a'),
    card('gc_bm_jndi3', '#fff0cf', '#ffd27a', '#d0872a'),
  ],
  surviveScreen: [
    picture('survive_dusk', 200, 400, dusk.def + box(0, 0, 200, 400, 0, { fill: '#3b2350', opacity: 0.13 })),
    picture(
      'survive_bar',
      120,
      26,
      box(1, 1, 118, 24, 12, { fill: '#2b2a36', opacity: 0.75, stroke: '#f3dca4', strokeWidth: 2 }),
      [20, 8, 80, 10],
    ),
    picture('survive_wave', 54, 54, circle(27, 27, 25, { fill: '#b8542f', stroke: '#f3dca4', strokeWidth: 4 })),
    picture(
      'survive_score',
      40,
      40,
      path('M20 3 L25 15 L38 16 L28 24 L31 37 L20 30 L9 37 L12 24 L2 16 L15 15 Z', {
        fill: '#ffd35a',
        stroke: '#7a4a1c',
        strokeWidth: 3,
        strokeLinejoin: 'round',
      }),
    ),
    picture('survive_mark', 52, 52, circle(26, 26, 24, { fill: '#4a2a3a', stroke: '#f3dca4', strokeWidth: 3 })),
    picture('survive_mark_mask', 44, 44, circle(22, 22, 21, { fill: '#fff' })),
    picture('survive_mark_glow', 70, 70, light.def + circle(35, 35, 34, { fill: light.paint })),
    picture(
      'survive_mark_kill',
      48,
      48,
      circle(24, 24, 22, { fill: '#1d1a22', opacity: 0.5 }) + stroke('M12 12 L36 36 M36 12 L12 36', '#ff7a5a', 7),
    ),
    title('survive_boss_coming', '首领来袭', 104, '#ffe7b0', '#8c2f3a'),
    title('survive_choose', '选择一项技能', 56, '#fff4d2', '#5a3a78'),
    picture('survive_role_ground', 540, 330, [
      box(0, 0, 540, 330, 26, { fill: '#7f9b5a' }),
      path('M0 210 C120 180 260 220 540 190 V304 Q540 330 514 330 H26 Q0 330 0 304 Z', { fill: '#6f8d52' }),
      path('M0 26 Q0 0 26 0 H514 Q540 0 540 26 V150 C380 190 200 130 0 180 Z', { fill: '#e3a07a' }),
      circle(430, 110, 42, { fill: '#ffe2a8' }),
      path('M0 170 C100 130 190 170 290 140 C390 112 470 150 540 130 V200 C380 230 160 190 0 214 Z', {
        fill: '#8a7396',
      }),
      oval(270, 292, 110, 18, { fill: '#1d2b22', opacity: 0.25 }),
    ]),
  ],
};
