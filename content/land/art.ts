/*
 * Draws the farm's backdrop, two beds of earth and two ring discs, and gathers them with the crop
 * stages and the item pictures in one record. Pictures are built while the module loads, so the
 * record holds finished values, not functions. Within a picture the parts are painted in list
 * order, and a later part covers an earlier one.
 */
import { box, circle, fade, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { cloud, peak, pine } from '../art/scenes/land';
import { darker, line, round, solid } from '../rigs/ink';
import { stages } from './plants';
import { things } from './things';

/**
 * The backdrop's full size; its sky, grass and footpath run to these edges, while the other
 * coordinates in ground are fixed numbers.
 */
const [WIDTH, HEIGHT] = [960, 1700];

/** A bed of earth, seen from the front. */
const bed = (name: string, earth: string, rim: string): Picture =>
  picture(name, 214, 104, [
    oval(107, 88, 104, 14, { fill: '#3d5a34', opacity: 0.25 }),
    solid('M34 10 H180 L206 74 Q208 90 192 92 H22 Q6 90 8 74 Z', rim),
    solid(
      'M42 18 H172 L192 70 Q194 78 184 80 H30 Q20 78 22 70 Z',
      earth,
      [34, 48, 62].map((y) => stroke(`M${50 - y * 0.4} ${y} H${164 + y * 0.4}`, darker(earth, 0.18), 5)).join(''),
      2.4,
    ),
  ]);

/**
 * Posts stand 44 apart and are painted after the rails, so they cover them. With a count of 17 the
 * last post starts at 704 and the rails run from -8 to 748, all relative to x and y.
 */
const fence = (x: number, y: number, count: number): string =>
  group(
    `translate(${x} ${y})`,
    line(`M-8 -34 H${count * 44} M-8 -14 H${count * 44}`, '#b98a5c', 8),
    ...Array.from({ length: count }, (_, i) => path(`M${i * 44} 4 V-46 l9 -10 l9 10 V4 Z`, { fill: '#cfa272' })),
  );

/**
 * Goes from far to near: sky, sun, peaks, clouds, grass, trees, fence, footpath, tufts and
 * flowers. The grass starts near y 470, so it hides the feet of the peaks placed at 520.
 */
function ground(): Picture {
  // A fade is used in two places: its def goes into the picture's parts and its paint serves as a
  // fill. Keep both when changing a colour.
  const air = fade('#ffe9c4', '#fbf2d8', '#dcecc0');
  const grass = fade('#c9df96', '#a9cd7c', '#8fbd6c');
  return picture('farm_ground', WIDTH, HEIGHT, [
    air.def,
    grass.def,
    box(0, 0, WIDTH, HEIGHT, 0, { fill: air.paint }),
    circle(700, 250, 56, { fill: '#fff8dc' }),
    circle(700, 250, 104, { fill: '#fff8dc', opacity: 0.4 }),
    ...[120, 380, 640, 900].map((x, i) => peak(x, 520, 400, 190 + (i % 2) * 60, '#b9cfae', '#f6efd4')),
    cloud(250, 270, 0.8, 0.85),
    cloud(560, 210, 0.56, 0.8),
    path(`M0 470 C220 430 420 486 620 456 S860 440 ${WIDTH} 474 V${HEIGHT} H0 Z`, { fill: grass.paint }),
    pine(80, 540, 0.8, '#74a860'),
    pine(884, 532, 0.74, '#74a860', '#8a6a4c', -1),
    fence(120, 518, 17),
    path(
      `M430 ${HEIGHT} C420 1400 470 1200 480 980 S500 700 480 600 H520 C560 760 540 960 550 1120 S600 1460 620 ${HEIGHT} Z`,
      {
        fill: '#ecd9a4',
        opacity: 0.7,
      },
    ),
    ...[
      [170, 1420],
      [300, 1500],
      [740, 1440],
      [830, 1330],
      [140, 1000],
      [840, 980],
    ].map(([x, y]) => stroke(`M${x} ${y} q-5 -14 -13 -17 M${x} ${y} v-21 M${x} ${y} q5 -13 14 -16`, '#78a85a', 5)),
    ...[
      [196, 1380, '#fff4dc'],
      [780, 1396, '#f7c3c0'],
      [130, 1140, '#f7c3c0'],
      [836, 1130, '#fff4dc'],
    ].map(
      ([x, y, color]) =>
        circle(Number(x), Number(y), 8, { fill: String(color) }) + circle(Number(x), Number(y), 3, { fill: '#f0b94a' }),
    ),
  ]);
}

export const art: Record<string, Picture[]> = {
  farmGround: [ground()],
  farmPlants: [
    ...stages,
    bed('farm_plot', '#a06c47', '#c99565'),
    bed('farm_plot_magic', '#7d6fae', '#b9a8e6'),
    picture('farm_ring', 96, 96, solid(round(48, 48, 43), '#f2b04c', '', 4)),
    picture('farm_ring_back', 96, 96, solid(round(48, 48, 43), '#fff3d6', '', 4)),
  ],
  farmThings: things,
};
