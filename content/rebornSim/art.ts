/*
 * Draws the still pictures of the reborn game as SVG fragments, all built once while the module
 * loads. Small helpers fix the ink colour and the picture size, and the later sections combine
 * them into two full-size scenes, small interface parts, chapter titles and banners, and the
 * pictures of the hub. Titles and banners both come from the chapter list and take their numbers
 * from its order. The hub reuses the landscape and adds a wheel that scales with its radius. SVG
 * paints in document order, so the sequence of the pieces in each list decides what covers what.
 */
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture, stroke, veil } from '../art/draw';
import { crane, disc, drift, HEIGHT, mist, pine, range, sky, WIDTH } from '../art/scenes/land';

const INK = '#3b3a3c';

// ---- grounds: ink on paper, with one red sun

const scene = (name: string, ...content: string[]): Picture => picture(name, WIDTH, HEIGHT, content);
const wash = (d: string, opacity: number): string => path(d, { fill: INK, opacity });

/**
 * The pieces run from far to near: sky and sun first, then ranges in ever darker ink with mist
 * laid between them, and the two washes at the foot. Moving a mist before its range would let the
 * range cover it.
 */
const ground = scene(
  'reborn_bg',
  sky('#f4eddc', '#efe5cd', '#dcd2bb'),
  disc(700, 300, 74, '#c9513d', 0.16),
  range(11, 760, 420, 5, '#b9b7ae', '#efe6d0'),
  mist(560, 320, '#f5eede', 0.9),
  range(5, 1040, 380, 4, '#8d8d88', '#ebe1ca'),
  mist(860, 300, '#f3ecda', 0.9),
  range(8, 1420, 320, 4, '#66696a', '#e2d8c2'),
  mist(1180, 420, '#f0e8d5', 0.95),
  wash('M0 1520 C180 1470 330 1540 520 1500 S840 1470 960 1530 V1700 H0 Z', 0.3),
  wash('M0 1600 C200 1560 420 1620 640 1580 S880 1580 960 1600 V1700 H0 Z', 0.35),
  // Beside the titles, not behind them.
  crane(186, 470, 0.9),
  crane(246, 425, 0.6),
  pine(110, 1500, 1.5, '#4b5250', '#4a4440'),
  drift(4, 16, '#c9513d', 300, 5),
);

/**
 * Paths of the lightning. They end at y 880 or higher, above the flat ground that begins at y 1000
 * in the storm scene, so the ground cuts none of them off.
 */
const bolts = [
  'M250 0 L300 260 L240 280 L340 600 L290 610 L380 880',
  'M720 0 L660 300 L730 320 L620 640',
  'M480 0 L500 180 L450 200 L520 420',
];
/**
 * Each bolt is stroked twice, first 18 wide and faint as a glow, then 5 wide in white as the core.
 * The two boxes repeat the last colour of the range before them, so land and flat ground join
 * without a seam; change both colours together. The seven clouds sit 170 apart, from x -20 to
 * 1000, at heights that cycle through 40, 86 and 132.
 */
const storm = scene(
  'reborn_storm',
  sky('#171a28', '#333a55', '#7a7f94'),
  range(11, 1000, 420, 5, '#3a4058', '#5d647c'),
  bolts.map((bolt) => stroke(bolt, '#c9d6ff', 18, { opacity: 0.25 }) + stroke(bolt, '#ffffff', 5)).join(''),
  box(0, 1000, WIDTH, HEIGHT - 1000, 0, { fill: '#5d647c' }),
  range(8, 1420, 420, 4, '#20242f', '#474d62'),
  box(0, 1420, WIDTH, HEIGHT - 1420, 0, { fill: '#474d62' }),
  [0, 1, 2, 3, 4, 5, 6]
    .map((i) => oval(i * 170 - 20, 40 + (i % 3) * 46, 190, 110, { fill: '#12141f', opacity: 0.75 }))
    .join(''),
  wash('M0 1480 C220 1420 380 1500 560 1450 S860 1440 960 1490 V1700 H0 Z', 0.9),
);

// ---- small things

const plate = picture(
  'reborn_plate',
  72,
  36,
  [path('M10 3 H62 Q70 4 69 17 Q70 32 60 33 H12 Q2 33 3 18 Q2 5 10 3 Z', { fill: '#fff' })],
  [24, 12, 24, 12],
);

/**
 * The outline has no closing Z: it runs from 90 8 round to 82 9, and its round caps almost meet,
 * which gives the look of a single brush stroke.
 */
const round = picture('reborn_round', 180, 180, [
  circle(90, 90, 84, { fill: '#efe5cd' }),
  path('M90 8 C140 6 174 44 172 92 C170 140 134 174 88 172 C42 170 8 136 10 88 C12 42 46 10 82 9', {
    fill: 'none',
    stroke: INK,
    strokeWidth: 7,
    strokeLinecap: 'round',
    opacity: 0.85,
  }),
  path('M24 124 C50 104 74 118 96 108 S144 100 160 118 C148 156 110 168 88 166 C58 164 34 150 24 124 Z', {
    fill: INK,
    opacity: 0.16,
  }),
]);

/**
 * Corner `i` of a hexagon around (78, 88), the middle of the 156 × 176 picture. Subtracting a
 * quarter turn puts corner 0 at the top, and the others follow clockwise in steps of 60°. With
 * radius 76, corner 0 is "78.0 12.0" and corner 1 is "143.8 50.0".
 */
const corner = (i: number, r: number): string =>
  `${(78 + r * Math.cos((i * Math.PI) / 3 - Math.PI / 2)).toFixed(1)} ${(88 + r * Math.sin((i * Math.PI) / 3 - Math.PI / 2)).toFixed(1)}`;
const hexagon = (r: number, more: Parameters<typeof path>[1]): string =>
  path(`M${[0, 1, 2, 3, 4, 5].map((i) => corner(i, r)).join(' L')} Z`, more);
/**
 * Four inner rings, 15 apart, share the centre of the outer hexagon. Corners `i` and `i + 3` lie
 * opposite each other, so three lines are enough to join all six through the middle.
 */
const comb = picture('reborn_bm_fengwo', 156, 176, [
  hexagon(76, { fill: '#fffaf0', stroke: '#8a8576', strokeWidth: 3 }),
  [60, 45, 30, 15].map((r) => hexagon(r, { fill: 'none', stroke: '#b9b3a2', strokeWidth: 1.5 })).join(''),
  [0, 1, 2].map((i) => stroke(`M${corner(i, 76)} L${corner(i + 3, 76)}`, '#b9b3a2', 1.5)).join(''),
]);

const seal = (name: string, sign: string, light: string, dark: string): Picture => {
  const body = glow(light, dark, 1);
  // The gradient's definition has to be part of the same picture as the circle that is painted
  // with it.
  return picture(name, 64, 64, [
    body.def,
    circle(32, 32, 29, { fill: body.paint, stroke: INK, strokeWidth: 3 }),
    brushed(sign, 32, 44, 35, { fill: '#fffaf0' }),
  ]);
};
/**
 * The first element becomes the end of the picture's name, as in `wzxx_zjm_icon_ren`; the second
 * is the sign brushed on the seal.
 */
const races = [
  ['ren', '人', '#d8a878', '#8f5c34'],
  ['xian', '仙', '#a8cde0', '#4b7f9c'],
  ['mo', '魔', '#a685c2', '#563a74'],
  ['yao', '妖', '#e09a9a', '#9c4450'],
].map(([name, sign, light, dark]) => seal(`wzxx_zjm_icon_${name}`, sign, light, dark));

// ---- chapters

const chapters = [
  { name: '青云初世', tones: ['#dfe9df', '#8fb3a2'], sun: '#d0644a' },
  { name: '双生之界', tones: ['#e6ddee', '#9b8cb8'], sun: '#e8c46a' },
  { name: '倒悬山海', tones: ['#d9e6ef', '#7da3bf'], sun: '#f3e2a8' },
  { name: '大荒遗梦', tones: ['#f2dfc0', '#c39a66'], sun: '#c9513d' },
  { name: '九幽灯火', tones: ['#5a5a7a', '#2c2c44'], sun: '#f0a04a' },
  { name: '天门之外', tones: ['#fbf0cf', '#d9b25e'], sun: '#ffffff' },
];
/**
 * Numbers start at 1, as they do for the banners, so `reborn_title_1` and `reborn_banner_1` belong
 * to the same chapter. Reordering the chapters renames both.
 */
const titles = chapters.map(({ name }, i) =>
  picture(`reborn_title_${i + 1}`, 420, 120, [
    path('M14 66 C60 20 150 44 214 30 S380 16 408 56 C402 106 300 92 216 102 S28 108 14 66 Z', {
      fill: INK,
      opacity: 0.86,
    }),
    brushed(name, 210, 84, 64, { fill: '#fff6dc' }),
  ]),
);

/** A landscape of a chapter in 672 × 290. */
const banner = ({ tones, sun }: (typeof chapters)[number], i: number): string => {
  const air = fade(...tones);
  const haze = veil('#fff8e8', 0, 0.8, 0);
  // Moves the sun left and the peaks right, so that chapters sharing one outline look different.
  // For index 5 the shift is 200: the sun stands at x 300 and the last movable point at 670. Index
  // 6 would put that point at 710, beyond the fixed one at 700, and the ridge would fold back on
  // itself.
  const shift = 40 * i;
  return [
    air.def,
    haze.def,
    box(0, 0, 672, 290, 0, { fill: air.paint }),
    circle(500 - shift, 84, 40, { fill: sun }),
    path(
      `M-20 240 L${110 + shift} 90 L${200 + shift} 170 L${300 + shift} 60 L${470 + shift} 210 L700 130 V300 H-20 Z`,
      {
        fill: INK,
        opacity: 0.28,
      },
    ),
    box(0, 130, 672, 120, 0, { fill: haze.paint }),
    path(`M-20 270 C120 190 260 260 380 220 S600 200 700 250 V300 H-20 Z`, { fill: INK, opacity: 0.5 }),
  ].join('');
};
/**
 * The landscape overshoots its frame, from x -20 to 700, and the clip path trims it to rounded
 * corners. Ids are shared by a whole document, so each banner has its own index in the id.
 */
const banners = chapters.map((chapter, i) =>
  picture(`reborn_banner_${i + 1}`, 672, 290, [
    `<clipPath id="reborn${i}">${box(0, 0, 672, 290, 20)}</clipPath><g clip-path="url(#reborn${i})">${banner(chapter, i)}</g>`,
  ]),
);

// ---- the hub: a wheel of lives

const spokes = (r: number, color: string, width: number): string =>
  [0, 1, 2, 3, 4, 5]
    .map((i) => {
      const angle = (i * Math.PI) / 3;
      return stroke(`M0 0 L${(r * Math.cos(angle)).toFixed(1)} ${(r * Math.sin(angle)).toFixed(1)}`, color, width);
    })
    .join('');
/**
 * Drawn around the origin and then moved, with every width a fraction of `r`, so one function
 * serves both the button (32) and the banner (70). The rim's stroke straddles the circle, hence
 * the wheel reaches 1.08 times `r`.
 */
const wheel = (x: number, y: number, r: number): string =>
  group(
    `translate(${x} ${y})`,
    circle(0, 0, r, { fill: '#f6eedc', stroke: INK, strokeWidth: r * 0.16 }),
    spokes(r, INK, r * 0.09),
    circle(0, 0, r * 0.62, { fill: 'none', stroke: '#c9513d', strokeWidth: r * 0.08 }),
    circle(0, 0, r * 0.28, { fill: '#c9513d', stroke: INK, strokeWidth: r * 0.07 }),
    [0, 1, 2, 3, 4, 5]
      .map((i) => {
        // The half step sets the studs between the spokes: the first is at 30°, between the spokes
        // at 0° and 60°.
        const angle = ((i + 0.5) * Math.PI) / 3;
        return circle(0.8 * r * Math.cos(angle), 0.8 * r * Math.sin(angle), r * 0.09, { fill: '#dba544' });
      })
      .join(''),
  );
const dusk = fade('#efe5cd', '#a8a294');
/**
 * The banner's landscape is 672 × 290; scaled by 0.88 and 1.04 it becomes about 591 × 302, just
 * enough to fill 584 × 300, and the clip path cuts the rest. It takes the colours of the fourth
 * chapter but the shift of index 1. Wheel, words and frame come after the closing tag, so they are
 * not clipped.
 */
const hub = [
  picture('minigame_bt_lunhuimijing', 112, 112, [
    dusk.def,
    circle(56, 60, 50, { fill: '#2a1c3a', opacity: 0.2 }),
    circle(56, 55, 51, { fill: '#a26f1d' }),
    circle(56, 55, 49, { fill: '#fff6dc' }),
    circle(56, 55, 45, { fill: dusk.paint }),
    wheel(56, 55, 32),
    path('M16 46 A42 42 0 0 1 96 46 Q56 30 16 46 Z', { fill: '#fff', opacity: 0.28 }),
  ]),
  picture('minigame_banner_lunhuimijing', 584, 300, [
    `<clipPath id="rebornHub">${box(0, 0, 584, 300, 18)}</clipPath><g clip-path="url(#rebornHub)">`,
    group('scale(0.88 1.04)', banner(chapters[3], 1)),
    '</g>',
    wheel(120, 110, 70),
    brushed('一世一轮回', 400, 90, 48, { fill: INK }),
    box(2, 2, 580, 296, 17, { fill: 'none', stroke: '#cdb98f', strokeWidth: 4 }),
  ]),
];

export const art = {
  rebornSim: [ground, storm, plate, round, comb, ...races, ...titles, ...banners],
  rebornHub: hub,
};
