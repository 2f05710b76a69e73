/*
 * Builds the pictures for the market screens as a list that is complete once the module has
 * loaded: the street, four shop fronts, four name beams, the shop interior, a cabinet with its
 * door, and an eye. Helpers for simple shapes return strings, which are listed or joined and
 * handed to `picture` with a name and a size. The order in a list is the painting order, so later
 * shapes cover earlier ones. The numbers 1 to 4 link each front and beam to the shops in the table
 * of curios.
 */
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { lamp, type Paint, pavilion, roof } from '../art/scenes/houses';
import { blossom, cloud, dice, pine } from '../art/scenes/land';
import { darker, lighter } from '../rigs/ink';

/** The size of the market street. The shops are arranged from bottom to top. */
const [WIDTH, HEIGHT] = [688, 1400];

const wall = { wall: '#fbefd5', light: '#ffe08a' };
/**
 * Keyed by shop. Shop 1 has no entry because its front is the barrow, which brings its own
 * colours. The roof colours are repeated in the `banner` calls in `marketArt`, so change both
 * together.
 */
const paints: Record<number, Paint> = {
  2: { ...wall, roof: '#3e8e7e', post: '#7a4630' },
  3: { ...wall, roof: '#5a5fa0', post: '#8c5a78' },
  4: { ...wall, roof: '#c0872e', post: '#a8493a' },
};

/** A barrow with goods under a striped awning. */
const barrow = (): string =>
  [
    box(-92, -66, 184, 66, 4, { fill: '#b98255' }),
    box(-92, -66, 184, 16, 4, { fill: '#d9a878' }),
    ...[-60, -20, 20, 60].map((x) => box(x - 1.5, -50, 3, 50, 0, { fill: '#7a4630', opacity: 0.5 })),
    stroke('M-88 -60 V-150 M88 -60 V-150', '#7a4630', 8),
    ...Array.from({ length: 8 }, (_, i) =>
      path(`M${-108 + i * 27} -150 h27 v30 q-13.500 16 -27 0 Z`, { fill: i % 2 ? '#fdf3dc' : '#cf5b46' }),
    ),
    path('M-96 -180 H96 L108 -148 H-108 Z', { fill: '#b9513c' }),
    ...[
      [-62, '#4f7fa8'],
      [-30, '#dba544'],
      [4, '#5fae98'],
      [38, '#cf5b46'],
      [66, '#8a63b8'],
    ].map(([x, color], i) =>
      group(
        `translate(${x} ${-66 - (i % 2) * 2})`,
        path('M-13 0 C-18 -14 -10 -24 0 -24 C10 -24 18 -14 13 0 Z', { fill: String(color) }),
        box(-6, -30, 12, 7, 3, { fill: darker(String(color), 0.2) }),
      ),
    ),
    lamp(-66, -104, 0.42, 1),
    lamp(66, -104, 0.42, 1),
    circle(-74, 2, 17, { fill: '#5e3d2a' }),
    circle(-74, 2, 9, { fill: '#d9a878' }),
    circle(74, 2, 17, { fill: '#5e3d2a' }),
    circle(74, 2, 9, { fill: '#d9a878' }),
  ].join('');

/**
 * The drawing has its origin on the ground at the middle of the front, with negative y upwards.
 * For shop 1 the origin lands at (150, 252), and the barrow's top at -180, scaled by 1.28, comes
 * to about y 22 of 280. A larger `size` needs a larger canvas, or the roof is cut off.
 */
const house = (shop: number, width: number, height: number, size: number, drawing: string): Picture =>
  picture(`curio_house_${shop}`, width, height, [
    oval(width / 2, height - 20, width * 0.44, 18, { fill: '#2a1c3a', opacity: 0.18 }),
    group(`translate(${width / 2} ${height - 28}) scale(${size})`, drawing),
  ]);

const houses = [
  house(1, 300, 280, 1.28, barrow()),
  house(2, 300, 300, 1.24, pavilion(0, 0, 1, paints[2], 2) + lamp(-84, -26, 0.4, 1) + lamp(84, -26, 0.4, 1)),
  house(3, 300, 350, 1.16, pavilion(0, 0, 1, paints[3], 3) + cloud(-84, 14, 0.34) + cloud(92, 18, 0.4)),
  house(4, 380, 420, 1.32, pavilion(0, 0, 1, paints[4], 3) + lamp(-96, -26, 0.5, 1) + lamp(96, -26, 0.5, 1)),
];

/** The paved street between the shops, in the evening. */
function street(): Picture {
  // The `def` of a fade or glow must be in the list of the same picture that uses its `paint`.
  const ground = fade('#7f93b8', '#b5a88f', '#a9b183', '#8fae80', '#7fa678');
  const sun = glow('#ffe2a0', '#ffe2a0');
  // A closed outline that runs up one edge of the road and down the other. It narrows from 220
  // wide at the bottom (250 to 470) to 46 at the top (330 to 376), which gives depth. The same
  // outline fills the road, clips the stones and draws the border.
  const way =
    'M250 1400 C260 1330 470 1330 520 1230 C560 1140 300 1120 200 1060 C110 1000 180 900 360 860 C540 820 560 720 440 660 C330 600 300 560 330 470 L376 470 C370 560 420 590 520 640 C650 710 640 860 470 920 C330 970 250 990 330 1040 C470 1100 680 1130 640 1260 C610 1340 480 1350 470 1400 Z';
  // Stones and tufts share this sequence. The stones take four numbers each, 360 in total, before
  // the first tuft, so changing their count or the order of the two blocks moves the tufts as
  // well.
  const random = dice(77);
  // Scattered over the full width, not just the road; the clip path later hides whatever falls
  // outside it.
  const stones = Array.from({ length: 90 }, () => {
    const [x, y] = [random() * WIDTH, 480 + random() * 920];
    return oval(x, y, 9 + random() * 9, 4 + random() * 4, { fill: '#fff6dc', opacity: 0.28 });
  });
  // Three blades grow from one base point. Tufts need no clipping, since the road is painted after
  // them and covers those in its way.
  const tufts = Array.from({ length: 60 }, () => {
    const [x, y] = [random() * WIDTH, 500 + random() * 880];
    return stroke(`M${x} ${y} l-4 -9 M${x} ${y} v-12 M${x} ${y} l5 -8`, '#55805a', 2, { opacity: 0.5 });
  });
  return picture('curio_street', WIDTH, HEIGHT, [
    ground.def,
    sun.def,
    `<clipPath id="way"><path d="${way}"/></clipPath>`,
    box(0, 0, WIDTH, HEIGHT, 0, { fill: ground.paint }),
    circle(344, 210, 330, { fill: sun.paint, opacity: 0.75 }),
    // Roofs in the background.
    ...[60, 190, 500, 640].map((x, i) =>
      group(
        `translate(${x} ${300 + (i % 2) * 24}) scale(0.9)`,
        roof(0, 110, 50, i % 2 ? '#6f7fa6' : '#7c8aae'),
        box(-72, 0, 144, 90, 0, { fill: '#8f9aba' }),
      ),
    ),
    path('M0 380 Q170 340 344 372 T688 366 V470 H0 Z', { fill: '#a7ab8c' }),
    path('M0 430 Q200 396 400 424 T688 420 V560 H0 Z', { fill: '#9fb086' }),
    ...tufts,
    path(way, { fill: '#cdb98f' }),
    `<g clip-path="url(#way)">${stones.join('')}</g>`,
    stroke(way, lighter('#cdb98f', 0.35), 4, { opacity: 0.6 }),
    pine(640, 560, 0.62, '#4f8a6c'),
    pine(36, 900, 0.6, '#5a9270'),
    blossom(648, 1120, 0.62),
    blossom(60, 500, 0.55, '#f3b3b4', -1),
    pine(660, 1380, 0.66, '#4f8a6c'),
    blossom(30, 1390, 0.6),
    // Lamps on strings across the street.
    stroke('M0 440 Q172 500 344 452 T688 446', '#7a4630', 2.5, { opacity: 0.7 }),
    ...[70, 170, 500, 610].map((x, i) => lamp(x, 484 - (i % 2) * 6, 0.4, 1)),
  ]);
}

/** The beam above the cabinets of a shop, with its name and the colour of its roof. */
const banner = (shop: number, word: string, color: string): Picture => {
  // The gradient runs from a lighter to a darker shade of the one colour passed in, and the trim
  // and name panel are darkened from it too, so a new shop needs only a single colour.
  const face = fade(lighter(color, 0.12), darker(color, 0.2));
  return picture(`curio_shop_${shop}`, 640, 150, [
    face.def,
    path('M0 40 C60 40 96 20 120 0 H520 C544 20 580 40 640 40 C622 66 600 70 576 66 H64 C40 70 18 66 0 40 Z', {
      fill: darker(color, 0.3),
    }),
    path('M96 10 L120 0 H520 L544 10 C570 30 596 38 620 40 H20 C44 38 70 30 96 10 Z', { fill: face.paint }),
    box(170, 46, 300, 92, 12, { fill: '#5e3d2a' }),
    box(178, 54, 284, 76, 8, { fill: darker(color, 0.45) }),
    box(183, 59, 274, 66, 6, { fill: 'none', stroke: '#e9b84c', strokeWidth: 3 }),
    brushed(word, 320, 112, 54, { fill: '#ffe9b0' }),
    lamp(88, 104, 0.62, 1),
    lamp(552, 104, 0.62, 1),
  ]);
};

/** The inside of a shop: shelves and a counter. */
function room(): Picture {
  const [width, height] = [960, 1700];
  const air = fade('#4a3a4f', '#6a4a48', '#8a5f4a');
  const light = glow('#ffd98a', '#ffd98a');
  const random = dice(9);
  // The tops of the shelves: 330, 480, 630 and so on to 1080, which leaves the last one clear of
  // the counter at 1240.
  const boards = Array.from({ length: 6 }, (_, i) => 330 + i * 150);
  // Nine vessels per shelf, with their feet at the shelf's y. They are 34 to 84 high, so they stay
  // below the board above, which leaves 136 of free space.
  const goods = boards.flatMap((y) =>
    Array.from({ length: 9 }, (_, i) => {
      // The steps of 104 with a shift of up to 20 keep neighbours at least 84 apart, more than the
      // widest vessel needs. The colour index relies on `random()` staying below 1; a result of 1
      // would give index 4 and no colour.
      const [x, high, color] = [
        60 + i * 104 + random() * 20,
        34 + random() * 50,
        ['#5f7f8f', '#8f6f5f', '#7f8f6f', '#8f5f6f'][Math.floor(random() * 4)],
      ];
      // The foot is 36 wide and the mouth 16. The control points at 0.6 and 0.8 of the height
      // swell the belly between them.
      return path(
        `M${x - 18} ${y} C${x - 28} ${y - high * 0.6} ${x - 10} ${y - high * 0.8} ${x - 8} ${y - high} H${x + 8} C${x + 10} ${y - high * 0.8} ${x + 28} ${y - high * 0.6} ${x + 18} ${y} Z`,
        { fill: color, opacity: 0.55 },
      );
    }),
  );
  // Goods come before boards and uprights, so the shelving stands in front of them. The uprights
  // end at 1250, and the counter, painted later from 1240, hides their ends.
  return picture('curio_room_bg', width, height, [
    air.def,
    light.def,
    box(0, 0, width, height, 0, { fill: air.paint }),
    ...goods,
    ...boards.map((y) => box(0, y, width, 14, 0, { fill: '#3f2a2a', opacity: 0.75 })),
    ...[0, 240, 480, 720, 945].map((x) => box(x, 200, 16, 1050, 0, { fill: '#3f2a2a', opacity: 0.75 })),
    circle(480, 700, 520, { fill: light.paint, opacity: 0.4 }),
    path('M0 1240 H960 V1700 H0 Z', { fill: '#6b4632' }),
    path('M0 1240 H960 V1264 H0 Z', { fill: '#a9764c' }),
    ...Array.from({ length: 8 }, (_, i) => box(i * 128, 1290, 4, 410, 0, { fill: '#4d3123', opacity: 0.6 })),
  ]);
}

/** A cabinet with an arched head: open, and its doors. */
const cabinet = (): Picture[] => {
  const [width, height] = [196, 420];
  const frame = 'M0 60 Q98 -24 196 60 V408 Q196 420 184 420 H12 Q0 420 0 408 Z';
  // The opening is 168 wide, from x 14 to 182, and its arch peaks at y 34. The door is cut to
  // these numbers, so alter them together.
  const inner = 'M14 70 Q98 -2 182 70 V404 H14 Z';
  const wood = fade('#a4653a', '#7d4728');
  const dark = fade('#3a2735', '#54384a');
  // One leaf covers the left half of the opening: 84 wide, low at the outer edge, high at the
  // middle, with the knob at x 74. The right half needs it mirrored.
  const leaf = [
    path('M0 36 Q42 0 84 0 V370 H0 Z', { fill: wood.paint, stroke: '#5e3421', strokeWidth: 4 }),
    path('M14 50 Q44 22 70 18 V146 H14 Z M14 166 H70 V354 H14 Z', { fill: 'none', stroke: '#c98d52', strokeWidth: 4 }),
    stroke('M26 86 L58 56 M26 116 L58 86 M30 206 H54 M30 236 H54 M30 266 H54 M30 296 H54', '#5e3421', 4, {
      opacity: 0.5,
    }),
    circle(74, 180, 8, { fill: '#ecb94e', stroke: '#5e3421', strokeWidth: 2 }),
  ];
  // The door is moved down by 34, so its outer corner at 36 meets the opening at 70 and its foot
  // at 370 meets 404. Both pictures include `wood.def` because each is separate and uses that
  // paint.
  return [
    picture('curio_cabinet', width, height, [
      wood.def,
      dark.def,
      path(frame, { fill: wood.paint, stroke: '#4d2a1a', strokeWidth: 4 }),
      path(inner, { fill: dark.paint }),
      ...[172, 288].map((y) => box(14, y, 168, 10, 0, { fill: '#8a5330' })),
    ]),
    picture('curio_cabinet_door', 84, height, [wood.def, group('translate(0 34)', ...leaf)]),
  ];
};

/** An eye that can see through doors. */
const eye = picture('curio_eye', 96, 96, [
  circle(48, 48, 45, { fill: '#3b2a5c', stroke: '#ecb94e', strokeWidth: 5 }),
  path('M12 48 Q48 12 84 48 Q48 84 12 48 Z', { fill: '#fdf3dc', stroke: '#2a1c3a', strokeWidth: 3 }),
  circle(48, 48, 17, { fill: '#6fc4d8', stroke: '#2a1c3a', strokeWidth: 3 }),
  circle(48, 48, 8, { fill: '#2a1c3a' }),
  circle(42, 42, 4.5, { fill: '#fff' }),
]);

/**
 * The calls run while the module loads, so the `const` helpers and `houses` must stay above this
 * list.
 */
export const marketArt: Picture[] = [
  street(),
  ...houses,
  banner(1, '杂货摊', '#b9513c'),
  banner(2, '古玩斋', '#3e8e7e'),
  banner(3, '奇珍阁', '#5a5fa0'),
  banner(4, '天宝楼', '#c0872e'),
  room(),
  ...cabinet(),
  eye,
];
