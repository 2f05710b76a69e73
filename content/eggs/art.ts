/*
 * Builds the pictures of the egg event from SVG strings and exports them as one list, eggArt.
 * Within a picture the order of the strings is the paint order, so later shapes cover earlier
 * ones. A fade or glow gives back a def, which goes into the picture, and a paint, which shapes
 * take as their fill. Scattered positions come from remainders of the index, so each load draws
 * the same picture.
 */
import { box, brushed, circle, fade, glow, group, type Picture, path, picture, stroke } from '../art/draw';
import { plate } from '../art/entries';
import { form, glint, oval, pen } from '../art/forms';
import { itemDrawing } from '../art/items';

/**
 * The leaf stands on its origin and reaches 70 up. SVG applies the transform from right to left,
 * so it is scaled, turned around its foot and then moved, and x and y place the foot whatever the
 * turn is. In the tree, i = 1 gives the foot 114, 1278 and a turn of 37 - 25 = 12 degrees.
 */
const leaf = (x: number, y: number, size: number, turn: number, color: string): string =>
  group(
    `translate(${x} ${y}) rotate(${turn}) scale(${size})`,
    path('M0 0 C22 -16 24 -46 0 -70 C-24 -46 -22 -16 0 0 Z', { fill: color }),
    stroke('M0 -6 V-58', '#ffffff', 2, { opacity: 0.25 }),
  );

/** A round treetop, darker at the bottom. */
const crown = (x: number, y: number, r: number, color: string, dark: string): string =>
  path(
    `M${x - r} ${y} C${x - r * 1.3} ${y - r * 0.6} ${x - r * 0.7} ${y - r * 1.1} ${x - r * 0.3} ${y - r * 0.9} C${x} ${y - r * 1.4} ${x + r * 0.7} ${y - r * 1.2} ${x + r * 0.7} ${y - r * 0.7} C${x + r * 1.4} ${y - r * 0.7} ${x + r * 1.3} ${y + r * 0.2} ${x + r} ${y + r * 0.2} C${x + r * 0.6} ${y + r * 0.7} ${x - r * 0.8} ${y + r * 0.6} ${x - r} ${y} Z`,
    { fill: color },
  ) +
  path(
    `M${x - r * 0.9} ${y + r * 0.1} C${x - r * 0.4} ${y + r * 0.4} ${x + r * 0.6} ${y + r * 0.4} ${x + r * 1.05} ${y} C${x + r * 0.8} ${y + r * 0.66} ${x - r * 0.7} ${y + r * 0.62} ${x - r * 0.9} ${y + r * 0.1} Z`,
    { fill: dark, opacity: 0.6 },
  );

/** An old tree in the morning, wide enough for nine nests. */
function tree(): Picture {
  // The list below runs from back to front: sky, hills, trunk, then the crowns from the outer ones
  // to the light middle one. The ground comes after the trunk because it has to cover its foot.
  const sky = fade('#fdf0c4', '#f8d79a', '#cfe0a4', '#8fc293');
  const sun = glow('#fffdf0', '#ffe9a8');
  const wood = fade('#a87447', '#7a4f30');
  return picture('eggs_tree', 720, 1280, [
    sky.def,
    sun.def,
    wood.def,
    box(0, 0, 720, 1280, 0, { fill: sky.paint }),
    circle(360, 250, 330, { fill: sun.paint }),
    path('M0 420 C110 330 200 380 290 344 C420 290 560 380 720 310 V1280 H0 Z', { fill: '#b7d49a', opacity: 0.7 }),
    path('M0 520 C160 450 240 500 380 462 C520 430 620 480 720 440 V1280 H0 Z', { fill: '#93c08c', opacity: 0.8 }),
    path(
      'M262 1280 C300 1120 296 1010 230 900 C150 860 60 850 0 860 V812 C90 800 180 806 250 838 C210 740 110 660 0 664 V620 C130 616 240 690 300 800 C312 690 300 590 282 470 L330 462 C340 560 352 640 358 720 C368 640 386 560 402 468 L448 478 C420 600 412 700 424 800 C490 690 600 620 720 624 V668 C610 664 516 740 474 838 C544 806 630 800 720 812 V860 C660 850 574 860 494 900 C424 1010 424 1120 466 1280 Z',
      { fill: wood.paint },
    ),
    stroke('M330 1270 C350 1120 344 980 326 860 M396 1270 C380 1140 392 980 404 880', '#5f3d26', 6, { opacity: 0.35 }),
    ...[
      [70, 470, 120, '#6fae6c', '#4b8a58'],
      [654, 452, 130, '#6fae6c', '#4b8a58'],
      [226, 420, 110, '#86bf77', '#5f9d62'],
      [500, 416, 116, '#86bf77', '#5f9d62'],
      [364, 390, 110, '#9ccf83', '#72ad69'],
    ].map(([x, y, r, color, dark]) => crown(x as number, y as number, r as number, color as string, dark as string)),
    path('M0 1130 C140 1090 260 1120 380 1104 C520 1084 640 1118 720 1094 V1280 H0 Z', { fill: '#5d9a5f' }),
    path('M0 1200 C180 1160 330 1194 480 1174 C600 1160 680 1180 720 1170 V1280 H0 Z', { fill: '#427a4e' }),
    ...Array.from({ length: 9 }, (_, i) =>
      leaf(30 + i * 84, 1290 - (i % 2) * 12, 0.8, ((i * 37) % 50) - 25, '#346a45'),
    ),
    ...Array.from({ length: 12 }, (_, i) =>
      circle((i * 137) % 720, 90 + ((i * 211) % 560), 3 + (i % 3), { fill: '#fffbe2', opacity: 0.8 }),
    ),
  ]);
}

/**
 * The words are drawn twice: dark with a stroke of 16 as the outline, then light and 2 higher.
 * Both calls need the same text, x and size to stay aligned.
 */
const title = picture('eggs_title', 420, 118, [
  path('M18 34 C60 22 360 22 402 34 L392 62 L402 90 C360 78 60 78 18 90 L28 62 Z', { fill: '#3f8a5c' }),
  path('M30 42 C80 32 340 32 390 42 M30 82 C80 72 340 72 390 82', { fill: 'none', stroke: '#f2d27a', strokeWidth: 3 }),
  brushed('灵蛋奇缘', 210, 94, 82, { fill: '#24472f', stroke: '#24472f', strokeWidth: 16, strokeLinejoin: 'round' }),
  brushed('灵蛋奇缘', 210, 92, 82, { fill: '#fff6d4' }),
]);

const twigs = (color: string, seed: number): string =>
  Array.from({ length: 9 }, (_, i) => {
    const x = 14 + i * 17;
    // The remainder keeps this between 0 and 10. It lowers the start of a twig and raises its
    // bend, so 0 sags (20 to 34) and 10 arches (30 to 24).
    const lift = ((i + seed) * 7) % 11;
    return `M${x} ${20 + lift} Q${x + 18} ${34 - lift} ${x + 34} ${16 + ((i * 5 + seed) % 13)}`;
  })
    .map((d) => stroke(d, color, 4))
    .join('');

/** The front and back half of a nest, with space for eggs between them. */
const nests = [
  picture('eggs_nest_back', 180, 60, [oval(90, 34, 82, 22, { fill: '#6b4327' }), twigs('#8d5d37', 2)]),
  picture('eggs_nest', 180, 60, [
    path('M4 12 C30 34 150 34 176 12 C178 44 140 58 90 58 C40 58 2 44 4 12 Z', {
      fill: '#a8743f',
      stroke: '#3a332a',
      strokeWidth: 3,
    }),
    ...[0, 1, 2, 3, 4, 5, 6].map((i) =>
      stroke(
        `M${12 + i * 22} ${26 + (i % 3) * 4} Q${26 + i * 21} ${44 - (i % 2) * 8} ${44 + i * 20} ${28 + (i % 2) * 10}`,
        i % 2 ? '#d3a265' : '#7d5330',
        4,
      ),
    ),
    leaf(20, 34, 0.3, -50, '#7fbf72'),
    leaf(160, 34, 0.3, 54, '#7fbf72'),
  ]),
];

/** Hides the nests while they are exchanged. */
function curtain(): Picture {
  const cloth = fade('#3f8a5c', '#2c6a49');
  const folds = Array.from({ length: 12 }, (_, i) =>
    box(8 + i * 57, 14, 20, 640, 10, { fill: '#ffffff', opacity: 0.07 }),
  );
  // Eight scallops of 86 make up the width of 688, so the hem is back at x = 0 when the path
  // closes. The golden stroke repeats the same run and must change with it. Each curve dips half
  // as far as its control point, 25 of 50, which puts the lowest edge at 665.
  return picture('eggs_curtain', 688, 700, [
    cloth.def,
    path(`M0 0 H688 V640 ${Array.from({ length: 8 }, () => 'q-43 50 -86 0').join(' ')} Z`, { fill: cloth.paint }),
    ...folds,
    box(0, 0, 688, 22, 4, { fill: '#d9a94c' }),
    stroke(`M688 640 ${Array.from({ length: 8 }, () => 'q-43 50 -86 0').join(' ')}`, '#f2d27a', 7),
    circle(344, 320, 120, { fill: '#2a5f43' }),
    circle(344, 320, 120, { fill: 'none', stroke: '#f2d27a', strokeWidth: 6 }),
    brushed('灵', 344, 372, 150, { fill: '#f2d27a' }),
  ]);
}

const light = picture('eggs_light', 200, 200, [
  (() => {
    const shine = glow('#fffde0', '#ffdf70');
    return shine.def + circle(100, 100, 98, { fill: shine.paint });
  })(),
]);

/**
 * Used at full size for the item and shrunk for the gift entry. The handle comes first so that the
 * head covers its upper end.
 */
const hammer = [
  form('M40 36 L50 46 L22 80 Q14 84 10 78 Q6 72 12 68 Z', '#a9713f', 'M46 42 L52 48 L24 84 L18 80 Z'),
  form(
    'M30 22 L50 6 Q56 4 60 8 L80 28 Q84 34 80 40 L64 56 Q58 60 52 54 L30 32 Q26 26 30 22 Z',
    '#f0c14e',
    'M70 20 L88 36 L62 62 L48 50 Z',
  ),
  pen('M42 14 L70 46', '#a9741f', 4),
  glint('M38 24 L50 14', 4.5),
];
const leafy = ['#eef6dc', '#a5cf8c'] as const;
const sunny = ['#fff3d6', '#f0c67a'] as const;
/**
 * The scale works before the shift, so a drawing of 88 units shrinks to 58 and lies from 19 to 77
 * across and from 18 to 76 down.
 */
const small = (...drawing: string[]): string => group('translate(19 18) scale(0.66)', ...drawing);

/** A tree full of nests. */
export const eggArt: Picture[] = [
  tree(),
  title,
  ...nests,
  curtain(),
  light,
  picture('item_egg_hammer', 88, 88, hammer),
  plate('entry_eggs_gifts', [...sunny], small(...hammer)),
  plate('entry_eggs_chances', [...leafy], small(itemDrawing('egg'))),
];
