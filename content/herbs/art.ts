/*
 * Draws the pictures of the herb event: a wide valley, a mortar and pestle, a single leaf, a vine,
 * and an incense burner. One leaf drawing serves the rack, the valley, the mortar, the vine and
 * the burner, changed only by size, turn and colour. The burner is drawn once and used twice, at
 * full size as an item and at 0.7 on the entry plate. Within each picture, later shapes cover
 * earlier ones, so the order of the lists matters.
 */
import { box, fade, group, type Picture, path, picture } from '../art/draw';
import { plate } from '../art/entries';
import { cord, form, GOLD, glint, oval, pen } from '../art/forms';

/**
 * The first is the usual colour of a leaf, the second its veins and the vine, the third the posts
 * of the rack. The rack lists its own leaf colours, so they do not follow a change here.
 */
const [LEAF, DEEP, WOOD] = ['#7fbf6a', '#4f8f4a', '#a9713f'];

/** A leaf that points up from 0, 0. */
const leaf = (x: number, y: number, size: number, turn: number, color = LEAF): string =>
  group(
    `translate(${x} ${y}) rotate(${turn}) scale(${size})`,
    form('M0 0 C-22 -14 -18 -44 0 -60 C18 -44 22 -14 0 0 Z', color, 'M0 0 C22 -14 18 -44 0 -60 Z'),
    pen('M0 0 V-44 M0 -16 L-8 -25 M0 -16 L8 -25 M0 -29 L-7 -37 M0 -29 L7 -37', DEEP, 2.4),
  );

/**
 * The stem stands on y 220, the lower edge of the valley. A height of 170 puts its top at y 50 and
 * gives 4 rings, at y 210, 174, 138 and 102.
 */
const bamboo = (x: number, height: number, width: number): string =>
  box(x, 220 - height, width, height, 3, { fill: '#9ccf86' }) +
  Array.from({ length: Math.floor(height / 36) }, (_, i) =>
    box(x - 1, 210 - i * 36, width + 2, 4, 2, { fill: '#6fa95c' }),
  ).join('');

/** A rack for drying herbs. */
const rack = (x: number, y: number): string =>
  group(
    `translate(${x} ${y})`,
    cord('M4 0 V92 M116 0 V92', WOOD, 6),
    ...[18, 58].map((top, row) =>
      [
        form(`M-6 ${top} H126 L118 ${top + 16} H2 Z`, '#dfb676'),
        ...Array.from({ length: 5 }, (_, i) =>
          leaf(
            14 + i * 23,
            top + 3,
            0.36,
            (i % 2 ? 24 : -20) + row * 8,
            ['#7fbf6a', '#d98a6a', '#b9a0d8'][(i + row) % 3],
          ),
        ),
      ].join(''),
    ),
  );

function valley(): Picture {
  const sky = fade('#bfe3dc', '#e6f3e0', '#fdf6e0');
  const grass = fade('#a9d184', '#78ad5c');
  // The clip group opens in one string and closes in the last, so everything between them gets the
  // rounded corners, and new shapes belong before the closing tag. The bamboo comes before the
  // grass, which hides the feet of the stems; the rack and the leaves come after it and stand in
  // front.
  return picture('herb_valley', 584, 220, [
    sky.def,
    grass.def,
    `<clipPath id="herb0">${box(0, 0, 584, 220, 16)}</clipPath><g clip-path="url(#herb0)">`,
    box(0, 0, 584, 220, 0, { fill: sky.paint }),
    path('M0 150 C60 70 110 40 150 84 C180 30 230 20 270 88 C330 30 380 44 420 92 C470 50 540 60 584 120 V220 H0 Z', {
      fill: '#8fc2b4',
      opacity: 0.55,
    }),
    path('M0 168 C90 110 190 120 270 152 C360 110 470 112 584 156 V220 H0 Z', { fill: '#8dbf9a', opacity: 0.8 }),
    ...[
      [30, 170, 9],
      [50, 200, 11],
      [72, 150, 8],
    ].map(([x, height, width]) => bamboo(x, height, width)),
    path('M0 190 C140 168 420 168 584 188 V220 H0 Z', { fill: grass.paint }),
    rack(112, 100),
    ...[
      [392, 196, 0.5, -24],
      [408, 198, 0.62, 4],
      [424, 197, 0.5, 28],
      [470, 204, 0.4, -14],
      [482, 204, 0.46, 18],
      [548, 200, 0.5, -10],
      [560, 201, 0.42, 22],
    ].map(([x, y, size, turn]) => leaf(x, y, size, turn)),
    oval(292, 202, 66, 8, { fill: '#2a1c3a', opacity: 0.18 }),
    '</g>',
  ]);
}

/**
 * The leaves come first, so that the bowl and its rim hide their lower ends and they seem to stick
 * out of the mortar.
 */
const mortar = picture('herb_mortar', 112, 108, [
  leaf(28, 34, 0.5, -34),
  leaf(86, 34, 0.5, 32, '#d98a6a'),
  form(
    'M8 30 H104 C104 66 88 88 74 92 L80 102 H32 L38 92 C24 88 8 66 8 30 Z',
    '#cfd6d2',
    'M72 28 H106 V104 H60 C90 84 86 50 72 28 Z',
  ),
  form('M4 22 H108 V36 H4 Z', '#e3e8e4', 'M78 22 H108 V36 H78 Z'),
  pen('M30 58 Q56 68 82 58', '#8fa39a', 4),
  glint('M20 44 Q22 60 30 70', 4),
]);
/**
 * A picture of its own, so it can be placed and moved apart from the mortar. The thick end is at
 * the bottom.
 */
const pestle = picture('herb_pestle', 28, 104, [
  form('M9 6 Q14 0 19 6 L21 74 H7 Z', '#e3e8e4', 'M15 2 L21 74 H15 Z'),
  form('M3 74 H25 Q27 98 14 101 Q1 98 3 74 Z', '#cfd6d2', 'M15 74 H26 Q27 98 14 101 Z'),
]);

/** An incense burner with herbs. */
const fragrance = [
  pen('M44 30 C34 22 54 16 44 6 M58 30 C52 24 64 20 58 12 M30 30 C24 24 36 20 30 12', '#9ccfc0', 5),
  form('M18 40 H70 C74 62 62 72 44 72 C26 72 14 62 18 40 Z', '#5fae98', 'M52 38 H72 V74 H42 C58 66 60 50 52 38 Z'),
  form('M14 34 H74 V43 H14 Z', GOLD),
  form('M28 70 L24 82 M60 70 L64 82', GOLD),
  form('M24 70 H34 L30 82 H22 Z M54 70 H64 L66 82 H58 Z', GOLD),
  leaf(44, 66, 0.36, 0, '#d6efc8'),
];

/** Pictures of the herb event: a valley, a mortar and herbal items. */
export const herbArt: Record<string, Picture[]> = {
  herbs: [
    valley(),
    mortar,
    pestle,
    picture(
      'herb_leaf',
      32,
      32,
      group('translate(16 30) scale(0.46)', path('M0 0 C-22 -14 -18 -44 0 -60 C18 -44 22 -14 0 0 Z', { fill: LEAF })),
    ),
    picture('herb_vine', 64, 116, [
      pen('M32 0 C44 30 20 58 32 88 C36 98 34 108 32 116', DEEP, 7),
      leaf(30, 58, 0.42, -70),
      leaf(34, 62, 0.42, 70),
    ]),
  ],
  herbThings: [
    picture('item_fragrance', 88, 88, fragrance),
    plate('entry_herbs', ['#eaf5da', '#a9d184'], group('translate(17 14) scale(0.7)', ...fragrance)),
  ],
};
