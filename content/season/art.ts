/*
 * Draws the pictures of the flower fair from a few shared shapes and sorts them into named sets.
 * Most are built once while the module loads, so a shape or colour has to be defined above the
 * first picture that uses it. The window entries are drawn anew for each landscape, and the number
 * of the season, counted from 1, ends the names of both set and picture. The scenes come
 * ready-made from their own module and are merged into the same record. Wheel parts and small
 * items form two sets that all seasons share.
 */
import { box, brushed, circle, fade, group, type Picture, path, picture } from '../art/draw';
import { plate } from '../art/entries';
import { cord, form, glint, oval, pen } from '../art/forms';
import { itemDrawing } from '../art/items';
import { darker, lighter, round } from '../rigs/ink';
import { qualityTones } from '../theme/palette';
import { type Landscape, landscapes, shares } from './landscapes';
import { cardArt, scenes } from './scenes';

/**
 * ROSE, DEEP and LEAF have the same values as the bloom of spring in the landscapes, but are
 * separate copies: a change there does not reach the items drawn here.
 */
const [ROSE, DEEP, GOLD, LEAF] = ['#f6b3c2', '#e98aa3', '#ffd873', '#7db58a'];

/** Points up from 0, 0. */
const PETAL = 'M0 0 C-26 -12 -30 -46 0 -62 C30 -46 26 -12 0 0 Z';
/**
 * Spreads copies evenly around 0, 0, so draw has to place its shape relative to that centre. Five
 * copies stand at 0, 72, 144, 216 and 288 degrees.
 */
const ring = (count: number, draw: (i: number) => string, first = 0): string =>
  Array.from({ length: count }, (_, i) => group(`rotate(${first + (i * 360) / count})`, draw(i))).join('');
/**
 * Size 1 gives petals 62 long, so a blossom of size 0.3 reaches about 19 from its centre. The
 * golden middle comes last to hide the feet of the petals.
 */
const blossom = (x: number, y: number, size: number, color = ROSE): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    ring(5, () => form(PETAL, color, 'M0 0 C26 -12 30 -46 0 -62 Z')),
    form(round(0, 0, 12), GOLD),
  );

// ---- items

const dew = [
  form('M30 12 H58 V24 H30 Z', '#d8b27a'),
  form(
    'M34 24 H54 C54 34 72 40 72 58 C72 74 60 80 44 80 C28 80 16 74 16 58 C16 40 34 34 34 24 Z',
    '#d6eef0',
    'M50 24 H76 V84 H40 C62 78 66 44 50 24 Z',
  ),
  path('M19 56 Q44 48 69 56 C70 72 58 77 44 77 C30 77 18 72 19 56 Z', { fill: ROSE }),
  blossom(44, 62, 0.24, '#fffaf0'),
  glint('M25 52 Q27 44 33 40'),
];
/**
 * The blossom sits at 44, 50, where the two lines of the flap meet, and covers the joint like a
 * seal.
 */
const letter = [
  form('M10 22 H78 V70 H10 Z', '#fff3dc', 'M10 58 H78 V70 H10 Z'),
  pen('M12 24 L44 50 L76 24', '#b98a52', 3),
  blossom(44, 50, 0.3),
];
/**
 * Scales from the foot at 44, 80, so a smaller petal stays on the same spot. At size 1 it is 62 ×
 * 1.12, about 69 high, and its tip ends near 11 in the picture of 88.
 */
const timePetal = (size = 1): string =>
  group(
    `translate(44 80) scale(${1.12 * size})`,
    form(PETAL, ROSE, 'M0 0 C26 -12 30 -46 0 -62 Z', 'M-18 -24 Q-20 -44 -6 -54 Q-12 -38 -10 -22 Z'),
    pen('M0 -8 V-40', DEEP, 2.6),
  );

// ---- the flower with four petals that is needed to spin the wheel

const slot = picture('season_slot', 160, 160, [
  circle(80, 80, 78, { fill: '#fffaf0', opacity: 0.85 }),
  group(
    'translate(80 80)',
    ring(4, () =>
      path('M0 -6 C-28 -18 -32 -52 0 -70 C32 -52 28 -18 0 -6 Z', {
        fill: '#e5d9c3',
        stroke: '#cdb98f',
        strokeWidth: 2.5,
        strokeDasharray: '6 5',
      }),
    ),
  ),
  circle(80, 80, 11, { fill: GOLD, stroke: '#c99a3a', strokeWidth: 2.5 }),
]);
/** Rotates around its foot. */
const grown = picture('season_petal_grown', 68, 76, [
  group(
    'translate(34 74) scale(1.08)',
    form(PETAL, ROSE, 'M0 0 C26 -12 30 -46 0 -62 Z'),
    pen('M0 -10 V-40', DEEP, 2.6),
  ),
]);
/**
 * The second path repeats the right half of the petal in the deeper colour at half strength, which
 * gives it a fold. One picture per landscape, numbered from 1; the list in pictures.ts has to keep
 * the same names.
 */
const falling = landscapes.map(({ bloom: [petal, deep] }, i) =>
  picture(`season_petal_${i + 1}`, 32, 32, [
    path('M16 30 C4 24 4 8 16 2 C28 8 28 24 16 30 Z', { fill: petal }),
    path('M16 30 C22 22 22 10 16 2 C28 8 28 24 16 30 Z', { fill: deep, opacity: 0.5 }),
  ]),
);
const bubble = picture('season_bubble', 132, 132, [
  circle(66, 66, 63, { fill: '#fffdf6', opacity: 0.72 }),
  circle(66, 66, 62, { fill: 'none', stroke: '#f2c9d2', strokeWidth: 4 }),
  path('M22 48 Q32 22 58 15', { fill: 'none', stroke: '#fff', strokeWidth: 7, strokeLinecap: 'round' }),
]);

// ---- the wheel

const SIZE = 520;
/**
 * signs, grounds, marks and shares are all read with the index of the season, so they must keep
 * the same order and length as landscapes.
 */
const signs = ['春', '夏', '秋', '冬'];
const grounds = [
  ['#fde0e6', '#f3a9bc'],
  ['#dff0d0', '#8fc48a'],
  ['#fdeac2', '#edb95e'],
  ['#dcecf6', '#93bcdb'],
];
/**
 * Each mark is drawn around 0, 0, because the wheel first moves it out to the edge and then turns
 * it into place.
 */
const marks = [
  (): string => blossom(0, 0, 0.34),
  (): string => form('M0 22 C-30 14 -30 -16 0 -24 C30 -16 30 14 0 22 Z', LEAF, '', ''),
  (): string => form('M0 22 L-20 6 L-26 -14 L-8 -10 L0 -26 L8 -10 L26 -14 L20 6 Z', '#d9763f'),
  (): string => ring(6, () => pen('M0 0 V-22 M0 -14 L-6 -20 M0 -14 L6 -20', '#ffffff', 4.5)),
];
/** A whole disc each. The wheel shows its part from 3 o'clock on, with the season's name in the middle, between the marks. */
const discs = grounds.map(([light, deep], i) => {
  const ground = fade(light, deep);
  // An even count leaves the middle of the part free for the name. A share of 16 gives 2 marks,
  // while 24, 28 and 32 give 4 each; a share below 12 would get none.
  const count = 2 * Math.floor(shares[i] / 12);
  // One percent is 3.6 degrees. Spring's 16 percent take 57.6 degrees, so its 2 marks are 28.8
  // apart. With the half step and the start at 90 they stand at 104.4 and 133.2, on either side of
  // the middle at 118.8.
  const step = (3.6 * shares[i]) / count;
  return picture(`season_wheel_${i + 1}`, SIZE, SIZE, [
    ground.def,
    circle(260, 260, 258, { fill: ground.paint }),
    circle(260, 260, 150, { fill: light, opacity: 0.45 }),
    group(
      'translate(260 260)',
      ...Array.from({ length: count }, (_, k) =>
        group(`rotate(${90 + (k + 0.5) * step}) translate(0 -226)`, marks[i]()),
      ),
    ),
  ]);
});
/**
 * Ring and sign are darker tones of the season's own ground, so a new ground colour carries over
 * to its name.
 */
const names = signs.map((sign, i) =>
  picture(`season_name_${i + 1}`, 84, 84, [
    circle(42, 42, 39, { fill: '#fffaf0', stroke: darker(grounds[i][1], 0.25), strokeWidth: 5 }),
    brushed(sign, 42, 61, 54, { fill: darker(grounds[i][1], 0.6) }),
  ]),
);
/**
 * The even-odd rule cuts a hole of radius 258 out of a disc of radius 296, and that hole is as
 * large as the wheel discs. Each arc ends 0.1 beside its start, since an SVG arc between two equal
 * points draws nothing. The 16 dots lie at 277, halfway between the two edges.
 */
const rim = (): Picture => {
  const gold = fade('#fbe3a0', '#d99c3c');
  return picture('season_rim', 600, 600, [
    gold.def,
    path('M300 4 A296 296 0 1 1 299.9 4 Z M300 42 A258 258 0 1 0 300.1 42 Z', {
      fill: gold.paint,
      fillRule: 'evenodd',
      stroke: '#8a5f1c',
      strokeWidth: 5,
    }),
    group(
      'translate(300 300)',
      ring(16, (i) => circle(0, -277, 8, { fill: i % 2 ? '#fffaf0' : ROSE, stroke: '#8a5f1c', strokeWidth: 2.5 })),
    ),
  ]);
};
/**
 * The tip is at the bottom, at 48, 116, so the picture belongs above what it points to.
 */
const pointer = picture('season_pointer', 96, 120, [
  form('M48 116 L18 58 C4 26 26 6 48 6 C70 6 92 26 78 58 Z', '#d9614e', 'M48 6 C70 6 92 26 78 58 L48 116 Z'),
  blossom(48, 42, 0.4, '#fffaf0'),
]);
const hub = picture('season_hub', 120, 120, [
  circle(60, 60, 56, { fill: '#fffaf0', stroke: '#c99a3a', strokeWidth: 6 }),
  blossom(60, 62, 0.62),
]);

// ---- icons of the main window

/** The icons, in the colours of the current season's flower. */
const drawEntries = ({ bloom: [petal, deep, leaf], jar }: Landscape) => ({
  flower: [
    ...[-62, 62, -32, 32, 0].map((angle) =>
      group(`translate(100 96) rotate(${angle}) scale(1.35)`, form(PETAL, petal, 'M0 0 C26 -12 30 -46 0 -62 Z')),
    ),
    group('translate(100 98) scale(0.9)', form(PETAL, deep, 'M0 0 C26 -12 30 -46 0 -62 Z')),
    form('M66 92 H134 L124 118 H76 Z', jar, 'M110 92 H134 L124 118 H104 Z'),
  ],
  stall: [
    cord('M40 34 V112 M160 34 V112', '#a9713f', 7),
    form('M22 40 L40 8 H160 L178 40 Z', '#e58672', 'M100 8 H160 L178 40 H100 Z'),
    ...[0, 1, 2, 3].map((i) => form(`M${22 + i * 39} 40 h39 a19.5 16 0 0 1 -39 0 Z`, i % 2 ? '#fffaf0' : '#e58672')),
    form('M26 84 H174 V116 H26 Z', '#c08a50', 'M26 102 H174 V116 H26 Z'),
    blossom(62, 78, 0.42, petal),
    blossom(100, 74, 0.5, '#fbe3a0'),
    blossom(140, 78, 0.42, deep),
  ],
  notes: [
    form('M44 14 H150 V114 H44 Z', '#fffaf0', 'M44 100 H150 V114 H44 Z'),
    form('M36 14 H58 V114 H36 Z', leaf),
    pen('M74 40 H134 M74 60 H134 M74 80 H112', '#cdb98f', 6),
    pen('M74 40 l8 8 l14 -18', '#3e8e7e', 7),
    blossom(146, 94, 0.5, petal),
  ],
  gift: [
    form('M48 48 H152 V116 H48 Z', petal, 'M110 48 H152 V116 H110 Z'),
    form('M40 32 H160 V54 H40 Z', lighter(petal, 0.3), 'M110 32 H160 V54 H110 Z'),
    form('M90 32 H110 V116 H90 Z', GOLD),
    form('M100 32 C74 -4 44 14 62 30 Z M100 32 C126 -4 156 14 138 30 Z', GOLD),
    blossom(100, 30, 0.34, '#fffaf0'),
  ],
});
/**
 * The round plates of the shop and the packs use spring's colours in all seasons. Only entriesOf
 * redraws these icons for each landscape.
 */
const { stall, gift } = drawEntries(landscapes[0]);

/**
 * In the order of the entries: flower, stall, notes, gift.
 */
const entryGrounds = [
  ['#fdf0e0', '#f9d3cf'],
  ['#fdf0e0', '#f6dfae'],
  ['#f3f6e0', '#cfe3c0'],
  ['#fdf0ea', '#e6d3ea'],
];
/**
 * The local stall and gift hide the spring versions above, so the icons follow the given
 * landscape. The position in the list ends the picture's name: entry 2 of season 3 is
 * season_entry_3_2. Reordering the list therefore changes which icon a name shows.
 */
function entriesOf(landscape: Landscape, number: number): Picture[] {
  const { flower, stall, notes, gift } = drawEntries(landscape);
  return [flower, stall, notes, gift].map((drawing, i) => {
    const ground = fade(...entryGrounds[i]);
    return picture(`season_entry_${number}_${i + 1}`, 316, 148, [
      ground.def,
      box(0, 0, 316, 148, 16, { fill: ground.paint }),
      oval(158, 132, 96, 10, { fill: '#2a1c3a', opacity: 0.12 }),
      group('translate(58 12)', ...drawing),
      ...[
        [30, 40],
        [286, 34],
        [264, 104],
        [44, 108],
      ].map(([x, y]) =>
        group(`translate(${x} ${y}) scale(0.4)`, path(PETAL, { fill: landscape.bloom[0], opacity: 0.7 })),
      ),
    ]);
  });
}

// ---- titles and frames

const [, , , , , , tones] = qualityTones;
/**
 * The box has no fill, so the middle stays open for the portrait. A stroke of 6 over one of 10
 * leaves a dark edge of 2 on both sides. The blossoms come last and lie on top of the border:
 * three small ones per side and a larger one in each corner.
 */
const wreath = (): Picture => {
  const metal = fade('#fbe3a0', '#dba544');
  const corners = [
    [16, 16],
    [124, 16],
    [16, 124],
    [124, 124],
  ];
  return picture('head_frame_blossom', 140, 140, [
    metal.def,
    box(6, 6, 128, 128, 30, { fill: 'none', stroke: '#5f8a4a', strokeWidth: 10 }),
    box(6, 6, 128, 128, 30, { fill: 'none', stroke: '#9ccf86', strokeWidth: 6 }),
    ...[70, 40, 100].flatMap((at) => [
      blossom(at, 7, 0.16, '#fffaf0'),
      blossom(at, 133, 0.16, '#fffaf0'),
      blossom(7, at, 0.16, '#fffaf0'),
      blossom(133, at, 0.16, '#fffaf0'),
    ]),
    ...corners.map(([x, y]) => blossom(x, y, 0.32)),
  ]);
};
/**
 * The outline falls back to DEEP if the palette has no seventh quality or that quality lacks a
 * third tone.
 */
const title = (): Picture => {
  const face = fade('#fdeef1', ROSE);
  return picture('title_blossom', 180, 56, [
    face.def,
    box(22, 10, 136, 36, 18, { fill: face.paint, stroke: tones?.[2] ?? DEEP, strokeWidth: 2.5 }),
    blossom(22, 28, 0.3),
    blossom(158, 28, 0.3),
    brushed('惜花人', 90, 38, 27, { fill: '#7a2f45' }),
  ]);
};

const things = [
  picture('item_flower_dew', 88, 88, dew),
  picture('item_flower_letter', 88, 88, letter),
  picture('item_time_petal', 88, 88, timePetal()),
  picture('item_blossom_title', 88, 88, [
    form('M30 40 L22 82 L34 74 L44 84 L54 74 L66 82 L58 40 Z', '#d9614e', 'M46 40 H66 V84 H46 Z'),
    blossom(44, 38, 0.56),
  ]),
];

/** Pictures of the flower fair: its garden, wheel and items. */
export const seasonArt: Record<string, Picture[]> = {
  ...scenes,
  ...Object.fromEntries(landscapes.map((one, i) => [`seasonEntries${i + 1}`, entriesOf(one, i + 1)])),
  seasonWheel: [...discs, ...names, rim(), pointer, hub],
  season: [
    ...things,
    slot,
    grown,
    ...falling,
    bubble,
    wreath(),
    title(),
    cardArt,
    plate('main_icon_jijiehuodong_1', ['#fdeef1', '#f3a9bc'], blossom(48, 50, 0.5, '#fffaf0')),
    plate('entry_season_log', ['#fff3d6', '#f3c667'], group('translate(19 18) scale(0.66)', itemDrawing('scroll'))),
    plate('entry_season_shop', ['#fdeef1', '#f0ab98'], group('translate(14 18) scale(0.34)', ...stall)),
    plate('entry_season_pack', ['#f1e8f9', '#c9b2e2'], group('translate(14 18) scale(0.34)', ...gift)),
    plate('entry_season_odds', ['#e3f2eb', '#8fc7b8'], group('translate(26 26) scale(0.5)', itemDrawing('manual'))),
  ],
};
