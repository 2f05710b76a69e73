/*
 * Draws the pictures of the lucky boxes from vector shapes: backgrounds, the tray with its slots,
 * signs, bars, item icons and entries. Small helpers return pieces of a drawing, and the picture
 * calls give these a size and the name by which other tables refer to them. Within a picture the
 * pieces are painted in list order, so later ones cover earlier ones. A gradient has two halves:
 * its def has to be put into the same picture in which its paint is used as a fill. The exported
 * list at the end collects the results, and a new picture has to be added there too.
 */
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { plate } from '../art/entries';
import { cord, form, GOLD, glint, JADE, PAPER, pen, RED, WOOD } from '../art/forms';
import { itemDrawing } from '../art/items';
import { frame } from '../art/people';
import { round } from '../rigs/ink';

/**
 * The flat underside runs from 0 to 128 at y 44 before scaling, so x and y mark a point above its
 * left end and not the middle. With a size of 2 at (-60, 640), the underside spans x -60 to 196 at
 * y 728. The translation stands before the scale, which keeps the position independent of the
 * size.
 */
const cloud = (x: number, y: number, size: number, color: string, opacity = 1): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path('M0 44 C-30 44 -34 12 -4 10 C0 -18 46 -22 58 4 C74 -18 118 -10 116 16 C150 8 158 44 128 44 Z', {
      fill: color,
      opacity,
    }),
  );

/** A charm for luck, as it hangs from a branch. */
const charm = (x: number, y: number, size: number, word: string, paper = '#d8503f'): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    stroke('M0 -90 V-34', '#8c3427', 4),
    form('M0 -38 L38 0 L0 38 L-38 0 Z', paper, 'M0 -40 L40 0 L0 40 Z'),
    path('M0 -29 L29 0 L0 29 L-29 0 Z', { fill: 'none', stroke: '#ffe08a', strokeWidth: 2.5 }),
    brushed(word, 0, 13, 36, { fill: '#ffe9a8' }),
    stroke('M-5 40 V72 M0 40 V80 M5 40 V72', '#e9b84c', 4),
  );

/** A terrace above the clouds in the morning. */
function terrace(): Picture {
  // The picture size, the sky and the mirrored branch follow these two values. The hills, the
  // ground and the floor lines have the size written into their coordinates and must be adjusted
  // by hand.
  const [width, height] = [720, 1400];
  const sky = fade('#4aa3a2', '#8fd0c0', '#f7e7bd', '#fbd9a4');
  const sun = glow('#fffbe6', '#ffeab0');
  // The origin is the middle of the lower eaves: the walls reach 74 units below it and the upper
  // roof 104 above. At (108, 640) with size 0.8 the walls end near y 699, where a cloud painted
  // later veils their foot.
  const roof = (x: number, y: number, size: number): string =>
    group(
      `translate(${x} ${y}) scale(${size})`,
      path('M-96 0 C-60 -8 -44 -30 -30 -62 H30 C44 -30 60 -8 96 0 L84 12 H-84 Z', { fill: '#2f7d78' }),
      path('M-66 12 H66 V74 H-66 Z', { fill: '#d9836a' }),
      path('M-18 74 V36 Q0 16 18 36 V74 Z', { fill: '#8c4a3c' }),
      path('M-70 -62 C-40 -70 -30 -84 -20 -104 H20 C30 -84 40 -70 70 -62 Z', { fill: '#2f7d78' }),
      path('M-96 0 L-84 12 H84 L96 0 M-70 -62 H70', { fill: 'none', stroke: '#f2d28a', strokeWidth: 4 }),
    );
  // For side -1, the shift by the width and the negative scale turn x into 720 - x, so the twig's
  // tip at 178 appears at 542 and the blossoms move along with it.
  const branch = (side: 1 | -1): string =>
    group(
      `translate(${side > 0 ? 0 : width} 0) scale(${side} 1)`,
      stroke('M-20 250 C60 236 110 270 178 230 M60 244 C90 206 128 206 150 176', '#7a5442', 11),
      ...[
        [30, 232],
        [92, 252],
        [140, 184],
        [176, 226],
        [120, 214],
        [62, 216],
      ].map(
        ([x, y], i) =>
          Array.from({ length: 5 }, (_, k) => {
            // Five petals stand 72 degrees apart. Adding i, in radians, turns each blossom
            // differently, so that they don't look stamped. With radius 9 at a distance of 10 the
            // petals overlap, and the yellow centre is drawn over them last.
            const angle = (k / 5) * 2 * Math.PI + i;
            return circle(x + 10 * Math.cos(angle), y + 10 * Math.sin(angle), 9, {
              fill: i % 2 ? '#ffd3dc' : '#f9b4c3',
            });
          }).join('') + circle(x, y, 5, { fill: '#ffe08a' }),
      ),
    );
  // Painted from back to front. The paving gets its depth from lines that spread out: their
  // distance is 90 at y 812 and 190 at y 1400, symmetric about x 360, so the leftmost runs from x
  // 90 to -210.
  return picture('boxes_ground', width, height, [
    sky.def,
    sun.def,
    box(0, 0, width, height, 0, { fill: sky.paint }),
    circle(360, 560, 380, { fill: sun.paint, opacity: 0.95 }),
    path('M0 690 L120 560 L210 650 L330 520 L470 660 L580 560 L720 680 V900 H0 Z', { fill: '#7dbfb2', opacity: 0.6 }),
    roof(108, 640, 0.8),
    roof(632, 620, 0.66),
    cloud(-60, 640, 2, '#ffffff', 0.75),
    cloud(440, 660, 2.1, '#ffffff', 0.7),
    branch(1),
    branch(-1),
    path('M-40 850 Q360 770 760 850 V1400 H-40 Z', { fill: '#f4e6c6' }),
    path('M-40 850 Q360 770 760 850 V872 Q360 792 -40 872 Z', { fill: '#dcc391' }),
    ...Array.from({ length: 5 }, (_, i) =>
      stroke(`M-40 ${950 + 90 * i} Q360 ${880 + 90 * i} 760 ${950 + 90 * i}`, '#e3d0a4', 4),
    ),
    ...Array.from({ length: 7 }, (_, i) =>
      stroke(`M${360 + (i - 3) * 90} 812 L${360 + (i - 3) * 190} 1400`, '#e3d0a4', 4),
    ),
  ]);
}

/** Mist that covers the board while it is not used. */
function veil(): Picture {
  const mist = fade('#ffffff', '#fff3d8', '#ffeac4');
  // The three opaque clouds form the wavy upper edge. Their undersides lie between y 143 and 184,
  // below the 140 at which the filled body begins, so no gap opens between them. The body reaches
  // 10 units past the sides and the bottom to keep its edges out of view.
  return picture('boxes_clouds', 720, 900, [
    mist.def,
    cloud(-40, 60, 2.6, '#ffffff'),
    cloud(210, 20, 2.8, '#ffffff'),
    cloud(450, 70, 2.6, '#ffffff'),
    path('M-10 140 H730 V910 H-10 Z', { fill: mist.paint }),
    cloud(-60, 290, 2.2, '#ffffff', 0.7),
    cloud(430, 330, 2.4, '#ffffff', 0.7),
    cloud(40, 500, 2.4, '#ffffff', 0.5),
    cloud(460, 600, 2.2, '#ffffff', 0.5),
  ]);
}

function night(): Picture {
  // The second colour repeats the fill of the backdrop, so the two should change together.
  const ground = glow('#5a4a8a', '#1b1738', 1);
  // Sixteen rays at steps of 22.5 degrees complete the circle. They are 620 long because the
  // corners are about 515 away from the centre. The specks are placed by formula and not at
  // random, so each run draws the same picture: i = 1 gives x 309, y 97 and radius 2.
  return picture('boxes_night', 500, 900, [
    ground.def,
    box(0, 0, 500, 900, 0, { fill: '#1b1738' }),
    oval(250, 450, 330, 440, { fill: ground.paint }),
    ...Array.from({ length: 16 }, (_, i) =>
      group(
        `translate(250 450) rotate(${i * 22.5})`,
        path('M-16 0 L-60 -620 H60 L16 0 Z', { fill: '#ffe7a8', opacity: 0.05 }),
      ),
    ),
    ...Array.from({ length: 40 }, (_, i) =>
      circle((i * 61.8 * 5) % 500, (i * i * 37 + 60) % 900, 1 + (i % 3), { fill: '#ffe7a8', opacity: 0.5 }),
    ),
  ]);
}

/**
 * The same word is painted three times, from the widest outline to the bare letters; in another
 * order the wide strokes would hide the narrow ones. The last copy sits 2 units higher, which
 * leaves more of the dark outline visible below the letters.
 */
const title = picture('boxes_title', 460, 130, [
  cloud(36, 66, 1, '#ffffff', 0.9),
  cloud(306, 66, 0.9, '#ffffff', 0.9),
  brushed('气运宝匣', 230, 98, 100, { stroke: '#fff6da', strokeWidth: 20, strokeLinejoin: 'round', fill: '#fff6da' }),
  brushed('气运宝匣', 230, 98, 100, { stroke: '#8c3427', strokeWidth: 9, strokeLinejoin: 'round', fill: '#8c3427' }),
  brushed('气运宝匣', 230, 96, 100, { fill: '#ffd467' }),
]);

/**
 * The translucent box ends at y 402 and the wooden one at 396, so only a strip at the bottom shows
 * as a shadow.
 */
const tray = picture('boxes_tray', 404, 404, [
  box(4, 8, 396, 394, 30, { fill: '#2a1c3a', opacity: 0.2 }),
  box(2, 2, 400, 394, 30, { fill: '#a8693c', stroke: '#5d3a28', strokeWidth: 4 }),
  box(10, 10, 384, 378, 24, { fill: '#8a5232', stroke: '#e3b76a', strokeWidth: 3 }),
]);

/**
 * A rounded knob about 50 units across, centred on x 58, half the width of the slot. The character
 * painted on it uses the same x.
 */
const knob = 'M58 34 C74 34 84 46 84 58 C84 72 72 84 58 84 C44 84 32 72 32 58 C32 46 42 34 58 34 Z';
const slots = [
  picture('qybx_slot', 116, 116, [
    (() => {
      // The function is called on the spot so that the gradient stays local while its def and the
      // boxes that use it form one entry of the list.
      const lacquer = fade('#e86a54', '#b73c30');
      return (
        lacquer.def +
        box(4, 8, 108, 106, 18, { fill: '#2a1c3a', opacity: 0.25 }) +
        box(4, 4, 108, 106, 18, { fill: lacquer.paint, stroke: '#6e241d', strokeWidth: 4 })
      );
    })(),
    box(13, 13, 90, 88, 12, { fill: 'none', stroke: '#ffd98a', strokeWidth: 2.5 }),
    path('M20 40 V20 H40 M76 20 H96 V40 M96 74 V94 H76 M40 94 H20 V74', {
      fill: 'none',
      stroke: '#ffd98a',
      strokeWidth: 2.5,
    }),
    form(knob, GOLD, 'M58 34 C90 34 90 84 58 84 Z'),
    brushed('运', 58, 73, 40, { fill: '#8c3427' }),
  ]),
  picture('qybx_slot_open', 116, 116, [
    box(5, 5, 106, 106, 17, { fill: '#5d3626', stroke: '#42251b', strokeWidth: 3 }),
    box(9, 12, 98, 95, 13, { fill: '#74462f' }),
  ]),
];

// ---- contents of the slots

const seal = (color: string, dark: string): string =>
  form(
    'M44 6 C52 14 66 10 74 18 C80 28 76 38 82 46 C76 54 80 66 72 74 C62 80 52 76 44 84 C36 76 24 80 16 74 C8 66 12 54 6 46 C12 38 8 26 16 18 C24 10 36 14 44 6 Z',
    color,
    'M44 4 H90 V90 H44 C70 70 70 24 44 4 Z',
  ) +
  circle(44, 45, 26, { fill: '#fffaf0', opacity: 0.9 }) +
  brushed('福', 44, 60, 42, { fill: dark });
/**
 * The shaft comes first, because the ring overlaps its upper end.
 */
const key = [
  form('M38 38 H50 V80 H38 Z M50 56 H64 V65 H50 Z M50 70 H61 V79 H50 Z', '#ffd95e', 'M44 38 H52 V82 H44 Z'),
  form(`${round(44, 24, 20)} ${round(44, 24, 7)}`, '#ffd95e', 'M44 4 H70 V46 H44 Z'),
  glint('M29 22 Q30 12 40 9', 4),
];
/**
 * The rules of the event speak of both: two keys open a box, and the seals improve it. The seal is
 * passed as one string and the key as a list, and picture takes either.
 */
const found = [
  picture('qybx_cj_icon_pztsgreen', 88, 88, seal('#6fbf6a', '#286257')),
  picture('qybx_cj_icon_yaoshi', 88, 88, key),
];

/** Pennants with the level of the box. */
const pennants = (
  [
    ['zh', '#7fb8a6', '#286257', '凡'],
    ['purple', '#a883d6', '#5b3a8c', '灵'],
    ['orange', '#f2a24e', '#a0551a', '宝'],
    ['red', '#e05a48', '#8c2a20', '仙'],
  ] as const
).map(([name, color, dark, word]) =>
  picture(`qybx_cj_icon_pzts${name}`, 104, 140, [
    form('M14 20 H90 V122 L52 104 L14 122 Z', color, 'M60 20 H92 V126 L60 108 Z'),
    path('M22 28 H82 V108 L52 94 L22 108 Z', { fill: 'none', stroke: '#fff4d0', strokeWidth: 2.5 }),
    brushed(word, 52, 80, 56, { fill: dark, stroke: dark, strokeWidth: 8, strokeLinejoin: 'round' }),
    brushed(word, 52, 80, 56, { fill: '#fff8e2' }),
    cord('M8 18 H96', WOOD, 7),
    circle(8, 18, 6, { fill: GOLD }),
    circle(96, 18, 6, { fill: GOLD }),
  ]),
);
/**
 * These follow the colours of the purple, orange and red pennants; the first pennant, zh, has no
 * bar.
 */
const bars = (
  [
    ['p', '#c9a8f0', '#8a5cc4'],
    ['o', '#ffc886', '#ea8b34'],
    ['r', '#ff9f8c', '#d8442f'],
  ] as const
).map(([name, light, dark]) => {
  const shine = fade(light, dark);
  return picture(
    `qybx_cj_bm_progressBar_${name}`,
    40,
    18,
    [shine.def, box(0, 0, 40, 18, 9, { fill: shine.paint }), box(6, 3, 28, 4, 2, { fill: '#fff', opacity: 0.45 })],
    [12, 0, 16, 18],
  );
});

// ---- boxes to choose from

const niche = picture('boxes_niche', 312, 380, [
  (() => {
    // The wall's gradient and the light behind the figure are separate, so both defs are needed.
    // The light is centred at (156, 190), the middle of the picture, and the shelf is drawn after
    // it.
    const wall = fade('#fffaf0', '#f3e0b6');
    const light = glow('#fffdf0', '#ffeeb8');
    return (
      wall.def +
      light.def +
      box(4, 10, 304, 368, 28, { fill: '#2a1c3a', opacity: 0.18 }) +
      box(4, 4, 304, 368, 28, { fill: wall.paint, stroke: '#b98a4a', strokeWidth: 4 }) +
      box(13, 13, 286, 350, 21, { fill: 'none', stroke: '#e3c88c', strokeWidth: 2 }) +
      circle(156, 190, 118, { fill: light.paint })
    );
  })(),
  path('M30 276 H282 L296 300 H16 Z', { fill: '#c08550' }),
  path('M16 300 H296 V314 H16 Z', { fill: '#8f5a34' }),
]);
/**
 * The keys are the types of the boxes with a chosen reward in tables.ts, which refers to these
 * signs as boxes_name_ and the type. A new type needs an entry here as well as there, and a figure
 * in figures.ts.
 */
const names = { 101: '灵植匣', 201: '锦绣匣', 301: '福缘匣', 401: '灵玉匣' } as const satisfies Record<number, string>;
const nameSigns = Object.entries(names).map(([type, name]) =>
  picture(`boxes_name_${type}`, 220, 60, [
    path('M8 10 H212 L200 31 L212 52 H8 L20 31 Z', { fill: '#a8392e', stroke: '#ffd98a', strokeWidth: 2.5 }),
    brushed(name, 110, 46, 42, { fill: '#fff0c8' }),
  ]),
);

// ---- items

const slip = (color: string, dark: string, word: string): string[] => [
  form('M22 6 H66 V76 L55 70 L44 78 L33 70 L22 76 Z', color, 'M54 6 H68 V78 H54 Z'),
  path('M28 12 H60 V64', { fill: 'none', stroke: '#fff6d8', strokeWidth: 2, opacity: 0.7 }),
  circle(44, 38, 17, { fill: '#fff6d8' }),
  brushed(word, 44, 49, 29, { fill: dark }),
];
/**
 * Kept as a list of pieces because it is used twice: at full size for the item, and reduced for
 * the entry to the tasks.
 */
const ticket = slip('#f2c14e', '#8c3427', '启');
const voucher = slip('#5fae98', '#286257', '换');
/**
 * The shell lies behind the pearl, so it has to stay first.
 */
const pearl = [
  path('M10 62 C18 46 70 46 78 62 C74 80 14 80 10 62 Z', { fill: '#f3b9c4', stroke: '#3a332a', strokeWidth: 3 }),
  pen('M24 56 L30 74 M44 52 V77 M64 56 L58 74', '#d98a9a', 3),
  form(round(44, 38, 25), '#fff4fa', 'M54 12 C82 28 76 62 40 64 H84 V10 Z'),
  path('M26 44 C34 58 54 58 62 44 C58 60 30 62 26 44 Z', { fill: '#b8e0ea', opacity: 0.9 }),
  glint('M28 34 Q30 22 40 18', 5),
];

/**
 * Fits an item drawing of 88 units into an entry: at 0.66 it takes up about 58 units, from x 19 to
 * 77 and from y 17 to 75.
 */
const small = (drawing: readonly string[]): string => group('translate(19 17) scale(0.66)', ...drawing);

/** The pictures of the lucky boxes. */
export const boxArt: Picture[] = [
  terrace(),
  veil(),
  night(),
  title,
  tray,
  ...slots,
  ...found,
  ...pennants,
  ...bars,
  niche,
  ...nameSigns,
  picture('item_box_ticket', 88, 88, ticket),
  picture('item_box_voucher', 88, 88, voucher),
  picture('item_luck_pearl', 88, 88, pearl),
  frame(
    'head_frame_luck',
    ['#ffe6a0', '#e0604d', '#7a2c20'],
    group('translate(70 10) scale(0.34)', charm(0, 0, 1, '福')) +
      group('translate(14 126) scale(0.3)', form(round(0, 0, 34), JADE)) +
      group('translate(126 126) scale(0.3)', form(round(0, 0, 34), JADE)),
  ),
  plate('entry_box_gift', ['#fdeae2', '#f0ab98'], small([itemDrawing('chest_jade')].flat())),
  plate('entry_box_task', ['#fff3d6', '#f3c667'], small(ticket)),
  plate(
    'entry_box_odds',
    ['#f1e8f9', '#c9b2e2'],
    small([
      form('M14 10 H60 V78 H14 Z', PAPER, 'M44 8 H64 V80 H34 Z'),
      pen('M22 26 H52 M22 40 H52 M22 54 H42', RED, 5),
    ]),
  ),
];
