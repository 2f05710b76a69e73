/*
 * Draws the pictures of the star boat event as layered SVG, from the night river to the title and
 * icons. One folded boat is defined once and reused for the item, the entry plate and the small
 * boats on the water. Positions of stars and ripples come from arithmetic on an index, so no
 * random source is involved. The river is exported in a list of its own, apart from the other
 * pictures.
 */
import { box, brushed, circle, fade, glow, group, oval, type Picture, path, picture, stroke, veil } from '../art/draw';
import { plate } from '../art/entries';
import { form, glint, PAPER, pen } from '../art/forms';

/** Fixed positions, so that the picture is the same in every build. */
const scatter = (count: number, place: (i: number, a: number, b: number) => string): string =>
  Array.from({ length: count }, (_, i) => place(i, (i * 61.8) % 100, (i * i * 7.31 + 11) % 100)).join('');

/** A folded boat with a light in it, on a field of 88 by 88. */
const folded = [
  form('M44 10 L64 46 H24 Z', PAPER, 'M44 10 L68 50 H46 Z'),
  form('M6 44 H82 L66 74 H22 Z', '#f9e3ae', 'M46 44 H86 L68 78 H40 Z'),
  pen('M24 46 L44 60 L64 46', '#c99a4c', 3),
  form('M44 26 L47.5 34 L56 35 L49.5 41 L51.5 49 L44 44.5 L36.5 49 L38.5 41 L32 35 L40.5 34 Z', '#f2b53c'),
  glint('M16 50 L24 64', 4),
];

/**
 * Puts a glow and its reflection behind the folded boat. The position is the top left corner of
 * the scaled field and not its centre, so at size 0.5 the middle of the boat lies 22 further right
 * and down.
 */
const light = (x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    oval(44, 78, 58, 12, { fill: '#ffe9a8', opacity: 0.35 }),
    circle(44, 44, 52, { fill: '#ffdf8a', opacity: 0.22 }),
    ...folded,
  );

/**
 * A ridge across the full width of 720 whose base lies 60 below the given height. Its highest peak
 * rises 124 above that height.
 */
const mountains = (y: number, color: string, opacity: number): string =>
  path(
    `M0 ${y} L70 ${y - 60} L130 ${y - 20} L220 ${y - 110} L300 ${y - 30} L380 ${y - 74} L450 ${y - 16} L540 ${y - 124} L630 ${y - 40} L720 ${y - 84} V${y + 60} H0 Z`,
    { fill: color, opacity },
  );

/** The Milky Way above the water, with folded paper boats. */
function river(): Picture {
  // Five colours for the sky, from deep blue to a warm pink.
  const sky = fade('#141b46', '#2b3a78', '#5f6fb0', '#b7a6cf', '#f3cfc0');
  const water = fade('#8f8fc6', '#4a5a9c', '#273268');
  // Painted as a large soft disc behind the mountains.
  const shine = glow('#fff6d8', '#cfd6ff');
  // The order makes the depth. The water starts at 700 and hides the bases of both ridges, which
  // reach down to 750 and 776, so it must follow them. Stars stay above y 620 because their second
  // value is below 100 and is multiplied by 6.2. Ripples start at 716, on the water, and the boats
  // come last.
  return picture('star_river', 720, 1280, [
    sky.def,
    water.def,
    shine.def,
    box(0, 0, 720, 1280, 0, { fill: sky.paint }),
    path(
      'M560 -20 C470 120 520 240 400 360 C330 440 320 560 360 690 L430 690 C420 580 450 480 520 390 C640 250 640 120 760 20 V-20 Z',
      {
        fill: '#dfe6ff',
        opacity: 0.2,
      },
    ),
    path(
      'M620 -20 C540 120 570 240 460 360 C390 440 370 560 392 690 L408 690 C400 580 420 480 490 380 C600 240 600 110 690 -20 Z',
      {
        fill: '#fff8e2',
        opacity: 0.28,
      },
    ),
    scatter(90, (i, a, b) =>
      circle(a * 7.2, b * 6.2, i % 7 ? 1.6 : 3.2, {
        fill: i % 3 ? '#fff8e2' : '#cfe0ff',
        opacity: 0.45 + (i % 4) * 0.14,
      }),
    ),
    circle(360, 500, 260, { fill: shine.paint, opacity: 0.5 }),
    mountains(690, '#6b6aa6', 0.55),
    mountains(716, '#4d5090', 0.6),
    path('M0 700 H720 V1280 H0 Z', { fill: water.paint }),
    path('M380 700 H410 C440 800 560 900 720 960 V1280 H120 C260 1060 370 860 380 700 Z', {
      fill: '#fff3d0',
      opacity: 0.13,
    }),
    scatter(40, (i, a, b) =>
      stroke(`M${a * 7} ${716 + b * 4} h${14 + (i % 5) * 9}`, i % 3 ? '#cfd8ff' : '#ffe9b0', 2.5, { opacity: 0.35 }),
    ),
    light(60, 712, 0.5),
    light(604, 724, 0.56),
    light(486, 700, 0.34),
    light(196, 698, 0.3),
  ]);
}

/** The front side of the boat, drawn above its passengers. */
function hull(): Picture {
  // One gradient colours the whole hull, and the two line paths over it suggest the folds.
  const paper = fade('#fff7df', '#f6dca2', '#d9ae6c');
  // The glow comes first, so that it shows only around and below the paper. The star is drawn
  // last, over the fold in the middle.
  return picture('star_boat_hull', 440, 150, [
    paper.def,
    oval(220, 132, 206, 15, { fill: '#ffe9a8', opacity: 0.4 }),
    path('M6 14 L118 46 H322 L434 14 L358 128 H82 Z', {
      fill: paper.paint,
      stroke: '#3a2f4c',
      strokeWidth: 4,
      strokeLinejoin: 'round',
    }),
    path('M118 46 L220 92 L322 46', { fill: 'none', stroke: '#b98a4a', strokeWidth: 4 }),
    path('M82 128 L118 46 M358 128 L322 46', { fill: 'none', stroke: '#b98a4a', strokeWidth: 3, opacity: 0.6 }),
    group(
      'translate(184 52) scale(0.82)',
      form('M44 8 L54 32 L80 34 L60 51 L67 77 L44 63 L21 77 L28 51 L8 34 L34 32 Z', '#f2b53c'),
      glint('M38 28 L44 16', 5),
    ),
  ]);
}

/**
 * Written twice: a dark copy with a thick outline, then a light copy 2 higher, which leaves the
 * dark edge slightly heavier at the bottom.
 */
const title = picture('star_boat_title', 420, 110, [
  brushed('星河归舟', 210, 84, 86, { fill: '#1c2350', stroke: '#1c2350', strokeWidth: 14, strokeLinejoin: 'round' }),
  brushed('星河归舟', 210, 82, 86, { fill: '#fff0c8' }),
]);

function shadeBelow(): Picture {
  // The two numbers are the opacities at the ends of the veil, from clear to 0.7.
  const dark = veil('#141b46', 0, 0.7);
  // The last rectangle leaves 40 on the left and right, since 40 + 608 + 40 is 688, and spans the
  // full height.
  return picture(
    'star_boat_veil',
    688,
    260,
    [dark.def, box(0, 0, 688, 260, 0, { fill: dark.paint })],
    [40, 0, 608, 260],
  );
}

/** Bags show the boats without the river. */
export const starRiver: Picture[] = [river()];

/** Pictures of the event in which boats bring heroes. */
export const starBoatArt: Picture[] = [
  hull(),
  title,
  shadeBelow(),
  picture('item_star_boat', 88, 88, folded),
  plate('entry_star_boat', ['#dfe6ff', '#7f8fd0'], group('translate(17 16) scale(0.7)', ...folded)),
];
