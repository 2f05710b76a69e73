/*
 * Draws the pictures of the opening celebration and collects them in openingArt, with the scene
 * under one key and the items, title, frame and entry under another. The small helpers return
 * pieces of SVG text in the coordinates of the picture around them, and picture() wraps a list of
 * such pieces under a name. The order in a list is the order of painting, so later pieces cover
 * earlier ones. A gradient has two halves: its def must be in the list of the picture whose shapes
 * use its paint. The item, title and frame names are repeated in the tables of the event and must
 * stay equal there.
 */
import { box, brushed, circle, fade, glow, group, type Picture, path, picture, stroke } from '../art/draw';
import { plate } from '../art/entries';
import { cord, form, GOLD, glint, INK, pen, RED } from '../art/forms';
import { frame } from '../art/people';

const [TILES, LACQUER, LIGHT] = ['#3f8f86', '#c8452f', '#ffd98a'];

// ---- the town gate on the evening of the celebration

/** A roof with upturned corners, given by its sides, ridge and eaves. */
function roof(left: number, right: number, ridge: number, eaves: number): string {
  // The ridge is shorter than the eaves by 34 on each side.
  const [from, to] = [left + 34, right - 34];
  // One line of tiles for each full 14 units of the ridge: the roof from 132 to 262 has a ridge
  // from 166 to 228, thus four lines, at 173, 187, 201 and 215.
  const tiles = Array.from({ length: Math.floor((to - from) / 14) }, (_, i) => {
    const x = from + 7 + i * 14;
    // The upper end is moved 6 units towards the middle, so that the lines spread downwards on
    // both halves: the line that ends at 173 starts at 179, the one at 201 starts at 195.
    return pen(`M${x + (x < (from + to) / 2 ? 6 : -6)} ${ridge} L${x} ${eaves}`, '#2b6a62', 2.2, 0.7);
  });
  // The outer corners lie 16 units above the eaves, and the curves through them make the roof turn
  // up. The path runs along the eaves from left to right and returns over the ridge.
  const slope = `M${left} ${eaves - 16} Q${left + 20} ${eaves + 2} ${left + 44} ${eaves} H${right - 44} Q${right - 20} ${eaves + 2} ${right} ${eaves - 16} Q${right - 30} ${eaves - 14} ${to} ${ridge} H${from} Q${left + 30} ${eaves - 14} ${left} ${eaves - 16} Z`;
  return [
    form(slope, TILES, `M${left} ${eaves - 8} H${right} V${eaves + 6} H${left} Z`),
    ...tiles,
    cord(`M${from - 2} ${ridge} H${to + 2}`, GOLD, 5),
  ].join('');
}

/**
 * Columns differ only in place, top and width. The shaft ends at 236 and the stone foot spans 226
 * to 242, so the foot must be drawn second to hide the lower end of the shaft.
 */
const column = (x: number, top: number, width = 16): string =>
  form(
    `M${x} ${top} H${x + width} V236 H${x} Z`,
    LACQUER,
    `M${x + width * 0.6} ${top} H${x + width} V236 H${x} V${top} Z`,
  ) + form(`M${x - 5} 226 H${x + width + 5} V242 H${x - 5} Z`, '#cfc3b0');

/**
 * A golden dot sits in the middle of each full 22 units. The gate beam of 176 has eight evenly
 * spaced dots, whereas a side beam of 84 has three and a plain rest of 18 at its right end.
 */
const beam = (x: number, y: number, width: number, height = 14): string =>
  form(`M${x} ${y} H${x + width} V${y + height} H${x} Z`, '#2f6f8a') +
  Array.from({ length: Math.floor(width / 22) }, (_, i) =>
    circle(x + 11 + i * 22, y + height / 2, 3.4, { fill: GOLD }),
  ).join('');

/**
 * The hills, houses and roads write 668 or 264 out in their paths, so another size must be changed
 * there as well.
 */
const [WIDTH, HEIGHT] = [668, 264];

/**
 * Here y is the line between roof and wall. The roof rises 20 above it and juts out 12 on each
 * side, and the wall goes down to the lower edge of the picture. A window takes 18 units, so a
 * width of 72 has four.
 */
const house = (x: number, y: number, width: number): string =>
  path(
    `M${x - 12} ${y} Q${x + 4} ${y - 4} ${x + 12} ${y - 20} H${x + width - 12} Q${x + width - 4} ${y - 4} ${x + width + 12} ${y} Z M${x} ${y} H${x + width} V264 H${x} Z`,
    { fill: '#3a2450' },
  ) +
  Array.from({ length: Math.floor(width / 18) }, (_, i) =>
    box(x + 7 + i * 18, y + 10, 8, 11, 2, { fill: LIGHT, opacity: 0.85 }),
  ).join('');

/**
 * Paints the scene from back to front: sky and stars, hills, houses, the glow, the road and last
 * the gate with its sides before its middle.
 */
function gate(): Picture {
  const sky = fade('#27204f', '#6d3a72', '#e8805a', '#ffc27a');
  const road = fade('#e9b27c', '#b9744f');
  const shine = glow('#ffe6a8', '#ffb35c');
  const stars = [
    [40, 30],
    [92, 66],
    [150, 22],
    [206, 52],
    [470, 28],
    [540, 60],
    [596, 24],
    [636, 74],
  ];
  // The clip path rounds the two upper corners with a radius of 22 and leaves the lower ones
  // square. The group that it applies to is opened in the same string and closed by the last
  // entry, so everything to be clipped has to stand between them.
  return picture('opening_gate', WIDTH, HEIGHT, [
    sky.def,
    road.def,
    shine.def,
    `<clipPath id="opening0">${path(`M0 ${HEIGHT} V22 Q0 0 22 0 H${WIDTH - 22} Q${WIDTH} 0 ${WIDTH} 22 V${HEIGHT} Z`)}</clipPath><g clip-path="url(#opening0)">`,
    box(0, 0, WIDTH, HEIGHT, 0, { fill: sky.paint }),
    ...stars.map(([x, y], i) => circle(x, y, 1.6 + (i % 3) * 0.7, { fill: '#fff3cf', opacity: 0.8 })),
    path('M0 196 L60 150 L118 184 L178 138 L240 190 L330 150 L420 190 L500 134 L566 180 L620 150 L668 186 V264 H0 Z', {
      fill: '#5b3266',
      opacity: 0.65,
    }),
    house(14, 186, 72),
    house(98, 200, 54),
    house(508, 198, 58),
    house(580, 182, 78),
    circle(334, 200, 170, { fill: shine.paint, opacity: 0.75 }),
    path('M214 264 L286 214 H382 L454 264 Z', { fill: road.paint }),
    box(0, 240, WIDTH, 24, 0, { fill: '#8a5144', opacity: 0.55 }),
    path('M196 264 L280 214 H388 L472 264 Z', { fill: road.paint }),
    // The sides are drawn behind the middle.
    column(158, 116, 13),
    column(497, 116, 13),
    beam(164, 132, 84),
    beam(420, 132, 84),
    roof(132, 262, 92, 122),
    roof(406, 536, 92, 122),
    column(238, 84, 18),
    column(412, 84, 18),
    beam(246, 148, 176, 16),
    roof(196, 472, 34, 78),
    form('M246 84 H422 V146 H246 Z', '#7c2a22'),
    box(252, 90, 164, 50, 5, { fill: 'none', stroke: GOLD, strokeWidth: 3 }),
    '</g>',
  ]);
}

/** The lantern hangs from its upper end. */
const lantern = picture('opening_lantern', 52, 92, [
  stroke('M26 0 V18', INK, 3),
  form('M16 16 H36 V23 H16 Z', GOLD),
  form(
    'M26 22 C48 22 50 32 50 42 C50 52 48 62 26 62 C4 62 2 52 2 42 C2 32 4 22 26 22 Z',
    '#e5513a',
    'M34 20 C56 26 56 60 34 64 C44 54 44 32 34 20 Z',
  ),
  pen('M26 23 C18 32 18 52 26 61 M26 23 C34 32 34 52 26 61', '#ffb06a', 2.4, 0.8),
  form('M16 60 H36 V66 H16 Z', GOLD),
  stroke('M22 68 V84 M26 68 V88 M30 68 V84', '#f2b544', 2.6),
  glint('M10 36 Q12 29 18 27', 3),
]);

/** Fireworks at their largest size. */
const burst = (name: string, color: string, rays: number): Picture => {
  // The glow fades within a single hue, since both of its colors are the same.
  const light = glow(color, color);
  // Each ray is drawn straight up from the center at 96, 96 and then turned by its share of the
  // circle, which is 22.5 degrees for 16 rays.
  const sparks = Array.from({ length: rays }, (_, i) => {
    // Long and short rays alternate. This needs an even number of rays, or two long ones would
    // meet where the circle closes. A long ray with its dot reaches 89 units, which stays inside
    // the half width of 96.
    const far = i % 2 ? 62 : 84;
    return group(
      `translate(96 96) rotate(${(i * 360) / rays})`,
      stroke(`M0 -26 Q3 -${far * 0.7} 0 -${far}`, color, i % 2 ? 3 : 4, { opacity: 0.85 }),
      circle(0, -far, i % 2 ? 3.4 : 5, { fill: '#fffbe8' }),
    );
  });
  return picture(name, 192, 192, [light.def, circle(96, 96, 80, { fill: light.paint, opacity: 0.5 }), ...sparks]);
};

// ---- window frame

const lacquer = (): Picture => {
  // Three faint boxes, moved down by 7, 5 and 3, overlap to a soft shadow. It ends at 101, which
  // is why the picture is higher than wide. The last argument describes a square from 34 to 62,
  // clear of the rounded corners, which end at 28.
  const ground = fade('#cf5540', '#8e2c25');
  return picture(
    'opening_cover',
    96,
    104,
    [
      ground.def,
      ...[7, 5, 3].map((fall) => box(2, 2 + fall, 92, 92, 26, { fill: '#2a1c3a', opacity: 0.07 })),
      box(2, 2, 92, 92, 26, { fill: ground.paint, stroke: '#5e1a17', strokeWidth: 2 }),
      box(5.5, 5.5, 85, 85, 22, { fill: 'none', stroke: '#f2c765', strokeWidth: 2.5 }),
    ],
    [34, 34, 28, 28],
  );
};

// ---- items

const cracker = (x: number, y: number, turn: number): string =>
  group(
    `translate(${x} ${y}) rotate(${turn})`,
    form('M-10 -24 H10 V24 H-10 Z', '#e0503c', 'M2 -26 H12 V26 H2 Z'),
    form('M-10 -15 H10 V-8 H-10 Z M-10 8 H10 V15 H-10 Z', GOLD),
  );
/**
 * The star is drawn around its own origin, so x and y give its center at any size.
 */
const spark = (x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    form('M0 -16 L4 -5 L15 -8 L7 1 L13 12 L2 7 L-6 15 L-5 4 L-16 1 L-6 -5 Z', '#ffe07a'),
  );
/**
 * Kept as a list of pieces for a field of 88 by 88, because the item, the head frame and the entry
 * all use it, the latter two scaled down. The upright cracker comes after the tilted ones to lie
 * in front.
 */
const crackers = [
  pen('M44 8 C52 18 40 26 46 36', '#8a5a1a', 4),
  cracker(28, 54, 24),
  cracker(60, 54, -24),
  cracker(44, 56, 0),
  spark(45, 13, 0.9),
];

const title = (): Picture => {
  const face = fade('#e2644c', '#a8322a');
  // The knobs are centered on the left and right edges of the plate, at 18 and 162.
  const knob = (x: number): string => circle(x, 28, 9, { fill: GOLD, stroke: '#7a2a1d', strokeWidth: 2.5 });
  return picture('title_opening', 180, 56, [
    face.def,
    box(18, 8, 144, 40, 9, { fill: face.paint, stroke: '#6b1f1a', strokeWidth: 2.5 }),
    box(23, 13, 134, 30, 6, { fill: 'none', stroke: '#ffd98a', strokeWidth: 1.8 }),
    knob(18),
    knob(162),
    brushed('开服元老', 90, 38, 27, { fill: '#fff1c4' }),
  ]);
};

/** The opening celebration: a gate, its lanterns and fireworks. */
export const openingArt: Record<string, Picture[]> = {
  opening: [
    gate(),
    lacquer(),
    lantern,
    burst('opening_burst_1', '#ffd463', 16),
    burst('opening_burst_2', '#ff9a8a', 14),
    burst('opening_burst_3', '#9fe6d0', 18),
  ],
  openingThings: [
    picture('item_celebration', 88, 88, crackers),
    picture('item_opening_title', 88, 88, [
      form('M30 42 L22 82 L34 74 L44 84 L54 74 L66 82 L58 42 Z', '#f2c765', 'M46 40 H66 V84 H46 Z'),
      form(
        'M44 6 L56 14 L70 14 L74 28 L82 40 L74 52 L70 62 L56 64 L44 70 L32 64 L18 62 L14 52 L6 40 L14 28 L18 14 L32 14 Z',
        RED,
      ),
      circle(44, 38, 21, { fill: GOLD, stroke: INK, strokeWidth: 3 }),
      brushed('元', 44, 49, 30, { fill: '#8c2f22' }),
    ]),
    title(),
    frame(
      'head_frame_opening',
      ['#ffe2a0', '#dd5b42', '#7a241c'],
      group('translate(49 96) scale(0.48)', ...crackers) + spark(16, 18, 0.8) + spark(124, 18, 0.8),
    ),
    plate('entry_opening', ['#ffe7c0', '#f0a06a'], group('translate(16 15) scale(0.72)', ...crackers)),
  ],
};
