/*
 * Draws the pictures for the garden: the valley behind the fields, a furrowed plot, the watering
 * mark, growth stages, a head frame and the entry icons. Plants come from crops.ts and are placed
 * at different scales and angles, so a change to a plant also alters the stages, the sheaf and the
 * frame. The water drop is shared in the same way. Everything is drawn once on loading and
 * exported in two groups, with the large valley on its own.
 */
import { box, circle, fade, glow, group, type Picture, path, picture } from '../art/draw';
import { plate } from '../art/entries';
import { form, glint, pen } from '../art/forms';
import { shade, shine, solid } from '../rigs/ink';
import { cropArt, LEVELS, plant } from './crops';

/**
 * ABOVE is extra sky over the scene, which is drawn in its own coordinates and moved down by 170.
 * Its ground reaches y 1400, so 1570 after the move, and still covers the full height of 1530.
 */
const [WIDTH, HEIGHT, ABOVE] = [720, 1530, 170];

/** Fields in a valley under a rainy sky. */
function valley(): Picture {
  // All three gradients are created here and their defs placed first in the picture.
  const sky = fade('#a9cfe0', '#dcecdf', '#fbefcb');
  const field = fade('#b9d486', '#8fbb68');
  const sun = glow('#fffbe6', '#ffedb4');
  // Each terrace is filled down to y 1400, so the next one, drawn later and starting lower, leaves
  // only a strip of it visible. They must be listed from top to bottom.
  const terrace = (y: number, color: string, wave: number): string =>
    path(`M0 ${y} C160 ${y - wave} 330 ${y + wave} 480 ${y - 6} S640 ${y - wave} 720 ${y + 4} V1400 H0 Z`, {
      fill: color,
    });
  return picture('garden_valley', WIDTH, HEIGHT, [
    sky.def,
    field.def,
    sun.def,
    box(0, 0, WIDTH, HEIGHT, 0, { fill: sky.paint }),
    group(
      `translate(0 ${ABOVE})`,
      circle(150, 250, 200, { fill: sun.paint, opacity: 0.8 }),
      path('M0 330 L120 230 L230 320 L360 200 L500 320 L610 240 L720 330 V500 H0 Z', { fill: '#9fc4bd' }),
      terrace(356, '#a4c795', 18),
      terrace(398, '#b4d183', 14),
      terrace(440, '#a2c676', 18),
      path('M0 480 Q200 452 420 478 T720 468 V1400 H0 Z', { fill: field.paint }),
      path('M330 474 C350 640 300 780 350 960 S330 1200 360 1400 H420 C390 1200 420 1060 400 940 S400 640 372 474 Z', {
        fill: '#e6d3a0',
        opacity: 0.75,
      }),
      solid('M570 398 H650 V446 H570 Z', '#f3e3c0', shade('M618 394 H654 V450 H618 Z', 0.1), 3),
      solid('M552 402 Q592 384 610 350 Q630 384 668 402 Q610 392 552 402 Z', '#c07a4c', '', 3.2),
      ...[
        [70, 640],
        [660, 700],
        [40, 900],
        [690, 1010],
        [60, 1160],
      ].map(([x, y]) =>
        group(
          `translate(${x} ${y})`,
          path('M0 0 C-6 -20 -16 -28 -24 -32 C-18 -18 -14 -8 -10 0 Z M2 0 C0 -26 6 -40 12 -48 C14 -28 12 -12 10 0 Z', {
            fill: '#6a9c4f',
          }),
        ),
      ),
    ),
  ]);
}

/** A field with furrows. */
const land = picture('garden_land', 312, 128, [
  path('M30 34 H282 L306 104 Q308 122 290 122 H22 Q4 122 6 104 Z', { fill: '#2a1c3a', opacity: 0.18 }),
  solid(
    'M34 12 H278 Q288 12 291 22 L306 92 Q308 108 292 108 H20 Q4 108 6 92 L21 22 Q24 12 34 12 Z',
    '#a9754a',
    path('M26 24 H286 L289 38 H23 Z M18 56 H294 L298 72 H14 Z M10 90 H302 V110 H8 Z', { fill: '#8b5a36' }) +
      shine('M34 12 H278 L280 17 H32 Z', 0.35),
    4,
  ),
]);

/**
 * Drawn for an area of 88 by 88. The water item uses it at full size, the mark and the tasks entry
 * scale it down, so they need offsets to centre it.
 */
const drop = form(
  'M44 6 C58 30 74 44 74 58 C74 74 60 84 44 84 C28 84 14 74 14 58 C14 44 30 30 44 6 Z',
  '#6fc0e8',
  'M50 16 C84 50 76 84 40 84 H88 V10 Z',
  'M26 58 C27 46 32 40 38 32 L43 36 C37 44 33 50 33 60 Z',
);

/** The mark above a field that can be watered. */
const tip = picture('garden_tip', 88, 100, [
  solid('M44 96 L30 78 H16 Q4 78 4 66 V16 Q4 4 16 4 H72 Q84 4 84 16 V66 Q84 78 72 78 H58 Z', '#fffaf0', '', 4),
  group('translate(15 10) scale(0.66)', drop),
]);

/**
 * The narrow light stroke lies on the wide dark one, which leaves a dark rim around the soil.
 */
const soil = pen('M14 66 Q44 54 74 66', '#8b5a36', 13) + pen('M14 66 Q44 54 74 66', '#b98250', 7);
/**
 * One picture more than LEVELS, because level 0 shows bare soil without a plant. From level 3 the
 * plant shrinks from 0.74 to 0.5 to fit the plate, and the last level gets a golden plate. The
 * soil comes after the plant to cover its foot.
 */
const stages = Array.from({ length: LEVELS + 1 }, (_, level) =>
  plate(
    `garden_stage_${level}`,
    level === LEVELS ? ['#fff3c4', '#f0b84a'] : ['#eef6d8', '#b9d78e'],
    group(
      'translate(4 8)',
      level ? group(`translate(44 ${66}) scale(${level > 2 ? 0.5 : 0.74})`, plant(1, level)) : '',
      soil,
    ),
  ),
);

/**
 * Five plants turn around the same foot at (44, 74) and spread like a fan from -26 to 26 degrees.
 * The red band follows last so that it ties over the stalks.
 */
const sheaf = [
  ...[-26, -13, 0, 13, 26].map((turn) => group(`translate(44 74) rotate(${turn}) scale(0.56)`, plant(2, 5))),
  solid('M26 50 Q44 58 62 50 L61 60 Q44 68 27 60 Z', '#c9483a', '', 3),
].join('');

/** A frame of ears. */
const frame = picture('head_frame_grain', 140, 140, [
  box(6, 6, 128, 128, 30, { fill: 'none', stroke: '#a9741f', strokeWidth: 10 }),
  box(6, 6, 128, 128, 30, { fill: 'none', stroke: '#f0c04e', strokeWidth: 6 }),
  ...[
    [16, 134, 0],
    [124, 134, 0],
  ].flatMap(([x, y]) =>
    [-28, 0, 28].map((turn) => group(`translate(${x} ${y}) rotate(${turn}) scale(0.42)`, plant(2, 5))),
  ),
  glint('M36 10 H70', 4),
]);

/** The fields with the five kinds of grain. */
export const gardenArt: Record<string, Picture[]> = {
  gardenValley: [valley()],
  garden: [
    ...cropArt,
    ...stages,
    land,
    tip,
    frame,
    picture('item_garden_water', 88, 88, drop),
    plate('entry_garden', ['#fff3d6', '#f3c667'], group('translate(15 10) scale(0.74)', sheaf)),
    plate('entry_garden_tasks', ['#e4f0f9', '#a4c8e2'], group('translate(22 20) scale(0.6)', drop)),
  ],
};
