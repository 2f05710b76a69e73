/*
 * Draws the pictures for the flying game as SVG strings: pillars, town backgrounds under three
 * skies, props and a banner. Colour palettes go into small drawing functions, whose strings are
 * joined in order, so later shapes cover earlier ones. The exported record groups the finished
 * pictures under keys. The banner reuses a background and a pillar by cutting off their outer svg
 * tags, so changes to those drawings show up there too.
 */
import { box, circle, fade, group, oval, type Picture, path, picture, stroke } from '../art/draw';

/**
 * The broken pieces in rigs.ts write this same colour out literally, so a new outline colour has
 * to be entered there as well.
 */
const INK = '#2f3a52';
/**
 * Spread into shape options as the common outline. Options written after the spread win, as with
 * the peach's leaf, which sets strokeWidth back to 4.
 */
const edge = { stroke: INK, strokeWidth: 5, strokeLinejoin: 'round' } as const;

/** A stone pillar whose top points to the gap. Fixed pillars carry blue roofs, moving ones red. */
function pillar(name: string, stone: string, dark: string, roof: string, tile: string): Picture {
  // Twelve courses of stone, 88 apart, from y 96 to y 1064. The vertical joint alternates between
  // x 78 on even rows and x 48 on odd ones, which gives the brick pattern.
  const rows = Array.from({ length: 12 }, (_, i) => {
    const y = 96 + i * 88;
    return (
      stroke(`M22 ${y} H108`, dark, 4, { opacity: 0.55 }) +
      stroke(`M${i % 2 ? 48 : 78} ${y} v84`, dark, 4, { opacity: 0.4 })
    );
  });
  // The roof has to come after the body and the joints, because it reaches down to y 74 and hides
  // the body's top edge at y 52. The body ends at y 1152, below the picture height of 1140, so its
  // lower outline is cut off and the pillar seems to go on.
  return picture(name, 130, 1140, [
    box(20, 52, 90, 1100, 4, { fill: stone, ...edge }),
    box(84, 56, 23, 1090, 0, { fill: dark, opacity: 0.35 }),
    ...rows,
    path('M2 62 C18 56 26 38 34 16 H96 C104 38 112 56 128 62 L120 74 H10 Z', { fill: roof, ...edge }),
    stroke('M48 20 L38 64 M65 20 V66 M82 20 L92 64', tile, 4),
    box(28, 3, 74, 17, 7, { fill: tile, ...edge }),
  ]);
}

/**
 * One palette for a whole background. The hill colour also serves as the roof colour of the
 * distant town, which makes that row blend into the haze.
 */
interface Sky {
  /**
   * The three colours are handed to the gradient in this order.
   */
  air: [string, string, string];
  cloud: string;
  hill: string;
  roof: string;
  wall: string;
  sun: string;
}
/**
 * The position in this list gives the number in both the key and the picture name: the first
 * palette becomes flyerSky1 and yjcf_bg_1. Reordering the entries therefore changes which sky each
 * key shows.
 */
const skies: Sky[] = [
  {
    air: ['#4f9fd8', '#a9dcf2', '#e6f6f2'],
    cloud: '#ffffff',
    hill: '#9cc8d6',
    roof: '#5f8fa8',
    wall: '#dfe9e6',
    sun: '#fff6cf',
  },
  {
    air: ['#5b7fc4', '#f0b8a8', '#ffe6c0'],
    cloud: '#ffe9dc',
    hill: '#c79aa8',
    roof: '#96607a',
    wall: '#f3d4bd',
    sun: '#fff0b0',
  },
  {
    air: ['#1f2f5c', '#4a68a4', '#93b4d8'],
    cloud: '#b9cbe6',
    hill: '#50699a',
    roof: '#31456f',
    wall: '#7c92b8',
    sun: '#f2f4e0',
  },
];

/**
 * WIDE must be divisible by the step of each row of roofs, since the number of houses is WIDE /
 * step: 1400 / 140 gives 10 and 1400 / 200 gives 7. A remainder would leave a gap at the right
 * edge.
 */
const [WIDE, HIGH] = [1400, 1800];
const cloud = (x: number, y: number, size: number, color: string): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path('M0 40 C-30 40 -34 8 -6 6 C0 -24 44 -26 54 -2 C76 -18 108 -2 100 20 C126 20 126 44 102 44 Z', {
      fill: color,
      opacity: 0.78,
    }),
  );
/** Roofs of a town, seen from above. The last one continues on the first, so the picture repeats. */
const roofs = (y: number, size: number, step: number, roof: string, wall: string): string =>
  Array.from({ length: WIDE / step }, (_, i) => {
    // Five fixed offsets repeat along the row, so the heights look irregular but stay the same on
    // each build. With size 1.25, the third house moves up by 27.5. Houses are wider than their
    // step (250 against 200 in the near row), so neighbours overlap.
    const dy = [0, 34, -22, 16, -40][i % 5] * size;
    return group(
      `translate(${i * step} ${y + dy}) scale(${size})`,
      box(24, 44, 152, 900, 0, { fill: wall }),
      path('M0 52 C26 46 44 24 52 0 H148 C156 24 174 46 200 52 L190 64 H10 Z', { fill: roof }),
      box(82, 92, 36, 44, 4, { fill: roof, opacity: 0.55 }),
    );
  }).join('');

/**
 * The palette's cloud colour is renamed to white because cloud is already the drawing function
 * here. The hills begin and end at y 1180 and no cloud touches a side edge, so neither is broken
 * where the picture repeats.
 */
const background = ({ air, cloud: white, hill, roof, wall, sun }: Sky, i: number): Picture => {
  // The paint refers to the gradient in sky.def, so both must be in the same picture.
  const sky = fade(...air);
  return picture(`yjcf_bg_${i + 1}`, WIDE, HIGH, [
    sky.def,
    box(0, 0, WIDE, HIGH, 0, { fill: sky.paint }),
    circle(1010, 380, 70, { fill: sun, opacity: 0.9 }),
    cloud(120, 330, 1.6, white),
    cloud(560, 560, 1.1, white),
    cloud(820, 250, 1.3, white),
    cloud(1130, 690, 1.7, white),
    cloud(330, 860, 1.3, white),
    path('M0 1180 C160 1010 300 1120 420 1060 C580 960 700 1130 860 1040 C1040 960 1200 1140 1400 1180 V1800 H0 Z', {
      fill: hill,
    }),
    roofs(1250, 0.8, 140, hill, wall),
    roofs(1360, 1.25, 200, roof, wall),
  ]);
};

/**
 * Puts a pale disc behind a 96 by 96 drawing. The prop table refers to these pictures by the same
 * name with _png added, so a renamed prop must be changed there too.
 */
const prop = (name: string, svg: string): Picture =>
  picture(`yjcf_prop_${name}`, 96, 96, circle(48, 48, 45, { fill: '#ffffff', opacity: 0.35 }) + svg);

/**
 * Each sky gets a key of its own with a single picture, while pillars and props share one list
 * each. For the banner, the index 9 only affects a name that is dropped, as just the inner SVG is
 * used. At scale .42 the background is 588 wide and so fills the 560 of the banner; the clip path,
 * closed by the last string, trims the rest.
 */
export const art: Record<string, Picture[]> = {
  flyerPillars: [
    pillar('yjcf_bm_column_1', '#d9e2e4', '#8fa2ad', '#4f86b4', '#2f5f8c'),
    pillar('yjcf_bm_column_2', '#f0ddc6', '#b8927a', '#cf5f48', '#93382c'),
  ],
  ...Object.fromEntries(skies.map((sky, i) => [`flyerSky${i + 1}`, [background(sky, i)]])),
  flyerThings: [
    prop(
      'feather',
      path('M22 78 C20 44 40 18 76 16 C80 48 60 72 32 70 Z', { fill: '#ffd75e', ...edge }) +
        stroke('M20 82 L62 32', INK, 4),
    ),
    prop(
      'heart',
      path('M48 80 C8 52 14 20 34 20 C42 20 48 26 48 32 C48 26 54 20 62 20 C82 20 88 52 48 80 Z', {
        fill: '#f0604e',
        ...edge,
      }) + path('M28 38 C28 30 33 28 37 28', { fill: 'none', stroke: '#fff', strokeWidth: 6, strokeLinecap: 'round' }),
    ),
    prop(
      'shield',
      path('M48 14 L78 26 C78 56 68 72 48 84 C28 72 18 56 18 26 Z', { fill: '#6fc2e8', ...edge }) +
        path('M48 24 L68 32 C68 52 62 64 48 74 Z', { fill: '#fff', opacity: 0.5 }),
    ),
    prop(
      'peach',
      path('M48 80 C14 74 12 34 36 30 C42 28 48 32 48 38 C48 30 56 26 62 30 C86 38 82 74 48 80 Z', {
        fill: '#ff9f9a',
        ...edge,
      }) + path('M48 32 C50 18 64 12 74 16 C70 28 60 32 48 32 Z', { fill: '#7fc46a', ...edge, strokeWidth: 4 }),
    ),
    prop(
      'mist',
      path('M18 66 C10 50 26 40 34 44 C36 24 64 24 66 42 C82 38 90 56 78 66 Z', { fill: '#d9ccf4', ...edge }) +
        stroke('M28 78 H66', '#a58fd6', 6),
    ),
    picture('yjcf_banner', 560, 190, [
      `<clipPath id="b"><rect width="560" height="190" rx="20"/></clipPath><g clip-path="url(#b)">`,
      group('translate(0 -70) scale(.42)', background(skies[0], 9).svg.replace(/^<svg[^>]*>|<\/svg>$/g, '')),
      group(
        'translate(390 96) scale(.5)',
        pillar('a', '#d9e2e4', '#8fa2ad', '#4f86b4', '#2f5f8c').svg.replace(/^<svg[^>]*>|<\/svg>$/g, ''),
      ),
      oval(190, 128, 74, 10, { fill: '#dff2ff', ...edge }),
      path('M252 128 L290 122 L252 116 Z', { fill: '#dff2ff', ...edge }),
      stroke('M60 112 H108 M44 132 H100 M70 150 H120', '#ffffff', 5, { opacity: 0.8 }),
      path('M168 120 C160 92 176 72 194 72 C212 72 222 94 212 120 Z', { fill: '#3f8f8a', ...edge }),
      circle(196, 56, 20, { fill: '#ffe2c8', ...edge }),
      path('M176 54 C174 34 218 32 216 52 C204 44 188 44 176 54 Z', { fill: '#3a2f2a' }),
      '</g>',
    ]),
  ],
};
