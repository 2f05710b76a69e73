/*
 * Draws the pictures for returning players: a courtyard at dusk with a round gate, the strings for
 * the lanterns, a page header, and the icons of the event. Helpers such as lantern, tree and tiles
 * return SVG strings in their own small coordinates, and the scenes place and scale them. Shapes
 * are listed from back to front, since later ones cover earlier ones. The shape of the strings
 * comes from the event's own code, so the drawn cords follow the same curve. The large gate is
 * exported apart from the rest.
 */
import { STRING_END, STRING_TOP, sag } from '../../src/activity/returning/lanterns';
import { box, circle, fade, glow, group, oval, type Picture, path, picture } from '../art/draw';
import { plate } from '../art/entries';
import { form, GOLD, pen, RED } from '../art/forms';
import { itemDrawing } from '../art/items';
import { signs } from '../art/signs';
import { round } from '../rigs/ink';

// The scene at dusk, with lights in the windows.
const [WIDE, HIGH] = [720, 1440];
/**
 * Centre of the round gate, used for its rings, its light and its clip. The house and the tea
 * behind it have fixed coordinates, so they have to be moved by hand if this changes.
 */
const [GATE_X, GATE_Y] = [360, 800];
const [WALL, TILE] = ['#8a5a58', '#3c3350'];
/**
 * Colours from the top of the sky down to the horizon.
 */
const dusk = ['#2c2d5c', '#5d3f72', '#b5626a', '#f0a065', '#fbd38a'] as const;

/** Fixed positions, so that the picture is the same in every build. */
const scatter = (count: number, place: (i: number, a: number, b: number) => string): string =>
  Array.from({ length: count }, (_, i) => place(i, (i * 61.8) % 100, (i * i * 7.31 + 11) % 100)).join('');

/**
 * The origin is the upper end of the cord, and the lantern hangs down to y 86. At size 1 and y 1
 * it therefore ends at 87, inside the icons that are 90 high. An unlit lantern has the same
 * outline in grey tones and no glow, so the two icons can replace each other without a jump.
 */
const lantern = (x: number, y: number, size: number, isLit: boolean): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    pen('M0 0 V10', '#4c3140', 3),
    form('M-12 10 H12 V17 H-12 Z', isLit ? GOLD : '#8c7f86'),
    form(round(0, 38, 25, 23), isLit ? '#f2763f' : '#75697a', 'M8 14 C30 26 30 52 8 62 H30 V14 Z'),
    isLit ? oval(-2, 40, 13, 16, { fill: '#ffe9a0', opacity: 0.9 }) : '',
    pen('M-11 18 Q-19 38 -11 58 M11 18 Q19 38 11 58', isLit ? '#b8472a' : '#574d5e', 2),
    form('M-12 59 H12 V66 H-12 Z', isLit ? GOLD : '#8c7f86'),
    pen('M-4 68 V82 M0 68 V86 M4 68 V82', isLit ? RED : '#75697a', 2.4),
  );

/**
 * The curve in d has to end at x 720, because the shape then drops straight to the bottom edge and
 * returns to x 0.
 */
const hill = (y: number, d: string, color: string): string => path(`M0 ${y} ${d} V${HIGH} H0 Z`, { fill: color });

/**
 * Only whole tiles of 24 are drawn. From 132 to 590 there is room for 19, which end at 588, and
 * the last 2 stay bare. Each tile is 28 high, 16 straight and 12 for the round end.
 */
const tiles = (from: number, to: number, y: number): string =>
  Array.from({ length: Math.floor((to - from) / 24) }, (_, i) =>
    path(`M${from + i * 24} ${y} h24 v16 a12 12 0 0 1 -24 0 Z`, { fill: i % 2 ? '#4a4060' : TILE }),
  ).join('');

/**
 * The origin is the foot of the trunk, so the tree grows into negative y. The light leaves come
 * last and lie on the dark ones.
 */
const tree = (x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path(
      'M-14 0 C-6 -90 -26 -150 -60 -210 L-48 -216 C-28 -180 -12 -160 -2 -150 C4 -190 30 -230 56 -250 L62 -240 C34 -206 18 -150 16 0 Z',
      {
        fill: '#4a3040',
      },
    ),
    ...[
      [-70, -226, 62],
      [-10, -266, 74],
      [62, -250, 60],
      [-40, -190, 50],
      [34, -196, 52],
    ].map(([cx, cy, r], i) => circle(cx, cy, r, { fill: i % 2 ? '#c9605c' : '#a84a58' })),
    ...[
      [-84, -246, 20],
      [-20, -296, 26],
      [52, -272, 20],
    ].map(([cx, cy, r]) => circle(cx, cy, r, { fill: '#e98a72', opacity: 0.8 })),
  );

/** A courtyard with an open round gate, and a warm light inside. */
function gate(): Picture {
  // The last colour is given twice, so the sky keeps one even tone in its lowest stretch.
  const sky = fade(...dusk, dusk[4]);
  const ground = fade('#d99a70', '#7d4e5a');
  const inside = glow('#fff6cf', '#ffb75c', 1);
  const light = glow('#ffdf95', '#ffb45a');
  const path1 = fade('#ffdf9c', '#c98a68');
  // The order of the layers hides the joins. The trees stand at y 850, but the wall is painted
  // later and covers the trunks from 700 down. The ground starts at 924, where the wall ends, and
  // cuts off the gate's ring, which reaches 934, and the light around it. Between the opening tag
  // with the clip and its closing tag, everything is cut to the circle of radius 120, so new parts
  // of the view belong between those two.
  return picture('return_gate', WIDE, HIGH, [
    sky.def,
    ground.def,
    inside.def,
    light.def,
    path1.def,
    box(0, 0, WIDE, HIGH, 0, { fill: sky.paint }),
    scatter(40, (i, a, b) =>
      circle(a * 7.2, b * 4.6, i % 5 ? 1.8 : 3, { fill: '#fff3d0', opacity: 0.3 + (i % 4) * 0.15 }),
    ),
    hill(700, 'Q120 560 260 660 T520 600 T720 650', '#8c5470'),
    hill(760, 'Q160 660 330 730 T720 700', '#74455f'),
    tree(70, 850, 1.25),
    tree(668, 850, 1.05),
    // The wall with its roof.
    box(0, 700, WIDE, 220, 0, { fill: WALL }),
    box(0, 880, WIDE, 44, 0, { fill: '#6b4450' }),
    path('M-10 700 L20 650 H700 L730 700 Z', { fill: TILE }),
    tiles(0, 720, 694),
    // The wall is higher above the gate.
    path('M160 700 V640 H560 V700 Z', { fill: WALL }),
    path('M120 640 Q170 628 196 580 H524 Q550 628 600 640 L590 656 H130 Z', { fill: TILE }),
    path('M196 580 H524 L512 564 H208 Z', { fill: '#55496d' }),
    tiles(132, 590, 650),
    // The round gate.
    circle(GATE_X, GATE_Y, 250, { fill: light.paint, opacity: 0.75 }),
    circle(GATE_X, GATE_Y, 134, { fill: '#d9a25e' }),
    circle(GATE_X, GATE_Y, 120, { fill: inside.paint }),
    // The view through the gate: a small house and hot tea.
    `<clipPath id="gate_round">${circle(GATE_X, GATE_Y, 120, {})}</clipPath><g clip-path="url(#gate_round)">`,
    path('M280 820 V772 H440 V820 Z', { fill: '#c9784e', opacity: 0.7 }),
    path('M256 774 Q290 764 306 734 H414 Q430 764 464 774 Z', { fill: '#8c4b46', opacity: 0.8 }),
    box(336, 780, 48, 44, 4, { fill: '#fff1b8' }),
    path('M240 820 H480 V940 H240 Z', { fill: '#f0b273' }),
    path('M330 820 H390 L430 940 H290 Z', { fill: '#ffe2a3' }),
    '</g>',
    // The ground in front of the gate, with the light on it.
    path(`M0 924 H720 V${HIGH} H0 Z`, { fill: ground.paint }),
    path(`M262 924 H458 L640 ${HIGH} H80 Z`, { fill: path1.paint, opacity: 0.75 }),
    ...[968, 1030, 1110, 1210].map((y, i) => pen(`M${250 - i * 42} ${y} H${470 + i * 42}`, '#b9785c', 3)),
    ...[
      [40, 948, 46],
      [104, 960, 34],
      [628, 952, 40],
      [690, 944, 48],
    ].map(([x, y, r]) => oval(x, y, r, r * 0.7, { fill: '#5d4a58' })),
    lantern(196, 716, 1.1, true),
    lantern(524, 716, 1.1, true),
  ]);
}

/** The two strings with lanterns. */
const cords = picture(
  'return_cords',
  660 + 2 * STRING_END,
  260 + STRING_TOP,
  [0, 1].map((row) => {
    // The 49 points are 20 apart and span 960. That covers the picture's width of 660 + 2 *
    // STRING_END as long as STRING_END is at most 150.
    const points = Array.from({ length: 49 }, (_, i) => {
      // Measured as sag expects it, with the string's overhang on the left below 0.
      const x = i * 20 - STRING_END;
      // Adding STRING_END again moves the point into the picture, so the first one lies at 0. The
      // second row hangs 118 lower with the same curve.
      return `${x + STRING_END} ${STRING_TOP + 24 + row * 118 + sag(x)}`;
    });
    // Joining with L gives one line of short straight pieces, as in M0 y L20 y, which looks like a
    // curve at this distance between points.
    return pen(`M${points.join(' L')}`, '#3c2a3c', 3);
  }),
);

/** The header of the pages: the same scene from a shorter distance. */
function banner(): Picture {
  const sky = fade('#4b3a6b', '#b5626a', '#f3aa69');
  const light = glow('#ffdf95', '#ffb45a');
  // The clip gives the header round corners of 18 and also cuts the lights, which reach below the
  // edge at 132. Both lanterns are drawn after their own light, so they stay clear in front of it.
  return picture('return_banner', 672, 132, [
    sky.def,
    light.def,
    `<clipPath id="return_banner_edge">${box(0, 0, 672, 132, 18)}</clipPath><g clip-path="url(#return_banner_edge)">`,
    box(0, 0, 672, 132, 0, { fill: sky.paint }),
    path('M0 96 Q120 60 260 90 T520 76 T672 92 V132 H0 Z', { fill: '#74455f' }),
    path('M420 132 V86 H640 V132 Z', { fill: WALL }),
    path('M400 88 Q430 82 446 60 H614 Q630 82 660 88 Z', { fill: TILE }),
    circle(530, 112, 64, { fill: light.paint }),
    box(504, 94, 52, 40, 4, { fill: '#ffe9a8' }),
    ...[444, 616].flatMap((x) => [circle(x, 108, 44, { fill: light.paint, opacity: 0.8 }), lantern(x, 84, 0.52, true)]),
    '</g>',
  ]);
}

/**
 * The circle touches all four edges of the picture, so no room is lost around the light.
 */
const ray = (): Picture => {
  const light = glow('#ffe39a', '#ff9d4a');
  return picture('return_light', 140, 140, [light.def, circle(70, 70, 70, { fill: light.paint })]);
};

/**
 * A fixed pair of colours for the icon plates. It is readonly, so the plates get a copy by
 * spreading it.
 */
const warm = ['#fff0cf', '#f2a35e'] as const;
const evening = ['#f4d9d2', '#b5626a'] as const;
/**
 * Shrinks a drawing for a plate: one that is 88 wide becomes about 58 wide and lies between x 19
 * and 77.
 */
const thing = (kind: string): string => group('translate(19 18) scale(0.66)', itemDrawing(kind));
const sign = (kind: string): string => group('translate(19 18) scale(0.66)', signs[kind][1]);
/**
 * Drawn in 88 × 88, so it serves both as a picture of its own and, made smaller, as the sign on a
 * plate. The white steam is added last.
 */
const bowl =
  form('M18 44 H70 C70 66 58 76 44 76 C30 76 18 66 18 44 Z', '#5fae98', 'M48 44 H72 V78 H46 Z') +
  form('M34 74 H54 V82 H34 Z', '#4d8f7d') +
  pen('M32 34 C26 26 38 22 32 12 M46 34 C40 26 52 22 46 12 M60 34 C54 26 66 22 60 12', '#ffffff', 4);

/** Icons of the event's pages, for its entrance and the main screen. */
const places = [
  plate('entry_return', [...warm], lantern(48, 8, 0.92, true)),
  plate('entry_find_back', [...evening], thing('speed')),
  plate('entry_return_days', [...warm], sign('calendar')),
  plate('entry_return_packs', [...warm], thing('gift')),
  plate('entry_return_shop', [...warm], thing('coin')),
  plate('entry_return_double', [...warm], thing('peach')),
  plate('entry_return_found', [...warm], group('translate(19 18) scale(0.66)', bowl)),
  plate('entry_return_way', [...evening], thing('scroll')),
];

/**
 * Halves a drawing of 88 × 88 to fill the 44 × 44 of a tab exactly.
 */
const tab = (name: string, drawing: string): Picture => picture(name, 44, 44, group('scale(0.5)', drawing));

/** Pictures for returning players. */
export const returnArt: Picture[] = [
  cords,
  banner(),
  ray(),
  picture('return_lantern_on', 60, 90, lantern(30, 1, 1, true)),
  picture('return_lantern_off', 60, 90, lantern(30, 1, 1, false)),
  picture('return_tea', 88, 88, bowl),
  ...places,
  tab('hghd_hglb_icon_hgqd', signs.calendar[1]),
  tab('hghd_hglb_icon_hglb', itemDrawing('gift')),
  tab('hghd_hglb_icon_dhsd', itemDrawing('coin')),
  tab('hghd_hglb_icon_flzh', itemDrawing('key')),
  tab('hghd_hglb_icon_jldb', itemDrawing('peach')),
];
/** Loaded only when it is shown, because it is large. */
export const returnGate: Picture[] = [gate()];
